/*
 * Shows and hides a pop-over whose script is run once, in `Init`, while the pop-over is still
 * invisible.
 */
#include "lobby/hosted/LuaPopoverLayer.h"

#include "core/trace/Trace.h"
#include "lobby/pages/LayerFacade.h"

namespace PvMobile {

LuaPopoverLayer* LuaPopoverLayer::create(const PopoverLayerObject& record) { return MakePage<LuaPopoverLayer>(record); }

LuaPopoverLayer::LuaPopoverLayer(PopoverLayerObject record) : PopoverLayer(record.layerType), m_record(std::move(record)) {}

bool LuaPopoverLayer::Init() {
    m_script.Open(m_record.layerName, this);
    m_script.Function("Show", {this, &PopoverLayer::Show});
    m_script.Function("Hide", {this, &LuaPopoverLayer::Hide});
    SetVisible(false);

    Velkor::Trace::WriteInfo("LuaFilePath: %s", m_record.luaFileName);
    m_hasScriptRun = ScriptHost::Run(m_record.luaFileName);
    if (!m_hasScriptRun) Velkor::Trace::WriteInfo("INFO: %s - %s", "RegisterAndExecuteLua", "No lua file.");
    // A failed script doesn't fail `Init`; `RunShow` deals with it later through `m_hasScriptRun`.
    return true;
}

void LuaPopoverLayer::RunShow() {
    m_script.Call("RunShow");
    PopoverLayer::RunShow();
    if (!m_hasScriptRun) Hide();
}

void LuaPopoverLayer::Hide() {
    // Removal from the parent may drop the last other reference, so this one keeps the object
    // alive until the function ends.
    const engine::Strong<LuaPopoverLayer> keep(this);
    PopoverLayer::Hide();
    RemoveFromParent();
}

}
