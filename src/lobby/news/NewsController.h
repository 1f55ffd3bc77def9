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

/// The platform's news: fetches the settings, hands out the pages of today, and does what their buttons say. Main thread only.
class NewsController {
public:
    enum class WebType { None, Register, Verify };  // pages of the web site that sign the player in by a code

    static NewsController* Instance() { return Velkor::Singleton<NewsController>::Instance(); }

    /// The address has a "%s" for the file's name. The loading stage then waits until `GetIsWaitConfig` is false.
    void Init(const std::string& urlFormat);
    bool GetIsWaitConfig() const { return m_state == State::Waiting; }
    void CheckData();  // asks once more when the settings never came

    bool GetNewsPageEntry(std::vector<NewsPageEntry>& pages, LOBBY_LAYER_TYPE type) const { return m_parser.GetNewsPageEntry(pages, type); }
    std::string GetAdFile();         // the next picture to show while the app loads; empty: there is none
    void PreDownloadNewsResource();  // the main lobby's pictures

    void HandleNewsButtonClick(const NewsButton& button);
    [[nodiscard]] static LoginCode RequestLCWeb(WebType type);  // opens the page when its login code has come
    static std::string WebAddress(WebType type, const std::string& code);
    /// The same for pages that aren't the news: the production site's is written with small escapes, but for the register page's query.
    static std::string SmallWebAddress(WebType type, const std::string& code);
    static void OpenWeb(const std::string& address);  // nothing without one

private:
    enum class State { Waiting, Arrived, GivenUp };

    void RequestConfig();
    void OnNewsSuccess();
    void OnNewsFail();

    std::string m_urlFormat;
    State m_state = State::Waiting;
    int m_requests = 0;
    unsigned m_nextAd = 0;
    LoginCode m_loginCode;  // of a script's button
    WebObject m_web;
    NewsSettingParser m_parser;
    engine::Timers m_timers;
    Velkor::Alive m_alive;
};

}
