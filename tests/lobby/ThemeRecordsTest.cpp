#include "lobby/rooms/ThemeRecords.h"

#include <gtest/gtest.h>

#include "script/LuaJson.h"
#include "tests/support/Headless.h"

using namespace PvMobile;

// The script of the mahjong page gets rooms as Lua tables, and returns them to native code as JSON text.
TEST(ThemeRecords, CrossToScriptsAndBack) {
    Headless app;
    BasicThemeDataList rooms;
    const char* const answer = R"({"BasicThemeDataList": {"list": [
        {"themeInfo": {"themeName": "MJ_1", "themeTitle": "新手廳", "maxPlayers": 4}, "lobbyId": 300, "isEnable": true, "dei": 50}]}})";
    EXPECT_FALSE(ReadLuaJson(answer, "BasicThemeDataList", rooms));  // false because most members are missing
    ASSERT_EQ(rooms.list.size(), 1u);
    BasicThemeData& room = rooms.list[0];
    EXPECT_EQ(room.themeInfo.themeTitle, L"新手廳");
    EXPECT_EQ(static_cast<int>(room.lobbyId), 300);
    EXPECT_TRUE(room.isEnable && room.isChangeThree);

    room.time = {10, 20};
    const engine::ScriptValue table = room.GetLuaTable();
    EXPECT_EQ(table.Get("themeInfo").Get("themeTitle").ToText(), "新手廳");
    EXPECT_EQ(table.Get("lobbyId").ToInt(), 44);
    EXPECT_EQ(table.Get("time").Get(2).ToInt(), 20);
}
