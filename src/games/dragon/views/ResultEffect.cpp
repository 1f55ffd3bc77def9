/*
 * Shows the banner for a result, which is built anew from a table each time. `ShowEffect` first
 * clears the node, then adds a mask, the strip and the pictures of the type, and scales the whole
 * up. The banner stays after its animation, so the caller has to end it with `ResetEffect`, which
 * also removes the mask.
 */
#include "games/dragon/views/ResultEffect.h"

#include "engine/motion/Action.h"
#include "games/dragon/views/Assets.h"
#include "ui/View.h"
#include "ui/layers/MaskLayer.h"
#include "ui/layout/DisplayFix.h"

namespace DragonShoot {

using namespace engine;
using PvMobile::DisplayFix;
namespace ui = PvMobile::ui;

namespace {

constexpr char kShoot[] = "ResultEffect_Shoot_Str.png", kGapOne[] = "ResultEffect_Interval_One_Str.png",
               kGapTwo[] = "ResultEffect_Interval_Two_Str.png", kFlush[] = "ResultEffect_Flush_Str.png",
               kCompare[] = "ResultEffect_Compare_Str.png", kSuccess[] = "ResultEffect_Success_Str.png",
               kDragon[] = "ResultEffect_Dragon.png", kDots[] = "ResultEffect_Crash_Dot.png";

/// Returns the row of a picture. The node gets the picture's name.
ui::Row At(const char* picture, float x, float y, ui::Look look = {}) { return {picture, ui::Picture, picture, "", {x, y}, look}; }

struct Banner {
    const char* sound;
    // The list only refers to its rows. That works because `kBanners` is at namespace scope, where
    // the arrays behind the lists live as long as the table. A banner made inside a function and
    // returned would refer to rows that are gone.
    std::initializer_list<ui::Row> pictures;
};

// clang-format off
const Banner kBanners[] = {  // by `RESULT_EFFECT_TYPE`
    {"Sound_Result_Shoot.mp3",           {At(kShoot, 0.5f, 0.5f)}},
    {"Sound_Result_Skip.mp3",            {At("ResultEffect_Skip_Str.png", 0.5f, 0.5f)}},
    {"Sound_Result_Crash.mp3",           {{"leftDots",  ui::Picture, kDots, "", {-1, 0.5f}, {.anchor = ui::kLeft, .scale = 2}},
                                          {"rightDots", ui::Picture, kDots, "", {2, 0.5f},  {.anchor = ui::kRight, .scale = 2, .flipX = true}},
                                          At("ResultEffect_Crash_Str.png", 0.5f, 0.5f)}},
    {"Sound_Result_Compare_Big.mp3",     {At(kCompare, 0.32f, 0.5f), At("ResultEffect_Big_Str.png", 0.44f, 0.5f), At(kSuccess, 0.62f, 0.5f)}},
    {"Sound_Result_Compare_Small.mp3",   {At(kCompare, 0.32f, 0.5f), At("ResultEffect_Small_Str.png", 0.44f, 0.5f), At(kSuccess, 0.62f, 0.5f)}},
    {"Sound_Result_Flush_Shoot.mp3",     {At(kFlush, 0.31f, 0.5f), At(kShoot, 0.61f, 0.5f)}},
    {"Sound_Result_One_Shoot.mp3",       {At(kDragon, 0.3f, 0.65f, {.flipX = true}), At(kDragon, 0.7f, 0.65f),
                                          At(kGapOne, 0.5f, 0.75f), At(kShoot, 0.5f, 0.35f, {.scale = 0.95f})}},
    {"Sound_Result_Two_Shoot.mp3",       {At(kDragon, 0.3f, 0.65f, {.flipX = true}), At(kDragon, 0.7f, 0.65f),
                                          At(kGapTwo, 0.5f, 0.75f), At(kShoot, 0.5f, 0.35f, {.scale = 0.95f})}},
    {"Sound_Result_Flush_One_Shoot.mp3", {At(kDragon, 0.23f, 0.5f, {.flipX = true}), At(kDragon, 0.77f, 0.5f),
                                          At(kFlush, 0.39f, 0.75f, {.scale = 0.9f}), At(kGapOne, 0.61f, 0.75f, {.scale = 0.9f}),
                                          At(kShoot, 0.5f, 0.35f, {.scale = 0.95f})}},
};
// Compares only the number of entries. Their order must be kept equal to that of the enum by hand,
// since `type` is used as the index.
static_assert(std::size(kBanners) == RESULT_EFFECT_FLUSH_INTERVAL_ONE + 1);
// clang-format on

}

bool ResultEffect::Init() {
    SetName("resultEffect");
    SetContentSize(DisplayFix::Points(Size{1136, 327}));
    SetAnchor(ui::kCentre);
    SetVisible(false);
    return true;
}

void ResultEffect::ShowEffect(RESULT_EFFECT_TYPE type) {
    ResetEffect();
    AddChild(MaskLayer::CreateMaskLayer({0, 0, 0, 0}));
    ResultPrepare(type);
    SetVisible(true);
    SetScale(0.2f);
    // Grows past the full size and settles: from 0.2 to 1.2 in 0.3 seconds, then back to 1 in 0.1.
    RunAction(Sequence({ScaleTo(0.3f, 1.2f), ScaleTo(0.1f, 1)}));
}

void ResultEffect::ResultPrepare(RESULT_EFFECT_TYPE type) {
    const bool isCrash = type == RESULT_EFFECT_CRASH;
    const std::string folder = GameFile("ResultEffect/");
    ui::View view;
    view.Build(*this, {folder, {{"strip", ui::Picture, isCrash ? "ResultEffect_Crash_Bg.png" : "ResultEffect_Bg.png", "", ui::kCentre}}});
    view.Node("strip").SetScaleX(1200);
    // A type beyond the table shows the bare strip without a sound.
    if (type >= std::size(kBanners)) return;
    PlayOwnSound(kBanners[type].sound);
    view.Build(*this, {folder, kBanners[type].pictures});
    if (!isCrash) return;
    // The dots start outside the node, at -1 and 2 of its width, and slide to its edges. This
    // takes 0.7 seconds, so they still move when the banner has reached its size after 0.4.
    view.Node("leftDots").RunAction(MoveTo(0.7f, DisplayFix::Percent(this, ui::kLeft)));
    view.Node("rightDots").RunAction(MoveTo(0.7f, DisplayFix::Percent(this, ui::kRight)));
}

void ResultEffect::ResetEffect() {
    // An unfinished scaling from an earlier banner would otherwise act on the next one.
    StopAllActions();
    RemoveAllChildren();
    SetVisible(false);
}

}
