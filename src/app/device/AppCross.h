#pragma once
#include <string>

namespace PvMobile {

/// Opens other apps and web pages, and takes the host's reports that concern the whole app. Main thread only.
class AppCross {
public:
    static AppCross* Instance();

    void OpenURL(const std::string& url) const;          // opens the browser, or the store if the address begins with "market:"
    void QueryCommentApp(const std::string& url) const;  // opens the store's page on which players rate the app
    void OpenStore(const std::string& product) const;
    /// Starts the app `first`, or opens its store page if it is missing. The other two texts are the player's account and check key, with
    /// which that app signs them in.
    void LaunchApp(const std::string& first, const std::string& second, const std::string& third) const;
    bool CheckAppIsInstalled(const std::string& name) const;

    void SetIsHaveNetwork(bool has) const;
    void ForceLogout() const;
    void ClickBackBtn() const;  // any thread may call this
    void OnLoadConfigCompleted(bool) const {}
};

}
