#pragma once
#include <cstdint>

namespace Ruv2 {

/// The possible stakes. A room offers the stake with the index i if bit i of its `matchScore` is set.
constexpr std::uint16_t kScores[] = {0, 1, 2, 3, 5, 10, 20, 30, 50, 100, 200, 300, 500, 1000, 2000, 3000, 600, 700, 60, 70, 80, 800};

enum RequestCode : std::uint8_t {
    U2G_CANCEL_ALLOCATE = 4,
    U2G_ROOM_DEFAULT_SETTING = 9,
    U2G_OPEN_ROOM_AUTO = 19,
    U2G_ROOM_INFO = 48,
    U2G_REPLACEMENT_INFO = 50,
    U2G_ROUND_OPEN_INFO = 51,
    U2G_PLAYING = 53,
    U2G_CHANGE_THREE = 54,
    U2G_CHANGE_FINISH = 57,
    U2G_DISCARD = 58,
    U2G_PASS = 59,
    U2G_NEXT_ROUND = 62,
    U2G_CONTINUE_GAME = 63,
    U2G_QUIT_GAME = 65,
    U2G_PAUSE = 67,
    U2G_CANCEL_PAUSE = 68,
    U2G_AGENT = 69,
    U2G_MOBILE_AGENT = 72,
    U2G_USER_INFO = 73,
};

enum ServerCode : std::uint8_t {
    G2U_REPLY_USER_LIST = 1,
    G2U_REPLY_ROOM_LIST = 2,
    G2U_PERMIT_OPEN_ROOM_AUTO = 3,
    G2U_PERMIT_CANCEL_ALLOCATE = 4,
    G2U_PERMIT_OPEN_ROOM_MANUAL = 5,
    G2U_REPLY_USER_CAREER_STATS = 8,
    G2U_ROOM_DEFAULT_SETTING = 9,
    G2U_PENDING_NUMBER = 21,
    G2U_GAME_START = 47,
    G2U_ROOM_INFO = 48,
    G2U_REPLACEMENT_INFO = 50,
    G2U_ROUND_OPEN_INFO = 51,
    G2U_CANCEL_HOUR_GLASS = 52,
    G2U_CHANGE_START = 53,
    G2U_PLAY_PERMIT_CHANGE_THREE_ERROR = 54,
    G2U_CHANGE_NOTICE = 55,
    G2U_CHANGE_RESULT = 56,
    G2U_CHANGE_FINISH = 57,
    G2U_DISCARD = 58,
    G2U_PASS = 59,
    G2U_ACTION_ERROR = 60,
    G2U_ROUND_RESULT = 61,
    G2U_GAME_RESULT = 62,
    G2U_LEAVE_ROOM = 65,
    G2U_PLAYER_LOST_LINK = 66,
    G2U_PAUSE = 67,
    G2U_AGENT = 69,
    G2U_USER_INFO = 72,
};

/// Bits of `ruleFlags`. The lowest 3 is the 3 of clubs or, with `RULE_DIAMONDS_LOWEST`, the 3 of diamonds.
enum Rule : std::uint32_t {
    RULE_FREE_FIRST_LEAD = 0x01,     // the first player may lead without the lowest 3
    RULE_THREE_OF_A_KIND = 0x02,     // a three of a kind may be played
    RULE_FLUSH = 0x04,               // no effect in the app
    RULE_DIAMONDS_LOWEST = 0x10,     // diamonds rank below clubs, and there are no bombs
    RULE_GUARD_LAST_CARD = 0x40,     // automatic play can play for a player whose time is up, if the next player has one card left
    RULE_LAST_THREE_DOUBLES = 0x80,  // a player who wins with the lowest 3 gets a signet
    RULE_WINNER_LEADS = 0x400,       // after the first round, the last winner leads, with any combination
};

constexpr std::uint32_t kOptionWinLimit = 0x20;  // bit of `optionFlags`: the room limits how much a player can win
constexpr int kWinLimitMultiple = 3;             // the limit, as a multiple of the money with which the player sat down

enum RoomAllocatePermission : std::uint8_t { ALLOCATE_OK = 0, ALLOCATE_NO_EMPTY_ROOM = 1, ALLOCATE_FAILED = 2, ALLOCATE_NO_MONEY = 34 };

enum LeaveRoomReason : std::uint8_t {
    LEAVE_NONE = 0,
    LEAVE_IN_PLAY = 1,
    LEAVE_IN_ROUND_RESULT = 3,
    LEAVE_GAME_OVER = 6,
    LEAVE_UNKNOWN_FIRST = 8,
    LEAVE_UNKNOWN_LAST = 11,
    LEAVE_CHANGE_CARD_TIMEOUT = 12,
    LEAVE_REPLACEMENT_TIMEOUT = 13,
    LEAVE_GAME_START_TIMEOUT = 14,
    LEAVE_ROUND_RESULT_TIMEOUT = 15,
    LEAVE_FINAL_RESULT_TIMEOUT = 16,
};

/// Hints for the player. The server also uses them as reasons when it refuses a play. Their names are the keys of the texts.
enum PLAY_RUV2_HINT : std::uint8_t {
    TOUCH_AVATAR_FOR_MORE_HINT = 0,
    WRONG_DISCARD_PLAYER,
    WRONG_HAND_TYPE,
    WRONG_DISCARD,
    DONT_PASS_FOR_LAST_CARD,
    DISCARD_THE_BIGGEST,
    NO_THREE_OF_A_KIND,
    NO_FLUSH,
    NO_DRAGON,
    NO_BIGGER_CARD,
    MUST_DISCARD_CLUB_THREE,
    NO_FIVE_CARD_TYPE,
    MUST_DISCARD_DIAMOND_THREE,
    AUTOPLAY_FOR_TWICE_TIMEUP,
    AUTOPLAY_FOR_LAST,
    AUTOPLAY_FOR_FIRST_TIMEUP,
    DONT_HAVE_DISCARD_CLUB_THREE = 30,
    DONT_HAVE_DISCARD_DIAMOND_THREE,
    DISCARD_FROM_LAST_WINNER,
    DOUBLE_FOR_DIAMOND_THREE,
    DOUBLE_FOR_CLUB_THREE,
    CHANGE_CLUB_THREE,
};

}
