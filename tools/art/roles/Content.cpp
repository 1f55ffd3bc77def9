/*
 * Chooses colours for words and arranges a sign, the words and a note within a box. DrawContent
 * first lets the row's options override the caller's lettering and box. It then picks one of four
 * arrangements: words alone, a sign alone, a sign above the words, or a sign to their left.
 * DrawWords splits the space for words between the main text and the smaller note.
 */
#include <stdexcept>

#include "roles/Roles.h"

Lettering WordsOn(Tone ground, double size) {
    // A ground that is mostly transparent counts as dark, whatever its colour, and gets white
    // words with a shadow.
    const bool light = ground.Middle().Brightness() > 0.66 && ground.light.a > 0.5;
    return {.size = size, .tone = Flat(light ? kDarkWords : kWhite), .shadow = !light};
}

Tone TitleTone(Tone tone) {
    // Bright tones with little blue at their dark end, as yellows have, get the standard title
    // colours.
    if (tone.light.Brightness() > 0.8 && tone.dark.b < 0.3) return kTitle;
    return {tone.light.Lighter(0.65), tone.light.Toward(tone.dark, 0.3)};
}

namespace {

void DrawWords(Canvas& canvas, const Look& look, Box box, const Lettering& lettering) {
    if (look.note.empty()) return Write(canvas, look.says, box, lettering);
    const double size = std::min(lettering.size, box.h * 0.55);
    // Keeps the two texts together in the middle of a high box. With a box 100 high and letters of
    // 40, they share 84: about 50 for the words and 29 for the note.
    const Box both = Box::Around(box.CentreX(), box.CentreY(), box.w, std::min(box.h, size * 2.1));
    Write(canvas, look.says, both.Part(0, 0, 1, 0.6), lettering);
    const bool dark = lettering.tone.light.Brightness() < 0.4;
    Write(canvas, look.note, look.says.empty() ? box : both.Part(0, 0.66, 1, 0.34),
          {.size = std::max(14.0, size * 0.56),
           .tone = dark ? lettering.tone : Flat(kWhite.Faint(0.88)),
           .shadow = !dark,
           .align = lettering.align});
}

}

void DrawContent(Canvas& canvas, const Look& look, Box box, Lettering lettering) {
    const Row& row = look.row;
    lettering.size = row.Number("letters", lettering.size);
    if (const std::string ink = row.Option("ink"); !ink.empty()) {
        const auto tone = ToneNamed(ink);
        if (!tone) throw std::runtime_error("\"" + ink + "\" is no colour");
        lettering.tone = lettering.rim ? TitleTone(*tone) : Flat(ink == "black" ? kBlackInk : tone->light);
    }
    const bool hasWords = !look.says.empty() || !look.note.empty();
    if (row.Has("high") || row.Has("low")) {
        // Without a sign the strip follows the letters: a box 200 high with letters of 40 gives
        // min(110, 60) = 60. If a row has both words, "high" wins.
        const double high = look.sign.empty() ? std::min(box.h * 0.55, lettering.size * (look.note.empty() ? 1.5 : 2.2)) : box.h * 0.62;
        box = {box.x, row.Has("high") ? box.y : box.Bottom() - high, box.w, high};
    }
    if (row.Has("left") || row.Has("right")) lettering.align = row.Has("left") ? 0 : 1;
    if (look.sign.empty()) return DrawWords(canvas, look, box, lettering);

    const double ratio = RatioOf(look.sign);
    if (!hasWords) {
        const double wide = std::min(box.w, box.h * ratio);
        return DrawSign(canvas, look.sign, {box.x + (box.w - wide) * lettering.align, box.y, wide, box.h}, lettering);
    }
    if (box.w < box.h * 1.9) {  // the sign is above the words
        const double high = std::min(box.h * (look.note.empty() ? 0.3 : 0.42), lettering.size * (look.note.empty() ? 1.35 : 2.2));
        // What is left over is shared out: 42% above the sign, 22% below the words and the rest
        // between them.
        const double signHigh = std::min(box.h - high * 1.1, box.w / ratio), spare = box.h - high - signHigh;
        DrawSign(canvas, look.sign, {box.x, box.y + spare * 0.42, box.w, signHigh}, lettering);
        return DrawWords(canvas, look, {box.x, box.Bottom() - high - spare * 0.22, box.w, high}, lettering);
    }
    // This comes before the sign's width and the gap, since both are derived from the size of the
    // letters.
    lettering.size = std::min(lettering.size, box.h * 0.9);
    const double signWide = std::min({box.h * ratio, box.w * 0.42,
                                      lettering.size *
                                          (IsGroup(look.sign) ? 6
                                           : box.h > 100      ? 3
                                                              : 1.5) *
                                          ratio});
    // The note counts with 0.58 because DrawWords writes it at 0.56 of the size; the little extra
    // keeps it from being squeezed.
    const double gap = lettering.size * 0.3, own = std::max(WidthOf(look.says, lettering) * 1.05, WidthOf(look.note, lettering) * 0.58);
    // The sign, the gap and the words are aligned as one group.
    const double wide = std::min(own + 4, box.w - signWide - gap), left = box.x + (box.w - signWide - gap - wide) * lettering.align;
    DrawSign(canvas, look.sign, {left, box.y, signWide, box.h}, lettering);
    DrawWords(canvas, look, {left + signWide + gap, box.y, wide, box.h}, lettering);
}
