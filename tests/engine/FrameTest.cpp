/*
 * Checks the order of work within a frame and how nodes, timers, events, message boxes and sheets
 * behave when they are changed, removed or destroyed at awkward moments. A Headless app drives the
 * loop, and Witness nodes write what happens to them into a list that is compared with the
 * expected order. What a test starts, posts or injects takes effect in a following Step or Run,
 * whereas entering and leaving the scene is recorded at once when nodes are added or removed
 * directly.
 */
#include <gtest/gtest.h>

#include "engine/Events.h"
#include "engine/motion/Action.h"
#include "engine/motion/Scheduler.h"
#include "engine/system/Sheet.h"
#include "engine/tree/ClippingNode.h"
#include "engine/tree/Layer.h"
#include "tests/support/Headless.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

using Names = std::vector<std::string>;

/// A layer that records in a list what happens to it.
class Witness : public Layer {
public:
    // Asking for frames here means that a test that only cares about drawing has to switch them
    // off again.
    Witness(Names& seen, std::string name) : m_seen(seen), m_own(std::move(name)) { WantFrames(); }
    ~Witness() override { m_seen.push_back(m_own + " gone"); }

protected:
    void OnEnter() override { m_seen.push_back(m_own + " enter"); }
    void OnExit() override { m_seen.push_back(m_own + " exit"); }
    void OnFrame(float) override { m_seen.push_back(m_own + " frame"); }
    void Draw(Renderer&) override { m_seen.push_back(m_own + " draw"); }
    bool OnTouchBegan(Touch&) override {
        m_seen.push_back(m_own + " touch");
        return true;
    }

private:
    // The list belongs to the test, and even the destructor writes to it. It must therefore be
    // declared before the Headless app and the nodes, so that it is destroyed after them.
    Names& m_seen;
    std::string m_own;
};

}

TEST(Frame, RunsItsStepsInOrder) {
    Names seen;
    Headless app;
    auto node = Strong<Witness>::Adopt(new Witness(seen, "node"));
    node->SetContentSize({100, 100});
    node->SetTakesTouches(true);
    app.Add(node.Get());
    auto overlay = Strong<Witness>::Adopt(new Witness(seen, "overlay"));
    Loop::SetOverlay(overlay);
    // The first step gets the entering and the first drawing out of the way, so that the list
    // below holds one ordinary frame.
    app.Step();
    seen.clear();

    // The requests are made in another order than the one in which they are carried out, so the
    // result can't come from the order of the calls.
    node->RunAction(Call([&](Node*) { seen.push_back("action"); }));
    node->Once("t", 0.001f, [&] { seen.push_back("timer"); });
    Loop::Post([&] { seen.push_back("posted"); });
    Input::InjectTouch(Input::Phase::Began, {50, 50});
    auto* kept = new Witness(seen, "unkept");
    // This gives up the only reference, but the object lives on until the end of the frame and is
    // the last entry in the list.
    kept->ReleaseLater();
    auto* next = Scene::Create();
    // The scene changes after the frame's updates and before drawing. The old node therefore still
    // gets its frame but isn't drawn, while the new one is drawn without having had a frame.
    Loop::RunScene(next);
    next->AddChild(Strong<Witness>::Adopt(new Witness(seen, "next")).Get());
    app.Step();
    EXPECT_EQ(seen, (Names{"posted", "node touch", "action", "timer", "node frame", "node exit", "next enter", "next draw", "overlay draw",
                           "unkept gone"}));
    node = nullptr;
}

TEST(Frame, LongFrameCountsAsATenthOfASecond) {
    Headless app;
    float sum = 0;
    // A timer with an interval of 0 is called in each frame and gets the length of that frame.
    app.Scene().Every("t", 0, [&](float dt) { sum += dt; });
    const auto before = Velkor::TickClock::Now();
    // Nodes see at most 0.1 s, so that they don't leap after a pause, but the clock must advance
    // by the full 3 s.
    app.Step(3);
    EXPECT_FLOAT_EQ(sum, 0.1f);
    EXPECT_EQ(Velkor::TickClock::Now() - before, 3000u);
}

TEST(Frame, DrivesTheClockWithoutLosingFractions) {
    Headless app;
    const auto before = Velkor::TickClock::Now();
    // If a frame isn't a whole number of milliseconds long, its fraction has to be carried over.
    // At 60 frames a second, for example, cutting 16.67 ms to 16 would lose 400 ms in 10 s.
    app.Run(10s);
    EXPECT_EQ(Velkor::TickClock::Now() - before, 10000u);
}

TEST(Frame, GoesOnAfterAnException) {
    Headless app;
    int calls = 0;
    Loop::Post([] { throw std::runtime_error("posted"); });
    app.Scene().RunAction(Sequence({Call([](Node*) { throw std::runtime_error("action"); })}));
    // The exceptions of the posted function and the action must not keep the timer from its turn,
    // and its own exception must not end it, so it is called in both frames.
    app.Scene().Every("t", 0, [&] {
        ++calls;
        throw std::runtime_error("timer");
    });
    app.Step();
    app.Step();
    EXPECT_EQ(calls, 2);
}

TEST(Tree, DrawsByZAndThenByOrderOfAdding) {
    Names seen;
    Headless app;
    auto& root = app.Add(Node::Create());
    std::map<std::string, Strong<Witness>> nodes;
    const auto add = [&](const std::string& name, int z) {
        nodes[name] = Strong<Witness>::Adopt(new Witness(seen, name));
        nodes[name]->WantFrames(false);
        root.AddChild(nodes[name], z);
    };
    // "c" is added last but has a lower z than "a" and "b", so it is drawn before them. Only for
    // equal z does the order of adding count.
    add("a", 1), add("b", 1), add("under", -1), add("c", 0);
    const auto drawn = [&] {
        seen.clear();
        app.Step();
        return seen;
    };
    EXPECT_EQ(drawn(), (Names{"under draw", "c draw", "a draw", "b draw"}));
    nodes["a"]->SetLocalZ(1);  // above the others with the same z
    EXPECT_EQ(drawn(), (Names{"under draw", "c draw", "b draw", "a draw"}));
    // No z is given, and the node keeps its 1. With 0 it would be drawn before "a".
    root.AddChild(nodes["b"]);  // adding it again has the same effect
    EXPECT_EQ(drawn(), (Names{"under draw", "c draw", "a draw", "b draw"}));
    nodes["a"]->AddChild(nodes["b"]);  // a node that has a parent moves to the new one
    // "under", "c" and "a" are left, because "b" is now counted by its new parent alone.
    EXPECT_EQ(root.ChildCount(), 3u);
    EXPECT_EQ(nodes["b"]->Parent(), nodes["a"]);
}

TEST(Tree, EntersAndExitsOnceHoweverOftenItIsAsked) {
    Names seen;
    Headless app;
    auto outer = Strong<Witness>::Adopt(new Witness(seen, "outer"));
    auto inner = Strong<Witness>::Adopt(new Witness(seen, "inner"));
    outer->AddChild(inner);
    // Children enter before their parent and exit after it. The repeated calls, adding the entered
    // node to the scene and removing it after its exit add nothing to the list.
    outer->Enter();
    outer->Enter();
    app.Add(outer.Get());
    outer->Exit();
    inner->Exit();
    outer->RemoveFromParent();
    EXPECT_EQ(seen, (Names{"inner enter", "outer enter", "outer exit", "inner exit"}));
}

TEST(Tree, NodeCannotBeAddedBelowItself) {
    Headless app;
    const auto below = [](Node& node) {
        Node* const inner = Node::Create();
        node.AddChild(inner);
        return inner;
    };
    auto *first = Node::Create(), *second = Node::Create();
    // The inner node already lies below the first one, so this would close a circle and has to be
    // refused.
    below(*first)->AddChild(first);
    auto* clip = ClippingNode::Create();
    below(*second)->AddChild(clip);
    // The clipping node lies below the second node, so taking that as its stencil would close a
    // circle as well, and so would taking itself.
    clip->SetStencil(second);
    clip->SetStencil(clip);

    // Nodes inside a stencil count as descendants, too.
    auto *stencil = Node::Create(), *inner = Node::Create();
    auto *outerClip = ClippingNode::Create(stencil), *innerClip = ClippingNode::Create(inner);
    // This one is allowed and gives the chain outerClip, stencil, innerClip, inner. The two calls
    // after it would lead from its end back to its beginning or middle and must do nothing.
    below(*stencil)->AddChild(innerClip);
    below(*inner)->AddChild(outerClip);
    inner->AddChild(stencil);

    for (Node* node : {first, second, static_cast<Node*>(outerClip)}) app.Add(node);
    // Drawing walks through the tree, so a circle that had slipped in would never let this step
    // end.
    app.Step();
    // The one child is the node that the helper made, and the outer clipping node was still free
    // to be added to the scene.
    EXPECT_EQ(inner->ChildCount(), 1u);
    EXPECT_EQ(outerClip->Parent(), &app.Scene());
}

TEST(Tree, MayChangeWhileItIsDrawn) {
    struct Leaver : Node {
        void Draw(Renderer&) override {
            Parent()->AddChild(Node::Create());
            // This also removes the node being drawn, its siblings and the one just added, while
            // the parent is still going through its children.
            Parent()->RemoveAllChildren();
        }
    };
    Headless app;
    auto& root = app.Add(Node::Create());
    for (int i = 0; i < 3; ++i) root.AddChild(Strong<Leaver>::Adopt(new Leaver).Get());
    app.Step();
    EXPECT_EQ(root.ChildCount(), 0u);
}

// No Headless app exists here, so registering for touches, frames, timers and actions must work
// without a running loop, and the destructor must be able to undo all of it.
TEST(Tree, LivesAndDiesWithoutALoop) {
    auto* node = new Layer;
    node->SetTakesTouches(true);
    node->WantFrames();
    node->Every("t", 1, [] {});
    node->RunAction(Forever(Blink(1, 1)));
    node->AddChild(Strong<Node>::Adopt(new Node).Get());
    const Weak<Layer> weak(node);
    delete node;
    EXPECT_EQ(weak.Get(), nullptr);
}

TEST(Tree, MayBeDestroyedAtProcessExit) {
    Headless app;
    // Static objects outlive the app of this test and are destroyed while the process exits. Their
    // destructors then have to cope with whatever shared state is already gone.
    static Strong<Layer> late = Strong<Layer>::Adopt(new Layer);
    static Subscription subscription = Events::Listen(Event<>{"late"}, [] {});
    late->SetTakesTouches(true);
    late->WantFrames();
    late->Every("t", 1, [] {});
    late->RunAction(Forever(Blink(1, 1)));
    late->AddChild(Node::Create());
    app.Add(late.Get());
    app.Run(0.1s);
    // With false, the node keeps its timer and its action, so they still exist when it is
    // destroyed at exit.
    late->RemoveFromParent(false);
}

TEST(Tree, NodesPassOpacityAndColourToTheirChildren) {
    auto parent = Strong<Node>::Adopt(new Node), child = Strong<Node>::Adopt(new Node);
    parent->AddChild(child);
    parent->SetOpacity(128);
    parent->SetColour({0, 255, 255});
    child->SetOpacity(128);
    EXPECT_EQ(child->ShownOpacity(), 128);  // by default, parents don't pass it on
    parent->SetPassesOpacity(true);
    parent->SetPassesColour(true);
    // The opacities are multiplied as fractions of 255: 128 * 128 / 255 is about 64. The child's
    // own value stays as it was set.
    EXPECT_EQ(child->ShownOpacity(), 64);
    EXPECT_EQ(child->Opacity(), 128);
    EXPECT_EQ(child->ShownColour(), (Rgb{0, 255, 255}));
    child->SetTakesOpacity(false);
    EXPECT_EQ(child->ShownOpacity(), 128);
    child->SetTakesOpacity(true);
    // Hiding the parent doesn't touch the child's own flag. Only the question about the whole
    // chain takes the parent into account.
    parent->SetVisible(false);
    EXPECT_TRUE(child->IsVisible());
    EXPECT_FALSE(child->IsWholeChainVisible());
}

TEST(Place, FollowsAnchorScaleAndRotation) {
    struct Case {
        const char* what;
        std::function<void(Node&)> set;
        Vec2 corner;  // where the node's upper right corner lies in its parent
    };
    // The node is 100 by 50 and is placed at (10, 20). Scaled by (2, -1) about the middle of its
    // lower edge, its corner lies at 10 + 50 * 2 = 110 and 20 - 50 = -30. Placed by its corner,
    // its centre is at (60, 45), and doubling the size about that centre gives 60 + 100 = 160 and
    // 45 + 50 = 95. The half turn only reverses x: 10 - 200 = -190.
    const Case cases[] = {
        {"plain", [](Node&) {}, {110, 70}},
        {"anchor", [](Node& n) { n.SetAnchor(1, 1); }, {10, 20}},
        {"scale about the anchor", [](Node& n) { n.SetAnchor(0.5f, 0), n.SetScale(2, -1); }, {110, -30}},
        {"clockwise", [](Node& n) { n.SetRotation(90); }, {60, -80}},
        {"by its corner", [](Node& n) { n.SetAnchor(0.5f, 0.5f), n.SetPlacedByAnchor(false), n.SetScale(2); }, {160, 95}},
        {"half turn mirrors", [](Node& n) { n.SetScale(2), n.SetTurn(-1, 1); }, {-190, 120}},
    };
    for (const Case& one : cases) {
        auto node = Strong<Node>::Adopt(new Node);
        node->SetContentSize({100, 50});
        node->SetPosition(10, 20);
        one.set(*node);
        const Vec2 corner = node->NodeToWorld({100, 50});
        EXPECT_NEAR(corner.x, one.corner.x, 1e-3) << one.what;
        EXPECT_NEAR(corner.y, one.corner.y, 1e-3) << one.what;
        // The way back has to undo scale, turn and anchor and lead to the same corner of the node.
        const Vec2 back = node->WorldToNode(corner);
        EXPECT_NEAR(back.x, 100, 1e-3) << one.what;
        EXPECT_NEAR(back.y, 50, 1e-3) << one.what;
    }
}

TEST(Timers, KeepTheirPaceAndRestOutsideTheScene) {
    Headless app;
    auto node = Strong<Node>::Adopt(new Node);
    std::vector<float> calls;
    node->Every("fast", 0.01f, [&](float dt) { calls.push_back(dt); });
    app.Run(1s);
    EXPECT_TRUE(calls.empty());  // the node isn't in the scene yet
    app.Add(node.Get());
    app.Run(1s);
    // The count must be right even if a frame is longer than 0.01 s, in which case the timer has
    // to be called several times in it.
    EXPECT_EQ(calls.size(), 100u);
    node->RemoveFromParent(false);
    app.Run(1s);
    EXPECT_EQ(calls.size(), 100u);
    app.Add(node.Get());
    app.Run(1s);
    // The second outside the scene isn't made up for: there are 100 more calls, not 200.
    EXPECT_EQ(calls.size(), 200u);
    // Without false, removal ends the node's timers for good.
    node->RemoveFromParent();
    EXPECT_FALSE(node->HasTimer("fast"));
}

TEST(Timers, KeepOneEntryForAKey) {
    Headless app;
    int slow = 0, fast = 0;
    // A replaced timer keeps the time that has already passed, so one call comes at 1 s of the 1.5
    // s. Starting anew each time would give no call, and keeping all the timers side by side would
    // give four.
    for (int i = 0; i < 10; ++i) {  // replaces the timer more often than it fires
        app.Scene().Every("t", 1, [&] { ++slow; });
        app.Run(0.15s);
    }
    EXPECT_EQ(slow, 1);
    app.Scene().Every("t", 0.1f, [&] { ++fast; });
    app.Run(0.5s);
    EXPECT_EQ(slow, 1);
    // The time carried over may bring one more call than the five that fit into half a second.
    EXPECT_GE(fast, 5);
}

TEST(Timers, MayBeEndedReplacedAndDestroyedInTheirCallback) {
    Headless app;
    int ended = 0, once = 0;
    auto owner = std::make_unique<Timers>();
    owner->Every("first", 0.1f, [&] {
        owner->Once("second", 0.1f, [&] {
            ++once;
            owner.reset();  // destroys the owner of the timer that is calling this function
        });
        // The timer ends itself while its function is running. The next line still uses what the
        // function has captured, so that must stay alive until the function returns.
        owner->End("first");
        ++ended;
    });
    // This would be due at 0.3 s, but the second timer starts at about 0.1 s and destroys the
    // owner at about 0.2 s.
    owner->Every("third", 0.3f, [&] { FAIL() << "the owner of this timer has been destroyed"; });
    app.Run(0.15s);
    EXPECT_EQ(std::pair(ended, once), std::pair(1, 0));
    app.Run(1s);
    EXPECT_EQ(std::pair(ended, once), std::pair(1, 1));
}

TEST(Events, ListenersMayChangeWhileAnEventIsSent) {
    int old = 0, fresh = 0, last = 0;
    Subscription first, second;
    static constexpr Event<> kStage{"stage"};
    first = Events::Listen(kStage, [&] {
        ++old;
        // The assignment ends the listener that is being called, and the line after it still needs
        // that listener's captures.
        first = Events::Listen(kStage, [&] { ++fresh; });
        // The other listener is next in line for the same event and must not be called any more,
        // so its count stays at 0.
        second.End();
    });
    second = Events::Listen(kStage, [&] { ++last; });
    Events::Send(kStage);
    EXPECT_EQ(std::tuple(old, fresh, last), std::tuple(1, 0, 0));  // the new listener only gets the next event
    Events::Send(kStage);
    EXPECT_EQ(std::tuple(old, fresh, last), std::tuple(1, 1, 0));
    first.End();
    Events::Send(kStage);
    EXPECT_EQ(fresh, 1);
}

TEST(MessageBox, StaysOverEverythingUntilItIsRead) {
    Names seen;
    Headless app;
    Screen::MessageBox("first", "title");
    Screen::MessageBox("second", "title");
    auto* next = Scene::Create();
    // The boxes were requested before the scene changed and must outlast the change.
    Loop::RunScene(next);
    auto behind = Strong<Witness>::Adopt(new Witness(seen, "behind"));
    behind->SetTakesTouches(true);
    next->AddChild(behind.Get());
    for (int read = 0; read < 2; ++read) {
        app.Step();
        // The box is looked up again in each round because the second one only appears when the
        // first has been read.
        Node* box = Loop::Overlay(Loop::Over::Everything);
        ASSERT_TRUE(box);
        // A tap beside the box must neither close it nor reach the layer behind it.
        app.Tap({5, 5});
        app.Tap(*box->Find("ok"));
    }
    EXPECT_EQ(std::count(seen.begin(), seen.end(), "behind touch"), 0);
    EXPECT_EQ(Loop::Overlay(Loop::Over::Everything), nullptr);
    app.Tap({5, 5});
    EXPECT_EQ(std::count(seen.begin(), seen.end(), "behind touch"), 1);
}

TEST(Sheet, CoversItsPartOfTheScreenButNoMessageBox) {
    Names seen;
    Headless app;
    auto behind = Strong<Witness>::Adopt(new Witness(seen, "behind"));
    behind->SetTakesTouches(true);
    app.Add(behind.Get());
    std::vector<int> chosen;
    std::string words = "first line";
    // The 41 lines are meant to be more than the sheet can show at once, so that there is
    // something to scroll.
    for (int i = 0; i < 40; ++i) words += "\nline";
    Sheet::Show({{0, 0, 1136, 540}, "title", words, {"pay", "later"}}, [&](int choice) { chosen.push_back(choice); });
    app.Step();

    app.Tap({500, 600});  // above the sheet
    EXPECT_EQ(std::count(seen.begin(), seen.end(), "behind touch"), 1);
    app.Tap({500, 300});
    app.Drag({500, 300}, {500, 400});
    // Dragging up by 100 moves the words by the same distance.
    EXPECT_EQ(Sheet::Present()->Find("words")->Position().y, 100);
    // A choice is only reported and doesn't hide the sheet, so the next control can still be found
    // and tapped. The count for the layer behind stays at 1, from the tap above the sheet.
    for (const char* control : {"choice1", "choice0", "close"}) app.Tap(*Sheet::Present()->Find(control));
    EXPECT_EQ(std::count(seen.begin(), seen.end(), "behind touch"), 1);
    // The exchange also empties the list, so the checks below only see later choices.
    EXPECT_EQ(std::exchange(chosen, {}), (std::vector{1, 0, Sheet::kClose}));

    Screen::MessageBox("read me", "title");
    app.Step();
    // The button is still there, but the message box lies over the sheet and takes the tap. Once
    // the box has been read, the same tap counts.
    app.Tap(*Sheet::Present()->Find("choice0"));
    EXPECT_TRUE(chosen.empty());
    app.Tap(*Loop::Overlay(Loop::Over::Everything)->Find("ok"));
    app.Tap(*Sheet::Present()->Find("choice0"));
    EXPECT_EQ(chosen, std::vector{0});
    Sheet::Hide();
    app.Tap({500, 300});
    EXPECT_EQ(std::count(seen.begin(), seen.end(), "behind touch"), 2);
}
