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
    virtual void OnRevCheckResult(CheckActivityResult&) {}  // only called if the player has got the prize
    virtual void OnClaimRefused(CheckActivityResult&) {}
    virtual void OnNoCheckResult() {}  // a claim got no answer, but new data of the player has arrived
    virtual void OnRevRefresh() {}

protected:
    ~DepositActivityModelCallbacks() = default;
};

/// Prizes for players who have deposited a certain amount.
class DepositActivityModel : public PokerServiceModel, public HasCallBackDelegate<DepositActivityModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override { RequestRefillMission(); }
    void Stop() override;
    void ProcessCommand() override;
    void Clear();  // resets `GetHasRefillMission`, and calls the view's `Clear`; all other data stays

    void RequestRefillMission();
    void RequestPlayerData(std::uint32_t groupId);
    void RequestCheckActivity(std::uint32_t groupId, std::uint32_t activityId);  // claims a prize, unless a claim for it is unanswered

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
    std::map<std::uint32_t, OpenClaims<std::uint32_t>> m_claims;  // by group; the keys inside are activities
    std::map<std::uint32_t, JustPaid<std::uint32_t>> m_paid;      // by group; the keys inside are activities
    bool m_hasRefillMission = false;
};

}
