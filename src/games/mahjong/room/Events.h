#pragma once
#include "engine/Events.h"

/// What the manager tells of the room, and the table's wish to leave it.
namespace LumoMJ::RoomEvent {

inline constexpr engine::Event<> kJoined{"LUMO_MJ_EVENT_JOINED"};
inline constexpr engine::Event<> kJoinFailed{"LUMO_MJ_EVENT_JOINFAILED"};
inline constexpr engine::Event<> kLeft{"LUMO_MJ_EVENT_LEFT"};
inline constexpr engine::Event<> kLeftPlay{"LUMO_MJ_EVENT_LEFT_PLAY"};

// In place of the first two while the contests' page shows.
inline constexpr engine::Event<> kContestJoined{"LUMO_MJ_CONTEST_EVENT_JOINED"};
inline constexpr engine::Event<> kContestJoinFailed{"LUMO_MJ_CONTEST_EVENT_JOINFAILED"};

}
