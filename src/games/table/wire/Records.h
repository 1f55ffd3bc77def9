#pragma once
#include <array>

#include "core/records/Fields.h"

// Records about players and the course of a game that thirteen-card poker and Fantan share. Every record has a fixed size.
namespace Table {

constexpr int kSeats = 4;
constexpr bool IsSeat(int seat) { return seat >= 0 && seat < kSeats; }

/// The game server's id for a player while they are in its room. It isn't their account id.
using PlayerId = std::uint32_t;
using SeatIds = std::array<PlayerId, kSeats>;

constexpr bool IsPlayer(PlayerId id) { return id > 100; }  // lower ids mean that there is no player

/// One signed byte: the argument of a request, or an answer.
struct Request {
    std::int8_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct IdWithValue {
    PlayerId id = 0;
    std::uint8_t value = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerData {
    static constexpr std::int32_t kSocialLogin = 9;

    PlayerId id = 0;
    std::uint32_t value1 = 0;
    std::int32_t money = 0;
    std::uint16_t value2 = 0;
    std::uint16_t value3 = 0;
    bool isMale = false;
    std::uint8_t level = 0;
    std::int16_t value4 = 0;
    std::wstring nickname;  // Big5 on the wire, 15 bytes at most
    std::int32_t loginKind = 0;
    std::string socialId;  // only valid if `loginKind` is `kSocialLogin`

    void Fields(Velkor::FieldVisitor& v);
};

/// Part of the list of players in the room.
struct AllPlayerInfo {
    std::array<PlayerData, 20> players;

    void Fields(Velkor::FieldVisitor& v);
};

struct UpdatePlayer {
    PlayerData player;

    void Fields(Velkor::FieldVisitor& v);
};

/// The players in their order around the table.
struct Replacement {
    SeatIds ids{};

    void Fields(Velkor::FieldVisitor& v);
};

struct PlayerLostLink {
    enum Kind : std::uint8_t { LostLink = 0, Replaced = 1 };

    PlayerId id = 0;
    PlayerId newId = 0;  // replaces `id` in all later commands about this seat
    std::uint8_t kind = LostLink;

    void Fields(Velkor::FieldVisitor& v);
};

/// Says whether the same four players can play another game, or why not.
enum ContinueCode : std::uint8_t {
    CONTINUE_POSSIBLE = 0,
    CONTINUE_AUTO_ASSIGNED = 1,  // not possible, because the server assigns new tables for the next game
    CONTINUE_DISCONNECTED = 2,
    CONTINUE_NO_COINS = 3,
    CONTINUE_NO_POINTS = 4,
};

struct GameFinish {
    PlayerId winnerId = 0;
    SeatIds ids{};
    std::array<std::int32_t, kSeats> scores{};  // experience points
    std::array<std::int32_t, kSeats> points{};  // money won or lost in this game
    std::array<std::int32_t, kSeats> money{};
    std::array<std::uint8_t, kSeats> levels{};
    std::uint8_t continueCode = CONTINUE_POSSIBLE;

    void Fields(Velkor::FieldVisitor& v);
};

struct GameForceFinish {
    SeatIds ids{};
    std::array<std::int32_t, kSeats> scores{};
    std::array<std::int32_t, kSeats> points{};
    std::array<std::uint8_t, kSeats> levels{};
    std::uint8_t continueCode = CONTINUE_POSSIBLE;

    void Fields(Velkor::FieldVisitor& v);
};

// Records that the client sends to the server

struct Ready {
    PlayerId id = 0;
    std::uint32_t value = 1;

    void Fields(Velkor::FieldVisitor& v);
};

/// Confirms that the client has received a round's result.
struct ScoreNotify {
    PlayerId id = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct Quit {
    enum Reason : std::uint8_t { InRound = 1, BetweenRounds = 3, AfterGame = 6 };

    PlayerId id = 0;
    std::uint8_t reason = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
