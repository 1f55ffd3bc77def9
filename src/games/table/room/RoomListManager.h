#pragma once
#include <map>
#include <optional>

#include "games/table/room/GameManager.h"
#include "net/records/PokerThemes.h"

namespace Table {

/// What a game whose rooms the player picks from a list differs in.
struct RoomListRow {
    ManagerRow manager;
    std::uint16_t gameId = 0;             // the platform's
    const char* title = "";               // as the messages name the game
    const char* preferredRoom = nullptr;  // where it exists, it beats the automatic room
    std::optional<std::uint8_t> hiddenServerType{};
};

/// The manager of such a game: it hands its rooms to the lobby's catalogue, and joins the chosen, the last or the automatic one.
class RoomListManager : public GameManager {
public:
    explicit RoomListManager(const RoomListRow& row) : GameManager(row.manager), m_row(row) {}

    std::uint16_t GetGameId() const { return m_row.gameId; }

    // Rooms
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override;
    bool CheckThemeInfo() override;
    std::int32_t GetMinGate();  // a gate of 0 begins the search anew
    std::int32_t GetMaxGate();

    // Joining
    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    bool JoinOptimalTheme() override;
    void RequestJoinGame(const PvMobile::BasicThemeData& room) override;
    void RequestReJoinGame() { Join(m_joinedTheme.themeName); }
    const Pv2::ThemeInfo& GetJoinedTheme() const { return m_joinedTheme; }  // or the last one
    const Pv2::Poker::ServerSetting& GetServerSetting() const { return m_serverSetting; }

    // The seat that he has asked for
    virtual void SendRequestCancelAllocate() {}
    void GiveUpSeat();  // and the room with it

    // The player's career
    void OnReplyCareerStats(const Pv2::CareerStats& stats) override;
    bool CheckRecordDetail() const { return m_hasCareerStats; }
    void ForgetRecordDetail() { m_hasCareerStats = false; }  // the room list asks for it anew

    // The social ids of the room's players. The first id of a nickname stays.
    void UpdateFacebookId(bool add, const std::wstring& nickname, const std::string& fbId);
    std::string GetFacebookId(const std::wstring& nickname) const;  // empty: there is none
    void ClearFacebookId() { m_fbIds.clear(); }

protected:
    /// Fills in what the room's bytes say; unless overridden they are a `ServerSetting`. False: they can't be read.
    /// Of a card game's rooms, the catalogue gets those that have a `lobbyId`.
    virtual bool ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting);
    /// The least money that the room asks for.
    virtual std::int32_t GateOf(const Pv2::Poker::ComplexSetting& setting) const { return setting.minMoney; }
    /// How many times its stake the room asks for; unless overridden, by the lowest bit of its mask. None: the catalogue's default.
    virtual std::optional<std::int32_t> GetLimitMultiple(const Pv2::Poker::ComplexSetting& setting) const;
    /// Keeps what the game needs of a room that it is about to join; unless overridden, its `ServerSetting`. False: it can't be joined.
    virtual bool TakeSetting(const Pv2::ThemeInfo& theme);
    /// Just before a join: of the cell that the player picked, or (null) of the automatic room.
    virtual void OnRoomChosen(const PvMobile::BasicThemeData* /*picked*/) {}
    /// May throw: the career then counts as missing.
    virtual void ReadCareer(Velkor::MemoryReader&) {}

    void ShowMaintenance() const;
    static std::string BankruptcyText();

    std::vector<Pv2::Poker::ExThemeInfo> m_listedThemes;  // what the catalogue got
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
