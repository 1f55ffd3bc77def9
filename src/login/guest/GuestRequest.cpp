#include "login/guest/GuestRequest.h"

#include <json/value.h>

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

#include "app/device/DeviceCross.h"
#include "app/device/HostFunctions.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/UserDefault.h"
#include "app/settings/UserPreferences.h"
#include "core/files/Json.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace PvMobile {

/// One of the company's apps, with its numbers at the platform's guest services.
struct GuestRequest::Product {
    std::string_view identifier;
    const char* gameCode;  // also sent as the application code
    const char* systemCode;
};

namespace {

constexpr const char* kStateNames[] = {"STATE_INIT",
                                       "STATE_WAIT_OLD_DEVICE_ID",
                                       "STATE_WAIT_OLD_DEVICE_ID_RUV2",
                                       "STATE_WAIT_SESSION_TOKEN",
                                       "STATE_WAIT_USER_LC",
                                       "STATE_FAILED",
                                       "STATE_SUCCESS",
                                       "STATE_WAIT_SELECT"};
static_assert(std::size(kStateNames) == GuestRequest::STATE_WAIT_SELECT + 1);
constexpr char kJson[] = "Content-Type: application/json; charset=utf-8";
constexpr char kMappingPath[] = "User.svc/DeviceUniqueCodeMapping";
constexpr char kIdentifierPath[] = "api/devices/identifier";
constexpr const char* kDeviceKey = DeviceIdKey("deviceID");
constexpr const char* kDeviceStorageKey = DeviceIdKey("deviceStorageInstallationID");
constexpr const char* kAppStorageKey = DeviceIdKey("appStorageInstallationID");
constexpr const char* kNewDeviceKey = GuestAccountKey("newDeviceID");

/// A member of a JSON object as text; empty when it isn't there.
std::string Member(const Json::Value& object, const char* key) {
    const bool has = object.isObject() && object[key].isConvertibleTo(Json::stringValue);
    return has ? object[key].asString() : std::string();
}

std::string Member(const std::string& json, const char* key) {
    Json::Value object;
    return Velkor::ParseJson(json, object) ? Member(object, key) : std::string();
}

std::string NewIdentifier() {
    static boost::uuids::random_generator make;
    return boost::uuids::to_string(make());
}

/// The part of a session token that identifies the device.
std::string GetOldDeviceId(const std::string& token) {
    constexpr std::size_t kHead = 12;
    return token.size() > kHead ? token.substr(kHead) : std::string();
}

}

const GuestRequest::Product& GuestRequest::FindProduct() {
    static constexpr Product kProducts[] = {{ConfigCross::BUNDLE_IDENTIFIER_LUMO_MJ, "1001", "22001"},
                                            {ConfigCross::BUNDLE_IDENTIFIER_BIG_2, "1006", "22006"},
                                            {ConfigCross::BUNDLE_IDENTIFIER_PK13, "1005", "22005"}};
    for (const Product& product : kProducts) {
        if (product.identifier == ConfigCross::BUNDLE_IDENTIFIER) return product;
    }
    throw Velkor::Exception(__LINE__, "PvMobile/GuestRequest", "GuestRequest", "Not implemented");
}

GuestRequest* GuestRequest::Create() {
    auto* request = new GuestRequest;
    request->ReleaseLater();
    return request;
}

GuestRequest::GuestRequest() : m_product(FindProduct()), m_baseUrl(ConfigReader::Instance()->GetConfigData("DeviceIdUrl")) {}

GuestRequest::~GuestRequest() = default;

void GuestRequest::RequestUserLC() {
    const State state = m_state;
    const bool isBusy = state != STATE_INIT && state != STATE_FAILED && state != STATE_SUCCESS && !m_ready;
    m_isDeferred = isBusy;
    if (isBusy) {
        Velkor::Trace::WriteInfo("[Guest] GetOldData TryLater");
        return;
    }
    m_state = STATE_WAIT_OLD_DEVICE_ID;
    m_ready = false;
    m_userLC.clear();
}

void GuestRequest::Process() {
    m_web.RequestProcess();
    const State state = m_state.Tick();
    if (!m_state.IsEntered()) return;
    Velkor::Trace::WriteInfo("GuestRequest::Process - %s", kStateNames[state]);
    switch (state) {
        case STATE_INIT:
            if (m_isDeferred) RequestUserLC();
            break;
        case STATE_WAIT_OLD_DEVICE_ID:
        case STATE_WAIT_OLD_DEVICE_ID_RUV2:
            RequestOldIdentity(state == STATE_WAIT_OLD_DEVICE_ID);
            break;
        case STATE_WAIT_SESSION_TOKEN:
            CheckAllIdentifiers();
            break;
        default:
            break;
    }
}

void GuestRequest::SetStateFaild() {
    m_ready = false;
    m_state = STATE_FAILED;
}

bool GuestRequest::GetUserLC(std::string& out) const {
    if (!m_ready || m_userLC.empty()) return false;
    out = m_userLC;
    return true;
}

// Guest accounts from before the device had identifiers

void GuestRequest::RequestOldIdentity(bool full) {
    const DeviceCross& device = *DeviceCross::Instance();
    Json::Value asked;
    asked["pt"] = "2";
    asked["gd"] = m_product.gameCode;
    asked["duc"]["MAC"] = device.GetMacAddressFromDevice();
    if (full) asked["duc"]["AOS_AdID"] = device.GetAdIDFromDevice();
    if (full && ConfigCross::IsMahjongProduct()) asked["duc"]["IMEI_MEID"] = device.GetIMEIFromDevice();
    Send(kMappingPath, "RequestDeviceID", 30, Velkor::JsonText(asked), &GuestRequest::OnOldIdentity);
}

void GuestRequest::OnOldIdentity() {
    Json::Value answer;
    if (!Velkor::ParseJson(TakeAnswer(), answer)) return SetStateFaild();
    const bool hasNumber = answer.isObject() && answer["DD"].isConvertibleTo(Json::uintValue);
    const std::uint32_t number = hasNumber ? answer["DD"].asUInt() : 0;
    const State state = m_state;
    if (state == STATE_WAIT_OLD_DEVICE_ID) {
        m_oldDeviceId = number;
        m_sessionToken = Member(answer, "ST");
        m_state = STATE_WAIT_OLD_DEVICE_ID_RUV2;
    } else if (state == STATE_WAIT_OLD_DEVICE_ID_RUV2) {
        m_oldDeviceIdRuv2 = number;
        m_sessionTokenRuv2 = Member(answer, "ST");
        m_state = STATE_WAIT_SESSION_TOKEN;
    }
}

// The device's identifiers

void GuestRequest::CheckAllIdentifiers() {
    const DeviceCross& device = *DeviceCross::Instance();
    const std::string appFile = device.GetUUIDFromAppStorage();
    std::string appStorageId = Member(appFile, kAppStorageKey), deviceId = Member(appFile, kDeviceKey);
    const std::string deviceStorageId = Member(device.GetUUIDFromDeviceStorage(), kDeviceStorageKey);
    if (ConfigCross::IsMahjongProduct()) {
        appStorageId = UserDefault::Instance()->get<std::string>(kAppStorageKey, "");
        deviceId = UserDefault::Instance()->get<std::string>(kNewDeviceKey, "");
    }

    const int known = !appStorageId.empty() + !deviceStorageId.empty() + !deviceId.empty();
    if (known == 0)
        BindIdentifiers();
    else if (known < 3)
        RecoverIdentifiers(appStorageId, deviceStorageId, deviceId);
    else if (m_isGuestLogin)
        RequestSessionToken(deviceStorageId);
    else
        m_state = STATE_INIT;
}

void GuestRequest::BindIdentifiers() {
    const DeviceCross& device = *DeviceCross::Instance();
    Json::Value asked;
    asked["AppStorageInstallationID"] = NewIdentifier();
    asked["DeviceStorageInstallationID"] = NewIdentifier();
    asked["AdvertisingID"] = device.GetAdIDFromDevice();
    asked["OSType"] = "2";
    if (ConfigCross::IsMahjongProduct()) {
        asked["DeviceInfo"]["IMEI"] = device.GetIMEIFromDevice();
        asked["DeviceInfo"]["MAC"] = device.GetMacAddressFromDevice();
    }
    asked["GameID"] = std::stoi(m_product.gameCode);
    if (m_oldDeviceId != 0) asked["OldDeviceID"] = m_oldDeviceId;

    AskIdentifiers({.address = kIdentifierPath, .body = Velkor::JsonText(asked), .headers = {kJson}});
}

void GuestRequest::RecoverIdentifiers(const std::string& appStorageId, const std::string& deviceStorageId, const std::string& deviceId) {
    WebCall call{.address = std::string(kIdentifierPath) + "?game=%s", .values = {m_product.gameCode}};
    const auto add = [&call](const char* name, const std::string& value) {
        if (value.empty()) return;
        call.address += std::string("&") + name + "=%s";
        call.values.push_back(value);
    };
    add("device-storage-installation", deviceStorageId);
    add("app-storage-installation", appStorageId);
    add("device", deviceId);
    add("old-device", m_oldDeviceId != 0 ? std::to_string(m_oldDeviceId) : std::string());
    AskIdentifiers(std::move(call));
}

void GuestRequest::RequestSessionToken(const std::string& deviceStorageId) {
    AskIdentifiers({.address = "api/devices/identifiers/device-storage-installation/%s/%s/session-token",
                    .values = {deviceStorageId, m_product.gameCode}});
}

void GuestRequest::AskIdentifiers(WebCall call) {
    call.address.insert(0, m_baseUrl);
    call.onAnswer = {this, &GuestRequest::OnRequestUUIDComplete};
    call.Send();
}

void GuestRequest::OnRequestUUIDComplete(const engine::HttpAnswer& answer) {
    Json::Value document;
    if (!answer.succeeded || !Velkor::ParseJson(answer.body, document) || Member(document, "status") != "success") return SetStateFaild();
    const Json::Value& data = document["data"];
    const std::string appStorageId = Member(data, kAppStorageKey), deviceId = Member(data, kDeviceKey);
    const std::string deviceStorageId = Member(data, kDeviceStorageKey);
    // Don't replace the stored identifiers with empty ones: without them the guest account is lost.
    if (appStorageId.empty() || deviceId.empty() || deviceStorageId.empty()) return SetStateFaild();
    if (ConfigCross::IsMahjongProduct()) {
        UserDefault::Instance()->set<std::string>(kAppStorageKey, appStorageId);
        UserDefault::Instance()->set<std::string>(kNewDeviceKey, deviceId);
    } else {
        DeviceCross::Instance()->SaveUUIDAppStorage(appStorageId, deviceId);
    }
    DeviceCross::Instance()->SaveUUIDDeviceStorage(deviceStorageId);
    RecordGuestInfo();

    if (!m_isGuestLogin) {
        m_state = STATE_INIT;
        return;
    }
    m_newSessionToken = Member(data, "sessionToken");
    SelectToken();
}

// For the platform's log only. The answer isn't used.
void GuestRequest::RecordGuestInfo() {
    const DeviceCross& device = *DeviceCross::Instance();
    Json::Value record;
    record["oldDeviceId"] = m_oldDeviceId;
    record["deviceStorageInstallationId"] = Member(device.GetUUIDFromDeviceStorage(), kDeviceStorageKey);
    record["imei"] = device.GetIMEIFromDevice();
    record["mac"] = device.GetMacAddressFromDevice();
    WebCall{.address = m_baseUrl + "api/games/ruv2/temp-device-info-log", .body = Velkor::JsonText(record), .headers = {kJson}}.Send();
}

// The login code of the guest account

void GuestRequest::SelectToken() {
    if (CheckGuestTheSame()) return DoRequestUserLC(m_oldDeviceId != 0 ? m_sessionToken : m_newSessionToken);
    const std::string chosen = UserPreferences::Instance()->GetKeyAndValue(GuestAccountKey("SelectGuestAccount"));
    if (!m_autoLogin || chosen.empty())
        m_state = STATE_WAIT_SELECT;
    else if (chosen == "Mj")
        LoginMjGuest();
    else
        LoginRuv2Guest();
}

bool GuestRequest::CheckGuestTheSame() const {
    if (m_oldDeviceId == 0) return true;
    const std::string& other = m_oldDeviceIdRuv2 != 0 ? m_sessionTokenRuv2 : m_newSessionToken;
    return m_sessionToken.empty() || other.empty() || GetOldDeviceId(m_sessionToken) == GetOldDeviceId(other);
}

void GuestRequest::LoginMjGuest() { DoRequestUserLC(m_sessionToken); }

void GuestRequest::LoginRuv2Guest() {
    DoRequestUserLC(m_oldDeviceId != 0 && m_oldDeviceIdRuv2 != 0 ? m_sessionTokenRuv2 : m_newSessionToken);
}

void GuestRequest::DoRequestUserLC(const std::string& token) {
    m_state = STATE_WAIT_USER_LC;
    Json::Value asked;
    asked["S_TOKEN"] = token;
    asked["ad"] = m_product.gameCode;
    asked["av"] = DeviceCross::Instance()->GetVersion();
    asked["gn"] = "0";
    asked["sn"] = "1";
    asked["dtz"] = "-8";
    asked["dost"] = m_product.systemCode;
    asked["dosv"] = DeviceCross::Instance()->GetSystemVersion();
    asked["dl"] = "zh-TW";
    Send("SSO.svc/GuestLoginOfPV", "RequestUserLC", 60, Velkor::JsonText(asked), &GuestRequest::OnUserLC);
}

void GuestRequest::OnUserLC() {
    Json::Value answer;
    if (!Velkor::ParseJson(TakeAnswer(), answer) || Member(answer, "WI") != "Succeed") return SetStateFaild();
    m_userLC = Member(answer, "RD");
    m_ready = true;
}

void GuestRequest::Send(const std::string& path, const char* name, int timeout, const std::string& json, void (GuestRequest::*onAnswer)()) {
    m_askedUrl = m_baseUrl + path;
    WebClient::RemoveHttpResponse(m_askedUrl);
    m_web.SetSuccessCallback({this, onAnswer});
    m_web.SetErrorCallback({this, &GuestRequest::SetStateFaild});
    // The answers aren't cached, since they contain tokens and login codes.
    m_web.SendRequest({.url = m_askedUrl,
                       .name = name,
                       .prefix = getPackageNameJNI(),
                       .timeout = timeout,
                       .refresh = true,
                       .cache = WebRequest::KeepNothing,
                       .method = engine::HttpRequest::Method::Post,
                       .json = json,
                       .onlySafe = true});
}

std::string GuestRequest::TakeAnswer() {
    WebResponse response;
    WebClient::IsHttpComplete(m_askedUrl, response);
    WebClient::RemoveHttpResponse(m_askedUrl);
    WebClient::RemoveHttpRequest(m_askedUrl);
    return response.body;
}

}
