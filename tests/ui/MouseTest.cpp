/*
 * Checks how widgets answer the pointer: hover and press states, clicks that follow too quickly,
 * long presses, clipping by a list and the wheel behind a mask. It also covers GetView, which
 * finds a node by name and puts a wrapper or a copy of the wanted type in its place. Events are
 * injected into the engine's input and followed by a step of the headless app before the result is
 * read. Widgets are placed side by side at known corners, so a coordinate tells which one is
 * meant.
 */
#include <gtest/gtest.h>

#include "engine/pictures/Image.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ListView.h"
#include "support/Headless.h"
#include "ui/buttons/AnimButton.h"
#include "ui/buttons/ExButton.h"
#include "ui/layers/MaskLayer.h"
#include "ui/lists/ExListView.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::MouseEvent;
using engine::Vec2;
using State = MouseObj::State;

namespace {

// Injects one mouse event and then steps the app, so that the caller can read the new states
// straight away.
void Mouse(Headless& app, Vec2 at, MouseEvent::Kind kind = MouseEvent::Move, Vec2 wheel = {}) {
    MouseEvent event;
    event.kind = kind;
    event.location = at;
    event.wheel = wheel;
    engine::Input::InjectMouse(event);
    app.Step();
}

/// Adds the widget with a size of 100 x 40 points and its lower left corner at `at`.
template <class T>
T& Put(Headless& app, T* widget, Vec2 at) {
    widget->SetIgnoresContentSize(false);
    widget->SetContentSize({100, 40});
    widget->SetAnchor(0, 0);
    widget->SetPosition(at);
    return app.Add(widget);
}

engine::Node* Plain() {
    auto* node = engine::Node::Create();
    node->SetContentSize({100, 40});
    return node;
}

}

TEST(Mouse, HoversOneThingAtATime) {
    Headless app;
    // This widget has the same place as the list, which is added later and so lies in front of it.
    // The others cover x from 0 to 100 and from 100 to 200.
    auto& behind = Put(app, ExWidget::Create(Plain()), {300, 0});
    auto& widget = Put(app, ExWidget::Create(Plain()), {0, 0});
    auto& button = Put(app, ExButton::Create(), {100, 0});
    button.setMouseEnabled(true);
    auto& list = Put(app, ExListView::Create(), {300, 0});
    list.setMouseEnabled(true);

    Mouse(app, {10, 10});
    EXPECT_EQ(widget.GetState(), State::Hover);
    Mouse(app, {110, 10});
    EXPECT_EQ(widget.GetState(), State::Normal);
    EXPECT_EQ(button.GetState(), State::Hover);
    Mouse(app, {310, 10});  // the list covers the widget behind it
    EXPECT_EQ(button.GetState(), State::Normal);
    EXPECT_NE(behind.GetState(), State::Hover);

    // The pointer enters the disabled button and leaves it again. Neither may replace the Disabled
    // state with Hover or Normal.
    button.SetEnabled(false);
    Mouse(app, {110, 10});
    Mouse(app, {600, 600});
    EXPECT_EQ(button.GetState(), State::Disabled);
}

TEST(Mouse, PressAndReleaseGoThroughTheStates) {
    Headless app;
    auto& widget = Put(app, ExWidget::Create(Plain()), {0, 0});
    std::vector<State> seen;
    widget.OnStateChange([&](engine::Object*, State state) { seen.push_back(state); });
    // The first release happens above the widget, so it goes back to Hover. The second happens
    // outside and ends in Normal. The small move in between must not report a state.
    app.Press({10, 10});
    Mouse(app, {12, 12});  // stays pressed
    app.Release({12, 12});
    app.Press({10, 10});
    app.Move({200, 200});
    app.Release({200, 200});
    EXPECT_EQ(seen, (std::vector{State::Pressed, State::Hover, State::Pressed, State::Normal}));
}

TEST(Mouse, ButtonsTakeOneClickAtATime) {
    Headless app;
    auto& button = Put(app, ExButton::Create(), {0, 0});
    auto& moving = Put(app, AnimButton::Create(Plain()), {100, 0});
    for (engine::Widget* one : std::initializer_list<engine::Widget*>{&button, &moving}) {
        int clicks = 0;
        one->OnClick([&] { ++clicks; });
        const Vec2 at = one->NodeToWorld({10, 10});
        app.Tap(at);
        // The second tap comes 250 ms after the first and is dropped. The third comes 450 ms after
        // that one, 700 ms after the first, and counts again.
        app.Run(250ms);
        app.Tap(at);
        EXPECT_EQ(clicks, 1);
        app.Run(450ms);
        app.Tap(at);
        EXPECT_EQ(clicks, 2);
    }
}

TEST(Mouse, AHeldWidgetRepeatsAndDoesNotClick) {
    Headless app;
    auto& widget = Put(app, ExWidget::Create(Plain()), {0, 0});
    widget.setLongPressEnabled(true);
    widget.setLongPressRepeatTimer(300);
    int held = 0, clicks = 0;
    widget.OnLongPress([&] { ++held; });
    widget.OnClick([&] { ++clicks; });

    app.Press({10, 10});
    // The first call is due after 0.5 s, so there is none at 450 ms. At 1150 ms three calls have
    // been made, and the fourth would be due at 1.4 s.
    app.Run(450ms);
    EXPECT_EQ(held, 0);
    app.Run(700ms);  // the callback is called after 0.5, 0.8 and 1.1 s
    EXPECT_EQ(held, 3);
    // Leaving the widget ends the repetition, and coming back doesn't resume it. The release
    // doesn't click either, because this press has already counted as a long one. The tap
    // afterwards shows that the next press starts afresh.
    app.Move({200, 10});
    app.Run(1s);
    app.Move({10, 10});
    app.Release({10, 10});
    EXPECT_EQ(held, 3);
    EXPECT_EQ(clicks, 0);
    app.Tap({10, 10});
    EXPECT_EQ(clicks, 1);
}

TEST(Mouse, AWrappedNodeStaysWhereItWas) {
    Headless app;
    auto* node = Plain();
    node->SetName("Seat");
    node->SetAnchor(0.5f, 1);
    node->SetPosition(300, 200);
    node->SetScale(2);
    app.Add(node, 3);
    // With the anchor at the middle of the top edge and a scale of 2, the node of 100 x 40 points
    // at (300, 200) has its lower left corner at (200, 120). Wrapping must not move that corner.
    const Vec2 corner = node->NodeToWorld({});
    auto* widget = ExWidget::GetView(&app.Scene(), "Seat");
    EXPECT_EQ(node->NodeToWorld({}), corner);
    EXPECT_EQ(widget->LocalZ(), 3);
    EXPECT_TRUE(widget->HitTest(corner + Vec2{1, 1}));
    // A second request must return the existing wrapper instead of wrapping the node again. An
    // unknown name gives null.
    EXPECT_EQ(ExWidget::GetView(&app.Scene(), "Seat"), widget);
    EXPECT_EQ(ExWidget::GetView(&app.Scene(), "Chair"), nullptr);
}

TEST(Mouse, PartsThatAreScrolledOutOfAListCannotBeTouched) {
    Headless app;
    auto& list = Put(app, engine::ListView::Create(), {0, 0});
    auto* widget = ExWidget::Create(Plain());
    list.PushItem(widget);
    list.PushItem(ExWidget::Create(Plain()));
    // Scrolling by 20 lifts the first item to y from 20 to 60, while the list ends at 40. So 35
    // hits the item, and 45 lies on the item but outside the visible part.
    list.ScrollBy({0, 20});
    app.Step();
    EXPECT_TRUE(widget->HitTest({10, 35}));
    EXPECT_FALSE(widget->HitTest({10, 45}));
}

TEST(Mouse, CopiesTakeThePlaceOfLoadedWidgets) {
    Headless app;
    auto* list = engine::ListView::Create();
    list->SetName("List");
    list->SetContentSize({200, 200});
    list->SetPosition(300, 300);
    int clicks = 0;
    for (const char* name : {"First", "Second"}) {
        auto* button = engine::Button::Create();
        button->SetName(name);
        button->SetIgnoresContentSize(false);
        button->SetContentSize({200, 50});
        // The callbacks are set before GetView runs, so the two clicks at the end prove that they
        // survive the change of widgets.
        button->OnClick([&] { ++clicks; });
        list->PushItem(button);
    }
    app.Add(list, 2);

    // The new list takes over the name, z order and items of the old one. The old pointer isn't
    // used from here on, because the scene now holds the copy.
    auto* fresh = ExListView::GetView(&app.Scene(), "List");
    EXPECT_EQ(app.Scene().Find("List"), fresh);
    EXPECT_EQ(fresh->LocalZ(), 2);
    ASSERT_EQ(fresh->Items().size(), 2u);
    EXPECT_EQ(ExListView::GetView(&app.Scene(), "List"), fresh);
    EXPECT_EQ(ExListView::GetView(&app.Scene(), "First"), nullptr);  // not a list

    auto* first = ExButton::GetView(&app.Scene(), "First");
    EXPECT_EQ(first, fresh->Item(0));
    // Keeps the item as it was before wrapping. Afterwards the list holds the wrapper at this
    // index, while the item itself must keep its place in the world.
    auto* second = fresh->Item(1);
    const Vec2 place = second->NodeToWorld({});
    auto* wrapped = ExWidget::GetView(&app.Scene(), "Second");
    EXPECT_EQ(wrapped, fresh->Item(1));
    EXPECT_EQ(second->NodeToWorld({}), place);
    app.Tap(*first);
    app.Tap(*second);
    EXPECT_EQ(clicks, 2);
}

TEST(Mouse, TheWheelStopsAtAMask) {
    Headless app;
    int turns = 0;
    MouseSense behind;
    behind.Listen(&app.Add(engine::Node::Create()), {.wheel = [&] { ++turns; }});
    MaskLayer& mask = app.Add(MaskLayer::CreateMaskLayer());
    // The counter isn't reset between the rounds, so the blocked turn has to come first: 0 turns
    // with the mask shown, then 1 with it hidden.
    for (const bool shown : {true, false}) {
        mask.ShowMaskLayer(shown);
        engine::Input::InjectMouse({.kind = MouseEvent::Wheel, .location = {100, 100}, .wheel = {0, 1}});
        app.Step();
        EXPECT_EQ(turns, shown ? 0 : 1);
    }
}
