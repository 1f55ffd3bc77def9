/*
 * Shows a number on a dial, changes the dial's animation as the number falls, and fades it out at
 * 0. It keeps no time itself: the caller passes each second to PlayClock().
 */
#include "games/mahjong/views/hud/Clock.h"

#include "games/mahjong/views/Assets.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"

namespace LumoMJ {

using PvMobile::DisplayFix;

namespace {

constexpr int kFadeTag = 1;

}

bool Clock::Init() {
    m_root = &AddScreenScene(*this, GameFile("Csd/Play/Clock/ClockLayer.csb"));
    m_dial = Animated(*m_root, "ClockNode", GameFile("Csd/Play/Clock/ClockNode.csb"));
    m_number = NodeIn(*m_dial, "ClockSec");
    DefaultClock();
    m_dial->SetVisible(false);
    return true;
}

void Clock::SetClockPos(int position) {
    if (position == 1 || position == 2) m_dial->SetPosition(NodeIn(*m_root, position == 1 ? "Pos1" : "Pos2")->Position());
    if (position == 3) m_dial->SetPosition(DisplayFix::Right() + DisplayFix::Points(engine::Vec2{-130, -320}));
}

void Clock::PlayClock(int seconds) {
    if (seconds < 0 || seconds > 20) return;
    // A fade from an earlier EndClock() may still be running and would hide the new number.
    m_dial->StopActionByTag(kFadeTag);
    m_dial->SetOpacity(255);
    m_dial->SetVisible(true);
    m_number->SetScale(seconds > 9 ? 0.75f : 1);
    PvMobile::WriteText(m_number, std::to_string(seconds));
    if (seconds >= 4 && seconds <= 10) DefaultClock();
    // The clip loops, so it also covers 2 and 1.
    if (seconds == 3) Nervous();
    if (seconds == 0) EndClock();
}

void Clock::EndClock() {
    // The tag keeps a second call from starting the fade again.
    if (m_dial->IsVisible() && !m_dial->ActionByTag(kFadeTag))
        m_dial->RunAction(engine::Sequence({engine::FadeOut(0.8f), engine::HideNode()}), kFadeTag);
}

}
