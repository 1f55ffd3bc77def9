#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace PvMobile {

/// A friend, as the host app reports them. The app doesn't use the numbers, and nothing says what they mean.
struct FacebookFriend {
    std::string id;
    std::int32_t firstNumber = 0, secondNumber = 0;
    std::string name;
    std::string secondText, thirdText;
    std::int32_t thirdNumber = 0, lastNumber = 0;
};

/// Facebook: sign-in, friends, posts and purchase events. The Java host does the work. Main thread only.
class FacebookCross {
public:
    // States of the connection to Facebook that end the login stage's wait
    static constexpr std::int32_t kFailed = 2;
    static constexpr std::int32_t kSignedIn = 3;

    static FacebookCross* Instance();

    void InitFacebook(const std::string&) const {}
    void ReleaseFacebook() const {}
    void FacebookLogin() const;  // does nothing without a network
    void FacebookLogout() const;
    void SaveIsLoggedIn(bool) const {}
    std::int32_t GetFacebookConnectionState() const;
    bool IsFacebookLoginCancelled() const { return false; }
    std::string GetFacebookLc() const;  // the platform accepts this as a login code
    std::string GetFacebookUserId() const;

    /// Does nothing if the id is empty or already in the list.
    void AddFacebookFriend(const std::string& id, std::int32_t firstNumber, std::int32_t secondNumber, const std::string& name,
                           const std::string& secondText, std::int32_t thirdNumber);
    const std::vector<FacebookFriend>& GetFriends() const { return m_friends; }
    void LoadNextFBData() const;

    void FacebookPublish(const std::string& message) const;
    void SendPurchaseEvent(const std::string& currency, const std::string& eventName, const std::string& text, float amount) const;

private:
    std::vector<FacebookFriend> m_friends;
};

}
