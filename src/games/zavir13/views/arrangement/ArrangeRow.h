#pragma once
#include "games/zavir13/views/HandCardsButton.h"

namespace Zavir13 {

class SortCardManager;

/// The cards of the board that lie in no pile yet. All thirteen pictures stay its children, also while slots hold them.
class ArrangeRow : public HandCardsButton {
public:
    static ArrangeRow* Create(const Hand& hand, SortCardManager* board) { return engine::Make<ArrangeRow>(hand, board); }
    ArrangeRow();
    ~ArrangeRow() override;
    using Layer::Init;
    bool Init(const Hand& hand, SortCardManager* board);
    void FixCardPostion(engine::Vec2 offset);  // moves the whole row

    void SelectSpecialCardSet(Cards cards);  // raises these and no others
    void PutSelectedCardsToSlots(int firstSlot, int most);
    void PutCardsToSlots(const DEALLPUTCARD& arrangement);
    void RecycleCard(CardEntry entry, bool reset);  // without `reset` its picture stays where it is

private:
    bool OnCardTouched(int index, const engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;

    bool EraseHandCard(int index, int firstSlot);
    void SetPokerXY(int index, bool raise);
    void ResetOther();  // all cards lowered, around the middle

    engine::Weak<SortCardManager> m_owner;
    engine::Vec2 m_offset;
    int m_currentSelected = kNoCard;  // under the finger
};

}
