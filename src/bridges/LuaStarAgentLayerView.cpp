/*
 * Passes script calls about the figures on to the shared `StarAgent` and returns its answers. Most
 * functions hand over arguments and results unchanged. The exception is
 * `GetAutoPlayPosScaleForLua`, which has to turn a native struct into a Lua table. This class
 * keeps no data of its own.
 */
#include "bridges/LuaStarAgentLayerView.h"

#include "models/StarAgent.h"

namespace PvMobile {
namespace {

// The instance is fetched at each call and dereferenced without a check, so it must exist whenever
// a script calls one of these functions.
StarAgent& Stars() { return *StarAgent::Instance(); }

// The nested position is flattened, so scripts find `x` and `y` next to `scale`. `packetNo` is the
// `value` from the answer, not a copy of the argument.
engine::ScriptValue GetAutoPlayPosScaleForLua(int packetNo) {
    const StarAgent::PosScale place = Stars().GetAutoPlayPosScale(packetNo);
    return engine::ScriptValue::NewTable(
        {{"packetNo", place.value}, {"x", place.position.x}, {"y", place.position.y}, {"scale", place.scale}});
}

}

void LuaStarAgentLayerView::RegisterLua() {
    // `StarAgent` has a registration of its own, which is made here along with this one.
    StarAgent::RegisterLua();
    // clang-format off
    OpenLuaController<LuaStarAgentLayerView>("MallModel").Has({
        {"getRoleDiffByActionForLua",          [](int packetNo, int action, int kind) { return Stars().getRoleDiffByActionForLua(packetNo, action, kind); }},
        {"getPacketByPacketNoForLua",          [](int packetNo) { return Stars().getPacketByPacketNoForLua(packetNo); }},
        {"getSelInfoForLua",                   [] { return Stars().getSelInfoForLua(); }},
        {"getavatarbythemeidForLua",           [](int id, bool byRole) { return Stars().getavatarbythemeidForLua(id, byRole); }},
        {"getRoleNameByPacketNoForLua",        [](int role) { return Stars().getRoleNameByPacketNoForLua(role); }},
        {"GetActionPreviewRateForLua",         [](int role) { return Stars().GetActionPreviewRateForLua(role); }},
        {"getRoleInfoForLua",                  [] { return Stars().getRoleInfoForLua(); }},
        {"getRoleExplanationByPacketNoForLua", [](int packetNo) { return Stars().getRoleExplanationByPacketNoForLua(packetNo); }},
        {"GetEmotionIconPositionForLua",       [](int packet, int picNo) { return Stars().GetEmotionIconPositionForLua(packet, picNo); }},
        {"GetBuyIconPosForLua",                [](int packetNo) { return Stars().GetBuyIconPosForLua(packetNo); }},
        {"GetStarIconPosForLua",               [](int packetNo) { return Stars().GetStarIconPosForLua(packetNo); }},
        {"GetAutoPlayPosScaleForLua",          &GetAutoPlayPosScaleForLua},
        {"GetConverRolePacketNoForLua",        [](int packetNo) { return Stars().GetConverRolePacketNoForLua(packetNo); }},
    });
    // clang-format on
}

}
