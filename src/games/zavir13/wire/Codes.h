#pragma once
#include "games/table/wire/Seating.h"

// The commands of thirteen-card poker. The comments say what each one contains. Commands that are missing here are in
// `Table::ServerCode` and `Table::ClientCode`.
namespace Zavir13 {

enum ServerCode : std::uint8_t {
    PK13_SERVER_GAME_INFO_USER = Table::SERVER_PLAYER_LIST,                        // contains tagAPK13_ALL_PLAYER_INFO
    PK13_SERVER_GAME_UPDATE_USER_ADD = Table::SERVER_PLAYER_ADD,                   // contains tagPK13_SERVER_UPDATE_PLAYER
    PK13_SERVER_GAME_UPDATE_USER_REMOVE = Table::SERVER_PLAYER_REMOVE,             // contains tagPK13_SERVER_UPDATE_PLAYER
    PK13_SERVER_GAME_START = Table::SERVER_GAME_START,                             // contains nothing
    PK13_SERVER_GAME_PLAY_BASE = Table::SERVER_PLAY_BASE,                          // contains tagPK13_SERVER_PLAY_BASE
    PK13_SERVER_GAME_INFO_SINGLE_TABLE = Table::SERVER_SINGLE_TABLE,               // contains tagPK13_SERVER_INFO_SINGLE_TABLE
    PK13_SERVER_GAME_INFO_SINGLE_TABLE_USER = Table::SERVER_SINGLE_TABLE_PLAYERS,  // contains tagPK13_SINGLE_TABLE_PLAYER_INFO
    PK13_SERVER_GAME_ARRIVE = Table::SERVER_ALL_READY,                             // contains nothing
    PK13_SERVER_GAME_REPLACEMENT = Table::SERVER_REPLACEMENT,                      // contains tagPK13_GAME_REPLACEMENT
    PK13_SERVER_GAME_PLAY_START = 45,             // contains tagPK13_ID_WITH_VALUE: the player has received the deal, or is late
    PK13_SERVER_GAME_PLAY_ERROR = 51,             // contains tagPK13_REQUEST
    PK13_SERVER_GAME_PLAY_THROW = 52,             // contains tagPK13_PLAYER_TURN
    PK13_SERVER_GAME_PLAY_WIN = 53,               // contains tagPK13_SERVER_GAME_RESULT
    PK13_SERVER_GAME_FINISH = 54,                 // contains taPK13_GAME_FINISH
    PK13_SERVER_GAME_FINAL_SCORE_SELECTION = 56,  // contains tagPK13_ID_WITH_VALUE
    PK13_SERVER_GAME_CHAT = 60,                   // can contain anything
    PK13_SERVER_GAME_FORCE_BACK = 64,             // contains nothing
    PK13_SERVER_GAME_PLAYER_LEAVE = 65,           // contains tagPK13_PLAYER_LOST_LINK
    PK13_SERVER_GAME_PAUSE = 66,                  // contains tagPK13_PAUSE_REQUEST
    PK13_SERVER_GAME_MATION = 67,                 // contains tagPK13_ID_WITH_VALUE: automatic play is on or off
    PK13_SERVER_GAME_FORCE_FINISH = 69,           // contains taPK13_GAME_FORCE_FINISH
    PK13_SERVER_GAME_AUTO_ASSIGN = 71,            // contains tagPK13_REQUEST
    PK13_SERVER_GAME_CHOICE_THREE_CARDS = 74,     // contains tagPK13_REQUEST
    PK13_SERVER_GAME_THREE_CARDS_DECISION = 75,   // contains tagPK13_ID_WITH_VALUE
    PK13_SERVER_GAME_NEW_THREE_CARDS = 76,        // contains tagPK13_SERVER_ASSIGN_TREE_CARDS
};

enum ClientCode : std::uint8_t {
    PK13_CLIENT_GAME_INFOREQ_SINGLE_TABLE_USER = Table::CLIENT_SINGLE_TABLE_PLAYERS,  // contains the byte 1
    PK13_CLIENT_GAME_QUIT = Table::CLIENT_QUIT,                                       // contains Table::Quit
    PK13_CLIENT_GAME_LEAVE_TABLE = Table::CLIENT_LEAVE_TABLE,                         // contains the byte 0
    PK13_CLIENT_RESULT_OK = Table::CLIENT_RESULT_OK,                                  // contains the byte 0
    PK13_CLIENT_GAME_PLAY_READY = Table::CLIENT_PLAY_READY,                           // contains Table::Ready
    PK13_CLIENT_GAME_PLAY_START = Table::CLIENT_PLAY_START,                           // contains the byte 1
    PK13_CLIENT_GAME_PLAY_THROW = 30,                                                 // contains tagPK13_CLIENT_STAGE_CARD
    PK13_CLIENT_GAME_REQ_FIRST_DATA = Table::CLIENT_FIRST_DATA,                       // contains the byte 0
    PK13_CLIENT_GAME_PAUSE = 39,                                                      // contains the byte 0
    PK13_CLIENT_GAME_SCORE_NOTIFY = 41,                                               // contains Table::ScoreNotify
    PK13_CLIENT_GAME_AUTO_ASSIGN = 42,                                                // contains the byte 1
    PK13_CLIENT_GAME_AUTO_ASSIGN_CANCEL = 43,                                         // contains the byte 0
    PK13_CLIENT_GAME_ASSIGN_THREE_CARDS = 44,                                         // contains tagPK13_CLIENT_ASSIGN_THREE_CARDS
    PK13_CLIENT_GAME_THREE_CARDS_FINISH = 45,                                         // contains the byte 1
};

/// Bits of a table's special settings.
enum SpecialSetting : std::uint8_t {
    SPECIAL_EXCHANGE_THREE = 0x02,         // players may exchange up to three cards
    SPECIAL_DOUBLE_MID_FULL_HOUSE = 0x04,  // a full house in the second pile earns twice the bonus
    SPECIAL_DOOR_CARD = 0x10,              // the table shows the cut card, which can multiply the stake
    SPECIAL_WHOLE_HANDS = 0x20,            // players may declare special hands
};

}
