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

/// The player's settings, kept over restarts, and a few values that screens hand to each other. Main thread only, but for the ranking
/// models.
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

    // The prompt for a rating.
    bool HasCommentedApp() const { return m_hasCommentedApp; }
    bool HasCommentedAppViaSCC() const { return m_hasCommentedAppViaSCC; }
    bool HasRejectCommentedApp() const { return m_hasRejectCommentedApp; }
    void SetHasCommentedApp(bool has);
    void SetHasCommentedAppViaSCC(bool has);
    void SetHasRejectCommentedApp(bool has);

    // The remembered account. Password and check key lie in the device's protected storage and nowhere else.
    static std::string StoredAccountName();  // of the last login
    const std::string& GetAccount() const { return m_account; }
    const std::string& GetPassword() const { return m_password; }
    void SetAccount(const std::string& account);
    void OfferAccount(const std::string& account) { m_account = account; }  // not stored: the last login's switches go on counting
    void SetPassword(const std::string& password);

    /// A login handed over by another app.
    void SetTransState(const char* account, const char* checkKey);
    void SetTransCheckKey(const std::string& checkKey);
    std::string GetTransCheckKey() const;

    /// Forgets the rating and the registration for push messages when the app is another version than last time.
    void SetAppVersion(const std::string& version);
    int CheckShowQuestion() const;  // the day of the month on which the account last saw the questionnaire; 0: there is none

    // Any other value.
    void SetKeyAndValue(const std::string& key, const char* value);
    void SetKeyAndValue(const std::string& key, bool value);
    void SetKeyAndInteger(const std::string& key, int value);
    std::string GetKeyAndValue(const std::string& key) const;
    int GetKeyAndInteger(const std::string& key) const;
    bool FindIsBoolEnabled(const std::string& key, bool otherwise = false) const;

    // Switches that are forgotten when the app ends.
    void SetTempBoolActionValueKeyPair(const std::string& key, bool value) { m_temporarySwitches[key] = value; }
    bool FindIsTempBoolActionEnabled(const std::string& key) const;
    void ClearTempBoolActions() { m_temporarySwitches.clear(); }

    void SetLobbyGameData(const LobbyGameData& game) { m_lobbyGames.push_back(game); }
    void ClearLobbyGameData() { m_lobbyGames.clear(); }
    const std::vector<LobbyGameData>& GetLobbyGameData() const { return m_lobbyGames; }

    /// The rankings of the game that a game client has joined; empty when there are none.
    std::shared_ptr<Pv2::RankingMultipleModel> RequireMultipleRankingModel(GameClientId gameClientId) const;
    void ResetMultipleRankingModel(GameClientId gameClientId) { m_rankingModels.Erase(gameClientId); }
    void ResetMultipleRankingModel(GameClientId gameClientId, Pv2::IUserClient* userClient, Pv2::IGameClient* gameClient);
    void ClearMultipleRankingModels() { m_rankingModels.Clear(); }

    void SetDefaultScaleFactor(float factor) { defaultScaleFactor = factor; }
    float defaultScaleFactor = 1;

    std::string transferData;             // of scripts, for the same purpose as the check key
    bool transferLogin = false;           // a login handed over by another app is pending
    bool showAccountAndPassword = false;  // on the login screen: it doesn't sign in by itself
    std::string autoLoginMode;            // "FB"
    std::string avatarFile;
    Velkor::DateTime allocEventTime = Velkor::DateTime::MinValue();  // when a waiting player heard of the table last
    std::string allocEventDescription;                               // "players/seats"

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

/// A store is reviewing the app, which then shows less and asks the test environment.
inline bool IsAppleTest() { return UserPreferences::Instance()->FindIsBoolEnabled("IsAppleTest"); }

}
