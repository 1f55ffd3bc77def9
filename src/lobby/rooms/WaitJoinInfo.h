#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace Velkor {
class FieldVisitor;
}

namespace PvMobile {

/// Which kind of rules `WaitJoinLayer` shows.
enum WaitJoinType : std::int32_t { WAIT_JOIN_NONE = 0, WAIT_JOIN_CARDS = 1, WAIT_JOIN_MAHJONG = 3 };

struct WaitJoinPlayerNames {
    std::vector<std::string> playerNames;  // by seat; an empty text means a free seat

    void Fields(Velkor::FieldVisitor& v);
};

/// The table that a player waits for.
struct WaitJoinInfo {
    std::uint8_t rounds = 0;
    std::uint8_t seconds = 0;  // time for a move
    std::uint32_t score = 0;
    std::uint32_t dei = 0;  // mahjong's base stake
    WaitJoinType type = WAIT_JOIN_NONE;
    std::int32_t roomKey = 0;              // the table's number; ignored if it is negative
    std::vector<std::string> playerNames;  // by seat; if there are none, `WaitJoinLayer` only shows a number of players

    void Fields(Velkor::FieldVisitor& v);
};

}
