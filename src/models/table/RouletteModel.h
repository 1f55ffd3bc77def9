/*
 * Sends the player's roulette requests and keeps the latest state that the game has reported.
 * Requests go out through m_channel; received commands enter through OnCommand, which updates
 * m_data, reports a Change, or does both. The listener learns only the kind of change and fetches
 * the values with GetData.
 */
#pragma once
#include <mutex>

#include "models/base/PassChannel.h"
#include "models/wire/table/RouletteRecords.h"
#include "net/CommandTable.h"

namespace Pv2 {

class IUserClient;

class RouletteModelCallbacks {
public:
    // There is no 4: a received Leave only resets part of the data and isn't reported.
    enum Change { Info = 1, Plate = 2, Result = 3, NextRound = 5, Doubled = 6, Coins = 7, Notice = 8 };

    virtual ~RouletteModelCallbacks() = default;
    virtual void OnRouletteChange(Change change) = 0;  // called on the user client's worker thread
};

/// The roulette at a table. `IGameClient::RequireRouletteModel` creates it. It has no queue: commands are handled on the thread on which
/// they arrive. Thread-safe.
class RouletteModel {
public:
    struct Data {
        ClientRoulettePlayerInfo player;
        RouletteBeginInfo plate;
        // Both halves start at 4294967295, so a result of {0, 0} can be told from none. ResetData
        // doesn't restore this.
        std::pair<std::uint32_t, std::uint32_t> result{~0u, ~0u};
        std::uint32_t roundValue = 0, doubleValue = 0, coinValue = 0;
    };

    RouletteModel(IUserClient* userClient, IGameClient* gameClient);
    // The model doesn't keep the listener alive: its owner has to hold a shared pointer, and once
    // that is gone, changes are reported to nobody.
    void SetListener(std::weak_ptr<RouletteModelCallbacks> listener);

    void RequestRouletteInfo() const { SendRouletteCommand(Command(RouletteCode::Info)); }
    void RequestRoulettePlate() const { SendRouletteCommand(Command(RouletteCode::Plate)); }
    void SendRoulettePlateAck() const { SendRouletteCommand(Command(RouletteCode::Result)); }
    void RequestLeave() const { SendRouletteCommand(Command(RouletteCode::Leave)); }
    void RequestNextRound() const { SendRouletteCommand(Command(RouletteCode::NextRound)); }
    void RequestDouble() const { SendRouletteCommand(Command(RouletteCode::Double)); }
    void SendGotICoinsAck() const { SendRouletteCommand(Command(RouletteCode::Coins)); }
    void SendRouletteCommand(const Command& command) const { m_channel.Send(command); }

    Data GetData() const;
    bool IsRouletteScoreValid() const;
    // Also the handler of a received Leave command.
    void ResetData();

    void OnCommand(const Command& command);

private:
    using Change = RouletteModelCallbacks::Change;
    static const CommandTable<RouletteModel> kCommands;

    template <class Wire, auto member, Change change>
    void Store(const Wire& value);
    void OnResult(std::uint32_t first, std::uint32_t second);
    void OnNotice() { Tell(Change::Notice); }
    void Tell(Change change);

    const PassChannel m_channel;  // only for sending; the user client passes received commands to `OnCommand`
    // Guards m_data and m_listener; mutable, since the const getters lock it too.
    mutable std::mutex m_mutex;
    Data m_data;
    std::weak_ptr<RouletteModelCallbacks> m_listener;
};

}
