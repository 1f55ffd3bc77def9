/*
 * Sends drags, flicks and taps through a headless app and checks the content offset of a scroll
 * panel, the gestures reported to a listener and the page of a paged layer. One test calls the
 * panel's flick handler directly to get exact step sizes, and then repeats it with a finger. Two
 * others cover the reading of a text file and the merging of redraw requests. Objects that a layer
 * or a singleton refers to by plain pointer live on the test's stack or heap, so their lifetime is
 * part of what is handled here.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "core/Singleton.h"
#include "engine/pictures/Image.h"
#include "engine/system/Files.h"
#include "support/Headless.h"
#include "ui/lists/MxScrollLayer.h"
#include "ui/lists/ScrollPanel.h"

using namespace std::chrono_literals;
using engine::Size;
using engine::Vec2;

namespace {

ScrollPanel& AddPanel(Headless& app, Size content) {
    auto& panel = app.Add(ScrollPanel::CreateScrollPanel(301, 200));
    panel.AddNodeOnPanel(engine::Node::Create(), {{}, content});
    return panel;
}

// Writes down each gesture as a word, so that one text shows which gestures came and in which
// order. Drags are summed up instead, since one movement may report many of them.
class Heard : public GestureLayerCallbacks {
public:
    void OnGestureDrag(Vec2 by) override { dragged += by; }
    void OnGestureTap() override { seen += "tap "; }
    void OnGestureDoubleTap() override { seen += "double "; }
    void OnGestureHold() override { seen += "hold "; }
    void OnGestureFlick(GESTURE_DIRECTION direction, float speed) override {
        seen += "flick" + std::to_string(direction) + " ";
        flickSpeed = speed;
    }
    // Empties the record while returning it, so each check sees only the gestures since the
    // previous one.
    std::string Seen() { return std::exchange(seen, ""); }
    std::string seen;
    Vec2 dragged;
    float flickSpeed = 0;
};

}

TEST(ScrollPanel, DragsStopAtTheEnds) {
    Headless app;
    auto& panel = AddPanel(app, {1302, 600});
    // The odd width of 301 is rounded up to 302.
    EXPECT_EQ(panel.ContentSize(), (Size{302, 200}));
    EXPECT_EQ(panel.ContentOffset(), (Vec2{0, -400}));  // the top left corner is visible
    // The finger moves by (-100, 50) and the content follows it from (0, -400) to (-100, -350).
    app.Drag({250, 100}, {150, 150});
    EXPECT_EQ(panel.ContentOffset(), (Vec2{-100, -350}));
    // This drag by (280, -180) would lead to (180, -530), so both directions stop at their ends.
    app.Drag({10, 190}, {290, 10});
    EXPECT_EQ(panel.ContentOffset(), (Vec2{0, -400}));
    panel.SetIsEnable(false);
    app.Drag({250, 100}, {150, 150});
    EXPECT_EQ(panel.ContentOffset(), (Vec2{0, -400}));
}

TEST(ScrollPanel, KeepsMovingAfterAFlickAndSlowsDown) {
    Headless app;
    auto& panel = AddPanel(app, {1302, 150});
    panel.OnGestureFlick(GESTURE_LEFT, 1);
    panel.OnGestureFlick(GESTURE_UP, 1);  // ignored: the content isn't higher than the panel
    std::vector<float> steps;
    // Collects the first four changes of the offset and leaves out frames without movement. At a
    // speed of 1 the first step is 30 points and each later one is 3 shorter.
    for (float before = 0; steps.size() < 4; before = panel.ContentOffset().x) {
        app.Step(0.01f);
        if (panel.ContentOffset().x != before) steps.push_back(before - panel.ContentOffset().x);
    }
    EXPECT_EQ(steps, (std::vector<float>{30, 27, 24, 21}));
    // Content of 150 points in a panel of 200 stays at the top, which is an offset of 50.
    EXPECT_EQ(panel.ContentOffset().y, 50);

    panel.ShowPanelContent({});
    app.Drag({250, 100}, {100, 100}, 100ms, true);  // the same with a finger
    // The finger covers only 150 points, so an offset beyond -300 shows that the content kept
    // moving after the release.
    app.Run(1s);
    EXPECT_LT(panel.ContentOffset().x, -300);
}

TEST(ScrollPanel, ShowsTheLinesOfAFile) {
    Headless app;
    ASSERT_TRUE(engine::Files::Write("Terms.txt", "one\r\n\ntwo\n"));
    const std::string file = std::filesystem::absolute("Terms.txt");
    EXPECT_NE(ScrollPanel::CreateTextPanelWithFile(file, "Helvetica", 28, engine::kBlack, {300, 200}, {}), nullptr);
    EXPECT_EQ(ScrollPanel::CreateTextPanelWithFile("None.txt", "Helvetica", 28, engine::kBlack, {300, 200}, {}), nullptr);
}

TEST(ScrollPanel, LostTexturesAreDrawnAgainOnce) {
    struct Object : RenderTextureObject {
        void UpdateRenderTexture() override { ++drawn; }
        int drawn = 0;
    } object;
    Headless app;
    auto* all = Velkor::Singleton<RenderTextureMgr>::Instance();
    all->AddRenderToMgr(&object);
    for (int i = 0; i < 3; ++i) {
        // Three requests in successive frames must lead to a single redraw, which has to come
        // within the following 500 ms.
        all->UpdateRenderTexture();
        app.Step();
    }
    app.Run(500ms);
    EXPECT_EQ(object.drawn, 1);
    // The manager is a singleton and was given the address of a local object, which must be taken
    // out before it goes out of scope.
    all->RemoveRenderFromMgr(&object);
}

TEST(GestureLayer, DistinguishesGestures) {
    Headless app;
    Heard heard;
    auto& layer = app.Add(GestureLayer::CreateGestureLayer(&heard));
    const engine::Rect area(0, 0, 500, 500);
    layer.OpenGestureDrag(area);
    layer.OpenGestureFlick(area);
    layer.OpenGestureTap(area);
    layer.OpenGestureDoubleTap(area);
    layer.OpenGestureHold(area, 0.5f);

    // The finger moves 200 points left and 40 up in 200 ms. The larger part decides, so this is a
    // flick to the left at 1 point per millisecond. With that direction switched off, the same
    // movement counts as an upward flick at 40 / 200 = 0.2.
    app.Drag({300, 100}, {100, 140}, 200ms, true);
    EXPECT_EQ(heard.Seen(), "flick0 ");
    EXPECT_EQ(heard.dragged, (Vec2{-200, 40}));
    EXPECT_NEAR(heard.flickSpeed, 1, 0.1);
    layer.SetFlickDirectionEnable(GESTURE_LEFT, false);
    app.Drag({300, 100}, {100, 140}, 200ms, true);
    EXPECT_EQ(heard.Seen(), "flick2 ");
    EXPECT_NEAR(heard.flickSpeed, 0.2, 0.02);

    // The second tap is reported as a double tap and not as another tap. After a pause, a press
    // longer than 0.5 s is a hold, and its release adds no tap.
    app.Tap({100, 100});
    app.Tap({100, 100});
    app.Run(1s);
    app.Press({100, 100});
    app.Run(1s);
    app.Release({100, 100});
    EXPECT_EQ(heard.Seen(), "tap double hold ");
}

TEST(GestureLayer, IgnoresADestroyedListener) {
    Headless app;
    auto heard = std::make_unique<Heard>();
    auto& layer = app.Add(GestureLayer::CreateGestureLayer(heard.get()));
    layer.OpenGestureDrag({0, 0, 500, 500});
    // The layer still exists when its listener is destroyed, and the drag must not reach it any
    // more.
    heard.reset();
    app.Drag({300, 100}, {100, 100});
}

TEST(ScrollLayer, TurnsAfterADragOfAThirdAndClicksWithoutADrag) {
    Headless app;
    int clicks = 0;
    engine::Image image{100, 100, {}};
    // Four bytes per pixel, all at 255, make an opaque white picture for the button.
    image.pixels.assign(100 * 100 * 4, 255);
    ASSERT_TRUE(image.SavePng("Plate.png"));
    auto* button = MxScrollLayerButton::buttonWithFile("Plate.png", [&] { ++clicks; });
    button->SetPosition(500, 300);
    auto* first = engine::Layer::Create();
    first->AddChild(button);
    auto& pages = app.Add(MxScrollLayer::layerWithLayers({first, engine::Layer::Create()}, 236));  // 900 points wide
    pages.SetTakesTouches(true);
    const struct {
        float way;
        int page, clicks;
    } kCases[] = {{-10, 1, 1}, {-11, 1, 1}, {-299, 1, 1}, {310, 1, 1}, {-310, 2, 1}, {299, 2, 1}, {310, 1, 1}};
    // A page is 900 points wide, so a turn needs a drag of more than about 300. A movement of 10
    // points still clicks the button and 11 is already a drag, so the click count stays at 1.
    // Dragging right on the first page goes nowhere. Each case starts from the page the previous
    // one left.
    for (const auto& [way, page, expected] : kCases) {
        app.Drag({500, 300}, {500 + way, 300});
        // Gives the page time to settle, because the position is compared exactly: 0 for page 1
        // and -900 for page 2.
        app.Run(400ms);
        EXPECT_EQ(pages.CurrentPage(), page) << way;
        EXPECT_EQ(clicks, expected) << way;
        EXPECT_EQ(pages.Position().x, static_cast<float>((1 - page) * 900));
    }
}
