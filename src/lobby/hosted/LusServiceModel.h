#pragma once
#include "app/names/LobbyLayerType.h"
#include "core/guarded/ConcurrentSequence.h"
#include "models/base/PokerServiceModel.h"
#include "script/commands/LuaCommandModel.h"

namespace PvMobile {

/// The model of a service whose page a script draws. It passes the service's commands to the script's model (see `LuaCommandModel`), one
/// at a time.
class LusServiceModel : public Pv2::PokerServiceModel {
public:
    /// `json` is true if the content of each command is a JSON text.
    LusServiceModel(Pv2::PokerServiceType type, bool json, Pv2::PokerServiceModelHost* host);

    void Start() override { m_model.CallModel("RequestStart"); }
    void Stop() override { m_model.CallModel("RequestStop"); }
    bool CheckService() { return m_model.CallModel("CheckService").ToBool(); }

    void OnLuaServiceCommand(const Pv2::Command& command) override { m_received.PushBack(command); }
    void ProcessCommand() override;
    void Clear() { m_received.Clear(); }

    // Facts from the catalogue
    LuaTarget GetLuaTarget() const { return m_model.GetServiceLuaTarget(); }
    std::string GetFileName() const { return m_model.GetServiceFileName(); }
    std::string GetLayerName() const;
    LOBBY_LAYER_TYPE GetLobbyType() const;
    int GetAmusementGameType() const;

private:
    void SendLuaCommand(const Pv2::Command& command) { SendCommand(command); }

    Velkor::ConcurrentDeque<Pv2::Command> m_received;
    const bool m_json;
    LuaCommandModel m_model;
};

}
