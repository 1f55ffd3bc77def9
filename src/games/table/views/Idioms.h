#pragma once
#include "app/names/SharedNames.h"
#include "ui/View.h"

// The small things that every table does alike.
namespace Table {

/// The letters of the tables.
constexpr PvMobile::ui::Look Bold(float size, engine::Rgb colour = PvMobile::ui::kWhite, std::optional<engine::Rgb> outline = {},
                                  int outlineWidth = 2, engine::Vec2 anchor = PvMobile::ui::kCentre) {
    return {
        .anchor = anchor, .size = size, .font = PvMobile::FONT_BOLD, .colour = colour, .outline = outline, .outlineWidth = outlineWidth};
}

/// "+5", "0", "-3"
std::string SignedText(std::int64_t amount);

/// Hides a stamp that is larger than it shall be, and lets it hit the table after the delay.
void StampIn(engine::Node& stamp, float delay, engine::Callback<void()> onHit = {});

/// Takes a view that may not be there off the screen, and lets go of it.
template <class View>
void Remove(engine::Strong<View>& view) {
    if (view) std::exchange(view, nullptr)->RemoveFromParent();
}

}
