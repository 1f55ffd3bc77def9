#pragma once
#include <functional>

#include "models/wire/items/FinanceRecords.h"
#include "net/records/PrizeItemContent.h"

namespace PvMobile {

/// The functions of `FinanceClient` that screens use. It has the prizes that the platform keeps until the player claims them.
class IFinanceClient {
public:
    /// The result of a claim whose answer was lost. Meanwhile, a new list of the waiting prizes has arrived, which shows whether the claim
    /// was successful.
    static constexpr std::uint8_t kNoAnswer = 255;
    using GetItemCallback = std::function<void(std::uint8_t /*a GetPrizeItemResult, or kNoAnswer*/, std::uint32_t /*prizeId*/)>;
    using NotifyCallback = std::function<void()>;

    /// Call this when a page opens. Requests the waiting prizes again if the service was unavailable since the last request.
    virtual void Renew() = 0;

    // These functions return false and leave `list` unchanged if the service isn't available.
    virtual bool GetVItemList(std::vector<Pv2::PrizeItemContent>& list) = 0;            // items that wait to be claimed
    virtual bool GetAlreadyGotVitemList(std::vector<Pv2::PrizeItemContent>& list) = 0;  // prizes claimed in the last 7 days, newest first

    /// Claims prizes. Returns false and sends nothing if the service isn't available, or if one of them was claimed and has no answer yet.
    virtual bool GetPrizeItem(const Pv2::ReqPrizeIds& ids) = 0;
    virtual bool IsClaimOpen(std::uint32_t prizeId) const = 0;  // true while the result of this prize's claim is unknown
    virtual void SetGetItemCallback(GetItemCallback callback) = 0;
    /// `callback` is called when a new list may have changed the waiting items, but not after a claim's answer.
    virtual void SetNotifyCallback(NotifyCallback callback) = 0;
    virtual void DetachCallbacks() = 0;

protected:
    ~IFinanceClient() = default;
};

}
