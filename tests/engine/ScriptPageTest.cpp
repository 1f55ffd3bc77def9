#include <gtest/gtest.h>

#include "engine/Events.h"
#include "engine/script/ScriptEngine.h"
#include "engine/tree/Node.h"
#include "tests/support/Headless.h"
#include "tests/support/TraceLines.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

bool Script(std::string_view script) { return ScriptEngine::RunText(script, "page.lua"); }
std::string Text(std::string_view global) { return ScriptEngine::Global(global).ToText(); }

}

TEST(ScriptPage, KeepsAButtonAfterItsLayerHasGone) {
    Headless app;
    ASSERT_TRUE(Script(R"(
        local layer = engine.Layer.Create()
        engine.RunningScene():AddChild(layer, 1, "layer")
        button = engine.Button.Create()
        layer:AddChild(button)
        own = engine.Node()
        layer:AddChild(own)
    )"));
    app.Step();
    EXPECT_TRUE(Script("button:SetTitle('still here', 20)"));
    app.Scene().Child("layer")->RemoveFromParent();
    app.Step();

    TraceLines lines;
    EXPECT_FALSE(Script("\nbutton:SetTitle('gone', 20)"));
    EXPECT_TRUE(lines.Has("page.lua:2: engine.Button:SetTitle: the object is gone"));
    EXPECT_TRUE(Script("own:SetPosition(1, 2) assert(not own:Parent())"));  // what it made by calling the class
}

TEST(ScriptPage, HearsClicksTouchesTimersAndEvents) {
    Headless app;
    ASSERT_TRUE(Script(R"(
        local scene = engine.RunningScene()
        log = ""
        local function note(what) log = log .. what .. " " end

        local item = engine.MenuItem.FromNode(engine.ColourLayer.Create(1, 2, 3, 255, 100, 100))
        item:OnClick(function(sender) note(sender == item and "item" or "stranger") end)
        local menu = engine.Menu.Create{item}
        menu:SetPosition(200, 200)
        scene:AddChild(menu)

        local box = engine.ColourLayer.Create(1, 2, 3, 255, 100, 100)
        box:SetPosition(500, 100)
        scene:AddChild(box)
        box:OnTouch{
            began = function(x, y) return box:Holds(x, y) end,
            moved = function(x, y) note("moved" .. x) end,
            ended = function() note("ended") end,
        }

        local rows = {count = function() return 100 end, size = 50, fill = function() end}
        function rows.touched(index) note("row" .. index) end
        local list = engine.Table.Create(200, 400, rows)
        list:SetPosition(800, 100)
        scene:AddChild(list)

        heard = box
        box:Once("later", 1, function() note("later") end)
        box:Run(engine.Sequence{engine.Delay(2), engine.Call(function(node) error("slip") end), engine.Call(function() note("goes on") end)})
        engine.Listen(box, "MONEY", function(money) note("money" .. tostring(money)) end)
    )"));
    app.Tap({200, 200});
    app.Press({550, 150});
    app.Move({560, 150});
    app.Release({560, 150});
    app.Tap({900, 420});
    EXPECT_EQ(Text("log"), "item moved560 ended row2 ");

    ScriptEngine::SetGlobal("log", "");
    TraceLines lines;
    app.Run(2.1s);
    EXPECT_EQ(Text("log"), "later goes on ");
    EXPECT_TRUE(lines.Has("slip"));

    ScriptEngine::SetGlobal("log", "");
    Events::Send(Event<int>{"MONEY"}, 5);
    Events::Send(Event<>{"MONEY"});
    Script("engine.Listen(heard, 'MONEY', nil)");
    Events::Send(Event<int>{"MONEY"}, 6);
    EXPECT_EQ(Text("log"), "money5 moneynil ");

    int sent = 0;
    const Subscription number = Events::Listen(Event<int>{"NUMBER"}, [&](int value) { sent = value; });
    Script("engine.Send('NUMBER', 7)");
    EXPECT_EQ(sent, 7);
    Script("engine.Send('NUMBER', 'eight')");
    EXPECT_EQ(sent, 7);
    EXPECT_TRUE(lines.Has("NUMBER came with a payload"));
}

TEST(ScriptPage, EndsWithItsNodeThoughItsHandlersMentionIt) {
    Headless app;
    ASSERT_TRUE(Script(R"(
        local page = engine.Node()
        engine.RunningScene():AddChild(page, 1, "page")
        local button = engine.Button.Create()
        page:AddChild(button)
        button:OnClick(function() page:SetVisible(false) end)
        page:AddChild(engine.Table.Create(100, 100, {count = function() return page:Tag() end, size = 10}))
        page:Every("tick", 1, function() page:SetVisible(true) end)
        engine.Listen(page, "MONEY", function() heard = page:Name() end)
    )"));
    const Weak<Node> page = app.Scene().Child("page");
    page->RemoveFromParent();
    Events::Send(Event<>{"MONEY"});
    EXPECT_TRUE(Script("assert(not heard) collectgarbage() collectgarbage()"));
    app.Step();
    EXPECT_FALSE(page);
}
