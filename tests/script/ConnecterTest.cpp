/*
 * Exercises the bridge between Lua scripts and C++ in both directions: scripts reach registered
 * nodes, events, functions and returners by name, and C++ calls Lua functions by name. The outcome
 * is read from the nodes, from captured variables and from the log lines that TraceLines gathers.
 * The connecter is a single shared instance, so the tests hold their registrations in local
 * variables, whose end frees the names for the next test.
 */
#include <gtest/gtest.h>
#include <filesystem>
#include <fstream>

#include "engine/script/ScriptEngine.h"
#include "engine/system/Files.h"
#include "script/LuaBridges.h"
#include "script/LuaConnecter.h"
#include "tests/support/Headless.h"
#include "tests/support/TraceLines.h"

using namespace PvMobile;
using engine::Node;
using engine::ScriptValue;

namespace {

/// Stands in for a screen to which scripts add nodes, and whose functions they call.
struct Panel : Node {
    // Keeps just the latest argument. After the script's calls with star and then nil, `closed` is
    // 2 and `sender` is null again.
    void OnClose(engine::Object* from) {
        ++closed;
        sender = from;
    }
    int closed = 0;
    engine::Object* sender = nullptr;
};

// Scripts know this class as LuaRollNumber. A call such as `roll:Start(7)` hands the object itself
// to the lambda's first parameter, so 7 arrives as `from`.
struct Roll : Node {
    static void RegisterLua() {
        OpenLuaNode<Roll>("LuaRollNumber").Has({{"Start", [](Roll& roll, int from) { roll.from = from; }}});
    }
    int from = 0;
};

// The lambda takes no object, yet scripts may still call it with a colon on the instance.
struct Box : LuaController<Box> {
    static void RegisterLua() {
        OpenLuaController<Box>("LuaMsgBoxMgr").Has({{"IsShowMsgBox", [] { return true; }}});
    }
};

// The chunk name is part of what the tests expect: script errors are looked up in the log as
// "first.lua:" and a line number.
bool Script(std::string_view text) { return engine::ScriptEngine::RunText(text, "first.lua"); }

}

TEST(LuaConnecter, TheFirstScriptReachesTheProgram) {
    Headless app;
    SetLuaBridge<Roll>("LuaRollNumber");
    SetLuaBridge<Box>("LuaMsgBoxMgr");
    LuaConnecter& connecter = *LuaConnecter::GetInstance();

    auto& panel = app.Add(engine::Make<Panel>());
    std::string said;
    // The array keeps the registrations alive while the script runs; one that was dropped would
    // free its name at once. "Throw" is registered as a function, a returner and an event, because
    // each kind is called by its own method and must survive an exception by itself.
    const LuaRegistration names[] = {
        connecter.RegisterNode("Panel", &panel),
        connecter.RegisterEvent("Close", {&panel, &Panel::OnClose}),
        connecter.RegisterFunction("Say", [&](const ScriptValue& text) { said += text.ToText(); }),
        connecter.RegisterFunction("Throw", [] { throw std::runtime_error("out of money"); }),
        connecter.RegisterReturner("Double", [](const ScriptValue& number) { return ScriptValue(number.ToInt() * 2); }),
        connecter.RegisterReturner("Throw", [](const ScriptValue&) -> ScriptValue { throw std::runtime_error("out of money"); }),
        connecter.RegisterEvent("Throw", [] { throw std::runtime_error("out of money"); }),
    };

    std::filesystem::create_directories("packaged/Define");
    engine::Files::AddSearchPath(std::filesystem::absolute("packaged").string());
    // The stream is a temporary, so the file is flushed and closed at the end of this statement,
    // before the connecter reads it.
    std::ofstream("packaged/Define/LuaDefine.lua") << R"(
        for _, class in ipairs{"LuaConnecter", "LuaLoader", "Node", "LuaUserPreferences", "LuaRollNumber", "LuaMsgBoxMgr"} do
            assert(PvMobile[class], class)
        end
        assert(std.wstring and Velkor.DateTime.Now() and Pv2.JsonValue)
        local c = PvMobile.LuaConnecter.GetInstance()
        assert(c == PvMobile.LuaConnecter.GetInstance())

        local star = engine.Node.Create()
        star:SetName("star")
        star:SetLocalZ(4)
        c:addLuaChildParam1("Panel", star)
        local roll = PvMobile.LuaRollNumber.create()
        roll:Start(7)
        c:addChildParam4("Panel", roll, 2, "roll")
        local inner = engine.Node.Create()
        inner:SetTag(5)
        c:AddLuaChildToLuaParent(star, inner, 3)
        c:AddLuaChildToParent(c:GetParentNode("Panel"), engine.Node.Create(), nil)

        c:OnLuaEvent("Close", star)
        c:OnLuaEvent("Close", nil)
        c:OnLuaFunction("Say", "hello")
        c:OnLuaFunction("Throw", nil)
        c:OnLuaEvent("Throw", nil)
        c:OnLuaFunction("Nobody", nil)
        assert(c:OnLuaReturner("Throw", 1) == nil)
        assert(c:OnLuaReturner("Nobody", 1) == nil)
        assert(PvMobile.LuaMsgBoxMgr.GetInstance():IsShowMsgBox())
        result = c:OnLuaReturner("Double", 21)
    )";
    TraceLines lines;
    // Success here also shows that exceptions from the three "Throw" handlers stop at the
    // connecter: the script goes on after each of them.
    EXPECT_TRUE(connecter.ExecuteLuaFile("Define/LuaDefine.lua"));
    EXPECT_FALSE(connecter.ExecuteLuaFile("Define/Nothing.lua"));
    // Setting `result` is the script's last statement, so 42 (21 doubled) proves that it ran to
    // its end.
    EXPECT_EQ(engine::ScriptEngine::Global("result").ToInt(), 42);

    Node* star = panel.Child("star");
    ASSERT_TRUE(star);
    // The script set 4 before it added the node with a call that gives no order, and adding must
    // not reset it.
    EXPECT_EQ(star->LocalZ(), 4);
    ASSERT_TRUE(star->Child(5));
    EXPECT_EQ(star->Child(5)->LocalZ(), 3);
    ASSERT_TRUE(panel.ChildOf<Roll>("roll"));
    EXPECT_EQ(panel.ChildOf<Roll>("roll")->from, 7);
    // Counts star, roll and the nameless node that was added through GetParentNode. The node with
    // tag 5 hangs below star, so it doesn't count.
    EXPECT_EQ(panel.ChildCount(), 3u);
    EXPECT_EQ(panel.closed, 2);
    EXPECT_EQ(panel.sender, nullptr);
    EXPECT_EQ(said, "hello");
    EXPECT_EQ(lines.Count("out of money"), 3);
    EXPECT_TRUE(lines.Has("WARNING: OnLuaFunction - OnFunctionCall throws"));
    EXPECT_TRUE(lines.Has("WARNING: OnLuaReturner - OnLuaReturner throws"));
    // Two returner calls give nil, one for an exception and one for an unknown name, but just one
    // of them may log this line.
    EXPECT_EQ(lines.Count(" OnLuaReturner Fail!!"), 1);
}

TEST(LuaConnecter, RefusesArgumentsThatAreNoNodes) {
    Headless app;
    LuaConnecter& connecter = *LuaConnecter::GetInstance();
    auto& panel = app.Add(Node::Create());
    const auto name = connecter.RegisterNode("Panel", &panel);
    engine::ScriptEngine::SetGlobal("c", ScriptValue(&connecter));
    // Each call must be refused with the given text in the log. The texts also pin the order of
    // arguments: in `addLuaChildParam3('Panel', nil, 1, 8)` the 1 is the order and the 8 is the
    // tag. In `c.OnLuaFunction(5, 'x')` the dot makes 5 take the place of the object.
    const struct {
        const char *call, *line;
    } cases[] = {
        {"c:addLuaChildParam1('Nobody', engine.Node.Create())", "AddChildToTarget Fail!! Target: Nobody name:  ZOrder: 0 "},
        {"c:addLuaChildParam3('Panel', nil, 1, 8)", "AddChildToTarget Fail!! Target: Panel Tag: 8 ZOrder: 1 "},
        {"c:addLuaChildParam1('Panel', c:GetParentNode('Panel'))", "LuaConnecter::ConvertNode Fail!!"},
        {"c:addChildParam1('Panel')", "AddChildToTarget Fail!!"},
        {"c:AddChildToLuaParent(c:GetParentNode('Panel'), c:GetParentNode('Panel'), nil)", "LuaConnecter::ConvertNode Fail!!"},
        {"c:AddLuaChildToParent(nil, engine.Node.Create(), nil)", "AddLuaChildToParent Error!!"},
        {"c.OnLuaFunction(5, 'x')", "first.lua:1: PvMobile.LuaConnecter:OnLuaFunction"},
        {"c:addChildParam1('Panel', engine.Node.Create())", "first.lua:1: PvMobile.LuaConnecter:addChildParam1"},
    };
    for (const auto& c : cases) {
        // A fresh recorder for each call, since some cases expect the same text and could
        // otherwise pass on an earlier call's line.
        TraceLines lines;
        Script(c.call);
        EXPECT_TRUE(lines.Has(c.line)) << c.call;
    }
    // A refused call must not leave a node behind in the panel.
    EXPECT_EQ(panel.ChildCount(), 0u);
}

TEST(LuaConnecter, NameBelongsToItsLatestOwner) {
    Headless app;
    LuaConnecter& connecter = *LuaConnecter::GetInstance();
    TraceLines lines;
    int first = 0, second = 0;
    auto older = connecter.RegisterFunction("Show", [&] { ++first; });
    {
        const auto newer = connecter.RegisterFunction("Show", [&] { ++second; });
        EXPECT_EQ(lines.Count(" Function Show Already exist!!"), 1);
        // Ending a registration that has already lost its name must not take the name from the
        // newer owner, so the call below still reaches `second`.
        older.End();
        connecter.OnLuaFunction("Show", {});
        EXPECT_EQ(std::pair(first, second), std::pair(0, 1));
    }
    // Both registrations are over now, one through End() and one through its scope, so this call
    // must reach neither handler.
    connecter.OnLuaFunction("Show", {});
    EXPECT_EQ(second, 1);

    // When a registration ends, the name goes back to its previous owner, if that one still exists and hasn't ended its own registration.
    std::string shown;
    const auto show = [&](const char* who) { return connecter.RegisterFunction("Show", [&shown, who] { shown += who; }); };
    // The comma makes the call run first; then the text it produced is returned and cleared for
    // the next press.
    const auto press = [&] { return connecter.OnLuaFunction("Show", {}), std::exchange(shown, {}); };
    auto lobby = show("lobby"), menu = show("menu"), slot = show("slot");
    // menu ends while slot owns the name, so nothing changes yet. When slot ends, the name must
    // skip menu and go to lobby.
    menu.End();
    slot.End();
    EXPECT_EQ(press(), "lobby");
    // Made with `new` and given up with Release, so that the test decides when each node dies
    // while both registrations still exist. A registration doesn't keep its node alive.
    auto *table = new Node, *room = new Node;
    const auto ofRoom = connecter.RegisterNode("Room", room), ofTable = connecter.RegisterNode("Room", table);
    EXPECT_EQ(connecter.GetParentNode("Room"), table);
    table->Release();
    EXPECT_EQ(connecter.GetParentNode("Room"), room);
    room->Release();
    EXPECT_EQ(connecter.GetParentNode("Room"), nullptr);

    // A handler may end its own registration. A destroyed node is no longer registered.
    older = connecter.RegisterFunction("Once", [&] {
        // This runs inside the function that the registration holds. The next line still uses a
        // captured variable, so that function must stay alive until the call returns, even though
        // its name is already gone.
        older.End();
        ++first;
    });
    connecter.OnLuaFunction("Once", {});
    connecter.OnLuaFunction("Once", {});
    // `first` was still 0 before, because the older "Show" handler never ran. The second call of
    // "Once" must find nothing.
    EXPECT_EQ(first, 1);
    auto* node = new Node;
    const auto gone = connecter.RegisterNode("Panel", node);
    node->Release();
    EXPECT_EQ(connecter.GetParentNode("Panel"), nullptr);
    // Earlier lines about "Show" contain the text that is checked below, so they have to go first.
    lines.Clear();
    // `gone` is still in scope, but its node is dead, so the name counts as free and no clash is
    // logged.
    const auto next = connecter.RegisterNode("Panel", &app.Scene());
    EXPECT_FALSE(lines.Has("Already exist!!"));
}

TEST(LuaConnecter, CallsScriptsByName) {
    LuaConnecter& connecter = *LuaConnecter::GetInstance();
    ASSERT_TRUE(Script(R"(
        function plain(x) return x + 1 end
        Lobby = {name = "lobby", Page = {name = "page"}}
        function Lobby:Name(x) return self.name .. x end
        Lobby.Page.Name = Lobby.Name
        function Lobby:Bad() return nil + 1 end
    )"));
    // The last argument is the value for the function, and the names before it are the path to it:
    // a global function, a table's, or a nested table's.
    EXPECT_EQ(connecter.LuaReturnCall("plain", 4).ToInt(), 5);
    EXPECT_EQ(connecter.LuaReturnCall("Lobby", "Name", 4).ToText(), "lobby4");
    EXPECT_EQ(connecter.LuaReturnCall("Lobby", "Page", "Name", 4).ToText(), "page4");
    EXPECT_EQ(connecter.LuaReturnCall(LuaTarget{"Lobby", "Page", "Name"}, "!").ToText(), "page!");
    // This way of calling lets the script's error through, while TryLuaCall below logs the same
    // error and returns nil.
    EXPECT_THROW(connecter.LuaFunctionCall("Lobby", "Bad", nullptr), engine::ScriptError);

    // The log names the first part of the path that fails: for Lobby, None and f it is Lobby.None,
    // and f isn't mentioned. `plain` exists but is a function, so it can't hold f.
    const struct {
        LuaTarget target;
        const char* line;
    } cases[] = {
        {{"", "", "none"}, "Can't Find Lua Function none !!"},
        {{"", "None", "f"}, "Can't Find Lua Target None !!"},
        {{"", "Lobby", "none"}, "Can't Find Lua Function Lobby:none !!"},
        {{"None", "Page", "f"}, "Can't Find Lua Object None !!"},
        {{"Lobby", "None", "f"}, "Can't Find Lua Target Lobby.None !!"},
        {{"Lobby", "Page", "none"}, "Can't Find Lua Function Lobby.Page:none !!"},
        {{"", "Lobby", "Bad"}, "first.lua:6: "},
        {{"", "plain", "f"}, "a table is needed"},
    };
    for (const auto& c : cases) {
        TraceLines lines;
        EXPECT_TRUE(connecter.TryLuaCall(c.target).IsNil());
        EXPECT_TRUE(lines.Has(c.line)) << c.line;
    }
    // A default target is no error: the result is nil as above, but nothing may be logged.
    TraceLines lines;
    EXPECT_TRUE(connecter.TryLuaCall(LuaTarget()).IsNil());
    EXPECT_TRUE(lines.All().empty());
}
