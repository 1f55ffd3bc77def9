/*
 * Turns XML answers of web services into stored game records, a single text or an address. An
 * answer must first pass `IsAccepted`, because an error page can arrive like an ordinary answer,
 * and is parsed only then. For the game list, control runs from `OnHttpRequestCompleted` through
 * `ParseLobbyGameConfig` to `CheckLobbyGameData`, which replaces the list in `UserPreferences`. An
 * answer rejected on the way leaves the stored list as it was.
 */
#include "app/text/XmlParserHandler.h"

#include <sstream>

#include "app/settings/UserPreferences.h"
#include "app/web/HttpDataLoader.h"
#include "core/Version.h"
#include "core/files/Xml.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/system/Http.h"

namespace PvMobile {
namespace {

constexpr char kNoNetwork[] = "Please checking network environment.";
constexpr char kNoData[] = "Received 0 bytes data";
constexpr char kNoXml[] = "not well-formed";

/// The web services report some errors with a page instead of an error status.
bool IsAccepted(const std::string& answer) {
    // The phrases may stand anywhere in the answer, and the search is case-sensitive.
    return !answer.empty() && answer.find("Bad Request") == std::string::npos && answer.find("System.Invalid") == std::string::npos;
}

bool IsAcceptedOrTraced(const std::string& answer) {
    if (IsAccepted(answer)) return true;
    Velkor::Trace::WriteWarning(kNoNetwork);
    Velkor::Trace::WriteInfo(kNoData);
    return false;
}

/// Reads an attribute: a number, a flag written as 0 or 1, or a single word.
template <class T>
void Read(const Velkor::XmlNode& element, const char* attribute, T& out) {
    // Extraction stops at white space. Empty text leaves `out` unchanged, so the field keeps its
    // default, while a number field gets 0 from text such as "abc".
    std::istringstream(element.Attribute(attribute)) >> out;
}

LobbyGameData ReadGame(const Velkor::XmlNode& element) {
    LobbyGameData game;
    Read(element, "AppId", game.appId);
    Read(element, "GameKind", game.gameKind);
    Read(element, "Variation", game.variation);
    Read(element, "HotNew", game.hotNew);
    Read(element, "PrizeAmount", game.prizeAmount);
    Read(element, "Download", game.download);
    Read(element, "EnablePrize", game.prizeEnabled);
    Read(element, "Publish", game.publishState);
    Read(element, "AppName", game.appName);
    Read(element, "FileName", game.fileName);
    Read(element, "PackageName", game.packageName);
    Read(element, "PrizeCode", game.prizeCode);
    // Copied whole, since `Read` would keep only the first word of a description.
    game.description = element.Attribute("Description");
    return game;
}

}

bool XmlParserHandler::ParseSpecificData(const std::string& key, std::string& text) const {
    if (!IsAcceptedOrTraced(text)) return false;
    const auto root = Velkor::XmlNode::Parse(text);
    if (!root) Velkor::Trace::WriteWarning("XmlParserHandler::ParseSpecificData ParseXML Error!! %s", kNoXml);
    // A failed parse takes the same way out as a missing element: `element` is null and `text`
    // stays as it was.
    const Velkor::XmlNode* element = root ? root->Child(key) : nullptr;
    if (element) text = element->text;
    return element != nullptr;
}

void XmlParserHandler::ParseLobbyGameConfig(const std::string& xml) const {
    if (!IsAccepted(xml)) {
        engine::Log(kNoNetwork);
        engine::Log(kNoData);
    } else if (const auto root = Velkor::XmlNode::Parse(xml)) {
        // Children with another name are skipped by `CheckLobbyGameData`.
        for (const Velkor::XmlNode& element : root->children) CheckLobbyGameData(element);
    } else {
        engine::Log(Velkor::Sprintf("XmlParserHandler::ParseLobbyGameConfig ParseXML Error!!, exception: %s", kNoXml));
    }
}

void XmlParserHandler::OnHttpRequestCompleted(const engine::HttpAnswer& answer) const {
    engine::Log("XmlParserHandler::onHttpRequestCompleted");
    // A failed download ends here, before the stored list is cleared.
    if (!answer.succeeded) return;
    engine::Log(Velkor::Sprintf("XmlParserHandler::onHttpRequestCompleted size[%d]", answer.body.size()));
    ParseLobbyGameConfig(answer.body);
}

void XmlParserHandler::CheckLobbyGameData(const Velkor::XmlNode& element) const {
    if (element.name != "LobbyGameData") return;
    UserPreferences& preferences = *UserPreferences::Instance();
    // Cleared only once the right element is found. An element without children therefore empties
    // the list, and a second one in the same answer replaces the games of the first.
    preferences.ClearLobbyGameData();
    for (const Velkor::XmlNode& child : element.children) {
        const LobbyGameData game = ReadGame(child);
        engine::Log(Velkor::Sprintf("publishState[%d]PackageName[%s]FileName[%s]", game.publishState, game.packageName, game.fileName));
        preferences.SetLobbyGameData(game);
    }
}

void XmlParserHandler::ParseLobbyGameAdConfig(const std::string& url, std::string& address) const {
    engine::Log("ParseLobbyGameAdConfig");
    std::string answer;
    // The result needs no check: after a failure `answer` is still empty, and the next line
    // rejects it.
    HttpDataLoader::SendSyncRequest(url, answer);
    if (!IsAcceptedOrTraced(answer)) return;
    const auto root = Velkor::XmlNode::Parse(answer);
    if (!root) return engine::Log("XmlParserHandler::ParseLobbyGameAdConfig ParseXML Error!!");
    for (const Velkor::XmlNode& element : root->children) {
        if (element.name != "URL") continue;
        // The loop goes on, so the last "URL" element wins. Without one, `address` keeps its
        // value.
        address = element.text;
        engine::Log("ParseLobbyGameAdConfig : " + address);
    }
}

bool VersionChecker::CompareLocalAndRemoteVersion(const std::string& first, const std::string& second) {
    Velkor::Lexical::Version a, b;
    // Equal versions give false.
    return a.TryParse(first) && b.TryParse(second) && a > b;
}

}
