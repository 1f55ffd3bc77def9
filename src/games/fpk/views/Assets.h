#pragma once
#include <string>

#include "games/table/views/Shared.h"

namespace FPK {

inline std::string GameFile(const std::string& path) { return "Lua/FPKResource/" + path; }
inline void PlayGameSound(const std::string& name) { Table::PlaySound(GameFile("Sound/" + name)); }
inline void PlayTurnSound() { Table::PlaySound("CommonResource/Sound/Common/Sound_TurnCard.mp3"); }

}
