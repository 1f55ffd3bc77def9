#pragma once
#include "engine/Events.h"

/// Events of the room. `CommandMgr` sends them, except `kLeftPlay`: with it, the table asks to leave the room.
namespace LumoMJ::RoomEvent {

inline constexpr engine::Event<> kJoined{"LUMO_MJ_EVENT_JOINED"};
inline constexpr engine::Event<> kJoinFailed{"LUMO_MJ_EVENT_JOINFAILED"};
inline constexpr engine::Event<> kLeft{"LUMO_MJ_EVENT_LEFT"};
inline constexpr engine::Event<> kLeftPlay{"LUMO_MJ_EVENT_LEFT_PLAY"};

// Sent instead of `kJoined` and `kJoinFailed` while the page of the contests is open
inline constexpr engine::Event<> kContestJoined{"LUMO_MJ_CONTEST_EVENT_JOINED"};
inline constexpr engine::Event<> kContestJoinFailed{"LUMO_MJ_CONTEST_EVENT_JOINFAILED"};

}
