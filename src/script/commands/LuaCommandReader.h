#pragma once
#include <map>
#include <optional>

#include "engine/script/ScriptValue.h"
#include "script/commands/LuaSructDefine.h"

namespace Pv2 {

class Command;

/// Turns a command's content into a table, by the structures that the scripts describe. It asks for each description once, so make one
/// for each command. Throws when the bytes don't fit, or a script fails.
class LuaCommandReader {
public:
    explicit LuaCommandReader(std::string modelName) : m_modelName(std::move(modelName)) {}

    /// What a script has answered as JSON text; what is missing there is traced and left out.
    static LuaSructDefine ReadDefine(const engine::ScriptValue& answer);
    const LuaSructDefine* GetLuaMemberList(const std::string& structName);  // null: the scripts have none

    /// From the command's read position on, which moves.
    engine::ScriptValue ReadLuaContent(const LuaSructDefine& define, const Command& from);

private:
    using Table = engine::ScriptValue;

    void AppendLuaContent(const Table& table, const std::string& structName, const LuaSructBase& member, const Command& from);
    Table ReadLuaType(const std::string& structName, const std::string& memberName, const Command& from);
    Table ReadArray(int element, int count, const std::string& structName, const LuaSructBase& member, const Command& from);
    void ReadSubCommand(const Table& table, const Command& from);
    void ReadSequenceCommand(const Table& table, const Command& from);

    const std::string& GetTypeName(const std::string& structName, const std::string& memberName);
    static int ReadArraySize(const std::string& structName, const std::string& memberName);  // -1: the scripts have none

    const std::string m_modelName;
    std::map<std::string, std::optional<LuaSructDefine>> m_defines;
    std::map<std::pair<std::string, std::string>, std::string> m_typeNames;
    int m_depth = 0;
};

}
