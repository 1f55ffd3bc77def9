#pragma once
#include <string>

#include "games/mahjong/data/Resources.h"
#include "ui/Sounds.h"

// What all views of the game take their pictures and sounds from.
namespace LumoMJ {

using PvMobile::PlaySound;  // the game's own are `Res::Sound(name)`

/// "Csd/Play/GameItem.csb" and "Img/…" lie below the game's folder.
inline std::string GameFile(std::string_view name) { return std::string(Res::GAME_FOLDER).append(name); }
inline void PlayButtonClick() { PlaySound(Res::Sound("sound_06.mp3")); }

}
