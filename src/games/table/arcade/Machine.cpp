/*
 * Builds the hint band and keeps a ranking button up to date for the machines. The two lines of
 * the band are created even if they are hidden, so their figures can be looked up by name in
 * either case.
 */
#include "games/table/arcade/Machine.h"

#include "engine/motion/Action.h"
#include "lobby/ranking/GameRanking.h"

namespace Table {

using namespace PvMobile;

void AddHintPanel(ui::View& view, engine::Node& root, bool showsLines) {
    const ui::Look figure{.size = 36, .colour = {247, 238, 0}, .outline = engine::Rgb{37, 70, 39}};
    // clang-format off
    view.Build(root, {"Lua/CrossCommonResource/Info/", {
        {"hint",        ui::Node,    "",                          "",            {0.5f, 0.45f},  {.box = {1136, 153}}},
        {"hintBand",    ui::Picture, "Table_Hint_Bg.png",         "hint",        ui::kCentre},
        {"jackPotHint", ui::Picture, "Table_Hint_JP.png",         "hint",        {0.5f, 0.7f},   {.hidden = !showsLines}},
        {"feverHint",   ui::Picture, "Table_Hint_FlushFever.png", "hint",        {0.5f, 0.3f},   {.hidden = !showsLines}},
        {"jackPotMin",  ui::Text,    "",                          "jackPotHint", {0.719f, 0.5f}, figure},
        {"feverMin",    ui::Text,    "",                          "feverHint",   {0.776f, 0.5f}, figure},
    }});
    // clang-format on
}

void UpdateRankButton(engine::Node& button, PvMobile::GameClientId gameClientId) {
    // Runs before HasRank is asked, so that the button already follows the commands handled in
    // this call.
    GameRanking::ProcessRankCommand(gameClientId);
    button.SetVisible(GameRanking::HasRank(gameClientId));
}

}
