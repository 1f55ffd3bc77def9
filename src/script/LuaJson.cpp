#include "script/LuaJson.h"

#include <json/value.h>

#include "core/files/Json.h"
#include "core/records/JsonFields.h"
#include "core/trace/Trace.h"
#include "script/LuaConnecter.h"

namespace PvMobile {
namespace {

struct Member {
    const char* name;
    Velkor::RecordRef record;

    void Fields(Velkor::FieldVisitor& v) { v.Record(name, record); }
};

}

bool ReadLuaJson(const engine::ScriptValue& answer, const char* name, Velkor::RecordRef record) {
    if (answer.IsNil()) return false;
    Json::Value json;
    std::string errors;
    if (answer.GetKind() != engine::ScriptValue::Kind::Text || !Velkor::ParseJson(answer.ToText(), json, &errors)) {
        Velkor::Trace::WriteWarning("ReadLuaJson: the answer for %s is no JSON text. %s", name, errors);
        return false;
    }
    return Velkor::TryParseJson(json, Member{name, record});
}

bool AskLuaJson(const std::string& table, const std::string& function, const engine::ScriptValue& argument, const char* name,
                Velkor::RecordRef record) {
    return ReadLuaJson(LuaConnecter::GetInstance()->TryLuaCall(table, function, argument), name, record);
}

}
