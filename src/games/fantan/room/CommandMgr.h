#pragma once
#include "games/fantan/wire/RoomRecords.h"
#include "games/table/room/SeatingManager.h"

namespace Fantan {

/// Fantan's command manager. It only reads the player's career; its base class does everything else.
class CommandMgr : public Table::SeatingManager {
public:
    CommandMgr();

private:
    void ReadCareer(Velkor::MemoryReader& reader) override { m_career = reader.ReadObject<tagFT_MERIT_DETAIL_DEPOSIT>(); }

    tagFT_MERIT_DETAIL_DEPOSIT m_career;  // not used
};

}
