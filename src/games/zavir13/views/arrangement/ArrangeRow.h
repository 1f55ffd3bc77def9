#pragma once
#include "games/zavir13/views/HandCardsButton.h"

namespace Zavir13 {

class SortCardManager;

/// The row of cards that the player hasn't put into a pile yet, on the board for arranging them (`SortCardManager`). All thirteen card
/// nodes are children of this row, also those of the cards in piles.
class ArrangeRow : public HandCardsButton {
public:
    static ArrangeRow* Create(const Hand& hand, SortCardManager* board) { return engine::Make<ArrangeRow>(hand, board); }
    ArrangeRow();
    ~ArrangeRow() override;
    using Layer::Init;
    bool Init(const Hand& hand, SortCardManager* board);
    void FixCardPostion(engine::Vec2 offset);  // moves the whole row

    void SelectSpecialCardSet(Cards cards);  // raises only these cards
    void PutSelectedCardsToSlots(int firstSlot, int most);
    void PutCardsToSlots(const DEALLPUTCARD& arrangement);
    void RecycleCard(CardEntry entry, bool reset);  // takes a card back from a slot; without `reset`, its node doesn't move

private:
    bool OnCardTouched(int index, const engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;

    bool EraseHandCard(int index, int firstSlot);
    void SetPokerXY(int index, bool raise);
    void ResetOther();  // lowers all cards, and centres the row

    engine::Weak<SortCardManager> m_owner;
    engine::Vec2 m_offset;
    int m_currentSelected = kNoCard;  // index of the card that the player touched last
};

}
