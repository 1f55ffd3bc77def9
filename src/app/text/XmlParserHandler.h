#pragma once
#include <string>

#include "core/Singleton.h"

namespace engine {
struct HttpAnswer;
}
namespace Velkor {
struct XmlNode;
}

namespace PvMobile {

/// Reads small XML answers of the platform's web services.
class XmlParserHandler {
public:
    static XmlParserHandler* Instance() { return Velkor::Singleton<XmlParserHandler>::Instance(); }

    /// Replaces the answer in `text` with the text of its element `key`. Returns false and changes nothing if there is no such element.
    bool ParseSpecificData(const std::string& key, std::string& text) const;

    // These functions fill the list of games in `UserPreferences`.
    void ParseLobbyGameConfig(const std::string& xml) const;
    void OnHttpRequestCompleted(const engine::HttpAnswer& answer) const;
    void CheckLobbyGameData(const Velkor::XmlNode& element) const;

    /// Downloads an answer from `url`, and copies the text of its element "URL" to `address`. Blocks until the answer has arrived.
    void ParseLobbyGameAdConfig(const std::string& url, std::string& address) const;
};

class VersionChecker {
public:
    /// True if the first version is greater. False if one of the texts isn't a version.
    static bool CompareLocalAndRemoteVersion(const std::string& first, const std::string& second);
};

}
