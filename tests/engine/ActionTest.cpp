/*
 * Lets actions run on nodes in a Headless app and compares the nodes' position, opacity and other
 * state with numbers worked out by hand. Step advances one frame and Run a span of time, both on
 * simulated time, so the results don't depend on the speed of the machine. An action only makes
 * progress while its node is in the scene, which is why a node is added before progress is
 * expected of it.
 */
#include <gtest/gtest.h>

#include "engine/motion/Action.h"
#include "engine/tree/Node.h"
#include "tests/support/Headless.h"

using namespace engine;
using namespace std::chrono_literals;

TEST(Actions, ContinueWithTheNextActionInTheSameFrame) {
    Headless app;
    auto& node = app.Add(Node::Create());
    // The first step reaches x = 5 after 0.05 s, makes the call, and gives the remaining 0.05 s to
    // MoveBy, which covers half of its 100: 5 + 50 = 55. If the rest of a step were lost between
    // actions, x would still be 5. The second step has 0.05 s too much and still ends exactly on
    // 105.
    node.RunAction(Sequence({MoveTo(0.05f, {5, 0}), Call([](Node* n) { n->SetTag(7); }), MoveBy(0.1f, {100, 0})}));
    app.Step(0.1f);
    EXPECT_EQ(node.Tag(), 7);
    EXPECT_NEAR(node.Position().x, 55, 1e-3);
    app.Step(0.1f);
    EXPECT_EQ(node.Position(), (Vec2{105, 0}));
    EXPECT_EQ(node.RunningActions(), 0u);
}

TEST(Actions, WithoutADurationSetTheEndAndGoOnInTheSameStep) {
    Headless app;
    auto& node = app.Add(Node::Create());
    int calls = 0;
    // None of these takes time, so the whole sequence has to finish in a single step. Repeat with
    // a count of 0 must not run its action even once, which leaves calls at 3.
    node.RunAction(Sequence({Delay(0), ScaleTo(0, 3), FadeTo(0, 10), Place({1, 2}), Repeat(Call([&] { ++calls; }), 0),
                             Repeat(Call([&] { ++calls; }), 3), HideNode()}));
    app.Step();
    EXPECT_EQ(std::tuple(node.Scale(), node.Opacity(), node.Position(), node.IsVisible()), std::tuple(3.0f, 10, Vec2{1, 2}, false));
    EXPECT_EQ(calls, 3);
    // Without a pause between its rounds, an endless action that takes no time would keep the step
    // from returning.
    node.RunAction(Forever(Call([&] { ++calls; })));  // once a frame
    app.Step();
    EXPECT_EQ(calls, 4);
}

TEST(Actions, MayDoAnythingToTheirNodeInACall) {
    struct Case {
        const char* what;
        std::function<void(Node*)> call;
        int after;  // how often the next step runs
    };
    const Case cases[] = {
        {"remove", [](Node* n) { n->RemoveFromParent(); }, 0},
        {"remove to rest", [](Node* n) { n->RemoveFromParent(false); }, 0},
        {"stop", [](Node* n) { n->StopAllActions(); }, 0},
        {"remove all", [](Node* n) { n->Parent()->RemoveAllChildren(); }, 0},
        {"start another", [](Node* n) { n->RunAction(MoveBy(1, {1, 0})); }, 1},
    };
    Headless app;
    for (const Case& one : cases) {
        // The second action stands once beside the call and once behind it inside a Repeat,
        // because both kinds of group have to notice that the call stopped or removed what they
        // belong to.
        for (const bool together : {false, true}) {
            int after = 0;
            app.Scene().RemoveAllChildren();
            // The weak pointer shows whether the node still exists. Apart from the scene, nothing
            // here holds the node for long, so even RemoveFromParent(false) ends its life.
            Weak<Node> node(&app.Add(Node::Create()));
            Action* call = Call(one.call);
            Action* next = Call([&] { ++after; });
            // The long delay keeps Forever from beginning a second round during the two steps, so
            // the second action runs at most once.
            node->RunAction(Forever(Sequence({together ? Together({call, next}) : Repeat(Sequence({call, next}), 1), Delay(9)})));
            app.Step();
            app.Step();
            EXPECT_EQ(after, one.after) << one.what;
            EXPECT_EQ(node.Get() != nullptr, one.after == 1 || std::string_view(one.what) == "stop") << one.what;
        }
    }
}

TEST(Actions, RestOutsideTheSceneAndBeginOnEntering) {
    Headless app;
    auto node = Strong<Node>::Adopt(new Node);
    node->RunAction(MoveBy(1, {100, 0}));
    app.Run(1s);
    // The move has made no progress so far, and it takes its start from where the node is when it
    // enters: 50 + half of 100 = 100. Being invisible doesn't hold it up.
    node->SetPosition(50, 0);
    app.Add(node.Get());
    node->SetVisible(false);
    app.Run(0.5s);
    EXPECT_NEAR(node->Position().x, 100, 1e-2);
    // With false, the action keeps its progress while the node is away. The second that passes
    // doesn't count, and the other half of the move follows later: 100 + 50 = 150.
    node->RemoveFromParent(false);
    app.Run(1s);
    app.Add(node.Get());
    app.Run(0.5s);
    EXPECT_EQ(node->Position(), (Vec2{150, 0}));
}

TEST(Actions, EndExactlyOnTheirTarget) {
    struct Case {
        const char* what;
        Action* (*make)();
        std::function<float(const Node&)> value;
        float middle, end;
    };
    const auto x = [](const Node& n) { return n.Position().x; };
    const auto y = [](const Node& n) { return n.Position().y; };
    const auto scale = [](const Node& n) { return n.ScaleX(); };
    const auto rotation = [](const Node& n) { return n.Rotation(); };
    const auto opacity = [](const Node& n) { return static_cast<float>(n.Opacity()); };
    const auto shown = [](const Node& n) { return n.IsVisible() ? 1.0f : 0.0f; };
    // The middle is the value after half a second. The curve's x there is (3 * 10 + 10) / 8 = 5,
    // and the spline passes through the third of its five points, 7. Ease in squares the time, so
    // 0.5 gives 0.25 * 8 = 2. For the eased steps, 0.25 of the whole second is half of the first
    // step, again 2. The rotation from 350 to 10 goes down through 180 instead of taking the short
    // way over 360.
    const Case cases[] = {
        {"jump", [] { return JumpBy(1, {10, 0}, 8, 1); }, y, 8, 0},
        {"curve", [] { return CurveTo(1, {0, 10}, {10, 10}, {10, 0.1f}); }, x, 5, 10},
        {"spline", [] { return SplineTo(1, {{0, 0}, {3, 0}, {7, 0}, {9, 0}, {0.3f, 0}}); }, x, 7, 0.3f},
        {"scale by", [] { return ScaleBy(1, 3); }, scale, 2, 3},
        {"and back", [] { return Sequence({ScaleBy(0, 4), ScaleBy(1, 4)->Reverse()}); }, scale, 2.5f, 1},
        {"rotate the long way", [] { return Sequence({RotateTo(0, 350), RotateTo(1, 10)}); }, rotation, 180, 10},
        {"fade in from 0", [] { return FadeIn(1); }, opacity, 127.5f, 255},
        {"fade out from the present", [] { return Sequence({FadeTo(0, 100), FadeOut(1)}); }, opacity, 50, 0},
        {"blink", [] { return Sequence({Delay(0.1f), Blink(0.9f, 1)}); }, shown, 0, 1},
        {"ease in", [] { return EaseIn(MoveTo(1, {8, 0})); }, x, 2, 8},
        {"ease out", [] { return EaseOut(MoveTo(1, {8, 0})); }, x, 8 * std::sqrt(0.5f), 8},
        {"in and out", [] { return EaseInOut(MoveTo(1, {8, 0}), 3); }, x, 4, 8},
        {"back in", [] { return BackIn(MoveTo(1, {8, 0})); }, x, -0.7f, 8},
        {"back out, two together", [] { return BackOut(Together({MoveTo(1, {8, 0}), ScaleTo(1, 2)})); }, x, 8.7f, 8},
        {"elastic", [] { return ElasticOut(MoveTo(1, {8, 0})); }, x, 8.13f, 8},
        {"bounce", [] { return BounceIn(MoveTo(1, {8, 0})); }, x, 1.875f, 8},
        {"eased steps", [] { return EaseIn(Sequence({MoveBy(0.5f, {4, 0}), MoveBy(0.5f, {4, 0})})); }, x, 2, 8},
        {"eased steps that take no time", [] { return EaseIn(Sequence({MoveBy(0, {8, 0})})); }, x, 8, 8},
        {"one of them beside others that do", [] { return EaseIn(Together({FadeOut(1), MoveBy(0, {8, 0})})); }, x, 8, 8},
    };
    Headless app;
    for (const Case& one : cases) {
        auto& node = app.Add(Node::Create());
        node.RunAction(one.make());
        app.Run(0.5s);
        // The wide tolerance leaves room for the rounding of opacity to a whole number, as with
        // 127.5. The end, by contrast, has to be met exactly but for float rounding.
        EXPECT_NEAR(one.value(node), one.middle, 0.51) << one.what;
        app.Run(0.5s);
        EXPECT_FLOAT_EQ(one.value(node), one.end) << one.what;
        EXPECT_EQ(node.RunningActions(), 0u) << one.what;
    }
}

TEST(Actions, ShowTheirStartBeforeTheNodeIsDrawn) {
    struct Seen : Node {
        void Draw(Renderer&) override { opacities.push_back(Opacity()); }
        std::vector<int> opacities;
    };
    Headless app;
    auto& node = app.Add(Strong<Seen>::Adopt(new Seen).Get());
    // Timers come after actions in a frame, so this fade starts when the frame's actions have
    // already been advanced. It must still set its opacity of 0 at once, or the node would be
    // drawn for one frame as it was before.
    node.Once("t", 0.001f, [&] { node.RunAction(FadeIn(1)); });
    app.Step();
    EXPECT_EQ(node.opacities, std::vector{0});
}

TEST(Actions, MovesOfTheSameNodeAddUp) {
    Headless app;
    auto& node = app.Add(Node::Create());
    node.RunAction(MoveBy(1, {100, 0}));
    // The jump moves by nothing in total but goes up and down three times. If either action wrote
    // a position computed from its own start alone, it would wipe out what the other one did.
    node.RunAction(JumpBy(0.5f, {0, 0}, 30, 3));
    app.Run(1s);
    EXPECT_NEAR(node.Position().x, 100, 1e-3);
    EXPECT_NEAR(node.Position().y, 0, 1e-3);
}

TEST(Actions, MayBePartOfSeveralOthers) {
    Headless app;
    Action* fade = FadeIn(0.2f);
    Node* cards[4];
    for (Node*& card : cards) card = &app.Add(Node::Create());
    cards[0]->RunAction(Sequence({fade}));
    cards[1]->RunAction(Sequence({Delay(0.1f), fade}));
    cards[2]->RunAction(Sequence({Delay(0.15f), BackOut(fade)}));
    cards[3]->RunAction(Repeat(fade, 2));
    // Each user of the shared fade needs its own progress. At 0.25 s the first card is done, and
    // the second is 0.15 s into its 0.2 s, which gives 0.75 * 255 = 191. The tolerance of 25 is
    // about 0.02 s of fading. The last one to finish needs 2 * 0.2 = 0.4 s, well before 0.55 s.
    app.Run(0.25s);
    EXPECT_EQ(cards[0]->Opacity(), 255);
    EXPECT_NEAR(cards[1]->Opacity(), 191, 25);
    app.Run(0.3s);
    for (const Node* card : cards) EXPECT_EQ(card->Opacity(), 255);
}
