#pragma once
#include <array>
#include <memory>
#include <typeinfo>

#include "app/gateway/GameClientId.h"
#include "core/records/Fields.h"
#include "engine/Events.h"
#include "lobby/hosted/ICommandMgr.h"
#include "net/records/ThemeInfo.h"
#include "net/settings/ReleaseVersion.h"

namespace Pv2 {
class IGameClient;
}

namespace Table {

/// The form of the loading view while the client joins a room.
enum class Loading { None, Translucent, Opaque, Download };

/// The events that tell a game's screens about joining and leaving its room. An event without a name gets one that is unique to the game.
struct RoomEvents {
    engine::Event<> joined{};
    engine::Event<int> joinFailed{};  // carries a `Pv2::UserJoinGameResult`
    engine::Event<int> left{};        // carries a `Pv2::LeaveGameReason`
};

/// What differs between the games' command managers.
struct ManagerRow {
    PvMobile::GameClientId clientId = PvMobile::GameClient::None;
    Pv2::ReleaseVersion release{};
    const char* traceName = nullptr;  // begins the trace lines about joining and leaving; null means no such lines
    Loading loading = Loading::Translucent;
    std::size_t queueLimit = 0;  // if more commands are waiting, the oldest are dropped; 0 means no limit
    RoomEvents events{};
};

/// Base of the command managers of all native games. Keeps the list of rooms and the queue of received commands, joins and leaves rooms,
/// and sends commands. Also connects the joined room with the marquee and the platform's services. Main thread only.
class GameManager : public PvMobile::ICommandMgr {
public:
    explicit GameManager(const ManagerRow& row);

    PvMobile::GameClientId GetGameClientId() const { return m_row.clientId; }
    const RoomEvents& GetEvents() const { return m_events; }

    // The list of rooms, and the joined room
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override { m_themes = themes; }
    bool CheckThemeInfo() override { return !m_themes.empty(); }
    const std::vector<Pv2::ThemeInfo>& GetThemes() const { return m_themes; }
    const Pv2::ThemeInfo* FindTheme(const std::string& name) const;  // null if there is none
    bool IsJoined() const;
    bool IsWanted() const;  // true if this manager is joining a room, or has joined it
    void Leave();

    // These functions do what all games need, and then call `TellJoined`, `TellJoinFailed` or `TellLeft`.
    void OnJoined() override;
    void OnJoinFailed(Pv2::UserJoinGameResult result) override;
    void OnLeft(Pv2::LeaveGameReason reason) override;

    // Received and sent commands
    void OnCommand(const Pv2::Command& command) override;
    void Clear() override { m_commandQueue.Clear(); }
    void Reset() { Clear(); }
    virtual void SendCommand(const Pv2::Command& command);

    // Requests to the platform's services about the game with this id
    void RequestService(PvMobile::GameClientId id) { SendRequestPassMsg(id); }
    void SendRequestPassMsg(PvMobile::GameClientId id);
    virtual void SendRequestPrizeActivity(PvMobile::GameClientId id);
    void SendRequestBoxMission(PvMobile::GameClientId id);
    /// Requests the tasks of the joined room, which bring prizes, and the missions of its game, whose points open boxes with prizes.
    void RequestRoomServices();

    void OnClickRefillCoin(engine::Object* sender);  // opens the store

protected:
    // These functions tell the game's screens what has happened. By default, they send the events of `GetEvents`.
    virtual void TellJoined();
    virtual void TellJoinFailed(Pv2::UserJoinGameResult result);
    virtual void TellLeft(Pv2::LeaveGameReason reason);

    void Join(const std::string& themeName) { Join(themeName, m_row.loading); }
    void Join(const std::string& themeName, Loading loading);
    virtual Pv2::ReleaseVersion GetRelease() const { return m_row.release; }

    static std::int32_t Money();
    /// Decodes the room's settings, which differ between games. If that fails, writes a trace line and returns false.
    static bool ReadCustomInfo(const Pv2::ThemeInfo& theme, Velkor::RecordRef setting);

    // Messages for a player with too little or too much money
    void AskToRefill(const std::string& text);  // shows a message box whose OK button opens the store
    /// Offers to buy the missing coins. If there is no offer to show, it calls `AskToRefill` with the text. If nothing is missing, it says
    /// that the player has too much money for the room.
    void OfferRecharge(std::int32_t missing, const std::string& text);

    std::vector<Pv2::ThemeInfo> m_themes;

private:
    void TraceStep(const char* step) const;

    const ManagerRow m_row;
    std::weak_ptr<Pv2::IGameClient> m_wanted;  // game client of the last join; empty after `Leave`
    const std::array<std::string, 3> m_eventNames;
    const RoomEvents m_events;
};

}
