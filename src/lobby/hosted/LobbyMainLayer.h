#pragma once
#include "lobby/pages/ScriptHost.h"
#include "ui/layers/SwitchLayerLua.h"

namespace PvMobile {

/// The lobby's main page. A script draws it. When the player taps a cell, the script names the page that the cell opens.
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
