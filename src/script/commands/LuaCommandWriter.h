#pragma once
#include "engine/script/ScriptValue.h"
#include "net/Command.h"

namespace Pv2 {

/// A command that a script wants to send.
struct LuaRefCommand {
    std::uint8_t type = 0;  // client id of the game through which the command is sent; ignored for services
    std::uint8_t commandType = 0;
    engine::ScriptValue value;  // {memberList = {{memberType = …, member = …}, …}}, or nil
};

}

namespace PvMobile {

/// Writes the members in their order. Throws if one has the wrong type, or if the command is full.
Pv2::Command ConvertToCommand(const Pv2::LuaRefCommand& command);

}
