/*
 * Checks how touches and mouse events reach their listeners: who is asked first, who keeps a touch
 * from the others, and what is held back after a quick tap. The pads of a test append to one
 * string, so the order of the entries is the order of delivery. Fingers are pressed through
 * `Headless`, and the string is compared and emptied with `std::exchange` between steps. Tests
 * about several events in one frame inject them first and then run the frame themselves.
 */
#include <gtest/gtest.h>

#include "engine/input/Covers.h"
#include "engine/tree/Layer.h"
#include "tests/support/Headless.h"

using namespace engine;
using namespace std::chrono_literals;

namespace {

/// Records each touch as the first letter of its phase and the pad's name: "b1 e1".
class Pad : public Layer {
public:
    // The local `Strong` ends with this function, so the reference is valid only while the tree or
    // another `Strong` holds the pad. Tests that use a pad after removing it take a `Strong`
    // first.
    static Pad& Add(Headless& app, std::string& seen, std::string name, int z = 0, bool swallows = false) {
        auto pad = Strong<Pad>::Adopt(new Pad(seen, std::move(name)));
        pad->SetContentSize({100, 100});
        pad->SetSwallowsTouches(swallows);
        pad->SetTakesTouches(true);
        return app.Add(pad.Get(), z);
    }
    std::function<void(char)> then;
    bool claims = true;

protected:
    bool OnTouchBegan(Touch& touch) override {
        // The touch is converted to the pad's own coordinates: for a pad at (200, 0), a touch at
        // (250, 50) is at (50, 50). Returning false leaves the touch to the next listener.
        if (!claims || !Rect({}, ContentSize()).Contains(touch.LocationIn(*this))) return false;
        Write('b');
        return true;
    }
    void OnTouchMoved(Touch&) override { Write('m'); }
    void OnTouchEnded(Touch&) override { Write('e'); }
    void OnTouchCancelled(Touch&) override { Write('c'); }

private:
    Pad(std::string& seen, std::string name) : m_seen(seen), m_own(std::move(name)) {}
    void Write(char what) {
        m_seen += (m_seen.empty() ? "" : " ") + std::string(1, what) + m_own;
        if (then) then(what);
    }
    std::string& m_seen;
    std::string m_own;
};

}

TEST(Touches, FrontmostListenerIsAskedFirstAlsoAfterAChangeOfZ) {
    Headless app;
    std::string seen;
    Pad& one = Pad::Add(app, seen, "1");
    Pad& two = Pad::Add(app, seen, "2");
    Pad& under = Pad::Add(app, seen, "3", -1);
    two.AddChild(&under, -1);  // drawn below its new parent, but above the first pad
    app.Press({50, 50});
    app.Release({50, 50});
    EXPECT_EQ(std::exchange(seen, ""), "b2 b3 b1 e2 e3 e1");
    one.SetLocalZ(5);
    one.SetSwallowsTouches(true);
    app.Tap({50, 50});
    EXPECT_EQ(std::exchange(seen, ""), "b1 e1");
    one.SetVisible(false);  // a hidden node gets touches, too, unless it checks its visibility itself, as widgets do
    app.Tap({50, 50});
    EXPECT_EQ(std::exchange(seen, ""), "b1 e1");
}

TEST(Touches, ListenersWithAPriorityComeBeforeOrAfterTheScene) {
    Headless app;
    std::string seen;
    Pad::Add(app, seen, "scene");
    for (const int priority : {7, -7}) {
        auto* listener = TouchListener::Create();
        listener->began = [&seen, priority] {
            seen += std::to_string(priority) + " ";
            return false;
        };
        Input::Add(listener, priority);
    }
    app.Press({50, 50});
    // The first listener writes "-7 " and the pad puts its own blank before "bscene", hence two
    // blanks. All three are heard because the listeners return false and the pad doesn't swallow
    // its touches.
    EXPECT_EQ(seen, "-7  bscene7 ");
}

TEST(Touches, EndExactlyOnceHoweverTheirListenerIsRemoved) {
    struct Case {
        const char* what;
        std::function<void(Pad&)> then;
        const char* seen;
    };
    const Case cases[] = {
        {"leaves", [](Pad& pad) { pad.RemoveFromParent(); }, "b1 c1"},
        {"rests", [](Pad& pad) { pad.RemoveFromParent(false); }, "b1 c1"},
        {"stops listening", [](Pad& pad) { pad.SetTakesTouches(false); }, "b1 c1"},
        {"all are cancelled", [](Pad&) { Input::CancelTouches(); }, "b1 c1"},
        {"moves in the tree", [](Pad& pad) { pad.Parent()->Parent()->AddChild(&pad); }, "b1 m1 e1"},
    };
    Headless app;
    for (const Case& one : cases) {
        std::string seen;
        Strong<Pad> pad(&Pad::Add(app, seen, "1"));
        // The node in between gives the pad a grandparent, to which the last case moves it during
        // the touch.
        app.Add(Node::Create()).AddChild(pad);
        pad->then = [&](char what) {
            if (what == 'b') one.then(*pad);
        };
        app.Press({50, 50});
        app.Move({60, 60});
        app.Release({60, 60});
        EXPECT_EQ(seen, one.seen) << one.what;
        // After some cases the pad is still in the tree. It has to leave before this pass ends,
        // because it writes to the `seen` of this pass.
        pad->RemoveFromParent();
    }
}

TEST(Touches, SecondFingerReachesNeitherTheDialogNorWhatIsBehindIt) {
    Headless app;
    std::string seen;
    Pad::Add(app, seen, "lobby");
    Pad& dialog = Pad::Add(app, seen, "dialog", 1, true);
    app.Press({50, 50}, 0);
    app.Press({60, 60}, 1);
    app.Release({60, 60}, 1);
    EXPECT_EQ(std::exchange(seen, ""), "bdialog");
    dialog.SetVisible(false);  // while hidden, the dialog lets the second finger through
    app.Press({60, 60}, 1);
    app.Release({60, 60}, 1);
    EXPECT_EQ(std::exchange(seen, ""), "blobby elobby");
    dialog.SetVisible(true);
    dialog.SetClaimsSeveralTouches(true);
    app.Press({60, 60}, 1);
    app.Release({60, 60}, 1);
    // Finger 0 has been down since the first press, even while the dialog was hidden. Its end is
    // the second "edialog".
    app.Release({50, 50}, 0);
    EXPECT_EQ(seen, "bdialog edialog edialog");
}

TEST(Touches, ThumbsBesideTheDesignAreaAreIgnored) {
    Headless app;
    std::string seen;
    Pad& everywhere = Pad::Add(app, seen, "");
    // The pad spans -1000 to 2000 in both directions, so a touch that isn't recorded was dropped
    // for its place, not for missing the pad.
    everywhere.SetContentSize({3000, 3000});
    everywhere.SetPosition(-1000, -1000);
    for (const Vec2 thumb : {Vec2{-20, 300}, {1156, 300}, {500, -20}, {500, 660}}) {
        app.Press(thumb, 0);
        // The place where a touch begins decides: this one stays ignored in the middle, too, and
        // doesn't occupy the pad, which finger 1 can still press.
        app.Move({500, 300}, 0);
        EXPECT_EQ(seen, "");
        app.Press({-10, 300}, 1);  // touches on this narrow rim beside the design area count
        app.Move({-100, 300}, 1);
        app.Release({-100, 300}, 1);
        app.Release({500, 300}, 0);
        EXPECT_EQ(std::exchange(seen, ""), "b m e");
    }
}

TEST(Touches, ADoubleTapPressesNothingThatItsFirstHalfHasUncovered) {
    const struct {
        const char* what;
        Vec2 at;
        std::chrono::milliseconds pause;
        // How far the second touch moves to the right. The limit lies between 28, still a tap, and
        // 30, a drag, and is measured from where this touch began: the case "a little beside it"
        // starts about 32 away from the first tap and is held back all the same.
        float drag;
        const char* seen;
        float stands = 0;  // duration of one long frame, in seconds; 0 if there is none
    } seconds[] = {{"at once", {50, 50}, 0ms, 0, ""},
                   {"after a frame that stood", {50, 50}, 0ms, 0, "", 3},
                   {"a little beside it", {80, 40}, 200ms, 5, ""},
                   {"slipping", {50, 50}, 0ms, 28, ""},
                   {"a drag", {50, 50}, 0ms, 30, "bbelow mbelow ebelow"},
                   {"elsewhere", {250, 50}, 0ms, 0, "bother eother"},
                   {"later", {50, 50}, 450ms, 0, "bbelow ebelow"}};
    Headless app;
    std::string seen;
    Pad::Add(app, seen, "below");
    Pad::Add(app, seen, "other").SetPosition(200, 0);
    for (const auto& [what, at, pause, drag, expected, stands] : seconds) {
        Pad& box = Pad::Add(app, seen, "box", 1, true);
        Covers::Add(box);
        Pad& button = Pad::Add(app, seen, "button", 0, true);
        box.AddChild(&button);
        button.then = [&](char phase) {
            // Removing the box takes the button out in the middle of its own touch, so the pads
            // below lie open when the second tap arrives.
            if (phase == 'e') box.RemoveFromParent();
        };
        app.Tap({50, 50});
        EXPECT_EQ(std::exchange(seen, ""), "bbutton ebutton");
        app.Tap({-50, 50});  // a thumb beside the design area
        app.Run(pause);
        // One frame of 3 s must not let the tap through, although a pause of 450 ms does.
        if (stands > 0) app.Step(stands);
        app.Press(at);
        if (drag > 0) app.Move(at + Vec2{drag, 0});
        app.Release(at + Vec2{drag, 0});
        EXPECT_EQ(std::exchange(seen, ""), expected) << what;
        app.Run(500ms);
    }
}

namespace {

void ReportTap(Vec2 at, int finger = 0) {
    Input::InjectTouch(Input::Phase::Began, at, finger);
    Input::InjectTouch(Input::Phase::Ended, at, finger);
}

}

TEST(Touches, SecondTapInAFramePressesNeitherTheSameButtonNorABoxThatItOpens) {
    Headless app;
    std::string seen;
    Strong<Pad> box(&Pad::Add(app, seen, "box", 1, true));
    box->SetContentSize({1000, 100});
    Covers::Add(*box);
    Pad::Add(app, seen, "button").then = [&](char phase) {
        if (phase == 'e') Loop::Post([&] { app.Add(box.Get(), 1); });  // message boxes also open only after the tap
    };
    for (const Vec2 second : {Vec2{50, 50}, {500, 50}}) {
        box->RemoveFromParent(false);
        ReportTap({50, 50});
        ReportTap(second);
        // Ten frames make 2 s, enough for a tap that was merely postponed to show up.
        for (int i = 0; i < 10; ++i) app.Step(0.2f);
        EXPECT_EQ(std::exchange(seen, ""), "bbutton ebutton") << second.x;
    }
}

TEST(Touches, HastyTapsOnASlowPhoneAreNeitherLostNorLate) {
    Headless app;
    std::string seen;
    Pad::Add(app, seen, "");
    constexpr int kTaps = 70, kTapsASecond = 7, kFramesASecond = 5;
    // 70 taps at 7 a second fill 50 frames of 0.2 s; frame 51 lets the last ones end.
    for (int frame = 1, reported = 0, due = 0; frame <= kTaps * kFramesASecond / kTapsASecond + 1; ++frame) {
        // The integer division spreads 7 taps over 5 frames: the totals after frames 1 to 5 are 1,
        // 2, 4, 5 and 7.
        for (; reported < std::min(frame * kTapsASecond / kFramesASecond, kTaps); ++reported) ReportTap({50, 50}, reported % 2);
        app.Step(1.0f / kFramesASecond);
        EXPECT_GE(std::ranges::count(seen, 'e'), due);  // the taps of the previous frame have ended
        due = reported;
    }
    EXPECT_EQ(std::ranges::count(seen, 'e'), kTaps);
}

TEST(Touches, RestingFingerDoesNotWaitForTheSecondTapOfAnotherOne) {
    using enum Input::Phase;
    Headless app;
    std::string seen;
    Pad::Add(app, seen, "1");
    Pad::Add(app, seen, "2").SetPosition(200, 0);
    app.Press({250, 50}, 1);
    ReportTap({50, 50});
    // A second tap of the same finger waits for the next frame, and so does its `Moved`, which
    // would otherwise overtake its own beginning. Finger 1 isn't held up, so "e2" comes before the
    // second "b1".
    Input::InjectTouch(Began, {50, 50});
    Input::InjectTouch(Ended, {250, 50}, 1);  // if this end had to wait, the tap could become a long press
    Input::InjectTouch(Moved, {60, 50});
    app.Step(0.2f);
    EXPECT_EQ(std::exchange(seen, ""), "b2 b1 e1 e2");
    Input::InjectTouch(Ended, {60, 50});
    app.Step(0.2f);
    EXPECT_EQ(seen, "b1 m1 e1");
}

TEST(Touches, WorkAgainWhenACleanedUpLayerIsAddedAgain) {
    Headless app;
    std::string seen;
    Strong<Pad> pad(&Pad::Add(app, seen, "1"));
    pad->RemoveFromParent();
    app.Tap({50, 50});
    app.Add(pad.Get());
    app.Tap({50, 50});
    EXPECT_EQ(seen, "b1 e1");
}

TEST(Mouse, ListenerCanStopAnEvent) {
    Headless app;
    std::string seen;
    for (const char* name : {"back ", "front "}) {
        auto* listener = MouseListener::Create();
        listener->wheel = [&seen, name](MouseEvent& event) {
            seen += name;
            // The first event has no wheel movement and passes from the front listener to the back
            // one; the second has y 1 and stops at the front.
            event.stop = event.wheel.y > 0;
        };
        Input::Add(listener, &app.Add(Node::Create()));
    }
    MouseEvent event;
    event.kind = MouseEvent::Wheel;
    Input::InjectMouse(event);
    app.Step();
    event.wheel.y = 1;
    Input::InjectMouse(event);
    app.Step();
    EXPECT_EQ(seen, "front back front ");
}
