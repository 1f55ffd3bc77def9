#pragma once
#include <array>
#include <cstdint>

#include "games/mahjong/data/PlayerRecord.h"

namespace LumoMJ {

enum MJKIND { MJKIND_16, MJKIND_13 };

/// The sizes of hands and of the wall in a kind of game.
struct TypeMJ {
    std::uint8_t handSize;
    std::uint8_t suitRows;
    std::uint8_t firstSlot;   // first slot of `Hand` that the deal fills
    std::uint8_t extraCount;  // never read
    std::uint8_t TotalMJ;     // tiles in the wall
    std::uint8_t LineTotal;   // tiles on each side of the wall; in the thirteen-tile game, on each of the two shorter sides
};
inline constexpr TypeMJ typeMJ[] = {{16, 5, 0, 3, 144, 36}, {13, 5, 3, 2, 108, 26}};

/// One suit of a set of tiles.
struct SuitStock {
    std::uint8_t ranks;
    std::uint8_t copies;
    std::array<std::uint8_t, 9> left;  // remaining copies by rank
};
using TileStock = std::array<SuitStock, 5>;
inline constexpr TileStock kFullStock = {{
    {9, 4, {4, 4, 4, 4, 4, 4, 4, 4, 4}},
    {9, 4, {4, 4, 4, 4, 4, 4, 4, 4, 4}},
    {9, 4, {4, 4, 4, 4, 4, 4, 4, 4, 4}},
    {7, 4, {4, 4, 4, 4, 4, 4, 4}},
    {8, 1, {1, 1, 1, 1, 1, 1, 1, 1}},
}};

/// The table's rules and the state of the current round. Seats are server seats.
struct PLAYDATA {
    // The table
    MJKIND kind = MJKIND_16;
    std::uint32_t base = 0;
    std::uint32_t taiValue = 0;  // coins for each tai
    int minimumTai = 0;          // least tai for a win; 0 or less: no minimum
    int rounds = 0;              // wind rounds; 0 means a single deal (1/4圈)
    int turnSeconds = 0;
    std::array<std::uint8_t, 3> roundBytes{};  // never read

    // The deal
    std::uint8_t roundWind = 0;  // 0 east, 1 south, 2 west, 3 north
    std::uint8_t handWind = 0;   // how often the dealer has changed in this wind round; also shown as a wind
    std::uint8_t dealerSeat = 0;
    std::uint8_t cycleCounter = 0;  // the dealer's streak: 0 in their first round, then 1 and so on
    std::array<std::uint8_t, 3> dice{};
    int diceMultiplier = 0;  // multiplier of the win if all three dice are equal, else 0
    std::array<Tile, 16> dealt;
    std::array<Tile, 8> replacements;  // tiles that replace the flowers in `dealt`
    std::array<std::array<Tile, 8>, kSeats> flowers;

    // The wall
    int iHeadGet = 0;  // position of the next tile at the wall's head
    int iTailGet = 0;  // position of the tile last taken from the wall's tail
    int cntGet = 0;    // tiles left to draw
    bool tailDrawn = false;
    bool kongBloom = false;  // true if draws before the next discard come from the tail, as after a kong
    int drawCount = 0;

    // The turn
    bool playing = false;
    bool autoPlay = false;
    int currentSeat = 0;
    int drawingSeat = 0;
    Tile currentTile;      // the last discard; after a chow or pung, the highest tile in the hand of the player who claimed it
    bool ownKong = false;  // true if the local player has made a kong since the last discard
    bool seaDone = true;   // false while steps must wait for a discard that is flying to its place among the discards
    bool claimOffered = false;
    bool claimMade = false;

    // The end of a round or of the game
    int winnerMarker = 0;  // the winner's seat + 1; -1 if nobody has won; 0 until the table's first deal
    bool handEnded = false;
    bool finalResult = false;  // true once the server has sent the game's final result
    int endKind = 0;           // Mj::EndKind
    int experience = 0;
    // What the server has said about the owner of a friends' table: 0 they have left, 1 they play again, -1 nothing yet. Every game starts
    // with -1.
    std::int8_t ownerNotice = 0;
    bool seatDrawPending = false;
    bool stopped = false;  // true if the table has stopped: it ignores all commands
};

}
