/*
 * Pins the byte layout of the records that travel between client and platform, and the way some of
 * them are read from JSON or turned into text. The layout expectations go through Read, which
 * parses literal bytes, writes the record back and returns its fields as text, so one line checks
 * reading, writing and the order of the fields. Further tests take a record of fixed size, input
 * that ends too early, and a list of types handed to FeedRecord. A changed expectation in the
 * layout tests means a changed wire format.
 */
#include <gtest/gtest.h>

#include "core/files/Json.h"
#include "core/records/JsonFields.h"
#include "core/records/Serialization.h"
#include "net/SequenceCommand.h"
#include "net/chat/ThemeChat.h"
#include "net/client/ServiceEvent.h"
#include "net/link/ConnectParameters.h"
#include "net/records/BaseRecords.h"
#include "net/records/Currency.h"
#include "net/records/JsonValue.h"
#include "net/records/PokerCards.h"
#include "net/records/PokerThemes.h"
#include "net/records/PrizeItemContent.h"
#include "net/records/ThemeInfo.h"
#include "net/records/TransferRecords.h"
#include "net/records/UserRecords.h"
#include "net/settings/ReleaseVersion.h"
#include "support/FeedRecord.h"

using namespace Pv2;

namespace {

using Bytes = std::vector<std::uint8_t>;

/// Reads a record from the bytes and returns it as text. Writing the record must result in the same bytes.
template <class T>
std::string Read(const Bytes& bytes) {
    Velkor::MemoryReader reader(bytes);
    const T record = reader.ReadObject<T>();
    // Bytes left over mean that the record reads fewer or narrower fields than the input holds.
    EXPECT_EQ(reader.Left(), 0u);
    // The buffer starts as zeros, so a field that isn't written back shows up only where its input
    // bytes aren't zero. Examples with nonzero values therefore test more.
    Bytes written(bytes.size());
    Velkor::MemoryWriter writer(written);
    Velkor::Serialize(writer, record);
    EXPECT_EQ(written, bytes);
    return Velkor::PrintFields(record);
}

}

TEST(Records, AreWrittenInThePlatformsFormat) {
    // Numbers are little-endian, and a text starts with its length in two bytes. The length counts
    // characters, not bytes: 1, 0, 0x2D, 0x4E is a single UTF-16 unit, 0x4E2D, which is 中. The
    // userName and pictureUrl take one byte per character, the nickname two.
    EXPECT_EQ(Read<UserProfile>({1, 0, 'u', 1, 0, 0x2D, 0x4E, 7, 0, 0, 0, 3, 70, 9, 2, 0, 'a', 'b', 0, 0}),
              R"({userName="u", nickname="中", accountId=7, value=3, gender=70, accountKind=9, pictureUrl="ab", text=""})");
    // A date takes seven bytes: two for the year, then one each for month, day, hour, minute and
    // second. 0xE0, 7 is 0x07E0, the year 2016.
    EXPECT_EQ(Read<UserStatus>({1, 1, 0, 0, 0, 2, 0, 0, 0, 3, 0, 0, 0, 0, 0xE0, 7, 3, 5, 7, 8, 9, 4, 1, 0xE0, 7, 3, 6, 0, 0, 0}),
              R"({verified=true, value1=1, value2=2, value3=3, flag=false, date=2016-03-05 07:08:09, vipLevel=4, muted=true, )"
              R"(muteEnd=2016-03-06 00:00:00})");
    // Four bytes of 0xFF come out as -1, so the amount is signed.
    EXPECT_EQ(Read<DailyRefillResult>({1, 2, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF, 3, 0, 0, 0, 1}),
              R"({kind=1, value1=2, amount=-1, value2=3, flag=true})");
    // The type takes four bytes here. The rate is a double of eight bytes, least significant
    // first: six zeros, 0xF8, 0x3F make 0x3FF8000000000000, which is 1.5.
    EXPECT_EQ(Read<Currency>({2, 0, 0, 0, 0, 0, 1, 0, 'D', 5, 0, 0, 0, 6, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xF8, 0x3F, 0xE0, 7, 3, 5, 0, 0, 0}),
              R"({type=2, name="", code="D", amount=5, value=6, rate=1.5, date=2016-03-05 00:00:00})");
    // Raw data has a length of two bytes like a text, but is printed as hexadecimal bytes in angle
    // brackets.
    EXPECT_EQ(
        Read<ThemeInfo>({1, 0, 't', 0, 0, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0, 3, 0, 0, 0, 4, 0, 0, 0, 5, 2, 0, 0xAB, 0xCD}),
        R"({themeName="t", themeTitle="", themeDesc="", maxPlayers=1, numPlayers=2, maxRooms=3, numPlayingRooms=4, gameServerType=5, )"
        R"(customStatus=<ab cd>})");
    // The color is unsigned: 0xFD, 0x5B, 0x5B, 0xFF is 0xFF5B5BFD, or 4284177405. After the kind
    // of one byte, the type takes two (1, 0), before the length of the text.
    EXPECT_EQ(Read<ThemeChat>({0, 0, 0, 0, 1, 0, 'a', 0, 0xFD, 0x5B, 0x5B, 0xFF, 7, 1, 0, 1, 0, 'b', 0, 9, 0, 0, 0, 2}),
              R"({value=0, name="a", color=4284177405, kind=7, type=1, text="b", themeId=9, last=2})");
    EXPECT_EQ(Read<PermitJoinGameContent>({10, 2, 0, 0, 0, 3, 0, 0, 0, 1, 0, 't', 0, 0}),
              R"({result=10, gameIndex=2, themeId=3, themeName="t", themeTitle=""})");
    // The result is a signed byte, so 0xFF is -1. The port is 0x0A22, which is 2594.
    EXPECT_EQ(Read<PermitTransferContent>({0xFF, 1, 0, 'h', 0x22, 0x0A}), R"({result=-1, address="h", port=2594})");
    EXPECT_EQ(Read<RequestJoinGame>({1, 0, 't', 1, 3, 10, 0, 0, 0}), R"({themeName="t", region=1, kind=3, number=10})");
    EXPECT_EQ(Read<PermitLeaveGameContent>({1, 2, 0, 0, 0, 3, 0, 0, 0, 1, 0, 't'}),
              R"({rejected=true, gameIndex=2, value=3, themeName="t"})");
    EXPECT_EQ(Read<NotifyLeaveGameContent>({2, 0, 0, 0, 81}), "{gameIndex=2, reason=81}");
    EXPECT_EQ(Read<ExchangeReply>({1, 2, 0, 0, 0, 3, 0, 0, 0, 4, 0, 0, 0, 5, 0, 0, 0, 6, 0, 0, 0, 7, 0, 0, 0}),
              "{result=1, value1=2, value2=3, value3=4, value4=5, value5=6, themeId=7}");
    // The same four color bytes appear in the next record: 1, 2, 3, 4 is 0x04030201, or 67305985.
    // The scope and parameter come before the text here, but after the color in Proclaim.
    EXPECT_EQ(Read<AnnounceContent>({1, 0, 'a', 0, 3, 9, 0, 0, 0, 1, 0, 'b', 0, 1, 2, 3, 4, 5}),
              R"({name="a", scope=3, parameter=9, text="b", color=67305985, last=5})");
    EXPECT_EQ(Read<Proclaim>({1, 0, 'b', 0, 1, 2, 3, 4, 1, 9, 0, 0, 0, 5}), R"({text="b", color=67305985, scope=1, parameter=9, last=5})");
    // The type is a signed byte: 0xFE is -2.
    EXPECT_EQ(Read<ReplyCareerStatsContent>({1, 0, 'g', 0xFE, 1, 0, 0xAB}), R"({gameName="g", type=-2, data=<ab>})");
    EXPECT_EQ(Read<LcEncodeReply>({1, 2, 1, 1, 0, 'c'}), R"({result=1, kind=2, isWebFrame=true, text="c"})");
    // The gameKind is unsigned in this record, so 0xFD, 0xFF is 65533 and not -3. The client type
    // 0x0421 is 1057.
    EXPECT_EQ(Read<GameProfile>({1, 0, 'g', 0xFD, 0xFF, 0x21, 4, 3}),
              R"({gameName="g", gameKind=65533, userClientType=1057, variation=3})");
    EXPECT_EQ(Read<RequestExchangeCurrency>({1, 0, 0, 0, 2, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF, 4, 0, 0, 0}),
              "{source=1, target=2, amount=-1, themeId=4}");
    // A list starts with the number of its elements in two bytes. An element has the fields of a
    // Currency without the amount and the date.
    EXPECT_EQ(Read<CurrencySetting>({1, 0, 2, 0, 0, 0, 0, 0, 1, 0, 'D', 6, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xF8, 0x3F}),
              R"({details=[{type=2, name="", code="D", value=6, rate=1.5}]})");
    // The gaps between the numbers don't follow the fields: the code is 1, 0, '2', and the last
    // date ends with the three zeros before the final 1.
    EXPECT_EQ(Read<PrizeItemContent>({1, 0, 0, 0, 1,    0, '2', 3, 0, 0, 0, 1,    1, 0, 'n', 0, 0xE0, 7, 3,
                                      5, 0, 0, 0, 0xE0, 7, 3,   6, 0, 0, 0, 0xE0, 7, 3, 7,   0, 0,    0, 1}),
              R"({id=1, code="2", amount=3, gotten=true, name="n", awardTime=2016-03-05 00:00:00, gotTime=2016-03-06 00:00:00, )"
              R"(expireTime=2016-03-07 00:00:00, expires=1})");
    // The two zeros after the service are the length of the empty data. They must be there even if
    // no data follows.
    EXPECT_EQ(Read<ContestEvent>({5, 14, 0, 0, 1, 0, 0, 0, 2, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF, 4, 0, 0, 0, 5, 0, 0, 0}),
              "{type=5, service=14, data=<>, value1=1, value2=2, value3=-1, value4=4, value5=5}");
}

TEST(Records, TheTransferRequestHas112Bytes) {
    PvMobile::LOGIN_TRANSFER_REQUEST request;
    // Only the last byte of verifyData is set. It lands at offset 71, which fixes where the block
    // ends and where gameKind begins.
    request.verifyData.back() = 9;
    request.gameKind = 0x0102;
    request.clientType = 0x0421;
    request.variation = 3;
    // Longer than its field on purpose. The text is cut to 15 characters at offsets 77 to 91, and
    // offset 92 stays zero before clientText begins at 93.
    request.appVersion = "1.2.3 and much too long";
    request.clientText = "0";
    Bytes bytes(PvMobile::LOGIN_TRANSFER_REQUEST::kSize);
    Velkor::MemoryWriter writer(bytes);
    Velkor::WriteFields(writer, request);
    // No room left means that the fields add up to kSize, including the unused ends of the text
    // fields.
    EXPECT_EQ(writer.Room(), 0u);

    Bytes expected(112);
    // The first byte is 1 although the test sets no such field: it comes from the record's
    // defaults.
    expected[0] = 1;
    // Two-byte numbers have their low byte first: gameKind 0x0102 gives 2 at 72 and 1 at 73, and
    // clientType 0x0421 gives 0x21 at 74 and 4 at 75.
    for (const auto& [at, byte] : std::map<int, std::uint8_t>{{71, 9}, {72, 2}, {73, 1}, {74, 0x21}, {75, 4}, {76, 3}, {93, '0'}})
        expected[at] = byte;
    std::copy_n("1.2.3 and much ", 15, expected.begin() + 77);
    EXPECT_EQ(bytes, expected);
}

TEST(Records, TruncatedSettingOfARoomThrows) {
    // The 26 bytes are the whole setting, as Left confirms below. Byte 22 is the third byte of the
    // multiplier, so a 1 there is 1 << 16, or 0x10000.
    Bytes bytes(26);
    bytes[2] = 50;
    bytes[18] = 5;
    bytes[22] = 1;
    Velkor::MemoryReader reader(bytes);
    Poker::ServerSetting setting;
    setting.ReadFromStream(reader);
    EXPECT_EQ(reader.Left(), 0u);
    EXPECT_EQ(std::tuple(setting.minMoney, setting.roundCount, setting.multiplier), std::tuple(50u, 5, 0x10000u));

    // Ten bytes end in the middle of the setting. Reading must throw instead of going past the
    // end.
    Velkor::MemoryReader tooShort(bytes.data(), 10);
    EXPECT_ANY_THROW(setting.ReadFromStream(tooShort));
}

TEST(Records, SurviveAnyBytes) {
    using test::FeedRecord;
    // The types are listed by hand, so a new record is covered only once it has a line here. The
    // list also holds types without a layout example above, such as ServiceInfo and ChannelId.
    FeedRecord<UserProfile>();
    FeedRecord<UserStatus>();
    FeedRecord<DailyRefillResult>();
    FeedRecord<ContestRecharge>();
    FeedRecord<CurrencyRefillResult::Item>();
    FeedRecord<Currency>();
    FeedRecord<CurrencySetting>();
    FeedRecord<ThemeInfo>();
    FeedRecord<Poker::ServerSetting>();
    FeedRecord<Poker::ExThemeInfoList>();
    FeedRecord<Poker::CardData>();
    FeedRecord<ServiceInfo>();
    FeedRecord<PermitJoinGameContent>();
    FeedRecord<PermitLeaveGameContent>();
    FeedRecord<NotifyLeaveGameContent>();
    FeedRecord<ExchangeReply>();
    FeedRecord<AnnounceContent>();
    FeedRecord<Proclaim>();
    FeedRecord<ReplyCareerStatsContent>();
    FeedRecord<LcEncodeReply>();
    FeedRecord<RequestJoinGame>();
    FeedRecord<RequestJoinGameByIp>();
    FeedRecord<RequestLeaveGame>();
    FeedRecord<GameProfile>();
    FeedRecord<RequestExchangeCurrency>();
    FeedRecord<LcEncodeRequest>();
    FeedRecord<RequestTransferContent>();
    FeedRecord<PermitTransferContent>();
    FeedRecord<PvMobile::LOGIN_TRANSFER_REQUEST>();
    FeedRecord<PrizeItemContent>();
    FeedRecord<SequenceCommandHeader>();
    FeedRecord<RouletteEvent>();
    FeedRecord<ContestEvent>();
    FeedRecord<ThemeChat>();
    FeedRecord<ChannelId>();
    FeedRecord<ChatForbidData>();
    FeedRecord<ChatTooFast>();
}

TEST(Records, RoomFromJsonKeepsTheDefaultsOfMissingMembers) {
    JsonValue json;
    ASSERT_TRUE(json.TryParse(R"({"list": [
        {"serverInfo": {"themeId": 4, "gameId": 70000, "gameKind": -1, "gameName": "g", "gameTitle": "廳"}},
        {"setting": {"minMoney": -5, "serverInfoList": [{"serverType": 256, "time": [1, 2]}]}}]})"));
    Poker::ExThemeInfoList themes;
    // False doesn't mean that nothing was read: both elements are in the list, with the members
    // that could be taken over.
    EXPECT_FALSE(TryParseJson(json, themes));
    ASSERT_EQ(themes.list.size(), 2u);
    // The binding relies on the order in which the element declares its members.
    const auto& [server, info, setting] = themes.list[0];
    // Numbers that don't fit aren't wrapped round: 70000 would become 4464 in 16 bits, but gameId
    // is 0xFFFF. The gameKind of -1 isn't taken over either and ends up as -3.
    EXPECT_EQ(std::tuple(server.themeId, server.gameId, server.gameKind, server.gameTitle), std::tuple(4u, 0xFFFF, -3, L"廳"));
    // The second element has no serverInfo, so its themeId shows the default.
    EXPECT_EQ(themes.list[1].serverInfo.themeId, 0xFFFFFFFF);
    EXPECT_EQ(themes.list[1].setting.minMoney, -5);
    ASSERT_EQ(themes.list[1].setting.serverInfoList.size(), 1u);
    EXPECT_EQ(themes.list[1].setting.serverInfoList[0].serverType, 0);
    EXPECT_EQ(themes.list[1].setting.serverInfoList[0].time, (std::vector<std::uint32_t>{1, 2}));

    // Parsing into the same object again replaces the list instead of adding to it, so the two
    // elements from before must be gone.
    ASSERT_TRUE(json.TryParse(R"({"list": []})"));
    EXPECT_TRUE(TryParseJson(json, themes));
    EXPECT_TRUE(themes.list.empty());
}

TEST(Records, ReleaseVersionsAndServersHaveTexts) {
    // The third number is printed in the middle with three digits, so 7 gives 007. Numbers without
    // a known text give question marks in the outer parts, while the middle is still printed.
    EXPECT_EQ((ReleaseVersion{1, 0, 0}.ToString()), "000-000-TW");
    EXPECT_EQ((ReleaseVersion{2, 1, 7}.ToString()), "010-007-HK");
    // The question marks are escaped because older standards read two of them followed by a hyphen
    // as a trigraph for a tilde.
    EXPECT_EQ((ReleaseVersion{9, 9, 1}.ToString()), "?\?\?-001-?\?");
    EXPECT_EQ((ServerId{4, 2}.ToString()), "{Base,2}");
    EXPECT_EQ((ServerId{3, 1}.ToString()), "(unknown ServerId)");
    // The client type is written as its number, 1057 or 0x0421, and the text ends with a line
    // break.
    EXPECT_EQ((UserClientKey{5, UserClientType::Android, 2}.ToJson().ToString()), "{\"gk\":5,\"uct\":1057,\"vr\":2}\n");
}
