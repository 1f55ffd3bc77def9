#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/script/ScriptValue.h"
#include "script/LuaRegistry.h"
#include "script/LuaTarget.h"

namespace Pv2 {
class Command;
}

namespace PvMobile {

enum class ModelType { Game = 1, Service = 2 };

/// Stands between the platform's commands and the model table of one game or service that scripts play. While it lives scripts send by
/// "LuaCommandModel::SendLuaCommand_TYPE_IDENTIFIER" and its kin. No failure of a script or of a command's bytes leaves it: that is
/// traced, and the command is lost. Main thread only.
class LuaCommandModel {
public:
    /// `type` is what the script has put there: a game's client id, which needn't be the identifier.
    using Send = std::function<void(std::uint8_t type, const Pv2::Command& command)>;

    LuaCommandModel(std::uint8_t identifier, Send send, ModelType modelType);
    LuaCommandModel(const LuaCommandModel&) = delete;

    // To the model table's "OnLuaCommand". `json`: the content is one text.
    void ProcessLuaGameCommand(const Pv2::Command& command, bool json) { Process(ModelType::Game, command, json); }
    void ProcessLuaServiceCommand(const Pv2::Command& command, bool json) { Process(ModelType::Service, command, json); }

    /// Calls a function of the model table; nil when there is none, or it fails.
    engine::ScriptValue CallModel(const std::string& function, const engine::ScriptValue& argument = {});

    // What the table "LuaModel" tells; empty where it doesn't.
    std::string GetGameModelName() { return GetModelName(ModelType::Game); }
    std::string GetServiceModelName() { return GetModelName(ModelType::Service); }
    std::string GetGameFileName() const { return AskText("GetGameFileName"); }
    std::string GetServiceFileName() const { return AskText("GetServiceFileName"); }
    LuaTarget GetGameLuaTarget() const { return AskTarget("GetGameLuaTarget"); }
    LuaTarget GetServiceLuaTarget() const { return AskTarget("GetServiceLuaTarget"); }

private:
    std::string AppendIdentifier(const std::string& base) const;
    const std::string& GetModelName(ModelType type);
    std::string AskText(const char* function) const;
    LuaTarget AskTarget(const char* function) const;

    void SendLuaCommand(const engine::ScriptValue& table);
    void SendLuaJsonCommand(const engine::ScriptValue& table);
    void SendLuaTypeCommand(const engine::ScriptValue& table);
    void SendAs(const char* path, std::uint8_t type, const Pv2::Command& command);

    void Process(ModelType type, const Pv2::Command& command, bool json);
    static void Deliver(const std::string& modelName, const Pv2::Command& command, bool json);

    const Send m_send;
    std::string m_modelName;  // once it is known
    const std::uint8_t m_identifier;
    const ModelType m_modelType;
    std::vector<LuaRegistration> m_registrations;
};

}
