#pragma once
#include <algorithm>
#include <cstdint>
#include <iterator>

namespace Pv2 {

/// How the lobby lists a game's rooms. A room of a card game has entries for its stakes, and a mahjong room for its game servers. A
/// room of a casino game has one entry, with the limits of the bets.
enum class GameFamily { Other, Cards, Casino, Mahjong };

/// A game of the platform. It converts to the game's number.
struct GameRow {
    std::uint16_t id = 0;
    GameFamily family = GameFamily::Other;
    // The default for the least money in a room, as a multiple of its stake. Some rooms have a multiple of their own.
    std::int32_t limitMultiple = 0;

    constexpr operator std::uint16_t() const { return id; }
};

/// The games that are native code, not scripts. The app also has its own numbers for them: see `GameClientId`.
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

/// All games that have a family: the native ones, and some others whose rooms the lobby can list, too. Any other game belongs to the
/// family `Other`.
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
