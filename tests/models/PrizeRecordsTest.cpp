/*
 * Checks the records that travel between client and platform at the level of bytes. The first
 * tests hand each record type to FeedRecord, which needs no sample values. Another writes filled
 * records into a command and compares the content with bytes noted by hand, which fixes the order
 * and width of the fields. The last one writes records with invalid indexes and expects that
 * reading them back fails.
 */
#include <gmock/gmock.h>

#include "models/wire/items/FinanceRecords.h"
#include "models/wire/items/InventoryRecords.h"
#include "models/wire/items/ShopRecords.h"
#include "models/wire/missions/BoxMissionRecords.h"
#include "models/wire/missions/DepositRecords.h"
#include "models/wire/missions/PrizeActivityRecords.h"
#include "models/wire/offers/DiamondVIPRecords.h"
#include "models/wire/offers/GiftRecords.h"
#include "models/wire/offers/RatingRecords.h"
#include "models/wire/offers/VerifyBonus.h"
#include "models/wire/player/AvatarRecords.h"
#include "models/wire/player/SignInRecords.h"
#include "models/wire/player/TitleRecords.h"
#include "net/Command.h"
#include "tests/support/FeedRecord.h"

using namespace Pv2;
using test::FeedRecord;

TEST(PrizeRecords, RecordsOfMissionsSurviveAnyBytes) {
    // The type is the whole input, so a record is covered only if it is named. A new record needs
    // a line of its own in one of these three tests.
    FeedRecord<NewBoxSetting>();
    FeedRecord<BoxMissionConditionData>();
    FeedRecord<NewBoxAwardData>();
    FeedRecord<BoxMissionTaskPoint>();
    FeedRecord<BoxMissionBoxState>();
    FeedRecord<BoxMissionAchievementsData>();
    FeedRecord<BoxMissionSingleTaskPoint>();
    FeedRecord<BoxMissionSingleBoxScore>();
    FeedRecord<BoxMissionAwardResult>();
    FeedRecord<BoxMissionResultItem>();
    FeedRecord<BoxMissionPlayMsg>();
    FeedRecord<BoxMissionNotify>();
    FeedRecord<BoxMissionRequestItem>();
    FeedRecord<BoxMissionAwardRequest>();
    FeedRecord<NewPrizeGroupData>();
    FeedRecord<ZynPrizeDataSetting>();
    FeedRecord<PlayerAchievementsNew>();
    FeedRecord<PlayerUpdateAchievements>();
    FeedRecord<PrizeActivityReqPrizeResult>();
    FeedRecord<PrizeActivityNotify>();
    FeedRecord<ExtraMessage>();
    FeedRecord<PrizeRequestWithGameId>();
    FeedRecord<PrizeRequestWithThemeId>();
    FeedRecord<DepositActivityPrize>();
    FeedRecord<DepositActivity>();
    FeedRecord<DepositActivityGroupData>();
    FeedRecord<ActivityData>();
    FeedRecord<PlayerData>();
    FeedRecord<CheckActivityRequest>();
    FeedRecord<CheckActivityResult>();
    FeedRecord<LimitedDepositPrize>();
}

TEST(PrizeRecords, RecordsOfItemsAndMoneySurviveAnyBytes) {
    FeedRecord<HAS_NOT_GOTTON_PRIZEITEM_TYPE>();
    FeedRecord<ReqPrizeIds>();
    FeedRecord<PrizeResult>();
    FeedRecord<PrizeResults>();
    FeedRecord<AttainIcoin>();
    FeedRecord<AttainCurrency>();
    FeedRecord<AttainMoney>();
    FeedRecord<VitemData>();
    FeedRecord<DepotSize>();
    FeedRecord<VitemAttribute>();
    FeedRecord<RecipeData>();
    FeedRecord<ComposeItemData>();
    FeedRecord<ComposeVitemResult>();
    FeedRecord<RecipeInfo>();
    FeedRecord<VitemSellData>();
    FeedRecord<VitemSellResult>();
    FeedRecord<RequestVitemMove>();
    FeedRecord<DepotOffer>();
    FeedRecord<TransactionResult>();
}

TEST(PrizeRecords, RecordsOfPlayersAndOffersSurviveAnyBytes) {
    FeedRecord<PlayerAvatar>();
    FeedRecord<PlayerFBInfo>();
    FeedRecord<OwnAvatar>();
    FeedRecord<OwnAvatarInfo>();
    FeedRecord<AvatarSellDetail>();
    FeedRecord<AvatarSellSetting>();
    FeedRecord<AvatarPurchase>();
    FeedRecord<AvatarLoginPrzieInfo>();
    FeedRecord<AttendanceDay>();
    FeedRecord<ATTENDANCE_TABLE_INFO>();
    FeedRecord<tagMjClientCoinSpend>();
    FeedRecord<tagMjServerCoinSpendDetail>();
    FeedRecord<MJ_EXTRA_MESSAGE>();
    FeedRecord<TitleInfo>();
    FeedRecord<LevelAward>();
    FeedRecord<LevelAwardInfo>();
    FeedRecord<GiftInfo>();
    FeedRecord<RequestRatingPrizeInfo>();
    FeedRecord<RatingPrizeReward>();
    FeedRecord<RatingPrizeInfo>();
    FeedRecord<RatingPrizeResult>();
    FeedRecord<DiamondVIPReward>();
    FeedRecord<DiamondVIPInfo>();
    FeedRecord<PokerOperation::VerifyBonus>();
}

// Both ends share the records, so only bytes written by hand show a field in the wrong place or width.
TEST(PrizeRecords, AreWrittenInThePlatformsFormat) {
    // Year, month, day, hour, minute and second all differ, so swapped parts would show. The year
    // takes two bytes with the low one first: 2048 is 0x0800 and is written as 00 08, followed by
    // 01 02 03 04 05.
    const Velkor::DateTime day = Velkor::DateTime::Parse("2048-01-02 03:04:05");
    // The spaces in the expected text only separate fields for the reader. Numbers have their low
    // byte first. A text starts with its length in two bytes, followed by one byte per character
    // for a narrow text and two for a wide one: "c" is 0100 63, L"a" is 0100 6100, and an empty
    // text is just 0000. Neighbouring fields mostly have different values, so that an exchange of
    // two of them changes the bytes.
    const std::pair<Command, std::string> kCases[] = {
        {Command(0, VitemData{1, 2, 3, 4}), "01000000 02000000 03000000 04"},
        {Command(0, VitemAttribute{1, 2, 3, 4, 5, L"a", L"b", L"", day}),
         "01000000 02000000 03 04 05 01006100 01006200 0000 00080102030405"},
        {Command(0, ComposeVitemResult{1, {2, 3, 4, 5}, 6}), "01 02000000 03000000 04000000 05000000 06000000"},
        {Command(0, AttainMoney{1, 2, {3, 4}, {}, 5, 6}), "01000000 02000000 03000000 04000000 0000 05000000 06000000"},
        {Command(0, NewBoxAwardData{1, 2, 3, "c", L"n", 4}), "01000000 02000000 03 010063 01006e00 04000000"},
        {Command(0, BoxMissionSingleTaskPoint{1, {2, 3, TASK_STATE_TAKEN, 0}, L"", 4}),
         "01000000 02000000 03000000 01000000 00000000 0000 04000000"},
        {Command(0, ZynPrizeDataSetting{1, "k", 2, L"", 3, L"n", 4, 5, 6, "c", L"p", 7, day, day, 8, 9, 10}),
         "01000000 01006b 02000000 0000 03 01006e00 04000000 05000000 06 010063 01007000 07000000 00080102030405 00080102030405 08 09 "
         "0a000000"},
        {Command(0, CheckActivityResult{1, 2, 3}), "01000000 02000000 03"},
        {Command(0, tagMjClientCoinSpend{.signKind = 1, .amount = 5}), "01 22030000 01000000 05000000"},
        {Command(0, TitleInfo{1, 2, 3, true, day, "t"}), "01000000 02000000 03 01 00080102030405 010074"},
        {Command(0, GiftInfo{1, "c", L"n", 2, day, L"", "i", 3}), "01000000 010063 01006e00 02000000 00080102030405 0000 010069 03000000"},
        {Command(0, RequestRatingPrizeInfo{1, 2, "d"}), "01000000 0200000000000000 010064"},
    };
    // Taken by value because the spaces are erased from the expected text, while the table is
    // const.
    for (auto [command, expected] : kCases) {
        std::erase(expected, ' ');
        std::string written;
        // Appends the high half of the byte before the low half, so 10 becomes "0a".
        for (const std::uint8_t byte : command.Content()) written += {"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]};
        EXPECT_EQ(written, expected);
    }
    // An empty table still takes its full size, so this catches a change in the number or width of
    // its entries without spelling out 190 bytes.
    EXPECT_EQ(Command(0, ATTENDANCE_TABLE_INFO()).ContentLength(), 190u);
}

TEST(PrizeRecords, InvalidIndexesAreRefused) {
    // Writes the record into a command and reads the same type back from its content. An exception
    // from either step counts as a refusal. The parameter is a const reference, so the type has to
    // be decayed before ReadObject can create one.
    const auto read = [](const auto& record) {
        const Command command(0, record);
        Velkor::MemoryReader(command.Content()).ReadObject<std::decay_t<decltype(record)>>();
    };
    // A count of 7 must be stopped at this point, before any code uses it to go through the
    // materials.
    EXPECT_ANY_THROW(read(RecipeData{.materialCount = 7}));
    // The kind of sign-in is checked only if the record is about a sign-in. The same 7 is accepted
    // below, where the spend type is 1 and the field has no such meaning.
    EXPECT_ANY_THROW(read(tagMjServerCoinSpendDetail{.spendType = kSpendTypeSignIn, .signKind = 7}));
    EXPECT_NO_THROW(read(tagMjServerCoinSpendDetail{.spendType = 1, .signKind = 7}));
}
