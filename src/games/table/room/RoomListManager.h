#pragma once
#include <map>
#include <optional>

#include "games/table/room/GameManager.h"
#include "net/records/PokerThemes.h"

namespace Table {

/// What differs between games in which the player chooses a room from a list.
struct RoomListRow {
    ManagerRow manager;
    std::uint16_t gameId = 0;                        // the platform's number of the game
    const char* title = "";                          // the game's name in messages to the player
    const char* preferredRoom = nullptr;             // name of the room that `JoinOptimalTheme` joins if it exists
    std::optional<std::uint8_t> hiddenServerType{};  // rooms with this server type aren't listed
};

/// Base of the command managers of games with a room list. Passes the rooms to the list (`ThemeInfoManager`), and joins the room that the
/// player or the list has chosen, or the last one again.
class RoomListManager : public GameManager {
public:
    explicit RoomListManager(const RoomListRow& row) : GameManager(row.manager), m_row(row) {}

    std::uint16_t GetGameId() const { return m_row.gameId; }

    // The game's rooms
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override;
    bool CheckThemeInfo() override;
    // The lowest and the highest `GateOf` of all rooms; 0 if there are no rooms.
    std::int32_t GetMinGate();  // wrong if a room's `GateOf` is 0: then only the rooms after it count, if there are any
    std::int32_t GetMaxGate();

    // Joining a room
    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    bool JoinOptimalTheme() override;  // chooses a room itself; nothing in the app calls it
    void RequestJoinGame(const PvMobile::BasicThemeData& room) override;
    void RequestReJoinGame() { Join(m_joinedTheme.themeName); }
    const Pv2::ThemeInfo& GetJoinedTheme() const { return m_joinedTheme; }  // the room that was chosen last
    const Pv2::Poker::ServerSetting& GetServerSetting() const { return m_serverSetting; }

    // While the player waits for a seat
    virtual void SendRequestCancelAllocate() {}
    void GiveUpSeat();  // cancels the request for a seat, and leaves the room

    // The player's career
    void OnReplyCareerStats(const Pv2::CareerStats& stats) override;
    bool CheckRecordDetail() const { return m_hasCareerStats; }
    void ForgetRecordDetail() { m_hasCareerStats = false; }  // the room list will request the career again

    // The ids of the room's players in a social network, by nickname. A nickname keeps the first id that was added.
    void UpdateFacebookId(bool add, const std::wstring& nickname, const std::string& fbId);
    std::string GetFacebookId(const std::wstring& nickname) const;  // empty if there is none
    void ClearFacebookId() { m_fbIds.clear(); }

protected:
    /// Decodes a room's settings, by default from a `ServerSetting`. Returns false if that fails. Rooms of card games are only listed if
    /// this sets a `lobbyId`.
    virtual bool ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting);
    /// Returns the least money for the room.
    virtual std::int32_t GateOf(const Pv2::Poker::ComplexSetting& setting) const { return setting.minMoney; }
    /// Returns the least money for the room as a multiple of its stake. By default, the multiple comes from a table, and the index of the
    /// lowest set bit in `setting.multiplier` is its row. If this returns nullopt, the game's default in `PlatformGames.h` applies.
    virtual std::optional<std::int32_t> GetLimitMultiple(const Pv2::Poker::ComplexSetting& setting) const;
    /// Called when a room is chosen, to keep its settings. By default, keeps its `ServerSetting`. If it returns false, the room isn't
    /// joined.
    virtual bool TakeSetting(const Pv2::ThemeInfo& theme);
    /// Called when a room has been chosen. `picked` is its entry in the room list, or null if the room was chosen without one.
    virtual void OnRoomChosen(const PvMobile::BasicThemeData* /*picked*/) {}
    /// Decodes the player's career. May throw an exception; then the answer is ignored.
    virtual void ReadCareer(Velkor::MemoryReader&) {}

    void ShowMaintenance() const;
    static std::string BankruptcyText();

    std::vector<Pv2::Poker::ExThemeInfo> m_listedThemes;  // the rooms that were passed to the room list
    Pv2::ThemeInfo m_joinedTheme;
    Pv2::Poker::ServerSetting m_serverSetting;

private:
    bool IsHidden(const Pv2::ThemeInfo& theme) const { return theme.gameServerType == m_row.hiddenServerType; }
    std::vector<std::int32_t> Gates();

    const RoomListRow m_row;
    bool m_hasCareerStats = false;
    std::map<std::wstring, std::string> m_fbIds;
};

}
