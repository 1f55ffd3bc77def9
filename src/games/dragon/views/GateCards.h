#pragma once
#include <set>

#include "games/dragon/views/Assets.h"
#include "games/table/arcade/CardBonus.h"

namespace DragonShoot {

/// The three cards of a round: the two posts, and the third card between them. They move in from above the screen, and out again.
class GateCards : public engine::Node {
public:
    static GateCards* Create() { return engine::Make<GateCards>(); }

    void MoveDealCardIn();
    void ShowDealCard(const ArcadeDealResult& deal);
    void MoveLastCardIn();
    void ShowLastCard(CardData card);
    engine::Node* LastCard() const { return m_cards[kLast]; }  // the third card; null if there is none yet

    void SetCardsGray();
    void ShowCardsBonus(const std::set<CardSuit>& feverSuits, const FlushFeverBonus& bonus);
    Table::CardBonus& Bonus() { return m_bonus; }

    void MoveCardsOut();
    void Clear();

private:
    static constexpr int kLast = 2;

    void MoveIn(int index);
    void TurnUp(int index, CardData card, float delay, const char* trace);

    std::array<engine::Strong<Table::CardNode>, 3> m_cards;
    Table::CardBonus m_bonus{OwnSound("Sound_FlushFever_Suit.mp3"), 0};
};

}
