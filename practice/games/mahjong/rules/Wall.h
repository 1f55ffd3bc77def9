#pragma once
#include <span>

#include "practice/games/mahjong/rules/Hand.h"

namespace practice::mahjong {

/// The 144 tiles of one hand, in the order of dealing: sixteen for each player from the banker on, then the draws. Replacements come
/// from its tail.
class Wall {
public:
    static constexpr int kSize = 144, kHandSize = 16, kNeverDrawn = 16;

    Wall() = default;
    explicit Wall(Tiles tiles) : m_tiles(std::move(tiles)), m_tail(m_tiles.size()) {}

    /// Fills the next player's hand and replaces its flowers. Gives the replacements that are no flowers, one for each flower laid out.
    Tiles Deal(Hand& hand);
    /// Swaps the `nth` of a player's tiles for one far down the wall that is no flower, and none like those he gives. He is so many
    /// `turns` behind the banker.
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
