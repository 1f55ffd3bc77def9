#pragma once
#include "games/ruv2/rules/UserHandCard.h"
#include "games/ruv2/views/Assets.h"
#include "games/ruv2/views/ShockCardMgr.h"

namespace engine {
class Particles;
}

namespace Ruv2 {

/// The local player's cards at the lower edge. Taps and drags select cards. Swipes play them, set them aside at the left, or move them
/// back. A card's index is its place in the ascending hand, even if the card is set aside.
class HandCardMgr : public ShockCardMgr {
public:
    static HandCardMgr* Create(PlayerIntents* stage) { return engine::Make<HandCardMgr>(stage); }
    HandCardMgr();
    ~HandCardMgr() override;
    using Layer::Init;
    bool Init(PlayerIntents* stage);

    void AddCards(const Cards& cards);  // replaces all cards
    void Discard(const Cards& cards);
    void Clear();

    // Selecting cards
    void SelectedCards(const Indexes& indexes);  // selects only these cards; does nothing if there are none, or while cards are moving
    void Reset();                                // unselects all cards
    void ForceReset();                           // unselects all cards without an animation
    void PreDiscard();                           // moves the selected cards up a little, before they are played
    Indexes GetSelectedIndexes() const;
    bool IsSelectedCard() const { return !GetSelectedIndexes().empty(); }
    bool IsSelectedDrakCard() const;
    bool IsHandCardMoving() const;

    // Setting cards aside
    void setKeepEnabled(bool on) { m_keepEnabled = on; }
    bool KeepCard();
    void CancelKeepCard();

    // Which cards can be played
    void DarkenCards(const Indexes& bright);  // darkens all cards that aren't in `bright`
    void BrightenCards();
    void UnselectedDarkenCards();  // unselects the dark cards, and those that are set aside

    // The end of a round
    void FlyOutCard();
    bool IsFlying() const { return HasTimer("flying"); }
    void ShockCardEffect();

    // The player can only touch the cards if the first one is true and the others are false.
    bool m_touchEnabled = false, m_agentPlaying = false, m_lastHandLock = false;

protected:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;

private:
    enum TouchMode { OnTable, OnHand, OnKept };

    struct SortableSprite {
        engine::Strong<Table::CardNode> sprite;
        Ruv2Card card;
        float x = 0;  // target position of the card
        bool isDark = false, isSelected = false, isKept = false;
    };

    bool TakesMoves() const { return m_touchEnabled && !m_agentPlaying && !m_lastHandLock && m_stage; }
    SortableSprite* GetTouchTarget(engine::Vec2 world, bool kept);
    void RaiseTouched();
    const SortableSprite* FirstKept() const;
    void Select(SortableSprite& entry, bool on, float seconds);
    void UpdateCardPosition(SortableSprite& entry);
    void TellSelection();
    void CardMotion(SortableSprite& entry, float height, float seconds);
    void UpdateCardOffset(bool immediate);
    void SetDark(SortableSprite& entry, bool on);

    Velkor::WatchedPtr<PlayerIntents> m_stage;
    std::vector<SortableSprite> m_handCards;  // ascending
    engine::Strong<engine::Particles> m_fire;
    float m_cardWidth = 0;
    bool m_keepEnabled = true;
    TouchMode m_touchMode = OnTable;
    Ruv2Card m_lastTouched;
};

}
