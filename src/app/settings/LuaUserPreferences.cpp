/*
 * Passes script calls on to the one `UserPreferences`. The script object has no settings of its
 * own, so each instance, whether made by the constructor or by `GetInstance`, acts on the same
 * values.
 */
#include "app/settings/LuaUserPreferences.h"

#include "app/settings/UserPreferences.h"
#include "engine/script/Binding.h"

namespace PvMobile {
namespace {

UserPreferences& Preferences() { return *UserPreferences::Instance(); }

}

LuaUserPreferences* LuaUserPreferences::GetInstance() {
    // Made at the first call and shared by later ones; nothing here deletes it.
    static LuaUserPreferences* const instance = new LuaUserPreferences;
    return instance;
}

void LuaUserPreferences::RegisterLua() {
    using engine::ScriptValue;
    // The three getters return a table with one field, such as {isSoundOn = true}, so a script has
    // to read the field: the table itself counts as true in Lua.
    engine::ScriptNamespace("PvMobile")
        .Class<LuaUserPreferences>("LuaUserPreferences")
        .Has({
            engine::Constructor<LuaUserPreferences>(),
            engine::Static("GetInstance", &LuaUserPreferences::GetInstance),
            {"SetSound", [](bool on) { Preferences().SetSound(on); }},
            {"SetMusic", [](bool on) { Preferences().SetMusic(on); }},
            {"SetShock", [](bool on) { Preferences().SetShock(on); }},
            {"LuaGetisSoundOn", [] { return ScriptValue::NewTable({{"isSoundOn", Preferences().IsSoundOn()}}); }},
            {"LuaGetisMusicOn", [] { return ScriptValue::NewTable({{"isMusicOn", Preferences().IsMusicOn()}}); }},
            {"LuaGetisShockOn", [] { return ScriptValue::NewTable({{"isShockOn", Preferences().IsShockOn()}}); }},
            {"SetTransData", [](const std::string& data) { Preferences().transferData = data; }},
        });
}

}
