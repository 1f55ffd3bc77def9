#pragma once
#include <span>

#include "practice/games/mahjong/rules/Hand.h"

namespace practice::mahjong {

/// The 144 tiles of one round, in the order in which they are dealt: sixteen for each player, beginning with the dealer, and then the
/// draws. Tiles that replace a flower, or follow a kong, come from the tail.
class Wall {
public:
    static constexpr int kSize = 144, kHandSize = 16, kNeverDrawn = 16;

    Wall() = default;
    explicit Wall(Tiles tiles) : m_tiles(std::move(tiles)), m_tail(m_tiles.size()) {}

    /// Deals a hand to the next player, and replaces its flowers. Returns the last tiles of the hand, one for each flower: clients show
    /// them as the replacements.
    Tiles Deal(Hand& hand);
    /// Exchanges the tile `given[nth]` of a player for one from far behind in the wall. The new tile is neither a flower nor equal to a
    /// tile in `given`. `turns` says how many turns the player comes after the dealer.
    Tile Exchange(const Tiles& given, int turns, int nth);
    static constexpr int ExchangePlace(int turns, int nth) { return 100 + 6 * turns + nth; }

    Tile Draw(bool fromTail) { return m_tiles.at(fromTail ? --m_tail : m_head++); }
    int Left() const { return static_cast<int>(m_tail - m_head) - kNeverDrawn; }
    std::span<const Tile> Rest() const { return std::span(m_tiles).subspan(m_head, m_tail - m_head); }

private:
    Tiles m_tiles;
    std::size_t m_head = 0, m_tail = 0;
};

}
