/*
 * Turns the binary content of a command into nested Lua tables, using structure descriptions that
 * scripts supply. ReadLuaContent walks the members of one description and AppendLuaContent picks a
 * reader by type code; nested structures, arrays of them, sub-commands and sequences lead back to
 * ReadLuaContent. The methods share the command's read position, so members must be read strictly
 * in the order of the description. Structure descriptions and type names are cached in the reader,
 * while array sizes, sub-command names and sequence descriptions are requested each time.
 */
#include "script/commands/LuaCommandReader.h"

#include "core/trace/Exception.h"
#include "core/trace/Trace.h"
#include "engine/script/Binding.h"
#include "net/SequenceCommand.h"
#include "script/LuaConnecter.h"
#include "script/LuaJson.h"
#include "script/commands/LuaScalars.h"

namespace Pv2 {
namespace {

using engine::ScriptValue;
using Velkor::Trace::WriteWarning;

ScriptValue Ask(const std::string& table, const std::string& function, const ScriptValue& argument = {}) {
    return PvMobile::LuaConnecter::GetInstance()->LuaReturnCall(table, function, argument);
}

}

LuaSructDefine LuaCommandReader::ReadDefine(const ScriptValue& answer) {
    LuaSructDefine define;
    PvMobile::ReadLuaJson(answer, "LuaSructDefine", define);
    return define;
}

const LuaSructDefine* LuaCommandReader::GetLuaMemberList(const std::string& structName) {
    // The empty entry goes in before the script is asked, so a structure that no script describes
    // is remembered too and isn't requested again.
    const auto [known, isNew] = m_defines.try_emplace(structName);
    if (isNew) {
        if (const ScriptValue answer = Ask(structName, "GetMemberList")) known->second = ReadDefine(answer);
    }
    // std::map never moves its entries, so this pointer stays valid while nested reads add further
    // structures.
    return known->second ? &*known->second : nullptr;
}

const std::string& LuaCommandReader::GetTypeName(const std::string& structName, const std::string& memberName) {
    // A failed lookup stays in the map as an empty name, so its warning appears once per member
    // and not for each command.
    const auto [known, isNew] = m_typeNames.try_emplace({structName, memberName});
    if (!isNew) return known->second;
    if (const ScriptValue answer = Ask(structName, "GetMemberStruct", memberName))
        known->second = answer.ToText();
    else
        WriteWarning("GetTypeName Fail!!  StructName %s Member %s ", structName, memberName);
    return known->second;
}

int LuaCommandReader::ReadArraySize(const std::string& structName, const std::string& memberName) {
    const ScriptValue answer = Ask(structName, "GetArraySize", memberName);
    return answer ? answer.ToInt() : -1;
}

ScriptValue LuaCommandReader::ReadLuaContent(const LuaSructDefine& define, const Command& from) {
    // The depth goes down again when this object is destroyed, even if a nested read throws, so
    // the reader can still be used for the next command.
    const PvMobile::LuaNesting nesting(m_depth);
    const Table table = Table::NewTable();
    for (const LuaSructBase& member : define.memberList) AppendLuaContent(table, define.structName, member, from);
    return table;
}

void LuaCommandReader::AppendLuaContent(const Table& table, const std::string& structName, const LuaSructBase& member,
                                        const Command& from) {
    const int code = member.memberType;
    if (const PvMobile::LuaScalar* scalar = PvMobile::FindLuaScalar(code)) {
        table.RawSet(member.memberName, scalar->read(from));
    } else if (code == LUA_TYPE_STRUCT) {
        table.RawSet(member.memberName, ReadLuaType(structName, member.memberName, from));
    } else if (const int counted = PvMobile::CountedElement(code); counted >= 0) {
        // For example, code 53 gives element 3, so a 16-bit count and then that many 32-bit
        // integers are read.
        table.RawSet(member.memberName, ReadArray(counted, from.ReadContent<std::uint16_t>(), structName, member, from));
    } else if (const int fixed = PvMobile::FixedElement(code); fixed >= 0) {
        const int count = ReadArraySize(structName, member.memberName);
        // ReadArraySize gives -1 when no script answers, which is refused for every element type;
        // a size of 0 passes for structures only.
        if (count < (fixed == LUA_TYPE_STRUCT ? 0 : 1))
            throw Velkor::Exception(__LINE__, "LuaCommandReader.cpp", "AppendLuaContent", "Invalid argument");
        table.RawSet(member.memberName, ReadArray(fixed, count, structName, member, from));
    } else if (code == LUA_TYPE_SUB_COMMAND) {
        // Sub-commands and sequences put their results into this table under fixed keys; the
        // member's name isn't used.
        ReadSubCommand(table, from);
    } else if (code == LUA_TYPE_SEQUENCE) {
        ReadSequenceCommand(table, from);
    } else {
        Velkor::Trace::WriteInfo(" Unknow Type: %d, Name: %s", code, member.memberName);
    }
}

ScriptValue LuaCommandReader::ReadLuaType(const std::string& structName, const std::string& memberName, const Command& from) {
    if (const LuaSructDefine* define = GetLuaMemberList(GetTypeName(structName, memberName))) return ReadLuaContent(*define, from);
    WriteWarning("CommandType %d  StructName %s Can't GetMemberList %s !!", from.Type(), structName, memberName);
    return {};
}

ScriptValue LuaCommandReader::ReadArray(int element, int count, const std::string& structName, const LuaSructBase& member,
                                        const Command& from) {
    const Table array = Table::NewTable();
    for (int i = 1; i <= count; ++i) {
        // Elements of a fixed wide-text array become objects made by engine::ToScript, while those
        // of a counted one are narrowed to plain text by their scalar entry. The lookup can't give
        // null here, as element is between 1 and 10.
        const ScriptValue value = element == LUA_TYPE_STRUCT                          ? ReadLuaType(structName, member.memberName, from)
                                  : member.memberType == LUA_TYPE_FIXED_WSTRING_ARRAY ? engine::ToScript(from.ReadContent<std::wstring>())
                                                                                      : PvMobile::FindLuaScalar(element)->read(from);
        if (!value) break;  // unknown structure: one warning is enough
        array.RawSet(i, value);
    }
    return array;
}

void LuaCommandReader::ReadSubCommand(const Table& table, const Command& from) {
    // The inner command is taken out whole and its content is read from it alone, so the members
    // that follow in the outer one aren't affected if the content can't be described.
    const auto inner = from.ReadContent<Command>();
    table.RawSet("commandType", inner.Type());
    const ScriptValue name = Ask(m_modelName, "GetSubCommandStruct", Table::NewTable({{"type", from.Type()}, {"subType", inner.Type()}}));
    if (!name)
        return WriteWarning("ModelName :%s CommandType %d Can't GetSubCommandStruct subCmd %d !!", m_modelName, from.Type(), inner.Type());
    if (const LuaSructDefine* define = GetLuaMemberList(name.ToText())) table.RawSet("content", ReadLuaContent(*define, inner));
}

void LuaCommandReader::ReadSequenceCommand(const Table& table, const Command& from) {
    const auto header = from.ReadContent<SequenceCommandHeader>();
    table.RawSet("header", Table::NewTable({{"serialNumber", header.serial}, {"itemCount", header.count}, {"ended", header.last}}));

    const ScriptValue itemAnswer = Ask(m_modelName, "GetSequenceItems", from.Type());
    if (!itemAnswer) return WriteWarning("SequenceCommand %d Can't GetSequenceItem !!", from.Type());
    const LuaSructDefine item = ReadDefine(itemAnswer);
    const Table items = Table::NewTable();
    for (int i = 1; i <= header.count; ++i) items.RawSet(i, ReadLuaContent(item, from));
    table.RawSet("items", items);

    // The extension follows the items of the last part only, so it must be read after them and not
    // be expected in earlier parts.
    if (!header.last) return;
    if (const ScriptValue answer = Ask(m_modelName, "GetSequenceExtends", from.Type()))
        table.RawSet("extends", ReadLuaContent(ReadDefine(answer), from));
}

}
