#pragma once
#include <string>
#include <vector>

#include "app/gateway/LoginCode.h"
#include "app/web/WebObject.h"
#include "core/Alive.h"
#include "core/Singleton.h"
#include "engine/motion/Scheduler.h"
#include "lobby/news/NewsSettingParser.h"

namespace PvMobile {

/// The platform's news. Downloads its settings, returns the pages that are valid now, and does what their buttons say. Main thread only.
class NewsController {
public:
    enum class WebType { None, Register, Verify };  // pages of the platform's web site, which recognise the player by a login code

    static NewsController* Instance() { return Velkor::Singleton<NewsController>::Instance(); }

    /// Starts to download the settings. `urlFormat` has a "%s" for the file's name. `LoadingStage` waits while `GetIsWaitConfig` is true,
    /// with a timeout.
    void Init(const std::string& urlFormat);
    bool GetIsWaitConfig() const { return m_state == State::Waiting; }
    void CheckData();  // tries the download of the settings once more if it has failed

    bool GetNewsPageEntry(std::vector<NewsPageEntry>& pages, LOBBY_LAYER_TYPE type) const { return m_parser.GetNewsPageEntry(pages, type); }
    std::string GetAdFile();         // the next picture for the loading view; empty if there is none
    void PreDownloadNewsResource();  // downloads the pictures of the news for the lobby's main page

    void HandleNewsButtonClick(const NewsButton& button);
    [[nodiscard]] static LoginCode RequestLCWeb(WebType type);  // requests a login code, and opens the web page when the code arrives
    static std::string WebAddress(WebType type, const std::string& code);
    /// Like `WebAddress`, but for other screens than the news. In production, the escapes in the address's parameter "re" are in lower case
    /// (%2f). Only those in the register page's query string stay in upper case.
    static std::string SmallWebAddress(WebType type, const std::string& code);
    static void OpenWeb(const std::string& address);  // does nothing if the address is empty

private:
    enum class State { Waiting, Arrived, GivenUp };

    void RequestConfig();
    void OnNewsSuccess();
    void OnNewsFail();

    std::string m_urlFormat;
    State m_state = State::Waiting;
    int m_requests = 0;
    unsigned m_nextAd = 0;
    LoginCode m_loginCode;  // request for the login code that `HandleNewsButtonClick` may need
    WebObject m_web;
    NewsSettingParser m_parser;
    engine::Timers m_timers;
    Velkor::Alive m_alive;
};

}
