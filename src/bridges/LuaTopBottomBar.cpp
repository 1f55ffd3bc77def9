/*
 * Turns a tap that a script reports into the native event `LobbyEvent::kButton`, with the button's
 * number as its first value.
 */
#include "bridges/LuaTopBottomBar.h"

#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"

namespace PvMobile {
namespace {

void ButtonEvent(int type) {
    Velkor::Trace::WriteInfo("[%s] btnType:%d", "ButtonEvent", type);
    engine::Events::Send(LobbyEvent::kButton, type, 0);
}

}

void LuaTopBottomBar::RegisterLua() { OpenLuaController<LuaTopBottomBar>("LuaTopBottomBar").Has({{"ButtonEvent", &ButtonEvent}}); }

}
