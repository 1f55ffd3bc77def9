/*
 * Shows labels with effects, labels in boxes, and texts made of pictures. Boxed puts a dark
 * rectangle behind a label, to compare the glyphs with the size the label reports. Changes to the
 * label it returns don't reach the rectangle, which keeps the size measured before them. Bitmap
 * texts are placed by Show with captions instead.
 */
#include "engine/text/BitmapText.h"
#include "engine/tree/Layer.h"
#include "gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

/// Adds a label with a dark box behind it, which has the size that the label reports.
Label* Boxed(Node& page, Label* label, Vec2 lowerLeft) {
    // The box takes its size now and is added first, so it is drawn behind the label. The label
    // then gets the same lower left corner.
    auto* box = ColourLayer::Create({20, 24, 30}, label->ContentSize());
    box->SetPosition(lowerLeft);
    page.AddChild(box);
    label->SetAnchor(0, 0);
    label->SetPosition(lowerLeft);
    page.AddChild(label);
    return label;
}

}

static const Page effects("Text effects", [](Node& page) {
    const std::string text = "Jackpot 遊戲大廳 88";
    Boxed(page, Label::Create(text, "", 32), {40, 540});
    Boxed(page, Label::Create(text, "", 32), {440, 540})->SetTextColour({255, 220, 80});
    Boxed(page, Label::Create(text, "", 32), {800, 540})->SetOpacity(100);

    Boxed(page, Label::Create(text, "", 32), {40, 460})->SetOutline({0, 0, 0}, 2);
    Boxed(page, Label::Create(text, "", 32), {440, 460})->SetOutline({160, 30, 30}, 4);
    auto* faded = Boxed(page, Label::Create(text, "", 32), {800, 460});
    faded->SetOutline({0, 0, 0}, 3);
    faded->SetOpacity(100);  // the outline must not show through the glyphs

    // A positive x and a negative y put the shadow to the lower right.
    Boxed(page, Label::Create(text, "", 32), {40, 380})->SetShadow({0, 0, 0}, {3, -3});
    Boxed(page, Label::Create(text, "", 32), {440, 380})->SetShadow({255, 120, 0}, {4, -4}, 4);
    Boxed(page, Label::Create(text, "", 32), {800, 380})->SetGlow({80, 160, 255});

    // Outline, shadow and text colour together on one label, to show that they don't displace each
    // other.
    auto* all = Boxed(page, Label::Create(text, "", 32), {40, 300});
    all->SetOutline({90, 40, 0}, 2);
    all->SetShadow({0, 0, 0, 160}, {4, -4}, 2);
    all->SetTextColour({255, 230, 150});
    auto* tinted = Boxed(page, Label::Create(text, "", 32), {440, 300});
    tinted->SetOutline({255, 255, 255}, 2);
    tinted->SetTextColour({255, 0, 0});
    // Comes in addition to the text colour and the outline set above, so the three settings can be
    // seen working together.
    tinted->SetColour({128, 255, 128});
    auto* turned = Boxed(page, Label::Create(text, "", 32), {800, 240});
    // The box is a sibling and not a parent, so it stays upright while the label turns about its
    // lower left corner.
    turned->SetRotation(-10);

    float x = 40;
    for (int size : {10, 12, 14, 16, 20, 24, 40, 60}) {
        // Each label moves x on by its own reported width and a gap of 12, so the row adapts to
        // the sizes.
        x += Boxed(page, Label::Create("Ag字" + std::to_string(size), "", static_cast<float>(size)), {x, 180})->ContentSize().width + 12;
    }
    // The box keeps the unscaled size, and the label grows out of it to the upper right.
    Boxed(page, Label::Create("Scaled", "", 20), {40, 60})->SetScale(4);
});

static const Page boxes("Text boxes", [](Node& page) {
    const std::string chinese = "歡迎來到遊戲大廳，今天的任務已經更新。（請先領取）獎勵！";
    // The long word is wider than the 160 units allowed below and has no blank, so it shows how a
    // label deals with a word that can't fit.
    const std::string english = "Words break at blanks; Donaudampfschifffahrtsgesellschaft does not fit.";
    float x = 40;
    for (AlignX align : {AlignX::Left, AlignX::Centre, AlignX::Right}) {
        // The height of 0 leaves the number of lines open; only the width is fixed. The English
        // text starts 175 further right, 15 beyond the Chinese box.
        Boxed(page, Label::Create(chinese, "", 20, {160, 0}, align), {x, 440});
        Boxed(page, Label::Create(english, "", 20, {160, 0}, align), {x + 175, 400});
        x += 355;
    }
    x = 40;
    for (AlignY align : {AlignY::Top, AlignY::Centre, AlignY::Bottom}) {
        // The boxes are higher than two lines, since otherwise the vertical alignment would make
        // no difference.
        Boxed(page, Label::Create("two\nlines", "", 20, {120, 120}, AlignX::Centre, align), {x, 240});
        x += 140;
    }
    // Five lines of size 20 need more than the height of 60. The loop has left x at 460, to the
    // right of its three boxes.
    Boxed(page, Label::Create("too\nmany\nlines\nfor\nthis box", "", 20, {120, 60}), {x, 240});
    Boxed(page, Label::Create("first\n\nthird, after an empty one", "", 20), {x + 160, 240});
    Boxed(page, Label::Create("混合 mixed 文字 text 12,345 元。", "", 20, {150, 0}), {40, 100});
});

static const Page bitmaps("Bitmap texts", [](Node& page) {
    Show(page, BitmapText::Create("1,234,567元", "Gallery/Number.fnt"), {200, 520}, "from a .fnt list");
    // The text contains characters that the font list lacks, to show that the others still appear.
    Show(page, BitmapText::Create("$88 x ?? 5%", "Gallery/Number.fnt"), {560, 520}, "missing ones are left out");
    Show(page, BitmapText::Create("12\n34567\n8", "Gallery/Number.fnt", 0, AlignX::Centre), {900, 500}, "centred");
    // No list file describes this picture; the size of 24 x 36 is given here instead.
    Show(page, BitmapText::CreateFromStrip("0123456789", "Gallery/Digits.png", 24, 36), {200, 360}, "from a strip");
    auto* faded = Show(page, BitmapText::Create("99999", "Gallery/Number.fnt"), {560, 360}, "tinted, half opaque, scaled");
    faded->SetColour({120, 255, 120});
    faded->SetOpacity(128);
    faded->SetScale(1.5f);
});
}
