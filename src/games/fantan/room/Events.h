#pragma once
#include "engine/Events.h"

/// What the room layer hears.
namespace Fantan::RoomEvent {

// clang-format off
inline constexpr engine::Event<>    kJoined{"FAN_TAN_EVENT_JOINED"};
inline constexpr engine::Event<int> kJoinFailed{"FAN_TAN_EVENT_JOINFAILED"};  // the platform's result
inline constexpr engine::Event<int> kLeft{"FAN_TAN_EVENT_LEFT"};              // the platform's reason
inline constexpr engine::Event<>    kLeftPlay{"FAN_TAN_EVENT_LEFT_PLAY"};     // the play stage wants out of the room
inline constexpr engine::Event<>    kHideLayer{"FAN_TAN_EVENT_HIDE_LAYER"};
// clang-format on

}
