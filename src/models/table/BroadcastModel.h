#pragma once
#include "models/base/PassChannel.h"
#include "models/base/PokerServiceModel.h"
#include "models/wire/table/BroadcastRecords.h"

namespace Pv2 {

class BroadcastModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvBroadcastInfo(const BroadcastMessage&) {}

protected:
    ~BroadcastModelCallbacks() = default;
};

/// The marquee messages of the platform and of the joined games, for every view that shows some. Main thread only.
class BroadcastModel : public PokerServiceModel {
public:
    BroadcastModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host);

    void Stop() override { m_listeners.Clear(); }
    void ProcessCommand() override;  // handles one command of a game, and one of the service

    void SetCallback(BroadcastModelCallbacks* view) { m_listeners.Add(view); }
    void RemoveCallback(const BroadcastModelCallbacks* view) { m_listeners.Remove(view); }

    void SetPassCommandHandler(IGameClient* game) { m_games.Listen(game); }
    void ResetPassCommandHandler(const IGameClient* game) { m_games.StopListening(game); }
    void OnGameCommand(const Command& command) { m_games.Push(command); }  // any thread

private:
    static const CommandTable<BroadcastModel> kCommands;
    static constexpr std::size_t kMostWaiting = 30;  // older messages are dropped

    void OnMessage(const BroadcastMessage& message);

    Listeners<BroadcastModelCallbacks> m_listeners;
    PassChannel m_games{PassType::Broadcast, kMostWaiting};
};

}
