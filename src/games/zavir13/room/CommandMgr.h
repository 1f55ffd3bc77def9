#pragma once
#include "games/table/room/SeatingManager.h"
#include "games/zavir13/wire/RoomRecords.h"

namespace Zavir13 {

/// Thirteen-card poker's command manager. It also keeps the player's career.
class CommandMgr : public Table::SeatingManager {
public:
    CommandMgr();

private:
    void ReadCareer(Velkor::MemoryReader& reader) override { m_careerStats = reader.ReadObject<CareerRecord>(); }

    CareerRecord m_careerStats;  // never read
};

}
