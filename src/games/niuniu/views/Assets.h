#pragma once
#include "games/table/arcade/OddsBoard.h"

class MaskLayer;

namespace engine {
class LookItem;
}

// The paths of the game's own pictures and sounds, and parts that several views share.
namespace NiuNiu {

inline constexpr char kSharedFolder[] = "Lua/CrossCommonResource/";

inline std::string GameFile(const std::string& path) { return "Lua/NiuNiuResource/" + path; }
void PlayOwnSound(const std::string& name);

MaskLayer* AddMask(engine::Node& parent, std::uint8_t darkness, int z = 0);

/// Adds the node "band": a dark band across the window, as the background of a question or banner.
engine::Node& AddBand(PvMobile::ui::View& view, engine::Node& root);

/// Adds a button that looks like those of message boxes, in a menu of its own. `kind` is "OK" or "CANCEL".
engine::LookItem& AddBoxButton(engine::Node& root, const char* name, const std::string& kind, engine::Vec2 place, engine::Slot onClick);

/// Fills a pay table with the eight groups of hands and their payouts, highest first.
void AddOddsBars(engine::Node& board, const Table::OddsLayout& layout);

constexpr PvMobile::ui::Look QuestionLook(float size) {
    return {.size = size, .colour = {239, 239, 239}, .outline = engine::Rgb{9, 50, 12}, .outlineWidth = 3, .align = engine::AlignX::Centre};
}

}
