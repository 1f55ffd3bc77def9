#include "games/table/room/SeatingManager.h"

#include "lobby/rooms/ThemeRecords.h"

namespace Table {

void SeatingManager::SendRequestCancelAllocate() {
    if (m_serverSetting.isAutoAllocate)
        SendCommand({m_format.assignCancel, Request{0}});
    else
        SendCommand({CLIENT_TABLE_CANCEL, TableRequest{m_tableNo, m_ownId}});
}

void SeatingManager::OnRoomChosen(const PvMobile::BasicThemeData* picked) {
    // Without `picked`, `m_themeBase` is left from an earlier choice. The room may not offer that stake.
    m_followThemeBase = picked && !m_serverSetting.isAutoAllocate;
    if (picked) m_themeBase = picked->score;
}

}
