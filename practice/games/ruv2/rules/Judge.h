#pragma once
#include <optional>

#include "games/ruv2/wire/Cards.h"
#include "games/ruv2/wire/Codes.h"

namespace practice::bigtwo {

using Ruv2::Cards, Ruv2::PokerHand, Ruv2::PokerHandType, Ruv2::Ruv2Card;

/// The table's reading of the rules, under a room's rule bits. Cards may come in any order.
class Judge {
public:
    explicit Judge(std::uint32_t rules) : m_rules(rules) {}

    bool Has(Ruv2::Rule rule) const { return m_rules & rule; }
    Ruv2Card LowestCard() const { return {Has(Ruv2::RULE_DIAMONDS_LOWEST) ? Ruv2::DIAMONDS : Ruv2::CLUBS, Ruv2::RANK_3}; }

    static PokerHand Classify(Cards cards);   // ascending; `HAND_NONE`: they are nothing
    int Height(const PokerHand& hand) const;  // among those of its type
    bool Beats(const PokerHand& hand, const PokerHand& table) const;
    /// Why it may not be played. `opens`: it is the round's first hand, and he has the lead for his lowest 3.
    std::optional<Ruv2::PLAY_RUV2_HINT> Refusal(const PokerHand& hand, const PokerHand& table, bool opens) const;
    std::vector<PokerHand> AllHands(const Cards& held) const;  // that may be led

    // How many times the multiplier counts
    static int SignetsOf(const Cards& left);
    int FineSignets(const Cards& held, int playersWhoPlayed) const;

private:
    std::uint32_t m_rules;
};

bool Contains(const Cards& cards, Ruv2Card card);
Cards Without(Cards cards, const Cards& gone);

}
