#pragma once
#include <cstdint>
#include <string>

namespace PvMobile {

// Words in the platform's names of deposit channels.
inline constexpr char ANDROID_PLAY[] = "Google Play";
inline constexpr char ANDROID_WEB[] = "Android";
inline constexpr char ANDROID_PLAY_V2[] = "購買";
inline constexpr char IOS_PLAY[] = "IOS國際充值";
inline constexpr char IOS_WEB[] = "ios網頁儲值";

/// The install-tracking service, which the host talks to.
class AppsFlyerImpl {
public:
    static void Initialize() {}
    static void SetCurrencyCode(const std::string& code);
    static void SendEvent(const std::string& name, const std::string& value);
    static void SetUserId(const std::string& id);
};

/// Events that the app reports to the install-tracking service.
class AppsEventCross : public AppsFlyerImpl {
public:
    static constexpr char CURRENCY_CODE_TWD[] = "TWD";
    static constexpr char EVENT_PURCHASE_DIAMOND[] = "Diamond";
    static constexpr char EVENT_PURCHASE_ICOIN[] = "Icoin";
    static constexpr char EVENT_PURCHASE_REGIST[] = "registration";

    /// Reports a completed deposit, also to Facebook, but only if the channel's name contains one of the constants from `ANDROID_PLAY` to
    /// `IOS_WEB`. Test builds report nothing.
    static void SendPurchaseDiamond(std::int32_t amount, const std::string& channel);
    /// `amount` is in coins; a hundredth of it is reported.
    static void SendPurchaseIcoins(std::int32_t amount, const std::string& channel);
};

}
