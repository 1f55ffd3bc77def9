#pragma once
#include "games/table/arcade/OddsBoard.h"

class MaskLayer;

namespace engine {
class LookItem;
}

// What all views of the game take their pictures and sounds from, and pieces that several of them have.
namespace NiuNiu {

inline constexpr char kSharedFolder[] = "Lua/CrossCommonResource/";

inline std::string GameFile(const std::string& path) { return "Lua/NiuNiuResource/" + path; }
void PlayOwnSound(const std::string& name);

MaskLayer* AddMask(engine::Node& parent, std::uint8_t darkness, int z = 0);

/// The dark band across the window on which a question or a banner stands: "band".
engine::Node& AddBand(PvMobile::ui::View& view, engine::Node& root);

/// A button of the message boxes, "OK" or "CANCEL", in a menu of its own.
engine::LookItem& AddBoxButton(engine::Node& root, const char* name, const std::string& kind, engine::Vec2 place, engine::Slot onClick);

/// The eight groups with their multiples, the dearest first.
void AddOddsBars(engine::Node& board, const Table::OddsLayout& layout);

constexpr PvMobile::ui::Look QuestionLook(float size) {
    return {.size = size, .colour = {239, 239, 239}, .outline = engine::Rgb{9, 50, 12}, .outlineWidth = 3, .align = engine::AlignX::Centre};
}

}
