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

/// The products that the platform sells, and the address of the page where one is paid. Main thread only.
class DepositModelAndroid {
public:
    explicit DepositModelAndroid(std::shared_ptr<Pv2::IUserClient> userClient);
    ~DepositModelAndroid();
    void setCallback(DepositModelAndroidCallback* listener) { m_listener.Set(listener); }
    DepositModelAndroidCallback* getCallback() const { return m_listener.Get(); }
    void Process();  // every frame

    // A hidden list has the products' ids; there is one of coins only. A request that fails leaves the list as it was.
    void RequestProductList(Pv2::PrizeKind kind, bool hidden);
    bool IsNeedUpdateProductList(Pv2::PrizeKind kind) const;
    bool GetProductList(Pv2::PrizeKind kind, std::vector<Pv2::ProductInfo>& out, bool hidden) const;  // false: none has come

    std::string GetPayWebURL(const Pv2::ProductInfo& product, const std::string& loginCode) const;

private:
    struct ProductListInfo {
        std::uint64_t updateTime = 0;  // of the tick clock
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
