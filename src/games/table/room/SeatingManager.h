#pragma once
#include "games/table/room/RoomListManager.h"
#include "games/table/wire/Seating.h"

namespace Table {

/// Base of the command managers of games whose rooms list their tables. Also holds the data that `SeatingLayer`, `TableList` and the play
/// stage share.
class SeatingManager : public RoomListManager {
public:
    SeatingManager(const RoomListRow& row, const SeatingFormat& format) : RoomListManager(row), m_format(format) {}

    const SeatingFormat& GetFormat() const { return m_format; }
    void SendRequestCancelAllocate() override;

    PlayerId m_ownId = 0;
    std::uint16_t m_tableNo = 0;     // the player's table; 0 if there is none, or if the server has assigned it
    bool m_followThemeBase = false;  // if true, the player only wants tables with the base stake `m_themeBase`
    std::int32_t m_themeBase = 0;    // the base stake that was chosen last
    TableDefaults m_tableDefaults;
    TableData m_tableInfo;  // the player's table; set by the play stage, but never read

protected:
    void OnRoomChosen(const PvMobile::BasicThemeData* picked) override;

private:
    const SeatingFormat& m_format;
};

}
