#pragma once
#include "games/table/views/CardNode.h"
#include "ui/effects/FlushFeverLogo.h"
#include "ui/effects/MoneyEffect.h"

namespace Table {

/// The panel's number of a card's suit.
PvMobile::LOGO_SUIT TransSuit(int cardSuit);

/// What the bonus cards of a free game carry: a pulsing light of their suit, and an amount that runs down while it is counted.
/// A member of whoever holds the cards.
class CardBonus {
public:
    /// Each step takes at least so much of the amounts.
    CardBonus(std::string suitSound, std::int64_t leastStep) : m_suitSound(std::move(suitSound)), m_leastStep(leastStep) {}

    void Add(CardNode& card, std::optional<std::int64_t> amount);  // the same for all; a joker gets no light
    void Take(std::int64_t step);                                  // from all together
    void HideAmounts();
    void Clear();

private:
    void CardSuitAction(engine::Node& light) const;

    const std::string m_suitSound;
    const std::int64_t m_leastStep;
    std::int64_t m_amount = 0;
    std::vector<engine::Strong<engine::Node>> m_lights;
    std::vector<engine::Strong<PvMobile::MoneyEffect>> m_amounts;
};

}
