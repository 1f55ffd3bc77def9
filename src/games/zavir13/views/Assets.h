#pragma once
#include "app/names/SharedNames.h"
#include "games/table/views/Idioms.h"
#include "ui/Sounds.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

// What all views of the game take their pictures, sounds and letters from.
namespace Zavir13 {

namespace ui = PvMobile::ui;
using PvMobile::DisplayFix, PvMobile::PlayClick;
using Table::Bold;

inline std::string GameFile(const std::string& path) { return "Lua/Zavir13Resource/" + path; }
inline constexpr char kPlayFolder[] = "Lua/Zavir13Resource/Play/";
inline constexpr char kEffectFolder[] = "Lua/Zavir13Resource/Play/PlayEffect/";

/// The screen that the game's layout tables were made for.
inline constexpr engine::Size kLayoutSize{960, 640};
inline constexpr float kHandScale = 0.98584837f;  // of a card in the own hand

void PlayOwnSound(const std::string& name);

/// The felt with its logo, over the whole screen.
void AddTable(engine::Node& parent, int z = 0);

}
