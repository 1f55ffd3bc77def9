#pragma once
#include "engine/tree/Layer.h"
#include "games/zavir13/views/CardManager.h"

namespace Zavir13 {

/// Base of the two rows in which the own cards can be touched: `ExchangeRow` and `ArrangeRow`. The cards are sorted, and later ones lie
/// on top.
class HandCardsButton : public engine::Layer {
public:
    ~HandCardsButton() override;

    const std::vector<CardEntry>& Entries() const { return m_handCards; }
    std::vector<tagPK13_CARD> Codes() const;
    int CheckHandCardNumber() const;  // how many are raised

    /// Across the screen, of a card in a row of thirteen.
    static constexpr float HomeX(int index) { return 0.06f + 0.073f * static_cast<float>(index); }

    bool m_touchLocked = false;

protected:
    static constexpr int kNoCard = -1, kRowZ = 100;

    bool InitRow(const Hand& hand, engine::Vec2 anchor);
    int CardAt(engine::Vec2 world) const;
    virtual bool OnCardTouched(int index, const engine::Touch& touch) = 0;  // says whether the touch is taken
    static void PlayOpenCardSound();

    std::vector<CardEntry> m_handCards;
    float m_restingY = 0;  // where a card lies that isn't raised

private:
    bool OnTouchBegan(engine::Touch& touch) final;
};

}
