#pragma once
#include <memory>

#include "games/table/room/RoomListManager.h"
#include "lobby/rooms/ThemeRecords.h"

namespace Mj {
struct UserGameCareer;
}

namespace LumoMJ {

/// Connects the mahjong screens with the game server: rooms, joining, the request for a table, the career, and the queue of commands.
class CommandMgr : public Table::RoomListManager, public PvMobile::ThemeHolder {
public:
    static engine::Strong<CommandMgr> Registered();  // the lobby's instance; null if there is none
    CommandMgr();

    // Rooms
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override;
    void RequestJoinGame(const PvMobile::BasicThemeData& room) override;
    void SetJoinThemeData(const PvMobile::BasicThemeData& room) override;
    PvMobile::BasicThemeData getThemeData() const override { return m_joinThemeData; }  // the room that was chosen last
    using RoomListManager::ShowMaintenance;
    static void OpenTouchThemeFlag();  // lets the script of the room list accept taps again

    // The request for a table
    void SendAllocateAssign();
    void SendRequestCancelAllocate() override;

    bool CheckPlayerDetail() const { return CheckRecordDetail(); }
    void SendRequestPrizeActivity(PvMobile::GameClientId id) override;
    void SetCommandMgrCallback(PvMobile::CommandMgrCallbacks* listener) override { m_callbacks = listener; }

protected:
    bool ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting) override;
    /// A mahjong room can have several game servers, each with its own stakes and least money. Returns the lowest least
    /// money of them.
    std::int32_t GateOf(const Pv2::Poker::ComplexSetting& setting) const override;
    bool TakeSetting(const Pv2::ThemeInfo& theme) override;
    void OnRoomChosen(const PvMobile::BasicThemeData* picked) override;
    void ReadCareer(Velkor::MemoryReader& reader) override;
    void TellJoined() override;
    void TellJoinFailed(Pv2::UserJoinGameResult result) override;
    void TellLeft(Pv2::LeaveGameReason reason) override;

private:
    bool JoinRoom(const PvMobile::BasicThemeData& room);

    std::shared_ptr<Mj::UserGameCareer> m_career;
    PvMobile::BasicThemeData m_joinThemeData;
    Velkor::WatchedPtr<PvMobile::CommandMgrCallbacks> m_callbacks;
};

}
