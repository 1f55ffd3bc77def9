#pragma once
#include "core/records/Fields.h"

namespace Pv2 {

namespace BroadcastCode {
enum : std::uint8_t { Message = 1 };
}

enum class MsgColor : std::uint8_t { White, Red, Orange, Yellow, Green, Cyan, Magenta };

using BroadcastShowType = std::uint8_t;  // bits: the marquees that may show a message
inline constexpr BroadcastShowType kShowInLobby = 1, kShowAtTables = 2, kShowOnPages = 4;

struct UnitMessage {
    MsgColor color = MsgColor::White;
    std::wstring text;
    std::uint32_t fontSize = 0;

    void Fields(Velkor::FieldVisitor& v);
};

struct BroadcastMessage {
    BroadcastShowType show = 0;
    std::uint8_t priority = 3;        // higher first; a message with 0 isn't shown
    std::vector<UnitMessage> units;   // the pieces of one line
    std::uint16_t targetId = 0xFFFF;  // a game's id: other games don't show the message; 0 means that all games do

    void Fields(Velkor::FieldVisitor& v);
};

}
