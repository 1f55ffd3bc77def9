/*
 * Defines the byte-sized codes that the game and its server exchange, and the ranks the views work
 * with. Each direction has its own numbering, so 9 asks for the global info one way and reports an
 * error the other.
 */
#pragma once
#include <cstdint>
#include <string>

namespace FPK {

enum FPKCommandType_UserToGame : std::uint8_t {
    U2G_AUTO_OPEN = 4,
    U2G_LEFT = 5,
    U2G_RESERVE_ARCADE = 6,
    U2G_GLOBAL_INFO = 9,
    U2G_GAME_INFO = 10,
    U2G_BET = 11,
    U2G_HOLD = 12,
    U2G_FLUSH_FEVER = 13,
    U2G_FLUSH_FEVER_HOLD = 14,
    U2G_DOUBLE_UP = 15,
    U2G_DOUBLE_UP_CHOICE = 16,
    U2G_TAKE_MONEY = 18,
};

enum FPKCommandType_GameToUser : std::uint8_t {
    G2U_OPEN_ACK = 2,
    G2U_LEFT_ACK = 3,
    G2U_RESERVE_ACK = 4,
    G2U_JACKPOT = 7,
    G2U_JACKPOT_RENEWED = 8,
    G2U_ERROR = 9,
    G2U_GLOBAL_INFO = 10,
    G2U_GAME_INFO = 11,
    G2U_DEAL_ONE = 12,
    G2U_DEAL_TWO = 13,
    G2U_FEVER_GAME = 14,
    G2U_FEVER_DEAL_TWO = 15,
    G2U_DOUBLE_UP_HISTORY = 16,
    G2U_DOUBLE_UP_RESULT = 17,
    G2U_TAKE_ACK = 19,
};

// The order matters: the pay table and the voices use these values as indexes, and `WinEffect`
// compares them to choose an effect. A new hand has to be added to all of them.
enum FPK_KIND_OF_ODDS : std::uint8_t {
    FPK_ODDS_NONE,
    FPK_ODDS_BIG_PAIR,  // sevens or higher
    FPK_ODDS_TWO_PAIRS,
    FPK_ODDS_THREE_OF_A_KIND,
    FPK_ODDS_STRAIGHT,
    FPK_ODDS_FLUSH,
    FPK_ODDS_FULL_HOUSE,
    FPK_ODDS_FOUR_OF_A_KIND,
    FPK_ODDS_STRAIGHT_FLUSH,
    FPK_ODDS_FIVE_OF_A_KIND,
    FPK_ODDS_ROYAL_FLUSH,
    FPK_ODDS_FIVE_JOKERS,
    FPK_ODDS_MAX,
};

std::string Translate(FPK_KIND_OF_ODDS kind);

enum FPK_CARD_KIND : std::uint8_t { FPK_CARD_NONE, FPK_CARD_SPADE, FPK_CARD_HEART, FPK_CARD_DIAMOND, FPK_CARD_CLUB, FPK_CARD_JOKER };

enum FPK_DU_CHOICE_TYPE : std::uint8_t {
    FPK_DU_BIG,
    FPK_DU_SMALL,
    FPK_DU_RED,
    FPK_DU_BLACK,
    FPK_DU_SPADE,
    FPK_DU_HEART,
    FPK_DU_DIAMOND,
    FPK_DU_CLUB,
    FPK_DU_NONE,
};

// `WinInfo` accepts results up to `Stopped`, so that value has to stay the last.
enum class DoubleUp : std::uint8_t { Lost, Won, Stopped };  // `Stopped`: won, but the win has reached the limit for doubling

}
