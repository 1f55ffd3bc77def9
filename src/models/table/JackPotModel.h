#pragma once
#include "models/base/Listeners.h"
#include "models/base/PassChannel.h"
#include "models/wire/table/JackPotRecords.h"
#include "net/CommandTable.h"

namespace Pv2 {

class IUserClient;

/// The calls have no arguments: the new data is in the model's members.
class JackPotModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvJPSetting() {}
    virtual void OnRecvJPValue() {}
    virtual void OnRecvJPReward() {}
    virtual void OnRecvJPMsg() {}
    virtual void OnRecvJPRenew() {}
    virtual void OnRecvJPBroadcast() {}
    virtual void OnRecvJPValueBroadcast() {}

protected:
    ~JackPotModelCallbacks() = default;
};

/// The jackpots of one joined room. Main thread only.
class JackPotModel : public HasCallBackDelegate<JackPotModelCallbacks> {
public:
    JackPotModel(IUserClient* userClient, IGameClient* gameClient);

    void Init();  // starts to listen, and requests the settings; may be called again
    void End() { m_channel.StopListening(); }
    void ProcessCommand();  // call this regularly

    void SendJackPotCommand(const Command& command) const { m_channel.Send(command); }
    void OnJackPotCommand(const Command& command) { m_channel.Push(command); }  // any thread

    // The last record of each kind that has arrived.
    std::vector<JackPotSetting> m_settings;
    std::vector<JackPotValue> m_values;
    JackPotReward m_reward;
    JackPotMsg m_message;
    JackPotValue m_renewedValue;
    JackPotReward m_broadcastReward;
    JackPotValue m_broadcastValue;

private:
    static const CommandTable<JackPotModel> kCommands;

    void OnSettings(const std::vector<JackPotSetting>& settings);
    void OnValues(const std::vector<JackPotValue>& values);
    void OnWon(const JackPotReward& reward);
    void OnMessage(const JackPotMsg& message);
    void OnRenewed(const JackPotValue& value);
    void OnWonElsewhere(const JackPotReward& reward);
    void OnValueNotice(const JackPotValue& value);

    PassChannel m_channel;
};

}
