/*
 * Lays out examples of sprites, blending, nine-slices and progress pictures, so that wrong drawing
 * can be seen by eye. Each page places its examples at fixed spots through Show, which returns the
 * node, and then changes one property or a few on that node. Plain versions stand beside changed
 * ones for comparison. Most pictures come from files, but one sheet is painted in memory to test a
 * turned and trimmed frame.
 */
#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Progress.h"
#include "engine/pictures/Sprite.h"
#include "gallery/Page.h"

using namespace engine;

namespace gallery {

static const Page sprites("Sprites", [](Node& page) {
    Show(page, Sprite::Create("Gallery/Picture.png"), {120, 520}, "160 x 100");
    auto* half = Show(page, Sprite::Create("Gallery/Picture.png"), {300, 520}, "half opaque");
    // Opacity goes up to 255, so 128 is about half.
    half->SetOpacity(128);
    auto* red = Show(page, Sprite::Create("Gallery/Picture.png"), {480, 520}, "tinted red");
    red->SetColour({255, 90, 90});
    auto* grey = Show(page, Sprite::Create("Gallery/Arrow.png"), {620, 520}, "grey");
    grey->SetEffect(Effect::Grey);
    auto* part = Show(page, Sprite::Create("Gallery/Picture.png"), {760, 520}, "a part of it");
    // Cuts out the middle of the 160 x 100 picture: (160 - 80) / 2 = 40 and (100 - 50) / 2 = 25.
    part->SetTextureRect({40, 25, 80, 50});
    Show(page, Sprite::Create("Gallery/Missing.png"), {880, 520}, "missing: nothing");
    auto* turned = Show(page, Sprite::Create("Gallery/Arrow.png"), {1020, 520}, "30 degrees clockwise");
    turned->SetRotation(30);

    for (int i = 0; i < 4; ++i) {
        auto* flipped = Show(page, Sprite::Create("Gallery/Arrow.png"), {100.0f + 130.0f * static_cast<float>(i), 370},
                             i == 0   ? "as it is"
                             : i == 1 ? "flipped x"
                             : i == 2 ? "flipped y"
                                      : "both");
        // The lowest bit of i flips x and the next one flips y, so 0 to 3 give the four cases in
        // the order of the captions.
        flipped->SetFlipped(i & 1, i & 2);
    }
    auto* scaled = Show(page, Sprite::Create("Gallery/Arrow.png"), {640, 370});
    // Different factors for the two axes: wider and lower at once.
    scaled->SetScale(1.5f, 0.5f);
    auto* skewed = Show(page, Sprite::Create("Gallery/Arrow.png"), {800, 370}, "skewed");
    skewed->SetSkew(20, 0);

    // Drawing order: children with the same z in the order of adding, those with a negative z behind their parent.
    auto* parent = Show(page, Sprite::Create("Gallery/Panel_1.png"), {960, 370});
    auto* under = Sprite::Create("Gallery/Panel_2.png");
    under->SetPosition(20, 10);
    parent->AddChild(under, -1);
    auto* over = Sprite::Create("Gallery/Panel_3.png");
    over->SetPosition(100, 70);
    parent->AddChild(over);

    // Frames of sheets. The last one is turned and trimmed in its sheet, as packing programs do it.
    SpriteFrames::AddSheet("Gallery/Icons.plist");
    Show(page, Sprite::Create("icon_star.png"), {80, 200}, "frame");
    Show(page, Sprite::Create("icon_moon.png"), {180, 200}, "frame");
    // A sheet 20 wide and 40 high with four bytes for each pixel. The frame lies in it on its
    // side.
    Image sheet{20, 40, std::vector<std::uint8_t>(20 * 40 * 4)};
    for (int y = 0; y < 40; ++y)
        for (int x = 0; x < 20; ++x) {
            const bool head = y >= 30;  // these rows become the right end when the frame is turned back
            // Red marks the head and green the left half, which gives four areas of different
            // colours. A wrong turn or a mirrored frame therefore shows at once.
            const std::uint8_t pixel[4] = {std::uint8_t(head ? 255 : 60), std::uint8_t(x < 10 ? 200 : 60), 60, 255};
            std::copy_n(pixel, 4, sheet.At(x, y));
        }
    // The rectangle has the upright size of 40 x 20, though it covers 20 x 40 in the sheet. The
    // untrimmed picture is 80 x 40 with its centre at (40, 20). The offset moves the filled part's
    // centre to (60, 20), so it spans x from 40 to 80, the right half.
    auto* packed = SpriteFrame::Create(Texture::Create(sheet), {0, 0, 40, 20}, true, {20, 0}, {80, 40});
    auto* frame = Show(page, Sprite::Create(packed), {300, 200}, "turned, its right half filled");
    frame->SetScale(2);
});

// Each case draws the same glow over the same picture. It is shifted by 30, so that part of it
// lies on the picture and part on the plain background.
static const Page blends("Blends", [](Node& page) {
    struct Case {
        const char* name;
        Blend blend;
    };
    // The first factor applies to the glow and the second to what is already drawn. With "one,
    // zero" the glow replaces what is under it. The last case multiplies the glow by the alpha
    // under it, so it looks the same as "one, zero" where that alpha is full.
    const Case cases[] = {{"usual", {}},
                          {"source alpha, one", {kBlendSourceAlpha, kBlendOne}},
                          {"one, one", {kBlendOne, kBlendOne}},
                          {"one, zero", {kBlendOne, kBlendZero}},
                          {"destination alpha, zero", {kBlendDestinationAlpha, kBlendZero}}};
    float x = 120;
    for (const Case& one : cases) {
        Show(page, Sprite::Create("Gallery/Picture.png"), {x, 400});
        auto* glow = Show(page, Sprite::Create("Gallery/Glow.png"), {x + 30, 400}, one.name);
        glow->SetBlend(one.blend);
        glow->SetOpacity(200);
        x += 210;
    }
    // The filter leaves pixels with much red as they are. It makes the others darker and a little transparent.
    x = 120;
    for (float change : {0.0f, 1.0f}) {
        Show(page, Sprite::Create("Gallery/Frame.png"), {x, 180});
        auto* filtered = Show(page, Sprite::Create("Gallery/Glow.png"), {x + 30, 180}, change > 0 ? "filter on" : "filter off");
        filtered->SetEffect(Effect::Filter);
        // Both copies have the effect and the same 0.8, so any difference between them comes from
        // the first argument alone.
        filtered->SetFilter(change, 0.8f);
        x += 200;
    }
});

static const Page slices("Nine-slice", [](Node& page) {
    auto* one = Show(page, NineSlice::Create("Gallery/Frame.png"), {120, 480}, "60 x 60");
    auto* wide = Show(page, NineSlice::Create("Gallery/Frame.png"), {350, 480});
    wide->SetContentSize({260, 90});
    // Gives the stretched middle explicitly: a border of 4 on each side of the 60 x 60 picture
    // leaves 52 x 52.
    auto* middle = Show(page, NineSlice::Create("Gallery/Frame.png", {4, 4, 52, 52}), {680, 480});
    middle->SetContentSize({300, 90});
    auto* grey = Show(page, NineSlice::Create("Gallery/Frame.png"), {980, 480});
    grey->SetContentSize({200, 90});
    grey->SetGrey(true);
    auto* plain = Show(page, NineSlice::Create("Gallery/Frame.png"), {200, 300});
    plain->SetContentSize({260, 90});
    // Without slicing, the whole picture is stretched, borders included. Compare the wide one
    // above, which has the same size.
    plain->SetSliced(false);
    auto* flat = Show(page, NineSlice::Create("Gallery/Frame.png"), {500, 300});
    flat->SetContentSize({200, 24});  // lower than the picture's two edges together
    auto* child = Sprite::Create("Gallery/Ball.png");
    // Must come after SetContentSize: the centre is then (130, 45), that of the 260 x 90 frame and
    // not of the original picture.
    child->SetPosition(wide->ContentSize().At(0.5f, 0.5f));
    wide->AddChild(child);
    one->SetOpacity(255);
});

static const Page progress("Progress", [](Node& page) {
    float x = 180;
    for (float percent : {0.0f, 30.0f, 100.0f}) {
        Show(page, Progress::Create(Sprite::Create("Gallery/Bar.png")), {x, 540}, std::to_string(int(percent)) + " %")->SetPercent(percent);
        x += 350;
    }
    auto* middle = Show(page, Progress::Create(Sprite::Create("Gallery/Bar.png")), {180, 440}, "from the middle, 50 %");
    // The bar grows from its middle to both sides, so 50 % covers the part from 25 % to 75 % of
    // its width.
    middle->SetMidpoint({0.5f, 0.5f});
    middle->SetPercent(50);
    auto* up = Show(page, Progress::Create(Sprite::Create("Gallery/Picture.png")), {480, 420}, "upwards, 60 %");
    up->SetMidpoint({0, 0});
    // Only the height changes and the full width stays. With the midpoint at the bottom, 60 %
    // shows the lowest 60 rows of 100.
    up->SetChangeRate({0, 1});
    up->SetPercent(60);
    x = 90;
    // The values end in each quarter of the turn, on the border at 25 %, and at the full circle,
    // since the shape of the visible part differs in these cases.
    for (float percent : {5.0f, 25.0f, 40.0f, 62.0f, 90.0f, 100.0f}) {
        Show(page, Progress::Create(Sprite::Create("Gallery/Clock.png"), Progress::Kind::Round), {x, 260},
             std::to_string(int(percent)) + " %")
            ->SetPercent(percent);
        x += 180;
    }
    x = 90;
    for (float percent : {10.0f, 40.0f, 70.0f}) {
        auto* back = Show(page, Progress::Create(Sprite::Create("Gallery/Picture.png"), Progress::Kind::Round), {x, 90});
        // The same round kind, but filled in the other direction.
        back->SetReversed(true);
        back->SetPercent(percent);
        back->SetColour({255, 200, 120});
        x += 200;
    }
});
}
