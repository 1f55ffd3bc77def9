#pragma once
#include "engine/Events.h"

/// Events that the command manager and the menus send to `FPKLayer`.
namespace FPK::RoomEvent {

// clang-format off
inline constexpr engine::Event<int> kJoinFailed{"FPK_EVENT_JOIN_FAILED"};  // carries a `Pv2::UserJoinGameResult`
inline constexpr engine::Event<int> kLeftGame{"FPK_EVENT_LEFT_GAME"};      // carries a `Pv2::LeaveGameReason`
inline constexpr engine::Event<>    kBetMoney{"FPK_EVENT_BET_MONEY"};      // the bet has changed
inline constexpr engine::Event<>    kNotEnoughMoney{"FPK_EVENT_NOT_ENOUGH_MONEY"};
inline constexpr engine::Event<>    kHoldCard{"FPK_EVENT_HOLD_CARD"};
inline constexpr engine::Event<>    kHoldFeverCard{"FPK_EVENT_HOLD_FEVER_CARD"};
inline constexpr engine::Event<>    kShowRank{"FPK_EVENT_SHOW_RANK"};
inline constexpr engine::Event<>    kTakeMoney{"FPK_EVENT_TAKE_MONEY"};    // no native code listens to it
// clang-format on

}
