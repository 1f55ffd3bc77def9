#pragma once
#include <map>
#include <memory>
#include <vector>

#include "app/web/WebObject.h"
#include "lobby/store/ProductInfo.h"
#include "lobby/store/StoreCallbacks.h"
#include "models/base/Listeners.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// The lists of products that the platform sells for real money, and the address of the page on which the player pays for one. Main thread
/// only.
class DepositModelAndroid {
public:
    explicit DepositModelAndroid(std::shared_ptr<Pv2::IUserClient> userClient);
    ~DepositModelAndroid();
    void setCallback(DepositModelAndroidCallback* listener) { m_listener.Set(listener); }
    DepositModelAndroidCallback* getCallback() const { return m_listener.Get(); }
    void Process();  // call this regularly while a request is open

    // With `hidden`, these functions use the list for the quick offer (`CollapseView`), whose products are bought in the host's store. Only
    // that list contains product ids, and it exists for coins only. After a failed request, the old list stays.
    void RequestProductList(Pv2::PrizeKind kind, bool hidden);
    bool IsNeedUpdateProductList(Pv2::PrizeKind kind) const;
    bool GetProductList(Pv2::PrizeKind kind, std::vector<Pv2::ProductInfo>& out, bool hidden) const;  // false if no list has arrived yet

    std::string GetPayWebURL(const Pv2::ProductInfo& product, const std::string& loginCode) const;

private:
    struct ProductListInfo {
        std::uint64_t updateTime = 0;  // milliseconds of `TickClock`
        std::vector<Pv2::ProductInfo> products;
    };

    std::string GetProductUrl(Pv2::PrizeKind kind, bool hidden) const;
    void OnProductListSuccess(Pv2::PrizeKind kind, bool hidden);
    WebObject& RequestOf(Pv2::PrizeKind kind) { return kind == Pv2::PrizeKind::Money ? m_coinRequest : m_diamondRequest; }

    const std::shared_ptr<Pv2::IUserClient> m_userClient;
    const int m_vipLevel;
    const std::string m_packageName;
    Pv2::Listener<DepositModelAndroidCallback> m_listener;
    std::map<Pv2::PrizeKind, ProductListInfo> m_lists, m_hiddenLists;
    WebObject m_coinRequest, m_diamondRequest;
};

}
