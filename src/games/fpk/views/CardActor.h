#pragma once
#include "games/fpk/views/FPKCard.h"

namespace FPK {

/// The five cards and all that they do. The scene keeps the order, and watches the state for the end of each step.
class CardActor : public engine::Node {
public:
    enum State { Changing, Opening, Dealt, Open, Folded };

    static CardActor* Create() { return engine::Make<CardActor>(); }
    bool Init() override;
    State GetState() const { return m_state; }

    void DealCard(bool fly);               // dealt at once; the backs may still be on their way
    void ShowHandCard(const Hand& cards);  // until open
    void SetCardTouch(bool on);
    Hand ShowChangeCard();                   // those not held turn over; gives the cards with the holds as they now count
    void ShowHoldResult(const Hand& cards);  // until open
    void HideHandCard();                     // until folded

    Table::CardNode& Card(int index) const { return m_cards[index]->Card(); }

private:
    void FlyInDealCard(int index);
    void FlopCard(int index, int order, bool isLast);

    State m_state = Folded;
    std::array<engine::Strong<FPKCard>, kHandSize> m_cards;
    Hand m_sent;
};

}
