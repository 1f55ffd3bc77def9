/*
 * Lists the fields of the room records for a visitor, each under its name, and builds the table
 * that scripts receive.
 */
#include "lobby/rooms/ThemeRecords.h"

#include "script/LuaFields.h"

namespace PvMobile {

void BasicThemeData::Fields(Velkor::FieldVisitor& v) {
    // `themeInfo` is visited as a nested record, so its own fields aren't named here.
    v.Record("themeInfo", themeInfo);
    v.I32("lobbyId", lobbyId);
    v.Bool("isChangeThree", isChangeThree);
    v.Bool("isEnable", isEnable);
    v.Bool("isRunning", isRunning);
    v.Bool("isContest", isContest);
    v.I32("score", score);
    v.I32("limitMoney", limitMoney);
    v.I32("maxMoney", maxMoney);
    v.I32("minMoney", minMoney);
    v.U8("roundNum", roundNum);
    v.Text("description", description);
    v.I32("serverType", serverType);
    v.I32("betMin", betMin);
    v.I32("betMax", betMax);
    v.I32("dei", dei);
    v.Text("serverTitle", serverTitle);
    v.Bool("enableGoldCard", enableGoldCard);
    v.List16("time", time);
    v.U8("themeGroup", themeGroup);
    v.Bool("isJoinable", isJoinable);
}

// The whole record is converted first, and then `lobbyId` is set again to replace the converted
// value. An id of 300 would reach scripts as 44.
engine::ScriptValue BasicThemeData::GetLuaTable() const {
    const engine::ScriptValue table = ToLuaTable(*this);
    table.Set("lobbyId", static_cast<std::uint8_t>(lobbyId));  // scripts get only its lowest byte
    return table;
}

void BasicThemeDataList::Fields(Velkor::FieldVisitor& v) { v.List16("list", list); }

}
