#pragma once
#include <optional>

#include "engine/tree/Layer.h"
#include "games/fantan/rules/CardGen.h"
#include "games/table/views/CardNode.h"

namespace Fantan {

struct CardEntry {
    engine::Strong<Table::CardNode> sprite;
    Card card = 0;
    bool isDisabled = true;
};

/// The local player's cards. A tap chooses a card. To play it, the player taps it again, or drags it up out of the hand.
class HandCardsButton : public engine::Layer {
public:
    static constexpr float kCardScale = 0.9f;

    static HandCardsButton* Create(std::span<const Card> cards, engine::Callback<void()> onPlay) {
        return engine::Make<HandCardsButton>(cards, std::move(onPlay));
    }
    ~HandCardsButton() override;
    using Layer::Init;
    bool Init(std::span<const Card> cards, engine::Callback<void()> onPlay);

    /// Makes the playable cards white; the player can choose only these. If there are none, all cards are grey, and the player can choose
    /// any of them to cover it.
    void RefreshHandCard(std::span<const Card> playable);
    void SetLocked(bool on);  // a locked hand ignores touches; it is locked at first
    bool IsLocked() const { return m_isLocked; }
    std::optional<Card> GetSelectCard() const;
    const std::vector<CardEntry>& GetCards() const { return m_handCards; }  // from right to left

    /// Removes the card and returns its position, or nullopt if it isn't there. The other cards don't close the gap until `ResetAllPos`.
    std::optional<engine::Vec2> TakeCard(Card card);
    void ResetAllPos();

private:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;

    int GetSelectedPokerIndex(engine::Vec2 world) const;  // -1 if there is no card
    bool HasCrossedLine(engine::Vec2 world) const;
    void Select(int index);
    void SetPokerXY(int index, float lift);

    std::vector<CardEntry> m_handCards;
    engine::Callback<void()> m_onPlay;
    engine::Vec2 m_touchBeganPos;
    int m_selectedIndex = -1;
    bool m_hasMoved = false, m_isLocked = true;
    bool m_isTappedAgain = false;  // the current touch began on the chosen card, and will play it
};

}
