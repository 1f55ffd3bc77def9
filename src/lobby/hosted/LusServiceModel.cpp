/*
 * Queues a service's commands as they arrive and feeds them to the script's model when
 * `ProcessCommand` is called; the script's replies go out through the same object.
 */
#include "lobby/hosted/LusServiceModel.h"

#include "lobby/CommonLobby.h"

namespace PvMobile {

LusServiceModel::LusServiceModel(Pv2::PokerServiceType type, bool json, Pv2::PokerServiceModelHost* host)
    : PokerServiceModel(type, host),
      m_json(json),
      m_model(
          static_cast<std::uint8_t>(type), [this](std::uint8_t, const Pv2::Command& command) { SendLuaCommand(command); },
          ModelType::Service) {}

void LusServiceModel::ProcessCommand() {
    if (m_received.IsEmpty()) return;
    // Handles at most one command per call, so three waiting commands need three calls. The pop's
    // result decides whether `command` holds anything.
    if (Pv2::Command command; m_received.TryPopFront(command)) m_model.ProcessLuaServiceCommand(command, m_json);
}

std::string LusServiceModel::GetLayerName() const { return CommonLobby::Instance()->GetLayerName(m_serviceType); }
LOBBY_LAYER_TYPE LusServiceModel::GetLobbyType() const { return CommonLobby::Instance()->GetLobbyType(m_serviceType); }
int LusServiceModel::GetAmusementGameType() const { return static_cast<int>(CommonLobby::Instance()->GetAmusementGameType(m_serviceType)); }

}
