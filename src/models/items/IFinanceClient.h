#pragma once
#include <functional>

#include "models/wire/items/FinanceRecords.h"
#include "net/records/PrizeItemContent.h"

namespace PvMobile {

/// What screens use of the prizes that the platform holds for the player.
class IFinanceClient {
public:
    static constexpr std::uint8_t kNoAnswer = 255;  // to a claim; the list of what waits has come anew instead
    using GetItemCallback = std::function<void(std::uint8_t /*a GetPrizeItemResult, or kNoAnswer*/, std::uint32_t /*prizeId*/)>;
    using NotifyCallback = std::function<void()>;

    virtual void Renew() = 0;  // for a page that opens: what waits is asked for again if the service has been away since

    // False, and the list stays as it is: the service is away.
    virtual bool GetVItemList(std::vector<Pv2::PrizeItemContent>& list) = 0;            // items that wait to be claimed
    virtual bool GetAlreadyGotVitemList(std::vector<Pv2::PrizeItemContent>& list) = 0;  // prizes of the last seven days, newest first

    /// False: it isn't sent, since the service is away, or one of them has no answer yet.
    virtual bool GetPrizeItem(const Pv2::ReqPrizeIds& ids) = 0;
    virtual bool IsClaimOpen(std::uint32_t prizeId) const = 0;  // it has none
    virtual void SetGetItemCallback(GetItemCallback callback) = 0;
    virtual void SetNotifyCallback(NotifyCallback callback) = 0;  // other items wait
    virtual void DetachCallbacks() = 0;

protected:
    ~IFinanceClient() = default;
};

}
