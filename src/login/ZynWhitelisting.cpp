#include "login/ZynWhitelisting.h"

#include <json/value.h>

#include <ctime>

#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/settings/Whitelisting.h"
#include "core/files/Json.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "login/WebCall.h"

namespace PvMobile {
namespace {

constexpr char kIsOpen[] = "IsOpenWhitelisting";
constexpr char kDepositLimit[] = "WhitelistingDepositValues";
constexpr char kLoginLimit[] = "WhitelistingLoginCount";

void ZynWhitelistingJsonRequestCallBack(const engine::HttpAnswer& answer) {
    Json::Value limits;
    if (!answer.succeeded) {
        Velkor::Trace::WriteInfo("[ZynWhitelistingJsonRequestCallBack] QueryPlatformStatus response Error");
        return;
    }
    if (!Velkor::ParseJson(answer.body, limits) || !limits.isObject()) {
        Velkor::Trace::WriteInfo("[ZynWhitelistingJsonRequestCallBack] QueryPlatformStatus JSON Error");
        return;
    }
    UserPreferences& preferences = *UserPreferences::Instance();
    if (const Json::Value& open = limits["IsOpenForAndroid"]; open.isBool()) preferences.SetKeyAndValue(kIsOpen, open.asBool());
    if (const Json::Value& values = limits["DepositValues"]; values.isInt()) preferences.SetKeyAndInteger(kDepositLimit, values.asInt());
    if (const Json::Value& count = limits["LoginCount"]; count.isInt()) preferences.SetKeyAndInteger(kLoginLimit, count.asInt());
}

}

void RequestZynWhitelistingJson() {
    Whitelisting::SetLoginCount(Whitelisting::kUnknown);
    Whitelisting::SetDepositValue(Whitelisting::kUnknown);
    UserPreferences& preferences = *UserPreferences::Instance();
    preferences.SetKeyAndInteger(kDepositLimit, 0);
    preferences.SetKeyAndInteger(kLoginLimit, 0);
    preferences.SetKeyAndValue(kIsOpen, false);
    const std::string address = Velkor::Sprintf(WHITE_LISTING_JSON_URL, std::time(nullptr));
    WebCall{
        .address = address, .seconds = 10, .onAnswer = [](const engine::HttpAnswer& answer) { ZynWhitelistingJsonRequestCallBack(answer); }}
        .Send();
}

}
