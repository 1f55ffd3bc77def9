/*
 * Checks how screens are built from tables of rows, and the helpers for places, texts and clicks
 * that go with them. The rows at the top serve all View tests: each names its parent, and its
 * place is a fraction of that parent's size. The expected numbers follow from a window of 1136x640
 * and a board of 400x200, so a change to either changes most of them.
 */
#include "ui/View.h"

#include <gtest/gtest.h>

#include "engine/pictures/Image.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/Widget.h"
#include "support/Headless.h"
#include "ui/buttons/ClickGate.h"
#include "ui/layout/DisplayFix.h"
#include "ui/layout/SceneNodes.h"
#include "ui/texts/TextFit.h"

using namespace PvMobile;
using engine::Vec2;

namespace {

// clang-format off
const ui::Rows kRows{"", {
    {"board", ui::Node,     "",          "",      ui::kCentre,  {.box = {400, 200}}},
    {"title", ui::Text,     "標題",      "board", {0.5f, 0.9f}, {.size = 30, .outline = ui::kBlack}},
    {"close", ui::MenuItem, "Plate.png", "board", {1, 1},       {.anchor = ui::kRightTop}},
    {"more",  ui::MenuItem, "Plate.png", "board", {0, 0},       {.anchor = ui::kLeftBottom}},
    {"wide",  ui::Picture,  "Plate.png", "board", ui::kCentre,  {.box = {200, 100}}},
}};
// clang-format on

engine::Image Plate() {
    // The picture is 40x20 with four bytes per pixel, all 255, so it is white and opaque.
    engine::Image image{40, 20, {}};
    image.pixels.assign(40 * 20 * 4, 255);
    return image;
}

}

TEST(View, BuildsRowsAndClicksThem) {
    Headless app;
    // The picture must exist before Build, because three of the rows refer to it.
    ASSERT_TRUE(Plate().SavePng("Plate.png"));
    engine::Node& screen = app.Add(engine::Node::Create());  // it has no size, so places in it are fractions of the visible screen
    ui::View view;
    view.Build(screen, kRows);

    EXPECT_EQ(view.Node("board").Position(), (Vec2{568, 320}));
    // 0.5 of 400 and 0.9 of 200, measured from the board's lower left corner.
    EXPECT_EQ(view.Text("title").Position(), (Vec2{200, 180}));
    EXPECT_EQ(view.Picture("wide").BoundingBox().size, (engine::Size{200, 100}));
    EXPECT_EQ(view.Node("close").Parent(), view.Node("more").Parent());

    int clicks = 0;
    view.OnClick("close", [&] { ++clicks; });
    // The board's upper right corner is at (768, 420) and the plate hangs from it, so its middle
    // is 20 to the left and 10 below. The second tap hits the middle of the board, outside the
    // button, and mustn't count.
    app.Tap({568 + 200 - 20, 320 + 100 - 10});
    app.Tap({568, 320});
    EXPECT_EQ(clicks, 1);
}

TEST(View, SurvivesAWrongName) {
    Headless app;
    ui::View view;
    view.Build(app.Scene(), kRows);
    view.Text("titel").SetText("nobody sees this");
    // This name exists, but its row isn't a text. The call must neither change the board nor
    // overwrite what was written under the other wrong name.
    view.Text("board").SetText("nor this");
    EXPECT_EQ(view.Text("titel").Text(), "nobody sees this");
    EXPECT_EQ(view.Node("board").ContentSize(), (engine::Size{400, 200}));
}

TEST(View, PutsANodeInPlaceOfAnother) {
    Headless app;
    ui::View view;
    view.Build(app.Scene(), kRows);
    auto* old = view.Node("board").Find("title");
    auto* fresh = PutInPlaceOf(old, engine::Button::Create());
    EXPECT_EQ(old->Parent(), nullptr);
    EXPECT_EQ(view.Node("board").Find("title"), fresh);
    EXPECT_EQ(fresh->Position(), (Vec2{200, 180}));
}

TEST(DisplayFix, PlacesByFractions) {
    Headless app;
    auto* node = engine::Node::Create();
    node->SetContentSize({200, 100});
    node->SetPosition(50, 50);
    EXPECT_EQ(DisplayFix::Percent(nullptr, {0.5f, 0.5f}), DisplayFix::Center());
    EXPECT_EQ(DisplayFix::Percent(node, {}), Vec2());
    EXPECT_EQ(DisplayFix::RightTop(node), (Vec2{200, 100}));
    // The point (100, 100) is a quarter of the way across 400x400, and a quarter of 200x100 is
    // (50, 25).
    EXPECT_EQ(DisplayFix::GetChildByParentOrginalSize(node, {400, 400}, {100, 100}), (Vec2{50, 25}));
    // A page at the bottom of the design area ends at the bottom of the window.
    const engine::Rect frame = DisplayFix::FixWebViewRect({10, 0, 300, 200});
    EXPECT_EQ(frame.MaxY(), 640);
}

TEST(TextFit, CutsByWholeCharacters) {
    Headless app;
    using Texts = std::vector<std::string>;
    // Damaged bytes are dropped, and the characters around them are kept. In these literals a hex
    // escape runs on as long as hex digits follow, so a letter from a to f couldn't stand where
    // "z" and "y" do.
    const struct {
        const char* text;
        Texts characters;
    } kCases[] = {
        {"a麻é", {"a", "麻", "é"}},
        {"麻\xE5\xB0", {"麻"}},          // the last character is incomplete
        {"\xE5\xB0z\x80y", {"z", "y"}},  // the text is damaged in the middle
        {"", {}},
    };
    for (const auto& [text, characters] : kCases) EXPECT_EQ(Characters(text), characters) << text;

    // The width is measured rather than written down, so the test holds for whatever font is in
    // use. One unit less is enough to cost the last character.
    const float width = engine::Label::Measure("麻將之夜", "", 20).width;
    EXPECT_EQ(CutToWidth("麻將之夜", "", 20, width), "麻將之夜");
    EXPECT_EQ(CutToWidth("麻將之夜", "", 20, width - 1), "麻將之");
    // The ending is returned even if there is no room for it.
    EXPECT_EQ(CutToWidth("麻將之夜", "", 20, 0, "…"), "…");
}

TEST(ClickGate, LetsOneClickThroughPerInterval) {
    Headless app;
    ClickGate gate(300);
    EXPECT_TRUE(gate.Pass());
    app.Step(3);  // a very long frame, during which the player has tapped again
    EXPECT_FALSE(gate.Pass());
    app.Run(std::chrono::milliseconds(250));
    // 250 is less than the gate's 300, so the refused click mustn't have started a new interval.
    EXPECT_TRUE(gate.Pass());
}
