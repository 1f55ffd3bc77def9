/*
 * Counts down from its own drawing: while the clock runs, each drawn frame calls `Tick`, which
 * derives the elapsed time from the stored start time, updates the number, ring and pulse, and
 * ends the countdown once the total is exceeded. The calls of `Start` that show a clock store the
 * callback and the look, then go through `Begin`, which resets the state that `Tick` reads. The
 * `Start` that shows nothing uses a tagged action instead and leaves `m_running` alone. `Stop`
 * ends both kinds.
 */
#include "ui/effects/CountDownBar.h"

#include <cmath>

#include "app/device/DeviceCross.h"
#include "app/names/SharedNames.h"
#include "app/settings/UserPreferences.h"
#include "core/text/Format.h"
#include "core/time/TickClock.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Progress.h"
#include "engine/pictures/Sprite.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using engine::Progress;
using engine::Rgb;
using engine::Slot;
using engine::Sprite;
using engine::Vec2;

namespace {

#define CLOCK_FOLDER "CommonResource/CountDownBar/"

constexpr int kHiddenCount = 1;  // tag of the actions that count without showing anything
constexpr Rgb kColouredNumber{255, 247, 153};
constexpr float kSmallest = 0.9f, kLargest = 1.1f, kPulseStep = 0.008f;  // `kPulseStep` is per frame
constexpr float kShortCount = 5;                                         // seconds; a countdown of at most this length has no warning

}

// Each quarter of the time has its own straight change, and they join without a jump. At 0.375 the
// colour is (127, 255, 0), at 0.625 it is (255, 191, 0) and at 0.875 it is (255, 63, 0). Above 1
// it is black, which `Tick` requests just before it hides the clock.
Rgb CountDownBar::RingColour(double passed) {
    const auto colour = [](double red, double green) {
        return Rgb{static_cast<std::uint8_t>(red * 255), static_cast<std::uint8_t>(green * 255), 0};
    };
    if (passed < 0.25) return colour(0, 1);
    if (passed < 0.5) return colour((passed - 0.25) * 4, 1);
    if (passed < 0.75) return colour(1, (1 - (passed - 0.5) * 4) * 0.5 + 0.5);
    if (passed <= 1) return colour(1, (1 - (passed - 0.75) * 4) * 0.5);
    return colour(0, 0);
}

CountDownBar* CountDownBar::Create() { return engine::Make<CountDownBar>(); }

CountDownBar::CountDownBar() { Node::SetAnchor(Vec2{0.5f, 0.5f}); }

bool CountDownBar::Init() {
    // The size must be set first, because the faces and the number are placed at the centre of
    // this node.
    SetContentSize(Sprite::Create(CLOCK_FOLDER "CounterBack.png")->ContentSize());
    m_coloured = AddFace(CLOCK_FOLDER "CounterBack.png", CLOCK_FOLDER "CounterLight.png");
    m_plain = AddFace(CLOCK_FOLDER "CounterBackOther.png", CLOCK_FOLDER "CounterLightOther.png");
    m_coloured.Show(false);
    m_number = engine::Label::Create("", FONT_BOLD, engine::Screen::Points(64));
    m_number->SetPosition(DisplayFix::Center(this));
    AddChild(m_number, 10);
    SetVisible(false);
    return true;
}

CountDownBar::Face CountDownBar::AddFace(const char* back, const char* ring) {
    Face face{Sprite::Create(back), Progress::Create(Sprite::Create(ring), Progress::Kind::Round)};
    face.ring->SetReversed(true);
    face.ring->SetPercent(100);
    for (engine::Node* part : {static_cast<engine::Node*>(face.back), static_cast<engine::Node*>(face.ring)}) {
        part->SetPosition(DisplayFix::Center(this));
        AddChild(part);
    }
    return face;
}

void CountDownBar::Face::Show(bool on) {
    back->SetVisible(on);
    ring->SetVisible(on);
}

void CountDownBar::Start(int type, float seconds, Slot onTimeUp, bool pulses) {
    m_type = type;
    m_onTimeUp = std::move(onTimeUp);
    m_pulses = pulses;
    // `IsColoured` reads `m_type`, so the type has to be stored before this. The coloured clock
    // starts at the scale where `Begin` starts the pulse.
    SetScale(IsColoured() ? kSmallest : 1);
    m_number->SetTextColour(IsColoured() ? kColouredNumber : engine::kWhite);
    m_coloured.Show(IsColoured());
    m_plain.Show(!IsColoured());
    // Stretches the displayed seconds so that a whole number of them fills the time: 7.5 seconds
    // become 7 steps of about 1.07 seconds. Below 1 second the floor would be 0 and the division
    // invalid, so the length stays 1.
    Begin(seconds, seconds < 1 ? 1 : seconds / std::floor(seconds));
}

void CountDownBar::Start(int type, float seconds, Vec2 placeOnScreen, Slot onTimeUp, bool pulses) {
    SetPosition(DisplayFix::Percent(placeOnScreen));
    Start(type, seconds, std::move(onTimeUp), pulses);
}

void CountDownBar::Start(float seconds, Vec2 placeOnScreen, Slot onTimeUp, bool hideFrames, bool pulses) {
    SetPosition(DisplayFix::Percent(placeOnScreen));
    SetScale(0.65f);
    m_onTimeUp = std::move(onTimeUp);
    m_pulses = pulses;
    if (hideFrames) m_coloured.Show(false), m_plain.Show(false);
    Begin(seconds, seconds < 1 ? 1 : seconds / std::floor(seconds));
    // Must follow `Begin`, which sets this flag from the length of the countdown.
    m_hurryUpDone = true;
}

void CountDownBar::Start(float seconds, Slot onTimeUp) {
    m_onTimeUp = {};
    RunAction(engine::Sequence({engine::Delay(seconds), engine::Call({this, [this, onTimeUp = std::move(onTimeUp)] { onTimeUp(this); }})}),
              kHiddenCount);
}

// Goes on from the displayed number, not from the exact rest: with 2.3 seconds left and 3 on
// display, adding 10 starts a countdown of 13. Callback, type and pulsing stay as they were.
// `Begin` judges the warning by the sum, so the flag is set again from the extension alone: 4 + 5
// = 9 seconds would warn, but the added 5 don't.
void CountDownBar::Extend(float seconds) {
    Begin(static_cast<float>(m_shownSeconds) + seconds, 1);
    m_hurryUpDone = seconds <= kShortCount;  // after a short extension, the clock doesn't warn
}

void CountDownBar::Begin(float seconds, float secondLength) {
    m_total = std::max(seconds, 0.0f) * 1000.0;
    m_secondLength = secondLength;
    m_start = Velkor::TickClock::Now();
    m_pulseScale = kSmallest;
    m_pulseStep = kPulseStep;
    m_hurryUpDone = seconds <= kShortCount;
    m_running = true;
    // Needs the new `m_secondLength`, by which it divides.
    ShowSeconds(m_total);
    SetVisible(true);
}

// Starting a hidden count doesn't cancel an earlier one, so several actions can carry the tag; the
// loop goes on until none is left.
void CountDownBar::Stop() {
    m_running = false;
    while (ActionByTag(kHiddenCount)) StopActionByTag(kHiddenCount);
    SetVisible(false);
}

void CountDownBar::Draw(engine::Renderer&) {
    if (m_running) Tick();
}

void CountDownBar::Tick() {
    const auto elapsed = static_cast<double>(Velkor::TickClock::Now() - m_start);
    // A total of 0 counts as already over, which avoids a division by zero and ends the countdown
    // at the first tick.
    const double passed = m_total > 0 ? elapsed / m_total : 2;
    ShowSeconds(m_total - elapsed);
    if (IsColoured() && m_pulses) Pulse();
    (IsColoured() ? m_coloured : m_plain).ring->SetPercent(static_cast<float>(100 - passed * 100));
    m_coloured.ring->SetColour(RingColour(passed));
    // For 30 seconds this window lasts from 19.8 to 25.5. A clock that is drawn again only after
    // that skips the warning.
    if (passed > 0.66 && passed <= 0.85) HurryUp();
    if (passed <= 1) return;

    // Stopping comes before the callback; otherwise a countdown started by the callback would be
    // halted and hidden at once.
    Stop();
    const Slot onTimeUp = std::exchange(m_onTimeUp, {});  // the callback may start the next countdown
    onTimeUp(this);
}

// Rounds up, so 1 stays on display until the time is over. The lower limit of 0 covers the last
// tick, when `left` is already negative.
void CountDownBar::ShowSeconds(double left) {
    constexpr double kRounding = 1e-6;  // 7.5 / (7.5 / 7) isn't quite 7
    m_shownSeconds = std::max(0, static_cast<int>(std::ceil(left / 1000 / m_secondLength - kRounding)));
    m_number->SetText(Velkor::Sprintf("%02d", m_shownSeconds));
}

void CountDownBar::Pulse() {
    m_pulseScale = std::clamp(m_pulseScale + m_pulseStep, kSmallest, kLargest);
    if (m_pulseScale >= kLargest) m_pulseStep = -kPulseStep;
    if (m_pulseScale <= kSmallest) m_pulseStep = kPulseStep;
    SetScale(m_pulseScale);
}

// `Tick` calls this in every frame of the window; the exchange lets only the first call through.
void CountDownBar::HurryUp() {
    if (std::exchange(m_hurryUpDone, true) || !IsColoured()) return;
    PlaySound(SoundFile("CommonResource/Sound/Common/SoundHurryUp.mp3"));
    if (UserPreferences::Instance()->IsShockOn()) DeviceCross::Instance()->VibrateMobile();
}

}
