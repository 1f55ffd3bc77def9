#pragma once
#include <array>

#include "core/records/Fields.h"
#include "games/fpk/wire/Codes.h"

namespace FPK {

/// The settings of a room. They come with the list of rooms.
struct FPK_GAME_CUSTOM_INFO {
    static constexpr std::uint8_t kNeverAutomatic = 4;  // `themeKind` of rooms that the client must not choose by itself

    std::uint8_t themeKind = 0;
    std::uint32_t minMoney = 0;
    std::uint32_t maxMoney = 0;  // 0 means no limit
    std::uint32_t level = 0;     // the client joins the room with the highest level among those that fit the player's money

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_CARD_DATA {
    static constexpr std::uint8_t kAce = 1, kKing = 13, kBigJoker = 13;

    FPK_CARD_KIND kind = FPK_CARD_NONE;
    std::uint8_t point = 0;
    bool hold = false;  // the player keeps the card; the server sets it for cards that are worth keeping

    void Fields(Velkor::FieldVisitor& v);
};

inline constexpr int kHandSize = 5;
using Hand = std::array<FPK_CARD_DATA, kHandSize>;

struct FPK_WIN_INFO {
    FPK_KIND_OF_ODDS kind = FPK_ODDS_NONE;
    std::uint8_t detail = 0;  // the suit of any kind of flush; the rank of four or five of a kind

    void Fields(Velkor::FieldVisitor& v);
};

// Records from the server about the machine

struct FPK_ODDS_TABLE {
    std::array<std::uint32_t, FPK_ODDS_MAX> odds{0, 1, 2, 3, 5, 7, 10, 40, 100, 200, 500, 1};

    void Fields(Velkor::FieldVisitor& v);
};

/// The answer when the client opens, leaves or reserves a machine.
struct FPK_ARCADE_ACK {
    std::uint8_t result = 0;  // 0 means success
    std::uint16_t value = 0;  // the reserved machine's number

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_ERROR {
    std::uint8_t errorType = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_GLOBAL_INFO {
    FPK_ODDS_TABLE odds;
    std::uint32_t betStep = 0;  // also the lowest bet
    std::uint32_t maxBet = 0;
    std::uint32_t jackPot = 0;
    std::uint32_t doubleUpMax = 0;
    std::uint32_t feverMinBet = 0;
    std::uint32_t jackPotMinBet = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_GAME_INFO {
    std::uint32_t money = 0;

    void Fields(Velkor::FieldVisitor& v);
};

// Records from the server about a game

struct FPK_DEAL_ONE_ACK {
    Hand cards;
    FPK_WIN_INFO win;  // the hand that the dealt cards make already; its `detail` is a second kind of hand to highlight in the pay table

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_DEAL_TWO_ACK {
    Hand cards;
    FPK_WIN_INFO win;
    std::uint32_t winAmount = 0;
    bool flushFever = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_TAKE_ACK {
    std::uint32_t value = 0;  // the app doesn't use it

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_DOUBLE_UP_HISTORY {
    std::uint32_t pool = 0;
    Hand history;  // the last cards that were drawn

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_DOUBLE_UP_RESULT {
    DoubleUp result = DoubleUp::Lost;
    FPK_CARD_DATA card;
    std::uint32_t pool = 0;

    void Fields(Velkor::FieldVisitor& v);
};

// Records from the server about a free game

struct FPK_FEVER_GAME_ACK {
    std::uint8_t freeGames = 0;  // number of free games that are left
    Hand cards;
    FPK_WIN_INFO win;
    std::array<std::uint8_t, 4> suitLights{};  // spade, heart, diamond, club

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_FEVER_DEAL_TWO_ACK {
    Hand cards;
    FPK_WIN_INFO win;
    std::uint32_t winAmount = 0;
    std::array<std::uint8_t, kHandSize> bonusCards{};
    std::uint32_t bonusAmount = 0;
    bool nextFreeGame = false;
    bool feverAgain = false;

    void Fields(Velkor::FieldVisitor& v);
};

// Records to the server

struct FPK_DEAL_ONE_REQ {
    std::uint32_t bet = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_DEAL_TWO_REQ {
    Hand cards;

    void Fields(Velkor::FieldVisitor& v);
};
using FPK_FEVER_DEAL_TWO_REQ = FPK_DEAL_TWO_REQ;

struct FPK_DOUBLE_UP_CHOICE {
    FPK_DU_CHOICE_TYPE choice = FPK_DU_BIG;

    void Fields(Velkor::FieldVisitor& v);
};

struct FPK_RESERVE_ARCADE_REQ {
    std::string text;  // always empty

    void Fields(Velkor::FieldVisitor& v);
};

}
