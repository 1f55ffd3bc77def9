/*
 * Puts marks on buttons as plain child nodes and finds them again by their tag, so no list of them
 * is kept here. A fixed table gives each kind its picture, scale and place, and says whether it
 * bounces and whether it starts out visible. Add has to come before Show, which does nothing for a
 * mark that isn't there.
 */
#include "lobby/menus/AttentionMark.h"

#include "app/names/ResourceNames.h"
#include "engine/pictures/Sprite.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile::AttentionMark {
namespace {

constexpr int kZ = 2;

// clang-format off
constexpr struct {
    ITEM_IMAGE_STATE kind;
    const char* picture;
    float scale;
    engine::Vec2 place;
    bool bounces, shows;
} kMarks[] = {
    {ITEM_IMAGE_STATE_PRESENT, ResourcePath("CommonResource/CommonUI/IMG_COMMONUI_PRESENT.png"),  0.5f,  {0.5f, 0.9f},  false, true},
    {ITEM_IMAGE_STATE_HOT,     ResourcePath("CommonResource/Activity/Activity_Icon_Hot.png"),     0.7f,  {0.25f, 0.8f}, true,  true},
    {ITEM_IMAGE_STATE_DOT,     ResourcePath("CommonResource/CommonUI/CommonUI_Num_Bg_Small.png"), 0.75f, {0.8f, 0.82f}, true,  false},
};
// clang-format on

engine::Node* Find(const engine::Node* button, ITEM_IMAGE_STATE kind) { return button ? button->Child(kind) : nullptr; }

}

void Add(engine::Node* button, ITEM_IMAGE_STATE kind) {
    // Adding a kind twice leaves the first mark as it is, including whether it is shown.
    if (!button || Find(button, kind)) return;
    for (const auto& row : kMarks) {
        if (row.kind != kind) continue;
        engine::Sprite* mark = engine::Sprite::Create(row.picture);
        mark->SetScale(row.scale);
        // The place is a share of the button's size: on a button of 100 by 100, the dot sits at
        // (80, 82).
        mark->SetPosition(DisplayFix::Percent(button, row.place));
        mark->SetVisible(row.shows);
        button->AddChild(mark, kZ, kind);
        if (row.bounces) AnimationCreater::RunUpAndDown(mark, 5, 0.3f);
    }
}

void Show(engine::Node* button, ITEM_IMAGE_STATE kind, bool on) {
    if (engine::Node* mark = Find(button, kind)) mark->SetVisible(on);
}

bool IsShown(const engine::Node* button, ITEM_IMAGE_STATE kind) {
    const engine::Node* mark = Find(button, kind);
    return mark && mark->IsVisible();
}

}
