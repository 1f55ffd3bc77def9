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

/// What is asked of the web at start, by the order of `CONFIG_TAG_STR`.
enum ConfigTag { CONFIG_TAG_GAME_CONFIG = 0, CONFIG_TAG_MAINTAIN = 1, CONFIG_TAG_VERSION = 2 };
inline constexpr const char* CONFIG_TAG_STR[] = {"LoadGameConfigComplete", "MantainComplete", "AppCurrentVersionComplete"};

struct CONFIG_DATA {
    std::string tag;
    std::string url;

    bool operator==(const CONFIG_DATA&) const = default;
};

/// Web addresses, switches and texts by key: built-in ones, which the configuration downloaded at start replaces. Main thread only.
class ConfigReader {
public:
    static ConfigReader* Instance() { return Velkor::Singleton<ConfigReader>::Instance(); }

    /// Puts the defaults in. The identifiers belong to the product's notices in the player's language.
    void initWithUserClientInfo(const std::string& bannerAdIdentifier, const std::string& bannerAdNewsIdentifier);
    /// Asks for the configuration; its end, good or bad, is followed by the questions for the version and for maintenance.
    void RequestConfigResource(const std::string& url, ConfigTag tag);
    void CheckWaitConfig();  // asks anew for all that is outstanding

    bool CheckCompleted(ConfigTag tag) const;  // nothing of the kind is outstanding
    bool CheckVersionComplete() const { return m_versionComplete; }

    /// Empty when there is no such key. `test` asks the section for tests.
    std::string GetConfigData(const std::string& key, bool test = false) const;

    int getMaintainState() const { return m_maintainState; }  // 0 normal, 1 under maintenance, 2 soon to be
    void ShowMaintainMessage() const;
    void EndMaintenance() { m_maintainState = 0; }  // for whoever has been let in: the state is asked for only once

    /// Counts a visit; nobody waits for the answer.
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
