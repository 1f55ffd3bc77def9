/*
 * Draws the share of time that is left as a round progress picture. Both Start methods go through
 * Begin, which notes the start tick, builds a new picture and asks for frames. OnFrame then works
 * out everything from the clock, so a late frame doesn't make the countdown run longer.
 */
#include "games/zavir13/views/CountdownBar.h"

#include "core/time/TickClock.h"
#include "games/zavir13/views/Assets.h"
#include "ui/effects/CountDownBar.h"

namespace Zavir13 {

bool CountdownBar::Init(DisplayMode mode) {
    m_mode = mode;
    SetVisible(false);
    return true;
}

void CountdownBar::Start(std::uint32_t milliseconds) {
    SetPosition(DisplayFix::Points(engine::Vec2{684, 356}));
    Begin(milliseconds);
}

void CountdownBar::Start(int seat, std::uint32_t milliseconds) {
    m_seat = seat;
    m_hurry = false;
    Begin(milliseconds);
}

void CountdownBar::Begin(std::uint32_t milliseconds) {
    // At least 1, because OnFrame divides by it.
    m_duration = std::max(milliseconds, 1u);
    m_startTick = Velkor::TickClock::Now();
    InitLight();
    SetVisible(true);
    WantFrames();
}

void CountdownBar::InitLight() {
    const char* picture = m_mode == DISPLAY_LIGHT ? "CountdownLight.png" : "showcard_countdown_circle.png";
    // A restart builds the picture again, so the old one has to go first.
    RemoveAllChildren();
    m_light = engine::Progress::Create(engine::Sprite::Create(GameFile(picture)), engine::Progress::Kind::Round);
    m_light->SetPercent(100);
    m_light->SetColour(GetFrameColor(0));
    AddChild(m_light);
}

void CountdownBar::Stop() {
    SetVisible(false);
    WantFrames(false);
}

engine::Rgb CountdownBar::GetFrameColor(double passed) { return PvMobile::CountDownBar::RingColour(passed); }

void CountdownBar::OnFrame(float) {
    // The share of the time that has gone: 5000 of 20000 ms gives 0.25, which leaves the ring at
    // 75 percent.
    const double passed = static_cast<double>(Velkor::TickClock::Now() - m_startTick) / m_duration;
    m_light->SetPercent(static_cast<float>(100 - 100 * passed));
    m_light->SetColour(GetFrameColor(passed));
    if (passed > 0.66 && passed <= 0.85) HurryUp();
    if (passed > 1) Stop();
}

}
