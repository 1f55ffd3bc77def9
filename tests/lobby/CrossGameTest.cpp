/*
 * Checks the registry that connects the lobby to its hosted games: which games the script lists,
 * what it falls back on, and how events and commands reach each game's command manager. The
 * fixture registers a recording Manager for two games, and each writes its calls into its own list
 * of words. Tests drive the registry directly and compare those lists, so they check the order of
 * the calls as well. The last test goes through a real connection to the practice platform.
 * Registry and preferences are shared by the whole process, so the fixture restores both.
 */
#include "lobby/hosted/CrossGame.h"

#include <gmock/gmock.h>

#include "app/gateway/UserApplication.h"
#include "app/settings/UserPreferences.h"
#include "engine/script/ScriptEngine.h"
#include "lobby/rooms/ThemeRecords.h"
#include "net/records/BaseRecords.h"
#include "net/records/ThemeInfo.h"
#include "practice/Platform.h"
#include "tests/support/Headless.h"
#include "tests/support/Resources.h"

using namespace PvMobile;
using engine::Strong;
using testing::ElementsAre;

namespace {

std::vector<int> Numbers(const std::vector<GameClientId>& ids) {
    std::vector<int> numbers;
    for (const GameClientId id : ids) numbers.push_back(static_cast<int>(id));
    return numbers;
}

/// A command manager that records its calls in `heard`.
class Manager : public ICommandMgr {
public:
    // Only a reference to the list is kept, and the destructor writes to it too, so the list must
    // outlive the manager.
    explicit Manager(std::vector<std::string>& heard) : heard(heard) {}
    // The word "gone" makes the end of the manager's life visible, which is how the tests observe
    // who still owns it.
    ~Manager() override { heard.push_back("gone"); }

    void OnJoined() override { heard.push_back("joined"); }
    void OnJoinFailed(Pv2::UserJoinGameResult result) override { heard.push_back("refused " + std::to_string(result)); }
    void OnLeft(Pv2::LeaveGameReason) override { heard.push_back("left"); }
    void Clear() override { heard.push_back("cleared"); }
    // Commands go into the inherited queue and not into the list of words; ProcessCommnad takes
    // them out again.
    void OnCommand(const Pv2::Command& command) override { m_commandQueue.PushBack(command); }
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override {
        // The registry must mark the theme information as received before it makes this call;
        // otherwise the words "too early" give the wrong order away.
        heard.push_back(std::to_string(themes.size()) + (IsRecvThemeInfo() ? " rooms" : " rooms too early"));
    }
    void OnReplyCareerStats(const Pv2::CareerStats&) override { heard.push_back("career"); }
    void RequestJoinGame(const BasicThemeData& theme) override { heard.push_back("wants " + theme.themeInfo.themeName); }

    std::vector<std::string>& heard;
};

struct Lobby {
    Lobby() {
        registry.Initailize();
        // Adding an entry to a std::map leaves references to the others valid, so the first
        // manager's list stays in place when the second is created.
        for (const GameClientId id : {GameClient::Mahjong, GameClient::BigTwo})
            registry.AddCommandMgr(id, Strong<ICommandMgr>::Adopt(new Manager(heard[id])));
    }
    // A destructor's body runs before the members are destroyed, so the managers released here can
    // still write to heard. The preference is reset because one test turns it on.
    ~Lobby() {
        registry.Reset();
        UserPreferences::Instance()->SetKeyAndValue("IsAppleTest", false);
    }

    Headless app{Headless::Running};
    Resources resources;
    PracticePackages packages;
    CrossGame& registry = *CrossGame::Instance();
    std::map<GameClientId, std::vector<std::string>> heard;
};

}

TEST(CrossGame, ListsTheGamesThatTheScriptNames) {
    Lobby lobby;
    const CrossGame& registry = lobby.registry;
    EXPECT_THAT(Numbers(registry.GetGameClientIdList()), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 13));
    EXPECT_EQ(registry.GetGameTitle(GameClient::BigTwo), L"大老二");
    // The argument's type selects the lookup: a 16-bit number is a game id, a layer type is a
    // lobby page.
    EXPECT_EQ(registry.GetGameClientId(std::uint16_t{2303}), GameClient::Mahjong);
    EXPECT_EQ(registry.GetGameClientId(LOBBY_LAYER_FAN_TAN), GameClient::Fantan);
    EXPECT_EQ(registry.GetLobbyType(GameClientId{77}), LOBBY_LAYER_NONE);
    EXPECT_EQ(registry.GetGameReleaseVersion(GameClient::BigTwo), (Pv2::ReleaseVersion{1, 0, 0}));

    UserPreferences::Instance()->SetKeyAndValue("IsAppleTest", true);
    // The preference takes effect only when the list is built again, so the registry is
    // initialized a second time.
    lobby.registry.Initailize();
    EXPECT_THAT(Numbers(registry.GetGameClientIdList()), ElementsAre(5, 9, 10));
}

TEST(CrossGame, PicturesOfAGameAreDownloadedWithIt) {
    Lobby lobby;
    for (const GameClientId id : lobby.registry.GetGameClientIdList()) {
        const std::string package = lobby.registry.GetGameName(id) + "Resource";
        // Games without a resource folder in the build have no package to download and are
        // skipped. For the rest, a game named "Dice" would need "DiceResource.zip" in its list.
        if (!exists(Resources::Build() / "resources/Lua" / package)) continue;
        EXPECT_THAT(lobby.registry.GetFileList(id), testing::Contains(package + ".zip"));
    }
}

TEST(CrossGame, WorksWithoutTheValuesThatAScriptGetsWrong) {
    Lobby lobby;
    // The functions are replaced inside the existing CrossGame table, so everything that the text
    // does not define keeps its packaged version.
    ASSERT_TRUE(engine::ScriptEngine::RunText(R"(
        function CrossGame:GetCrossGameList()
            return [[{"CrossGameList": {"gameList": [{"gameClientId": 20, "gameId": 70000, "gameName": "Dice"},
                                                     {"gameClientId": 20, "gameId": 7, "gameName": "Dice2"},
                                                     {"gameClientId": 21, "gameId": 70000, "gameName": "Odd"}]}}]]
        end
        function CrossGame:GetGameReleaseVersion(id) return '{"CrossGameVersion": {"phase": ' .. id .. ', "number": 10}}' end
        function CrossGame:GetFileList(id) error("no files") end
        function CrossGame:GetIsJson(id) return id == 20 end)",
                                              "games.lua"));
    lobby.registry.UpdateCrossGameData();
    // Id 20 is listed twice but appears once, and its later entry wins, so the name is "Dice2".
    EXPECT_THAT(Numbers(lobby.registry.GetGameClientIdList()), ElementsAre(20, 21));
    EXPECT_EQ(lobby.registry.GetGameName(GameClientId{20}), "Dice2");
    // The id 70000 does not fit in 16 bits. It is held at the maximum of 65535; cutting off the
    // upper bits would have given 4464.
    EXPECT_EQ(lobby.registry.GetGameId(GameClientId{21}), 0xFFFF);
    // The script puts the game's id into the phase and leaves out the first part of the version,
    // which becomes 1. Phase 3 is accepted, while phase 7 is not and the whole version falls back
    // to 1.0.0, dropping the number 10 as well.
    EXPECT_EQ(lobby.registry.GetGameReleaseVersion(GameClientId{3}), (Pv2::ReleaseVersion{1, 3, 10}));
    EXPECT_EQ(lobby.registry.GetGameReleaseVersion(GameClientId{7}), (Pv2::ReleaseVersion{1, 0, 0}));
    // An error raised in the script gives an empty list of files.
    EXPECT_TRUE(lobby.registry.GetFileList(GameClientId{20}).empty());
    EXPECT_TRUE(lobby.registry.IsJson(GameClientId{20}));
}

TEST(CrossGame, NotificationsReachTheirGame) {
    Lobby lobby;
    CrossGame& registry = lobby.registry;
    registry.OnJoined(GameClient::Mahjong);
    EXPECT_EQ(registry.GetJoinedGameClientId(), GameClient::Mahjong);
    // Leaving makes two calls on the manager, first left and then cleared, and the registry no
    // longer reports a joined game.
    registry.OnLeft(GameClient::Mahjong, Pv2::LeaveGameReason::UserRequest);
    EXPECT_EQ(registry.GetJoinedGameClientId(), GameClient::None);
    registry.OnJoinFailed(GameClient::BigTwo, Pv2::USER_JOIN_GAME_THEME_IS_FULL);
    // Only this game asks for its themes. The answer for "LumoMJ" on the next line was not
    // requested, so Mahjong must hear nothing of it.
    registry.FindThemes(GameClient::BigTwo);
    registry.OnFoundThemes("LumoMJ", {{}});
    registry.OnFoundThemes("Ruv2", {{}, {}});
    registry.OnReplyCareerStats({"LumoMJ", 0, {}});
    BasicThemeData theme;
    theme.themeInfo.themeName = "Ruv2_1";
    // The game is found by its numeric id here, whereas the replies above are matched by name.
    registry.RequestJoinGame(2502, theme);
    EXPECT_THAT(lobby.heard[GameClient::Mahjong], ElementsAre("joined", "left", "cleared", "career"));
    EXPECT_THAT(lobby.heard[GameClient::BigTwo], ElementsAre("refused 30", "2 rooms", "wants Ruv2_1"));
}

TEST(CrossGame, AReplacedManagerStaysWithTheLayerThatUsesIt) {
    Lobby lobby;
    // This second reference plays the part of a layer that is still using the manager while it is
    // replaced.
    Strong<ICommandMgr> used = lobby.registry.GetCommandMgr(GameClient::BigTwo);
    std::vector<std::string> next;
    lobby.registry.AddCommandMgr(GameClient::BigTwo, Strong<ICommandMgr>::Adopt(new Manager(next)));
    lobby.registry.OnJoined(GameClient::BigTwo);
    EXPECT_THAT(next, ElementsAre("joined"));
    // The old manager has neither received the new event nor been destroyed, since the reference
    // above still holds it.
    EXPECT_TRUE(lobby.heard[GameClient::BigTwo].empty());
    // Dropping the last reference destroys the old manager at once.
    used = nullptr;
    EXPECT_THAT(lobby.heard[GameClient::BigTwo], ElementsAre("gone"));

    // All managers except the one for the named game are released.
    lobby.registry.ClearAndReserve(GameClient::BigTwo);
    EXPECT_THAT(lobby.heard[GameClient::Mahjong], ElementsAre("gone"));
    EXPECT_TRUE(lobby.registry.ContainsCommandMgr(GameClient::BigTwo));
    // The list next was declared after lobby and is destroyed before it, so its manager has to be
    // released here and not by the fixture's destructor.
    lobby.registry.Clear();
    EXPECT_THAT(next, ElementsAre("joined", "gone"));
}

TEST(CrossGame, AGameGetsOneCommandAFrameInOrder) {
    Lobby lobby;
    // The platform runs inside the test and is reached over the loopback address at the port it
    // reports.
    practice::Platform platform;
    UserApplication& gate = *UserApplication::sharedUserApplication();
    Pv2::ConnectParameters parameters;
    parameters.userName = parameters.password = "ana";
    parameters.server = Velkor::IpEndpoint(Velkor::IpAddress::Loopback(), platform.Port());
    gate.SetConnectParams(parameters);
    gate.Connect("Echo", {10, Pv2::UserClientType::Android, 0}, 3, 3000);
    ASSERT_TRUE(lobby.app.RunUntil([&] { return gate.GetUserClient()->IsConnected(); }));
    // Both games share one connection, each with a theme of its own, so commands have to be sorted
    // by game when they come back.
    for (const auto& [id, theme] : {std::pair(GameClient::Mahjong, "Echo1"), std::pair(GameClient::BigTwo, "Echo2")}) {
        gate.Join(id, theme, {1, 0, 0});
        // The init capture makes a copy of id, because a C++17 lambda cannot capture a structured
        // binding directly.
        ASSERT_TRUE(lobby.app.RunUntil([&, id = id] { return gate.IsJoined(id); }));
        for (std::uint8_t type = 1; type <= 2; ++type) gate.SendCommand(id, Pv2::Command(type));
    }
    // The app is not stepped during this sleep, so the replies pile up. With only one waiting at a
    // time, the limit of one command per frame would not be tested.
    std::this_thread::sleep_for(std::chrono::milliseconds(200));  // so that the room can send all four commands back

    std::map<GameClientId, std::vector<int>> taken;
    EXPECT_TRUE(lobby.app.RunUntil([&] {
        // Each round calls CommandProcess once, after which a manager may yield one command at
        // most; the second attempt must find nothing.
        lobby.registry.CommandProcess();
        for (const GameClientId id : {GameClient::Mahjong, GameClient::BigTwo}) {
            Pv2::Command command;
            if (lobby.registry.GetCommandMgr(id)->ProcessCommnad(command)) taken[id].push_back(command.Type());
            EXPECT_FALSE(lobby.registry.GetCommandMgr(id)->ProcessCommnad(command)) << "a game must get only one command per frame";
        }
        // Two games with two commands each make four, and the wait ends when all have been taken.
        return taken[GameClient::Mahjong].size() + taken[GameClient::BigTwo].size() == 4;
    }));
    EXPECT_THAT(taken[GameClient::Mahjong], ElementsAre(1, 2));
    EXPECT_THAT(taken[GameClient::BigTwo], ElementsAre(1, 2));
    // The gateway is shared and would keep its client after the test, so the client is reset while
    // the platform still exists.
    gate.ResetUserClient();
}
