/*
 * Turns card names into the app's cards, hands and decks and prints them back in the same
 * notation, so that tests can write and read hands as text.
 */
#pragma once
#include <ostream>
#include <sstream>

#include "games/ruv2/rules/UserHandCard.h"
#include "practice/games/ruv2/rules/Judge.h"
#include "practice/games/table/Chance.h"

// Cards in the notation of the practice platform: "3C TH 2S".
namespace Ruv2 {

inline Cards CardsOf(const std::string& names) {
    std::istringstream words(names);
    Cards cards;
    for (std::string word; words >> word;) {
        const practice::PokerCard card = practice::ReadPokerCard(word);
        // The app ranks cards from 3 upwards, so a 3 becomes 0; a 2 would become -1 and therefore
        // gets RANK_2.
        cards.push_back({CardSuit(card.suit), card.rank == 2 ? RANK_2 : CardRank(card.rank - 3)});
    }
    return cards;
}

inline PokerHand HandOf(const std::string& names) { return practice::bigtwo::Judge::Classify(CardsOf(names)); }

inline Cards Deck() {
    Cards deck;
    // Sorted by rank, then suit: 3C 3D 3H 3S 4C, up to 2S.
    for (int i = 0; i < kSeats * kHandSize; ++i) deck.push_back({CardSuit(i % SUIT_NONE), CardRank(i / SUIT_NONE)});
    return deck;
}

inline UserHandCard Holding(const Cards& cards, std::uint32_t rules = RULE_THREE_OF_A_KIND) {
    UserHandCard hand;
    hand.roomSetting.ruleFlags = rules;
    hand.Initialize(cards);
    return hand;
}

inline void PrintTo(const Ruv2Card& card, std::ostream* out) { *out << "3456789TJQKA2-"[card.rank] << "CDHS-"[card.suit]; }

}
