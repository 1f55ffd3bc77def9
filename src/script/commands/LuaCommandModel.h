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

/// Connects a game or service that is written in Lua with the platform. Its script has a global table, the model, which gets the platform's
/// commands. As long as this object exists, the script can send commands with functions such as "LuaCommandModel::SendLuaCommand_1_42",
/// where 1 is the `ModelType` and 42 the identifier: the client id of the game, or the number of the service. If a script fails or a
/// command can't be read, this is traced and the command is dropped. Main thread only.
class LuaCommandModel {
public:
    /// `type` comes from the script: the client id of the game through which the command is sent, which may be another game. Services
    /// ignore it.
    using Send = std::function<void(std::uint8_t type, const Pv2::Command& command)>;

    LuaCommandModel(std::uint8_t identifier, Send send, ModelType modelType);
    LuaCommandModel(const LuaCommandModel&) = delete;

    // Pass a command to the model's function "OnLuaCommand", if the model knows its type. With `json`, its content is a JSON text, which
    // the script gets as it is.
    void ProcessLuaGameCommand(const Pv2::Command& command, bool json) { Process(ModelType::Game, command, json); }
    void ProcessLuaServiceCommand(const Pv2::Command& command, bool json) { Process(ModelType::Service, command, json); }

    /// Calls a function of the model. Returns nil if it doesn't exist or fails.
    engine::ScriptValue CallModel(const std::string& function, const engine::ScriptValue& argument = {});

    // Return what the scripts' global table "LuaModel" knows about this game or service, or an empty text or target.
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
    std::string m_modelName;  // empty until it is needed
    const std::uint8_t m_identifier;
    const ModelType m_modelType;
    std::vector<LuaRegistration> m_registrations;
};

}
