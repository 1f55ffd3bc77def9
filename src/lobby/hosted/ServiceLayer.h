#pragma once
#include <memory>

#include "lobby/pages/ScriptHost.h"
#include "models/PokerServiceType.h"
#include "ui/layers/SwitchLayerLua.h"

namespace PvMobile {

class LusServiceModel;

/// The page of one of the services that `CommonLobby` lists, drawn by the script that the service's model names.
class ServiceLayer : public SwitchLayerLua {
public:
    static ServiceLayer* create(Pv2::PokerServiceType service, LOBBY_LAYER_TYPE type);  // null if the service has no `LusServiceModel`
    ServiceLayer(std::shared_ptr<LusServiceModel> model, Pv2::PokerServiceType service, LOBBY_LAYER_TYPE type);
    ~ServiceLayer() override;

protected:
    void Create() override;
    void Destroy() override;
    void RegisterAndExecuteLua(const std::string& scriptPath, const std::string& loadResult) override;

private:
    void OnClickHideLayer();
    void OnClickRefillCoin();

    const std::shared_ptr<LusServiceModel> m_model;
    const Pv2::PokerServiceType m_service;
    ScriptHost m_script;
};

}
