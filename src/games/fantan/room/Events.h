#pragma once
#include "engine/Events.h"

/// Events that the command manager and the play stage send to `FantanLayer`.
namespace Fantan::RoomEvent {

// clang-format off
inline constexpr engine::Event<>    kJoined{"FAN_TAN_EVENT_JOINED"};
inline constexpr engine::Event<int> kJoinFailed{"FAN_TAN_EVENT_JOINFAILED"};  // carries a `Pv2::UserJoinGameResult`
inline constexpr engine::Event<int> kLeft{"FAN_TAN_EVENT_LEFT"};              // carries a `Pv2::LeaveGameReason`
inline constexpr engine::Event<>    kLeftPlay{"FAN_TAN_EVENT_LEFT_PLAY"};     // asks `FantanLayer` to leave the room
inline constexpr engine::Event<>    kHideLayer{"FAN_TAN_EVENT_HIDE_LAYER"};   // nothing in the app sends it
// clang-format on

}
