/*
 * Downloads the catalogue of avatars and keeps it ready for lookups by avatar id. `RequestConfig`
 * sends the request, a timer drives it, and `OnConfigSuccess` parses the file and fills the list
 * and the three maps. The getters and `PreDownloadFile` only read these, so they find nothing
 * before the first success.
 */
#include "lobby/avatar/AvatarChangerController.h"

#include "app/Deployment.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/web/WebSprite.h"
#include "core/files/SafePath.h"
#include "core/text/PercentEncode.h"
#include "models/base/Lookup.h"
#include "ui/WebPicture.h"

namespace PvMobile {

using Pv2::CopyEntry, Pv2::FindBy;

void AvatarChangerController::RequestConfig() {
    m_web.SetSuccessCallback([this] { OnConfigSuccess(); });
    m_web.SetErrorCallback([this] { OnConfigError(); });
    m_web.SendRequest({ConfigReader::Instance()->GetConfigData("AvatarChangerSettingUrl"), "Config", "AvatarChanger"});
    m_state = CONFIG_REQUESTING;
    m_timers.Every("Process", 1.0f, [this] { Process(); });
}

void AvatarChangerController::Process() {
    // The timer goes on after the answer, but the callbacks have changed the state by then, so its
    // later ticks do nothing.
    if (m_state.Tick() == CONFIG_REQUESTING) m_web.RequestProcess();
}

void AvatarChangerController::OnConfigSuccess() {
    const AvatarChangerParser parser(m_web.getFileName());
    std::vector<AvatarGroupSetting> groups, themes;
    parser.GetSettingList(m_settings);
    parser.GetAvatarGroupSettingList(groups);
    parser.GetThemeGroupSettingList(themes);

    m_avatars.clear();
    m_groups.clear();
    m_themes.clear();
    for (const AvatarChangerSetting& setting : m_settings) {
        // The first setting with an id wins. If two settings have id 5, the map holds the first,
        // while `m_settings` keeps both.
        m_avatars.try_emplace(setting.avatarId, setting);
        // The group is stored under the avatar's id, which saves the getters a second lookup. An
        // avatar whose group isn't in the parsed list gets no entry, and its getter returns false.
        if (const auto* group = FindBy(groups, &AvatarGroupSetting::id, setting.avatarGroup))
            m_groups.try_emplace(setting.avatarId, *group);
        if (const auto* theme = FindBy(themes, &ThemeGroupSetting::id, setting.themeGroup)) m_themes.try_emplace(setting.avatarId, *theme);
    }
    m_state = CONFIG_READY;
    m_answered = true;
}

// A failure counts as an answer too, so that nobody waits forever. The catalogue of an earlier
// success remains usable.
void AvatarChangerController::OnConfigError() {
    m_state = CONFIG_FAILED;
    m_answered = true;
}

bool AvatarChangerController::GetAvatarChangerSettiing(std::uint32_t avatarId, AvatarChangerSetting& out) const {
    return CopyEntry(m_avatars, avatarId, out);
}

bool AvatarChangerController::GetAvatarGroupSetting(std::uint32_t avatarId, AvatarGroupSetting& out) const {
    return CopyEntry(m_groups, avatarId, out);
}

bool AvatarChangerController::GetThemeGroupSetting(std::uint32_t avatarId, ThemeGroupSetting& out) const {
    return CopyEntry(m_themes, avatarId, out);
}

bool AvatarChangerController::LoadFbAvatar(WebSprite* into, const std::string& socialId) const {
    if (!into || !Velkor::IsPlainFileName(socialId)) return true;
    into->SendRequest({.url = SORVANTA_SOCIAL_PICTURES "/" + Velkor::PercentEncode(socialId) + "/picture?redirect=false&width=90&height=90",
                       .name = socialId,
                       .prefix = "facebook",
                       .cache = WebRequest::SocialPicture,
                       .mostSide = 512});
    return true;
}

void AvatarChangerController::PreDownloadFile() const {
    for (const auto file : {&AvatarChangerSetting::avatarFileName, &AvatarChangerSetting::avatarSmallFileName}) {
        for (const AvatarChangerSetting& setting : m_settings) {
            if (!(setting.*file).empty()) ui::LoadWebPicture(*WebSprite::Create(), ui::kAvatarPictures, setting.*file);
        }
    }
}

}
