#pragma once
#include <optional>

#include "models/base/PokerServiceModel.h"
#include "models/wire/offers/GiftRecords.h"

namespace Pv2 {

class GodsendModelCallbacks : public Velkor::Watched {
public:
    virtual void OnRecvGiftInfo() {}
    virtual void OnRecvGiftResult() {}
    virtual void OnGiftTimeUp() {}  // the player may still claim the gift, but the service decides whether it is too late

protected:
    ~GodsendModelCallbacks() = default;
};

/// A gift that the platform offers for a short time.
class GodsendModel : public PokerServiceModel, public HasCallback<GodsendModelCallbacks> {
public:
    using PokerServiceModel::PokerServiceModel;
    void Start() override { AskHaveGift(); }
    void Stop() override { ResetCallback(); }
    void ProcessCommand() override;

    void AskHaveGift();
    void RequestRecvGift();  // claims the gift; does nothing if that was done before
    void ClearGiftInfo();

    const GiftInfo& GetGiftInfo() const { return m_gift; }
    int GetResult() const { return m_result; }  // answer to the last claim: a `GiftResult`, or another number after a failure
    bool IsRecvGiftNotice() const { return m_gift.count != 0; }
    bool GetIsGiftTime() const;
    bool IsTimeExpire(const Velkor::DateTime& time) const { return !IsRecvGiftNotice() || time >= m_gift.date; }

private:
    static const CommandTable<GodsendModel> kCommands;
    void SendGodsendCommand(const Command& command);
    void OnOffer(const GiftInfo& gift);
    void OnResult(std::uint8_t result);

    GiftInfo m_gift;
    int m_result = 0;
    std::optional<std::uint64_t> m_deadline;  // tick clock; the end of the countdown
    bool m_claimSent = false;
};

}
