#pragma once
#include "games/fpk/views/FPKCard.h"

namespace FPK {

/// The five cards and their animations. `FPKLayer` starts each animation, and sees by `GetState` when the cards are open or gone.
class CardActor : public engine::Node {
public:
    enum State { Changing, Opening, Dealt, Open, Folded };

    static CardActor* Create() { return engine::Make<CardActor>(); }
    bool Init() override;
    State GetState() const { return m_state; }

    void DealCard(bool fly);               // the state is `Dealt` at once, even if the cards still fly in
    void ShowHandCard(const Hand& cards);  // turns the cards up; then the state is `Open`
    void SetCardTouch(bool on);
    Hand ShowChangeCard();                   // turns down the cards that aren't held; returns the hand as the player has marked it
    void ShowHoldResult(const Hand& cards);  // turns the new cards up; then the state is `Open`
    void HideHandCard();                     // moves the cards away; then the state is `Folded`

    Table::CardNode& Card(int index) const { return m_cards[index]->Card(); }

private:
    void FlyInDealCard(int index);
    void FlopCard(int index, int order, bool isLast);

    State m_state = Folded;
    std::array<engine::Strong<FPKCard>, kHandSize> m_cards;
    Hand m_sent;
};

}
