#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/tree/Node.h"

namespace PvMobile {

/// A UTF-8 text in whole characters. What is no character is left out.
std::vector<std::string> Characters(std::string_view text);

/// As many whole characters as fit into the width in this system font; with the ellipsis behind them when some are left out.
/// `engine::Label::Measure` tells how large a text is.
std::string CutToWidth(const std::string& text, const std::string& font, float fontSize, float width, const std::string& ellipsis = {});

/// Scales a text or picture down until it is no wider than this. One that fits gets its scale back.
void ShrinkToWidth(engine::Node& node, float width, float scale = 1);
/// The same until it keeps clear of the node on its left, which has the same parent. The text's anchor isn't its left edge.
void ShrinkBeside(engine::Node& text, const engine::Node& left);
/// The same with a little air: one that is wider gets the scale width ÷ (its own + 10).
void ShrinkWithMargin(engine::Node& node, float width);

}
