#pragma once
#include <bitset>
#include <vector>

#include "games/fantan/wire/Codes.h"
#include "games/fantan/wire/PlayRecords.h"

namespace practice::fantan {

using namespace Fantan;
using Table::kSeats;
using Hands = std::array<Hand, kSeats>;

/// The cards that lie open.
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

/// One hand of the game, from the first seven to the points. Chairs play in the order of their numbers.
class Round {
public:
    Round(const Hands& hands, int doorSuit, std::uint8_t rules);
    static bool IsFairDeal(const Hands& hands);  // nobody holds four sevens, aces or kings

    int Turn() const { return (m_first + m_played) % kSeats; }
    bool IsOver() const { return m_played == kDeckSize; }
    const Board& GetBoard() const { return m_board; }
    const std::vector<Card>& Held(int chair) const { return m_seats[chair].held; }
    const std::vector<Card>& Covered(int chair) const { return m_seats[chair].covered; }

    // For the chair whose turn it is. A card with the covered bit is covered.
    std::vector<Card> Playable() const;
    Refusal Check(Card card) const;
    std::uint8_t Play(Card card);  // one that passes the check; gives its feats

    // When it is over
    Points PointsOf(int chair) const;
    Slots CardsOf(int chair) const;           // as they were dealt, by rank, the covered ones last and marked
    std::array<int, kSeats> Ranking() const;  // the chairs, the winner first. Between equals: fewer covers, then who played earlier

private:
    struct Place {
        std::vector<Card> held, laid, covered;
        int rows = 0;  // that he has finished
    };

    static std::uint8_t LastFeat(const Place& place);

    const std::uint8_t m_rules;
    const Card m_opener;
    Board m_board;
    std::array<Place, kSeats> m_seats;
    int m_first = 0, m_played = 0;
};

}
