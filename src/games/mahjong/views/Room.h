#pragma once
#include <string>

#include "engine/Callback.h"
#include "lobby/rooms/ThemeRecords.h"

// The table's room, and whether the player may play another game in it.
namespace LumoMJ {

/// Returns the room that the player has chosen last, or an empty record if they haven't chosen any.
PvMobile::BasicThemeData CurrentRoom();
bool IsFriendsRoom(const PvMobile::BasicThemeData& room);

/// Whether a player has the right amount of money for another game in a room, and if not, why: the money is outside the room's limits, or
/// less than twice the sum of the base stake and one tai.
enum class PlayOn { May, OverLimit, UnderLimit, BelowStakes };
PlayOn JudgePlayOn(std::int64_t money, const PvMobile::BasicThemeData& room);

/// Called if the player doesn't say in time whether they want another game. Asks them again in a message box. If they can't play another
/// game anyway, or if it is a friends' table, returns to the lobby instead.
void AskAgainOrLeave(engine::Slot onContinue, engine::Slot onLeave);

}
