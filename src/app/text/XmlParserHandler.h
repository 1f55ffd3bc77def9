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

    /// Puts the text of the element `key` in place of the answer. False leaves the answer as it is.
    bool ParseSpecificData(const std::string& key, std::string& text) const;

    // The games that the lobby may offer, into the user preferences.
    void ParseLobbyGameConfig(const std::string& xml) const;
    void OnHttpRequestCompleted(const engine::HttpAnswer& answer) const;
    void CheckLobbyGameData(const Velkor::XmlNode& element) const;

    /// Fetches the answer, and waits for it.
    void ParseLobbyGameAdConfig(const std::string& url, std::string& address) const;
};

class VersionChecker {
public:
    /// Is the first version the greater one? Not when either is none.
    static bool CompareLocalAndRemoteVersion(const std::string& first, const std::string& second);
};

}
