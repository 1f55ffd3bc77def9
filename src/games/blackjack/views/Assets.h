/*
 * Builds paths below the game's resource folder and plays the table's sounds.
 */
#pragma once
#include "core/text/Format.h"
#include "games/table/views/Sounds.h"

// Pictures and sounds of the table.
namespace BlackJack {

inline std::string GameFile(const std::string& path) { return "Lua/BlackJackResource/" + path; }
// The value becomes part of the file name: 100 gives `Menu/Bargaining_100.png`.
inline std::string ChipPicture(std::int64_t value) { return GameFile(Velkor::Sprintf("Menu/Bargaining_%d.png", value)); }

inline void PlayOwnSound(const std::string& name) { PvMobile::PlaySound(GameFile("Sound/" + name)); }
inline void PlayChip() { Table::PlayCommonSound("SoundChip.mp3"); }

}
