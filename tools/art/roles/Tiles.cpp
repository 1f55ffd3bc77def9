/*
 * Draws the 42 mahjong tiles, as well as their backs, blanks and sides. NumberOf turns a name into
 * a number from 0 to 41, and DrawFace picks by that number what to paint. DrawBody comes first,
 * because it returns the front on which the face is laid out in fractions of its size, so one set
 * of patterns serves tiles of any size. Other code enters through roles::Tile, which takes a Look,
 * or through DrawStandingTile, which takes a name that IsTile can check beforehand.
 */
#include <stdexcept>

#include "roles/Roles.h"

namespace {

// The order of these characters makes the numbering, and DrawFace and DrawFlower count on it.
const std::vector<std::string> kNumerals = Characters("一二三四五六七八九"), kSuits = Characters("萬筒條"),
                               kOthers = Characters("東南西北白發中梅蘭竹菊春夏秋冬");
// Numbers 0 to 26 are three suits of nine, 27 to 33 the honours, 34 to 41 the flowers.
constexpr int kFirstHonour = 27, kWhiteDragon = 31, kFirstFlower = 34, kTiles = 42;

// Builds each tile's name and compares. For "三筒" it stops at 11, as 11 % 9 picks the third numeral
// and 11 / 9 the second suit. Other names, "back" among them, give -1.
int NumberOf(const std::string& name) {
    for (int i = 0; i < kTiles; ++i)
        if (name == (i < kFirstHonour ? kNumerals[i % 9] + kSuits[i / 9] : kOthers[i - kFirstHonour])) return i;
    return -1;
}

/// A dot or a stick: its place in percent of the tile's face, and its colour.
struct Pip {
    int x, y;
    char ink;
    // Only DrawSticks turns its pips; DrawDots ignores this.
    int degrees = 0;
};
struct Pattern {
    double size;  // size of a dot as a fraction of the width, or of a stick as a fraction of the height
    std::vector<Pip> pips;
};

// clang-format off
const Pattern kDots[] = {
    {0.92, {{50, 50, 'g'}}},
    {0.54, {{50, 26, 'g'}, {50, 74, 'b'}}},
    {0.42, {{22, 18, 'b'}, {50, 50, 'r'}, {78, 82, 'g'}}},
    {0.44, {{25, 27, 'b'}, {75, 27, 'g'}, {25, 73, 'g'}, {75, 73, 'b'}}},
    {0.40, {{22, 19, 'b'}, {78, 19, 'g'}, {50, 50, 'r'}, {22, 81, 'g'}, {78, 81, 'b'}}},
    {0.36, {{28, 15, 'g'}, {72, 15, 'g'}, {28, 55, 'r'}, {72, 55, 'r'}, {28, 85, 'r'}, {72, 85, 'r'}}},
    {0.31, {{17, 12, 'g'}, {50, 23, 'g'}, {83, 34, 'g'}, {30, 62, 'r'}, {70, 62, 'r'}, {30, 88, 'r'}, {70, 88, 'r'}}},
    {0.30, {{29, 12, 'b'}, {71, 12, 'b'}, {29, 37, 'b'}, {71, 37, 'b'}, {29, 63, 'b'}, {71, 63, 'b'}, {29, 88, 'b'}, {71, 88, 'b'}}},
    {0.31, {{16, 17, 'b'}, {50, 17, 'b'}, {84, 17, 'b'}, {16, 50, 'r'}, {50, 50, 'r'}, {84, 50, 'r'}, {16, 83, 'g'}, {50, 83, 'g'}, {84, 83, 'g'}}},
};
// Entry i belongs to tile 18 + i, so the empty first entry must stay to keep the others in place.
const Pattern kSticks[] = {
    {},  // this tile shows a bird
    {0.44, {{50, 25, 'g'}, {50, 75, 'g'}}},
    {0.44, {{50, 25, 'g'}, {24, 75, 'g'}, {76, 75, 'g'}}},
    {0.44, {{27, 25, 'g'}, {73, 25, 'g'}, {27, 75, 'g'}, {73, 75, 'g'}}},
    {0.44, {{17, 25, 'g'}, {83, 25, 'g'}, {50, 50, 'r'}, {17, 75, 'g'}, {83, 75, 'g'}}},
    {0.44, {{17, 25, 'g'}, {50, 25, 'g'}, {83, 25, 'g'}, {17, 75, 'g'}, {50, 75, 'g'}, {83, 75, 'g'}}},
    {0.29, {{50, 16, 'r'}, {17, 50, 'g'}, {50, 50, 'g'}, {83, 50, 'g'}, {17, 84, 'g'}, {50, 84, 'g'}, {83, 84, 'g'}}},
    {0.42, {{10, 24, 'g'}, {37, 25, 'g', 24}, {63, 25, 'g', -24}, {90, 24, 'g'}, {10, 76, 'g'}, {37, 75, 'g', -24}, {63, 75, 'g', 24}, {90, 76, 'g'}}},
    {0.29, {{17, 16, 'g'}, {50, 16, 'r'}, {83, 16, 'g'}, {17, 50, 'g'}, {50, 50, 'r'}, {83, 50, 'g'}, {17, 84, 'g'}, {50, 84, 'r'}, {83, 84, 'g'}}},
};
// clang-format on

Colour InkOf(char letter) { return letter == 'r' ? kRedInk : letter == 'g' ? kGreenInk : letter == 'b' ? kBlueInk : kBlackInk; }

// Write leaves the character's outline as the path, which the stroke then follows.
void WriteCharacter(Canvas& canvas, const std::string& character, Box box, char ink) {
    Write(canvas, character, box, {.size = box.w * 1.08, .tone = Flat(InkOf(ink)), .serif = true});
    canvas.Stroke(InkOf(ink), box.w * 0.02);  // makes the character bolder
}

void DrawDots(Canvas& canvas, Box face, const Pattern& pattern) {
    for (const Pip& pip : pattern.pips) {
        const Point at = face.At(pip.x / 100.0, pip.y / 100.0);
        // Narrow faces are limited by their width, wide ones by their height: a face of 80 by 120
        // counts as 80, so a lone dot of 0.92 measures 73.6.
        const double size = pattern.size * std::min(face.w, face.h * 0.8);
        const Box dot = Box::Around(at.x, at.y, size, size);
        const bool alone = pattern.pips.size() == 1;
        canvas.Oval(dot).Fill(InkOf(pip.ink));
        // A lone dot is large enough for a star and a red centre; smaller ones get a light ring
        // instead.
        if (alone) canvas.Star(dot.Scaled(0.86), 12, 0.7).Fill(kIvory.light);
        canvas.Oval(dot.Scaled(alone ? 0.36 : 0.46));
        alone ? canvas.Fill(kRedInk) : canvas.Stroke(kIvory.light, size * 0.13);
    }
}

void DrawSticks(Canvas& canvas, Box face, const Pattern& pattern) {
    for (const Pip& pip : pattern.pips) {
        // Restores the canvas after each stick; otherwise the turns would add up from one stick to
        // the next.
        const Canvas::Saved saved(canvas);
        const Point at = face.At(pip.x / 100.0, pip.y / 100.0);
        // Eight sticks stand closer side by side than in the other patterns and so are thinner.
        const Box stick = Box::Around(at.x, at.y, face.w * (pattern.pips.size() == 8 ? 0.13 : 0.16), face.h * pattern.size);
        canvas.Turn(at, pip.degrees);
        canvas.Rounded(stick, stick.w / 3).Fill(InkOf(pip.ink));
        const double knot = std::min(stick.w * 0.6, stick.h * 0.2);
        // The outer knots are moved in by half their height, so they end level with the stick.
        for (const double y : {stick.y + knot / 2, at.y, stick.Bottom() - knot / 2})
            canvas.Rounded(Box::Around(at.x, y, stick.w * 1.45, knot), knot).Fill(InkOf(pip.ink));
        canvas.Line({stick.At(0.5, 0.2), stick.At(0.5, 0.8)}).Stroke(kWhite.Faint(0.45), stick.w * 0.2);
    }
}

// Paints from back to front: the body covers the roots of the tail feathers and the top of the
// leg, the head covers the base of the beak, and the eye comes last.
void DrawBird(Canvas& canvas, Box face) {
    // Feathers that reach less far to the right hang lower: 0.95 ends at a height of 0.839, 0.55
    // at 0.991.
    for (const auto& [x, ink] : {std::pair(0.95, 'b'), {0.75, 'r'}, {0.55, 'b'}})
        canvas.Line({face.At(0.55, 0.55), face.At(x - 0.05, 1.2 - x * 0.38)}).Stroke(InkOf(ink), face.w * 0.11);
    canvas.Line({face.At(0.38, 0.6), face.At(0.3, 0.82), face.At(0.16, 0.82)}).Stroke(kRedInk, face.w * 0.055);
    canvas.Polygon({face.At(0.2, 0.14), face.At(0, 0.22), face.At(0.2, 0.26)}).Fill(kRedInk);
    canvas.Line({face.At(0.34, 0.1), face.At(0.5, 0.03)}).Stroke(kRedInk, face.w * 0.08);
    canvas.Oval(face.Part(0.14, 0.07, 0.38, 0.27)).Fill(kGreenInk);
    canvas.Oval(face.Part(0.17, 0.26, 0.6, 0.42)).Fill(kGreenInk);
    canvas.Line({face.At(0.4, 0.4), face.At(0.47, 0.53), face.At(0.66, 0.55)}).Stroke(kIvory.light, face.w * 0.045);
    canvas.Oval(face.Part(0.25, 0.14, 0.11, 0.08)).Fill(kIvory.light);
}

void DrawFlower(Canvas& canvas, Box face, int flower) {
    // In the same order as the flowers in kOthers, since one index picks from both.
    const char* const kSigns[] = {"🌸", "🌷", "🎋", "🌼", "🌱", "☀️", "🍁", "❄️"};
    const char ink = flower < 4 ? 'b' : 'r';
    WriteCharacter(canvas, kOthers[kFirstFlower - kFirstHonour + flower], face.Part(0.08, 0, 0.84, 0.56), ink);
    DrawEmoji(canvas, kSigns[flower], face.Part(0.42, 0.6, 0.58, 0.4));
    // The count starts again with the second four: flower 5 shows a 2.
    Write(canvas, std::to_string(flower % 4 + 1), face.Part(0.02, 0.67, 0.34, 0.29), {.tone = Flat(InkOf(ink))});
}

void DrawFace(Canvas& canvas, Box box, int tile, double degrees) {
    const Canvas::Saved saved(canvas);
    canvas.Turn(box.At(0.5, 0.5), degrees);
    // For a quarter turn the box swaps width and height around its centre, so that the turned face
    // fills the original box: 60 by 40 is laid out as 40 by 60. Both 90 and 270 pass this test, in
    // either direction.
    if (std::abs(std::fmod(degrees, 180)) == 90) box = Box::Around(box.CentreX(), box.CentreY(), box.h, box.w);
    const Box face = box.Inset(box.w * 0.11, box.h * 0.08);
    if (tile < 9) {
        WriteCharacter(canvas, kNumerals[tile], face.Part(0.06, 0, 0.88, 0.43), 'b');
        WriteCharacter(canvas, "萬", face.Part(0, 0.47, 1, 0.53), 'r');
    } else if (tile < 18) {
        DrawDots(canvas, face, kDots[tile - 9]);
    } else if (tile < kFirstHonour) {
        tile == 18 ? DrawBird(canvas, face) : DrawSticks(canvas, face, kSticks[tile - 18]);
    } else if (tile == kWhiteDragon) {
        canvas.Rounded(face.Scaled(0.84), face.w * 0.06).Stroke(kBlueInk, face.w * 0.1);
        canvas.Rectangle(face.Scaled(0.84).Inset(face.w * 0.14)).Stroke(kBlueInk, face.w * 0.035);
    } else if (tile < kFirstFlower) {
        // One letter for each honour. The dash holds the place of the white dragon, which the
        // branch above has already handled; "k" gives InkOf's black.
        WriteCharacter(canvas, kOthers[tile - kFirstHonour], face, "kkkk-gr"[tile - kFirstHonour]);
    } else {
        DrawFlower(canvas, face, tile - kFirstFlower);
    }
}

/// Draws a tile without its characters. Returns the side that faces the player.
Box DrawBody(Canvas& canvas, Box whole, bool lying, bool showsBack, Tone back) {
    const Box box = whole.Inset(0.5);
    const double corner = box.Least() * 0.12, depth = box.h * (box.h > box.w ? 0.12 : 0.17);
    // The tile's thickness shows below the front when it lies and above it when it stands.
    const Box front{box.x, lying ? box.y : box.y + depth, box.w, box.h - depth};
    // The far layer peeks out behind the front. Showing the back swaps the two layers' colours.
    const Tone far = showsBack ? Tone{kIvory.light.Darker(0.04), kIvory.dark.Darker(0.14)} : back, near = showsBack ? back : kIvory;
    canvas.Rounded(box, corner).Fill(Paint::Down(box, far));
    // A darker copy of the front, shifted by part of the depth, makes the near layer look thick.
    canvas.Rounded(front.Moved(0, (lying ? 0.4 : -0.3) * depth), corner).Fill(near.dark.Darker(lying ? 0.16 : 0.06));
    canvas.Rounded(front, corner).Fill(Paint::Down(front, near));
    // Leaves the whole tile as the path, on which roles::Tile paints the veil of a chosen tile.
    canvas.Rounded(box, corner).Stroke(kBlack.Faint(0.45), 1);
    return front;
}

void DrawSide(Canvas& canvas, Box whole, Tone back) {
    const Box box = whole.Inset(0.5);
    // Holds until the end of the function, so the last stroke is clipped too and shows only its
    // inner half, 1 wide.
    const Canvas::Saved saved(canvas);
    canvas.Rounded(box, box.Least() * 0.16).Clip().Fill(kIvory.light);
    canvas.Rectangle(box.Part(0.6, 0, 0.4, 1)).Fill(back.light);
    canvas.Rectangle(box.Part(0, 0.48, 1, 0.52)).Fill(kBlack.Faint(0.2));
    canvas.Rounded(box, box.Least() * 0.16).Stroke(kBlack.Faint(0.45), 2);
}

}

bool IsTile(const std::string& name) { return NumberOf(name) >= 0; }

// Needs "back" or a name that IsTile accepts: with -1, DrawFace would read before the start of
// kNumerals.
void DrawStandingTile(Canvas& canvas, Box box, const std::string& name) {
    canvas.Rounded(box.Inset(1), box.w * 0.12).Shadow(box.w * 0.04);
    const Box front = DrawBody(canvas, box, false, name == "back", kTileBack);
    if (name != "back") DrawFace(canvas, front, NumberOf(name), 0);
}

void roles::Tile(Canvas& canvas, const Look& look) {
    // Has to return before the lookup, as "side" is no tile's name.
    if (look.value == "side") return DrawSide(canvas, look.box, look.tone);
    const bool hasFace = look.value != "back" && look.value != "blank";
    // The value may be a number or a name, and a number wins.
    const int tile = static_cast<int>(NumberIn(look.value).value_or(NumberOf(look.value)));
    // Keeps numbers outside the tables away from DrawFace, before anything is drawn.
    if (hasFace && (tile < 0 || tile >= kTiles)) throw std::runtime_error("\"" + look.value + "\" is no tile");
    // With "face" there is no body, and the characters use the whole box.
    const Box front = look.row.Has("face") ? look.box : DrawBody(canvas, look.box, look.row.Has("lying"), look.value == "back", look.tone);
    if (look.Chosen()) canvas.Fill(kGold.light.Faint(0.45));
    if (hasFace) DrawFace(canvas, front, tile, look.row.Number("turned", 0));
    DrawContent(canvas, look, front.Scaled(0.8), WordsOn(look.value == "back" ? look.tone : kIvory, front.h));
}
