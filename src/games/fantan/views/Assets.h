#pragma once
#include "games/table/views/Idioms.h"
#include "games/table/wire/Records.h"
#include "ui/layout/DisplayFix.h"

// What all views of the game take their pictures and sounds from.
namespace Fantan {

namespace ui = PvMobile::ui;
using PvMobile::DisplayFix;
using Table::Bold, Table::kSeats;

inline std::string GameFile(const std::string& path) { return "Lua/FantanResource/" + path; }
inline constexpr char kTableFolder[] = "Lua/FantanResource/Play/Table/";
inline constexpr char kPlayMusic[] = "Lua/FantanResource/Music/MusicPlay.mp3";

void AddTable(engine::Node& parent);  // the felt, over the whole screen

void PlayOwnSound(const std::string& name);
inline void PlayClick() { PlayOwnSound("SoundButton.mp3"); }
void PlayResultMusic(bool hasWon);

enum class Voice { Feat, Card, DoorCard, Cover, None };
/// The numbers: a feat's, a card's suit and rank, the door card's suit.
void PlayGameSound(Voice voice, bool isMale, int number = 0, int number2 = 0);

}
