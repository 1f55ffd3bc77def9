#pragma once
#include <cstdint>
#include <vector>

namespace BlackJack {

/// The players' seats are 0 to 4, from the right of the screen to its left.
inline constexpr int kSeats = 5, kDealerSeat = 5, kNoSeat = 127;
inline constexpr int kHands = 2;  // a seat has a second hand after a split
constexpr bool IsPlayerSeat(int seat) { return seat >= 0 && seat < kSeats; }

/// Bits 0-3: the rank, 1 (ace) to 13. Bits 4-6: the suit, which is 0 for clubs, 1 for diamonds, 2 for hearts, and 3 for spades. Bit 7 is
/// set. The value 0 means a card that is face down.
using CardCode = std::uint8_t;
using Cards = std::vector<CardCode>;

/// Commands to the server. Most comments name what a command contains.
enum BLACKJACK_U2G_PROTOCOL : std::uint8_t {
    BJ_U2G_PLAYER_DATA = 0,
    BJ_U2G_ALLOCATE = 3,  // contains RequestAllocated
    BJ_U2G_LEAVE = 4,     // contains the table's number
    BJ_U2G_ENTER = 6,     // requests the table's data; sent again when the client shows the result of a round
    BJ_U2G_CHANGE_SEAT = 7,
    BJ_U2G_BET = 8,  // the amount; 0 means a pass
    BJ_U2G_DEAL_CARD_END = 9,
    BJ_U2G_INSURANCE = 10,
    BJ_U2G_ACTION = 11,  // contains PlayerActionRequest
};

/// Commands from the server.
enum BLACKJACK_G2U_PROTOCOL : std::uint8_t {
    BJ_G2U_THEME_PLAYER_DATA_NOTIFY = 0,  // contains ThemePlayerInfo
    BJ_G2U_ALLOCATED_ACK = 3,             // contains AllocatedResult
    BJ_G2U_LEAVE_RESULT_ACK = 4,          // contains LeaveResult
    BJ_G2U_TABLE_INFO_NOTIFY = 6,         // contains RoomInfo
    BJ_G2U_PLAYER_CHANGE_NOTIFY = 7,      // contains GamePlayerInfo
    BJ_G2U_STANDING_RESULT = 8,           // contains StandingResult
    BJ_G2U_ALL_SEAT_INFO_NOTIFY = 9,      // contains AllSeatInfo
    BJ_G2U_ROUND_START_NOTIFY = 10,       // contains a bool, which the client ignores
    BJ_G2U_BETTING_START_NOTIFY = 11,
    BJ_G2U_BET_ACK = 12,               // contains BetResult
    BJ_G2U_DEAL_CARD_NOTIFY = 13,      // contains BeginningDealingData
    BJ_G2U_INSURANCE_DEMAND = 14,      // contains a bool: true if insurance is offered
    BJ_G2U_INSURANCE_NOTIFY = 15,      // contains BuyInsuranceData
    BJ_G2U_INSURED_DEALER_CARD = 16,   // contains InsureResultData
    BJ_G2U_ACTION_DEMAND = 17,         // contains ActionAckData
    BJ_G2U_ACTION_DOUBLE_ACK = 18,     // contains ActionDoubleData
    BJ_G2U_ACTION_SPLIT_ACK = 19,      // contains ActionSplittedData
    BJ_G2U_ACTION_HIT_ACK = 20,        // contains ActionHitData
    BJ_G2U_ACTION_SURRENDER_ACK = 21,  // contains ActionAckData
    BJ_G2U_ACTION_STAND_ACK = 22,      // contains ActionStandData
    BJ_G2U_DEALER_ACTION_NOTIFY = 23,  // contains DealerRoundData
    BJ_G2U_ROUND_RESULT_NOTIFY = 24,   // contains RoundResultData
    BJ_G2U_GAME_RESULT_NOTIFY = 25,
};

/// The values are also the bits of `ActionAckData::allowed`.
enum PLAYER_ACTION : std::uint8_t { PA_SPLIT = 1, PA_DOUBLE = 2, PA_HIT = 4, PA_SURRENDER = 8, PA_STAND = 16 };

enum PLAYER_STATE : std::uint8_t { PS_WAITING, PS_BETTING, PS_PLAYING, PS_LEFT, PS_WATCHING };

enum BJ_CARD_KIND : int { BCK_NONE, BCK_NORMAL, BCK_BLACK_JACK, BCK_FLUSH_678, BCK_777, BCK_FIVE_CARDS, BCK_ROYAL_BLACK_JACK };

/// `BRT_OVER` means a bust: more than 21 points.
enum BJ_RESULT_TYPE : int { BRT_NONE, BRT_OVER, BRT_WIN, BRT_LOSE, BRT_DRAW };

}
