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

/// The own cards. A tap chooses one; a second tap, or a drag over the line above the hand, asks for it to be played.
class HandCardsButton : public engine::Layer {
public:
    static constexpr float kCardScale = 0.9f;

    static HandCardsButton* Create(std::span<const Card> cards, engine::Callback<void()> onPlay) {
        return engine::Make<HandCardsButton>(cards, std::move(onPlay));
    }
    ~HandCardsButton() override;
    using Layer::Init;
    bool Init(std::span<const Card> cards, engine::Callback<void()> onPlay);

    /// These are white and may be chosen. With none, all are grey and any may be chosen, to be covered.
    void RefreshHandCard(std::span<const Card> playable);
    void SetLocked(bool on);  // it is, at first
    bool IsLocked() const { return m_isLocked; }
    std::optional<Card> GetSelectCard() const;
    const std::vector<CardEntry>& GetCards() const { return m_handCards; }  // from right to left

    /// Takes the card out, and tells where it was. The others stay until `ResetAllPos`.
    std::optional<engine::Vec2> TakeCard(Card card);
    void ResetAllPos();

private:
    bool OnTouchBegan(engine::Touch& touch) override;
    void OnTouchMoved(engine::Touch& touch) override;
    void OnTouchEnded(engine::Touch& touch) override;
    void OnTouchCancelled(engine::Touch& touch) override;

    int GetSelectedPokerIndex(engine::Vec2 world) const;  // -1: none lies there
    bool HasCrossedLine(engine::Vec2 world) const;
    void Select(int index);
    void SetPokerXY(int index, float lift);

    std::vector<CardEntry> m_handCards;
    engine::Callback<void()> m_onPlay;
    engine::Vec2 m_touchBeganPos;
    int m_selectedIndex = -1;
    bool m_hasMoved = false, m_isLocked = true;
    bool m_isTappedAgain = false;  // the finger that is down means to play the chosen card
};

}
