/*
 * Turns the catalogue's XML file into lists of avatars, groups and themes. `ParseData` starts the
 * reader, which reports to `OnStart`, `OnText` and `OnEnd`: the first prepares an entry, the
 * second fills it according to the current element, and the third appends it to its list. The
 * getters copy these lists and drop incomplete entries from the copies.
 */
#include "lobby/avatar/AvatarChangerParser.h"

#include <utility>

#include "app/device/DeviceCross.h"
#include "core/files/SafePath.h"

namespace PvMobile {
namespace {

// Removes spaces only, not tabs or line breaks. For "  ab " the first other character is at 2 and
// the last at 3, so 3 - 2 + 1 = 2 characters remain.
std::string WithoutOuterSpaces(const std::string& text) {
    const std::size_t first = text.find_first_not_of(' ');
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

bool CopyDescribed(const std::vector<AvatarGroupSetting>& groups, std::vector<AvatarGroupSetting>& out) {
    out = groups;
    std::erase_if(out, [](const AvatarGroupSetting& group) { return group.description.empty(); });
    return !out.empty();
}

}

bool AvatarChangerParser::GetSettingList(std::vector<AvatarChangerSetting>& out) const {
    out = m_settings;
    // This also drops avatars whose id isn't a number, because `atoi` gives 0 for them.
    std::erase_if(out, [](const AvatarChangerSetting& setting) { return setting.avatarId == 0; });
    return !out.empty();
}

bool AvatarChangerParser::GetAvatarGroupSettingList(std::vector<AvatarGroupSetting>& out) const { return CopyDescribed(m_groups, out); }
bool AvatarChangerParser::GetThemeGroupSettingList(std::vector<ThemeGroupSetting>& out) const { return CopyDescribed(m_themes, out); }

void AvatarChangerParser::ParseData(const std::string& fileName) {
    std::string path;
    if (!DeviceCross::Instance()->CheckFileIsExist(fileName, path) || engine::ReadXmlFile(path, *this)) return;
    // Reached only if reading failed. Entries read before the failure are dropped, so that callers
    // never get half a catalogue.
    m_settings.clear();
    m_groups.clear();
    m_themes.clear();
}

void AvatarChangerParser::OnStart(const std::string& name, const std::map<std::string, std::string, std::less<>>&) {
    m_element = name;
    if (name == "avatarSetting") {
        m_setting = {};
        m_setting.valid = true;
    } else if (name == "avatarGroupSetting") {
        m_inGroup = true;
        m_group = {0, "", m_group.groupType};  // a group without a type has the type of the previous group
    } else if (name == "themeGroupSetting") {
        m_inTheme = true;
        m_theme = {};
    }
}

void AvatarChangerParser::OnEnd(const std::string& name) {
    if (name == "avatarSetting") {
        m_settings.push_back(std::exchange(m_setting, {}));
    } else if (name == "avatarGroupSetting") {
        m_inGroup = false;
        m_groups.push_back(m_group);
    } else if (name == "themeGroupSetting") {
        m_inTheme = false;
        m_themes.push_back(m_theme);
    }
}

void AvatarChangerParser::OnText(const std::string& untrimmed) {
    const std::string text = WithoutOuterSpaces(untrimmed);
    // A name that isn't a plain file name becomes empty. The avatar stays in the list, but without
    // that picture.
    const std::string fileName = Velkor::IsPlainFileName(text) ? text : "";
    const int number = std::atoi(text.c_str());
    AvatarGroupSetting* const group = m_inGroup ? &m_group : m_inTheme ? &m_theme : nullptr;

    if (m_element == "avatarId") m_setting.avatarId = number;
    if (m_element == "avatarTitle") m_setting.avatarTitle = text;
    if (m_element == "avatarFileName") m_setting.avatarFileName = fileName;
    if (m_element == "avatarSmallFileName") m_setting.avatarSmallFileName = fileName;
    if (m_element == "avatarBgType") m_setting.avatarBgType = number;
    // "avatarGroup" and "themeGroup" have two meanings. Outside a group, a 3 in "avatarGroup" is
    // the avatar's reference to group 3. Inside "avatarGroupSetting", the same element gives the
    // group its own id 3. The controller joins the two numbers.
    if (!group) {
        if (m_element == "avatarGroup") m_setting.avatarGroup = number;
        if (m_element == "themeGroup") m_setting.themeGroup = number;
        return;
    }
    if (m_element == "avatarGroup" && m_inGroup) m_group.id = number;
    if (m_element == "themeGroup" && m_inTheme) m_theme.id = number;
    if (m_element == "avatarGroupDesc" && m_inGroup) m_group.description = text;
    if (m_element == "themeGroupDesc" && m_inTheme) m_theme.description = text;
    if (m_element == "groupType") group->groupType = number;
    if (m_element == "groupOrder") group->groupOrder = number;
}

}
