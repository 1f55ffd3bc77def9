/*
 * Builds the paths of the game's files below one resource folder, and plays its sounds from there.
 */
#pragma once
#include <string>

#include "games/table/views/Sounds.h"

// Pictures and sounds of the game.
namespace FPK {

inline std::string GameFile(const std::string& path) { return "Lua/FPKResource/" + path; }
inline void PlayOwnSound(const std::string& name) { PvMobile::PlaySound(GameFile("Sound/" + name)); }
inline void PlayTurnSound() { Table::PlayCommonSound("Sound_TurnCard.mp3"); }

}
