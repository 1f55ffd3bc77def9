#pragma once
#include <string>

#include "engine/text/Label.h"
#include "engine/tree/Layer.h"

/// How the layer's own messages look, which stand apart from the program's.
namespace engine::Paper {

inline constexpr Rgba kGround{250, 250, 250}, kBar{225, 225, 230}, kInk{30, 30, 30};
inline constexpr float kTextSize = 26, kButtonHeight = 58;

Label* Text(const std::string& words, float size, float width = 0, AlignX align = AlignX::Centre);
/// As wide as its words, and never narrow.
Node* Button(const std::string& name, const std::string& words);

}
