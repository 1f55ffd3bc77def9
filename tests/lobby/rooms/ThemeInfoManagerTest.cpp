#include "lobby/rooms/ThemeInfoManager.h"

#include <gmock/gmock.h>

#include "core/records/Serialization.h"
#include "tests/support/SignedIn.h"

using namespace PvMobile;
using Pv2::Poker::ComplexSetting;
using Pv2::Poker::ExThemeInfo;

namespace {

using namespace Pv2::PlatformGame;

ExThemeInfo Room(std::uint16_t game, const std::string& name, std::uint8_t group, ComplexSetting setting, std::uint32_t players = 0) {
    ExThemeInfo room;
    room.serverInfo.gameId = game;
    room.info = {.themeName = name, .themeTitle = {}, .themeDesc = {}, .maxPlayers = 10, .numPlayers = players, .gameServerType = 1};
    room.setting = std::move(setting);
    room.setting.lobbyId = Pv2::Poker::LobbyId{11};
    room.setting.themeGroup = group;
    room.setting.isJoinable = 1;
    return room;
}

ComplexSetting Cards(int least, int most, int stakes, int changeThree, bool isFree = false) {
    ComplexSetting setting;
    std::tie(setting.minMoney, setting.maxMoney, setting.matchScore, setting.changeThree, setting.isFreeServer) =
        std::tie(least, most, stakes, changeThree, isFree);
    return setting;
}

ComplexSetting Bets(int least, int most, std::uint32_t betMin) {
    ComplexSetting setting = Cards(least, most, 0, 0);
    setting.betMin = betMin;
    return setting;
}

ComplexSetting Servers(std::initializer_list<std::array<std::uint32_t, 3>> taiLeastMost) {
    ComplexSetting setting;
    for (const auto& [tai, least, most] : taiLeastMost) {
        auto& server = setting.serverInfoList.emplace_back();
        std::tie(server.tai, server.coinLimit, server.coinUnder) = std::tie(tai, least, most);
    }
    return setting;
}

/// Describes a room, such as "low10x": its name, its stake or least bet, and "x" if players exchange three cards. Locked rooms are in
/// brackets.
std::string Text(const BasicThemeData& entry) {
    if (entry.themeInfo.themeName.empty()) return "";
    const bool changes = entry.isChangeThree && entry.betMin == 0;
    const std::string text = entry.themeInfo.themeName + std::to_string(entry.score + entry.betMin) + (changes ? "x" : "");
    return entry.isEnable ? text : "(" + text + ")";
}

}

TEST(ThemeInfoManager, OffersWhatThePlayerCanAfford) {
    SignedIn player({.startsManager = false});
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    const std::map<std::uint16_t, std::vector<ExThemeInfo>> rooms = {
        {ThirteenCards,  // the stakes are 1, 10, 50 and 100; a player needs 20 times as much, but the list ignores this for "free"
         {Room(ThirteenCards, "free", 9, Cards(1, 150, 0b0001, 2, true)), Room(ThirteenCards, "low", 1, Cards(100, 5000, 0b0010, 3)),
          Room(ThirteenCards, "lowTwin", 1, Cards(100, 5000, 0b0010, 3)), Room(ThirteenCards, "high", 2, Cards(500, 0, 0b1100, 2)),
          Room(ThirteenCards, "noGroup", 0, Cards(1, 0, 0b0001, 2))}},
        {Fantan, {Room(Fantan, "full", 1, Cards(1, 0, 0b0001, 2), 10), Room(Fantan, "open", 2, Cards(1, 0, 0b0010, 2))}},
        {Blackjack, {Room(Blackjack, "big", 2, Bets(1000, 0, 500)), Room(Blackjack, "small", 1, Bets(100, 5000, 10))}},
        {Mahjong, {Room(Mahjong, "mj", 0, Servers({{100, 3000, 0}, {20, 500, 5000}}))}},
    };
    // clang-format off
    const struct {
        std::uint16_t game;
        int money;
        const char *list, *automatic;
    } cases[] = {
        {ThirteenCards, 200,   "low10x low10 (high50) (high100)",     "low10"},
        {ThirteenCards, 1999,  "low10x low10 high50 (high100)",       "high50"},
        {ThirteenCards, 5000,  "low10x low10 high50 high100",         "high100"},
        {ThirteenCards, 5001,  "high50 high100 (lowTwin10)",          "high100"},
        {ThirteenCards, 19,    "free1 (low10x) (low10) (high50) (high100)", ""},
        // The player could also afford "noGroup", but a room without a group isn't offered.
        {ThirteenCards, 50,    "free1 (low10x) (low10) (high50) (high100)", "free1"},
        {ThirteenCards, 0,     "(free1) (low10x) (low10) (high50) (high100)", ""},
        {Fantan,        400,   "open10 (full1)",                      "open10"},
        {Fantan,        399,   "(full1) (open10)",                    "(full1)"},
        {Blackjack,     99,    "(small10) (big500)",                  ""},
        {Blackjack,     999,   "small10 (big500)",                    "small10"},
        {Blackjack,     6000,  "big500 (small10)",                    "big500"},
        {Mahjong,       600,   "(mj100) mj20",                        ""},
        {Mahjong,       6000,  "mj100 (mj20)",                        ""},
    };
    // clang-format on
    for (const auto& [game, money, list, automatic] : cases) {
        player.platform.Pay("ana", money - std::int64_t{player.Money()});
        ASSERT_TRUE(player.Await([&, money = money] { return player.Money() == static_cast<std::uint32_t>(money); }));
        catalogue.Reset();
        catalogue.Init(player.user.GetUserClient(), game);
        catalogue.SetScoreTable({1, 10, 50, 100}, game);
        catalogue.OnFoundThemes(game, rooms.at(game));

        std::string shown;
        for (const BasicThemeData& entry : catalogue.GetOptionalThemeData()) shown += (shown.empty() ? "" : " ") + Text(entry);
        EXPECT_EQ(shown, list) << game << " with " << money;
        EXPECT_EQ(Text(catalogue.GetAutoThemeData()), automatic) << game << " with " << money;
    }
}

TEST(ThemeInfoManager, AFreeRoomThatThePlayerOutgrowsIsListedOnce) {
    SignedIn player({.user = "bob", .startsManager = false});  // 5000 coins
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    catalogue.Init(player.user.GetUserClient(), BigTwo);
    catalogue.SetScoreTable({0}, BigTwo);
    for (const auto& [most, list] : {std::pair(5000, "free0"), {4999, "(free0)"}}) {
        catalogue.OnFoundThemes(BigTwo, {Room(BigTwo, "free", 1, Cards(1, most, 1, 2, true))});
        const auto entries = catalogue.GetOptionalThemeData();
        ASSERT_EQ(entries.size(), 1u);
        EXPECT_EQ(Text(entries[0]), list);
    }
}

TEST(ThemeInfoManager, FirstMultipleOfARoomCountsAndAChangedListIsNoticed) {
    SignedIn player({.user = "bob", .startsManager = false});  // 5000 coins
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    catalogue.Init(player.user.GetUserClient(), ThirteenCards);
    catalogue.SetScoreTable({100}, ThirteenCards);
    const auto find = [&](int multiple, int least) {
        catalogue.AddLimitMultiplate({"room", multiple}, ThirteenCards);
        catalogue.OnFoundThemes(ThirteenCards, {Room(ThirteenCards, "room", 1, Cards(least, 0, 1, 2))});
    };
    find(50, 1);
    const auto shown = catalogue.GetOptionalThemeData();
    find(51, 1);
    EXPECT_TRUE(catalogue.CheckIsTheSameTheme(shown));
    find(51, 5001);
    EXPECT_FALSE(catalogue.CheckIsTheSameTheme(shown));
    EXPECT_EQ(Text(catalogue.GetOptionalThemeData().at(0)), "(room100)");
}

TEST(ThemeInfoManager, RoomWithoutAMinimumLetsEverybodyInButNobodyPlayOn) {
    ThemeInfoManager& catalogue = *ThemeInfoManager::Instance();
    catalogue.SetGameId(BigTwo);
    catalogue.OnFoundThemes(BigTwo, {Room(BigTwo, "room", 1, Cards(0, 0, 1, 2))});
    EXPECT_EQ(catalogue.CheckScoreThreshold("room", 100, 1, false), Pv2::USER_JOIN_GAME_SUCCESS);
    EXPECT_EQ(catalogue.CheckScoreThreshold("room", 100, 100000, true), Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM);
}
