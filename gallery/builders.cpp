/*
 * Shows what the app's helpers build: a screen from a table of rows, texts with edges, recoloured
 * pictures, buttons and backgrounds. Each page calls the helpers directly and puts the results
 * side by side, mostly with the same text or picture, so that differences come from the helper
 * alone. The pages share no state except the constant text and the constant table.
 */
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/TextWidget.h"
#include "gallery/Page.h"
#include "ui/View.h"
#include "ui/buttons/TextButton.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/motion/BatchSpriteCreater.h"
#include "ui/motion/ChangeSpriteColor.h"
#include "ui/texts/ExText.h"
#include "ui/texts/LabelOutline.h"
#include "ui/texts/LabelShadow.h"
#include "ui/texts/MxLabelTTFLineSpaced.h"
#include "ui/texts/TextFit.h"

using namespace engine;
using namespace PvMobile;

namespace gallery {

namespace {

// Mixes Chinese characters, digits and Latin letters, so that each label shows how its edge looks
// on thin and on dense glyphs.
constexpr char kText[] = "麻將之夜 2,500 Points";

// clang-format off
const ui::Rows kRows{"Gallery/", {
    {"board",   ui::NineSlice,  "Frame.png",        "",      ui::kCentre,   {.box = {760, 460}}},
    {"title",   ui::Text,       "本局結算",         "board", {0.5f, 0.92f}, {.size = 38, .outline = ui::kBlack}},
    {"coin",    ui::Picture,    "Ball.png",         "board", {0.15f, 0.6f}, {.box = {60, 60}}},
    {"money",   ui::BitmapText, "12,345",           "board", {0.95f, 0.6f}, {.anchor = ui::kRight, .font = "Gallery/Number.fnt"}},
    {"hint",    ui::Text,       "STRING_GAME_EXIT", "board", {0.5f, 0.35f}, {.size = 26, .colour = ui::kYellow, .shadow = ui::kBlack}},
    {"yes",     ui::MenuItem,   "Plate{,Down}.png", "board", {0.3f, 0.12f}},
    {"no",      ui::Button,     "Plate.png",        "board", {0.7f, 0.12f}, {.scale = 1.2f}},
    {"corner",  ui::Fill,       "",                 "board", {1, 1},        {.anchor = ui::kRightTop, .colour = {200, 60, 60}, .box = {40, 40}}},
    {"flipped", ui::Picture,    "Arrow.png",        "board", {0, 1},        {.anchor = ui::kLeftTop, .rotation = 15, .flipX = true, .opacity = 120}},
}};
// clang-format on

}

// The view is a temporary that is gone after this statement; what it built stays in the page. In
// the table, the first row is the board, and the other rows name it as their parent.
static const Page rows("A screen of rows", [](Node& page) { ui::View().Build(page, kRows); });

static const Page labels("Labels with an edge", [](Node& page) {
    auto* outline = LabelOutline::create(kText, "", 40);
    // The edge is set before `Show`, so the label is complete when it is added.
    outline->enableOutline({160, 30, 30}, 3);
    Show(page, outline, {290, 520});
    Show(page, LabelShadow::Create(kText, {}, AlignX::Left, "", 40, {255, 136, 56}, kBlack, {0, -2}), {290, 420});
    auto* plain = TextWidget::Create(kText, "", 40);
    // The name is what `GetView` searches for below. The widget must have it and be in the page
    // before that call.
    plain->SetName("plain");
    plain->SetAnchor(0, 0);
    Show(page, plain, {80, 320});
    // Reaches the widget through the page and its name instead of the pointer, the way a screen's
    // code finds a view that it didn't create itself.
    ExText::GetView(&page, "plain")->createWin32Outline({40, 90, 200}, 3);
    // The text is measured with the same font and size as the label uses, 40. With different ones,
    // the cut text could be wider or narrower than the 300 in the caption.
    Show(page, Label::Create(CutToWidth(kText, "", 40, 300, "…"), "", 40), {230, 250}, "cut to 300");
    Show(page,
         MxLabelTTFLineSpaced::createNodeWithIndent("一、每位玩家於開局時獲得十三張牌，湊成五組面子與一對眼睛即可胡牌。", "", 24, 34, 420,
                                                    48),
         {640, 520});
});

// The upper row shows one picture unchanged and in three variants. Below, six buttons share one
// menu: a column for each state, with text in the upper row and an image in the lower.
static const Page coloured("Coloured pictures", [](Node& page) {
    Show(page, Sprite::Create("Gallery/Picture.png"), {150, 520}, "as it is");
    Show(page, ChangeSpriteColor::CreateAddColorSprite("Gallery/Picture.png", 70, 70, 70), {350, 520}, "brighter");
    Show(page, ChangeSpriteColor::CreateGraySprite("Gallery/Picture.png", 0.6f), {550, 520}, "grey");
    Show(page, AnimationCreater::maskedSpriteWithSprite(Sprite::Create("Gallery/Picture.png"), Sprite::Create("Gallery/Ball.png")),
         {750, 520}, "through a mask");

    std::vector<MenuItem*> items;
    for (int i = 0; i < 3; ++i) {
        // The designators must follow the order in which `Style` declares its fields, as C++
        // requires.
        const TextButton::Style style{.font = "", .fontSize = 28, .outlineWidth = 2, .textColour = {220, 180, 60}, .outlineColour = kBlack};
        auto* text = TextButton::itemWithText("開始", "Gallery/Plate.png", {}, style, false, 200);
        auto* image = TextButton::itemWithImageText("Gallery/Plate.png", "Gallery/Arrow.png", {}, false, 200, {30, 0});
        for (auto* item : {text, image}) {
            // Column 0 stays normal, column 1 is drawn as pressed and column 2 as disabled. The
            // states are set by hand, because a still picture has no touches.
            if (i == 1) item->Selected();
            if (i == 2) item->SetEnabled(false);
            // The columns stand at 150, 350 and 550; comparing the pointers puts the text buttons
            // at height 360 and the image buttons at 260.
            item->SetPosition(static_cast<float>(150 + i * 200), item == text ? 360.0f : 260.0f);
            items.push_back(item);
        }
    }
    // The menu is created only now because it takes the finished list.
    page.AddChild(Menu::Create(items));
    auto* bobbing = Show(page, Sprite::Create("Gallery/Ball.png"), {900, 300}, "bobs by 60");
    // Started after `Show` has set the position, since setting it later would interfere with the
    // movement. `Show` returns the node, so it can be used on.
    AnimationCreater::RunUpAndDown(bobbing, 60, 0.5f);
});

static const Page backgrounds("Mirrored and tiled", [](Node& page) {
    page.AddChild(BatchSpriteCreater::GetTileBackground(Node::Create(), "Gallery/Frame.png"));
    // The same arrow twice: with 0 the halves only touch, with 0.2 they overlap. An arrow isn't
    // symmetrical, so the mirrored half is easy to tell.
    Show(page, BatchSpriteCreater::GetMirrorSprite("Gallery/Arrow.png", 0), {250, 500}, "two halves");
    Show(page, BatchSpriteCreater::GetMirrorSprite("Gallery/Arrow.png", 0.2f), {500, 500}, "overlapping by 0.2");
    page.AddChild(BatchSpriteCreater::Get4MirrorSprite(Sprite::Create(), "Gallery/Picture.png"));
});

}
