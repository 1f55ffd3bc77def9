/*
 * Turns calls from Lua scripts into lobby events about waiting for a table. Each function
 * registered here sends one event and returns nothing to the script. Structured data arrives as
 * JSON text and is read into a record first.
 */
#include "bridges/table/LuaWaitJoinLayer.h"

#include "app/names/LobbyEvents.h"
#include "engine/script/module/Module.h"
#include "lobby/rooms/WaitJoinInfo.h"
#include "script/LuaJson.h"

namespace PvMobile {
namespace {

using engine::Events;
using engine::ScriptValue;

/// Returns a record with all fields that could be read from the JSON text.
template <class Record>
Record Read(const ScriptValue& text, const char* name) {
    Record record;
    // Without a text the record keeps its default values, and the event is still sent with it.
    if (text) ReadLuaJson(text, name, record);
    return record;
}

void SetCancelCallback(LuaWaitJoinLayer& self, const ScriptValue& function) {
    const engine::module::Handler onClickCancel(self, "cancel", function);
    // The lambda holds its own copy of the handler, since the local one is gone when the button is
    // clicked.
    Events::Send(LobbyEvent::kWaitJoinSet, engine::Slot(&self, [onClickCancel] { onClickCancel(); }));
}

void UpdatePlayerNames(const ScriptValue& text) {
    Events::Send(LobbyEvent::kWaitJoinUpdatePlayerNames, Read<WaitJoinPlayerNames>(text, "WaitJoinPlayerNames"));
}

}

void LuaWaitJoinLayer::RegisterLua() {
    OpenLuaNode<LuaWaitJoinLayer>("LuaWaitJoinLayer")
        .Has({
            {"SetCancelCallback", &SetCancelCallback},
            {"UpdatePendingNumber", [](int count) { Events::Send(LobbyEvent::kWaitJoinUpdate, count); }},
            {"UpdatePlayerNames", &UpdatePlayerNames},
            {"Show", [](const ScriptValue& text) { Events::Send(LobbyEvent::kWaitJoinShow, Read<WaitJoinInfo>(text, "WaitJoinInfo")); }},
            {"Hide", [] { Events::Send(LobbyEvent::kWaitJoinHide); }},
        });
}

}
