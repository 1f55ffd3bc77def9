#pragma once
#include <array>
#include <cstdint>

#include "games/mahjong/data/PlayerRecord.h"

namespace LumoMJ {

enum MJKIND { MJKIND_16, MJKIND_13 };

/// The sizes of a kind of game.
struct TypeMJ {
    std::uint8_t handSize;
    std::uint8_t suitRows;
    std::uint8_t firstSlot;   // of a dealt hand
    std::uint8_t extraCount;  // nobody here asks for it
    std::uint8_t TotalMJ;     // tiles in the wall
    std::uint8_t LineTotal;   // of them on each side
};
inline constexpr TypeMJ typeMJ[] = {{16, 5, 0, 3, 144, 36}, {13, 5, 3, 2, 108, 26}};

/// One suit of a set of tiles.
struct SuitStock {
    std::uint8_t ranks;
    std::uint8_t copies;
    std::array<std::uint8_t, 9> left;  // by rank
};
using TileStock = std::array<SuitStock, 5>;
inline constexpr TileStock kFullStock = {{
    {9, 4, {4, 4, 4, 4, 4, 4, 4, 4, 4}},
    {9, 4, {4, 4, 4, 4, 4, 4, 4, 4, 4}},
    {9, 4, {4, 4, 4, 4, 4, 4, 4, 4, 4}},
    {7, 4, {4, 4, 4, 4, 4, 4, 4}},
    {8, 1, {1, 1, 1, 1, 1, 1, 1, 1}},
}};

/// The running hand. Seats are indexes of player records.
struct PLAYDATA {
    // The table.
    MJKIND kind = MJKIND_16;
    std::uint32_t base = 0;
    std::uint32_t taiValue = 0;
    int minimumTai = 0;  // to win; 0 or less: none
    int rounds = 0;      // 0: a quarter round
    int turnSeconds = 0;
    std::array<std::uint8_t, 3> roundBytes{};  // nobody here asks for them

    // The deal.
    std::uint8_t roundWind = 0;
    std::uint8_t handWind = 0;
    std::uint8_t dealerSeat = 0;    // 莊家
    std::uint8_t cycleCounter = 0;  // his streak
    std::array<std::uint8_t, 3> dice{};
    int diceMultiplier = 0;  // not 0 after three equal dice
    std::array<Tile, 16> dealt;
    std::array<Tile, 8> replacements;  // of the flowers among the dealt tiles
    std::array<std::array<Tile, 8>, kSeats> flowers;

    // The wall.
    int iHeadGet = 0;
    int iTailGet = 0;
    int cntGet = 0;  // tiles left to draw
    bool tailDrawn = false;
    bool kongBloom = false;  // the next draw comes from the tail
    int drawCount = 0;

    // The turn.
    bool playing = false;
    bool autoPlay = false;
    int currentSeat = 0;
    int drawingSeat = 0;
    Tile currentTile;      // the last discard, which may not show yet; after a claim, a tile of that hand
    bool ownKong = false;  // the own player has just made one
    bool seaDone = true;   // the last discard has reached its sea
    bool claimOffered = false;
    bool claimMade = false;

    // The end.
    int winnerMarker = 0;  // his seat + 1; -1: nobody
    bool handEnded = false;
    bool finalResult = false;  // it follows this hand
    int endKind = 0;           // Mj::EndKind
    int experience = 0;
    std::int8_t ownerNotice = 0;
    bool seatDrawPending = false;
    bool stopped = false;  // the table takes no commands and runs no frames
};

}
