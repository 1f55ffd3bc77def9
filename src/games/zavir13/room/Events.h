#pragma once
#include "engine/Events.h"

/// Events that the command manager and the play stage send to `Zavir13Layer`.
namespace Zavir13::RoomEvent {

// clang-format off
inline constexpr engine::Event<>    kJoined{"POKER_13_EVENT_JOINED"};
inline constexpr engine::Event<int> kJoinFailed{"POKER_13_EVENT_JOINFAILED"};  // carries a `Pv2::UserJoinGameResult`
inline constexpr engine::Event<int> kLeft{"POKER_13_EVENT_LEFT"};              // carries a `Pv2::LeaveGameReason`
inline constexpr engine::Event<>    kLeftPlay{"POKER_13_EVENT_LEFT_PLAY"};     // asks the layer to leave the room
inline constexpr engine::Event<>    kHideLayer{"POKER_13_EVENT_HIDE_LAYER"};   // closes the page; nothing in the app sends it
// clang-format on

}
