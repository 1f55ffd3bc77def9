#pragma once
#include <string>
#include <vector>

#include "script/LuaConnecter.h"

namespace PvMobile {

/// What a page offers to the script that draws it: its node under its name, and handlers under "NAME::handler". A member of the page.
///     m_script.Open(GetLayerName(), this);
///     m_script.Event("OnClickHideLayer", {this, &MyLayer::OnClickHideLayer});
///     m_script.Run(path, "維修中", {this, &MyLayer::OnClickHideLayer});
class ScriptHost {
public:
    void Open(const std::string& name, engine::Node* node);
    void Event(const std::string& handler, engine::Slot call);
    void Function(const std::string& handler, LuaConnecter::Function call);
    void Returner(const std::string& handler, LuaConnecter::Returner call);

    /// False: there is no such file, or the script ended in an error.
    static bool Run(const std::string& path);
    /// The same; then the player reads the text in a box, whose button calls `onOk`.
    static bool Run(const std::string& path, const std::string& failure, engine::Slot onOk = {});

    /// NAME:function(argument). Nil when there is no such function or it fails, which is traced.
    engine::ScriptValue Call(const std::string& function, const engine::ScriptValue& argument = {}) const;

    void Close() { m_names.clear(); }  // so does its end

private:
    std::string m_name;
    std::vector<LuaRegistration> m_names;
};

}
