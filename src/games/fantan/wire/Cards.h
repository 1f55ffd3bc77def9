#pragma once
#include <array>
#include <cstdint>

namespace Fantan {

/// Bits 0 to 3 are the rank, from the ace at 0 to the king at 12; bits 4 and 5 the suit: clubs, diamonds, hearts, spades.
using tagFT_CARD = std::uint8_t;
using Card = tagFT_CARD;

constexpr int kSuits = 4, kRanks = 13, kHandSize = 13, kDeckSize = 52;
constexpr int kSlots = 14;  // places for the cards of a hand; the last one is only used with devil cards
constexpr int kAce = 0, kSeven = 6, kKing = 12;

constexpr Card kCovered = 0x40;  // flag of a card that is face down
constexpr Card kDevil = 0x80;    // flag of a devil card; when it is played, it gets the suit and rank of a card that fits
constexpr Card kNoCard = 0xFF, kBlankDevil = 0xBF, kCoveredDevil = 0xC0;  // `kBlankDevil` has no suit and rank yet

using Hand = std::array<Card, kHandSize>;
using Slots = std::array<Card, kSlots>;

constexpr Card MakeCard(int suit, int rank) { return static_cast<Card>(suit << 4 | rank); }
constexpr int SuitOf(Card card) { return card >> 4 & 3; }
constexpr int RankOf(Card card) { return card & 0x0F; }
constexpr Card ValueOf(Card card) { return card & 0x3F; }  // suit and rank, without the flags
constexpr bool IsCovered(Card card) { return card != kNoCard && (card & kCovered); }
constexpr bool IsDevil(Card card) { return card != kNoCard && (card & kDevil); }

}
