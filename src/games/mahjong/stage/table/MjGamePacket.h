#pragma once
#include <variant>

#include "games/mahjong/wire/MoveRecords.h"
#include "games/mahjong/wire/TableRecords.h"

namespace LumoMJ {

/// The table's own numbers for what it plays one after the other.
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

/// One such event with its record.
struct MjGamePacket {
    using Move = PvMobile::tagMjServerPlayPermission;

    TableEvent event = TableEvent::None;
    std::variant<std::monostate, Move, PvMobile::tagRequest, PvMobile::tagMjPlayNotify, Mj::PlayPass, Mj::PlayThrow, Tw16::MjServerPlayWin,
                 Mj::MjChangeCardData, Mj::GameFinish>
        m_RequestData;

    /// A blank record when it holds another kind.
    template <class Record>
    Record As() const {
        const Record* record = std::get_if<Record>(&m_RequestData);
        return record ? *record : Record{};
    }
};

}
