#pragma once
#include <sstream>

#include "games/mahjong/data/PlayerRecord.h"
#include "practice/games/mahjong/Layout.h"

namespace test {

using practice::mahjong::ReadTiles;

inline Mj::Tile TileOf(std::string_view word) { return ReadTiles(word).at(0); }

template <class Tiles>
std::string TilesText(const Tiles& tiles) {
    std::string text;
    for (const Mj::Tile tile : tiles) text += tile.Text();
    return text;
}

/// Reads a player's tiles from a text in the practice platform's notation. The text may also have "+5m" for the drawn tile, "(123m)" for an
/// open meld and "[7777z]" for a concealed kong.
inline LumoMJ::tagPLAYER_ori RecordOf(const std::string& text) {
    using Mj::Meld;
    LumoMJ::tagPLAYER_ori player;
    Mj::Tile drawn;
    std::size_t held = 0;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        if (word.front() == '+') {
            drawn = TileOf(word.substr(1));
        } else if (word.front() == '(' || word.front() == '[') {
            const auto tiles = ReadTiles(word.substr(1, word.size() - 2));
            const Meld::Kind open = tiles[0] != tiles[1] ? Meld::Chow : tiles.size() == 3 ? Meld::Pon : Meld::ExposedKong;
            PlayerSaveEatPonGun(player, word.front() == '[' ? Meld::ConcealedKong : open, tiles[0], 0);
        } else {
            for (const Mj::Tile tile : ReadTiles(word)) {
                if (tile.IsFlower())
                    LumoMJ::PlayerAddFlowerMJ(player.flowers, tile);
                else
                    player.hand.at(held++) = tile;
            }
        }
    }
    LumoMJ::PlayerResortMJ(player.hand);
    player.hand[LumoMJ::kDrawnSlot] = drawn;
    player.lastPon = {};
    return player;
}

}
