#pragma once
#include "engine/Events.h"

namespace BlackJack {

/// Events that the command manager and the table's menu send to `BlackJackLayer` and `PlayStage`.
namespace RoomEvent {

// clang-format off
inline constexpr engine::Event<>    kJoined{"BLACK_JACK_EVENT_JOINED"};
inline constexpr engine::Event<int> kJoinFailed{"BLACK_JACK_EVENT_JOINFAILED"};  // carries a `Pv2::UserJoinGameResult`
inline constexpr engine::Event<int> kLeft{"BLACK_JACK_EVENT_LEFT"};              // carries a `Pv2::LeaveGameReason`
inline constexpr engine::Event<>    kLeftPlay{"BLACK_JACK_EVENT_LEFT_PLAY"};     // asks `BlackJackLayer` to leave the room
inline constexpr engine::Event<>    kLeftGame{"BLACK_JACK_EVENT_LEFT_GAME"};     // closes the room list; no native code sends it
inline constexpr engine::Event<>    kShowRank{"BLACK_JACK_SHOW_RANK"};
// clang-format on

}

// Messages for a player who doesn't get a seat, or has lost it
inline constexpr char kTooPoorText[] = "玩家財產未達廳館門檻下限，是否進行儲值？";
inline constexpr char kContestOverText[] = "競賽結束，離開遊戲。";
inline constexpr char kBusyText[] = "伺服器忙碌中，請稍再試。";

}
