#pragma once
#include <map>
#include <optional>

#include "engine/script/ScriptValue.h"
#include "script/commands/LuaSructDefine.h"

namespace Pv2 {

class Command;

/// Converts a command's content to a Lua table. Scripts describe the structures in it. The reader requests a structure's description once,
/// and then keeps it. Throws if the content is too short for the description, or if a script fails.
class LuaCommandReader {
public:
    explicit LuaCommandReader(std::string modelName) : m_modelName(std::move(modelName)) {}

    /// Reads a description from the JSON text that a script has returned. Missing members are traced.
    static LuaSructDefine ReadDefine(const engine::ScriptValue& answer);
    const LuaSructDefine* GetLuaMemberList(const std::string& structName);  // null if no script describes it

    /// Reads from the command's read position, and moves it.
    engine::ScriptValue ReadLuaContent(const LuaSructDefine& define, const Command& from);

private:
    using Table = engine::ScriptValue;

    void AppendLuaContent(const Table& table, const std::string& structName, const LuaSructBase& member, const Command& from);
    Table ReadLuaType(const std::string& structName, const std::string& memberName, const Command& from);
    Table ReadArray(int element, int count, const std::string& structName, const LuaSructBase& member, const Command& from);
    void ReadSubCommand(const Table& table, const Command& from);
    void ReadSequenceCommand(const Table& table, const Command& from);

    const std::string& GetTypeName(const std::string& structName, const std::string& memberName);
    static int ReadArraySize(const std::string& structName, const std::string& memberName);  // returns -1 if no script knows it

    const std::string m_modelName;
    std::map<std::string, std::optional<LuaSructDefine>> m_defines;
    std::map<std::pair<std::string, std::string>, std::string> m_typeNames;
    int m_depth = 0;
};

}
