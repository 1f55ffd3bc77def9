/*
 * Tests the helpers that build sprites, buttons, wrapped texts and animations from files. The
 * colour tests write a tiny picture with Save, enlarge the result until one pixel covers many
 * points, and let ExpectSeen read the drawn screen back. The other tests look at the nodes that
 * were made: their number, texts, places and scale. A picture has to be saved before the call that
 * uses it, because a missing one makes a builder return null.
 */
#include <gtest/gtest.h>

#include "engine/pictures/Image.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/FlickAnimation.h"
#include "engine/system/Files.h"
#include "engine/text/Label.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "support/Headless.h"
#include "support/Resources.h"
#include "ui/buttons/TextButton.h"
#include "ui/motion/AnimationCreater.h"
#include "ui/motion/BatchSpriteCreater.h"
#include "ui/motion/ChangeSpriteColor.h"
#include "ui/texts/MxLabelTTFLineSpaced.h"

using namespace PvMobile;
using engine::Image;
using engine::Rgba;
using engine::Vec2;

namespace {

// Each pixel takes four bytes, red, green, blue and alpha, so a picture of 3 x 1 needs 12 of them.
bool Save(const std::string& path, int width, int height, std::vector<std::uint8_t> pixels) {
    return Image{width, height, std::move(pixels)}.SavePng(path);
}

/// Checks the colour that a player sees at a point. It may differ a little, since edges are blurred.
void ExpectSeen(Headless& app, Vec2 at, std::array<int, 3> colour) {
    // A failed ASSERT leaves only this function; the test that called it goes on.
    ASSERT_TRUE(app.Snapshot(engine::Files::WritablePath() + "seen.png"));
    const auto image = Image::Load(engine::Files::WritablePath() + "seen.png");
    // Points are counted from the bottom of the screen, but rows of the picture from the top: y =
    // 0 is row height - 1.
    const std::uint8_t* pixel = image->At(static_cast<int>(at.x), image->height - 1 - static_cast<int>(at.y));
    for (std::size_t i = 0; i < 3; ++i) EXPECT_NEAR(pixel[i], colour[i], 15) << at.x << ", colour " << i;
}

}

TEST(ChangeSpriteColor, ChangesPixelsByTheirAlpha) {
    Headless app;
    // The first pixel is too faint to be changed, the second is just opaque enough, the third is opaque. On the screen, colours are
    // multiplied by alpha.
    ASSERT_TRUE(Save("row.png", 3, 1, {100, 100, 100, 99, 100, 100, 100, 100, 250, 100, 0, 255}));
    // At a scale of 100, the three pixels have their centres at x = 50, 150 and 250. So no
    // neighbour is blended in at 20, 150 and 280.
    const auto show = [&](engine::Sprite* sprite) {
        app.Scene().RemoveAllChildren();
        sprite->SetAnchor(0, 0);
        sprite->SetScale(100);
        app.Add(sprite);
    };
    // Pixel 1 keeps its 100, seen as 100 * 99 / 255 = 39. Pixel 2 becomes 170, 170, 30, seen as
    // 67, 67, 12 with alpha 100. In pixel 3 the sums stop at the limits: 250 + 70 gives 255, and 0
    // - 70 gives 0.
    show(ChangeSpriteColor::CreateAddColorSprite("row.png", 70, 70, -70));
    ExpectSeen(app, {20, 50}, {39, 39, 39});
    ExpectSeen(app, {150, 50}, {67, 67, 12});
    ExpectSeen(app, {280, 50}, {255, 170, 0});
    show(ChangeSpriteColor::CreateGraySprite("row.png", 0.6f));
    ExpectSeen(app, {280, 50}, {60, 60, 60});  // (0.225 * 250 + 0.45 * 100) * 0.6
    EXPECT_EQ(ChangeSpriteColor::CreateGraySprite("missing.png", 1), nullptr);

    auto* label = engine::Label::Create("a", "", 20);
    label->SetTextColour({250, 0, 0, 200});
    ChangeSpriteColor::ChangeColorOfLabel(label, 70, 0, 0);
    // A label's colour wraps at 256 instead of stopping at 255: 250 + 70 = 320 becomes 64. Its
    // alpha stays.
    EXPECT_EQ(label->TextColour(), Rgba(64, 0, 0, 200));
}

TEST(TextButton, HasThreeLooksOrIsNull) {
    Headless app;
    ASSERT_TRUE(Save("plate.png", 2, 1, {9, 9, 9, 255, 9, 9, 9, 255}));
    int clicks = 0;
    // The opacity of 128 goes to the disabled look, which has no picture of its own here.
    auto* item = TextButton::itemWithImageText("plate.png", "plate.png", {[&] { ++clicks; }}, false, 128, {});
    ASSERT_TRUE(item && item->Pressed() && item->Disabled());
    EXPECT_EQ(item->Disabled()->Opacity(), 128);
    item->Activate();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(TextButton::itemWithImageText("plate.png", "missing.png", {}, false, 255, {}), nullptr);
    // The file plate.png exists, but no sprite frame of that name was loaded, so the lookup by
    // frame finds nothing.
    EXPECT_EQ(TextButton::itemWithText("a", "plate.png", {}, {}, /*fromSpriteFrame*/ true, 255), nullptr);
}

TEST(BatchSpriteCreater, MirrorsAHalfAndFillsAnArea) {
    Headless app;
    ASSERT_TRUE(Save("half.png", 2, 1, {255, 0, 0, 255, 0, 0, 255, 255}));
    // The half is red, blue, and its mirror image adds blue, red. Enlarged, that is 400 points
    // wide with blue from 100 to 300.
    engine::Sprite& whole = *BatchSpriteCreater::GetMirrorSprite("half.png", 0);
    app.Add(&whole);
    whole.SetAnchor(0, 0);
    whole.SetScale(100);
    const std::array red{255, 0, 0}, blue{0, 0, 255};
    ExpectSeen(app, {5, 50}, red);
    ExpectSeen(app, {205, 50}, blue);
    ExpectSeen(app, {395, 50}, red);
    // This form fills a node that exists already. Two children show that the halves don't pile up
    // when it is filled again.
    BatchSpriteCreater::GetMirrorSprite(&whole, {4, 1}, {}, "half.png", 0);
    EXPECT_EQ(whole.ChildCount(), 2u);

    app.Scene().RemoveAllChildren();
    engine::Node& floor = *BatchSpriteCreater::GetTileBackground(engine::Node::Create(), "half.png", {11, 7});
    floor.SetScale(10);
    app.Add(&floor);
    // The tile is 2 wide and the area 11, so column 10 has room for just the red half of the sixth
    // tile. The point (105, 65) lies in that column, in the top row.
    ExpectSeen(app, {2, 2}, red);
    ExpectSeen(app, {105, 65}, red);
}

TEST(MxLabelTTFLineSpaced, BreaksBetweenCharacters) {
    Headless app;
    const float width = engine::Label::Measure("麻將", "", 20).width;
    // A line must stay narrower than maxWidth: at exactly the width of both characters, they are
    // parted. An empty text still makes one empty line, and a character that is too wide for the
    // limit gets a line to itself.
    const struct {
        const char* text;
        float maxWidth;
        std::vector<std::string> lines;
    } kCases[] = {{"麻將a之夜", width + 1, {"麻將", "a之", "夜"}}, {"麻將", width, {"麻", "將"}}, {"", 100, {""}}, {"麻", 1, {"麻"}}};
    for (const auto& [text, maxWidth, lines] : kCases) {
        const auto* node = MxLabelTTFLineSpaced::createNodeWithIndent(text, "", 20, 30, maxWidth, 8);
        std::vector<std::string> made;
        for (const auto& child : node->Children()) {
            // The first line starts at x = 0 and the later ones at the indent of 8. Each line is
            // 30 lower than the one before: 0, -30, -60.
            EXPECT_EQ(child->Position(), (Vec2{made.empty() ? 0.0f : 8.0f, -30.0f * static_cast<float>(made.size())}));
            made.push_back(dynamic_cast<engine::Label&>(*child).Text());
        }
        EXPECT_EQ(made, lines);
        // The width is the limit that was asked for, not that of the longest line.
        EXPECT_EQ(node->ContentSize(), (engine::Size{maxWidth, 30.0f * static_cast<float>(lines.size())}));
    }
}

TEST(AnimationCreater, FindsWhatIsPackagedOrDownloaded) {
    Headless app;
    const Resources resources;
    const engine::ContentScaleScope scale(2);
    auto* flick = AnimationCreater::GetFlick("Gallery/Dancer");
    ASSERT_TRUE(flick);
    // With a content scale of 2, the animation is shown at 1 / 2. The scale of the screen must be
    // the same after the call as before.
    EXPECT_EQ(flick->Scale(), 0.5f);
    EXPECT_EQ(engine::Screen::ContentScale(), 2);

    // The path is also a result: if the files are found, it becomes the name of the .flick file,
    // and otherwise it stays as it was. A downloaded animation counts only when its .flick and its
    // .png are both there, and then the path leads into the writable folder.
    std::string path = "Gallery/Dancer";
    EXPECT_TRUE(AnimationCreater::IsFlickFileExist(path));
    EXPECT_EQ(path, "Gallery/Dancer.flick");
    const std::string downloaded = engine::Files::WritablePath() + "lone";
    ASSERT_TRUE(engine::Files::Write(downloaded + ".flick", "x"));
    path = "lone";
    EXPECT_FALSE(AnimationCreater::IsFlickFileExist(path));
    EXPECT_EQ(path, "lone");
    ASSERT_TRUE(engine::Files::Write(downloaded + ".png", "x"));
    EXPECT_TRUE(AnimationCreater::IsFlickFileExist(path));
    EXPECT_EQ(path, downloaded + ".flick");
}
