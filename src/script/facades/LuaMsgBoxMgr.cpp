/*
 * Lets scripts open and control message boxes through the one MsgBoxMgr. Script functions given
 * for the two answers are wrapped in slots, and the remaining arguments are passed on.
 */
#include "script/facades/LuaMsgBoxMgr.h"

#include "ui/layers/Boxes.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;

MsgBoxMgr& Boxes() { return *MsgBoxMgr::GetInstance(); }

void RequestLuaMsgBox(LuaMsgBoxMgr& self, int style, GivenText text, const ScriptValue& /*target*/, const ScriptValue& onOk,
                      const ScriptValue& onCancel, std::optional<std::uint32_t> stageId) {
    const auto handler = [&](const ScriptValue& function) {
        // The function is captured by copy, because the slot is called after this method has
        // returned. Nil gives an empty slot.
        return function ? engine::Slot(&self, [function] { function.TryCall(); }) : engine::Slot();
    };
    // A script that gives no stageId gets kCurrentStage. The target argument is accepted but
    // ignored.
    Boxes().RequestMsgBox(style, text, handler(onOk), handler(onCancel), stageId.value_or(MsgBoxMgr::kCurrentStage));
}

}

void LuaMsgBoxMgr::RegisterLua() {
    OpenLuaController<LuaMsgBoxMgr>("LuaMsgBoxMgr")
        .Has({
            {"RequestLuaMsgBox", &RequestLuaMsgBox},
            {"TellOfNoAnswer", &TellOfNoAnswer},
            {"CloseTopBox", [] { Boxes().CloseTopBox(); }},
            {"UpdateMsgBoxText", [](GivenText text) { Boxes().UpdateMsgBoxText(text); }},
            {"IsShowMsgBox", [] { return Boxes().IsShowMsgBox(); }},
            {"OnSetLock", [](bool locked) { Boxes().OnSetLock(locked); }},
            {"SetDelayShow", [](bool delay) { Boxes().setDelayShow(delay); }},
        });
}

}
