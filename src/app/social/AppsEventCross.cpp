/*
 * Reports deposits to the install-tracking service and to Facebook. Both purchase methods end in
 * `SendPurchase`, which stops in builds that aren't released, sets the currency, and then lets the
 * words in the channel's name decide whether anything is sent.
 */
#include "app/social/AppsEventCross.h"

#include "app/device/HostMethods.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/social/FacebookCross.h"

namespace PvMobile {
namespace {

void SendPurchase(const std::string& event, std::int32_t value, const std::string& channel) {
    if (!IsReleased()) return;
    // The tracking event itself carries only a number, so the currency is set before it.
    AppsEventCross::SetCurrencyCode(AppsEventCross::CURRENCY_CODE_TWD);

    // Finds the word anywhere in the name, but upper and lower case must match.
    const auto holds = [&channel](const char* word) { return channel.find(word) != channel.npos; };
    const auto send = [&] {
        AppsEventCross::SendEvent(event, std::to_string(value));
        FacebookCross::Instance()->SendPurchaseEvent(AppsEventCross::CURRENCY_CODE_TWD, event, "", static_cast<float>(value));
    };
    // One condition for three words, so a name such as "Google Play Android" is sent once here,
    // not twice.
    if (holds(ANDROID_PLAY) || holds(ANDROID_WEB) || holds(ANDROID_PLAY_V2)) send();
    // A channel whose name passes both of these checks is reported twice.
    if (!IsAppleTest() && (holds(IOS_PLAY) || holds(IOS_WEB))) send();
}

}

void AppsFlyerImpl::SetCurrencyCode(const std::string& code) { CallHost("AppsFlyerManager.SetCurrencyCode", code); }
void AppsFlyerImpl::SendEvent(const std::string& name, const std::string& value) { CallHost("AppsFlyerManager.SendEvent", name, value); }
void AppsFlyerImpl::SetUserId(const std::string& id) { CallHost("AppsFlyerManager.SendUserId", id); }

void AppsEventCross::SendPurchaseDiamond(std::int32_t amount, const std::string& channel) {
    SendPurchase(EVENT_PURCHASE_DIAMOND, amount, channel);
}

void AppsEventCross::SendPurchaseIcoins(std::int32_t amount, const std::string& channel) {
    // The division drops the remainder: 12345 coins are reported as 123, and fewer than 100 as 0.
    SendPurchase(EVENT_PURCHASE_ICOIN, amount / 100, channel);
}

}
