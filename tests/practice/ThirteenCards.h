#pragma once
#include <sstream>

#include "practice/games/table/Chance.h"
#include "practice/games/zavir13/rules/Judge.h"

namespace test {

/// Reads cards such as "AS KD 2C".
inline std::vector<practice::thirteen::Card> ThirteenCards(const std::string& text) {
    std::vector<practice::thirteen::Card> cards;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        const practice::PokerCard card = practice::ReadPokerCard(word);
        cards.push_back(Zavir13::MakeCard(card.suit, card.rank - 2));
    }
    return cards;
}

inline practice::thirteen::Hand ThirteenHand(const std::string& text) {
    practice::thirteen::Hand hand{};
    const auto cards = ThirteenCards(text);
    if (cards.size() != hand.size()) throw std::invalid_argument("no hand: " + text);
    std::ranges::copy(cards, hand.begin());
    return hand;
}

/// One hand of each special kind, from the cheapest up.
inline constexpr const char* kSpecialHands[] = {
    "2C 5C 9C 3D 4D 8D JD KD 2S 6S 7S TS KS",  // three flushes
    "2C 3D AH 4S 5C 6D 7H 8S 7C 8D 9H TS JC",  // three straights
    "2C 2D 4H 4S 6C 6D 9H 9S JC JD KH KS AC",  // six pairs
    "3C 3D 5H 5S 7C 7D 9H 9S JC JD KH KS KC",  // five pairs and three of a kind
    "2C 2D 2H 6S 6C 6D 9H 9S 9C QD QH QS AC",  // four times three of a kind
    "2C 3C 5C 7C 9C JC 2S 3S 6S 7S TS QS KS",  // one colour
    "2C 2D 3H 3S 4C 5D 5H 5S 6C 7D 8H 8S 8C",  // only twos to eights
    "8C 8D 9H 9S TC JD JH JS QC KD AH AS AC",  // only eights to aces
    "3C 3D 3H 3S 7C 7D 7H 7S KC KD KH KS 9C",  // three times four of a kind
    "2C 3C 4C 5D 6D 7D 8D 9D 7S 8S 9S TS JS",  // three straight flushes
    "JC JD JH QS QC QD KH KS KC AD AH AS AC",  // only jacks to aces
    "2C 3D 4H 5S 6C 7D 8H 9S TC JD QH KS AC",  // dragon
    "2H 3H 4H 5H 6H 7H 8H 9H TH JH QH KH AH",  // dragon of one suit
};

}
