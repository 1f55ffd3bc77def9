/*
 * Provides small building blocks for the game's views: sounds, masks, bands, buttons and the bars
 * of the pay table. The functions that create nodes attach them to the parent passed in, so a
 * returned pointer or reference is for further adjustment and doesn't have to be added again.
 */
#include "games/niuniu/views/Assets.h"

#include "engine/Loop.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "games/niuniu/rules/Hands.h"
#include "games/niuniu/views/Places.h"
#include "ui/Sounds.h"
#include "ui/layers/MaskLayer.h"

namespace NiuNiu {

using namespace engine;
namespace ui = PvMobile::ui;

void PlayOwnSound(const std::string& name) { PvMobile::PlaySound(GameFile("Sound/" + name)); }

MaskLayer* AddMask(Node& parent, std::uint8_t darkness, int z) {
    // The mask is black, and `darkness` is its opacity: 0 is invisible and 255 hides everything
    // behind it. 170 gives about two thirds.
    MaskLayer* mask = MaskLayer::CreateMaskLayer({0, 0, 0, darkness});
    parent.AddChild(mask, z);
    return mask;
}

Node& AddBand(ui::View& view, Node& root) {
    view.Build(root, {kSharedFolder, {{"band", ui::Picture, "PanelBackground.png", "", kBannerPlace}}});
    Node& band = view.Node("band");
    // Stretches only the width: a picture 400 wide in a window 1200 wide gets the factor 3. The
    // lower limit of 1 avoids a division by zero if the picture has no width.
    band.SetScaleX(Screen::WindowSize().width / std::max(band.ContentSize().width, 1.0f));
    return band;
}

LookItem& AddBoxButton(Node& root, const char* name, const std::string& kind, Vec2 place, Slot onClick) {
    SpriteFrames::AddSheet("CommonResource/MSG_BOX.plist");
    LookItem* button = LookItem::CreateFromFiles(kind + "_01.png", kind + "_02.png", {}, std::move(onClick));
    button->SetName(name);
    button->SetPosition(OnScreen(place));
    Menu* menu = Menu::Create();
    menu->AddChild(button);
    root.AddChild(menu);
    return *button;
}

void AddOddsBars(Node& board, const Table::OddsLayout& layout) {
    Table::OddsBoard bars;
    bars.Build(board, layout);
    for (int bar = 0; bar < static_cast<int>(ODDS_COUNT); ++bar) {
        // Counts down from the last group, so that the highest comes first: with eight groups, bar
        // 0 shows group 7 and bar 7 shows group 0.
        const auto group = static_cast<OddsCardKind>(ODDS_COUNT - 1 - bar);
        bars.Name(bar).SetText(Translate(group));
        bars.Figure(bar).SetText(std::to_string(kOdds[group]));
    }
}

}
