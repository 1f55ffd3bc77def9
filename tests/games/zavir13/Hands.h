/*
 * Turns cards into text and back, with the name that CardManager::FaceOf gives a card's face, so
 * that a test writes hands with the same words by which it finds the nodes. CardOf inverts NameOf
 * by trying the whole deck and throws for an unknown word.
 */
#pragma once
#include <sstream>

#include "games/zavir13/rules/Card.h"
#include "games/zavir13/views/CardManager.h"
#include "tests/support/Shown.h"

// Cards by the names that their nodes have: "c2 h10 sA".
namespace thirteen {

using namespace Zavir13;
using test::Corner, test::Need, test::Shown;

inline std::string NameOf(Card card) { return CardManager::FaceOf(card).Name(); }

inline std::string Names(Cards cards) {
    std::string names;
    for (const Card card : cards) names += (names.empty() ? "" : " ") + NameOf(card);
    return names;
}

inline tagPK13_CARD CardOf(const std::string& name) {
    for (tagPK13_CARD card = 0; card < kDeckSize; ++card) {
        if (NameOf(card) == name) return card;
    }
    throw std::invalid_argument("no card: " + name);
}

inline Hand HandOf(const std::string& names) {
    std::istringstream words(names);
    Hand hand;
    // Each new istream_iterator reads the next word, so the text needs at least one name per place
    // of the hand.
    for (tagPK13_CARD& card : hand) card = CardOf(*std::istream_iterator<std::string>(words));
    return hand;
}

}
