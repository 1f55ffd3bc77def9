#pragma once
#include <bitset>
#include <vector>

#include "games/fantan/wire/Codes.h"
#include "games/fantan/wire/PlayRecords.h"

namespace practice::fantan {

using namespace Fantan;
using Table::kSeats;
using Hands = std::array<Hand, kSeats>;

/// The open cards on the table, with a row for each suit.
class Board {
public:
    explicit Board(bool closesRows) : m_closesRows(closesRows) {}

    bool Fits(Card card) const;
    bool IsFinished(int suit) const;
    void Lay(Card card) { m_rows[SuitOf(card)].set(RankOf(card)); }

private:
    bool m_closesRows;
    std::array<std::bitset<kRanks>, kSuits> m_rows;
};

enum class Refusal : std::int8_t { None, OutOfTurn, NotHeld, DoesNotFit, MustPlay };

/// One round, from the first seven to the points. Chairs take turns in the order of their numbers.
class Round {
public:
    Round(const Hands& hands, int doorSuit, std::uint8_t rules);
    static bool IsFairDeal(const Hands& hands);  // true if nobody holds all four sevens, aces or kings

    int Turn() const { return (m_first + m_played) % kSeats; }
    bool IsOver() const { return m_played == kDeckSize; }
    const Board& GetBoard() const { return m_board; }
    const std::vector<Card>& Held(int chair) const { return m_seats[chair].held; }
    const std::vector<Card>& Covered(int chair) const { return m_seats[chair].covered; }

    // The moves of the chair whose turn it is. To cover a card, add the bit `kCovered` to it.
    std::vector<Card> Playable() const;
    Refusal Check(Card card) const;
    std::uint8_t Play(Card card);  // the card must pass `Check`; returns the feats of this move

    // The results of the finished round
    Points PointsOf(int chair) const;
    // All cards that the chair has played, sorted by rank, and then those that it has covered, marked with `kCovered`.
    Slots CardsOf(int chair) const;
    // The chairs, beginning with the winner. Of chairs with equal points, the one with fewer covered cards comes first, or else the one
    // that played earlier.
    std::array<int, kSeats> Ranking() const;

private:
    struct Place {
        std::vector<Card> held, laid, covered;
        int rows = 0;  // rows that this player has finished
    };

    static std::uint8_t LastFeat(const Place& place);

    const std::uint8_t m_rules;
    const Card m_opener;
    Board m_board;
    std::array<Place, kSeats> m_seats;
    int m_first = 0, m_played = 0;
};

}
