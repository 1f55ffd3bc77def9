/*
 * Jolts the registered cards around their saved positions on a repeating timer, then puts each one
 * back and calls the callback.
 */
#include "games/ruv2/views/ShockCardMgr.h"

#include "core/Random.h"
#include "core/trace/Trace.h"

namespace Ruv2 {

void ShockCardMgr::PlayShockEffect(engine::Callback<void()> onEnd) {
    m_shockTarget = std::move(onEnd);
    m_tick = 0;
    Every("shock", 0.01f, {this, &ShockCardMgr::ShockCard});
}

void ShockCardMgr::ShockCard() {
    constexpr int kSteps = 30;
    static const Velkor::UniformRandomFloat s_swing(-3.5f, 3.5f);
    // Ticks 1 to 29 jolt the cards, and tick 30 restores them.
    const bool isOver = ++m_tick >= kSteps;
    for (const auto& [card, place] : m_shockCards) {
        if (card)
            card->SetPosition(isOver ? place : place + engine::Vec2{s_swing.Next(), s_swing.Next()});
        else
            Velkor::Trace::WriteInfo("ShockCard Failed!");
    }
    if (!isOver) return;
    m_shockCards.clear();
    EndTimer("shock");
    // The member is emptied before the call, so a callback that starts another shake doesn't lose
    // its new target.
    std::exchange(m_shockTarget, {})();
}

}
