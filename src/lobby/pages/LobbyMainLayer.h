#pragma once
#include "lobby/pages/ScriptHost.h"
#include "ui/layers/SwitchLayerLua.h"

namespace PvMobile {

/// The main page. A script draws it, and tells which page a tapped cell stands for.
class LobbyMainLayer : public SwitchLayerLua {
public:
    static LobbyMainLayer* create();
    LobbyMainLayer();
    bool Init() override;

protected:
    void Create() override;
    void Destroy() override;
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;

private:
    void OnCellClick(const engine::ScriptValue& layerType);
    void OnChangeLayer(int layerType);

    ScriptHost m_script;
    engine::Subscription m_onChangeLayer;
};

}
