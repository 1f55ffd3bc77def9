#pragma once
#include "games/table/wire/Seating.h"

// Command codes below 40 that are missing here are in `Table::ServerCode` and `Table::ClientCode`.
namespace Fantan {

/// Commands from the server. The comments name the record that each one contains.
enum ServerCode : std::uint8_t {
    FT_SERVER_GAME_TABLE_LEAVE = Table::SERVER_TABLE_LEAVE,                      // contains tagFT_SERVER_TABLE
    FT_SERVER_GAME_START = Table::SERVER_GAME_START,                             // contains nothing
    FT_SERVER_GAME_PLAY_BASE = Table::SERVER_PLAY_BASE,                          // contains tagFT_SERVER_PLAY_BASE
    FT_SERVER_GAME_INFO_SINGLE_TABLE = Table::SERVER_SINGLE_TABLE,               // contains tagFT_SERVER_INFO_SINGLE_TABLE
    FT_SERVER_GAME_INFO_SINGLE_TABLE_USER = Table::SERVER_SINGLE_TABLE_PLAYERS,  // contains tagFT_SINGLE_TABLE_PLAYER_INFO
    FT_SERVER_GAME_ARRIVE = Table::SERVER_ALL_READY,                             // contains nothing
    FT_SERVER_GAME_REPLACEMENT = Table::SERVER_REPLACEMENT,                      // contains tagFT_GAME_REPLACEMENT
    FT_SERVER_GAME_PLAY_START = 44,             // contains tagFT_ID_WITH_VALUE: the wait for a player is over
    FT_SERVER_GAME_PLAY_THROW = 46,             // contains tagFT_SERVER_THROW_CARDS
    FT_SERVER_GAME_PLAY_ERROR = 50,             // contains tagFT_REQUEST
    FT_SERVER_GAME_PLAY_WIN = 51,               // contains tagFT_SERVER_GAME_RESULT
    FT_SERVER_GAME_FINISH = 52,                 // contains taFT_GAME_FINISH
    FT_SERVER_GAME_FINAL_SCORE_SELECTION = 54,  // contains tagFT_ID_WITH_VALUE
    FT_SERVER_GAME_CHAT = 58,                   // not read by the app
    FT_SERVER_GAME_FORCE_BACK = 62,             // contains tagFT_REQUEST: the local player is no longer at a table
    FT_SERVER_GAME_PLAYER_LEAVE = 63,           // contains tagFT_PLAYER_LOST_LINK
    FT_SERVER_GAME_PAUSE = 64,                  // contains tagFT_REQUEST: more time for the current turn
    FT_SERVER_GAME_MATION = 66,                 // contains tagFT_ID_WITH_VALUE: automatic play
    FT_SERVER_GAME_FORCE_FINISH = 68,           // contains taFT_GAME_FORCE_FINISH
    FT_SERVER_GAME_AUTO_ASSIGN = 70,            // contains tagFT_REQUEST
    FT_SERVER_GAME_NEW_THREE_CARDS = 75,        // not read by the app
};

/// Commands to the server, and what they contain.
enum ClientCode : std::uint8_t {
    FT_CLIENT_GAME_INFOREQ_SINGLE_TABLE_USER = Table::CLIENT_SINGLE_TABLE_PLAYERS,  // contains the byte 1
    FT_CLIENT_GAME_QUIT = Table::CLIENT_QUIT,                                       // contains Table::Quit
    FT_CLIENT_GAME_LEAVE_TABLE = Table::CLIENT_LEAVE_TABLE,                         // contains the byte 0; leaves the table after a game
    FT_CLIENT_RESULT_OK = Table::CLIENT_RESULT_OK,                                  // contains the byte 0
    FT_CLIENT_GAME_PLAY_READY = Table::CLIENT_PLAY_READY,                           // contains Table::Ready
    FT_CLIENT_GAME_PLAY_START = Table::CLIENT_PLAY_START,                           // contains the byte 1
    FT_CLIENT_GAME_PLAY_THROW = 30,                                                 // contains tagFT_CARD
    FT_CLIENT_GAME_REQ_FIRST_DATA = Table::CLIENT_FIRST_DATA,                       // contains the byte 0
    FT_CLIENT_GAME_PAUSE = 39,                                                      // contains the byte 0; asks for more time
    FT_CLIENT_GAME_MATION = 41,              // contains tagFT_ID_WITH_VALUE: automatic play; the id is 0
    FT_CLIENT_GAME_SCORE_NOTIFY = 42,        // contains Table::ScoreNotify
    FT_CLIENT_GAME_AUTO_ASSIGN = 43,         // contains the byte 1
    FT_CLIENT_GAME_AUTO_ASSIGN_CANCEL = 44,  // contains the byte 0
};

/// Bits of a table's special settings.
enum Rule : std::uint8_t {
    RULE_DEVIL_CARDS = 0x01,
    RULE_NO_EXTENSION = 0x04,  // players can't ask for more time
    RULE_ROW_BONUS = 0x08,     // finished rows earn points; see `Points::devilPoints`
    RULE_CLEAR_BONUS = 0x10,   // players who haven't covered a card earn points
    RULE_BIG_HEAD = 0x20,      // the table shows the stake for 40 points, not for one
    RULE_CLOSED_ROWS = 0x40,   // a row is finished when it reaches the ace or the king
};

constexpr int kExtensionSeconds = 8;
constexpr int kLeavingCost = 600;  // penalty for leaving a game, as a multiple of the base stake

}
