#pragma once
#include "app/names/SharedNames.h"
#include "ui/View.h"

namespace Table {

/// The letters of the tables.
constexpr PvMobile::ui::Look Bold(float size, engine::Rgb colour = PvMobile::ui::kWhite, std::optional<engine::Rgb> outline = {},
                                  int outlineWidth = 2, engine::Vec2 anchor = PvMobile::ui::kCentre) {
    return {
        .anchor = anchor, .size = size, .font = PvMobile::FONT_BOLD, .colour = colour, .outline = outline, .outlineWidth = outlineWidth};
}

/// Takes a view that may not be there off the screen, and lets go of it.
template <class View>
void Remove(engine::Strong<View>& view) {
    if (view) std::exchange(view, nullptr)->RemoveFromParent();
}

}
