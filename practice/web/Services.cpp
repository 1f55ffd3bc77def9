/*
 * Registers pages that describe the platform: addresses and settings as JSON, and version, status
 * and games as XML. The functions read the hub's world when a request arrives, so a change to the
 * world shows in the next answer without registering anything again. The click, log and push token
 * pages share one function, which confirms without recording anything.
 */
#include <json/value.h>

#include "practice/Hub.h"

// Web services that tell the app its settings and the platform's state. The app doesn't request the list of games or the advertisement, and
// reports no clicks.
namespace practice::web {
namespace {

const Page s_configuration("/rd2/Apple/com.orvel.Zyn/Config/Config.json", [](Hub& hub, const Request& request) -> Answer {
    Json::Value document;
    // The port is looked up for each request, from the server that goes by this name in the hub.
    const auto address = [&hub](const char* server) { return "127.0.0.1:" + std::to_string(hub.FindServer(server).Port()); };
    // Both sections get the same content, so it makes no difference which of them a reader picks.
    for (const char* section : {"External", "ExternalTest"}) {
        document[section]["VerifyIPAddress"] = address("verify");
        document[section]["VerifyIPAddress2"] = address("verify2");
        // Repeats the host that the client itself used, so the link leads back to this server.
        // Without a Host header, at() throws.
        document[section]["MjContestRulesUrl"] = "http://" + request.headers.at("host") + "/mahjong/contest-rules";
        // Comes last, so an entry of the site's configuration replaces a value set above under the
        // same key.
        for (const auto& [key, value] : hub.world.site.configuration) document[section][key] = value;
    }
    return JsonAnswer(document);
});

const Page s_version("/Apple/Service.asmx/QueryCurrentVersion", [](Hub& hub, const Request&) {
    return Xml("AppVersion", Element("IosAppCurrentVersion", hub.world.site.appVersion));
});

const Page s_status("/Apple/Service.asmx/QueryPlatformStatus", [](Hub& hub, const Request&) {
    const Site& site = hub.world.site;
    // The message element is left out entirely when there is no message, rather than sent empty.
    return Xml("Platform", Element("PlatformStatus", std::to_string(site.status)) +
                               (site.message.empty() ? std::string() : Element("PlatformStatusMessage", site.message)));
});

const Page s_lobby("/Apple/Service.asmx/CommonLobbySetting", [](Hub& hub, const Request&) {
    std::string games;
    for (const Game& game : hub.world.games) {
        // The name goes into attributes by plain concatenation, not through Element, so it must be
        // escaped here. A quotation mark in it would otherwise end the attribute.
        const std::string name = Escaped(game.name), id = std::to_string(game.id);
        games += "<Game AppId=\"" + id + "\" GameKind=\"" + id + "\" Variation=\"0\" Publish=\"1\" AppName=\"" + name + "\" FileName=\"" +
                 name + "\" PackageName=\"com.orvel." + name + "\" Description=\"" + name + "\"/>";
    }
    // Xml doesn't escape its content, which keeps the elements built above intact. Without games,
    // LobbyGameData is still there, but empty.
    return Xml("Setting", "<LobbyGameData>" + games + "</LobbyGameData>");
});

const Page s_advertisement("/Games/Mobile/Brisk/i_Hall_AD.aspx", [](Hub&, const Request& request) {
    return Xml("Advertisement",
               Element("URL", "http://" + request.headers.at("host") + "/rd2/Apple/com.orvel.PokerService/GameAD/Lobby.png"));
});

const Page s_whitelisting("/rd2/Common/ZynWhitelisting/ZynWhitelistingJson.orvel", [](Hub&, const Request&) -> Answer {
    return {200, R"({"IsOpenForAndroid": false, "DepositValues": 0, "LoginCount": 0})", "application/json"};
});

// Ignores the request and the hub, so these calls leave no trace in the world and succeed whatever
// they contain.
Answer Counted(Hub&, const Request&) { return Xml("boolean", "true"); }
const Page s_counter("/Counter/Service.asmx/AddCount", Counted);
const Page s_transferCounter("/Apple/Service.asmx/CommonLobbyGameCounter", Counted);
const Page s_arcadeCounter("/Apple/Service.asmx/CountArcadeAppClicks", Counted);
const Page s_actionLog("/Apple/Service.asmx/AppleUserActionLog", Counted);
const Page s_pushToken("/Apple/Service.asmx/AddToken", Counted);
const Page s_pushTokenOfAccount("/Apple/Service.asmx/AddTokenV2", Counted);
const Page s_pushOpened("/Apple/Service.asmx/OpenPushNotification", Counted);

}
}
