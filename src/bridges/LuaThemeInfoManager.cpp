/*
 * Lets scripts steer the shared `ThemeInfoManager` and read its rooms. Scripts choose a game, set
 * its scores and hand over found themes as JSON text, and the getters return lists with one Lua
 * table per room. `SetGameId` has to come before `SetScoreTable`, which takes the game from the
 * manager.
 */
#include "bridges/LuaThemeInfoManager.h"

#include "core/trace/Trace.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "script/LuaFields.h"
#include "script/LuaJson.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
using Velkor::Trace::WriteInfo;

ThemeInfoManager& Catalogue() { return *ThemeInfoManager::Instance(); }

void SetGameId(std::uint16_t gameId) {
    WriteInfo("LuaThemeInfoManager::SetGameId : %d", gameId);
    Catalogue().SetGameId(gameId);
}

void SetScoreTable(const std::vector<std::uint16_t>& scores) {
    for (const std::uint16_t score : scores) WriteInfo("LuaThemeInfoManager::SetScoreTable : %d", score);
    // The scores are set for the game chosen last. After `SetGameId(5)` they belong to game 5.
    Catalogue().SetScoreTable(scores, Catalogue().GetGameId());
}

// A call that lacks the game or the text is ignored, and the list of rooms stays as it was.
void OnFoundThemes(std::optional<std::uint16_t> gameId, std::optional<std::string> text) {
    if (!gameId || !text) return;
    Pv2::Poker::ExThemeInfoList themes;
    ReadLuaJson(*text, "ExThemeInfoList", themes);
    Catalogue().OnFoundThemes(*gameId, themes.list);
}

std::vector<ScriptValue> GetOptimalThemeData() {
    std::vector<ScriptValue> tables;
    for (const BasicThemeData& entry : Catalogue().GetOptionalThemeData()) tables.push_back(entry.GetLuaTable());
    return tables;
}

std::vector<ScriptValue> GetExThemeInfos() {
    std::vector<ScriptValue> tables;
    for (const Pv2::Poker::ExThemeInfo& theme : Catalogue().GetExThemeInfos()) {
        // `setting` is the table inside the one just added, so the changes below reach the script.
        const ScriptValue setting = tables.emplace_back(ToLuaTable(theme)).Get("setting");
        // Scripts get only the lowest byte of these two numbers.
        setting.Set("lobbyId", static_cast<std::uint8_t>(theme.setting.lobbyId));
        // A value of 300 arrives as 44, which is 300 - 256.
        setting.Set("changeThree", static_cast<std::uint8_t>(theme.setting.changeThree));
    }
    return tables;
}

}

void LuaThemeInfoManager::RegisterLua() {
    OpenLuaController<LuaThemeInfoManager>("ThemeInfoManager")
        .Has({
            {"GetGameId", [] { return Catalogue().GetGameId(); }},
            {"SetGameId", &SetGameId},
            {"SetScoreTable", &SetScoreTable},
            {"OnFoundThemes", &OnFoundThemes},
            {"Update", [] { Catalogue().Update(); }},
            {"GetOptimalThemeData", &GetOptimalThemeData},
            {"GetExThemeInfos", &GetExThemeInfos},
            {"GetAutoThemeData", [] { return Catalogue().GetAutoThemeData().GetLuaTable(); }},
        });
}

}
