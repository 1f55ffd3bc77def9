/*
 * Runs Lua scripts inside a signed-in test lobby and checks how the C++ classes exposed as
 * `PvMobile` answer them. A test first creates `InLobby`, then starts a script with `RunLua`, lets
 * app time pass with `Run` or `Await`, and reads what the script left behind with `AskLua`. Those
 * results travel through global Lua variables such as `gone`, `said` and `info`, because the
 * locals of one chunk are out of reach for the next. Errors raised by an `assert` inside a script
 * are part of the checks too.
 */
#include <gmock/gmock.h>

#include "app/names/LobbyEvents.h"
#include "bridges/LuaPlayerInfo.h"
#include "games/mahjong/wire/Career.h"
#include "lobby/rooms/WaitJoinInfo.h"
#include "models/wire/player/PokerPlayerData.h"
#include "tests/support/InLobby.h"
#include "tests/support/Script.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using testing::HasSubstr;

namespace {

// Calls every function of every class in `PvMobile` except `LuaConnecter` and `LuaLoader`. Each function gets each of the rows of arguments
// below, which are right for some functions and wrong for others. Objects of earlier calls of this script are used again, even if they have
// been destroyed.
constexpr char kCallEverything[] = R"(
    local scene = engine.RunningScene()
    local stage, label, window = engine.Layer.Create(), engine.Label.Create("0", 20), engine.ClippingNode.Create(engine.Node.Create())
    scene:AddChild(stage); stage:AddChild(label); stage:AddChild(window)
    local point, picture, flick = {x = 1, y = 2, width = 3, height = 4}, "Lua/Mall/Img/Diamond.png", "Lua/Dice/Img/Shake.flick"
    local rows = {
        {}, {1}, {-1, -1, -1, -1}, {301, 1, 1, 1}, {2 ^ 40, 0 / 0, 2 ^ 40}, {"x", "x", "x", 1}, {true, true}, {point}, {{}, {}}, {error, "x"},
        {nil, error}, {picture, point, point}, {picture, 1, 1, 1}, {label}, {stage, 1, 1}, {stage, 0, 24, flick}, {flick, true},
        {stage, 0, false, flick, "Nobody", "Nothing"}, {stage, 0, true, 24, flick}, {window, 0, true, 24, flick}, {2, "x", nil, error, error},
        {{themeName = "x", GameClientId = 77, units = {{messages = "x"}}}},
    }
    objects = objects or {}
    for name, class in pairs(PvMobile) do
        local object = class.GetInstance and class.GetInstance() or class.create and class.create() or
                       class.CreateGraySprite and class.CreateGraySprite(picture, 1)
        if class.create then Connecter:AddChildToLuaParent(stage, object, 0) end
        if object and name ~= "LuaConnecter" then objects[#objects + 1] = {class, object} end
    end

    answered = 0
    for _, entry in ipairs(objects) do
        local names = {}
        for name, member in pairs(entry[1]) do
            if type(member) == "function" then names[#names + 1] = name end
        end
        table.sort(names)
        for _ = 1, 2 do -- twice, since some functions only work after `InitView`, which the first pass calls
            for _, name in ipairs(names) do
                for _, row in ipairs(rows) do
                    if pcall(entry[1][name], entry[2], unpack(row, 1, 6)) then answered = answered + 1 end
                end
                pcall(entry[1][name], 5)
            end
        end
    end
    collectgarbage()

    boxes = PvMobile.LuaMsgBoxMgr.GetInstance()
    boxes:OnSetLock(false)
    PvMobile.LuaLoadingView.GetInstance():UnLoading()
    stage:SetVisible(false))";

}

// EXPECT rather than ASSERT, so one run names every class without a registration function.
TEST(Bridges, EveryBridgeRegistersItsScriptClass) {
    InLobby player({.user = ""});
    for (const LuaBridge& bridge : LuaBridges()) EXPECT_TRUE(bridge.registerLua) << bridge.nativeClass;
}

// Makes three passes: signed in, signed in as another user, and signed out. The global `objects`
// survives between them, so later passes also call objects made for an earlier session. The rows
// include the function `error` as an argument, so a callback that is invoked may itself raise an
// error.
TEST(Bridges, NoCallOfAScriptCrashesTheApp) {
    InLobby player({.checksArt = false});
    const auto callEverything = [&] {
        RunLua(kCallEverything);
        // `pcall` swallows errors, so a script whose calls all failed would look like a success.
        // The count of calls that returned normally rules that out.
        EXPECT_GT(AskLua("answered").ToInt(), 1000);
        player.Run(1s);
        // Closing the top box can bring up the next one, so both calls are repeated until no box
        // is shown. A failed ASSERT leaves only this lambda, and the remaining passes still run.
        ASSERT_TRUE(player.Await([&] {
            RunLua("boxes:SetDelayShow(false); boxes:CloseTopBox()");  // a web page may be open, which holds message boxes back
            return !AskLua("boxes:IsShowMsgBox()").ToBool();
        }));
    };
    callEverything();
    player.SignOut();
    player.SignIn("bob");
    callEverything();
    player.SignOut();
    callEverything();
}

// Each callback removes its object's parent node, drops its own reference and forces a garbage
// collection, all while native code is still inside the call. The extra parentheses around
// `removal(...)` cut its two results down to the function, so the node isn't passed on as another
// argument. `stopped` is global because a later chunk has to reach it.
TEST(Bridges, ScriptMayDestroyAnObjectInItsOwnCallback) {
    InLobby player;
    // The script's function `removal` returns two values: a function and a node.
    RunLua(R"(
        gone = ""
        -- Adds a node to the scene, with the object in it if there is one. Returns a function that removes both, and the node.
        local function removal(name, object)
            local holder = engine.Layer.Create()
            engine.RunningScene():AddChild(holder)
            if object then Connecter:AddChildToLuaParent(holder, object, 0) end
            return function()
                holder:RemoveFromParent()
                object = nil
                collectgarbage()
                gone = gone .. name .. " "
            end, holder
        end
        local function number()
            local made = PvMobile.LuaRollNumber.create()
            made:InitWithLabel(engine.Label.Create("0", 20))
            made:SetRollSecond(0, 9, 0.5)
            return made
        end

        local rolls, waits = number(), PvMobile.LuaWaitJoinLayer.create()
        rolls:Start(nil, (removal("rolled", rolls)))
        stopped = number()
        stopped:Start(nil, (removal("stopped", stopped)))
        waits:SetCancelCallback((removal("cancelled", waits)))
        local away, holder = removal("played")
        Player = {OnEnd = away}
        PvMobile.LuaFlickAnimation.GetInstance():FlickPlayWithCallback(holder, 0, false, "Lua/Dice/Img/Shake.flick", "Player", "OnEnd"))");
    // The rolls are set to 0.5 seconds, so after 100 ms both are still running. `Stop` therefore
    // ends one early, while the other ends by itself, which gives the order "stopped rolled"
    // before the animation adds "played".
    player.Run(100ms);
    RunLua("stopped:Stop()");
    player.Run(3s);
    EXPECT_EQ(AskLua("gone").ToText(), "stopped rolled played ");
    // The callback was set through `waits`, but another object shows the window. The tap must
    // still reach that callback.
    RunLua("PvMobile.LuaWaitJoinLayer.create():Show('{\"WaitJoinInfo\": {\"seconds\": 10}}')");
    player.Run(1s);
    player.Tap("cancel");
    player.Run(1s);
    EXPECT_EQ(AskLua("gone").ToText(), "stopped rolled played cancelled ");
}

// The event is tried first, while no window is open. After `Show` the cancel button would be there
// anyway and the check would say nothing.
TEST(Bridges, WaitForATableShowsWithoutTextsButNotByItsEventAlone) {
    InLobby player;
    RunLua("engine.Send('COMMON_LOBBY_EVENT_WAIT_JOIN_SHOW')");
    EXPECT_FALSE(player.Find("cancel"));
    RunLua("PvMobile.LuaWaitJoinLayer.create():Show(nil)");
    player.Picture("waiting, nothing known");
    EXPECT_TRUE(player.Find("cancel"));
}

// The request without a text must raise an error and leave no box behind, or the three answers
// below wouldn't empty the queue. Each OK callback notes its name before it raises an error, so
// the test also shows that a failing callback doesn't hold up the next box.
TEST(Bridges, EachBoxKeepsItsOwnCallbacks) {
    InLobby player;
    RunLua(R"(said = ""
              local boxes = PvMobile.LuaMsgBoxMgr.GetInstance()
              assert(not pcall(boxes.RequestLuaMsgBox, boxes, 2, nil))
              for _, name in ipairs{"a", "b", "c"} do
                  boxes:RequestLuaMsgBox(2, name, nil, function() said = said .. name .. "+"; error("on purpose") end,
                                         function() said = said .. name .. "-" end)
              end)");
    // The expectation is built from the text of the box actually answered, so it holds for any
    // order of display. If they come as a, b, c, it is "a+b-c+".
    std::string expected;
    for (const bool ok : {true, false, true}) expected += player.AnswerBox(ok).substr(0, 1) + (ok ? "+" : "-");
    player.Run(500ms);
    EXPECT_EQ(AskLua("said").ToText(), expected);
    EXPECT_FALSE(player.HasBox());
}

// Both records are handed over as shared pointers, and the script works on the same objects.
// `SetConditionNowCount(7)` copies the target to the current count wherever the type is 7: with
// types 7, 8, 7, 9 and targets 10, 20, 30, 40 this gives 10, 0, 30, 0. Native arrays count from 0
// in the script.
TEST(Bridges, CareersAreSharedWithScriptsUntilTheSignOut) {
    InLobby player;
    const auto mahjong = std::make_shared<Mj::UserGameCareer>();
    mahjong->condition.type = {7, 8, 7, 9};
    mahjong->condition.targetCount = {10, 20, 30, 40};
    const auto bigTwo = std::make_shared<Pv2::PokerPlayerData>();
    bigTwo->career = {{3, 33}};
    LuaPlayerInfo::GetInstance()->SetStarRecordData(mahjong);
    LuaPlayerInfo::GetInstance()->SetRuv2RecordData(bigTwo);

    RunLua(R"(info = PvMobile.PlayerInformation.GetInstance()
              info:SetConditionNowCount(7)
              assert(info:GetStarRecordData().condition.nowCount[0] == 10 and info:GetRuv2RecordData().career[0].value == 33))");
    EXPECT_THAT(mahjong->condition.nowCount, testing::ElementsAre(10, 0, 30, 0));

    // The script keeps `info` across the change of user. The new user may already have a mahjong
    // record of their own, so only the old value 30 is ruled out there, while the other record
    // must be nil.
    player.SignOut();
    player.SignIn("bob");
    RunLua(
        "assert(info:GetRuv2RecordData() == nil); local own = info:GetStarRecordData(); assert(not own or own.condition.nowCount[2] ~= "
        "30)");
}

TEST(Bridges, AMemberPageOpensOnceAndItsCodeIsNotLogged) {
    InLobby player;
    // Returns only the calls to the host that carry the login code, joined together, so an empty
    // text means that no page was opened with it.
    const auto opened = [&] {
        std::string calls;
        for (const std::string& call : player.host.TakeCalls()) calls += call.find("lc=SECRET") == call.npos ? "" : call;
        return calls;
    };
    TraceLines lines;
    RunLua("info = PvMobile.PlayerInformation.GetInstance(); info:OnRegisterClick()");
    LoginCode::Answer("SECRET");
    // The page is passed as a parameter within another address, so its own slashes, question mark
    // and equals sign have to be percent-encoded.
    EXPECT_THAT(opened(), HasSubstr("%2fMember%2fRegister.aspx%3Fq_nUpgradeMode%3D1"));
    EXPECT_FALSE(lines.Has("SECRET"));

    // Two cases share the final check: an answer that nobody waits for any more, and an answer to
    // a click whose wait was reset before it came.
    LoginCode::Answer("SECRET");
    RunLua("info:OnVerifyClick(); info:OnResetWaitState()");
    LoginCode::Answer("SECRET");
    EXPECT_EQ(opened(), "");
}

// 65543 is 65536 + 7, which is 7 in 16 bits, the id the rooms are delivered for. The settings are
// cut to one byte: 267 - 256 = 11 and 258 - 256 = 2. A nil answer keeps the list, while broken
// JSON empties it. The result is a real Lua table, so it counts from 1 and `#` works.
TEST(Bridges, RoomsFromAScriptComeBackAsLuaTables) {
    InLobby player;
    RunLua(R"(local rooms, ToJson = PvMobile.ThemeInfoManager.GetInstance(), require "Define.Json"
              rooms:SetGameId(65543)
              local list = {{info = {themeName = "a"}, setting = {lobbyId = 267, changeThree = 258}}, {info = {themeName = "b"}}}
              rooms:OnFoundThemes(7, ToJson{ExThemeInfoList = {list = list}})
              rooms:OnFoundThemes(7, nil)
              local back = rooms:GetExThemeInfos()
              assert(#back == 2 and back[1].setting.lobbyId == 11 and back[1].setting.changeThree == 2)
              rooms:OnFoundThemes(7, "{")
              assert(#rooms:GetExThemeInfos() == 0))");
}
