#pragma once
#include <string>

#include "engine/Callback.h"
#include "lobby/rooms/ThemeRecords.h"

// What the views need to know of the room in which the table stands.
namespace LumoMJ {

/// The one that was joined, as the game's manager tells it by being a `ThemeHolder`; a blank one without a manager.
PvMobile::BasicThemeData CurrentRoom();
bool IsFriendsRoom(const PvMobile::BasicThemeData& room);

/// Whether a player with this money may go on to another game.
enum class PlayOn { May, OverLimit, UnderLimit, BelowStakes };
PlayOn JudgePlayOn(std::int64_t money, const PvMobile::BasicThemeData& room);

/// What the final result does when nobody answers: back to the lobby, or a box that asks once more.
void AskAgainOrLeave(engine::Slot onContinue, engine::Slot onLeave);

}
