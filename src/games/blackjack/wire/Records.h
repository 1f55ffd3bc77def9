#pragma once
#include <array>
#include <string>

#include "core/records/Fields.h"
#include "games/blackjack/wire/Codes.h"

// What passes between a blackjack room and its players. Hands are numbered from 1 here, and from 0 on the table.
namespace BlackJack {

/// In a room's custom status.
struct ThemeSetting {
    static constexpr std::uint32_t kNeverAutomatic = 4;  // a kind

    std::uint32_t kind = 0;
    std::array<std::wstring, 7> texts;
    bool isExcluded = false;  // from the automatic choice
    std::uint32_t minMoney = 0;
    std::uint32_t maxMoney = 0;  // 0: none
    std::uint32_t betMin = 0;    // also the money from which the room is chosen automatically
    std::uint32_t betMax = 0;
    std::uint8_t themeGroup = 0;
    bool isJoinable = false;

    void Fields(Velkor::FieldVisitor& v);
};

// --- Coming and going

struct RequestAllocated {
    std::uint8_t kind = 1;  // any table

    void Fields(Velkor::FieldVisitor& v);
};

struct AllocatedResult {
    enum : std::uint8_t { kSeated = 0, kPending = 2, kTooPoor = 3, kContestOver = 7, kLast = 8 };

    std::uint8_t result = kSeated;

    void Fields(Velkor::FieldVisitor& v);
};

struct LeaveResult {
    enum : std::uint8_t { kTooPoor = 7, kContestOver = 8, kThreePasses = 10, kServerCloses = 11 };

    std::uint8_t type = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ThemePlayerInfo {
    std::uint32_t grade = 0;
    std::int32_t minBet = 1;
    std::int32_t maxBet = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct GamePlayerInfo {
    std::uint32_t accountId = 0;
    std::wstring nickname = {};
    std::string pictureLink = {};
    std::uint32_t money = 0;  // before this round's bets
    PLAYER_STATE state = PS_WAITING;
    std::uint8_t seat = kNoSeat;  // any but a player's seat: none

    void Fields(Velkor::FieldVisitor& v);
};

struct RoomInfo {
    std::uint32_t tableNumber = ~0u;
    std::uint8_t ownSeat = kNoSeat;  // he watches
    std::vector<GamePlayerInfo> players = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct StandingResult {
    enum : std::uint8_t { kWrongState = 1, kTooFewPlayers, kStoodUp, kSatDown };

    std::uint8_t seat = 0;
    std::uint8_t type = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The round so far, for who arrives in it.
struct AllSeatInfo {
    struct Seat {
        std::array<Cards, kHands> cards;
        std::array<std::uint32_t, kHands> bets{};

        void Fields(Velkor::FieldVisitor& v);
    };

    std::uint8_t turnSeat = kNoSeat;
    std::uint8_t turnHand = 1;
    Cards dealerCards;
    std::array<Seat, kSeats> seats;

    void Fields(Velkor::FieldVisitor& v);
};

// --- A round

struct BetResult {
    std::uint8_t seat = 0;
    std::uint32_t bet = 0;  // 0: he passes

    void Fields(Velkor::FieldVisitor& v);
};

struct BeginningDealingData {
    std::array<Cards, kSeats> seats;
    Cards dealerCards = {0, 0};  // the hole card, then the up card

    void Fields(Velkor::FieldVisitor& v);
};

struct BuyInsuranceData {
    std::uint8_t seat = 0;
    bool isBought = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct InsureResultData {
    bool isDealerBlackJack = false;
    Cards dealerCards = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerActionRequest {
    PLAYER_ACTION action = PA_STAND;

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionAckData {
    std::uint8_t seat = kNoSeat;  // may be the dealer's, or none
    bool isAccepted = false;
    std::uint8_t allowed = 0;  // the actions of the seat's next decision; 0: there is none

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionDoubleData {
    ActionAckData ack;
    std::uint8_t handNo = 1;
    bool hasNextHand = false;  // the seat goes on to its second hand
    CardCode card = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionSplittedData {
    ActionAckData ack;
    Cards newCards = {};  // by hand

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionHitData {
    ActionAckData ack;
    std::uint8_t handNo = 1;
    bool isOver = false;
    bool hasNextHand = false;
    CardCode card = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionStandData {
    ActionAckData ack;
    bool hasNextHand = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct DealerRoundData {
    Cards cards = {0, 0};

    void Fields(Velkor::FieldVisitor& v);
};

/// A hand that is finished, or how it has done against the dealer.
struct CardResult {
    std::uint8_t seat = kNoSeat;  // any but a player's is the dealer's
    std::uint8_t handNo = 0;
    BJ_RESULT_TYPE resultType = BRT_NONE;
    BJ_CARD_KIND kind = BCK_NONE;

    void Fields(Velkor::FieldVisitor& v);
};

struct RoundResultData {
    std::vector<CardResult> results;
    std::array<std::int32_t, kSeats> amounts{};  // each seat's balance of the whole round, insurance included

    void Fields(Velkor::FieldVisitor& v);
};

}
