#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/tree/Node.h"

namespace PvMobile {

/// Splits a UTF-8 text into characters. Invalid bytes are left out.
std::vector<std::string> Characters(std::string_view text);

/// Returns as many characters as fit into the width in this system font. If some are left out, the text ends with the ellipsis. To get the
/// size of a text, use `engine::Label::Measure`.
std::string CutToWidth(const std::string& text, const std::string& font, float fontSize, float width, const std::string& ellipsis = {});

/// Scales a text or picture down until it is no wider than `width`. If it fits, it gets the scale `scale`.
void ShrinkToWidth(engine::Node& node, float width, float scale = 1);
/// Like `ShrinkToWidth`, but for a text that must not overlap the node on its left. Both must have the same parent. The text's anchor must
/// not be at its left edge.
void ShrinkBeside(engine::Node& text, const engine::Node& left);
/// Like `ShrinkToWidth`, but with a small margin: a wider node gets the scale `width` ÷ (its own width + 10).
void ShrinkWithMargin(engine::Node& node, float width);

}
