#pragma once
#include <string>
#include <vector>

#include "games/niuniu/wire/Cards.h"

// The client doesn't use the members with the names "value…" and "flag".
namespace NiuNiu {

inline constexpr int kSeats = 5;

enum SeatIndex : std::uint8_t { SEAT_NONE = 127 };

// --- A room's settings, from the room list

struct BaseSetting {
    std::uint8_t mode = 0;
    std::uint32_t minGate = 0;
    std::uint32_t maxGate = 0;  // 0 means no limit
    std::uint32_t bankerLimit = 0;
    std::uint32_t minBet = 0;
    std::uint32_t value = 0;
    SeatIndex seat = SEAT_NONE;
    std::uint32_t commission = 0;  // the fee for a round

    void Fields(Velkor::FieldVisitor& v);
};

// --- Records from the server

struct AllocatedResult {
    enum Result : std::uint8_t { Seated, Failed, Waiting, TooPoor, WrongRoom, NotAutomatic };

    Result result = Seated;
    std::uint32_t index = 0;
    std::vector<SeatIndex> seats = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct LeaveResult {
    enum Result : std::uint8_t { Left, NotAtTable, WrongTable, TooPoor, TimedOut, RoomBroken };

    Result result = Left;

    void Fields(Velkor::FieldVisitor& v);
};

struct CancelResult {
    std::uint8_t result = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerState {
    static constexpr std::uint8_t kGetReady = 1;

    std::uint8_t state = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The data about a player that are sent both before a round and in the middle of one.
struct SeatedPlayer {
    static constexpr std::uint8_t kInRound = 3;

    std::uint32_t accountId = 0;
    std::wstring nickname = {};
    std::uint32_t value1 = 0;
    std::uint8_t state = 127;
    SeatIndex seat = SEAT_NONE;
    std::uint32_t value2 = 1;
    std::uint64_t value3 = 0;

    Velkor::FieldCheck<SeatIndex> PlayerFields(Velkor::FieldVisitor& v);
};

struct GamePlayerInfo : SeatedPlayer {
    bool isBanker = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct RoomInfo {
    std::uint32_t index = ~0u;  // number of the table
    std::vector<GamePlayerInfo> players = {};
    std::wstring title = {};
    std::uint32_t baseBet = 0;  // the smallest bet; all bets are multiples of it
    std::uint32_t tableFee = 0;
    std::uint32_t betMultiple = 0;

    GamePlayerInfo FindInfoByAccountId(std::uint32_t accountId) const;  // the seat is `SEAT_NONE` if the player isn't at this table
    std::uint64_t LargestBet() const { return std::uint64_t{baseBet} * betMultiple; }
    void Fields(Velkor::FieldVisitor& v);
};

struct MidWayPlayerInfo : SeatedPlayer {
    std::uint32_t value4 = 0;
    tagHAND_CARD hand = {};
    bool flag = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct AllSeatInfo {
    std::vector<MidWayPlayerInfo> players = {};
    bool isBeforeBet = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct GamePlayerFBInfo {
    std::uint32_t accountId = 0;
    std::wstring nickname = {};
    std::string fbId = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct FBInfoList {
    std::vector<GamePlayerFBInfo> players = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerBetResult {
    SeatIndex seat = SEAT_NONE;
    std::uint32_t money = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct WinLostInfo {
    /// Coins won, or lost if negative. The fee isn't subtracted. If a player beats the banker, their returned stake is included.
    std::int32_t money = 0;
    tagHAND_CARD hand = {};
    std::uint8_t value = 0;
    SeatIndex seat = SEAT_NONE;
    bool isBanker = false;

    void Fields(Velkor::FieldVisitor& v);
};

struct GameResult {
    std::vector<WinLostInfo> seats = {};

    // The results of a seat and of the banker; null if there is none
    const WinLostInfo* Of(SeatIndex seat) const;
    const WinLostInfo* Banker() const;  // if there are several bankers, the last one

    void Fields(Velkor::FieldVisitor& v);
};

struct EndGameRound {
    std::vector<SeatIndex> seats = {};

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerContinue {
    SeatIndex seat = SEAT_NONE;

    void Fields(Velkor::FieldVisitor& v);
};

// --- Records to the server

struct RequestAllocated {
    bool isAuto = true;
    bool isBanker = false;
    std::uint32_t roomIndex = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct RequestLeave {
    std::uint32_t index = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerBet {
    std::uint32_t money = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
