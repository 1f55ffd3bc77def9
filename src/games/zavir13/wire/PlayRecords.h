#pragma once
#include "games/table/wire/Records.h"
#include "games/zavir13/wire/Cards.h"

namespace Zavir13 {

using tagPK13_GAME_REPLACEMENT = Table::Replacement;
using tagPK13_ID_WITH_VALUE = Table::IdWithValue;
using tagPK13_PLAYER_LOST_LINK = Table::PlayerLostLink;
using taPK13_GAME_FINISH = Table::GameFinish;
using taPK13_GAME_FORCE_FINISH = Table::GameForceFinish;

/// A round's deal, as one player receives it.
struct tagPK13_SERVER_PLAY_BASE {
    std::uint8_t multiplier = 1;  // how many times the stake counts: 1, 2, 4 or 8
    tagPK13_CARD cutCard = 0;     // `kDeckSize` or more means that there is none
    std::array<tagPK13_CARD, kHandSize> cards{};

    void Fields(Velkor::FieldVisitor& v);
};

/// A player has sent their arrangement, or the server has chosen one for them.
struct tagPK13_PLAYER_TURN {
    Table::PlayerId id = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct tagPK13_PAUSE_REQUEST {
    Table::PlayerId id = 0;
    std::uint8_t seconds = 0;

    void Fields(Velkor::FieldVisitor& v);
};

constexpr int kMostExchanged = 3;

struct tagPK13_CLIENT_ASSIGN_THREE_CARDS {
    std::uint32_t count = 0;
    std::array<tagPK13_CARD, kMostExchanged> cards{};

    void Fields(Velkor::FieldVisitor& v);
};

/// The result of the exchange. Only the first `count` entries of each array are valid.
struct tagPK13_SERVER_ASSIGN_TREE_CARDS {
    std::uint32_t count = 0;
    std::array<tagPK13_CARD, kMostExchanged> received{};
    std::array<tagPK13_CARD, kMostExchanged> given{};

    void Fields(Velkor::FieldVisitor& v);
};

/// One player's part of a round's result.
struct tagPK13_PLAYER_RESULT {
    Table::PlayerId id = 0;
    std::array<std::int16_t, kPiles + 1> scores{};  // points for each of the three piles, and all other points
    std::int32_t settlement = 0;                    // money won or lost in this round
    std::int32_t cumulative = 0;                    // money won or lost in the game so far
    std::int32_t roundsWon = 0;
    std::int32_t money = 0;
    std::array<Table::PlayerId, Table::kSeats - 1> targets{};  // opponents whom the player's guns hit; 0 means none. Not set for a home run
    std::uint8_t specialOrder = 0;                             // the stronger the special hand, the higher; 0 if there is none
    bool isDoubleMonster = false;
    bool isHomeRun = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct tagPK13_SERVER_GAME_RESULT {
    Table::SeatIds ids{};  // the players in the order of `hands` and `ranks`
    std::array<tagPK13_CLIENT_STAGE_CARD, Table::kSeats> hands{};
    std::array<std::array<std::uint8_t, kPiles>, Table::kSeats> ranks{};  // rank of each player's piles; 0 is the weakest
    std::array<tagPK13_PLAYER_RESULT, Table::kSeats> players{};
    Table::PlayerId bestId = 0;  // winner of the round

    void Fields(Velkor::FieldVisitor& v);
};

}
