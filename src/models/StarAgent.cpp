#include "models/StarAgent.h"

#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"

namespace PvMobile {
namespace {

/// Of an answer. Columns that it lacks are empty.
class FirstRow {
public:
    FirstRow(const Database& catalogue, const char* query, int key) {
        if (!catalogue.IsOpen()) return;
        if (auto rows = catalogue.Query(Velkor::Sprintf(query, key)); !rows.empty()) m_row = std::move(rows.front());
    }

    std::string Text(std::size_t column) const { return column < m_row.size() ? m_row[column] : std::string(); }
    int Int(std::size_t column) const { return std::atoi(Text(column).c_str()); }
    engine::Vec2 Point(std::size_t x) const { return {static_cast<float>(Int(x)), static_cast<float>(Int(x + 1))}; }

private:
    Database::Row m_row;
};

}

void StarAgent::ReloadFromSqlite() {
    const std::string path = engine::Files::WritablePath() + "StarAgent.orvel";
    Velkor::Trace::WriteInfo("StarAgent::ReloadFromSqlite() dbPath = %s ", path);
    if (const auto packaged = engine::Files::Read("Lua/SqliteData/StarAgent.orvel")) engine::Files::Write(path, *packaged);
    Velkor::Trace::WriteInfo("StarAgent::ReloadFromSqlite() resultOK = %d ", m_catalogue.Open(path));
}

StarAgent::RolePacket StarAgent::getPacketByPacketNo(int packetNo) const {
    const FirstRow row(m_catalogue, "select * from RoleClothesPacketV1 where PacketNo=%d ", packetNo);
    return {row.Int(1), row.Text(2), row.Text(3), row.Int(4),  row.Int(5), row.Int(6),
            row.Int(7), row.Int(8),  row.Int(9),  row.Int(10), row.Int(11)};
}

StarAgent::PosScale StarAgent::GetAutoPlayPosScale(int packetNo) const {
    const FirstRow row(m_catalogue, "select * from AutoPlayPosScale where PacketNo=%d ", packetNo);
    return {row.Int(0), row.Point(1), row.Int(3) * 0.01f};
}

engine::Vec2 StarAgent::GetUserIconPos(int packetNo) const {
    return FirstRow(m_catalogue, "select UserIconX, UserIconY from PacketNoPos where PacketNo=%d", packetNo).Point(0);
}

}
