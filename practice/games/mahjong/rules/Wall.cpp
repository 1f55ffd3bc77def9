/*
 * Deals each hand from the head of the wall with replacements from its tail, and swaps single
 * tiles far behind the head.
 */
#include "practice/games/mahjong/rules/Wall.h"

namespace practice::mahjong {

Tiles Wall::Deal(Hand& hand) {
    Tiles kept;
    // From the seventeenth draw on, tiles come from the tail, until sixteen aren't flowers.
    for (int i = 0; std::ssize(kept) < kHandSize; ++i) {
        const Tile tile = Draw(i >= kHandSize);
        (tile.IsFlower() ? hand.flowers : kept).push_back(tile);
    }
    for (const Tile tile : kept) ++hand.concealed[tile.Index()];
    return Tiles(kept.end() - std::ssize(hand.flowers), kept.end());
}

Tile Wall::Exchange(const Tiles& given, int turns, int nth) {
    const auto fits = [&](Tile tile) { return !tile.IsFlower() && std::ranges::count(given, tile) == 0; };
    int place = ExchangePlace(turns, nth);
    // From places 100 to 123 the search jumps to 76 to 99, then goes down one by one.
    constexpr int kStride = 4 * 6;  // skips the exchange places of all players, which may hold tiles that others have given away
    while (!fits(m_tiles[place])) place = place >= ExchangePlace(0, 0) ? place - kStride : place - 1;
    return std::exchange(m_tiles[place], given[nth]);
}

}
