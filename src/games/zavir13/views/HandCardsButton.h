#pragma once
#include "engine/tree/Layer.h"
#include "games/zavir13/views/CardManager.h"

namespace Zavir13 {

/// Base of the two rows in which the player can touch their cards: `ExchangeRow` and `ArrangeRow`. The cards are sorted, and each one
/// covers a part of the card before it.
class HandCardsButton : public engine::Layer {
public:
    ~HandCardsButton() override;

    const std::vector<CardEntry>& Entries() const { return m_handCards; }
    std::vector<tagPK13_CARD> Codes() const;
    int CheckHandCardNumber() const;  // number of raised cards

    /// Returns the x position of a card in a row of thirteen, as a fraction of the screen.
    static constexpr float HomeX(int index) { return 0.06f + 0.073f * static_cast<float>(index); }

    bool m_touchLocked = false;

protected:
    static constexpr int kNoCard = -1, kRowZ = 100;

    bool InitRow(const Hand& hand, engine::Vec2 anchor);
    int CardAt(engine::Vec2 world) const;
    virtual bool OnCardTouched(int index, const engine::Touch& touch) = 0;  // returns true to claim the touch
    static void PlayOpenCardSound();

    std::vector<CardEntry> m_handCards;
    float m_restingY = 0;  // y position of the cards that aren't raised

private:
    bool OnTouchBegan(engine::Touch& touch) final;
};

}
