/*
 * Builds a command from the member list that a script supplies, as the counterpart of
 * LuaCommandReader. AppendStruct walks a memberList and AppendCommandContent picks the way to
 * write each member by its type code; structures, arrays of them, sub-commands and sequences lead
 * back to AppendStruct. A sub-command is built as a complete command by the same Writer, so
 * m_depth counts nested structures and commands together.
 */
#include "script/commands/LuaCommandWriter.h"

#include "core/trace/Trace.h"
#include "script/commands/LuaScalars.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
using Pv2::Command;
using Velkor::Trace::WriteInfo;

struct ItemCount {
    int count;

    void WriteToStream(Velkor::MemoryWriter& writer) const {
        // 65535 items still fit. Without this check the cast below would turn 65536 into 0, and
        // the elements would follow a wrong count.
        if (count > std::numeric_limits<std::uint16_t>::max()) Velkor::ThrowTooManyItems();
        writer.WriteUint16(static_cast<std::uint16_t>(count));
    }
};

class Writer {
public:
    Command Write(std::uint8_t type, const ScriptValue& content) {
        Command command(type);
        AppendStruct(command, content);
        return command;
    }

private:
    void AppendStruct(Command& command, const ScriptValue& value) {
        // Nil writes nothing, which lets a command have no content and a sequence part have no
        // extension.
        if (!value) return;
        const LuaNesting nesting(m_depth);
        const ScriptValue members = value.Get("memberList");
        for (int i = 1, count = members.Length(); i <= count; ++i) {
            if (const ScriptValue entry = members.Get(i))
                AppendCommandContent(command, static_cast<std::uint8_t>(entry.Get("memberType").ToInteger()), entry.Get("member"));
            else
                WriteInfo("Command %d ConvertToCommand memberList is Nil !!", command.Type());
        }
    }

    // Code 0 is no scalar, so structures are tested for separately. Codes 65 to 75, the fixed
    // arrays, have no branch here: they are traced as unknown and nothing is written.
    void AppendCommandContent(Command& command, int code, const ScriptValue& value) {
        if (!value)
            WriteInfo("LuaCommandModel::AppendCommandContent() member isNil!! cmd :%d memberType: %d", command.Type(), code);
        else if (code == Pv2::LUA_TYPE_STRUCT || FindLuaScalar(code))
            AppendOne(command, code, value);
        else if (const int element = CountedElement(code); element >= 0)
            AppendArray(command, element, value);
        else if (code == Pv2::LUA_TYPE_SUB_COMMAND)
            command.WriteContent(Write(static_cast<std::uint8_t>(value.Get("commandType").ToInteger()), value.Get("content")));
        else if (code == Pv2::LUA_TYPE_SEQUENCE)
            AppendSequence(command, value);
        else
            WriteInfo("AppendCommandContent Unknow Type: %d, cmd: %d", code, command.Type());
    }

    void AppendOne(Command& command, int code, const ScriptValue& value) {
        // FindLuaScalar isn't checked for null here, because callers pass only code 0, a code it
        // has already accepted, or an array element from 0 to 10.
        code == Pv2::LUA_TYPE_STRUCT ? AppendStruct(command, value) : FindLuaScalar(code)->write(command, value);
    }

    void AppendArray(Command& command, int element, const ScriptValue& array) {
        const int count = array.Length();
        command.WriteContent(ItemCount{count});
        for (int i = 1; i <= count; ++i) AppendOne(command, element, array.Get(i));
    }

    // The script describes the sequence's header itself, with its serial number, end mark and count.
    void AppendSequence(Command& command, const ScriptValue& part) {
        AppendStruct(command, part.Get("header"));
        const ScriptValue items = part.Get("items");
        for (int i = 1, count = items.Length(); i <= count; ++i) AppendStruct(command, items.Get(i));
        AppendStruct(command, part.Get("extends"));
    }

    int m_depth = 0;
};

}

Command ConvertToCommand(const Pv2::LuaRefCommand& command) { return Writer().Write(command.commandType, command.value); }

}
