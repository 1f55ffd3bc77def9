/*
 * Holds the player's settings in members and stores most changes in the same call. Switches and
 * plain values go to the key-value store, password and check key to `SecretStore`, and the account
 * name to `UserDefault` or the key-value store, depending on the product. `Instance` creates the
 * object and has `Init` load the stored values and derive the volumes. Temporary switches, lobby
 * games and ranking models stay in memory.
 */
#include "app/settings/UserPreferences.h"

#include "app/AppHooks.h"
#include "app/SoundController.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/SecretStore.h"
#include "app/settings/UserDefault.h"
#include "core/trace/Trace.h"
#include "engine/system/Files.h"

namespace PvMobile {

using engine::KeyValueStore;

namespace {

constexpr char kAccountName[] = "AccountName";
constexpr char kAccountPassword[] = "AccountPassword";
constexpr char kTransCheckKey[] = "TransCheckKey";

/// The volume, 0 to 1, that the player has set on a slider from 0 to 100.
float SliderVolume(bool on, const char* key) { return on ? KeyValueStore::GetFloat(key) / 100 : 0; }

}

UserPreferences* UserPreferences::Instance() {
    if (!g_userPreferences) {
        // The pointer is set before `Init` runs, so code that `Init` reaches can call `Instance`
        // without starting a second object.
        g_userPreferences = new UserPreferences;
        g_userPreferences->Init();
    }
    return g_userPreferences;
}

// `SetAccount` makes the same choice of store. The two must agree, or a saved name wouldn't be
// found at the next start.
std::string UserPreferences::StoredAccountName() {
    return ConfigCross::IsMahjongProduct() ? UserDefault::Instance()->get<std::string>(kAccountName, "")
                                           : KeyValueStore::GetText(kAccountName);
}

void UserPreferences::Init() {
    if (KeyValueStore::GetBool("UserModify")) {
        m_soundOn = KeyValueStore::GetBool("Sound", true);
        m_musicOn = KeyValueStore::GetBool("Music", true);
        m_shockOn = KeyValueStore::GetBool("Shock", true);  // on by default, since the player may have changed only another switch
        m_hasCommentedApp = KeyValueStore::GetBool("HasCommentedApp");
        m_hasRejectCommentedApp = KeyValueStore::GetBool("HasRejectCommentedApp");
    }
    if (const std::string account = StoredAccountName(); !account.empty()) {
        m_account = account;
        m_password = SecretStore::Load(kAccountPassword);
    } else {
        // Without a remembered account, the values loaded above are overruled in memory only: a
        // stored "Sound" of false stays stored, but the sound is on.
        m_soundOn = m_musicOn = m_shockOn = true;
    }

    SoundController& sound = *SoundController::Instance();
    sound.SetBackGroundMusicVolume(0.3f);  // both volumes are defaults, each until the player moves its slider
    sound.SetSoundVolume(0.5f);
    // The switches must be final here, since one that is off gives volume 0. With music on, a
    // slider at 40 gives 0.4.
    if (KeyValueStore::GetBool("MusicFirstOpen")) sound.SetBackGroundMusicVolume(SliderVolume(m_musicOn, "MusicSlider"));
    if (KeyValueStore::GetBool("SoundFirstOpen")) sound.SetSoundVolume(SliderVolume(m_soundOn, "SoundSlider"));
}

void UserPreferences::SetSound(bool on) { SetSwitch("Sound", m_soundOn, on); }
void UserPreferences::SetMusic(bool on) { SetSwitch("Music", m_musicOn, on); }
void UserPreferences::SetShock(bool on) { SetSwitch("Shock", m_shockOn, on); }
void UserPreferences::SetHasCommentedApp(bool has) { SetSwitch("HasCommentedApp", m_hasCommentedApp, has); }
void UserPreferences::SetHasCommentedAppViaSCC(bool has) { SetSwitch("HasCommentedAppViaSCC", m_hasCommentedAppViaSCC, has); }
void UserPreferences::SetHasRejectCommentedApp(bool has) { SetSwitch("HasRejectCommentedApp", m_hasRejectCommentedApp, has); }

void UserPreferences::SetSwitch(const char* key, bool& member, bool value) {
    member = value;
    // Without this mark, `Init` ignores the stored switches at the next start. The flush in
    // `SetKeyAndValue` covers this write, too.
    KeyValueStore::SetBool("UserModify", true);
    SetKeyAndValue(key, value);
}

void UserPreferences::SetAccount(const std::string& account) {
    m_account = account;
    if (ConfigCross::IsMahjongProduct()) {
        UserDefault::Instance()->set<std::string>(kAccountName, account);
        // `set` alone could leave the name in memory until a later call writes it.
        UserDefault::Instance()->save();
    } else {
        SetKeyAndValue(kAccountName, account.c_str());
    }
}

void UserPreferences::SetPassword(const std::string& password) {
    m_password = password;
    SecretStore::Save(kAccountPassword, password);
}

void UserPreferences::SetTransCheckKey(const std::string& checkKey) { SecretStore::Save(kTransCheckKey, checkKey); }
std::string UserPreferences::GetTransCheckKey() const { return SecretStore::Load(kTransCheckKey); }

void UserPreferences::SetTransState(const char* account, const char* checkKey) {
    // A null account leaves the login mode alone. An empty one still sets it, but counts as
    // missing below.
    if (account) SetKeyAndValue("LoginMode", "PV");
    transferLogin = account && *account && checkKey && *checkKey;
    // The empty text overwrites the key of an earlier handover. The remembered account and
    // password stay as they are in that case.
    SetTransCheckKey(transferLogin ? checkKey : "");
    if (!transferLogin) return;
    SetAccount(account);
    // The stored password belongs to the previous account and must not be paired with the new
    // name.
    SetPassword("");
    showAccountAndPassword = false;
}

void UserPreferences::SetAppVersion(const std::string& version) {
    constexpr const char* kVersion = EventTag("APP_VERSION_TAG");
    // On a first start no version is stored, so the steps below run then as well as after an
    // update.
    if (GetKeyAndValue(kVersion) == version) return;
    SetKeyAndValue(kVersion, version.c_str());
    // This also sets "UserModify", though the player may have changed nothing. `Init` then needs
    // its default of true for switches that were never stored.
    SetHasCommentedApp(false);
    SetKeyAndValue("IsRegisteredAPNSForORVEL", false);
}

int UserPreferences::CheckShowQuestion() const {
    // The key contains the stored account name, so each account has its own day. An account that
    // was only offered through `OfferAccount` doesn't change which one is read.
    const int count = GetKeyAndInteger(Velkor::Sprintf(EventTag("Questionnaire_%s"), StoredAccountName()));
    Velkor::Trace::WriteInfo("CheckShowQuestion %d", count);
    return count;
}

// Texts need this overload: a `const char*` also converts to bool, and would otherwise end up in
// the one below.
void UserPreferences::SetKeyAndValue(const std::string& key, const char* value) {
    KeyValueStore::SetText(key, value);
    KeyValueStore::Flush();
}

void UserPreferences::SetKeyAndValue(const std::string& key, bool value) {
    KeyValueStore::SetBool(key, value);
    KeyValueStore::Flush();
}

void UserPreferences::SetKeyAndInteger(const std::string& key, int value) {
    KeyValueStore::SetInt(key, value);
    KeyValueStore::Flush();
}

std::string UserPreferences::GetKeyAndValue(const std::string& key) const { return KeyValueStore::GetText(key); }
int UserPreferences::GetKeyAndInteger(const std::string& key) const { return KeyValueStore::GetInt(key); }
bool UserPreferences::FindIsBoolEnabled(const std::string& key, bool otherwise) const { return KeyValueStore::GetBool(key, otherwise); }

bool UserPreferences::FindIsTempBoolActionEnabled(const std::string& key) const {
    const auto found = m_temporarySwitches.find(key);
    return found != m_temporarySwitches.end() && found->second;
}

std::shared_ptr<Pv2::RankingMultipleModel> UserPreferences::RequireMultipleRankingModel(GameClientId gameClientId) const {
    std::shared_ptr<Pv2::RankingMultipleModel> model;
    // If nothing is found, the pointer stays null. The shared pointer keeps the model alive for
    // the caller even if another thread erases the entry.
    m_rankingModels.Find(gameClientId, model);
    return model;
}

void UserPreferences::ResetMultipleRankingModel(GameClientId gameClientId, Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient) {
    // The old model goes first, so that none from an earlier game client remains if there is no
    // hook to make a new one. Until the insertion, other threads find null.
    ResetMultipleRankingModel(gameClientId);
    if (const auto& make = GetAppHooks().makeRankingModel) m_rankingModels.InsertOrUpdate(gameClientId, make(userClient, gameClient));
}

}
