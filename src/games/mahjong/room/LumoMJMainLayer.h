#pragma once
#include "games/mahjong/room/TableWait.h"
#include "lobby/pages/ScriptHost.h"
#include "ui/layers/SwitchLayerLua.h"

namespace LumoMJ {

/// The mahjong room list. The script "LumoMjLayer" draws it and chooses the rooms that `TableWait` tries to join.
class LumoMJMainLayer : public PvMobile::SwitchLayerLua {
public:
    static LumoMJMainLayer* create();  // null if there is no `CommandMgr`
    explicit LumoMJMainLayer(const engine::Strong<CommandMgr>& manager);
    ~LumoMJMainLayer() override;

    void OnBackGame(engine::Object* sender) override;
    void playStarSound();

protected:
    void Create() override;
    void Destroy() override;
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;
    bool IsReady(float) override { return m_manager->IsRecvThemeInfo(); }
    void LayerProcess(float dt) override;

private:
    void StarDataAck();
    void OnCloseClick();
    void OnClickHideLayer();
    void OnClickButton(const engine::ScriptValue& layerType);
    void OnClickAutoPlay(const engine::ScriptValue& choice);

    const engine::Strong<CommandMgr> m_manager;
    TableWait m_wait;
    PvMobile::ScriptHost m_script;
    bool m_isScriptReady = false;
    Velkor::TimedBool m_refresh;
    unsigned m_starVoice = 0;
};

}
