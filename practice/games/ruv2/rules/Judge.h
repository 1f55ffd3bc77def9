#pragma once
#include <optional>

#include "games/ruv2/wire/Cards.h"
#include "games/ruv2/wire/Codes.h"

namespace practice::bigtwo {

using Ruv2::Cards, Ruv2::PokerHand, Ruv2::PokerHandType, Ruv2::Ruv2Card;

/// The rules of Big Two, as the server applies them. `rules` are the flags of a room. `Cards` can be in any order, but those of a
/// `PokerHand` must be sorted.
class Judge {
public:
    explicit Judge(std::uint32_t rules) : m_rules(rules) {}

    bool Has(Ruv2::Rule rule) const { return m_rules & rule; }
    Ruv2Card LowestCard() const { return {Has(Ruv2::RULE_DIAMONDS_LOWEST) ? Ruv2::DIAMONDS : Ruv2::CLUBS, Ruv2::RANK_3}; }

    static PokerHand Classify(Cards cards);   // sorts the cards; the type is `HAND_NONE` if they aren't a combination
    int Height(const PokerHand& hand) const;  // number by which combinations of the same type are compared
    bool Beats(const PokerHand& hand, const PokerHand& table) const;
    /// Returns why a combination may not be played; empty if it may. `opens` means that it is the first one of the round, and that the
    /// player leads because they have the lowest 3.
    std::optional<Ruv2::PLAY_RUV2_HINT> Refusal(const PokerHand& hand, const PokerHand& table, bool opens) const;
    std::vector<PokerHand> AllHands(const Cards& held) const;  // all combinations with which the player may lead

    // How many signets count: for the cards that a player has left after a round, and for the penalty of a player who leaves the table.
    static int SignetsOf(const Cards& left);
    int FineSignets(const Cards& held, int playersWhoPlayed) const;

private:
    std::uint32_t m_rules;
};

bool Contains(const Cards& cards, Ruv2Card card);
Cards Without(Cards cards, const Cards& gone);

}
