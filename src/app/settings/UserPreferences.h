#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/gateway/GameClientId.h"
#include "app/names/LobbyGameData.h"
#include "core/guarded/ConcurrentMap.h"
#include "core/time/DateTime.h"

namespace Pv2 {
class IGameClient;
class IUserClient;
class RankingMultipleModel;
}

namespace PvMobile {

/// The player's settings, which are kept when the app restarts, and a few values that screens share. Main thread only, except for the
/// ranking models.
class UserPreferences {
public:
    /// Made and loaded on first use; lives as long as the process.
    static UserPreferences* Instance();
    static inline UserPreferences* g_userPreferences = nullptr;
    void Init();

    bool IsSoundOn() const { return m_soundOn; }
    bool IsMusicOn() const { return m_musicOn; }
    bool IsShockOn() const { return m_shockOn; }
    void SetSound(bool on);
    void SetMusic(bool on);
    void SetShock(bool on);

    // The prompt that asks the player to rate the app. Nothing shows it at present: see `RatingPrizeModel`.
    bool HasCommentedApp() const { return m_hasCommentedApp; }
    bool HasCommentedAppViaSCC() const { return m_hasCommentedAppViaSCC; }
    bool HasRejectCommentedApp() const { return m_hasRejectCommentedApp; }
    void SetHasCommentedApp(bool has);
    void SetHasCommentedAppViaSCC(bool has);
    void SetHasRejectCommentedApp(bool has);

    // The remembered account. Password and check key are only stored in the device's protected storage.
    static std::string StoredAccountName();  // the account that signed in last, or that another app has handed over
    const std::string& GetAccount() const { return m_account; }
    const std::string& GetPassword() const { return m_password; }
    void SetAccount(const std::string& account);
    void OfferAccount(const std::string& account) { m_account = account; }  // the account isn't stored: `StoredAccountName` stays the same
    void SetPassword(const std::string& password);

    /// Takes over a login from another app. If the account or the check key is missing, there is no login to take over, and an earlier one
    /// is forgotten.
    void SetTransState(const char* account, const char* checkKey);
    void SetTransCheckKey(const std::string& checkKey);
    std::string GetTransCheckKey() const;

    /// If another version is stored, forgets that the player has rated the app, and the registration for push messages.
    void SetAppVersion(const std::string& version);
    /// Returns 0 if there is no questionnaire for the player. Otherwise returns the day of the month on which they last opened it. The
    /// lobby marks the questionnaire with a red dot while this day is less than today's. A new questionnaire starts with yesterday's day,
    /// so that it gets the dot. On the first of a month, that would be 0, so it starts with 32 instead, and gets no dot.
    int CheckShowQuestion() const;

    // Settings without functions of their own, by key
    void SetKeyAndValue(const std::string& key, const char* value);
    void SetKeyAndValue(const std::string& key, bool value);
    void SetKeyAndInteger(const std::string& key, int value);
    std::string GetKeyAndValue(const std::string& key) const;
    int GetKeyAndInteger(const std::string& key) const;
    bool FindIsBoolEnabled(const std::string& key, bool otherwise = false) const;

    // Switches that are forgotten when the app ends, and when a player signs in.
    void SetTempBoolActionValueKeyPair(const std::string& key, bool value) { m_temporarySwitches[key] = value; }
    bool FindIsTempBoolActionEnabled(const std::string& key) const;
    void ClearTempBoolActions() { m_temporarySwitches.clear(); }

    void SetLobbyGameData(const LobbyGameData& game) { m_lobbyGames.push_back(game); }
    void ClearLobbyGameData() { m_lobbyGames.clear(); }
    const std::vector<LobbyGameData>& GetLobbyGameData() const { return m_lobbyGames; }

    /// The rankings of a joined game; null if there are none.
    std::shared_ptr<Pv2::RankingMultipleModel> RequireMultipleRankingModel(GameClientId gameClientId) const;
    void ResetMultipleRankingModel(GameClientId gameClientId) { m_rankingModels.Erase(gameClientId); }
    void ResetMultipleRankingModel(GameClientId gameClientId, Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient);
    void ClearMultipleRankingModels() { m_rankingModels.Clear(); }

    void SetDefaultScaleFactor(float factor) { defaultScaleFactor = factor; }
    float defaultScaleFactor = 1;

    std::string transferData;             // the other app that a news button or script wants to open; it starts when the player signs out
    bool transferLogin = false;           // another app has handed the player over: sign in with the stored check key
    bool showAccountAndPassword = false;  // the login screen shows its text fields and doesn't sign in by itself
    std::string autoLoginMode;            // "FB" signs in through Facebook
    std::string avatarFile;
    Velkor::DateTime allocEventTime = Velkor::DateTime::MinValue();  // when the player started to wait for a table, for a log line
    std::string allocEventDescription;                               // "base stake/stake per tai" of the awaited table, for a log line

private:
    UserPreferences() = default;
    void SetSwitch(const char* key, bool& member, bool value);

    bool m_soundOn = true;
    bool m_musicOn = true;
    bool m_shockOn = true;
    bool m_hasCommentedApp = false;
    bool m_hasCommentedAppViaSCC = false;
    bool m_hasRejectCommentedApp = false;
    std::string m_account;
    std::string m_password;
    std::map<std::string, bool> m_temporarySwitches;
    std::vector<LobbyGameData> m_lobbyGames;
    Velkor::ConcurrentMap<GameClientId, std::shared_ptr<Pv2::RankingMultipleModel>> m_rankingModels;
};

/// True while a store reviews the app. The app then shows less, and uses the test environment.
inline bool IsAppleTest() { return UserPreferences::Instance()->FindIsBoolEnabled("IsAppleTest"); }

}
