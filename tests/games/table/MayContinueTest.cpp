/*
 * Checks which amounts of money allow another game in the same room. Four rooms go straight into
 * the catalogue, and just "a" has money limits. For each amount, the platform pays the difference,
 * the app's balance catches up, and the rooms are handed over again before the answer is read.
 */
#include "games/table/rules/MayContinue.h"

#include <gtest/gtest.h>

#include "lobby/rooms/ThemeInfoManager.h"
#include "tests/support/SignedIn.h"

// The room list leaves out rooms for which the player has too much money, unless there are few others. Whether the player may continue must
// not depend on that.
TEST(MayContinue, PlayerMayOnlyContinueWhileTheirMoneyFitsTheRoom) {
    SignedIn player({.startsManager = false});
    constexpr std::uint16_t kGame = Pv2::PlatformGame::Fantan;
    PvMobile::ThemeInfoManager& catalogue = *PvMobile::ThemeInfoManager::Instance();
    catalogue.Init(player.user.GetUserClient(), kGame);
    catalogue.SetScoreTable({50}, kGame);
    std::vector<Pv2::Poker::ExThemeInfo> rooms(4);
    for (Pv2::Poker::ExThemeInfo& room : rooms) {
        room.serverInfo.gameId = kGame;
        // assign() returns the name itself, so this sets both: the rooms are called "a" to "d",
        // and each has its letter's code as its group.
        room.setting.themeGroup = static_cast<std::uint8_t>(room.info.themeName.assign(1, char('a' + (&room - rooms.data()))).front());
        room.setting.lobbyId = Pv2::Poker::LobbyId{11};
        room.setting.isJoinable = room.setting.matchScore = 1;
        room.setting.changeThree = 2;
    }
    rooms[0].setting.minMoney = 200;
    rooms[0].setting.maxMoney = 5000;
    // The lower limit is inclusive and the upper one is not: 200 fits, 5000 no longer does.
    for (const auto& [money, fits] : {std::pair(199u, false), {200u, true}, {4999u, true}, {5000u, false}, {5001u, false}}) {
        player.platform.Pay("ana", std::int64_t{money} - player.Money());
        ASSERT_TRUE(player.Await([&, money = money] { return player.Money() == money; }));
        catalogue.OnFoundThemes(kGame, rooms);
        EXPECT_EQ(Table::MayContinue("a", true), fits) << money;
        EXPECT_FALSE(Table::MayContinue("a", false)) << "where players choose their tables themselves, the app must not offer another game";
    }
}
