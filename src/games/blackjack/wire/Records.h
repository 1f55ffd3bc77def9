#pragma once
#include <array>
#include <string>

#include "core/records/Fields.h"
#include "games/blackjack/wire/Codes.h"

// Records that a blackjack room and its players exchange. Here, a seat's hands are numbered 1 and 2; in the rest of the code, 0 and 1.
namespace BlackJack {

/// The settings of a room. They come with the list of rooms. `isExcluded` and `kNeverAutomatic` have no effect, because the app doesn't
/// call `JoinOptimalTheme`.
struct ThemeSetting {
    static constexpr std::uint32_t kNeverAutomatic = 4;  // a `kind` of rooms that `JoinOptimalTheme` doesn't choose

    std::uint32_t kind = 0;
    std::array<std::wstring, 7> texts;
    bool isExcluded = false;  // true if `JoinOptimalTheme` must not choose the room
    std::uint32_t minMoney = 0;
    std::uint32_t maxMoney = 0;  // 0 means no limit
    std::uint32_t betMin = 0;    // the smallest bet; `JoinOptimalTheme` requires this much money, too
    std::uint32_t betMax = 0;
    std::uint8_t themeGroup = 0;
    bool isJoinable = false;

    void Fields(Velkor::FieldVisitor& v);
};

// --- Records for joining and leaving a table

struct RequestAllocated {
    std::uint8_t kind = 1;  // the client always sends 1

    void Fields(Velkor::FieldVisitor& v);
};

/// Says whether the player gets a seat. All values up to `kLast` that have no name here, and `kLast` itself, mean that the server is busy.
struct AllocatedResult {
    enum : std::uint8_t { kSeated = 0, kPending = 2, kTooPoor = 3, kContestOver = 7, kLast = 8 };

    std::uint8_t result = kSeated;

    void Fields(Velkor::FieldVisitor& v);
};

/// Says whether the player must leave the table, and why.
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
    std::uint8_t seat = kNoSeat;  // 0 to 4; any other value means no seat

    void Fields(Velkor::FieldVisitor& v);
};

struct RoomInfo {
    std::uint32_t tableNumber = ~0u;
    std::uint8_t ownSeat = kNoSeat;  // `kNoSeat` if the local player only watches
    std::vector<GamePlayerInfo> players = {};

    void Fields(Velkor::FieldVisitor& v);
};

/// The answer to a player who wants to sit down, or to leave their seat and watch.
struct StandingResult {
    enum : std::uint8_t { kWrongState = 1, kTooFewPlayers, kStoodUp, kSatDown };

    std::uint8_t seat = 0;
    std::uint8_t type = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The current round so far. Sent to a player who arrives in the middle of it.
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

// --- Records of a round

struct BetResult {
    std::uint8_t seat = 0;
    std::uint32_t bet = 0;  // 0 means a pass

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
    std::uint8_t seat = kNoSeat;  // the seat that has acted, or whose turn it is; can also be the dealer's, or `kNoSeat`
    bool isAccepted = false;
    std::uint8_t allowed = 0;  // what the seat can do next, as bits of `PLAYER_ACTION`; 0 if it has no further decision

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionDoubleData {
    ActionAckData ack;
    std::uint8_t handNo = 1;
    bool hasNextHand = false;  // true if the seat's second hand comes next
    CardCode card = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionSplittedData {
    ActionAckData ack;
    Cards newCards = {};  // one for each of the two hands

    void Fields(Velkor::FieldVisitor& v);
};

struct ActionHitData {
    ActionAckData ack;
    std::uint8_t handNo = 1;
    bool isOver = false;  // true if the hand is finished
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

/// A finished hand. Before it is compared with the dealer's hand, `resultType` is `BRT_OVER` for a bust, and otherwise `BRT_NONE`.
struct CardResult {
    std::uint8_t seat = kNoSeat;  // 0 to 4; any other value means the dealer
    std::uint8_t handNo = 0;
    BJ_RESULT_TYPE resultType = BRT_NONE;
    BJ_CARD_KIND kind = BCK_NONE;

    void Fields(Velkor::FieldVisitor& v);
};

struct RoundResultData {
    std::vector<CardResult> results;
    std::array<std::int32_t, kSeats> amounts{};  // what each seat has won or lost in the whole round, including the insurance

    void Fields(Velkor::FieldVisitor& v);
};

}
