/*
 * Registers a page's node and handlers with `LuaConnecter`, runs the script and calls functions in
 * it. `Open` has to come first, because it sets the name that the handlers get as a prefix. The
 * registrations collect in `m_names` and last as long as their entries there.
 */
#include "lobby/pages/ScriptHost.h"

#include "engine/script/ScriptEngine.h"
#include "engine/system/Files.h"
#include "ui/layers/Boxes.h"

namespace PvMobile {

void ScriptHost::Open(const std::string& name, engine::Node* node) {
    // Opening again must not leave the previous node and handlers registered.
    Close();
    m_name = name;
    m_names.push_back(LuaConnecter::GetInstance()->RegisterNode(name, node));
}

void ScriptHost::Event(const std::string& handler, engine::Slot call) {
    m_names.push_back(LuaConnecter::GetInstance()->RegisterEvent(m_name + "::" + handler, std::move(call)));
}

void ScriptHost::Function(const std::string& handler, LuaConnecter::Function call) {
    m_names.push_back(LuaConnecter::GetInstance()->RegisterFunction(m_name + "::" + handler, std::move(call)));
}

void ScriptHost::Returner(const std::string& handler, LuaConnecter::Returner call) {
    m_names.push_back(LuaConnecter::GetInstance()->RegisterReturner(m_name + "::" + handler, std::move(call)));
}

bool ScriptHost::Run(const std::string& path) {
    LuaConnecter::GetInstance();  // its first call registers the program's classes, which the script needs
    return engine::Files::Exists(path) && engine::ScriptEngine::Run(path);
}

bool ScriptHost::Run(const std::string& path, const std::string& failure, engine::Slot onOk) {
    if (Run(path)) return true;
    TellPlayer(failure, std::move(onOk));
    return false;
}

engine::ScriptValue ScriptHost::Call(const std::string& function, const engine::ScriptValue& argument) const {
    // Before `Open` there is no name to call under, so the result is an empty value. `Close` keeps
    // the name, so calls after it still go to the script.
    return m_name.empty() ? engine::ScriptValue() : LuaConnecter::GetInstance()->TryLuaCall(m_name, function, argument);
}

}
