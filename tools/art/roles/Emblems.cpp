/*
 * Draws emblems: discs, badges, ribbons, stamps, written titles, icons, portraits and wheels. A
 * role draws its ground from back to front and then passes a smaller box, with lettering that
 * suits the ground, to DrawContent or DrawSign. Roles that take their sign as a value, such as
 * icon=🎁, go through Signed first, because DrawContent looks for the sign in Look::sign. Errors
 * are thrown without naming the row, which DrawPicture adds.
 */
#include <stdexcept>

#include "roles/Roles.h"

namespace {

/// Returns a copy of `look` that has a sign. In a row such as "icon=🎁", the sign is the text after the "=". Throws if there is none.
Look Signed(const Look& look) {
    Look signedLook = look;
    // The value of the role's own word wins over sign=.
    if (!look.value.empty()) signedLook.sign = look.value;
    if (signedLook.sign.empty()) throw std::runtime_error("needs a sign, as in icon=🎁");
    return signedLook;
}

void NeedWords(const Look& look) {
    // A note alone isn't enough, as it only goes with a text or a sign.
    if (look.says.empty() && look.sign.empty()) throw std::runtime_error("needs what it says");
}

void DrawPortrait(Canvas& canvas, Box box, const std::string& sign, Tone tone) {
    canvas.Oval(box.Inset(2)).Fill(Paint::Down(box, tone));
    DrawSign(canvas, sign, box.Scaled(0.66), Title(box.h));
    // The ring is drawn last, so that it covers the edge of the oval and a sign that reaches too
    // far.
    DrawGoldRing(canvas, box, std::max(2.0, box.w * 0.04));
}

}

void roles::Disc(Canvas& canvas, const Look& look) {
    const Box box = look.box.Inset(1);
    canvas.Rounded(box, box.Least()).Fill(Paint::Down(box, look.tone));
    look.Chosen() ? canvas.Stroke(Paint::Down(box, kEdge), 2) : canvas.Stroke(kWhite.Faint(0.2), 1);
    DrawContent(canvas, look, box.Scaled(0.68), WordsOn(look.tone, box.h * 0.55));
}

void roles::Badge(Canvas& canvas, const Look& look) {
    const double rim = std::clamp(look.box.Least() * 0.05, 1.2, 3.0);
    // The box is inset by the full rim, while the stroke reaches only half its width beyond the
    // box, so the rim isn't cut off.
    const Box box = look.box.Inset(rim);
    canvas.Rounded(box, look.Corner(box.Least()))
        .Fill(Paint::Down(box, {look.tone.light.Toward(look.tone.dark, 0.2), look.tone.dark}))
        .Stroke(kWhite.Faint(0.92), rim);
    DrawContent(canvas, look, box.Inset(box.Least() * 0.18, box.Least() * 0.15), WordsOn(look.tone, box.h * 0.62));
}

void roles::Ribbon(Canvas& canvas, const Look& look) {
    const Box box = look.box.Inset(1);
    const double end = std::min(box.h * 0.6, box.w * 0.14), top = box.y + box.h * 0.2;
    // The band starts at 0.75 of `end` and the tails reach to 1.3, so it overlaps them and hides
    // their inner ends. In a box of 300 x 50, `end` is 30, the band starts at 22.5 and the left
    // tail ends at 39.
    const Box band{box.x + end * 0.75, box.y, box.w - 1.5 * end, box.h * 0.84};
    // One shape serves for both tails: `side` mirrors it, and the last point cuts the notch into
    // the outer end.
    for (const double side : {1, -1}) {
        const double x = side > 0 ? box.x : box.Right();
        canvas.Polygon({{x, top},
                        {x + side * end * 1.3, top},
                        {x + side * end * 1.3, box.Bottom()},
                        {x, box.Bottom()},
                        {x + side * end * 0.42, (top + box.Bottom()) / 2}});
        canvas.Fill(look.tone.dark.Darker(0.3));
    }
    canvas.Rounded(band, 3).Shadow(2).Fill(Paint::Down(band, {look.tone.Middle(), look.tone.dark.Darker(0.15)}));
    for (const double y : {0.08, 0.92}) canvas.Line({band.At(0.005, y), band.At(0.995, y)}).Stroke(kEdge.light.Faint(0.8), 1.2);
    // RimOf has a lower limit, so a rim weighs more on small letters; low bands get plain letters
    // without one.
    DrawContent(canvas, look, band.Inset(band.Least() * 0.13), band.h < 36 ? WordsOn(look.tone, band.h * 0.66) : Title(band.h * 0.62));
}

void roles::Banner(Canvas& canvas, const Look& look) {
    const Box box = look.box;
    const auto fading = [&](Colour colour) {
        // The ends use the same colour with no opacity, so that the banner fades without changing
        // its hue.
        return Paint::Across(box, {{0, colour.Faint(0)}, {0.2, colour}, {0.8, colour}, {1, colour.Faint(0)}});
    };
    canvas.Rectangle(box).Fill(fading(look.Deep().Middle().Faint(0.9)));
    for (const double y : {0.0, box.h - 2}) canvas.Rectangle({0, y, box.w, 2}).Fill(fading(kEdge.light));
    DrawContent(canvas, look, box.Inset(box.w * 0.12, box.h * 0.13), Title(std::min(box.h * 0.58, 84.0)));
}

void roles::Stamp(Canvas& canvas, const Look& look) {
    // The margins make room for the turn below, which lifts one end and lowers the other.
    const Box box = look.box.Inset(look.box.w * 0.05, look.box.h * 0.04 + look.box.w * 0.05);
    const double rim = std::max(2.0, box.Least() * 0.055), corner = look.Corner(box.w < box.h * 1.2 ? box.h : box.h * 0.18);
    const Colour ink = look.tone.light.Toward(look.tone.dark, 0.75);
    const Canvas::Saved saved(canvas);
    // Long stamps turn less, since their ends move further. A box of 180 x 72 turns by 5.6
    // degrees, a square one by 10. The turn holds until the function ends, so the words are
    // slanted along with the rims.
    canvas.Turn(box.At(0.5, 0.5), -std::min(10.0, 14 * box.h / box.w));
    canvas.Rounded(box, corner).Fill(kIvory.Middle().Faint(0.92)).Stroke(ink, rim);
    // The corner shrinks by as much as the box, which keeps the two rims parallel.
    canvas.Rounded(box.Inset(rim * 1.4), corner - rim * 1.4).Stroke(ink, rim * 0.35);
    DrawContent(canvas, look, box.Inset(box.Least() * 0.19), {.size = box.h * 0.62, .tone = Flat(ink.Darker(0.1)), .serif = true});
}

void roles::TitleWords(Canvas& canvas, const Look& look) {
    NeedWords(look);
    DrawContent(canvas, look, look.box.Inset(1), Title(look.box.h * 0.82, TitleTone(look.tone)));
}

void roles::Words(Canvas& canvas, const Look& look) {
    NeedWords(look);
    const Colour ink = look.row.Has("black") ? kBlackInk : look.tone.light;
    // The lower limit of 25 keeps the size from dropping where the share changes: 31 pixels give
    // 24.8, but 62% of 32 would be only 19.8.
    const double high = look.box.h, size = high < 32 ? high * 0.8 : std::max(25.0, high * 0.62);
    DrawContent(canvas, look, look.box.Inset(1), {.size = size, .tone = Flat(ink), .shadow = ink.Brightness() > 0.4});
}

void roles::Digits(Canvas& canvas, const Look& look) {
    const auto characters = Characters(look.value.empty() ? "0123456789" : look.value);
    // The characters get fields of equal width, so that a program can cut the picture into equal
    // parts. DrawPicture has already multiplied the width by their number.
    const double field = look.box.w / static_cast<double>(characters.size());
    const Lettering lettering = Title(std::min(look.box.h, field * 1.45), TitleTone(look.tone));
    double x = 0;
    for (const std::string& character : characters) {
        // Characters that fit share one base line, 0.36 of the size below the middle, so that
        // letters 0.72 high stand centred. One that is too wide is fitted into its field by Write
        // and centred by its own ink.
        if (const double wide = WidthOf(character, lettering); wide < field)
            WriteAt(canvas, character, {x + (field - wide) / 2, look.box.h / 2 + lettering.size * 0.36}, lettering);
        else
            Write(canvas, character, {x, 0, field, look.box.h}, lettering);
        x += field;
    }
}

void roles::Icon(Canvas& canvas, const Look& look) {
    const Look icon = Signed(look);
    const Box box = look.box.Inset(look.box.Least() * 0.04);
    if (look.Chosen()) DrawGlow(canvas, look.box, kGold.light.Faint(0.8));
    // A disc is drawn only if the row names a colour and there are no words; otherwise the sign
    // stands free with a shadow.
    const bool onDisc = look.ownTone && look.says.empty();
    if (onDisc) {
        canvas.Oval(box.Fitted().Inset(2)).Fill(Paint::Down(box, look.tone));
        DrawGoldRing(canvas, box.Fitted(), std::max(1.5, box.Least() * 0.035));
    }
    // The limit of 1.9 is the one at which DrawContent puts the sign above the words, where they
    // have less height. The two must change together.
    const double size = box.w < box.h * 1.9 ? std::max(16.0, box.h * 0.24) : box.h * 0.46;
    // Passes `icon` and not `look`, since only the copy is sure to have the sign.
    DrawContent(canvas, icon, onDisc ? box.Fitted().Scaled(0.62) : box,
                onDisc ? WordsOn(look.tone, size) : Lettering{.size = size, .shadow = true});
}

void roles::Avatar(Canvas& canvas, const Look& look) {
    // Called even for its check alone: it throws if there is no sign, before anything is drawn.
    const std::string sign = Signed(look).sign;
    if (!look.row.Has("square")) return DrawPortrait(canvas, look.box.Fitted(), sign, look.tone);
    canvas.Rectangle(look.box).Fill(Paint::Down(look.box, look.tone));
    DrawSign(canvas, sign, look.box.Scaled(0.68), Title(look.box.h));
}

void roles::Figure(Canvas& canvas, const Look& look) {
    const std::string sign = Signed(look).sign;
    // Words take the bottom fifth. Without them the figure has the whole box, and the last Write
    // does nothing.
    const Box whole = look.says.empty() ? look.box : look.box.Part(0, 0, 1, 0.8), box = whole.Fitted(0.92);
    DrawGlow(canvas, whole, kGold.light.Faint(0.35));
    // A group of signs is a scene of its own, and below 200 pixels the extras would be too small,
    // so the sign stands alone.
    if (IsGroup(sign) || box.w < 200) {
        DrawSign(canvas, sign, whole.Scaled(0.9), Title(box.h));
    } else {
        DrawSign(canvas, "s10+dJ+cQ+hK+sA", box.Part(0.02, 0.02, 0.96, 0.58), {});
        const Box portrait = box.Part(0.2, 0.32, 0.6, 0.6).Fitted();
        // The shadow must come before the portrait, so that it falls on the cards behind it.
        canvas.Oval(portrait.Inset(2)).Shadow(box.w * 0.02);
        DrawPortrait(canvas, portrait, sign, look.tone);
        const std::pair<const char*, Point> kAtItsFoot[] = {{"coin", {0.13, 0.76}},     {"chip100", {0.24, 0.85}},
                                                            {"chip1000", {0.86, 0.76}}, {"chip500", {0.75, 0.86}},
                                                            {"coin", {0.4, 0.91}},      {"coin", {0.58, 0.92}}};
        // The places are centres, as shares of the box, and later things cover earlier ones.
        for (const auto& [thing, share] : kAtItsFoot) {
            const Point at = box.At(share.x, share.y);
            // The string_view makes this compare the text; two const char pointers would compare
            // addresses.
            const double size = box.w * (thing == std::string_view("coin") ? 0.15 : 0.22);
            DrawSign(canvas, thing, Box::Around(at.x, at.y, size, size), {});
        }
    }
    for (const Box spark : {box.Part(0.02, 0.03, 0.12, 0.12), box.Part(0.88, 0.5, 0.1, 0.1), box.Part(0.82, 0.02, 0.07, 0.07)})
        DrawSpark(canvas, spark.Fitted(), kGold.light);
    Write(canvas, look.says, look.box.Part(0.02, 0.8, 0.96, 0.19), Title(look.box.h * 0.15));
}

void roles::Wheel(Canvas& canvas, const Look& look) {
    // A double, so that the divisions below aren't cut to whole numbers.
    const double fields = NumberIn(look.value).value_or(8);
    const auto signs = Split(look.sign, '+');
    const Box box = look.box.Fitted(), face = box.Scaled(0.9);
    const Tone tones[] = {look.tone, kPurple, kBlue, kGreen};
    for (int i = 0; i < fields; ++i) {
        const Canvas::Saved saved(canvas);
        // The tones take turns. If the last field would have the colour of the first one beside
        // it, it takes the third tone: of 9 fields, number 8 has 8 % 4 = 0 and gets tones[2].
        const Tone tone = tones[i + 1 == fields && i % 4 == 0 ? 2 : i % 4];
        // Fields are drawn at the top and turned into place, so a sign's upper side faces outward.
        canvas.Turn(box.At(0.5, 0.5), 360 * i / fields);
        canvas.Wedge(face, -0.5 / fields, 0.5 / fields)
            .Fill(Paint::Outward(face, {{0, tone.Deep().dark}, {1, tone.dark}}))
            .Stroke(kEdge.Middle(), 2);
        if (!look.sign.empty())
            DrawSign(canvas, signs[i % signs.size()], face.Part(0.5, 0.16, 0, 0).Inset(-face.w * std::min(0.09, 0.7 / fields)),
                     Title(box.h));
    }
    DrawGoldRing(canvas, box, box.w * 0.05);
    for (int i = 0; i < 2 * fields; ++i) {
        // There are two lamps for each field. Even ones stand at the middle of a field and odd
        // ones on a border. Angles run clockwise from the top, hence the sine for x and the
        // negative cosine for y.
        const double angle = kTurn * i / (2 * fields), size = box.w * 0.024;
        canvas
            .Oval(Box::Around(box.CentreX() + std::sin(angle) * box.w * 0.473, box.CentreY() - std::cos(angle) * box.w * 0.473, size, size))
            .Fill(kWhite);
    }
    // Covers the point where the wedges meet.
    DrawCoin(canvas, box.Scaled(0.17), kGold, "★");
}

void roles::Dial(Canvas& canvas, const Look& look) {
    const Box box = look.box.Fitted(), face = box.Scaled(0.9);
    canvas.Oval(face).Fill(Paint::Down(face, look.tone));
    // Marks are drawn at the top and turned by 30 degrees per hour; those at 12, 3, 6 and 9 are
    // longer and thicker.
    for (int hour = 0; hour < 12; ++hour) {
        const Canvas::Saved saved(canvas);
        canvas.Turn(box.At(0.5, 0.5), 30 * hour);
        canvas.Line({face.At(0.5, 0.11), face.At(0.5, hour % 3 ? 0.16 : 0.24)}).Stroke(kBlackInk, box.w * (hour % 3 ? 0.035 : 0.06));
    }
    canvas.Oval(face.Scaled(0.16)).Fill(kBlackInk);
    DrawGoldRing(canvas, box, box.w * 0.09);
}
