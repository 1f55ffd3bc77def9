/*
 * Timed actions that let a node follow the right edge of another or grow step by step.
 */
#include "games/mahjong/views/effects/SizeActions.h"

namespace LumoMJ {

AlignBy* AlignBy::Create(float seconds, engine::Node* view) {
    auto* action = new AlignBy(seconds, view);
    action->ReleaseLater();
    return action;
}

void AlignBy::Update(float) {
    if (Target() && m_view) Target()->SetPosition(m_view->Position() + m_view->ContentSize().At(1, 0));
}

ResizeBy* ResizeBy::Create(float seconds, engine::Size delta) {
    auto* action = new ResizeBy(seconds, delta);
    action->ReleaseLater();
    return action;
}

void ResizeBy::Start(engine::Node* target) {
    TimedAction::Start(target);
    m_done = 0;
}

void ResizeBy::Update(float share) {
    if (!Target()) return;
    // Adds just the share gained since the last update. With a delta of 100, shares of 0.25 and
    // then 0.6 add 25 and 35.
    const engine::Size size = Target()->ContentSize(), more = m_delta * (share - std::exchange(m_done, share));
    Target()->SetContentSize({size.width + more.width, size.height + more.height});
}

}
