#pragma once
#include "core/Alive.h"
#include "net/records/PrizeCode.h"

namespace PvMobile {

/// Reports about a purchase. An app store can send some of them through `AppStoreProvider`; nothing sends the others.
class IStoreCallbacks : public Velkor::Watched {
public:
    virtual void OnUserCancelPurchase() {}
    virtual void OnNotifyRechargeLoading() {}
    virtual void OnUnlockLobbyButton() {}
    virtual void OnNotifyUpdatePurchaseData() {}
    virtual void QueryPurchaseData() {}
    virtual int OnUpdateIcoins(int) { return 0; }
    virtual void OnRechargeFailed() {}
    virtual void OnRechargeTimeout() {}
    virtual void OnRechargeServiceNotAvailable() {}
    virtual void OnRechargeEnter() {}
    virtual void OnReceiveQuotaCheckFails(int /*reason*/) {}
    virtual void PurchaseResponds() {}
    virtual void BuyProductComplete() {}
    virtual void OnUpDateDiamonds(int) {}

protected:
    ~IStoreCallbacks() = default;
};

/// Base of pages that trace most reports about a purchase. Each trace line begins with the page's name.
class TracingStoreCallbacks : public IStoreCallbacks {
public:
    void OnNotifyRechargeLoading() override { Trace("OnNotifyRechargeLoading"); }
    void OnNotifyUpdatePurchaseData() override { Trace("OnNotifyUpdatePurchaseData"); }
    void QueryPurchaseData() override { Trace("QueryPurchaseData"); }
    int OnUpdateIcoins(int) override;
    void OnRechargeFailed() override { Trace("OnRechargeFailed"); }
    void OnRechargeTimeout() override { Trace("OnRechargeTimeout"); }
    void OnRechargeServiceNotAvailable() override { Trace("OnRechargeServiceNotAvailable"); }
    void OnRechargeEnter() override { Trace("OnRechargeEnter"); }
    void OnReceiveQuotaCheckFails(int) override { Trace("OnReceiveQuotaCheckFails"); }
    void PurchaseResponds() override { Trace("PurchaseResponds"); }
    void BuyProductComplete() override { Trace("BuyProductComplete"); }

protected:
    explicit TracingStoreCallbacks(const char* name) : m_tracedAs(name) {}
    ~TracingStoreCallbacks() = default;

private:
    void Trace(const char* event) const;

    const char* const m_tracedAs;
};

/// Called when a `DepositModelAndroid` has received a list of products, or couldn't get one.
class DepositModelAndroidCallback : public Velkor::Watched {
public:
    virtual void OnProductSuccessCallback(const Pv2::PrizeKind&) {}
    virtual void OnProductErrorCallback(const Pv2::PrizeKind&) {}

protected:
    ~DepositModelAndroidCallback() = default;
};

}
