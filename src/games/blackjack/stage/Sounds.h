/*
 * Plays sounds by file name, either from the game's own resources or from the folder of common
 * sounds.
 */
#pragma once
#include "games/blackjack/views/Places.h"
#include "games/table/views/Shared.h"

namespace BlackJack {

inline void PlayOwnSound(const std::string& file) { Table::PlaySound(Resource("Sound/" + file)); }
inline void PlayCommonSound(const std::string& file) { Table::PlaySound("CommonResource/Sound/Common/" + file); }
inline void PlayChip() { PlayCommonSound("SoundChip.mp3"); }

}
