#pragma once
#include <map>

#include "models/base/OpenClaim.h"
#include "models/base/PokerServiceModel.h"
#include "models/wire/missions/DepositRecords.h"

namespace Pv2 {

class DepositActivityModelCallbacks : public Velkor::Watched {
public:
    virtual void ModelRequestLockMission(int) {}  // never called
    virtual void OnRefreshUI() {}                 // never called
    virtual void Clear() {}
    virtual void OnRecvMission(bool) {}  // never called
    virtual void OnRecvMissionSetting(std::vector<DepositActivityGroupData>&) {}
    virtual void OnRevPlayerData(PlayerData&) {}
    virtual void OnRevCheckResult(CheckActivityResult&) {}  // only of a claim that was paid
    virtual void OnClaimRefused(CheckActivityResult&) {}
    virtual void OnNoCheckResult() {}  // a claim stays without its answer; the player's data have come anew
    virtual void OnRevRefresh() {}

protected:
    ~DepositActivityModelCallbacks() = default;
};

/// Prizes for the sum that a player has paid in.
class DepositActivityModel : public PokerServiceModel, public HasCallBackDelegate<DepositActivityModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override { RequestRefillMission(); }
    void Stop() override;
    void ProcessCommand() override;
    void Clear();  // the groups and the player's data stay

    void RequestRefillMission();
    void RequestPlayerData(std::uint32_t groupId);
    void RequestCheckActivity(std::uint32_t groupId, std::uint32_t activityId);  // claims its prize, once until the answer has come

    bool GetHasRefillMission() const { return m_hasRefillMission; }
    void GetMissionSettings(std::vector<DepositActivityGroupData>& out) const { out = m_settings; }
    bool GetPlayerData(std::uint32_t groupId, PlayerData& out) const;

private:
    static const CommandTable<DepositActivityModel> kCommands;
    void OnGroups(std::vector<DepositActivityGroupData> groups);
    void OnPlayerData(PlayerData data);
    void OnChecked(CheckActivityResult result);
    void OnRefresh();

    std::vector<DepositActivityGroupData> m_settings;
    std::map<std::uint32_t, PlayerData> m_playerData;             // by group
    std::map<std::uint32_t, OpenClaims<std::uint32_t>> m_claims;  // by group, of its activities
    std::map<std::uint32_t, JustPaid<std::uint32_t>> m_paid;      // the same
    bool m_hasRefillMission = false;
};

}
