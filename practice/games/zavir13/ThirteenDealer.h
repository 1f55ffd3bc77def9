#pragma once
#include "practice/games/table/ListedDealer.h"
#include "practice/games/zavir13/rules/Score.h"

namespace practice::thirteen {

/// A table of thirteen-card poker.
///
/// Preset cards are thirteen for the player with the lowest `Chair::id`, who usually came first, and then thirteen for each of the others,
/// in the order in which they sit on this player's screen: right, top, left. A first word such as "cut=7H" sets the door card.
class ThirteenDealer : public ListedDealer {
public:
    using ListedDealer::ListedDealer;

private:
    /// The state of a chair in this round.
    struct Holding {
        Hand hand{};
        std::vector<Card> given;
        Piles piles;
        bool hasExtended = false;
    };

    Message Players() const override;
    void OnOpened() override { StartRound(); }
    void OnLeft(Chair& chair) override;
    bool HoldsHand(const Chair&) const override { return m_isDealt; }
    void OnCommand(Chair& chair, const Message& command) override;

    // The steps of a round, in order
    void StartRound();
    void Deal();
    void Cut(Card card);
    void AskForExchange();
    bool TakeExchange(Chair& chair, const Message& command);
    void Exchange();
    void AskForPiles(std::uint64_t lead);
    void TakePiles(Chair& chair, const Message& command);
    void ArrangeFor(Chair& chair);
    void GrantExtension(const Chair& chair);
    void ShowDown();
    void PayOut(Result& result);
    void EndGame();

    bool Has(std::uint8_t rule) const { return m_table.special & rule; }
    bool IsBrokenOff() const { return IsCalledOff() || HasAnyoneLeft(); }

    std::array<Holding, Table::kSeats> m_holdings;
    std::array<std::int32_t, Table::kSeats> m_roundsWon{};
    int m_round = 0;
    bool m_isDealt = false;         // the cards are dealt, and the round has no result yet
    std::optional<Card> m_cutCard;  // the door card
    std::uint8_t m_multiplier = 1;
};

}
