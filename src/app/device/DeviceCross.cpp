/*
 * Answers questions about the device, mostly by calling a Java method by name; the template
 * argument of CallHost is the type of the answer. The installation's identity is handled here
 * instead: it is JSON in two files, whose folders come from the host. Writing goes through
 * engine::LateWrites, so reading first finishes a write to the same path.
 */
#include "app/device/DeviceCross.h"

#include <json/value.h>

#include "app/device/HostMethods.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "core/Singleton.h"
#include "core/files/File.h"
#include "core/files/Json.h"
#include "core/files/SafePath.h"
#include "engine/system/LateWrites.h"

namespace PvMobile {
namespace {

constexpr char kIdFile[] = "DeviceUniqueID.json";

// No separator is added, so `folder` must bring its own. In the domain "InternalTest" the file is
// called "Develop_DeviceUniqueID.json".
std::string IdPath(const std::string& folder) { return folder + DeviceCross::Instance()->GetDomainPrefix() + kIdFile; }

std::string ReadIdFile(const std::string& folder) {
    // A save may still be waiting to be written. Without this step, a read soon after it could
    // return the old text.
    engine::LateWrites::Finish(IdPath(folder));
    std::string text;
    Velkor::ReadWholeFile(IdPath(folder), text);
    return text;
}

void WriteIdFile(const std::string& folder, const Json::Value& ids) {
    engine::LateWrites::Start(IdPath(folder), Velkor::JsonText(ids) + '\n');
}

std::string AppFolder() { return CallHost<std::string>("UniqueIdManager.GetAppPath"); }
std::string SharedFolder() { return CallHost<std::string>("UniqueIdManager.GetDevicePath"); }

}

DeviceCross* DeviceCross::Instance() { return Velkor::Singleton<DeviceCross>::Instance(); }

std::string DeviceCross::GetVersion() const { return CallHost<std::string>("UrlConnect.getVersion"); }
std::string DeviceCross::GetModel() const { return CallHost<std::string>("UrlConnect.GetModel"); }
std::string DeviceCross::GetSystemVersion() const { return CallHost<std::string>("UrlConnect.GetSystemVersion"); }
std::int32_t DeviceCross::GetSystemVersionNum() const { return CallHost<std::int32_t>("UrlConnect.GetAndroidSDKVersionWithJava"); }
std::int64_t DeviceCross::GetDeviceID() const { return CallHost<std::int64_t>("UrlConnect.getDeviceID"); }
std::string DeviceCross::GetMacAddressFromDevice() const { return CallHost<std::string>("UrlConnect.getAndOpenMacAddress"); }
std::string DeviceCross::GetIMEIFromDevice() const { return CallHost<std::string>("Engine.getIMEI"); }
std::string DeviceCross::GetAdIDFromDevice() const { return CallHost<std::string>("UrlConnect.getADID"); }
std::uint32_t DeviceCross::GetUserClientType() const { return ConfigCross::GAME_CLIENT_TYPE; }
std::uint32_t DeviceCross::GetUniversalClientType() const { return ConfigCross::GAME_CLIENT_TYPE; }

bool DeviceCross::CheckFileIsExist(const std::string& name, std::string& path) const {
    path.clear();
    if (Velkor::SafePath("", name).empty()) return false;  // many names come from the platform, and not every host checks them
    // The answer's first character is "0" if the file is missing. The path follows.
    const std::string answer = CallHost<std::string>("CacheFile.getImagePath", name);
    // "1/cache/a.png" gives the path "/cache/a.png" and true; "0/cache/a.png" gives the same path
    // and false. For an empty answer the minimum is 0, as substr(1) would throw.
    path = answer.substr(std::min<std::size_t>(answer.size(), 1));
    return !answer.empty() && answer.front() != '0';
}

std::string DeviceCross::GetUUIDFromAppStorage() const { return ReadIdFile(AppFolder()); }

std::string DeviceCross::GetUUIDFromDeviceStorage() const {
    const std::string folder = SharedFolder();
    // With an empty folder, the path would shrink to a bare file name and point to the working
    // directory.
    return folder.empty() ? std::string() : ReadIdFile(folder);
}

std::string DeviceCross::GetDeviceIDByUUID() const {
    Json::Value ids;
    // The text must be a JSON object, because looking up a member by name in an array or a number
    // is an error in JsonCpp.
    if (!Velkor::ParseJson(GetUUIDFromAppStorage(), ids) || !ids.isObject()) return {};
    // A missing member yields a null value here, which isn't a string, so the result is an empty
    // text.
    const Json::Value& id = ids[DeviceIdKey("deviceID")];
    return id.isString() ? id.asString() : std::string();
}

void DeviceCross::SaveUUIDAppStorage(const std::string& uuid, const std::string& deviceId) const {
    // Starts from an empty value and doesn't merge: members of the old file that aren't set here
    // are not carried over.
    Json::Value ids;
    ids[DeviceIdKey("appStorageInstallationID")] = uuid;
    ids[DeviceIdKey("deviceID")] = deviceId;
    WriteIdFile(AppFolder(), ids);
}

void DeviceCross::SaveUUIDDeviceStorage(const std::string& uuid) const {
    const std::string folder = SharedFolder();
    // Without a shared folder, nothing is saved and the caller isn't told.
    if (folder.empty()) return;
    Json::Value ids;
    ids[DeviceIdKey("deviceStorageInstallationID")] = uuid;
    WriteIdFile(folder, ids);
}

std::string DeviceCross::GetDomainPrefix() const { return std::string(DomainPrefix(CONFIG_DOMAIN)); }

// The results refer to string literals, so they stay valid for the whole run. Any domain other
// than the two test ones has no prefix.
std::string_view DeviceCross::DomainPrefix(std::string_view domain) {
    if (domain == "InternalTest") return "Develop_";
    if (domain == "ExternalTest") return "Test_";
    return "";
}

void DeviceCross::VibrateMobile() const { CallHost("UrlConnect.VibrateMobile"); }
void DeviceCross::Toast(const std::string& text) const { CallHost("UrlConnect.setToast", text); }

void DeviceCross::PushNotificationsRegister(std::int32_t number, const std::string& text) const {
    // The host also receives the device's id, which is fetched anew for each registration.
    CallHost("PushNotifications.Register", number, text, GetDeviceID());
}

void DeviceCross::RequestDeviceID() const {
    constexpr int kLastWithService = 22;  // Android 5.1: newer phones get no id from `Device.svc`
    // Level 22 still sends the request, 23 doesn't. A host that can't tell the level reports 0, so
    // the request is sent then too.
    if (GetSystemVersionNum() > kLastWithService) return;
    CallHost("UrlConnect.requestDeviceID", std::string(DEVICE_ID_URL) + "Device.svc/UniqueCodeMappingOfPV");
}

bool DeviceCross::CheckDeviceIsPhone() const { return CallHost<bool>("UrlConnect.HasVibrate"); }

std::int32_t GetLanguageWithJava() { return CallHost<std::int32_t>("MultiLanguage.GetLanguageWithJava"); }

bool GetIsOpenSLESModeFromJAVA() {
    // Level 21 is Android 5.0. The model must match exactly, and the level is only asked for if it
    // doesn't.
    return CallHost<std::string>("Engine.getDeviceModel") == "GT-I9100" || DeviceCross::Instance()->GetSystemVersionNum() > 20;
}

}
