#pragma once
#include "core/records/Fields.h"

// Cards and hands as the platform's poker records name them.
namespace Pv2::Poker {

enum class CardSuit : std::uint32_t { Club = 0, Diamond = 1, Heart = 2, Spade = 3, Joker = 4, FaceDown = 5 };

/// 2 to 14 are the two to the ace.
enum class CardRank : std::uint32_t { SmallJoker = 0, BigJoker = 1, Two = 2, Jack = 11, Queen = 12, King = 13, Ace = 14, FaceDown = 15 };

struct CardData {
    CardSuit suit = CardSuit::Club;
    CardRank rank = CardRank::SmallJoker;

    bool operator==(const CardData&) const = default;
    void Fields(Velkor::FieldVisitor& v);
};

enum class PokerHandType : std::uint32_t {
    HighCard = 0,
    OnePair = 1,
    TwoPairs = 2,
    ThreeOfAKind = 3,
    Straight = 4,
    Flush = 5,
    FullHouse = 6,
    FourOfAKind = 7,
    StraightFlush = 8,
    FiveOfAKind = 9,
};

std::string Translate(PokerHandType type);  // the type's name in Chinese

}
