#pragma once
#include <deque>

#include "games/blackjack/rules/SeatMoney.h"
#include "games/blackjack/views/Card.h"
#include "games/blackjack/wire/Records.h"

namespace BlackJack {

class CardActorCallback {
public:
    virtual void UpdateCardNum(int hand, int seat, const CardNum& num) = 0;
    /// Called when a card has finished a hand: not when its player stands, and not for the cards that a split adds.
    virtual void ShowCardResult(const CardResult& result) = 0;

protected:
    ~CardActorCallback() = default;
};

/// Deals, splits, turns and removes the cards of the five seats and the dealer. Cards fly one after another, in the order of the calls.
class CardActor : public engine::Node {
public:
    static CardActor* create(engine::Node* table, CardActorCallback* callback) { return engine::Make<CardActor>(table, callback); }
    using Node::Init;
    bool Init(engine::Node* table, CardActorCallback* callback);

    /// Adds a card to a hand. If `over` is true, the hand is finished when the card lands. The next card waits `delay` seconds longer.
    void DealCard(CardCode code, int seat, int hand, bool over, float delay = 0);
    void DealCard(const Cards& codes, int seat, int hand, bool over);
    void ShowCard(const Cards& codes, int seat, int hand);  // shows the cards at once, without an animation
    void SplitCard(const Cards& newCards, int seat);
    void ShowDealerHandCard(const Cards& dealerCards);  // turns up the hole card and deals the rest; needs two cards or more
    void FoldAllCard();                                 // clears the table with an animation
    void RemoveCardBySeat(int seat);
    void ClearDealQueue();  // drops the cards that are still waiting to fly
    void Reset();           // removes all cards, also those that are still waiting to fly

    bool IsIdle() const { return m_queue.empty() && !m_isFlying && !m_isRevealing; }
    bool getIsDealedCard() const { return m_isDealedCard; }

    // Functions about all cards that were dealt, even if they haven't left the shoe yet
    const Cards& GetCardData(int seat, int hand) const { return HandAt(seat, hand).codes; }
    bool IsSplited(int seat) const { return IsPlayerSeat(seat) && !GetCardData(seat, 1).empty(); }
    bool IsDealerSecondAce() const;

    // Functions about the cards that have left the shoe
    CardNum GetCardNum(int seat, int hand) const;  // ignores invisible cards, such as those of a player who has left
    CardResult GetCardResult(int seat, int hand) const;
    BJ_CARD_KIND GetCardKind(int seat, int hand) const;
    bool IsBlackJack(int seat, int hand) const;
    bool GetEffectValid(int seat, int hand) const { return HandAt(seat, hand).cards.size() >= 2; }

protected:
    void OnFrame(float) override;

private:
    struct Hand {
        Cards codes;                              // all cards that were dealt
        std::vector<engine::Strong<Card>> cards;  // nodes of the cards that have left the shoe

        Cards Laid() const;  // the codes of `cards`
    };

    struct Flight {
        CardCode code;
        int seat, hand;
        bool isOver;
        float delay;
    };

    const Hand& HandAt(int seat, int hand) const;  // empty if the seat or hand doesn't exist
    Card* AddCard(CardCode code, int seat, int hand);
    engine::Vec2 Slot(int seat, int hand, std::size_t count, std::size_t index) const;  // place of a card in a hand of `count` cards
    float ScaleOf(int seat, int hand) const;
    void RunAnimate(const Flight& flight);
    void Land(const Flight& flight);
    void EndReveal(const Cards& dealerCards);
    void DealOtherCard(const Cards& dealerCards);
    void Hold(float seconds);  // delays the next card

    engine::Strong<engine::Node> m_table;
    CardActorCallback* m_callback = nullptr;
    std::array<std::array<Hand, kHands>, kSeats + 1> m_hands;
    std::deque<Flight> m_queue;
    std::uint64_t m_nextDeal = 0;
    bool m_isFlying = false, m_isRevealing = false, m_isDealedCard = false;
};

}
