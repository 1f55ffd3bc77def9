#pragma once
#include <algorithm>
#include <cstdint>
#include <iterator>

namespace Pv2 {

/// By what a game's rooms are offered: one for each stake, for its limits of bets, or for each server that it has.
enum class GameFamily { Other, Cards, Casino, Mahjong };

/// What the platform says of a game. It stands for the game's number wherever one is wanted.
struct GameRow {
    std::uint16_t id = 0;
    GameFamily family = GameFamily::Other;
    std::int32_t limitMultiple = 0;  // a player needs so many times a room's stake, unless the room has a multiple of its own

    constexpr operator std::uint16_t() const { return id; }
};

/// The games that the app plays itself. `GameClient` has its own numbers of them.
namespace PlatformGame {

// clang-format off
inline constexpr GameRow
    //               id    family               multiple
    Fantan        = {1501, GameFamily::Cards,   40},
    ThirteenCards = {1503, GameFamily::Cards,   20},
    VideoPoker    = {2102, GameFamily::Casino},
    Mahjong       = {2303, GameFamily::Mahjong},
    BigTwo        = {2502, GameFamily::Cards,   50},
    BullBull      = {2503, GameFamily::Cards},
    Blackjack     = {2504, GameFamily::Casino,  1},
    DragonGate    = {2505, GameFamily::Cards};

/// All that have a family: those above, and those of script packages and other apps, whose rooms the lobby lists, too. Any other game is of
/// the family `Other`.
inline constexpr GameRow kAll[] = {
    Fantan, ThirteenCards, VideoPoker, Mahjong, BigTwo, BullBull, Blackjack, DragonGate,
    {2501, GameFamily::Cards},
    {2103, GameFamily::Casino}, {2108, GameFamily::Casino}, {2124, GameFamily::Casino}, {2126, GameFamily::Casino}};
// clang-format on

constexpr GameRow Find(std::uint16_t id) {
    const auto* game = std::ranges::find(kAll, id, &GameRow::id);
    return game == std::end(kAll) ? GameRow{id} : *game;
}

}
}
