#pragma once
#include "engine/Events.h"

/// What the room layer hears.
namespace Zavir13::RoomEvent {

// clang-format off
inline constexpr engine::Event<>    kJoined{"POKER_13_EVENT_JOINED"};
inline constexpr engine::Event<int> kJoinFailed{"POKER_13_EVENT_JOINFAILED"};  // the platform's result
inline constexpr engine::Event<int> kLeft{"POKER_13_EVENT_LEFT"};              // the platform's reason
inline constexpr engine::Event<>    kLeftPlay{"POKER_13_EVENT_LEFT_PLAY"};     // the play stage wants out of the room
inline constexpr engine::Event<>    kHideLayer{"POKER_13_EVENT_HIDE_LAYER"};
// clang-format on

}
