#pragma once
#include "games/table/wire/Records.h"

// Commands of the rooms that list their tables: how a player gets a seat, and how a game begins.
namespace Table {

/// Commands from the server. Each game has more of its own, most of them with numbers above 40.
enum ServerCode : std::uint8_t {
    SERVER_VALIDATE = 11,
    SERVER_TABLE_LIST = 12,
    SERVER_PLAYER_LIST = 13,
    SERVER_TABLE_LIST_END = 16,
    SERVER_TABLE_ADD = 17,
    SERVER_TABLE_REMOVE = 18,
    SERVER_PLAYER_ADD = 19,
    SERVER_PLAYER_REMOVE = 20,
    SERVER_TABLE_STATUS = 21,
    SERVER_EMPTY_TABLE = 22,
    SERVER_AUTO_TABLE = 23,
    SERVER_TABLE_DEFAULTS = 25,
    SERVER_TABLE_CREATE = 28,
    SERVER_TABLE_JOIN = 29,
    SERVER_TABLE_LEAVE = 30,
    SERVER_GAME_START = 34,
    SERVER_PLAY_BASE = 35,
    SERVER_SINGLE_TABLE = 36,
    SERVER_SINGLE_TABLE_PLAYERS = 38,
    SERVER_ALL_READY = 42,
    SERVER_REPLACEMENT = 43,
};

/// Commands to the server. Each game has more of its own.
enum ClientCode : std::uint8_t {
    CLIENT_VALIDATE = 11,
    CLIENT_HELLO = 12,
    CLIENT_EMPTY_TABLE = 13,
    CLIENT_TABLE_CREATE = 14,
    CLIENT_TABLE_JOIN = 15,
    CLIENT_TABLE_CANCEL = 16,
    CLIENT_SINGLE_TABLE_PLAYERS = 20,
    CLIENT_QUIT = 23,
    CLIENT_LEAVE_TABLE = 24,
    CLIENT_RESULT_OK = 25,
    CLIENT_PLAY_READY = 26,
    CLIENT_PLAY_START = 29,
    CLIENT_FIRST_DATA = 37,
};

constexpr int kLastTableNumber = 150;

/// The server's answer when the client asks it to assign a table, or cancels that request.
enum AssignAnswer : std::int8_t { ASSIGN_CANCELLED = 0, ASSIGN_ACCEPTED = 1, ASSIGN_REFUSED = 9 };

// The settings of tables. `TableData::entryValue`, `TableDefaults::multipleMask`, `TableDefaults::optionalSpecial` and
// `TableCreate::multiple` are only sent in games with `SeatingFormat::hasMultiples`.

struct TableData {
    std::uint16_t number = 0;  // 0 means an empty entry of a list
    bool hasPassword = false;
    bool allowsWatchers = false;
    std::uint8_t seconds = 0;  // time for a move
    std::uint8_t rounds = 0;
    std::int32_t base = 0;
    std::int32_t entryValue = 0;  // the money that a player needs at the table
    SeatIds ids{};
    std::string name;
    std::uint8_t special = 0;  // flags for special rules; each game has its own
};

/// The settings that a room offers to a player who opens a table.
struct TableDefaults {
    std::uint32_t baseMask = 0;      // each bit stands for an entry of `SeatingFormat::bases`
    std::uint32_t multipleMask = 0;  // each bit stands for an entry of `kTableMultiples`
    std::uint8_t special = 0;
    std::uint8_t seconds = 0;
    std::uint8_t rounds = 0;
    std::uint8_t optionalSpecial = 0;
};

struct TableCreate {
    std::uint16_t number = 0;
    PlayerId id = 0;
    std::string name;
    std::int32_t base = 0;
    std::int32_t multiple = 0;
    std::uint8_t seconds = 0;
    std::uint8_t rounds = 0;
    std::uint8_t special = 0;
};

/// The least money for a table, as multiples of its base stake. The index is a bit number of `TableDefaults::multipleMask`.
inline constexpr std::array<std::int32_t, 16> kTableMultiples = {0, 6, 12, 18, 24, 36, 48, 60, 84, 108};

/// What differs between games when a player gets a table. The practice platform uses it, too.
struct SeatingFormat {
    std::uint8_t assignRequest;
    std::uint8_t assignCancel;
    std::uint8_t assignAnswer;
    std::array<std::int32_t, 16> bases;  // base stakes by bit number of `TableDefaults::baseMask`
    bool hasMultiples;                   // the least money is a multiple of the base stake, and some rules are optional for a new table
};

/// Part of the list of the room's tables.
struct AllTableInfo {
    const SeatingFormat& format;
    std::array<TableData, 10> tables{};

    void Fields(Velkor::FieldVisitor& v);
};

struct UpdateTable {
    const SeatingFormat& format;
    TableData table{};

    void Fields(Velkor::FieldVisitor& v);
};

/// The table at which a game begins.
struct SingleTable {
    const SeatingFormat& format;
    TableData table{};

    void Fields(Velkor::FieldVisitor& v);
};

struct TableSetDefault {
    const SeatingFormat& format;
    TableDefaults defaults{};

    void Fields(Velkor::FieldVisitor& v);
};

struct ClientTableCreate {
    const SeatingFormat& format;
    TableCreate creation{};

    void Fields(Velkor::FieldVisitor& v);
};

/// The server has accepted the client, and tells it the player's id.
struct Validate {
    PlayerId id = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct TableStatusChange {
    std::uint16_t number = 0;
    SeatIds ids{};

    void Fields(Velkor::FieldVisitor& v);
};

/// The server's answer when the client asks for a free table, or opens, joins or leaves one.
struct TableAnswer {
    static constexpr std::uint8_t kDone = 1;

    std::uint8_t result = 0;
    std::uint16_t number = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// Says how the player gets a table: the client chooses one, or the server assigns one.
struct AutoTable {
    static constexpr std::uint8_t kChoose = 1, kAssigned = 2;

    std::uint8_t kind = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct EmptyTableRequest {
    std::uint8_t kind = 1;
    std::uint16_t from = 1;

    void Fields(Velkor::FieldVisitor& v);
};

/// Request to join a table, or to leave it before the game begins.
struct TableRequest {
    std::uint16_t number = 0;
    PlayerId id = 0;

    void Fields(Velkor::FieldVisitor& v);
};

}
