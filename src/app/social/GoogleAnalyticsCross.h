/*
 * Declares the reporting interface. The methods that send are virtual, so a subclass can replace
 * them, while the no-ops can't be overridden. The class has no fields, so calls share no state in
 * this object.
 */
#pragma once
#include <cstdint>
#include <string>

namespace PvMobile {

/// Reports screens and events to the analytics service, through the host. Thread-safe.
class GoogleAnalyticsCross {
public:
    // Carries no data; it only gives `SendPurchaseItem` a parameter type.
    struct PaymentItemEntry {};

    static GoogleAnalyticsCross* Instance();
    virtual ~GoogleAnalyticsCross() = default;

    virtual void SetScreenName(const std::string& name) const;
    virtual void SetProperty(const std::string& key, const std::string& value) const;
    virtual void SetUserId(const std::string& id) const;
    virtual void SetDimension(const std::string& text) const;
    virtual void SendSession(const std::string& text) const;
    virtual void SendEvent(const std::string& category, const std::string& action, const std::string& label, std::int32_t value) const;

    // No-ops on Android
    void InitialGa() const {}
    void OnResume() const {}
    void OnPause() const {}
    void SendPurchaseItem(const PaymentItemEntry&) const {}
};

}
