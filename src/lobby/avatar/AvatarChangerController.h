#pragma once
#include <unordered_map>

#include "app/web/WebObject.h"
#include "core/Singleton.h"
#include "engine/motion/Scheduler.h"
#include "lobby/avatar/AvatarChangerParser.h"

namespace PvMobile {

class WebSprite;

/// The platform's catalogue of ready-made avatars. Main thread only.
class AvatarChangerController {
public:
    enum State { CONFIG_REQUESTING, CONFIG_FAILED, CONFIG_READY };

    static AvatarChangerController* Instance() { return Velkor::Singleton<AvatarChangerController>::Instance(); }

    void RequestConfig();
    bool IsAnswered() const { return m_answered; }  // true if a request has succeeded or failed

    // Find the settings of an avatar id. Return false if there are none.
    bool GetAvatarChangerSettiing(std::uint32_t avatarId, AvatarChangerSetting& out) const;
    bool GetAvatarGroupSetting(std::uint32_t avatarId, AvatarGroupSetting& out) const;
    bool GetThemeGroupSetting(std::uint32_t avatarId, ThemeGroupSetting& out) const;
    std::size_t GetConfigItemSize() const { return m_avatars.size(); }
    const std::vector<AvatarChangerSetting>& GetSettingList() const { return m_settings; }

    /// Downloads the player's picture from their social network into the sprite. Always returns true.
    bool LoadFbAvatar(WebSprite* into, const std::string& socialId) const;
    void PreDownloadFile() const;  // downloads all avatars' pictures into the device's cache

private:
    void Process();
    void OnConfigSuccess();
    void OnConfigError();

    Velkor::FiniteState<State, CONFIG_READY> m_state;
    WebObject m_web;
    std::vector<AvatarChangerSetting> m_settings;
    std::unordered_map<std::uint32_t, AvatarChangerSetting> m_avatars;
    std::unordered_map<std::uint32_t, AvatarGroupSetting> m_groups, m_themes;
    bool m_answered = false;
    engine::Timers m_timers;
};

}
