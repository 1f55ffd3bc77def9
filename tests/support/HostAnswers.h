#pragma once
#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "app/device/HostMethods.h"

/// Stands in for the Java host: answers all host methods, and records the calls, except those of the secret store and, after `KeepCache`,
/// of the cache.
///     HostAnswers host;
///     host["UrlConnect.HasVibrate"] = true;
class HostAnswers {
public:
    HostAnswers() {
        const std::string folder = std::filesystem::current_path().string() + "/";
        (*this)["UrlConnect.getVersion"] = "1.0.0";
        (*this)["UrlConnect.isNetworkConnected"] = true;
        (*this)["UrlConnect.sendRequestPurchase"] = true;
        (*this)["UrlConnect.GetAndroidSDKVersionWithJava"] = 30;
        (*this)["UniqueIdManager.GetAppPath"] = folder + "app-";
        (*this)["UniqueIdManager.GetDevicePath"] = folder + "shared-";
        (*this)["MultiLanguage.GetLanguageWithJava"] = 2;
        for (const auto& row : PvMobile::HOST_METHODS) Add(row);
        for (const auto& row : PvMobile::SPARE_HOST_METHODS) Add(row);
    }
    ~HostAnswers() { engine::JavaHost::ForgetAnswers(); }
    HostAnswers(const HostAnswers&) = delete;

    /// The value that a method returns from now on. This has no effect on the secret store, which returns the texts in `secrets`, nor on
    /// the cache after `KeepCache`.
    engine::HostValue& operator[](const std::string& method) { return m_answers[method]; }

    /// Gives the app's cached downloads a folder of their own, as a real host does.
    static void KeepCache(const std::filesystem::path& folder = "cache") {
        std::filesystem::create_directories(folder);
        engine::JavaHost::Answer("com/orvel/utility/CacheFile", "getImagePath", [folder = absolute(folder)](const auto& arguments) {
            const std::filesystem::path file = folder / std::get<std::string>(arguments[0]);
            return engine::HostValue((exists(file) ? "1" : "0") + file.string());
        });
    }

    /// Returns the calls since the last time, such as "AppsFlyerManager.SendEvent Icoin 2".
    std::vector<std::string> TakeCalls() {
        std::lock_guard lock(m_mutex);
        return std::exchange(m_calls, {});
    }

    std::map<std::string, std::string> secrets;  // what the app has stored in the phone's secret store, by key

private:
    void Add(const PvMobile::HostMethodRow& row) {
        const std::string type(row.className.substr(row.className.rfind('/') + 1));
        const std::string method = type + "." + std::string(row.name);
        engine::JavaHost::Answer(row.className, row.name, [this, method, type](const auto& arguments) -> engine::HostValue {
            if (type == "SecretStore") return AnswerSecret(method, arguments);
            std::lock_guard lock(m_mutex);
            std::string call = method;
            for (const auto& argument : arguments) call += " " + Text(argument);
            m_calls.push_back(call);
            const auto answer = m_answers.find(method);
            if (answer != m_answers.end()) return answer->second;
            return method == "CacheFile.getImagePath" ? CachePath(std::get<std::string>(arguments[0])) : engine::HostValue();
        });
    }

    static std::string CachePath(const std::string& name) {
        const std::filesystem::path path = std::filesystem::current_path() / ("cache-" + name);
        return (std::filesystem::exists(path) ? "1" : "0") + path.string();
    }

    engine::HostValue AnswerSecret(const std::string& method, const std::vector<engine::HostValue>& arguments) {
        const std::string& key = std::get<std::string>(arguments[0]);
        if (method == "SecretStore.save") secrets[key] = std::get<std::string>(arguments[1]);
        if (method == "SecretStore.remove") secrets.erase(key);
        return secrets.contains(key) ? secrets[key] : std::string();
    }

    static std::string Text(const engine::HostValue& value) {
        if (const auto* text = std::get_if<std::string>(&value)) return *text;
        if (const auto* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
        if (const auto* number = std::get_if<std::int32_t>(&value)) return std::to_string(*number);
        if (const auto* number = std::get_if<std::int64_t>(&value)) return std::to_string(*number);
        if (const auto* number = std::get_if<float>(&value)) return std::to_string(*number);
        return "?";
    }

    std::mutex m_mutex;
    std::map<std::string, engine::HostValue> m_answers;
    std::vector<std::string> m_calls;
};
