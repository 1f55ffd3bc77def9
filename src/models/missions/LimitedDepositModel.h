#pragma once
#include "models/base/PokerServiceModel.h"
#include "models/wire/missions/DepositRecords.h"

namespace Pv2 {

class LimitedDepositModelCallbacks : public Velkor::Watched {
public:
    virtual void ModelRequestLockMission(int) {}  // never called
    virtual void OnRefreshUI() {}                 // never called
    virtual void Clear() {}
    virtual void OnRecvMission(bool) {}  // never called
    virtual void OnRecvMissionNotify(const std::vector<LimitedDepositPrize>&) {}

protected:
    ~LimitedDepositModelCallbacks() = default;
};

/// Offers for a limited time to players who buy coins or diamonds.
class LimitedDepositModel : public PokerServiceModel, public HasCallBackDelegate<LimitedDepositModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override { RequestLimitedMission(); }
    void Stop() override;
    void ProcessCommand() override;
    void Clear();  // resets `GetHasLimitedMission`, and calls the view's `Clear`; the offers stay

    void RequestLimitedMission();
    bool GetHasLimitedMission() const { return m_hasLimitedMission; }
    const std::vector<LimitedDepositPrize>& GetPrizes() const { return m_prizes; }

private:
    static const CommandTable<LimitedDepositModel> kCommands;
    void OnOffers(const std::vector<LimitedDepositPrize>& offers);

    std::vector<LimitedDepositPrize> m_prizes;
    bool m_hasLimitedMission = false;
};

}
