#pragma once
#include "engine/tree/Layer.h"

namespace Ruv2 {

/// Base of the layers that can shake cards for a moment.
class ShockCardMgr : public engine::Layer {
protected:
    void AddShockCard(engine::Node& card) { m_shockCards.emplace_back(&card, card.Position()); }
    void PlayShockEffect(engine::Callback<void()> onEnd = {});

private:
    void ShockCard();

    std::vector<std::pair<engine::Weak<engine::Node>, engine::Vec2>> m_shockCards;  // the cards, and their positions before the shake
    engine::Callback<void()> m_shockTarget;
    int m_tick = 0;
};

}
