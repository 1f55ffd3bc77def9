#pragma once
#include <string>

#include "core/text/Format.h"
#include "engine/Geometry.h"
#include "engine/Loop.h"
#include "games/blackjack/wire/Codes.h"

// Places that several views of the table use, and functions for the log.
namespace BlackJack {

/// A point for each seat, from which the places of its cards, chips and labels are measured. Fractions of the table; the last one is the
/// dealer's.
inline constexpr engine::Vec2 kAnchors[] = {{0.9f, 0.36f}, {0.7f, 0.3f}, {0.5f, 0.27f}, {0.3f, 0.3f}, {0.1f, 0.36f}, {0.5f, 0.88f}};

inline constexpr engine::Vec2 kCardRow{0, 0.182f};     // offset from a player's anchor to their cards
inline constexpr engine::Vec2 kCardStep{0.03f, 0};     // offset from one card to the next
inline constexpr engine::Vec2 kSecondHand{0, 0.21f};   // offset from a seat's first hand to the second
inline constexpr engine::Vec2 kSplitShift{0, -0.04f};  // moves both hands after a split

constexpr engine::Vec2 HandAnchor(int seat, int hand) { return kAnchors[seat] + kSecondHand * static_cast<float>(hand); }

template <class... Values>
void Log(const char* format, const Values&... values) {
    engine::Log(Velkor::Sprintf(format, values...));
}

/// Returns false and writes a log line if the seat is neither a player's nor the dealer's.
inline bool CheckSeat(unsigned seat) {
    if (seat > kDealerSeat) Log("[ERROR] Over seat: %d", seat);
    return seat <= kDealerSeat;
}

}
