/*
 * Checks how wire records are read from bytes. Most tests hand lists of record types to
 * FeedRecord. The others build bytes by hand or with a Command and compare the fields, so that a
 * wrong order or width of a field is noticed.
 */
#include "models/wire/chance/RefillWheelRecords.h"
#include "models/wire/chance/SlotRecords.h"
#include "models/wire/contests/ContestRecords.h"
#include "models/wire/contests/MonsterRecords.h"
#include "models/wire/contests/RankingRecords.h"
#include "models/wire/table/BroadcastRecords.h"
#include "models/wire/table/EmotionRecords.h"
#include "models/wire/table/JackPotRecords.h"
#include "models/wire/table/RouletteRecords.h"
#include "net/Command.h"
#include "tests/support/FeedRecord.h"

using namespace Pv2;

namespace {

using Bytes = std::vector<std::uint8_t>;

// Calls FeedRecord once for each type, from left to right.
template <class... Records>
void Feed() {
    (test::FeedRecord<Records>(), ...);
}

// Reads one record and expects it to use up all bytes. A field read too narrowly would leave some
// over, even if the fields compared later happened to be right.
template <class T>
T Read(const Bytes& bytes) {
    Velkor::MemoryReader reader(bytes);
    const T record = reader.ReadObject<T>();
    EXPECT_EQ(reader.Consumed(), bytes.size());
    return record;
}

}

TEST(ContestAndTableRecords, RecordsOfContestsSurviveAnyBytes) {
    Feed<UnitMessage, BroadcastMessage>();
    Feed<ExAwardData, ScoreMultipleData, ConsumeScoreSetting, RankingInfo, PreRankingInfo, PlayerInfo, TopPlayerInfo, PlayerRankInfo,
         RankingInfoWithRankingId, AwardDescription, ConditionDescription, ConditionData, RankInfo, ThemeStatNotify>();
}

TEST(ContestAndTableRecords, RecordsOfTablesAndMonstersSurviveAnyBytes) {
    Feed<FacialData, NewRoleData, RolePaidInfo, EmotionRequest, EmotionInfo, EmotionRefuse, PurchaseRequest>();
    Feed<JackPotSetting, JackPotValue, JackPotReward, JackPotMsg, JackPotPair, JackPotInfo, JPValueInfo, JPRewardInfo>();
    Feed<MonsterSetting, MonsterLife, MonsterLocation, MonsterFinalAttack, MonsterAttackOrder, MonsterAttackPoint, MonsterAttackHistory,
         NewScoreWithDescription, MonsterTopPlayer>();
}

TEST(ContestAndTableRecords, RecordsOfRankingsSurviveAnyBytes) {
    Feed<NewRankingListInfo, HaveRankingMsg, ScoreWithDescription, PlayMsg, ResultInfoOld, RankOrderInfo, RankOrderInfoGroup,
         PlayerRankOrder, QualificationsData, ValidateResult, MultipleInfo, RankingRoundInfo, RankingRoundCurScore, RoundScoreHistory,
         TicketPlayerScore, TicketStep, TicketSetting, TicketBuffer, TicketPlayerRank>();
}

TEST(ContestAndTableRecords, RecordsOfWheelsAndSlotMachinesSurviveAnyBytes) {
    Feed<RefillWheelPrizeInfo, RefillWheelPlateHint, DiamondComsuptionInfo, DiamondComsuptionResult>();
    Feed<RoulettePrizeInfo, RouletteBeginInfo, RoulettePlayerPointInfo, ClientRoulettePlayerInfo>();
    Feed<PokerSlotPlayerBetData, PokerSlotPlayerBetDataResult, PokerSlotPlayerBetPrize, PokerSlotPlayerGotJP, PokerSlotPlayerGotBox,
         PokerSlotMoneyChange, PokerSlotSetting, PokerSlotNewSetting, PokerSlotSymbolData, PokerSlotPrizeSetting, PokerSlotJPAmount,
         PokerSlotJPBroadcastFlag, PokerSlotJPNotify>();
}

// Numbers have their lowest byte first: 0x11, 0x27, 0, 0 is 0x2711, or 10001. Texts start with a
// two-byte count of characters, followed by one byte for each character in narrow texts and two in
// wide ones, so 0xFD, 0x8C is the single character 賽.
TEST(ContestAndTableRecords, BytesWrittenByHandAreRead) {
    // clang-format off
    const auto contest = Read<PreRankingInfo>({
        0x11, 0x27, 0, 0,  1, 0, 'T',  9, 0, 0, 0,  1,  1, 0, 'u',  0, 0,          // room, its name, contest, flag, two texts
        1, 0,  1, 0, 0, 0,  3, 0, 0, 0,  1, 0, 'c',  1, 0, 'n', 0,  50, 0, 0, 0,   // one extra award
        2,  1, 0, 0xFD, 0x8C,  0xE8, 7, 1, 2, 3, 4, 5,  0xE8, 7, 2, 2, 3, 4, 5,    // kind, title, from, to
        3, 0, 0, 0,  0xE8, 7, 1, 9, 0, 0, 0,  0xE8, 7, 1, 10, 0, 0, 0,             // multiplier
        1,  110, 0, 0, 0,  120, 0, 0, 0,  130, 0, 0, 0,  140, 0, 0, 0,             // mode, percentages by level
        0xE8, 7, 1, 5, 0, 0, 0});
    const auto entry = Read<NewRankingListInfo>({2, 0, 0, 0,  1, 0, 'R', 0,  9, 0, 0, 0,  0, 0,  1,  0, 0,  0, 0,  4});
    // The last two bytes are 0x05DF, which is the target 1503.
    const auto broadcast = Read<BroadcastMessage>({5, 2,  1, 0,  3,  1, 0, 'B', 0,  26, 0, 0, 0,  0xDF, 5});
    // Four bytes of 0xFF must become -1, so that value is signed. The cost of 30 follows it.
    const auto role = Read<NewRoleData>({
        7,  1, 0, 'C', 0,  0, 0,  0, 0,  0xFF, 0xFF, 0xFF, 0xFF,  30, 0, 0, 0,  0, 0, 0, 0,  0, 0, 0, 0,  0xE8, 7, 1, 2, 0, 0, 0,
        1, 0,  4,  1, 0, 'F', 0,  0, 0,  0, 0});
    // clang-format on
    EXPECT_EQ(std::tuple(contest.themeId, contest.rankingId, contest.exAwards.at(0).count), std::tuple(10001u, 9u, 50u));
    // The two times of the ranking differ only in the month, 1 and 2, so reading them in the wrong
    // order would show. The percentages count from zero, so index 3 is the fourth, 140.
    const RankingInfo& info = contest.rankingInfo;
    EXPECT_EQ(std::tuple(info.type, info.name, info.endTime.Month()), std::tuple(RANKING_ROUND, L"賽", 2u));
    EXPECT_EQ(std::tuple(info.multipleInfo.multiple, info.consumeScoreSetting.levelPercent[3], contest.serverTime.Day()),
              std::tuple(3u, 140u, 5u));
    EXPECT_EQ(std::tuple(entry.orderId, entry.rankingId, entry.rankingType), std::tuple(2u, 9u, RANKING_MONSTER));
    EXPECT_EQ(std::tuple(broadcast.priority, broadcast.units.at(0).color, broadcast.targetId), std::tuple(2, MsgColor::Yellow, 1503));
    EXPECT_EQ(std::tuple(role.value1, role.cost, role.facials.at(0).facialId), std::tuple(-1, 30u, 4));
}

TEST(ContestAndTableRecords, ASpinHasThreeSymbolsThatExist) {
    const auto spin = [](const std::vector<std::uint32_t>& symbols) {
        // The command serves only as a writer here. Its content has the same layout that the
        // reader expects, with the count of symbols before the symbols and the win of 750 after
        // them.
        Command command(0);
        for (const std::uint32_t value : {1u, 5000u, 0u}) command.WriteContent(value);
        command.WriteContent(symbols);
        command.WriteContent(std::uint32_t{750});
        return Read<PokerSlotPlayerBetPrize>(Bytes(command.Content().begin(), command.Content().end()));
    };
    // Symbols 0 and 8 exist and 9 doesn't. A list of any length but three must be refused while
    // reading, before a caller can use it.
    EXPECT_EQ(spin({8, 0, 8}).win, 750u);
    EXPECT_ANY_THROW(spin({8, 9, 8}));
    EXPECT_ANY_THROW(spin({8, 8}));
    EXPECT_ANY_THROW(spin({8, 8, 8, 8}));
}
