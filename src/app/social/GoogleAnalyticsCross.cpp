/*
 * Passes analytics calls straight to the host's `GaManager`, with the arguments in the order in
 * which they came. Nothing is stored or checked on the way and no result comes back, so a caller
 * can't learn from these methods whether a report was sent.
 */
#include "app/social/GoogleAnalyticsCross.h"

#include "app/device/HostMethods.h"
#include "core/Singleton.h"

namespace PvMobile {

GoogleAnalyticsCross* GoogleAnalyticsCross::Instance() { return Velkor::Singleton<GoogleAnalyticsCross>::Instance(); }

void GoogleAnalyticsCross::SetScreenName(const std::string& name) const { CallHost("GaManager.SetScreenName", name); }
void GoogleAnalyticsCross::SetProperty(const std::string& key, const std::string& value) const {
    CallHost("GaManager.SetProperty", key, value);
}
void GoogleAnalyticsCross::SetUserId(const std::string& id) const { CallHost("GaManager.SetUserId", id); }
void GoogleAnalyticsCross::SetDimension(const std::string& text) const { CallHost("GaManager.SetDimension", text); }
void GoogleAnalyticsCross::SendSession(const std::string& text) const { CallHost("GaManager.SendSession", text); }

void GoogleAnalyticsCross::SendEvent(const std::string& category, const std::string& action, const std::string& label,
                                     std::int32_t value) const {
    // The method name and the order and types of the arguments must match what the host expects,
    // so change both sides together.
    CallHost("GaManager.SendEvent", category, action, label, value);
}

}
