#pragma once
#include "games/table/views/Idioms.h"
#include "games/table/wire/Records.h"
#include "ui/layout/DisplayFix.h"

// The paths of the game's own pictures and sounds, and parts that several views share.
namespace Fantan {

namespace ui = PvMobile::ui;
using PvMobile::DisplayFix;
using Table::Bold, Table::kSeats;

inline std::string GameFile(const std::string& path) { return "Lua/FantanResource/" + path; }
inline constexpr char kTableFolder[] = "Lua/FantanResource/Play/Table/";
inline constexpr char kPlayMusic[] = "Lua/FantanResource/Music/MusicPlay.mp3";

void AddTable(engine::Node& parent);  // adds the picture of the table, which fills the screen

void PlayOwnSound(const std::string& name);
inline void PlayClick() { PlayOwnSound("SoundButton.mp3"); }
void PlayResultMusic(bool hasWon);

enum class Voice { Feat, Card, DoorCard, Cover, None };
/// `number` is the number of a feat, the suit of a played card, or the suit of the door card. `number2` is the rank of a played card.
void PlayGameSound(Voice voice, bool isMale, int number = 0, int number2 = 0);

}
