#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace PvMobile {

/// Facts about the device, and a few of its functions. The Java host provides most of them; if it lacks one, the result is an empty text, 0
/// or false. Main thread only.
class DeviceCross {
public:
    static DeviceCross* Instance();

    std::string GetVersion() const;  // the app's version
    std::string GetModel() const;
    std::string GetSystemVersion() const;
    std::int32_t GetSystemVersionNum() const;  // Android's SDK level
    std::int64_t GetDeviceID() const;
    std::string GetMacAddressFromDevice() const;
    std::string GetIMEIFromDevice() const;
    std::string GetAdIDFromDevice() const;
    std::string GetBundleId() const { return {}; }
    std::uint32_t GetUserClientType() const;  // the number that tells the platform which kind of client this is
    std::uint32_t GetUniversalClientType() const;

    /// True if the file is in the host's cache. `path` receives its path there, even if the file is missing; empty for a name that isn't
    /// allowed.
    bool CheckFileIsExist(const std::string& name, std::string& path) const;

    // The installation's identity. It is kept in two files: one in the app's own folder, and one on the shared storage, which stays when
    // the app is removed. `GetUUIDFromAppStorage` and `GetUUIDFromDeviceStorage` return a file's whole text: JSON with the members named in
    // `DEVICE_ID_KEYS`.
    std::string GetUUIDFromAppStorage() const;
    std::string GetUUIDFromDeviceStorage() const;
    std::string GetDeviceIDByUUID() const;  // the member "deviceID" of the identity file in the app's folder
    void SaveUUIDAppStorage(const std::string& uuid, const std::string& deviceId) const;
    void SaveUUIDDeviceStorage(const std::string& uuid) const;
    /// The start of the identity files' names. It differs between test and released builds, which may be on one device.
    std::string GetDomainPrefix() const;
    static std::string_view DomainPrefix(std::string_view domain);

    void VibrateMobile() const;
    void Toast(const std::string& text) const;
    void PushNotificationsRegister(std::int32_t number, const std::string& text) const;
    void RequestDeviceID() const;

    // `CheckDeviceIsPhone` asks the device. The functions after it are for other operating systems: here, they return constants or do
    // nothing.
    bool CheckDeviceIsPhone() const;  // true if the device can vibrate
    bool CheckDeviceIsPad() const { return false; }
    bool IsDeviceIsPad() const { return false; }
    bool CheckDeviceIsNewPad() const { return false; }
    bool CheckDeviceIsPhone5() const { return false; }
    bool CheckEmail(const std::string&) const { return false; }
    float GetIosScaleFactorWidth() const { return 1; }
    float GetIosScaleFactorHeight() const { return 1; }
    void SetMultipleTouchEnable(bool) const {}
    void CollapseKeypad() const {}
};

/// The device's language. 2 means traditional Chinese, 3 simplified Chinese, -1 unknown, and any other number another language.
std::int32_t GetLanguageWithJava();

/// True on Android 5 and newer, and on one older model. On these devices, the sound controller keeps only a few effects in memory.
bool GetIsOpenSLESModeFromJAVA();

}
