#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/Alive.h"
#include "core/guarded/ConcurrentSequence.h"
#include "engine/Object.h"
#include "net/Command.h"
#include "net/PlatformEnums.h"

namespace Pv2 {
struct CareerStats;
struct ThemeInfo;
}

namespace PvMobile {

struct BasicThemeData;

/// Callbacks of a game's command manager, for a layer. Only mahjong's manager calls them. It keeps the layer as a `Velkor::WatchedPtr`,
/// which is null once the layer has been destroyed.
class CommandMgrCallbacks : public Velkor::Watched {
public:
    virtual void OnJoined() {}
    virtual void OnJoinFailed(Pv2::UserJoinGameResult) {}
    virtual void OnLeft(Pv2::LeaveGameReason) {}
    virtual void OnFoundTheme(const std::vector<Pv2::ThemeInfo>&) {}

protected:
    ~CommandMgrCallbacks() = default;
};

/// Connects a game with the platform: finds and joins a room, handles the result, and queues the room's commands until the game's layer
/// takes them, one at a time. `CrossGame` keeps the games' command managers, and forwards the platform's notifications to them. Hold a
/// manager as an `engine::Strong`. Main thread only.
///
/// A native game derives its manager from this class, and names it in its row of client/Games.cpp. If the lobby's
/// catalogue lists the game, the lobby then creates and registers the manager.
class ICommandMgr : public engine::Object {
public:
    // Rooms
    virtual bool IsRecvThemeInfo() { return m_isRecvThemeInfo; }  // true if the list of rooms has arrived
    void SetRecvThemeInfo(bool received) { m_isRecvThemeInfo = received; }
    virtual void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) = 0;
    virtual bool CheckThemeInfo() { return false; }  // true if rooms of the game are known
    virtual bool GetOptimalTheme(Pv2::ThemeInfo&) { return false; }
    virtual bool JoinOptimalTheme() { return false; }
    virtual void RequestJoinGame(const BasicThemeData&) {}
    virtual void SetJoinThemeData(const BasicThemeData&) {}

    // Results of joining and leaving a room. `CrossGame` calls `OnLeft` and then `Clear`.
    virtual void OnJoined() {}
    virtual void OnJoinFailed(Pv2::UserJoinGameResult result) = 0;
    virtual void OnLeft(Pv2::LeaveGameReason reason) = 0;
    virtual void Clear() = 0;

    // Commands. Derived classes that need commands append them to `m_commandQueue`.
    virtual void OnCommand(const Pv2::Command&) {}
    virtual bool ProcessCommnad(Pv2::Command& out) { return m_commandQueue.TryPopFront(out); }
    /// Takes the first command for which `fits` returns true. The others stay in the queue, in their order.
    bool TakeFirstCommand(const std::function<bool(const Pv2::Command&)>& fits, Pv2::Command& out);

    virtual void OnReplyCareerStats(const Pv2::CareerStats&) {}
    virtual void SetCommandMgrCallback(CommandMgrCallbacks*) {}

    virtual void SetOwner(std::string owner) { m_owner = std::move(owner); }
    virtual std::string GetOwner() { return m_owner; }

protected:
    bool m_isRecvThemeInfo = false;
    // Scripts set this to the local player's nickname when they open a friends' table, and clear it when they enter another player's.
    std::string m_owner;
    Velkor::ConcurrentDeque<Pv2::Command> m_commandQueue;
};

}
