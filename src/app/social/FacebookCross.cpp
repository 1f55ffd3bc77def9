/*
 * Forwards Facebook requests to the host by method name through `CallHost`, and keeps the friend
 * list on the native side. Calls that name a type, such as `CallHost<std::string>`, return the
 * host's answer. `AddFacebookFriend` is the one method that changes the object, and the list only
 * grows: no method here removes an entry.
 */
#include "app/social/FacebookCross.h"

#include <algorithm>

#include "app/device/HostFunctions.h"
#include "app/device/HostMethods.h"
#include "app/settings/ConfigReader.h"
#include "core/Singleton.h"

namespace PvMobile {

FacebookCross* FacebookCross::Instance() { return Velkor::Singleton<FacebookCross>::Instance(); }

void FacebookCross::FacebookLogin() const {
    if (isNetworkConnected()) CallHost("FacebookAdapter.LoginToFB");
}

void FacebookCross::FacebookLogout() const { CallHost("FacebookAdapter.LogoutFromFB"); }

std::int32_t FacebookCross::GetFacebookConnectionState() const { return CallHost<std::int32_t>("FacebookAdapter.GetFBConnectState"); }
std::string FacebookCross::GetFacebookLc() const { return CallHost<std::string>("FacebookAdapter.GetFacebookLc"); }
std::string FacebookCross::GetFacebookUserId() const { return CallHost<std::string>("FacebookAdapter.GetSelfFacebookID"); }

void FacebookCross::AddFacebookFriend(const std::string& id, std::int32_t firstNumber, std::int32_t secondNumber, const std::string& name,
                                      const std::string& secondText, std::int32_t thirdNumber) {
    const auto isIt = [&id](const FacebookFriend& known) { return known.id == id; };
    // The id is the key of the list. A second report of a known id is dropped, so the name and
    // numbers of the first report stay even if the new ones differ.
    if (id.empty() || std::any_of(m_friends.begin(), m_friends.end(), isIt)) return;
    // The values follow the order of the fields in `FacebookFriend`: `{}` stands for `thirdText`
    // and the last 0 for `lastNumber`, for which there is no parameter.
    m_friends.push_back({id, firstNumber, secondNumber, name, secondText, {}, thirdNumber, 0});
}

void FacebookCross::LoadNextFBData() const { CallHost("FacebookAdapter.LoadNextFBData"); }

void FacebookCross::FacebookPublish(const std::string& message) const {
    const auto text = [](const char* key) { return ConfigReader::Instance()->GetConfigData(key, false); };
    // Name, description and picture come from the configuration at each call; only the message is
    // the caller's.
    CallHost("FacebookAdapter.PublishToFacebook", text("FbPublishName"), text("FbPublishDesc"), text("FbPublishPicture"), message);
}

void FacebookCross::SendPurchaseEvent(const std::string& currency, const std::string& eventName, const std::string& text,
                                      float amount) const {
    CallHost("FacebookAdapter.SendFBPurchaseEvent", currency, eventName, text, amount);
}

}
