#include "models/StarAgent.h"

#include "core/trace/Trace.h"
#include "engine/system/Files.h"

namespace PvMobile {

void StarAgent::ReloadFromSqlite() {
    const std::string path = engine::Files::WritablePath() + "StarAgent.orvel";
    Velkor::Trace::WriteInfo("StarAgent::ReloadFromSqlite() dbPath = %s ", path);
    if (const auto packaged = engine::Files::Read("Lua/SqliteData/StarAgent.orvel")) engine::Files::Write(path, *packaged);
    Velkor::Trace::WriteInfo("StarAgent::ReloadFromSqlite() resultOK = %d ", m_catalogue.Open(path));
}

}
