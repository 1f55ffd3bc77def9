/*
 * Passes marquee messages on to the listeners; those of the games, queued in m_games, and those of
 * the service share one command table and one handler.
 */
#include "models/table/BroadcastModel.h"

namespace Pv2 {

const CommandTable<BroadcastModel> BroadcastModel::kCommands = {{BroadcastCode::Message, &BroadcastModel::OnMessage}};

BroadcastModel::BroadcastModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host)
    : PokerServiceModel(std::move(serviceClient), PokerServiceType::Broadcast, host, kMostWaiting) {}

void BroadcastModel::ProcessCommand() {
    if (Command command; m_games.TryPop(command)) kCommands.Dispatch(*this, command);
    ProcessNext(kCommands);
}

void BroadcastModel::OnMessage(const BroadcastMessage& message) {
    // A message with priority 0 or without units reaches no listener.
    if (message.priority && !message.units.empty()) m_listeners.Tell(&BroadcastModelCallbacks::OnRecvBroadcastInfo, message);
}

}
