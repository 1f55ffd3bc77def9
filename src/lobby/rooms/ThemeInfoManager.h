#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "lobby/rooms/ThemeRecords.h"
#include "net/PlatformEnums.h"
#include "net/PlatformGames.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// The least money for a room, as a multiple of its stake.
struct ThemeLimitMultiplate {
    std::string themeName;
    std::int32_t multiple = 0;
};

/// The rooms of the games that have a room list. For the current game, it also works out which rooms the player may enter with their money.
/// For unknown rooms, most functions return false, an empty list or a default record. Main thread only.
class ThemeInfoManager {
public:
    using ExThemeInfo = Pv2::Poker::ExThemeInfo;
    using Entries = std::vector<BasicThemeData>;

    static ThemeInfoManager* Instance() { return Velkor::Singleton<ThemeInfoManager>::Instance(); }

    void Init(std::shared_ptr<Pv2::IUserClient> userClient, std::uint16_t gameId);
    void Reset();  // forgets all but the current game's id

    // The current game
    void SetGameId(std::uint16_t gameId) { m_gameId = gameId; }
    std::uint16_t GetGameId() const { return m_gameId; }
    Pv2::GameFamily GetGameType() const { return CheckGameType(m_gameId); }
    bool IsCasinoGame() const { return m_gameId == Pv2::PlatformGame::Blackjack; }
    static Pv2::GameFamily CheckGameType(std::uint16_t gameId) { return Pv2::PlatformGame::Find(gameId).family; }
    static bool CheckLobbyId(Pv2::Poker::LobbyId id);  // true if rooms with this id are active

    // Data from a game's page and its command manager
    void SetScoreTable(std::vector<std::uint16_t> scores, std::uint16_t gameId);
    void AddLimitMultiplate(const ThemeLimitMultiplate& limit, std::uint16_t gameId);  // ignored if the room already has one
    void OnFoundThemes(std::uint16_t gameId, const std::vector<ExThemeInfo>& themes);
    void ClaerTheme(std::uint16_t gameId) { m_exThemeMaps.erase(gameId); }
    bool IsRecvTheme(std::uint16_t gameId) const { return m_exThemeMaps.contains(gameId); }

    // The current game's room list
    void Update();  // call this after the player's money has changed
    Entries GetOptionalThemeData();
    /// Returns the most expensive room that the player can afford, preferably one that isn't full. In card games, rooms
    /// with the stake 0 don't count. If there is none, returns an earlier choice or an empty record. At mahjong, the
    /// record is always empty.
    BasicThemeData GetAutoThemeData();
    /// Returns false if the current room list looks different from `shown`. Show the new list then: the next call may return true even if
    /// the old list is still shown.
    bool CheckIsTheSameTheme(const Entries& shown);

    // Looking up rooms of the current game
    bool ThemeExist(const std::string& name) const { return Find(name) != nullptr; }
    ExThemeInfo GetExThemeInfo(const std::string& name) const;
    std::vector<ExThemeInfo> GetExThemeInfos() const;  // all rooms, sorted by name
    std::vector<std::int32_t> GetThemeScores(const std::string& name) const;
    std::int32_t GetLimitMultiplates(const ExThemeInfo& theme) const;

    // Checks whether money fits a room's limits
    bool IsConformMoney(const Pv2::Poker::ComplexSetting& setting) const;
    bool IsEnoughMoney(const std::string& name, std::int32_t score) const;  // `score` 0 means the room's own stake
    bool IsContestEnoughMoney(const std::vector<std::int32_t>& fees, const std::string& name) const;
    bool IsTooMuchMoney(const std::string& name) const;
    /// Predicts the platform's answer to a join. If the room has no minimum of money, its other limits aren't checked:
    /// the result is success or, with `strict`, a refusal. Big Two uses `strict` after the final result, and so doesn't
    /// offer another game in such a room.
    Pv2::UserJoinGameResult CheckScoreThreshold(const std::string& name, std::int32_t score, std::uint32_t money, bool strict) const;

    // Entries of the room list
    void SetBasicThemeData(BasicThemeData& entry, const ExThemeInfo& theme) const;
    BasicThemeData CreateOptionalThemeData(const std::string& name, std::int32_t score, bool changeThree, bool enable) const;
    BasicThemeData CreateCasinoOptionalThemeData(const std::string& name) const;
    BasicThemeData CreateMJOptionalThemeData(const std::string& name, const Pv2::Poker::MjMobileGameServerInfo& server) const;

    // Rooms that the mahjong page will try, one after another, if the current join fails
    void SetJoinBasicThemeDataList(std::uint16_t gameId, BasicThemeDataList list) { m_joinThemeLists[gameId] = std::move(list); }
    BasicThemeDataList GetJoinBasicThemeDataList(std::uint16_t gameId) const;

private:
    template <class T>
    using ByGame = std::map<std::uint16_t, T>;

    const ExThemeInfo* Find(const std::string& name) const;
    std::int32_t Money() const;
    std::int64_t MoneyFor(std::int32_t score, const ExThemeInfo& theme) const;

    void FilterOptionalTheme(const std::string& name, Entries& list) const;
    void FilterOptionalCasinoTheme(const std::string& name, Entries& list) const;
    void FilterOptionalMahjongTheme(const std::string& name, Entries& list) const;
    void FilterHappyTheme(Entries& list) const;
    static void FilterThemeGroup(Entries& list);
    static bool SortOptionalData(const BasicThemeData& a, const BasicThemeData& b);
    void Arrange(Entries& list, Entries tooRich) const;
    void ChooseAutoTheme(const Entries& list, Pv2::GameFamily family);

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::uint16_t m_gameId = 0;
    bool m_isUpdated = false;  // true if the room list may have changed since `CheckIsTheSameTheme` compared it
    ByGame<std::map<std::string, ExThemeInfo>> m_exThemeMaps;
    ByGame<std::vector<std::uint16_t>> m_scoreTables;
    ByGame<std::map<std::string, std::int32_t>> m_limitMultiplates;
    ByGame<Entries> m_optionalThemes;
    ByGame<BasicThemeData> m_autoThemes;
    // The free room, for players who can't enter any other. There is no entry if the player has too much money for it.
    ByGame<BasicThemeData> m_happyThemes;
    ByGame<BasicThemeDataList> m_joinThemeLists;
};

}
