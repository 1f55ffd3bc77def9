#pragma once
#include <sstream>

#include "practice/games/fantan/rules/Bot.h"
#include "practice/games/table/Chance.h"

// Cards as the practice platform reads them: "7H AS".
namespace fantan {

using namespace practice::fantan;

/// A deal for a round with the door card 7H. When bots play it, the first player covers all cards, the second one plays a seven as their
/// last card, and the other two play all their cards and finish a row each. The four players get 15, 20, 15 and 15 points.
inline const std::string kEveryFeat =
    "AS 2S 3S 4S 5S 6S 8S 9S TS JS QS KS KD  2C 3C 4C 5C 6C 7C 8C 9C TC JC QC KC 7S "
    "AD 2D 3D 4D 5D 6D 7D 8D 9D TD JD QD AC  AH 2H 3H 4H 5H 6H 7H 8H 9H TH JH QH KH";

inline Card CardOf(std::string_view word) {
    const practice::PokerCard card = practice::ReadPokerCard(word);
    return MakeCard(card.suit, (card.rank - 1) % kRanks);
}

inline std::vector<Card> CardsOf(const std::string& text) {
    std::vector<Card> cards;
    std::istringstream words(text);
    for (std::string word; words >> word;) cards.push_back(CardOf(word));
    return cards;
}

/// Deals thirteen cards to each player: first the preset cards, then random ones.
inline Hands HandsOf(const std::string& laid, std::uint32_t seed = 1) {
    std::vector<int> deck;
    for (int i = 0; i < kDeckSize; ++i) deck.push_back(MakeCard(i / kRanks, i % kRanks));
    practice::Chance chance({seed});
    deck = practice::Stack(deck, chance, laid, CardOf);
    Hands hands;
    for (int i = 0; i < kDeckSize; ++i) hands[i / kHandSize][i % kHandSize] = static_cast<Card>(deck[i]);
    return hands;
}

}
