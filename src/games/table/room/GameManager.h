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

namespace Table {

/// What covers the screen while a room is joined.
enum class Loading { None, Translucent, Opaque, Download };

/// By these a game's screens hear of its room. One without a name gets one of that game's own.
struct RoomEvents {
    engine::Event<> joined{};
    engine::Event<int> joinFailed{};  // the platform's result
    engine::Event<int> left{};        // the platform's reason
};

/// What the platform's side of a game differs in.
struct ManagerRow {
    PvMobile::GameClientId clientId = PvMobile::GameClient::None;
    Pv2::ReleaseVersion release{};
    const char* traceName = nullptr;  // "Zavir13" writes "Zavir13 OnJoined" and its like
    Loading loading = Loading::Translucent;
    std::size_t queueLimit = 0;  // beyond it the oldest commands are lost; 0: none
    RoomEvents events{};
};

/// What every game's command manager does: it keeps the rooms that were found and the commands that came, joins, sends, and lets the
/// joined room's broadcasts through. Main thread only, but for the queue.
class GameManager : public PvMobile::ICommandMgr {
public:
    explicit GameManager(const ManagerRow& row);

    PvMobile::GameClientId GetGameClientId() const { return m_row.clientId; }
    const RoomEvents& GetEvents() const { return m_events; }

    // Rooms
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override { m_themes = themes; }
    bool CheckThemeInfo() override { return !m_themes.empty(); }
    const std::vector<Pv2::ThemeInfo>& GetThemes() const { return m_themes; }
    const Pv2::ThemeInfo* FindTheme(const std::string& name) const;  // the first; null: there is none
    bool IsJoined() const;
    bool IsWanted() const;  // he is on his way into a room, or in it
    void Leave();

    // Each does what all games need, and then its `Tell…`.
    void OnJoined() override;
    void OnJoinFailed(Pv2::UserJoinGameResult result) override;
    void OnLeft(Pv2::LeaveGameReason reason) override;

    // Commands
    void OnCommand(const Pv2::Command& command) override;
    void Clear() override { m_commandQueue.Clear(); }
    void Reset() { Clear(); }
    virtual void SendCommand(const Pv2::Command& command);

    // The lobby's services, for the game of that id. Without its model a request does nothing.
    void RequestService(PvMobile::GameClientId id) { SendRequestPassMsg(id); }
    void SendRequestPassMsg(PvMobile::GameClientId id);
    virtual void SendRequestPrizeActivity(PvMobile::GameClientId id);
    void SendRequestBoxMission(PvMobile::GameClientId id);
    void RequestRoomServices();  // prize activities of the joined room, and box missions of its game

    void OnClickRefillCoin(engine::Object* sender);  // opens the store

protected:
    // Who hears of it. Unless overridden: the row's events.
    virtual void TellJoined();
    virtual void TellJoinFailed(Pv2::UserJoinGameResult result);
    virtual void TellLeft(Pv2::LeaveGameReason reason);

    void Join(const std::string& themeName) { Join(themeName, m_row.loading); }
    void Join(const std::string& themeName, Loading loading);
    virtual Pv2::ReleaseVersion GetRelease() const { return m_row.release; }

    static std::int32_t Money();
    /// A room's own setting. False, and traced: its bytes don't suffice.
    static bool ReadCustomInfo(const Pv2::ThemeInfo& theme, Velkor::RecordRef setting);

    // Why the player can't join
    void AskToRefill(const std::string& text);  // a box whose OK opens the store
    /// The store's offer; without one, that box. Who lacks nothing has too much, and is told.
    void OfferRecharge(std::int32_t missing, const std::string& text);

    std::vector<Pv2::ThemeInfo> m_themes;

private:
    void TraceStep(const char* step) const;

    const ManagerRow m_row;
    std::weak_ptr<Pv2::IGameClient> m_wanted;  // the room that was asked for last, until he leaves it
    const std::array<std::string, 3> m_eventNames;
    const RoomEvents m_events;
};

}
