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

/// A layer that wants to know what happens to a game's command manager, which keeps it as a `Velkor::WatchedPtr`.
class CommandMgrCallbacks : public Velkor::Watched {
public:
    virtual void OnJoined() {}
    virtual void OnJoinFailed(Pv2::UserJoinGameResult) {}
    virtual void OnLeft(Pv2::LeaveGameReason) {}
    virtual void OnFoundTheme(const std::vector<Pv2::ThemeInfo>&) {}

protected:
    ~CommandMgrCallbacks() = default;
};

/// A game's side of the platform: it finds and joins a room, hears what becomes of that, and keeps the room's commands until the game's
/// layer takes them, one a frame. `CrossGame` calls it by the game's id. Whoever uses one holds a counted reference. Main thread only.
///
/// To be hosted, a game derives its manager from this, registers it with `CrossGame::AddCommandMgr`, and hands the lobby a `LayerFacade`.
class ICommandMgr : public engine::Object {
public:
    // Rooms
    virtual bool IsRecvThemeInfo() { return m_isRecvThemeInfo; }  // they have been found at least once
    void SetRecvThemeInfo(bool received) { m_isRecvThemeInfo = received; }
    virtual void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) = 0;
    virtual bool CheckThemeInfo() { return false; }  // may the game's layer open?
    virtual bool GetOptimalTheme(Pv2::ThemeInfo&) { return false; }
    virtual bool JoinOptimalTheme() { return false; }
    virtual void RequestJoinGame(const BasicThemeData&) {}
    virtual void SetJoinThemeData(const BasicThemeData&) {}

    // What becomes of it. `Clear` follows every `OnLeft`.
    virtual void OnJoined() {}
    virtual void OnJoinFailed(Pv2::UserJoinGameResult result) = 0;
    virtual void OnLeft(Pv2::LeaveGameReason reason) = 0;
    virtual void Clear() = 0;

    // Commands. Managers that take some put them behind `m_commandQueue`.
    virtual void OnCommand(const Pv2::Command&) {}
    virtual bool ProcessCommnad(Pv2::Command& out) { return m_commandQueue.TryPopFront(out); }
    bool TakeFirstCommand(const std::function<bool(const Pv2::Command&)>& fits, Pv2::Command& out);  // the others keep their order

    virtual void OnReplyCareerStats(const Pv2::CareerStats&) {}
    virtual void SetCommandMgrCallback(CommandMgrCallbacks*) {}

    virtual void SetOwner(std::string owner) { m_owner = std::move(owner); }
    virtual std::string GetOwner() { return m_owner; }

protected:
    bool m_isRecvThemeInfo = false;
    std::string m_owner;  // whatever scripts note there
    Velkor::ConcurrentDeque<Pv2::Command> m_commandQueue;
};

}
