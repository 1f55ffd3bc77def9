#pragma once
#include "models/base/Listeners.h"
#include "models/base/PassChannel.h"
#include "models/wire/table/EmotionRecords.h"
#include "net/CommandTable.h"

namespace Pv2 {

class IUserClient;

class EmotionModelCallbacks : public Velkor::Watched {
public:
    virtual void OnEmotionRoleInfo(const std::vector<NewRoleData>&) {}
    virtual void OnEmotionPaidRoleInfo(const std::vector<RolePaidInfo>&) {}
    virtual void OnEmotionInfo(EmotionInfo) {}
    virtual void OnEmotionRefuse(EmotionRefuse) {}

protected:
    ~EmotionModelCallbacks() = default;
};

/// The emotes that players send each other at one table. A role is a set of emotes. Main thread only.
class EmotionModel : public HasCallBackDelegate<EmotionModelCallbacks> {
public:
    EmotionModel(IUserClient* userClient, IGameClient* gameClient);

    void Init();  // starts to listen, and requests the roles
    void End() { m_channel.StopListening(); }
    void ProcessCommand();  // call this regularly

    void RequestRoleInfo() const { SendEmotionCommand(Command(EmotionCode::Roles)); }
    void RequestPaidRoleInfo() const { SendEmotionCommand(Command(EmotionCode::PaidRoles)); }
    // The next three functions do nothing if the player can't use the role.
    void SendEmotiomToAll(std::uint8_t roleId, std::uint8_t facialId) const;
    void SendEmotiomToGroup(std::uint8_t roleId, std::uint8_t facialId) const;
    void SendEmotiomToSomeone(std::uint8_t roleId, std::uint8_t facialId, std::uint32_t accountId) const;
    void SendEmotionCommand(const Command& command) const { m_channel.Send(command); }
    void OnEmotionCommand(const Command& command) { m_channel.Push(command); }  // any thread

    // Roles may cost something until a certain time, and a payment is valid for a limited time. These functions use the device's clock.
    bool IsPaidRole(std::uint8_t roleId) const;
    bool IsNeedToPay(std::uint8_t roleId) const;
    bool CanUseTheRole(std::uint8_t roleId) const { return !IsNeedToPay(roleId) || IsPaidRole(roleId); }

    const std::vector<NewRoleData>& GetRoleDataList() const { return m_roles; }
    const std::vector<RolePaidInfo>& GetRolePaidInfoList() const { return m_paid; }
    NewRoleData GetRoleData(std::uint8_t roleId) const;  // empty if there is none
    RolePaidInfo GetRolePaidInfo(std::uint8_t roleId) const;

private:
    static const CommandTable<EmotionModel> kCommands;

    void OnRoles(const std::vector<NewRoleData>& roles);
    void OnPaidRoles(const std::vector<RolePaidInfo>& paid);
    void OnEmotion(const EmotionInfo& info) { m_listener.Tell(&EmotionModelCallbacks::OnEmotionInfo, info); }
    void OnRefused(const EmotionRefuse& refusal) { m_listener.Tell(&EmotionModelCallbacks::OnEmotionRefuse, refusal); }

    PassChannel m_channel;
    std::vector<NewRoleData> m_roles;
    std::vector<RolePaidInfo> m_paid;
};

}
