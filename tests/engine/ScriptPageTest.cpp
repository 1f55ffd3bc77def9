/*
 * Checks how Lua scripts use engine objects: which calls reach a script's handlers, and who keeps
 * an object alive. A script builds nodes and attaches handlers, then the C++ side sends touches,
 * time and events and reads the result from Lua globals. Locals end with their script, so whatever
 * a later script or check needs is a global, such as log, heard or made. Nodes from a Create
 * function belong to the tree, while those made by calling the class belong to the script.
 */
#include <gtest/gtest.h>

#include "engine/Events.h"
#include "engine/input/Input.h"
#include "engine/script/ScriptEngine.h"
#include "engine/tree/Node.h"
#include "tests/support/Headless.h"
#include "tests/support/Script.h"
#include "tests/support/TraceLines.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

// The name given here appears in error messages, as in "page.lua:2". The result is false if the
// script fails.
bool Script(std::string_view script) { return ScriptEngine::RunText(script, "page.lua"); }
std::string Text(std::string_view global) { return ScriptEngine::Global(global).ToText(); }

}

TEST(ScriptPage, UsingAButtonOfARemovedLayerIsAScriptError) {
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
    // A frame has passed since the button was created, and it lives on because the layer holds it.
    // The global alone doesn't keep it, as the failure below shows.
    EXPECT_TRUE(Script("button:SetTitle('still here', 20)"));
    app.Scene().Child("layer")->RemoveFromParent();
    app.Step();

    TraceLines lines;
    // The leading line break puts the call on the second line, so the message also proves that the
    // line number is right.
    EXPECT_FALSE(Script("\nbutton:SetTitle('gone', 20)"));
    EXPECT_TRUE(lines.Has("page.lua:2: engine.Button:SetTitle: the object is gone"));
    // An object that the script has created by calling the class belongs to the script.
    EXPECT_TRUE(Script("own:SetPosition(1, 2) assert(not own:Parent())"));
}

TEST(ScriptPage, ReceivesClicksTouchesTimersAndEvents) {
    Headless app;
    // Handlers write words into log through note, so a single text shows both what was called and
    // in which order. The click handler compares its sender with item because a script must get
    // the very object that it knows, not a second wrapper. The box claims a touch by returning
    // true from began, which it does only for points that it holds.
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
    // The list reaches from y = 100 to 500 and its rows are 50 high. 420 is 80 below the top,
    // which is in the second row, so rows count from 1 and from the top.
    app.Tap({900, 420});
    EXPECT_EQ(Text("log"), "item moved560 ended row2 ");

    // The handlers look up the global log at each call, so clearing it from here is enough to
    // start a new record.
    ScriptEngine::SetGlobal("log", "");
    TraceLines lines;
    app.Run(2.1s);
    // The timer comes after 1 s and the sequence after 2 s. The error in the sequence's first call
    // is traced, but doesn't keep the second call from running.
    EXPECT_EQ(Text("log"), "later goes on ");
    EXPECT_TRUE(lines.Has("slip"));

    ScriptEngine::SetGlobal("log", "");
    Events::Send(Event<int>{"MONEY"}, 5);
    // An event without a payload reaches the same handler, which gets nil.
    Events::Send(Event<>{"MONEY"});
    // Listening with nil ends the listening of this node to this event, so the 6 sent next leaves
    // no trace in log.
    Script("engine.Listen(heard, 'MONEY', nil)");
    Events::Send(Event<int>{"MONEY"}, 6);
    EXPECT_EQ(Text("log"), "money5 moneynil ");

    int sent = 0;
    const Subscription number = Events::Listen(Event<int>{"NUMBER"}, [&](int value) { sent = value; });
    Script("engine.Send('NUMBER', 7)");
    EXPECT_EQ(sent, 7);
    Script("engine.Send('NUMBER', 'eight')");
    // A text doesn't fit a listener that expects an int: it isn't called, so the 7 stays, and the
    // mismatch is traced.
    EXPECT_EQ(sent, 7);
    EXPECT_TRUE(lines.Has("NUMBER came with a payload"));
}

// Each handler refers to page while page, directly or through a child, leads to the handler. If
// such a circle counted as ownership, the page would never be freed.
TEST(ScriptPage, IsFreedWithItsNodeEvenIfItsHandlersReferToIt) {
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
    // A weak reference, so that the test itself doesn't keep the page alive.
    const Weak<Node> page = app.Scene().Child("page");
    page->RemoveFromParent();
    // Sent after the removal but before any garbage is collected: the handler must already be
    // silent, or it would set heard.
    Events::Send(Event<>{"MONEY"});
    // Lua frees an object that has a finaliser only in the collection after the one that finalises
    // it, hence two calls. The pcall checks in passing that a table without its functions is
    // refused.
    EXPECT_TRUE(Script("assert(not heard and not pcall(engine.Table.Create, 100, 100, {})) collectgarbage() collectgarbage()"));
    app.Step();
    EXPECT_FALSE(page);
}

TEST(ScriptPage, ScriptMayRemoveAnObjectInItsOwnCallback) {
    Headless app;
    // The function from removal drops its reference and collects garbage while the engine is still
    // inside the callback, so the engine has to keep the object until the callback returns. gone
    // is raised at the very end, thus only by a removal that ran through. In leavingList, go is
    // set after the list is created, so calls made during the creation pass through and only a
    // later one removes the list.
    RunLua(R"(
        local scene = engine.RunningScene()
        made, gone = 0, 0
        -- Adds the object to the scene. Returns a function that removes it and drops the last reference to it.
        local function removal(object)
            scene:AddChild(object)
            made = made + 1
            return function()
                object:RemoveFromParent()
                object = nil
                collectgarbage()
                gone = gone + 1
            end
        end

        local function look() return engine.ColourLayer.Create(1, 2, 3, 255, 50, 50) end
        local function item() return engine.MenuItem.FromNode(look()) end
        local function list(rows) return engine.Table.Create(50, 50, rows) end
        local kinds = {
            engine.Node, engine.Node.Create, engine.Sprite.Create, engine.NineSlice.Create, engine.Layer.Create, look, item,
            function() return engine.Label.Create("text", 20) end,
            function() return engine.Progress.Create(engine.Sprite.Create()) end,
            function() return engine.ClippingNode.Create(look()) end,
            function() return engine.Menu.Create{item()} end,
            engine.Button, engine.Button.Create,
            function() return engine.TextField.Create(50, 50, 20) end,
            function() return list{size = 10, count = function() return 9 end} end,
        }
        local function yes() return true end
        local callbacks = {
            function(object, go) object:Once("once", 0.1, go) end,
            function(object, go) object:Every("every", 0.1, go) end,
            function(object, go) object:Run(engine.Sequence{engine.Delay(0.1), engine.Call(go), engine.Delay(1)}) end,
            function(object, go) object:Run(engine.Forever(engine.Together{engine.Call(go), engine.Delay(1)})) end,
            function(object, go) engine.Listen(object, "GO", go) end,
            function(object, go) object:OnTouch{began = go} end,
            function(object, go) object:OnTouch{began = yes, moved = go} end,
            function(object, go) object:OnTouch{began = yes, ended = go} end,
            function(object, go) object:OnTouch{began = yes, cancelled = go} end,
        }
        for _, create in ipairs(kinds) do
            for _, attach in ipairs(callbacks) do
                local object = create()
                local go = removal(object)
                attach(object, go)
            end
        end

        local function place(object, x) object:SetPosition(x, 300) end
        local button, clicked = engine.Button.Create(), item()
        button:SetContentSize(50, 50)
        place(button, 100)
        button:OnClick(removal(button))
        local menu = engine.Menu.Create{clicked}
        place(menu, 200)
        clicked:OnClick(removal(menu))

        -- Creates a list whose function `name` removes the list when it is next called.
        local function leavingList(name, x)
            local go
            local rows = {size = 10, count = function() return 100 end, fill = print, touched = print}
            local plain = rows[name]
            rows[name] = function(...)
                local now = go
                go = nil
                if now then now() end
                return plain(...)
            end
            local made = list(rows)
            place(made, x)
            go = removal(made)
            return made
        end
        leavingList("fill", 300)
        leavingList("touched", 400)
        reloaded = {leavingList("count", 500), leavingList("fill", 500)}
    )");
    app.Step();
    // Here the lists are removed in the middle of their own Reload, one while its rows are counted
    // and one while a row is filled.
    RunLua("for _, list in ipairs(reloaded) do list:Reload() end");
    // One touch serves all the kinds at once, as their began functions don't look at the position.
    // The point is away from the objects placed at y = 300, which get their own touches below.
    app.Press({800, 100});
    app.Move({810, 100});
    app.Release({810, 100});
    // The first touch has ended with Release, so the cancelled handlers need a second one.
    app.Press({800, 100});
    Input::CancelTouches();
    // Each listener removes itself while the event is still being handed to the others.
    Events::Send(Event<>{"GO"});
    app.Tap({100, 300});
    // The click removes the menu and not just the item, so the sender loses its parent during its
    // own click.
    app.Tap({200, 300});
    // The drag of 30 moves rows of height 10, so new rows have to be filled, and the first of them
    // removes the list while it scrolls.
    app.Drag({320, 310}, {320, 340});
    app.Tap({420, 320});
    // 15 kinds with 9 callbacks each make 135. The button, the menu and the four lists that leave
    // make it 141.
    EXPECT_EQ(AskLua("made").ToInt(), 15 * 9 + 6);
    // A second call of the same removal would fail on the dropped object before it counts, so
    // equal numbers mean that each removal ran to its end once.
    EXPECT_EQ(AskLua("gone").ToInt(), 15 * 9 + 6);
    EXPECT_EQ(app.Scene().ChildCount(), 0u);
}
