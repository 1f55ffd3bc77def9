#pragma once
#include "app/names/SharedNames.h"
#include "games/table/views/Idioms.h"
#include "ui/Sounds.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

// The paths of the game's own pictures and sounds, and parts that several views share.
namespace Zavir13 {

namespace ui = PvMobile::ui;
using PvMobile::DisplayFix, PvMobile::PlayClick;
using Table::Bold;

inline std::string GameFile(const std::string& path) { return "Lua/Zavir13Resource/" + path; }
inline constexpr char kPlayFolder[] = "Lua/Zavir13Resource/Play/";
inline constexpr char kEffectFolder[] = "Lua/Zavir13Resource/Play/PlayEffect/";

/// The size of the screen for which the game's positions were designed.
inline constexpr engine::Size kLayoutSize{960, 640};
inline constexpr float kHandScale = 0.98584837f;  // scale of the cards in the local player's hand

void PlayOwnSound(const std::string& name);

/// Adds the picture of the table, which fills the screen, with the game's logo.
void AddTable(engine::Node& parent, int z = 0);

}
