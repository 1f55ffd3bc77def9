/*
 * Builds the pay table as a hidden layer, together with the icon that opens it. The board with its
 * two buttons belongs to this layer, while the layer and the icon are both attached to the host.
 * The rules button leads on to the help by way of a room event.
 */
#include "games/niuniu/views/OddsTable.h"

#include "games/niuniu/room/Events.h"
#include "games/niuniu/views/Assets.h"
#include "games/niuniu/views/Places.h"

namespace NiuNiu {
namespace {

namespace ui = PvMobile::ui;

constexpr ui::Look kHeader{.size = 30, .colour = {189, 207, 207}, .outline = engine::Rgb{15, 17, 40}};

// clang-format off
const ui::Rows kIcon{GameFile(""), {
    {"odds", ui::MenuItem, "GameInfo/OddsTable_{Normal,Press}.png", "", {0.15f, 0.9325f}, {.z = kIconsZ}},
}};
const ui::Rows kBoard{GameFile(""), {
    {"oddsBoard", ui::Mirrored, "/Lua/CrossCommonResource/OddsTable/OddsTable.png", "", kBannerPlace},
    {"",          ui::Text,     "牌型", "oddsBoard", {0.125f, 0.825f}, kHeader},
    {"",          ui::Text,     "倍率", "oddsBoard", {0.375f, 0.825f}, kHeader},
    {"",          ui::Text,     "牌型", "oddsBoard", {0.525f, 0.825f}, kHeader},
    {"",          ui::Text,     "倍率", "oddsBoard", {0.775f, 0.825f}, kHeader},
    {"oddsClose", ui::MenuItem, "/CommonResource/Activity/ActivityPanel_CloseBtn_{Normal,Push}.png", "oddsBoard", {0.95f, 0.9f},   {.z = 1}},
    {"oddsRules", ui::MenuItem, "GameInfo/OddsTableNote_{Normal,Press}.png",                         "oddsBoard", {0.885f, 0.25f}, {.z = 1}},
}};
// clang-format on

}

bool OddsTable::Init(engine::Node* host) {
    if (!Layer::Init()) return false;
    ui::View view;
    AddMask(*this, 0);
    view.Build(*this, kBoard);
    // The first row, at 0.7, sits just under the headers at 0.825, and the negative step leads
    // down the board.
    AddOddsBars(view.Node("oddsBoard"), {.rows = 4, .first = {0.25f, 0.7f}, .step = {0.385f, -0.15f}});
    view.OnClick("oddsClose", {this, &OddsTable::OnCloseClick});
    view.OnClick("oddsRules", {this, &OddsTable::OnNoteClick});
    SetVisible(false);

    host->AddChild(this, kOddsTableZ);
    // The icon goes on the host because it has to stay visible while this layer is hidden.
    view.Build(*host, kIcon);
    view.OnClick("odds", {this, &OddsTable::OnButtonClick});
    return true;
}

void OddsTable::OnNoteClick() {
    // The board closes first, so that it isn't still open when the help appears.
    OnCloseClick();
    engine::Events::Send(RoomEvent::kShowHelp);
}

}
