#pragma once
#include "models/base/PokerServiceModel.h"
#include "models/wire/offers/DiamondVIPRecords.h"

namespace Pv2 {

class DiamondVIPModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvDiamondVIPInfo(const DiamondVIPInfo&) {}
    virtual void OnRecvDiamondVIPPrize(std::uint8_t /*result*/) {}

protected:
    ~DiamondVIPModelCallbacks() = default;
};

/// The player's diamond VIP activity and its prize.
class DiamondVIPModel : public PokerServiceModel, public HasCallBackDelegate<DiamondVIPModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Stop() override { m_listener.Set(nullptr); }
    void ProcessCommand() override;

    void RequestDiamondVIPInfo();
    void RequestDiamondVIPPrize();

    void GetVIPInfo(DiamondVIPInfo& out) const { out = m_info; }
    bool IsHaveVIPActivity() const;  // true while an activity runs; its end, if it has one, is compared with the device's clock
    bool IsHavePrizeCanGet() const { return IsHaveVIPActivity() && !m_info.prizeReceived; }

private:
    static const CommandTable<DiamondVIPModel> kCommands;
    void OnInfo(const DiamondVIPInfo& info);
    void OnPrize(std::uint8_t result);
    void OnNewDay();

    DiamondVIPInfo m_info;
};

}
