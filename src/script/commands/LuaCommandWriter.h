#pragma once
#include "engine/script/ScriptValue.h"
#include "net/Command.h"

namespace Pv2 {

/// A command that a script wants to send.
struct LuaRefCommand {
    std::uint8_t type = 0;  // for the sender: a game's client id
    std::uint8_t commandType = 0;
    engine::ScriptValue value;  // {memberList = {{memberType = …, member = …}, …}}, or nil
};

}

namespace PvMobile {

/// Writes the members in their order. Throws when one is of the wrong kind, or there is no room.
Pv2::Command ConvertToCommand(const Pv2::LuaRefCommand& command);

}
