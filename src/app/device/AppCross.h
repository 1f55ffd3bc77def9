#pragma once
#include <string>

namespace PvMobile {

/// The ways out of the app, and what the host tells the app as a whole. Main thread only.
class AppCross {
public:
    static AppCross* Instance();

    void OpenURL(const std::string& url) const;          // in the browser
    void QueryCommentApp(const std::string& url) const;  // the store's page for a rating
    void OpenStore(const std::string& product) const;
    /// Starts another app, or opens its store page when it is missing.
    void LaunchApp(const std::string& first, const std::string& second, const std::string& third) const;
    bool CheckAppIsInstalled(const std::string& name) const;

    void SetIsHaveNetwork(bool has) const;
    void ForceLogout() const;
    void ClickBackBtn() const;  // from any thread
    void OnLoadConfigCompleted(bool) const {}
};

}
