/*
 * Checks that JSON scene files become node trees, that timelines move the nodes of such trees and
 * that flick animations play their sequences. The tests start a Headless app, write their files
 * with Written and load them by path. Where time has to pass, the tree goes into the app's scene
 * and Run or Step advances the clock. A timeline is made from the path of a file but gets its
 * nodes from the tree of the node that runs it, so RunAction comes before ShowFrame and PlayClip.
 * Names such as Moving.csb are reused with other contents, so changed files must be read anew.
 */
#include <gtest/gtest.h>

#include "engine/pictures/Image.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/scenes/SceneFile.h"
#include "engine/scenes/Timeline.h"
#include "engine/system/Files.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/TextWidget.h"
#include "engine/widgets/Widget.h"
#include "tests/support/Headless.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

// A second call with the same name replaces the file, and the path returned stays the same.
std::string Written(const std::string& name, const std::string& json) {
    const std::string path = Files::WritablePath() + name;
    Files::Write(path, json);
    return path;
}

// Timelines show sixty frames a second, so the clip "in" lasts 0.1 s and "loop" 0.2 s. A key holds
// a frame and a value: x rises from 0 to 60 over the first six frames, so frame 3 gives 30.
// "still" is the single frame 7, where the ball is at 7, 7.
constexpr char kMoving[] =
    R"({"size": [100, 100], "clips": {"still": 7, "in": [0, 6], "loop": [6, 18]}, "named": {"ping": [0, 3], "end": 6},
    "children": [{"name": "ball", "at": [1, 2], "moves": {"at": [[0, [0, 0]], [6, [60, 0], "stay"], [7, [7, 7]], [18, [0, 90]]]}}]})";

}

TEST(SceneFiles, BuildTheTreeThatTheyDescribe) {
    Headless app;
    const std::string part = Written("Part.csb", R"({"size": [40, 20], "children": [{"name": "inside"}]})");
    const std::string path = Written("Panel.csb", R"({"size": [300, 200], "children": [
        {"name": "row", "tag": 8, "z": 3, "children": [{"name": "title", "text": "早安", "tag": 5}]},
        {"name": "ok", "button": "", "size": [60, 30], "z": -1},
        {"name": "other", "part": "./Part.csb", "at": [10, 10]},
        {"name": "wrong", "at": "here", "colour": "red", "tag": 4, "unheard": 1}]})");
    Node* root = SceneFile::Load(path);
    ASSERT_TRUE(root);
    EXPECT_EQ(root->ContentSize(), (Size{300, 200}));
    ASSERT_TRUE(root->Child(8));
    EXPECT_EQ(root->Child(8)->LocalZ(), 3);
    ASSERT_TRUE(root->FindOf<TextWidget>("title"));
    EXPECT_EQ(root->FindOf<TextWidget>("title")->Text(), "早安");
    // Children are sorted by z and not by their order in the file: "ok" has z -1 and so precedes
    // "row", which is written first but has z 3.
    EXPECT_EQ(root->Children().front()->Name(), "ok");
    EXPECT_TRUE(root->ChildOf<Button>("ok")->IsTouchEnabled());
    // The root of the part adds no level of its own: what the part contains hangs directly below
    // the node that names it.
    EXPECT_EQ(root->Find("inside")->Parent(), root->Child("other"));
    EXPECT_EQ(root->Find("wrong")->Tag(), 4);  // a wrong entry is ignored, the others are read
    EXPECT_EQ(root->Find("wrong")->Position(), Vec2());
}

TEST(SceneFiles, UnreadableFilesReturnNull) {
    Headless app;
    const std::string self = Written("Self.csb", R"({"size": [9, 9], "children": [{"name": "again", "part": "./Self.csb"}]})");
    EXPECT_EQ(SceneFile::Load("Missing.csb"), nullptr);
    EXPECT_EQ(Timeline::Create("Missing.csb"), nullptr);
    EXPECT_EQ(SceneFile::Load(Written("Broken.csb", R"({"size": [)")), nullptr);
    // Valid JSON isn't enough, the outermost value must be an object.
    EXPECT_EQ(SceneFile::Load(Written("List.csb", "[]")), nullptr);
    EXPECT_EQ(Timeline::Create(self), nullptr);  // nothing moves in this file
    EXPECT_TRUE(SceneFile::Load(self));          // the recursion ends somewhere
}

// The same path is loaded twice with other contents and without a call of ForgetAll in between. If
// loaded files were remembered by path alone, the second width would still be 1.
TEST(SceneFiles, AreReadAgainAfterAChange) {
    Headless app;
    const std::string path = Written("Panel.csb", R"({"size": [1, 1]})");
    EXPECT_EQ(SceneFile::Load(path)->ContentSize().width, 1);
    Written("Panel.csb", R"({"size": [20, 2]})");
    EXPECT_EQ(SceneFile::Load(path)->ContentSize().width, 20);
}

TEST(SceneFiles, KeepMarginsAndSharesWhenTheirSizeChanges) {
    // The entries are pasted between the braces of the only child. The rectangles hold x, y, width
    // and height as BoundingBox gives them, so scale and anchor are included.
    struct Case {
        const char* entries;
        Rect before, after;  // in a root of 100 x 100, then of 300 x 200
    };
    // With margins right 10 and top 5, a node of 20 x 10 is at x = 100 - 10 - 20 = 70 and y = 100
    // - 5 - 10 = 85. Opposite margins override the size: left 10 and right 10 make the width 80
    // instead of 1. Scale counts too: 20 x 2 = 40 wide leaves x = 60. A share of 0.5 puts the
    // anchor at 50, and half of the width 2 is taken off, which gives 49; null leaves y to "at".
    const Case cases[] = {
        {R"("at": [10, 20], "size": [5, 5])", {10, 20, 5, 5}, {10, 20, 5, 5}},
        {R"("margins": {"right": 10, "top": 5}, "size": [20, 10])", {70, 85, 20, 10}, {270, 185, 20, 10}},
        {R"("margins": {"left": 10, "right": 10, "bottom": 1}, "size": [1, 10])", {10, 1, 80, 10}, {10, 1, 280, 10}},
        {R"("margins": {"right": 0}, "size": [20, 10], "scale": 2)", {60, 0, 40, 20}, {260, 0, 40, 20}},
        {R"("share": [0.5, null], "at": [0, 7], "size": [2, 2], "anchor": [0.5, 0])", {49, 7, 2, 2}, {149, 7, 2, 2}},
        {R"("sizeShare": [1, 0.5])", {0, 0, 100, 50}, {0, 0, 300, 100}},
        {R"("touch": true, "margins": {"left": 0, "right": 0, "top": 0, "bottom": 0})", {0, 0, 100, 100}, {0, 0, 300, 200}},
    };
    Headless app;
    for (const Case& one : cases) {
        SCOPED_TRACE(one.entries);
        const std::string path = Written("Panel.csb", std::string(R"({"size": [100, 100], "children": [{)") + one.entries + "}]}");
        SceneFile::ForgetAll();
        Node* root = SceneFile::Load(path);
        EXPECT_EQ(root->Children()[0]->BoundingBox(), one.before);
        // The lay-out happens within this call, as no frame is run before the check.
        root->SetContentSize({300, 200});
        EXPECT_EQ(root->Children()[0]->BoundingBox(), one.after);
        // A node that the program has moved to another parent is no longer laid out.
        const Strong<Node> taken(root->Children()[0]);
        app.Scene().AddChild(taken);
        // Back at the first size, a node that was still laid out would return to its first
        // rectangle. The first case can't show this, since its two rectangles are equal.
        root->SetContentSize({100, 100});
        EXPECT_EQ(taken->BoundingBox(), one.after);
    }
}

TEST(Timelines, RestAtAFramePlayOnceAndLoop) {
    Headless app;
    const std::string path = Written("Moving.csb", kMoving);
    auto& root = app.Add(SceneFile::Load(path));
    Node* ball = root.Find("ball");
    // The test holds its own reference because it still asks the timeline after StopAllActions.
    const Strong<Timeline> timeline(Timeline::Create(path));
    int ends = 0;
    std::string names;
    timeline->OnLastFrame([&] { ++ends; });
    timeline->OnNamedFrame([&](const std::string& name) { names += name + " "; });
    root.RunAction(timeline);
    timeline->ShowFrame(3);
    EXPECT_EQ(ball->Position(), (Vec2{30, 0}));  // at once
    app.Run(100ms);
    // ShowFrame rests: the time that passes neither moves the ball nor counts as an end.
    EXPECT_EQ(std::tuple(ball->Position().x, timeline->CurrentFrame(), ends), std::tuple(30.0f, 3, 0));

    timeline->PlayClip("in", false);
    app.Run(50ms);
    EXPECT_TRUE(timeline->IsPlaying());
    app.Run(200ms);
    EXPECT_EQ(std::tuple(ball->Position().x, timeline->CurrentFrame(), ends, timeline->IsPlaying()), std::tuple(60.0f, 6, 1, false));
    // Names are collected from before ShowFrame(3), and frame 3 is itself a "ping" frame. The rest
    // there and the whole clip together may give no more than two pings.
    EXPECT_EQ(names, "ping ping end ");

    timeline->PlayClip("still", true);  // one frame: ends where it begins
    // The end is reported within PlayClip, as no time passes before the check, and a clip of one
    // frame doesn't loop even if asked to.
    EXPECT_EQ(std::pair(ball->Position(), ends), std::pair(Vec2{7, 7}, 2));
    // An unknown clip moves nothing but still reports an end, so a program that waits for it goes
    // on.
    timeline->PlayClip("nobody knows", false);
    EXPECT_EQ(std::pair(ball->Position(), ends), std::pair(Vec2{7, 7}, 3));

    timeline->PlayClip("loop", true);
    app.Run(500ms);  // 2.5 rounds
    // Three ends came before, and the loop of 12 frames passes its last frame twice in 30 frames.
    // The half round left over leads to frame 6 + 6 = 12.
    EXPECT_EQ(ends, 5);
    EXPECT_NEAR(timeline->CurrentFrame(), 12, 1);
    root.StopAllActions();
    EXPECT_FALSE(timeline->IsPlaying());
}

TEST(Timelines, CallbackOfTheLastFrameMayStopOrRemoveAnything) {
    struct Case {
        const char* what;
        std::function<void(Timeline*, Node*)> call;
        int calls;  // number of calls within 0.5 s, if the loop takes 0.1 s
    };
    // "play another" is called at 0.1 s, when "in" ends, and then after each run of 12 frames, at
    // 0.3 s and 0.5 s. The new timeline of the last case has no callback, so its frames add no
    // calls.
    const Case cases[] = {
        {"nothing", [](Timeline*, Node*) {}, 5},
        {"pause", [](Timeline* t, Node*) { t->Pause(); }, 1},
        {"rest elsewhere", [](Timeline* t, Node*) { t->ShowFrame(0); }, 1},
        {"stop", [](Timeline*, Node* n) { n->StopAllActions(); }, 1},
        {"remove", [](Timeline*, Node* n) { n->RemoveFromParent(); }, 1},
        {"play another", [](Timeline* t, Node*) { t->PlayFrames(6, 18, false); }, 3},
        {"clear", [](Timeline* t, Node*) { t->OnLastFrame(nullptr); }, 1},
        {"new timeline",
         [](Timeline*, Node* n) { n->StopAllActions(), n->RunAction(Timeline::Create(Files::WritablePath() + "Moving.csb")); }, 1},
    };
    Headless app;
    const std::string path = Written("Moving.csb", kMoving);
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        int calls = 0;
        Node* root = &app.Add(SceneFile::Load(path));
        // Only plain pointers are kept here, so "stop" and "remove" can give up the last reference
        // to the timeline while its callback is running. Neither pointer is used after Run.
        auto* timeline = Timeline::Create(path);
        timeline->OnLastFrame([&, timeline, root] { ++calls, one.call(timeline, root); });
        root->RunAction(timeline);
        timeline->PlayClip("in", true);
        // The 20 ms beyond the fifth round keep the last call from depending on rounding.
        app.Run(520ms);
        EXPECT_EQ(calls, one.calls);
        // Some cases are still looping here, and their callback refers to this round's counter, so
        // the tree has to go before the counter does.
        app.Scene().RemoveAllChildren();
    }
}

TEST(Timelines, KeepMovingNodesThatAreMovedOrReplaced) {
    Headless app;
    const std::string path = Written("Moving.csb", R"({"size": [100, 100], "children": [
        {"name": "ball", "margins": {"right": 0}, "size": [10, 10], "moves": {"at": [[0, [90, 0]], [10, [50, 0]]]}},
        {"name": "gone", "moves": {"opacity": [[0, 0], [10, 255]]}}]})");
    auto& root = app.Add(SceneFile::Load(path));
    root.SetContentSize({300, 100});
    Node* ball = root.Find("ball");
    // The file still has keys for this node, and the timeline has to do without it.
    root.Find("gone")->RemoveFromParent();
    app.Scene().AddChild(ball);  // the ball still moves below another parent
    auto* timeline = Timeline::Create(path);
    root.RunAction(timeline);
    timeline->ShowFrame(10);
    // In a width of 300 the margin puts the ball at 290 instead of 90. The key of frame 10 says
    // 50, and the same shift gives 250.
    EXPECT_EQ(ball->Position().x, 250);  // the lay-out has moved it by 200

    // A cloned timeline only moves its own tree. While the timeline rests, a position that the program sets is kept.
    auto& second = app.Add(SceneFile::Load(path));
    auto* clone = timeline->Clone();
    second.RunAction(clone);
    clone->ShowFrame(0);
    // The second tree still has its width of 100, so its ball is at the 90 of the file, while the
    // first ball stays where the other timeline left it.
    EXPECT_EQ(std::pair(second.Find("ball")->Position().x, ball->Position().x), std::pair(90.0f, 250.0f));
    ball->SetX(3);
    app.Run(100ms);
    EXPECT_EQ(ball->Position().x, 3);

    // If a copy replaces a node after the start, the copy moves.
    const Strong<Node> replaced = second.Find("ball");
    Node* copy = SceneFile::Copy(replaced);
    second.AddChild(copy);
    replaced->RemoveFromParent();
    clone->ShowFrame(10);
    EXPECT_EQ(copy->Position().x, 50);
}

TEST(Timelines, PartsKeepTheirOwnCycleWhileTheTimelineLoops) {
    Headless app;
    const std::string path = Written("Car.csb", R"({"size": [9, 9], "clips": {"drive": [0, 18]}, "children": [
        {"name": "wheel", "cycle": 12, "moves": {"rotation": [[0, 0], [12, 360]]}}]})");
    auto& root = app.Add(SceneFile::Load(path));
    for (const bool loop : {true, false}) {
        auto* timeline = Timeline::Create(path);
        root.RunAction(timeline);
        timeline->PlayClip("drive", loop);
        app.Run(250ms);  // 15 frames
        // The wheel turns 30 degrees a frame. In a loop it follows its own cycle, so frame 15 is
        // 15 - 12 = 3 and gives 90, although the clip runs on to 18. Without a loop it rests at
        // its last key, 360. The tolerance allows for one frame more or less.
        EXPECT_NEAR(root.Find("wheel")->Rotation(), loop ? 90 : 360, 31);
        root.StopAllActions();
    }
}

TEST(FlickAnimations, ReportEachEndOnceAndMayContinue) {
    Headless app;
    const std::string path =
        Written("Show.flick", R"({"size": [20, 10], "rate": 60, "clips": {"Start": [0, 6], "Loop": [6, 12], "Out": [12, 18]},
        "pictures": {"dot": [0, 0, 2, 2]}, "children": [{"sprite": "dot", "moves": {"at": [[0, [0, 0]], [18, [18, 0]]]}}]})");
    EXPECT_EQ(FlickAnimation::Create(path), nullptr);  // no picture yet
    const std::string picture = Files::WritablePath() + "Show.png";
    // Four bytes for each of the 4 x 2 pixels make 32.
    Image{4, 2, std::vector<std::uint8_t>(32, 255)}.SavePng(picture);
    auto& flick = app.Add(FlickAnimation::Create(Files::WritablePath() + "Show"));
    // The loaded animation no longer needs the file. If it stayed, the check above that Create
    // fails without a picture would fail in the next run.
    Files::Remove(picture);
    // Frames count from 0 and the last key is at 18, so there are 19.
    EXPECT_EQ(std::pair(flick.ContentSize(), flick.FrameCount()), std::pair(Size{20, 10}, 19));

    std::vector<int> ends;
    // The first end starts the loop, the second changes nothing and so leaves the animation
    // stopped, and the third removes it from within its own callback.
    flick.OnFinished([&](FlickAnimation* one) {
        ends.push_back(one->Frame());
        if (ends.size() == 1) one->PlaySequence("Loop", true);
        if (ends.size() == 3) one->RemoveFromParent();
    });
    EXPECT_FALSE(flick.PlaySequence("", false));
    EXPECT_FALSE(flick.IsRunning());
    flick.PlaySequence("Start", false);
    flick.Start();  // no effect: the animation is already running
    app.Run(1s);
    // A second of "Loop" is about ten rounds, yet none is reported, unlike the rounds of a
    // Timeline.
    EXPECT_EQ(ends, std::vector{6});
    EXPECT_TRUE(flick.IsRunning());
    flick.PlaySequence("Out", false);
    app.Run(1s);
    EXPECT_EQ(ends, (std::vector{6, 18}));
    flick.SetFrame(16);
    flick.SetFrameRate(120);
    flick.Start();
    // From 16 to 18 are two frames, which at 120 a second fit into this one step.
    app.Step();
    EXPECT_EQ(ends, (std::vector{6, 18, 18}));
    EXPECT_EQ(app.Scene().ChildCount(), 0u);
}

TEST(SceneFiles, CopiesKeepWhatTheProgramHasChanged) {
    Headless app;
    const std::string path = Written("Moving.csb", R"({"size": [100, 100], "children": [
        {"name": "tile", "tag": 4, "image": "", "size": [30, 40], "children": [{"name": "mark", "sprite": ""}, {"name": "count", "text": "1"}]},
        {"name": "ball", "margins": {"right": 0}, "size": [10, 10], "moves": {"rotation": [[0, 0], [10, 90]]}}]})");
    Node* root = SceneFile::Load(path);
    root->FindOf<TextWidget>("count")->SetText("27");
    root->Find("mark")->SetColour(kRed);
    root->Find("ball")->SetOpacity(9);
    // The copy is made from the nodes as they are now; the file still says "1" for the count.
    Node* copy = SceneFile::Copy(root);
    EXPECT_EQ(copy->Child(4)->ContentSize(), (Size{30, 40}));
    EXPECT_EQ(copy->FindOf<TextWidget>("count")->Text(), "27");
    EXPECT_EQ(copy->FindOf<Sprite>("mark")->Colour(), kRed);
    EXPECT_EQ(copy->Find("ball")->Opacity(), 9);
    // The copy is laid out and moves like a loaded tree, and doesn't affect the first one.
    copy->SetContentSize({200, 100});
    auto* timeline = Timeline::Create(path);
    copy->RunAction(timeline);
    timeline->ShowFrame(10);
    // The copy is 200 wide, so the margin puts its ball at 200 - 10 = 190. The first tree keeps
    // 100 - 10 = 90, and its ball isn't turned.
    EXPECT_EQ(std::pair(copy->Find("ball")->Position().x, root->Find("ball")->Position().x), std::pair(190.0f, 90.0f));
    EXPECT_EQ(std::pair(copy->Find("ball")->Rotation(), root->Find("ball")->Rotation()), std::pair(90.0f, 0.0f));
}
