#pragma once
#include "games/table/room/RoomListManager.h"
#include "games/table/wire/Seating.h"

namespace Table {

/// The manager of a game whose rooms list their tables. It also keeps what room layer, table list and play stage tell each other.
class SeatingManager : public RoomListManager {
public:
    SeatingManager(const RoomListRow& row, const SeatingFormat& format) : RoomListManager(row), m_format(format) {}

    const SeatingFormat& GetFormat() const { return m_format; }
    void SendRequestCancelAllocate() override;

    PlayerId m_ownId = 0;
    std::uint16_t m_tableNo = 0;     // 0: he is at none
    bool m_followThemeBase = false;  // only a table with `m_themeBase` will do
    std::int32_t m_themeBase = 0;    // of the cell that he picked
    TableDefaults m_tableDefaults;
    TableData m_tableInfo;  // the table that he plays at; from the play stage

protected:
    void OnRoomChosen(const PvMobile::BasicThemeData* picked) override;

private:
    const SeatingFormat& m_format;
};

}
