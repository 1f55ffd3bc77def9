/*
 * Turns rows of the catalogue into script tables, whose keys are the interface that scripts rely
 * on. Single entries become one table with named members, while lists become a table of tables
 * with numbered names, built by `Numbered`. Rows that are hidden or not on sale are dropped before
 * the numbering. Where a function of the catalogue class already finds the data, the table is made
 * from its result, otherwise the query is made here.
 */
#include "core/time/DateTime.h"
#include "models/CatalogueRow.h"
#include "models/StarAgent.h"
#include "script/LuaBridges.h"

// The functions through which scripts read the catalogue of figures.
namespace PvMobile {
namespace {

using Row = CatalogueRow;
using Table = StarAgent::Table;

// The two values are compared with different columns: the category with its own number in column
// 0, the figure with its status in column 5.
constexpr int kHiddenCategory = -99, kHiddenRole = -1;
// Used for an emote whose position is incomplete in the catalogue.
constexpr engine::Vec2 kEmotePlace{-60, 60};

// `getavatarbythemeidForLua` reads both this query and the next by column position, so their
// columns must stay the same and in this order. Outfits without any offer are left out.
constexpr char kPacketsOfRole[] =
    "SELECT PacketNo,DiamondSN1,OwnDate1,DiamondSN2,OwnDate2,SpecialState,Role,Rank FROM RoleClothesPacketV1  "
    "where (DiamondSN2 >0 or DiamondSN1 >0 ) and Role = %d order by PacketNo";
constexpr char kPacketsOfCategory[] =
    "SELECT PacketNo,DiamondSN1,OwnDate1,DiamondSN2,OwnDate2,SpecialState,Role,Rank FROM RoleClothesPacketV1  "
    "where (DiamondSN2 >0 or DiamondSN1 >0 ) and SelIdx = %d order by PacketNo";

/// Makes a table with the members `word`1, `word`2 and so on, one for each row for which `entry` returns a table.
template <class Entry>
Table Numbered(const std::string& word, const std::vector<Row>& rows, Entry entry) {
    const Table list = Table::NewTable();
    int count = 0;
    for (const Row& row : rows) {
        // The count rises only for rows that are kept, so the names have no gaps. If the second of
        // three rows is dropped, the list has `info1` and `info2`, and a script can count up until
        // a name is missing.
        if (const Table table = entry(row)) list.Set(word + std::to_string(++count), table);
    }
    return list;
}

}

// Scripts see the quoted names, so a C++ function can be renamed freely as long as its string
// stays.
void StarAgent::RegisterLua() {
    engine::ScriptNamespace("PvMobile")
        .Class<StarAgent>("StarAgentLayer")
        .Has({
            engine::Constructor<StarAgent>(),
            engine::Static("GetInstance", &StarAgent::Instance),
            {"getRoleDiffByActionForLua", &StarAgent::getRoleDiffByActionForLua},
        });
}

Table StarAgent::getPacketByPacketNoForLua(int packetNo) const {
    const RolePacket packet = getPacketByPacketNo(packetNo);
    return Table::NewTable({
        {"role", packet.role},
        {"name", packet.name},
        {"desc", packet.desc},
        {"sellStat", packet.sellStat},
        {"diamondSN1", packet.diamondSN1},
        {"rank", packet.rank},
        {"selIdx", packet.selIdx},
        {"packetNo", packet.packetNo},
        {"ownDate1", packet.ownDate1},
        {"diamondSN2", packet.diamondSN2},
        {"ownDate2", packet.ownDate2},
    });
}

bool StarAgent::IsOnSale(int specialState) const {
    // Zero or less means that the sale has no time limit, and spares the query.
    if (specialState <= 0) return true;
    const Row row = Row::First(m_catalogue, "SELECT StartTime,EndTime FROM SpecialPacketNo where IndexNo = %d", specialState);
    const Velkor::DateTime now = Velkor::DateTime::Now();
    Velkor::DateTime start, end;
    // Both limits are exclusive. A missing row or a time that can't be parsed makes the outfit
    // unavailable, so a bad entry hides an outfit instead of selling it without limit.
    return start.TryParse(row.Text(0)) && end.TryParse(row.Text(1)) && start < now && now < end;
}

Table StarAgent::getavatarbythemeidForLua(int id, bool byRole) const {
    return Numbered("info", Row::All(m_catalogue, byRole ? kPacketsOfRole : kPacketsOfCategory, id), [this](const Row& row) {
        // Column 5 is `SpecialState`. The empty `Table()` counts as false in `Numbered`, unlike
        // the result of `NewTable()`, which would be listed.
        if (!IsOnSale(row.Int(5))) return Table();
        const Table table = Table::NewTable();
        std::size_t column = 0;
        // The keys follow the columns of the query one by one. The durations are spelled
        // `owndate1` and `owndate2` here, but `ownDate1` and `ownDate2` in
        // `getPacketByPacketNoForLua`.
        for (const char* key : {"packetNo", "diamondSN1", "owndate1", "diamondSN2", "owndate2", "specialState", "role", "rank"})
            table.Set(key, row.Int(column++));
        return table;
    });
}

Table StarAgent::getSelInfoForLua() const {
    // The highest rank comes first and becomes `selInfo1`.
    return Numbered("selInfo", Row::All(m_catalogue, "select * from CODE_SelType order by Rank desc"), [](const Row& row) {
        if (row.Int(0) == kHiddenCategory) return Table();
        return Table::NewTable({{"selIdx", row.Int(0)}, {"desc", row.Text(1)}, {"status", row.Int(2)}, {"Rank", row.Int(3)}});
    });
}

Table StarAgent::getRoleInfoForLua() const {
    return Numbered("RoleInfo", Row::All(m_catalogue, "select * from RoleInfo order by Rank desc"), [](const Row& row) {
        if (row.Int(5) == kHiddenRole) return Table();
        return Table::NewTable({{"role", row.Int(0)}, {"name", row.Text(1)}, {"rank", row.Int(4)}, {"status", row.Int(5)}});
    });
}

// The argument is the number of a figure, not of an outfit. An unknown figure gives a table
// without `name`, so scripts always get a table.
Table StarAgent::getRoleNameByPacketNoForLua(int role) const {
    const Row row = Row::First(m_catalogue, "select Name from RoleInfo where Role=%d ", role);
    return row ? Table::NewTable({{"name", row.Text(0)}}) : Table::NewTable();
}

Table StarAgent::getRoleExplanationByPacketNoForLua(int packetNo) const {
    const Table table = Table::NewTable();
    const Row packet = Row::First(m_catalogue, "select Role from RoleClothesPacketV1 where PacketNo=%d ", packetNo);
    // The explanations are stored by figure, so the outfit's figure is looked up first. If the
    // outfit is unknown, the second query is skipped and the empty row leads to an empty table.
    const Row row = packet ? Row::First(m_catalogue, "select * from RoleExplanation where Role=%d ", packet.Int(0)) : Row();
    if (!row) return table;
    // Column 0 is passed over. The twelve keys take columns 1 to 12 in this order, so a new key
    // must match the table's layout.
    std::size_t column = 1;
    for (const char* key : {"name", "explanation", "nickName", "gender", "age", "bloodType", "constellation", "height", "weight",
                            "petPhrase", "cardCharacteristic", "selfCharacteristic"})
        table.Set(key, row.Text(column++));
    return table;
}

Table StarAgent::getRoleDiffByActionForLua(int packetNo, int action, int kind) const {
    const engine::Vec2 offset = getRoleDiffByAction(packetNo, action, kind);
    return Table::NewTable({{"diff_x", offset.x}, {"diff_y", offset.y}});
}

Table StarAgent::GetActionPreviewRateForLua(int role) const {
    const Row row = Row::First(m_catalogue, "select Rate from RoleInfo where Role=%d", role);
    // Scripts can tell a missing figure from a rate of 0, because the table then has no `rate`.
    return row ? Table::NewTable({{"rate", row.Int(0)}}) : Table::NewTable();
}

Table StarAgent::GetBuyIconPosForLua(int packetNo) const {
    return engine::ToScript(Row::First(m_catalogue, "select BuyIconX, BuyIconY from PacketNoPos where PacketNo=%d", packetNo).Point(0));
}

Table StarAgent::GetStarIconPosForLua(int packetNo) const { return engine::ToScript(GetStarIconPos(packetNo)); }

Table StarAgent::GetEmotionIconPositionForLua(int packetIndex, int picNo) const {
    const Row row =
        Row::First(m_catalogue, "select x, y from EmotionIconPositionSetting where PacketIndex = %d and PicNo = %d ", packetIndex, picNo);
    // If either coordinate is missing, both are replaced: a row with x 10 and no y gives -60 and
    // 60, not 10 and 60.
    const engine::Vec2 place = row.Text(0).empty() || row.Text(1).empty() ? kEmotePlace : row.Point(0);
    return Table::NewTable({{"first", place.x}, {"second", place.y}});
}

}
