#pragma once
#include "engine/tree/Layer.h"
#include "games/zavir13/views/CardManager.h"

namespace Zavir13 {

class SortCardManager;

inline constexpr float PK13_SLOT_ROTATION[kHandSize] = {-15, 1, 15, -15, -7, 1, 7, 15, -15, -7, 1, 7, 15};

/// One of the thirteen places of the piles. Its card can be dragged down into the row or sideways to a free place; two that are tapped
/// change places.
class Trick : public engine::Layer {
public:
    /// The slot and the hand row have the same origin.
    static Trick* itemFromNormalSprite(int index, engine::Node* picture, SortCardManager* board) {
        return engine::Make<Trick>(index, picture, board);
    }
    Trick();
    ~Trick() override;
    using Layer::Init;
    bool Init(int index, engine::Node* picture, SortCardManager* board);

    const CardEntry& GetCardEntry() const { return m_card; }
    bool IsCardOnSlot() const { return m_card.m_cardSprite != nullptr; }
    bool IsMarked() const { return m_exchangeMark; }  // for a swap

    void PutPoker(const CardEntry& entry);
    bool CheckAndPutPoker(const CardEntry& entry, bool force);  // when the slot is free, and the card near or forced
    void ExchangePutPoker(const CardEntry& entry);
    void ResetExchange();  // the card goes back onto its place
    CardEntry TakeCard();

private:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;
    void Drop(engine::Vec2 moved);
    void Lift();
    void MovePoker(bool reorder);
    void ReorderPoker();

    engine::Weak<SortCardManager> m_board;
    engine::Strong<engine::Node> m_slotPicture;
    int m_index = 0;
    CardEntry m_card;
    bool m_isTouched = false, m_exchangeMark = false;
};

}
