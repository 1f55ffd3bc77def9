/*
 * Checks things that change from frame to frame: a number rolling in a label, sprite frame
 * animations, drawn animations that follow each other, and a carousel turned by angle or finger.
 * The tests advance a headless app step by step or for a span of time and then read what the nodes
 * show. Several of them start the next run from inside the callback that ends the previous one, or
 * let a listener die before its sender, because these are the moments when stale state would show.
 */
#include <gtest/gtest.h>

#include "engine/pictures/Sprite.h"
#include "support/Headless.h"
#include "support/Resources.h"
#include "ui/lists/Carousel.h"
#include "ui/motion/AnimationSprite.h"
#include "ui/motion/AnimationSpriteFrames.h"
#include "ui/motion/FlickAnimationPanel.h"
#include "ui/texts/RollNumber.h"

using namespace PvMobile;
using namespace std::chrono_literals;
using engine::Vec2;

// --- Rolling numbers

namespace {

// Ties a rolling number to a label and counts finished rolls. The slot takes the number as its
// target, so it has to be declared after it.
struct Rolling : testing::Test {
    Headless app;
    engine::Label& text = app.Add(engine::Label::Create("", "", 20));
    RollNumber& number = app.Add(RollNumber::Create());
    int ends = 0;
    engine::Slot end{&number, [this] { ++ends; }};
    void SetUp() override { number.Init(&text); }
};

}

TEST_F(Rolling, ArrivesInTimeAtAnyFrameRate) {
    // Rolls from 0 to 500 in 2 s and pads the text to 8 digits, so the end reads 00000500.
    number.SetRollSecond(0, 500, 2, 8);
    number.Start(end);
    EXPECT_EQ(text.Text(), "00000000");
    // The number's timer fires 60 times per second, so twice in each of these frames.
    for (int i = 0; i < 30; ++i) app.Step(1 / 30.0f);
    // 30 steps of 1/30 s make 1 s, half of the time, so about 250 is due. The tolerance leaves
    // room for a few timer ticks.
    EXPECT_NEAR(std::stoi(text.Text()), 250, 10);
    EXPECT_EQ(ends, 0);
    app.Run(1.1s);
    EXPECT_EQ(text.Text(), "00000500");
    EXPECT_EQ(ends, 1);
}

TEST_F(Rolling, CountsDownInStepsToTheExactEnd) {
    // At 60 ticks per second, 0.5 s takes 30 steps of -30, from 1000 to about 100. The 34th step
    // would reach -20, so the roll has to stop at exactly 0. A width of 0 means no padding.
    number.SetRollSpeed(1000, 0, -30, 0);
    number.Start(end);
    app.Run(0.5s);
    EXPECT_NEAR(std::stoi(text.Text()), 100, 30);
    app.Run(0.2s);
    EXPECT_EQ(text.Text(), "0");
    EXPECT_EQ(ends, 1);
}

TEST_F(Rolling, CallbackMayStartTheNextRoll) {
    number.SetRollSecond(0, 10, 1, 0);
    // The first roll ends after 1 s and its callback starts the second, which is halfway through
    // at 1.5 s. That is why no end has been counted yet.
    number.Start({&number, [this] {
                      number.SetRollSecond(10, 20, 1, 0);
                      number.Start(end);
                  }});
    app.Run(1.5s);
    EXPECT_EQ(ends, 0);
    // Setting a number directly ends the running roll and calls its callback at once. The further
    // second shows that the old roll doesn't overwrite the 7.
    number.DirectSetNumber(7);
    EXPECT_EQ(ends, 1);
    app.Run(1s);
    EXPECT_EQ(text.Text(), "7");
}

// --- Frames

namespace {

struct Frames : testing::Test {
    Resources resources;
    Headless app;
};

// Returns the frame name of the first child, or an empty text if there is no child, it isn't a
// sprite or it has no frame yet.
std::string ShownOn(const engine::Node& node) {
    const auto* sprite = node.Children().empty() ? nullptr : dynamic_cast<engine::Sprite*>(node.Children().front().Get());
    return sprite && sprite->Frame() ? sprite->Frame()->Name() : "";
}

}

TEST_F(Frames, PlayDownwardsAndPauseBetweenLoops) {
    for (const auto mode : {AnimationSpriteFrames::PLAY_AT_ONCE, AnimationSpriteFrames::PLAY_ONE_BY_ONE}) {
        auto& frames = app.Add(AnimationSpriteFrames::Create());
        frames.LoadSpriteFramesWithFile("Gallery/Icons.plist", "Gallery/Icons.png");
        // The range runs downwards from 3 to 1, so one loop shows step_3, step_2 and step_1.
        frames.AddSpriteFrames("step_%d.png", 3, 1);
        frames.PlayAnimation(mode, 10, {}, {}, 0.5f, true, 2, false);
        std::string seen;
        for (int i = 0; i < 300; ++i) {
            app.Step();
            const std::string shown = ShownOn(frames);
            // Character 5 is the digit after "step_". It is added only when it changes, so a frame
            // that stays for many steps counts once, and two loops give 321321.
            if (!shown.empty() && (seen.empty() || seen.back() != shown[5])) seen += shown[5];
        }
        EXPECT_EQ(seen, "321321") << mode;  // starts after 0.5 s, and pauses for 2 s after each loop
        // The sheet must be gone once both loops are over, although the test never unloads it
        // itself.
        EXPECT_FALSE(engine::SpriteFrames::HasSheet("Gallery/Icons.plist"));
    }
}

TEST_F(Frames, AnimationSpriteCallsItsListener) {
    // Stops the sprite again from inside its own stop callback. This must not call the callback a
    // second time, so one run still counts one stop.
    struct Listener : AnimationSpriteCallbacks {
        int clicks = 0, stops = 0;
        void OnAnimationSpriteClicked(AnimationSprite*) override { ++clicks; }
        void OnAnimationSpriteStopped(AnimationSprite* sprite) override {
            ++stops;
            sprite->StopAnimation();
        }
    };
    auto& sprite = app.Add(AnimationSprite::Create());
    for (const float x : {200.0f, 400.0f}) sprite.AddImageFrameWithPlist("step_1.png", "Gallery/Icons.plist", {x, 300});
    {
        // The listener dies at the end of this block while the sprite lives on. The animation and
        // the tap after the block must run without calling it. No value is checked there, as
        // getting through is the result.
        Listener listener;
        sprite.SetCallbacksDelegate(&listener);
        sprite.StartAnimationWithCount(2);
        app.Run(0.2s);
        app.Tap({400, 300});
        app.Tap({200, 300});
        EXPECT_EQ(std::pair(listener.clicks, listener.stops), std::pair(1, 1));
    }
    sprite.StartAnimation();
    app.Run(0.2s);
    app.Tap({400, 300});
}

// --- Drawn animations

TEST_F(Frames, CallbackMayStartTheNextDrawnAnimation) {
    // Starts the next animation from inside the finish callback, and registers itself again before
    // each start. The first end starts "second", and the second end starts an animation with an
    // empty second name. That last one reports only OnAnimFinish, so three animations give three
    // finishes but two entries in ends.
    struct Chain : FlickAnimationCallbacks {
        engine::Node& stage;
        std::vector<std::string> ends;
        int finished = 0;
        explicit Chain(engine::Node& s) : stage(s) {}
        void OnAnimFinish() override { ++finished; }
        void OnAnimFinishCallback(std::string first, std::string second) override {
            ends.push_back(first + "." + second);
            auto& panel = *FlickAnimationPanel::Instance();
            panel.OnSetAnimFinsihCallBack(this);
            if (ends.size() == 1) panel.FlickOnlyPlayWithCallback(&stage, 0, false, "Gallery/Dancer.flick", "Lobby", "second");
            if (ends.size() == 2) panel.FlickPlayWithCallback(&stage, 0, false, "Gallery/Dancer.flick", "Lobby", "");
        }
    };
    auto& stage = app.Add(engine::Node::Create());
    auto& panel = *FlickAnimationPanel::Instance();
    {
        Chain chain(stage);
        panel.OnSetAnimFinsihCallBack(&chain);
        panel.FlickPlayWithCallback(&stage, 0, false, "Gallery/Dancer.flick", "Lobby", "first");
        app.Run(5s);
        EXPECT_EQ(chain.ends, (std::vector<std::string>{"Lobby.first", "Lobby.second"}));
        EXPECT_EQ(chain.finished, 3);
        // Registers the listener once more just before it is destroyed. The next animation must
        // then finish without it.
        panel.OnSetAnimFinsihCallBack(&chain);
    }
    panel.FlickOnlyPlayWithCallback(&stage, 0, false, "Gallery/Dancer.flick", "Lobby", "nobody");
    EXPECT_TRUE(panel.FlickOnlyOnlyAnimationRunning());
    app.Run(2s);
    EXPECT_FALSE(panel.FlickOnlyOnlyAnimationRunning());
    // The panel is a singleton, so it is emptied, hidden and stopped here instead of staying
    // active for later tests.
    stage.RemoveAllChildren();
    panel.SetVisible(false);
    panel.FlickOnlyStop();
}

// --- Carousel

namespace {

Carousel::Items Cards(int count) {
    Carousel::Items cards;
    for (int i = 0; i < count; ++i) cards.push_back(engine::Layer::Create());
    return cards;
}

}

TEST(Carousel, TurnsByFingerAndAngle) {
    Headless app;
    const Carousel::Items cards = Cards(4);
    auto& carousel = app.Add(Carousel::CarouselCircleWithLayer(cards, 300, 60));
    carousel.SetPosition(568, 320);
    // Four cards stand 90 degrees apart, and a positive angle brings the previous card to the
    // front. The angle is absolute: -90 right after 90 gives card 1, where a sum would give card
    // 0. Between two cards the nearer one wins, so 44 still gives 0 while 46 gives 3.
    for (const auto& [angle, front] : {std::pair(90, 3), {-90, 1}, {180, 2}, {360, 0}, {44, 0}, {46, 3}}) {
        carousel.UpdateCarouseCircle(static_cast<float>(angle), 0);
        EXPECT_EQ(carousel.FrontIndex(), front) << angle;
    }
    carousel.UpdateCarouseCircle(0, 0);
    // The front card stands at the lowest point of the ellipse, 60 points below the centre. It
    // must also be drawn over its neighbour and be larger.
    EXPECT_NEAR(cards[0]->Position().y, -60, 0.1);
    EXPECT_GT(cards[0]->LocalZ(), cards[1]->LocalZ());
    EXPECT_GT(cards[0]->Scale(), cards[1]->Scale());

    // A slow drag selects the nearest item. A flick at 2 points per millisecond turns the carousel by two items.
    app.Drag({568, 320}, {768, 320}, 1s);
    app.Run(0.3s);
    EXPECT_EQ(carousel.FrontIndex(), 3);
    EXPECT_NEAR(cards[3]->Position().x, 0, 0.1);
    carousel.UpdateCarouseCircle(0, 0);
    // Each move covers 33 points, which at 60 frames per second is the speed of about 2 points per
    // millisecond named above.
    app.Press({500, 320});
    app.Move({533, 320});
    app.Move({566, 320});
    app.Release({566, 320});
    app.Tap({568, 320});  // ignored while it turns
    app.Run(0.3s);
    EXPECT_EQ(carousel.FrontIndex(), 2);
}

TEST(Carousel, CanBeTouchedAfterAnInterruptedTurn) {
    Headless app;
    auto& carousel = app.Add(Carousel::CarouselCircleWithLayer(Cards(4), 300, 60));
    carousel.SetPosition(568, 320);
    app.Drag({568, 320}, {768, 320}, 1s);
    // Setting the angle right after the release interrupts the turn to the nearest card. If the
    // carousel still believed it was turning, it would ignore the second drag and card 0 would
    // stay in front.
    carousel.UpdateCarouseCircle(0, 0);
    app.Drag({568, 320}, {768, 320}, 1s);
    EXPECT_EQ(carousel.FrontIndex(), 3);
}
