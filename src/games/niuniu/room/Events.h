/*
 * Gives the events of the bull-bull room typed constants, so that senders and listeners agree on
 * the name and the arguments.
 */
#pragma once
#include "engine/Events.h"

/// Events that the command manager and the views send to `NiuNiuLayer`.
namespace NiuNiu::RoomEvent {

// This event and `kJoinFailed` carry an int; `kRow` in the command manager passes both to its base
// class.
inline constexpr engine::Event<int> kLeft{"NIU_NIU_EVENT_LEFT"};
inline constexpr engine::Event<int> kJoinFailed{"NIU_NIU_EVENT_JOINFAILED"};
inline constexpr engine::Event<> kDealCard{"NIU_NIU_EVENT_DEAL_CARD"};
inline constexpr engine::Event<> kContinue{"NIU_NIU_EVENT_CONTINUE"};
inline constexpr engine::Event<> kCancel{"NIU_NIU_EVENT_CANCEL"};
inline constexpr engine::Event<> kShowResult{"NIU_NIU_EVENT_SHOW_RESULT"};
inline constexpr engine::Event<> kEndRound{"NIU_NIU_EVENT_END_ROUND"};
inline constexpr engine::Event<> kShowHelp{"NIU_NIU_EVENT_SHOW_HELP"};
inline constexpr engine::Event<> kShowLimit{"NIU_NIU_EVENT_SHOW_LIMIT"};

}
