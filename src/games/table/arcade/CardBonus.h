#pragma once
#include "games/table/views/CardNode.h"
#include "ui/effects/FlushFeverLogo.h"
#include "ui/effects/MoneyEffect.h"

namespace Table {

/// Converts a card's suit to the numbering of `FlushFeverLogo`.
PvMobile::LOGO_SUIT TransSuit(int cardSuit);

/// The effects on the cards that earn a bonus in a free game: a pulsing light for the suit, and an amount that runs down while it is added
/// to the win. A game's page or view has this object as a member.
class CardBonus {
public:
    /// Each call of `Take` lowers the amount on a card by at least `leastStep`.
    CardBonus(std::string suitSound, std::int64_t leastStep) : m_suitSound(std::move(suitSound)), m_leastStep(leastStep) {}

    void Add(CardNode& card, std::optional<std::int64_t> amount);  // all cards show the same amount; a joker gets no pulsing light
    void Take(std::int64_t step);                                  // lowers the amounts that the cards show, by `step` in total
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
