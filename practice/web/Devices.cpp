/*
 * Gives a device its ids and a session token, and later turns this token into a guest account. The
 * pages for identifiers settle on a storage id and pass it to Identity, which records the ids in
 * the hub's devices and puts the storage id at the end of the token. The guest page cuts it out
 * again and derives the account's name from it, so both must agree on kTokenHead.
 */
#include <json/value.h>

#include "core/files/Json.h"
#include "practice/Hub.h"

// The web services that identify a device, and the account of the guest who plays on it.
namespace practice::web {
namespace {

constexpr std::size_t kTokenHead = 12;  // characters at the start of a session token; the device's storage id follows

// A missing key, a value of another type and JSON that isn't an object all give an empty string,
// so callers have one case to check. The object test comes first because jsoncpp doesn't allow
// looking up a key in an array or a number.
std::string TextOf(const Json::Value& value, const char* key) {
    return value.isObject() && value[key].isString() ? value[key].asString() : std::string();
}

std::string NewId(const char* kind) { return kind + std::to_string(Hub::NewKey()); }

Answer Identity(Hub& hub, std::string appId, const std::string& deviceStorageId, std::string deviceId) {
    if (appId.empty()) appId = NewId("app-");
    if (deviceId.empty()) deviceId = NewId("device-");
    // The storage id is also entered under itself, so any of the three ids leads to it.
    for (const std::string& id : {appId, deviceId, deviceStorageId}) hub.devices[id] = deviceStorageId;
    Json::Value answer;
    answer["status"] = "success";
    answer["message"] = "";
    answer["data"]["appStorageInstallationID"] = appId;
    answer["data"]["deviceStorageInstallationID"] = deviceStorageId;
    answer["data"]["deviceID"] = deviceId;
    answer["data"]["sessionToken"] = std::string(kTokenHead, 'S') + deviceStorageId;
    return JsonAnswer(answer);
}

// The app asks here for a guest account that an older version of it has created. This platform never has one.
const Page s_oldIdentity("/User.svc/DeviceUniqueCodeMapping", [](Hub&, const Request&) {
    Json::Value answer;
    answer["ST"] = "";
    answer["DD"] = 0;
    return JsonAnswer(answer);
});

const Page s_identifier("/api/devices/identifier", [](Hub& hub, const Request& request) -> Answer {
    if (request.method == "POST") {
        Json::Value asked;
        if (!Velkor::ParseJson(request.body, asked)) return {400, "no JSON"};
        const std::string deviceStorageId = TextOf(asked, "DeviceStorageInstallationID");
        if (deviceStorageId.empty()) return {400, "no identifier"};
        // The empty device id makes Identity create a new one for each POST.
        return Identity(hub, TextOf(asked, "AppStorageInstallationID"), deviceStorageId, {});
    }
    std::string deviceStorageId = request.Field("device-storage-installation");
    for (const char* other : {"app-storage-installation", "device"}) {
        // A storage id in the request comes first, then the one known for the app id, then the one
        // for the device id; the test for emptiness keeps what was found earlier.
        if (const auto known = hub.devices.find(request.Field(other)); deviceStorageId.empty() && known != hub.devices.end())
            deviceStorageId = known->second;
    }
    if (deviceStorageId.empty()) deviceStorageId = NewId("storage-");
    return Identity(hub, request.Field("app-storage-installation"), deviceStorageId, request.Field("device"));
});

const Page s_session("/api/devices/identifiers/device-storage-installation/*", [](Hub& hub, const Request& request) -> Answer {
    constexpr std::string_view kFolder = "/api/devices/identifiers/device-storage-installation/";
    const std::string rest = request.path.substr(kFolder.size());
    // Anything after the next slash is dropped: "abc/session" gives "abc".
    const std::string deviceStorageId = rest.substr(0, rest.find('/'));
    std::string appId, deviceId;
    // This goes backwards from the storage id to the ids that point to it, skipping its own entry.
    // The prefix from NewId marks a device id, and any other id counts as the app's. If several
    // fit, the last one visited stays; if none does, Identity creates one.
    for (const auto& [id, storage] : hub.devices) {
        if (storage != deviceStorageId || id == storage) continue;
        (id.starts_with("device-") ? deviceId : appId) = id;
    }
    return Identity(hub, appId, deviceStorageId, deviceId);
});

const Page s_record("/api/games/ruv2/temp-device-info-log", [](Hub&, const Request&) -> Answer {
    return {200, R"({"status": "success", "message": "", "code": 0})", "application/json"};
});

const Page s_guest("/SSO.svc/GuestLoginOfPV", [](Hub& hub, const Request& request) {
    Json::Value asked, answer;
    const std::string token = Velkor::ParseJson(request.body, asked) ? TextOf(asked, "S_TOKEN") : std::string();
    // At least one character must follow the head. A body that isn't JSON gives an empty token and
    // ends here too.
    if (token.size() <= kTokenHead) {
        answer["WI"] = "Failed";
        return JsonAnswer(answer);
    }
    char name[16];
    // "guest" and eight hexadecimal digits take 13 characters and the final zero, which fits into
    // 16.
    std::snprintf(name, sizeof name, "guest%08X", static_cast<unsigned>(std::hash<std::string>()(token.substr(kTokenHead))));
    Player* guest = hub.FindPlayer(name);
    // Only the first login creates the account; later ones with the same storage id find it by its
    // name.
    if (!guest) {
        Account account;
        account.name = account.password = name;
        account.kind = Pv2::UserProfile::kGuest;
        account.verified = false;
        guest = &hub.AddPlayer(account);
    }
    answer["WI"] = "Succeed";
    answer["RD"] = guest->LoginCode();
    return JsonAnswer(answer);
});

}
}
