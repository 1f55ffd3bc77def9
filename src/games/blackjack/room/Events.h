#pragma once
#include "engine/Events.h"

namespace BlackJack {

/// What the room layer and the table hear.
namespace RoomEvent {

// clang-format off
inline constexpr engine::Event<>    kJoined{"BLACK_JACK_EVENT_JOINED"};
inline constexpr engine::Event<int> kJoinFailed{"BLACK_JACK_EVENT_JOINFAILED"};  // the platform's result
inline constexpr engine::Event<int> kLeft{"BLACK_JACK_EVENT_LEFT"};              // the platform's reason
inline constexpr engine::Event<>    kLeftPlay{"BLACK_JACK_EVENT_LEFT_PLAY"};     // the player wants out of the room
inline constexpr engine::Event<>    kLeftGame{"BLACK_JACK_EVENT_LEFT_GAME"};     // and out of the room list
inline constexpr engine::Event<>    kShowRank{"BLACK_JACK_SHOW_RANK"};
// clang-format on

}

// What the player reads when the room gives him no seat, or takes it away.
inline constexpr char kTooPoorText[] = "玩家財產未達廳館門檻下限，是否進行儲值？";
inline constexpr char kContestOverText[] = "競賽結束，離開遊戲。";
inline constexpr char kBusyText[] = "伺服器忙碌中，請稍再試。";

}
