#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/system/Files.h"

namespace PvMobile {

struct AvatarChangerSetting {
    std::int32_t avatarGroup = 0, themeGroup = 0;
    std::uint32_t avatarId = 0;
    std::string avatarTitle, avatarFileName, avatarSmallFileName;
    std::int32_t avatarBgType = 0;
    bool valid = false;  // true if `AvatarChangerParser` has read this setting
};

struct AvatarGroupSetting {
    std::uint32_t id = 0;
    std::string description;
    std::int32_t groupType = 0, groupOrder = 0;
};
using ThemeGroupSetting = AvatarGroupSetting;

/// Reads the catalogue of ready-made avatars from the device's cache. A missing or broken file gives empty lists.
class AvatarChangerParser : private engine::XmlHandler {
public:
    explicit AvatarChangerParser(const std::string& fileName) { ParseData(fileName); }

    // Return the entries in the file's order, without avatars that lack an id and groups that lack a description. False if there are none.
    bool GetSettingList(std::vector<AvatarChangerSetting>& out) const;
    bool GetAvatarGroupSettingList(std::vector<AvatarGroupSetting>& out) const;
    bool GetThemeGroupSettingList(std::vector<ThemeGroupSetting>& out) const;

private:
    void ParseData(const std::string& fileName);
    void OnStart(const std::string& name, const std::map<std::string, std::string, std::less<>>&) override;
    void OnEnd(const std::string& name) override;
    void OnText(const std::string& text) override;

    AvatarChangerSetting m_setting;
    AvatarGroupSetting m_group;
    ThemeGroupSetting m_theme;
    std::vector<AvatarChangerSetting> m_settings;
    std::vector<AvatarGroupSetting> m_groups;
    std::vector<ThemeGroupSetting> m_themes;
    std::string m_element;  // name of the XML element that began last
    bool m_inGroup = false, m_inTheme = false;
};

}
