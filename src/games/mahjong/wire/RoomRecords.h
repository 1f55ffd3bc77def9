#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "net/records/PokerThemes.h"

// Records about rooms, friends' tables, and requests to get or leave a table.
namespace Mj {

/// The stakes and rules of one of a room's game servers. `coinLimit` is the least money. `coinUnder` is the most money, or 0 if there is no
/// such limit. `dei` is the base stake.
using MobileGameServerInfo = Pv2::Poker::MjMobileGameServerInfo;

/// The content of a mahjong room's `ThemeInfo::customStatus`. The titles of the servers are Big5 on the wire.
struct GameCustomInfo {
    std::vector<MobileGameServerInfo> servers;

    void Fields(Velkor::FieldVisitor& v);
};

/// Asks for a table with these stakes and rules.
struct AssignRequest {
    std::uint32_t dei = 0;
    std::uint32_t tai = 0;     // coins for each tai
    std::uint32_t rounds = 0;  // wind rounds; 0 means a single deal (1/4圈)
    std::uint32_t turnSeconds = 0;
    bool changeCards = false;

    void Fields(Velkor::FieldVisitor& v);
};

enum AssignAckReason : std::uint8_t { AAR_NONE, AAR_ALLOCATE_FAIL, AAR_VALIDATE_FAIL, AAR_ALLOCATING, AAR_SUCCESS, AAR_CANCELLED };

struct AssignAck {
    AssignAckReason reason = AAR_NONE;
    std::uint32_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct CancelAssign {
    std::uint8_t value = 1;

    void Fields(Velkor::FieldVisitor& v);
};

struct MjGameQuitReq {
    std::uint8_t value = 1;

    void Fields(Velkor::FieldVisitor& v);
};

enum GameQuitResult : std::uint8_t {
    GQRA_FAIL,
    GQRA_SUCCESS,
    GQRA_ASK_AGAIN,
    GQRA_TICKET_FAIL_CRIMINAL,
    GQRA_CANCEL_SUCCESS,
    GQRA_CANCEL_FAILED
};

struct TableQuitAck {
    std::uint8_t reqData = 0;  // `value` of the request that the server answers
    GameQuitResult result = GQRA_FAIL;

    void Fields(Velkor::FieldVisitor& v);
};

struct CancelAutoAssignAck {
    std::uint8_t cancelled = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The stakes of a friends' table. `dei` and `tai` are those of one of the room's servers; the owner chooses the number of wind rounds.
struct FriendStakes {
    std::uint32_t dei = 0;
    std::uint32_t tai = 0;
    std::uint8_t rounds = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The number of a friends' table.
struct RoomKey {
    std::uint32_t key = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// Answers a player who opens or enters a friends' table.
struct FriendTableAnswer {
    enum Result : std::uint8_t { Ok, NoSuchTable, TableIsFull, MoneyDoesNotFit, NoSuchStakes, AlreadySeated };

    Result result = Ok;
    std::uint32_t key = 0;
    FriendStakes stakes;

    void Fields(Velkor::FieldVisitor& v);
};

/// The nicknames of the players who are waiting for a game at a friends' table.
struct FriendNames {
    std::vector<std::wstring> names;

    void Fields(Velkor::FieldVisitor& v);
};

/// The nicknames and account ids of the players who are waiting for a game at a friends' table. The lobby finds their avatars by the ids.
struct FriendSeats {
    std::vector<std::wstring> names;
    std::vector<std::uint32_t> accountIds;

    void Fields(Velkor::FieldVisitor& v);
};

}
