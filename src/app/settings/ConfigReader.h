#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/Alive.h"
#include "core/Singleton.h"

namespace engine {
struct HttpAnswer;
}

namespace PvMobile {

/// Web requests that the app makes at start. `CONFIG_TAG_STR` has their names in the same order.
enum ConfigTag { CONFIG_TAG_GAME_CONFIG = 0, CONFIG_TAG_MAINTAIN = 1, CONFIG_TAG_VERSION = 2 };
inline constexpr const char* CONFIG_TAG_STR[] = {"LoadGameConfigComplete", "MantainComplete", "AppCurrentVersionComplete"};

struct CONFIG_DATA {
    std::string tag;
    std::string url;

    bool operator==(const CONFIG_DATA&) const = default;
};

/// Web addresses, switches and texts by key. The configuration that is downloaded at start replaces the built-in defaults.
/// Main thread only.
class ConfigReader {
public:
    static ConfigReader* Instance() { return Velkor::Singleton<ConfigReader>::Instance(); }

    /// Sets the defaults. `GetConfigData` appends the two identifiers to the web addresses "PvBoardAd" and "PvBoardContent". The app
    /// itself opens neither.
    void initWithUserClientInfo(const std::string& bannerAdIdentifier, const std::string& bannerAdNewsIdentifier);
    /// Sends a request. When the one for the configuration has ended, successfully or not, the request for the version follows, and the one
    /// for maintenance if the configuration enables it.
    void RequestConfigResource(const std::string& url, ConfigTag tag);
    void CheckWaitConfig();  // repeats all open requests

    bool CheckCompleted(ConfigTag tag) const;  // true if no such request is open
    bool CheckVersionComplete() const { return m_versionComplete; }

    /// Empty if there is no such key. With `test`, the value comes from the configuration's section for tests.
    std::string GetConfigData(const std::string& key, bool test = false) const;

    int getMaintainState() const { return m_maintainState; }  // 0 normal, 1 under maintenance, 2 soon to be
    void ShowMaintainMessage() const;
    void EndMaintenance() { m_maintainState = 0; }  // called after a successful sign-in, since the state isn't requested regularly

    /// Requests `url`, at which the server counts visits. The answer is ignored.
    void SendCountReq(const std::string& url) const;

private:
    using Table = std::map<std::string, std::string>;

    void OnHttpRequestCompleted(const engine::HttpAnswer& answer);
    void HandleConfigDataJson(const engine::HttpAnswer& answer);
    void HandleMaintainData(const engine::HttpAnswer& answer);
    void HandleVersionData(const engine::HttpAnswer& answer);
    void CheckCompleted(const std::string& tag, bool succeeded);
    void RequestCurrentVersion();
    static void InsertConfigKeyValue(Table& table, const std::string& key, const std::string& value);

    Table m_main;
    Table m_test;
    std::string m_bannerAdIdentifier;
    std::string m_bannerAdNewsIdentifier;
    std::vector<CONFIG_DATA> m_waiting;
    bool m_versionComplete = false;
    int m_maintainState = 0;
    Velkor::Alive m_alive;
};

}
