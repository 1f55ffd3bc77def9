/*
 * Checks that the lobby takes its services, buttons and messages from a Lua script, falls back
 * when the script's answers are unusable, and brings its file download to an end. The lobby is a
 * single shared object, so every test wraps it in a Lobby that clears the download state on exit.
 * The first test uses the packaged script, the second replaces the script's table in memory, and
 * the third writes a script file that the lobby loads in its place.
 */
#include "lobby/CommonLobby.h"

#include <gtest/gtest.h>

#include "app/settings/AppConstants.h"
#include "engine/script/ScriptEngine.h"
#include "tests/support/Headless.h"
#include "tests/support/HostAnswers.h"
#include "tests/support/PracticeWeb.h"
#include "tests/support/Resources.h"
#include "ui/layers/LoadingView.h"

using namespace PvMobile;

namespace {

struct Lobby {
    // The shared lobby outlives this object, so the download state has to be cleared here or the
    // next test would start with it.
    ~Lobby() { lobby.ClearPreDownload(); }

    Headless app{Headless::Running};
    Resources resources;
    HostAnswers host;
    CommonLobby& lobby = *CommonLobby::Instance();
};

bool Script(std::string_view text) { return engine::ScriptEngine::RunText(text, "lobby.lua"); }

}

TEST(CommonLobby, OpensPagesAsTheScriptSays) {
    Lobby test;
    const CommonLobby& lobby = test.lobby;
    test.lobby.Initailize();
    // No call to Process comes before this check: with the packaged script the download step is
    // complete as soon as the lobby is initialized.
    EXPECT_TRUE(lobby.IsPreDownloadComplete() && lobby.IsPreDownloadSucceeded());
    EXPECT_EQ(lobby.GetEventName(LOBBY_LAYER_DEPOSIT), "COMMON_LOBBY_EVENT_DEPOSIT");
    EXPECT_EQ(lobby.GetEventName(LOBBY_LAYER_LUMO_MJ_MAIN), "COMMON_LOBBY_EVENT_CREATE_CROSS_GAME");
    EXPECT_EQ(lobby.GetLayerType(TOP_BUTTON_TYPE(3)), LOBBY_LAYER_COLLECT);
    // A button type that the script does not know gives LOBBY_LAYER_NONE.
    EXPECT_EQ(lobby.GetLayerType(TOP_BUTTON_TYPE(99)), LOBBY_LAYER_NONE);
    EXPECT_EQ(lobby.GetLayerMsg(LOBBY_LAYER_SIC_BO), "此項目目前維修中，請靜候片刻，感謝您的耐心等候。");
    for (const ToolButtonObject& tool : lobby.GetToolBarItemList()) {
        EXPECT_TRUE(engine::Files::Exists(tool.imgNormal) && engine::Files::Exists(tool.imgPush)) << tool.imgNormal;
        EXPECT_TRUE(lobby.ContainTopMenu(tool.buttonType));
    }
    EXPECT_GT(lobby.GetToolBarItemList().size(), 3u);

    // The same lobby is initialized again with the other script, so the state of the first run is
    // cleared first.
    test.lobby.ClearPreDownload();
    test.lobby.AppleInitailize();
    EXPECT_TRUE(lobby.IsPreDownloadSucceeded());
    // Button 3, which opened the collect page before, is now absent from the top menu, so nothing
    // of the first lists may remain.
    EXPECT_EQ(lobby.GetLayerType(TOP_BUTTON_TYPE(2)), LOBBY_LAYER_SYSTEM);
    EXPECT_FALSE(lobby.ContainTopMenu(TOP_BUTTON_TYPE(3)));
}

TEST(CommonLobby, UsesWhatAnIncompleteScriptReturns) {
    Lobby test;
    CommonLobby& lobby = test.lobby;
    // The answers fail in different ways: a repeated service, entries with fields left out, a
    // number where a list belongs, a table instead of a string, and an error raised by the script.
    ASSERT_TRUE(Script(R"(
        CommonLobby = {}
        function CommonLobby:GetServiceList()
            return [[{"ServiceList": {"serviceList": [
                {"pokerServiceType": 30, "layerType": 60, "layerName": "Old"},
                {"pokerServiceType": 30, "layerType": 60, "layerName": "Dice", "gameType": 7},
                {"pokerServiceType": 31, "layerType": 60}]}}]]
        end
        function CommonLobby:GetToolButtonList() return '{"ToolButtonList": {"buttonList": [{"toolType": 4}]}}' end
        function CommonLobby:GetTopButtonList() return '{"TopButtonList": {"buttonList": 5}}' end
        function CommonLobby:GetLayerMsg() return {} end
        function CommonLobby:GetU2SCommandType() error("none") end)"));
    // The lists are loaded one by one because this test does not initialize the lobby.
    lobby.InitServiceList();
    lobby.GetToolButtonList();
    lobby.GetTopButtonList();
    const auto dice = Pv2::PokerServiceType(30);
    // Three entries name only two service types, 30 and 31. The later entry for 30 replaces the
    // earlier one, so its name is "Dice" and not "Old".
    EXPECT_EQ(lobby.GetServiceList().size(), 2u);
    // Services 30 and 31 both claim layer 60, and the lookup must return 30.
    EXPECT_EQ(lobby.GetPokerServiceType(LOBBY_LAYER_TYPE(60)), dice);
    EXPECT_EQ(lobby.GetLayerName(dice), "Dice");
    EXPECT_EQ(lobby.GetAmusementGameType(Pv2::PokerServiceType::Slot), 0);
    EXPECT_TRUE(lobby.GetToolButton(ToolType(4)).item.isMoreMenu);
    EXPECT_FALSE(lobby.ContainTopMenu(TOP_BUTTON_TYPE(2)));
    // The script returns no text for either layer, so both get the same fallback message.
    EXPECT_EQ(lobby.GetLayerMsg(LOBBY_LAYER_NEWS), lobby.GetLayerMsg(LOBBY_LAYER_SLOT));
    // An error inside the script function must reach the caller as 0.
    EXPECT_EQ(lobby.GetU2SCommandType(dice), 0);
}

// The login stage waits until the download of the lobby's files has ended, so a download that fails must end, too.
TEST(CommonLobby, EveryDownloadEnds) {
    // The clock runs ten times faster, so the waits of a failing download pass sooner.
    Velkor::TickClock::RunFaster(10);
    Lobby test;
    PracticeWeb web;
    // The flag is global to the process; it is set back to 0 at the end so that later tests use
    // the packaged script.
    LUA_DYNAMIC_LOADING = 1;
    // A copy of the script in the writable folder replaces the packaged one.
    engine::Files::MakeFolder("AppleLobby");
    // Each call writes a script whose file list is the given answer, starts over, and reports
    // success only after the download has ended.
    const auto fetch = [&](const std::string& answer) {
        engine::Files::Write("AppleLobby/CommonLobby.lua",
                             "CommonLobby = {} function CommonLobby:PreDowloadFileList() return " + answer + " end");
        // Clearing comes before initializing, or the second fetch could see the completed state of
        // the first.
        test.lobby.ClearPreDownload();
        test.lobby.AppleInitailize();
        EXPECT_TRUE(test.app.RunUntil(
            [&] {
                // The download moves on through Process, so it is called on every round before the
                // state is read.
                test.lobby.Process();
                return test.lobby.IsPreDownloadComplete();
            },
            std::chrono::seconds(300)));
        return test.lobby.IsPreDownloadSucceeded();
    };
    // No list at all and a list with a file that cannot be fetched must both complete, and both
    // must count as failed.
    EXPECT_FALSE(fetch("nil"));
    EXPECT_FALSE(fetch("'{\"FileList\": {\"list\": [\"Nowhere.zip\"]}}'"));
    LUA_DYNAMIC_LOADING = 0;
}
