#pragma once
#include <string>

#include "games/mahjong/data/Resources.h"
#include "ui/Sounds.h"

// Shortcuts to the game's files and sounds.
namespace LumoMJ {

using PvMobile::PlaySound;  // for example `PlaySound(Res::Sound("sound_06.mp3"))`

/// Returns the path of a file in the game's folder, such as "Csd/Play/GameItem.csb".
inline std::string GameFile(std::string_view name) { return std::string(Res::GAME_FOLDER).append(name); }
inline void PlayButtonClick() { PlaySound(Res::Sound("sound_06.mp3")); }

}
