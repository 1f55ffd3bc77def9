/*
 * Turns one touch into either a single tap or a series of repeats. The touch starts a timer, the
 * frame callback repeats when that timer is due, and m_hasRepeated decides at the end between
 * onTap and onRepeatEnd. A touch that is cancelled before the first repeat calls neither.
 */
#include "games/table/arcade/BetButton.h"

#include "engine/input/Input.h"
#include "games/table/arcade/CornerButtons.h"
#include "ui/layout/DisplayFix.h"

namespace Table {
namespace {

constexpr std::uint32_t kFirstRepeat = 400, kNextRepeat = 100;

}

bool BetButton::Init() {
    const std::string folder = "Lua/CrossCommonResource/Btn/";
    if (!Button::Init(folder + "Btn_Green_Normal.png", folder + "Btn_Green_Push.png", folder + "Btn_Gray_Left.png")) return false;
    SetName("bet");
    SetAnchor(0, 0);
    SetPosition(PvMobile::DisplayFix::Percent({0, 0}));
    AddCaption(*this, "Str_Bet.png");
    OnTouch({this, &BetButton::OnPress});
    WantFrames();
    return true;
}

void BetButton::OnPress(engine::Object*, engine::WidgetTouch what) {
    using enum engine::WidgetTouch;
    if (what == Began) m_keepBetTimer.Start(kFirstRepeat);
    // Must run before EndPress, which resets m_hasRepeated. Otherwise a long press would also
    // count as a tap.
    if (what == Ended && !m_hasRepeated) onTap();
    if (what == Ended || what == Cancelled) EndPress();
}

void BetButton::OnTouchMoved(engine::Touch& touch) {
    Button::OnTouchMoved(touch);
    if (!IsHighlighted()) m_keepBetTimer.Stop();  // the finger has left the button
}

void BetButton::OnFrame(float) {
    if (!IsEnabled() || !m_keepBetTimer.IsDue()) return;
    m_hasRepeated = true;
    // Restarted before the callback, so that a false result can still stop it.
    m_keepBetTimer.Start(kNextRepeat);
    if (!onRepeat()) m_keepBetTimer.Stop();
}

void BetButton::EndPress() {
    m_keepBetTimer.Stop();
    if (std::exchange(m_hasRepeated, false)) onRepeatEnd();
}

}
