#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace PvMobile {

struct FacebookFriend {
    std::string id;
    std::int32_t first = 0, second = 0;  // numbers as the host gives them
    std::string name;
    std::string secondText, thirdText;
    std::int32_t third = 0, last = 0;
};

/// Signing in with Facebook, which the Java host does. Main thread only.
class FacebookCross {
public:
    static constexpr std::int32_t kFailed = 2;  // connection states; every other one means waiting
    static constexpr std::int32_t kSignedIn = 3;

    static FacebookCross* Instance();

    void InitFacebook(const std::string&) const {}
    void ReleaseFacebook() const {}
    void FacebookLogin() const;  // nothing without a network
    void FacebookLogout() const;
    void SaveIsLoggedIn(bool) const {}
    std::int32_t GetFacebookConnectionState() const;
    bool IsFacebookLoginCancelled() const { return false; }
    std::string GetFacebookLc() const;  // the platform takes it as a login code
    std::string GetFacebookUserId() const;

    /// An id that is empty or known already adds nothing.
    void AddFacebookFriend(const std::string& id, std::int32_t first, std::int32_t second, const std::string& name,
                           const std::string& secondText, std::int32_t third);
    const std::vector<FacebookFriend>& GetFriends() const { return m_friends; }
    void LoadNextFBData() const;

    void FacebookPublish(const std::string& message) const;
    void SendPurchaseEvent(const std::string& currency, const std::string& eventName, const std::string& text, float amount) const;

private:
    std::vector<FacebookFriend> m_friends;
};

}
