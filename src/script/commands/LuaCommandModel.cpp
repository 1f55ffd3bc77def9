#include "script/commands/LuaCommandModel.h"

#include "core/text/Format.h"
#include "core/trace/ExceptionCatcher.h"
#include "core/trace/Trace.h"
#include "net/records/JsonValue.h"
#include "script/LuaConnecter.h"
#include "script/LuaJson.h"
#include "script/commands/LuaCommandReader.h"
#include "script/commands/LuaCommandWriter.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
using Pv2::Command;
using Velkor::Trace::WriteWarning;

constexpr char kModels[] = "LuaModel";

LuaConnecter& Scripts() { return *LuaConnecter::GetInstance(); }
std::uint8_t ByteOf(const ScriptValue& table, const char* key) { return static_cast<std::uint8_t>(table.Get(key).ToInteger()); }

Pv2::LuaRefCommand ConvertToLuaRefCommand(const ScriptValue& table) {
    return {ByteOf(table, "type"), ByteOf(table, "commandType"), table.Get("memberList")};
}

}

LuaCommandModel::LuaCommandModel(std::uint8_t identifier, Send send, ModelType modelType)
    : m_send(std::move(send)), m_identifier(identifier), m_modelType(modelType) {
    Scripts().ExecuteLuaFile("Lua/Connecter/LuaModel.lua");
    const std::pair<const char*, void (LuaCommandModel::*)(const ScriptValue&)> paths[] = {
        {"LuaCommandModel::SendLuaCommand", &LuaCommandModel::SendLuaCommand},
        {"LuaCommandModel::SendLuaJsonCommand", &LuaCommandModel::SendLuaJsonCommand},
        {"LuaCommandModel::SendLuaTypeCommand", &LuaCommandModel::SendLuaTypeCommand},
    };
    for (const auto& path : paths) {
        const auto call = [this, method = path.second](const ScriptValue& table) { (this->*method)(table); };
        m_registrations.push_back(Scripts().RegisterFunction(AppendIdentifier(path.first), call));
    }
}

std::string LuaCommandModel::AppendIdentifier(const std::string& base) const {
    return Velkor::Sprintf("%s_%d_%d", base, m_modelType, m_identifier);
}

// Calls to scripts

const std::string& LuaCommandModel::GetModelName(ModelType type) {
    if (m_modelName.empty()) m_modelName = AskText(type == ModelType::Game ? "GetGameModelName" : "GetServiceModelName");
    if (m_modelName.empty()) WriteWarning("Can't Find ModelName identifier :%d !!", m_identifier);
    return m_modelName;
}

std::string LuaCommandModel::AskText(const char* function) const {
    const ScriptValue answer = Scripts().TryLuaCall(kModels, function, m_identifier);
    return answer.GetKind() == ScriptValue::Kind::Text ? answer.ToText() : std::string();
}

LuaTarget LuaCommandModel::AskTarget(const char* function) const {
    LuaTarget target;
    AskLuaJson(kModels, function, m_identifier, "LuaTarget", target);
    return target;
}

ScriptValue LuaCommandModel::CallModel(const std::string& function, const ScriptValue& argument) {
    const std::string& name = GetModelName(m_modelType);
    return name.empty() ? ScriptValue() : Scripts().TryLuaCall(name, function, argument);
}

// Sending. LuaConnecter traces the exceptions of these functions.

void LuaCommandModel::SendLuaCommand(const ScriptValue& table) {
    const Pv2::LuaRefCommand command = ConvertToLuaRefCommand(table);
    SendAs("SendLuaCommand", command.type, ConvertToCommand(command));
}

void LuaCommandModel::SendLuaJsonCommand(const ScriptValue& table) {
    Command command(ByteOf(table, "commandType"));
    if (const ScriptValue content = table.Get("content")) {
        Pv2::JsonValue json;
        if (std::string errors; !json.TryParse(content.ToText(), &errors))
            return WriteWarning("SendLuaJsonCommand - the content of command %d is no JSON text. %s", command.Type(), errors);
        command.WriteContent(json);
    }
    SendAs("SendLuaJsonCommand", ByteOf(table, "type"), command);
}

void LuaCommandModel::SendLuaTypeCommand(const ScriptValue& table) {
    Command command(ByteOf(table, "commandType"));
    const ScriptValue content = table.Get("content");
    if (ByteOf(table, "contentType") == Pv2::LUA_TYPE_INT_ARRAY && content) command.WriteContent(content.ToInt());
    SendAs("SendLuaTypeCommand", ByteOf(table, "type"), command);
}

void LuaCommandModel::SendAs(const char* path, std::uint8_t type, const Command& command) {
    const Velkor::ExceptionCatcher call(m_send, type, command);
    if (call.IsCaught())
        Velkor::Trace::Report("WARNING", path, "LuaCommandModel::SendLuaCommand throws")
            .Info("type: %d commandType: %d", type, command.Type());
}

// Receiving

void LuaCommandModel::Process(ModelType type, const Command& command, bool json) {
    const std::string name = GetModelName(type);  // a copy, because the script may cause this object to be destroyed
    try {
        Deliver(name, command, json);
    } catch (const std::exception& error) {
        WriteWarning("ProcessLuaCommand - %s loses command %d: %s", name, command.Type(), error.what());
    }
}

void LuaCommandModel::Deliver(const std::string& modelName, const Command& command, bool json) {
    const ScriptValue answer = Scripts().LuaReturnCall(modelName, "GetCommandStruct", command.Type());
    if (!answer) return;

    const ScriptValue table = ScriptValue::NewTable({{"commandType", command.Type()}});
    if (const std::string structName = answer.ToText(); !structName.empty()) {
        // Read from a copy, which ends where the content ends. The buffer of a command that this program has built is larger than its
        // content, so a read with a wrong description of the structure wouldn't fail there.
        const Command content(command.Type(), command.Content().data(), command.ContentLength());
        Pv2::LuaCommandReader reader(modelName);
        if (json)
            table.RawSet("content", content.ReadContent<std::string>());
        else if (const Pv2::LuaSructDefine* define = reader.GetLuaMemberList(structName))
            table.RawSet("content", reader.ReadLuaContent(*define, content));
        else
            return WriteWarning("ModelName :%s CommandType %d  StructName %s Can't GetMemberList !!", modelName, command.Type(),
                                structName);
    }
    Scripts().LuaFunctionCall(modelName, "OnLuaCommand", table);
}

}
