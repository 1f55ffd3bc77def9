#pragma once
#include "engine/tree/Layer.h"
#include "games/zavir13/views/CardManager.h"

namespace Zavir13 {

class SortCardManager;

inline constexpr float PK13_SLOT_ROTATION[kHandSize] = {-15, 1, 15, -15, -7, 1, 7, 15, -15, -7, 1, 7, 15};

/// One of the thirteen slots of the piles. The player can drag its card down into the row of remaining cards (`ArrangeRow`), or sideways to
/// a free slot. Two cards change places if the player taps one after the other.
class Trick : public engine::Layer {
public:
    /// The slot must have the same origin as the `ArrangeRow`, whose children the cards are.
    static Trick* itemFromNormalSprite(int index, engine::Node* picture, SortCardManager* board) {
        return engine::Make<Trick>(index, picture, board);
    }
    Trick();
    ~Trick() override;
    using Layer::Init;
    bool Init(int index, engine::Node* picture, SortCardManager* board);

    const CardEntry& GetCardEntry() const { return m_card; }
    bool IsCardOnSlot() const { return m_card.m_cardSprite != nullptr; }
    bool IsMarked() const { return m_exchangeMark; }  // true if the player has tapped the card, to swap it with another one

    void PutPoker(const CardEntry& entry);
    /// Takes the card if the slot is free, and returns true if it did. Without `force`, the card must also be near the slot.
    bool CheckAndPutPoker(const CardEntry& entry, bool force);
    void ExchangePutPoker(const CardEntry& entry);  // puts the card into the slot, with a sound
    void ResetExchange();                           // moves the card back to the slot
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
