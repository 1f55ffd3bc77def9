#pragma once
#include <string>
#include <vector>

#include "script/LuaConnecter.h"

namespace PvMobile {

/// Connects a page with the script that draws it. The script finds the page's node under the page's name, and its handlers under
/// "NAME::handler". The page has this object as a member:
///     m_script.Open(GetLayerName(), this);
///     m_script.Event("OnClickHideLayer", {this, &MyLayer::OnClickHideLayer});
///     m_script.Run(path, "維修中", {this, &MyLayer::OnClickHideLayer});
class ScriptHost {
public:
    void Open(const std::string& name, engine::Node* node);
    void Event(const std::string& handler, engine::Slot call);
    void Function(const std::string& handler, LuaConnecter::Function call);
    void Returner(const std::string& handler, LuaConnecter::Returner call);

    /// Returns false if the file doesn't exist or the script fails.
    static bool Run(const std::string& path);
    /// Returns false if the file doesn't exist or the script fails. Then the player also gets a message box with the text `failure`, whose
    /// button calls `onOk`.
    static bool Run(const std::string& path, const std::string& failure, engine::Slot onOk = {});

    /// Calls NAME:function(argument) in the script, where NAME is the page's name. If the function doesn't exist or fails, this is traced,
    /// and the result is nil.
    engine::ScriptValue Call(const std::string& function, const engine::ScriptValue& argument = {}) const;

    void Close() { m_names.clear(); }  // unregisters the node and the handlers; the destructor does so, too

private:
    std::string m_name;
    std::vector<LuaRegistration> m_names;
};

}
