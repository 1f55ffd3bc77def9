#pragma once
#include <variant>

#include "games/mahjong/wire/MoveRecords.h"
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

/// What a packet is about. Most of these numbers differ from the codes of the server's commands.
enum class TableEvent : std::uint8_t {
    None = 0,
    Take = 21,
    Tin = 23,
    Pon = 24,
    Gon = 25,
    Eat = 26,
    Flower = 27,
    Notify = 48,
    Pass = 51,
    Finish = 60,
    Water = 63,
    RuleNotify = 64,
    Win = 114,
    ChangeCard = 126,
    Throw = 137,
};

/// An event of the play with its record from the server. Packets wait in a queue, because the table shows one after another.
struct MjGamePacket {
    using Move = PvMobile::tagMjServerPlayPermission;

    TableEvent event = TableEvent::None;
    std::variant<std::monostate, Move, PvMobile::tagRequest, PvMobile::tagMjPlayNotify, Mj::PlayPass, Mj::PlayThrow, Tw16::MjServerPlayWin,
                 Mj::MjChangeCardData, Mj::GameFinish>
        m_RequestData;

    /// Returns an empty record if the packet holds another type.
    template <class Record>
    Record As() const {
        const Record* record = std::get_if<Record>(&m_RequestData);
        return record ? *record : Record{};
    }
};

}
