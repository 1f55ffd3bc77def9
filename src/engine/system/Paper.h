#pragma once
#include <string>

#include "engine/text/Label.h"
#include "engine/tree/Layer.h"

/// Colours, texts and buttons of the engine's own messages (`NoticeBox`, `Sheet`), which look different from the program's message boxes.
namespace engine::Paper {

inline constexpr Rgba kGround{250, 250, 250}, kBar{225, 225, 230}, kInk{30, 30, 30};
inline constexpr float kTextSize = 26, kButtonHeight = 58;

Label* Text(const std::string& words, float size, float width = 0, AlignX align = AlignX::Centre);
/// Makes a button that is as wide as its text needs, but has a minimum width.
Node* Button(const std::string& name, const std::string& words);

}
