#pragma once
#include "games/ruv2/rules/UserHandCard.h"
#include "games/ruv2/views/Assets.h"
#include "games/ruv2/views/ShockCardMgr.h"

namespace engine {
class Particles;
}

namespace Ruv2 {

/// The own hand at the lower edge. Taps and drags choose cards; swipes play them, set them aside at the left, or take them back.
/// A card's index is its place among all of them, wherever it lies.
class HandCardMgr : public ShockCardMgr {
public:
    static HandCardMgr* Create(PlayerIntents* stage) { return engine::Make<HandCardMgr>(stage); }
    HandCardMgr();
    ~HandCardMgr() override;
    using Layer::Init;
    bool Init(PlayerIntents* stage);

    void AddCards(const Cards& cards);  // in place of all others
    void Discard(const Cards& cards);
    void Clear();

    // Choosing
    void SelectedCards(const Indexes& indexes);  // in place of the chosen ones
    void Reset();
    void ForceReset();  // without a motion
    void PreDiscard();
    Indexes GetSelectedIndexes() const;
    bool IsSelectedCard() const { return !GetSelectedIndexes().empty(); }
    bool IsSelectedDrakCard() const;
    bool IsHandCardMoving() const;

    // Setting aside
    void setKeepEnabled(bool on) { m_keepEnabled = on; }
    bool KeepCard();
    void CancelKeepCard();

    // What can be played
    void DarkenCards(const Indexes& bright);
    void BrightenCards();
    void UnselectedDarkenCards();  // and those set aside

    // The end of a round
    void FlyOutCard();
    bool IsFlying() const { return HasTimer("flying"); }
    void ShockCardEffect();

    // Each keeps the player from touching.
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
        float x = 0;  // where it comes to rest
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
