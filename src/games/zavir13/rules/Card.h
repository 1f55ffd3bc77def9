#pragma once
#include <span>

#include "games/zavir13/wire/Cards.h"

namespace Zavir13 {

constexpr int kSuits = 4, kNumbers = 13;
// Card numbers
constexpr int kTwo = 0, kFive = 3, kEight = 6, kTen = 8, kJack = 9, kAce = 12;

/// A card, or `CARD_NONE`. Cards are sorted by number, and then by suit.
class Card {
public:
    constexpr Card() = default;
    constexpr Card(tagPK13_CARD card) : m_card(card) {}
    constexpr Card(int suit, int number) : m_card(MakeCard(suit, number)) {}
    constexpr void SetCard(int suit, int number) { m_card = MakeCard(suit, number); }

    constexpr tagPK13_CARD Code() const { return m_card; }
    constexpr int Suit() const { return SuitOf(m_card); }
    constexpr int Number() const { return NumberOf(m_card); }
    static constexpr bool CheckBlackColor(int suit) { return suit != 1 && suit != 2; }

    constexpr auto operator<=>(const Card&) const = default;

private:
    tagPK13_CARD m_card = CARD_NONE;
};

using Hand = std::array<tagPK13_CARD, kHandSize>;
using Cards = std::span<const tagPK13_CARD>;
using Pile = tagPK13_PUT_CARDS;
using DEALLPUTCARD = tagPK13_CLIENT_STAGE_CARD;

enum eTHROW_TYPE : int { THROW_FIRST = 0, THROW_SECOND = 1, THROW_THIRD = 2 };

/// Where each pile begins among the thirteen places of an arrangement.
inline constexpr std::array<int, kPiles> kPileStart = {0, 3, 8};
constexpr int PileOfPlace(int place) { return (place >= kPileStart[1]) + (place >= kPileStart[2]); }

constexpr Cards CardsOf(const Pile& pile, int index) { return Cards(pile.cards).first(PK13_PILE_SIZE[index]); }

/// Returns the arrangement's thirteen cards, pile by pile.
constexpr Hand PlacesOf(const DEALLPUTCARD& arrangement) {
    Hand places{};
    for (int place = 0; place < kHandSize; ++place)
        places[place] = arrangement.piles[PileOfPlace(place)].cards[place - kPileStart[PileOfPlace(place)]];
    return places;
}

/// Returns an arrangement with these cards. Its piles have no types yet.
constexpr DEALLPUTCARD PilesOf(const Hand& places) {
    DEALLPUTCARD arrangement;
    for (Pile& pile : arrangement.piles) pile.type = PACK_NONE;
    for (int place = 0; place < kHandSize; ++place)
        arrangement.piles[PileOfPlace(place)].cards[place - kPileStart[PileOfPlace(place)]] = places[place];
    return arrangement;
}

}
