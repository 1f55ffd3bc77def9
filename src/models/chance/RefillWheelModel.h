#pragma once
#include "models/base/PokerServiceModel.h"
#include "models/wire/chance/RefillWheelRecords.h"
#include "net/SequenceCommand.h"

namespace Pv2 {

class RefillWheelModelCallback : public Velkor::Watched {
public:
    virtual void OnRecvReplyPlate() {}  // the server has said where a paid spin stops
    virtual void OnRecvFreePlate() {}
    virtual void OnRecvPayPlate() {}
    virtual void OnRecvChargeDiamondResult() {}
    virtual void OnRecvNoPlate() {}
    virtual void OnRecvValuablePlatePrize() {}

protected:
    ~RefillWheelModelCallback() = default;
};

/// The prize wheel. It has two plates, which are sets of prizes: one for free spins, and one for spins that cost diamonds. Main thread
/// only.
class RefillWheelModel : public PokerServiceModel, public HasCallBackDelegate<RefillWheelModelCallback> {
public:
    enum DataState { NotAsked, Asked, NotReady, Ready, SpinAsked, SpinAnswered };
    using Prizes = std::vector<RefillWheelPrizeInfo>;

    RefillWheelModel(std::shared_ptr<IServiceClientForUser> serviceClient, PokerServiceModelHost* host);

    void ProcessCommand() override;
    void SetCallbackDelegate(RefillWheelModelCallback* listener) { SetCallBackDelegate(listener); }

    void RequestFreePlate();  // when the answer arrives, the model also requests the plate for paid spins
    void RequestPayPlate();
    void RequestDiamondFall();
    void SendResult(const RefillWheelPrizeInfo& prize);
    void SendPlayEnd();
    void SendReplyPlateAck() { SendCommand(Command(WheelCode::SpinSeen)); }

    int GetDataState(RefillWheelPrizeType type) const;
    bool GetPlateInfo(RefillWheelPlateInfo& out, RefillWheelPrizeType type) const;  // returns true if the plate is ready
    // These functions return false if there is no such prize.
    bool GetPrizeInfoList(Prizes& out, RefillWheelPrizeType type) const;
    bool GetFallPrizeInfo(Prizes& out, int& fallIndex, RefillWheelPrizeType type) const;
    bool GetBigPrizeInfo(Prizes& out) const;

    const DiamondComsuptionResult& GetChargeResult() const { return m_charge; }
    bool IsNewRefill();

    // What the last answer about the plate for free spins said. No screen uses these values yet.
    bool m_hasNotice = false;
    std::uint32_t m_noticeValue = 0;

private:
    struct Plate : RefillWheelPlateInfo {
        DataState state = NotAsked;
    };
    static const CommandTable<RefillWheelModel> kCommands;

    const Plate* FindPlate(RefillWheelPrizeType type) const;
    bool Collect(const Command& part, Plate& plate);
    void Notice(std::uint32_t value);

    void OnFreePlate(const Command& part);
    void OnPayPlate(const Command& part);
    void OnSpun(const RefillWheelPlateHint& hint);
    void OnNoPlate(std::uint32_t value);
    void OnChargeDiamondResult(const DiamondComsuptionResult& result);
    void OnBigPrizes(const RefillWheelValuablePlatePrize& prizes);

    Plate m_free, m_pay;
    SequenceCommandReceiver<RefillWheelPrizeInfo, RefillWheelPlateHint> m_collector;
    Prizes m_bigPrizes;
    DiamondComsuptionResult m_charge;
};

}
