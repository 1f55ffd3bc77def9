/*
 * Builds the paths of the game's own sounds and table pictures. The logo is a child of the table,
 * so only the table is given z.
 */
#include "games/zavir13/views/Assets.h"

namespace Zavir13 {

void PlayOwnSound(const std::string& name) { PvMobile::PlaySound(GameFile("Sound/" + name)); }

void AddTable(engine::Node& parent, int z) {
    // clang-format off
    ui::View().Build(parent, {GameFile(""), {
        {"table", ui::Mirrored, "POKER_13_TABLE.png",      "",      ui::kCentre, {.z = z}},
        {"logo",  ui::Picture,  "POKER_13_TABLE_LOGO.png", "table", {0.5f, 0.6f}},
    }});
    // clang-format on
}

}
