#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace PvMobile {

/// What screens and services ask of the device. The Java host answers; what it lacks gives an empty text, 0 or false.
/// Main thread only.
class DeviceCross {
public:
    static DeviceCross* Instance();

    std::string GetVersion() const;  // of the app
    std::string GetModel() const;
    std::string GetSystemVersion() const;
    std::int32_t GetSystemVersionNum() const;  // SDK level
    std::int64_t GetDeviceID() const;
    std::string GetMacAddressFromDevice() const;
    std::string GetIMEIFromDevice() const;
    std::string GetAdIDFromDevice() const;
    std::string GetBundleId() const { return {}; }
    std::uint32_t GetUserClientType() const;  // the platform knows the app by it
    std::uint32_t GetUniversalClientType() const;

    /// Does the host's cache hold the file? `path` receives where, or an empty text.
    bool CheckFileIsExist(const std::string& name, std::string& path) const;

    // The installation's identity, in a file of the app's own folder and in one on the shared storage, which outlives the
    // app. Reading gives the file's whole text, JSON with the members named in `DEVICE_ID_KEYS`.
    std::string GetUUIDFromAppStorage() const;
    std::string GetUUIDFromDeviceStorage() const;
    std::string GetDeviceIDByUUID() const;  // "deviceID" of the app's own file
    void SaveUUIDAppStorage(const std::string& uuid, const std::string& deviceId) const;
    void SaveUUIDDeviceStorage(const std::string& uuid) const;
    /// Test and released builds on one device use different files.
    std::string GetDomainPrefix() const;
    static std::string_view DomainPrefix(std::string_view domain);

    void VibrateMobile() const;
    void Toast(const std::string& text) const;
    void PushNotificationsRegister(std::int32_t number, const std::string& text) const;
    void RequestDeviceID() const;

    // What other platforms tell apart.
    bool CheckDeviceIsPhone() const;  // has it a vibrator?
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

/// The language that the device is set to, as the host numbers it: 2 and 3 traditional and simplified Chinese, -1 unknown.
std::int32_t GetLanguageWithJava();

/// Which way out sounds take; the sound controller asks once.
bool GetIsOpenSLESModeFromJAVA();

}
