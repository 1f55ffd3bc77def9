/*
 * Draws the controls that a player presses, switches or reads: buttons, tabs, tick boxes,
 * switches, bars, knobs, levers and arrows. The functions take a Look, draw their shape into its
 * box and, where they have words or a sign, leave these to DrawContent or Write. DrawGlossy and
 * DrawBall give several of them the same shiny surface. How a chosen control differs is decided
 * here, whereas the look of a pressed or disabled one is added to the finished picture by Paint in
 * Look.cpp.
 */
#include <map>
#include <stdexcept>

#include "roles/Roles.h"

namespace {

void DrawGlossy(Canvas& canvas, Box box, double corner, Tone tone) {
    canvas.Rounded(box, corner).Fill(Paint::Down(box, tone));
    const Canvas::Saved saved(canvas);
    // Clipped to its own shape, the line of 2 pixels shows only its inner half, so it doesn't
    // widen the shape.
    canvas.Clip().Stroke(Paint::Down(box, {{0, kWhite.Faint(0.3)}, {0.5, kWhite.Faint(0)}, {1, kBlack.Faint(0.2)}}), 2);
    const double margin = std::min(3.0, box.Least() * 0.06);
    const Box gloss{box.x + 1.5 * margin, box.y + margin, std::max(1.0, box.w - 3 * margin), std::min(box.h * 0.46, 44.0)};
    // This clip keeps the gloss inside the rounded corners, with a margin to the edge. The gloss
    // covers the upper 46%, but no more than 44 pixels.
    canvas.Rounded(box.Inset(margin), corner - margin).Clip();
    canvas.Rounded(gloss, std::min(corner, gloss.h / 2)).Fill(Paint::Down(gloss, {{0, kWhite.Faint(0.42)}, {1, kWhite.Faint(0.04)}}));
}

void DrawTick(Canvas& canvas, Box box, Tone tone) {
    DrawSign(canvas, "tick", box, {.tone = {tone.light.Lighter(0.3), tone.Middle()}, .rim = true});
}

void DrawBall(Canvas& canvas, Box box, Tone tone) {
    canvas.Rounded(box, box.Least()).Shadow(2);
    DrawGlossy(canvas, box, box.Least() / 2, tone);
}

}

void roles::Button(Canvas& canvas, const Look& look) {
    const double margin = look.box.Least() < 40 ? 1.5 : 3;
    // The box moves up a little, which leaves more of the margin below it for the shadow.
    const Box box = look.box.Inset(margin).Moved(0, -margin / 3);
    // A button of 200 x 60 has a box of 194 x 54 and is a pill with a corner of 27. One that is
    // nearly square and less than 130 high is a disc.
    const bool disc = std::abs(box.w - box.h) < box.h * 0.15 && box.h < 130, pill = box.h <= 100 && box.w > box.h * 1.35;
    const double corner = look.Corner(disc || pill ? box.Least() / 2 : std::min(24.0, box.Least() * 0.24));
    // Chosen from the tone before it is darkened below, so that the words stay white. The letters
    // are 46% of the height, but low buttons get up to 62%: a box 30 high gets 18.6 and not 13.8.
    const Lettering lettering = WordsOn(look.tone, std::clamp(box.h * 0.46, std::min(20.0, box.h * 0.62), 40.0));
    Tone tone = look.tone;
    if (lettering.tone.light.Brightness() > 0.9 && tone.Middle().Brightness() > 0.5)  // white words need a darker background
        tone = {tone.light.Toward(tone.dark, 0.4), tone.dark.Darker(0.2)};
    canvas.Rounded(box, corner).Shadow(margin);
    DrawGlossy(canvas, box, corner, tone);
    if (look.Chosen()) canvas.Rounded(box, corner).Stroke(kTitle.light, 2.5);
    // A square within a circle has sides of at most 0.71 of its diameter, so 0.68 keeps the
    // content inside a disc.
    const Box inside = disc ? box.Scaled(0.68) : box.Inset(std::min(box.h * 0.24, box.w * 0.1), box.h * 0.14);
    DrawContent(canvas, look, inside, lettering);
}

void roles::Tab(Canvas& canvas, const Look& look) {
    const Box box = look.box.Inset(2);
    const double corner = look.Corner(std::min(14.0, box.Least() * 0.25));
    Lettering lettering = WordsOn(look.tone, std::min(box.h * 0.48, 32.0));
    if (look.Chosen()) {
        DrawGlossy(canvas, box, corner, look.tone);
    } else {
        canvas.Rounded(box, corner).Fill(Paint::Down(box, kPlate)).Stroke(kDim.light.Faint(0.35), 1.2);
        // Replaces the tone that WordsOn chose, since that one suits look.tone and not the plate
        // drawn here.
        lettering.tone = Flat(kDim.light.Lighter(0.3));
    }
    DrawContent(canvas, look, box.Inset(box.Least() * 0.14), lettering);
}

void roles::TickBox(Canvas& canvas, const Look& look) {
    // With words, the tick box is a square at the left end, and the words start where that square
    // ends. A picture of 200 x 40 has a box of about 30 and leaves 160 for the words.
    const Box whole = look.box, box = (look.says.empty() ? whole.Fitted() : Box{0, 0, whole.h, whole.h}).Scaled(0.76);
    canvas.Rounded(box, look.Corner(box.w * 0.2)).Fill(kBlack.Faint(0.5)).Stroke(Paint::Down(box, kEdge), 2);
    if (look.Chosen()) DrawTick(canvas, box, look.tone);
    Write(canvas, look.says, {whole.h, 0, whole.w - whole.h, whole.h}, {.size = whole.h * 0.55, .shadow = true, .align = 0});
}

void roles::Tick(Canvas& canvas, const Look& look) { DrawTick(canvas, look.box, look.tone); }

void roles::Switch(Canvas& canvas, const Look& look) {
    const Box box = look.box.Inset(2);
    // The role table gives the switch Touch::None, so its state comes from a word in the row and
    // not from the ending of a name.
    const bool on = look.Chosen();
    canvas.Rounded(box, box.h)
        .Fill(Paint::Down(box, on ? Tone{look.tone.dark, look.tone.Middle()} : Tone{kBar.dark, kPlate.dark}))
        .Stroke(kDim.light.Faint(0.4), 1.2);
    DrawBall(canvas, Box{on ? box.Right() - box.h : box.x, box.y, box.h, box.h}.Inset(3), on ? kIvory : kDim);
    // The words may reach a little under the ball before they are scaled. In a box of 100 x 40
    // that is on, the rest is 68 wide, and the words end near 58, short of the ball at 60.
    const Box rest{on ? box.x : box.x + box.h * 0.8, box.y, std::max(1.0, box.w - box.h * 0.8), box.h};
    Write(canvas, look.says.empty() ? on ? "開" : "關" : look.says, rest.Scaled(0.7),
          {.size = box.h * 0.5, .tone = Flat(on ? kWhite : kDim.light)});
}

void roles::Progress(Canvas& canvas, const Look& look) {
    DrawGlossy(canvas, look.box, look.Corner(look.box.Least() / 2), look.tone);
    DrawContent(canvas, look, look.box.Scaled(0.8), WordsOn(look.tone, look.box.h * 0.6));
}

void roles::Knob(Canvas& canvas, const Look& look) {
    DrawBall(canvas, look.box.Inset(look.box.Least() * 0.07), look.tone);
    DrawContent(canvas, look, look.box.Scaled(0.6), WordsOn(look.tone, look.box.h * 0.45));
}

void roles::Lever(Canvas& canvas, const Look& look) {
    // The value runs from 0, with the ball at the top, to 9, with the ball at 0.83 of the height.
    // No number means 0. The ball grows on its way down, as if it came nearer.
    const double pulled = NumberIn(look.value).value_or(0) / 9;
    const Point pivot = look.box.At(0.5, 0.6), end = look.box.At(0.5, 0.15 + 0.68 * pulled);
    const Box base = look.box.Part(0.25, 0.45, 0.5, 0.3);
    const double ball = look.box.w * (0.48 + 0.08 * pulled);
    canvas.Rounded(base, base.w * 0.3).Fill(Paint::Down(base, kGold));
    canvas.Line({pivot, end}).Stroke(kSilver.Middle(), look.box.w * 0.12);
    DrawBall(canvas, Box::Around(end.x, end.y, ball, ball), look.tone);
}

void roles::Arrow(Canvas& canvas, const Look& look) {
    static const std::map<std::string, double> kDegrees = {{"", 0}, {"right", 0}, {"down", 90}, {"left", 180}, {"up", 270}};
    const auto degrees = kDegrees.find(look.value);
    if (degrees == kDegrees.end()) throw std::runtime_error("an arrow points left, right, up or down");
    const bool upright = look.value == "up" || look.value == "down";
    const double edge = std::max(1.5, look.box.Least() * 0.06);
    // An upright arrow is drawn lying down in a box with its sides swapped, and fills the picture
    // once it is turned by 90 degrees.
    const Box whole = look.box.Inset(edge * 1.6), box = upright ? Box::Around(whole.CentreX(), whole.CentreY(), whole.h, whole.w) : whole;
    {
        const Canvas::Saved saved(canvas);
        canvas.Turn(box.At(0.5, 0.5), degrees->second);
        // The head is 0.7 of the height long, up to 55% of the length. In a box of 200 x 100 it is
        // 70 long, so the neck ends at 0.65.
        const double neck = 1 - std::min(0.55, 0.7 * box.h / box.w);
        if (box.w < box.h * 0.9)
            canvas.Polygon({box.At(0, 0), box.At(1, 0.5), box.At(0, 1)});
        else
            canvas.Polygon({box.At(0, 0.29), box.At(neck, 0.29), box.At(neck, 0), box.At(1, 0.5), box.At(neck, 1), box.At(neck, 0.71),
                            box.At(0, 0.71)});
    }
    // Made after the turn has ended and from the unturned box, so that the colours run down the
    // picture whichever way the arrow points.
    const Paint paint = Paint::Down(whole, look.tone);
    // The wider dark stroke goes first, and 0.7 of `edge` stays visible around the lighter one.
    canvas.Stroke(look.tone.dark.Darker(0.65), edge * 2.4).Stroke(paint, edge).Fill(paint);
    DrawContent(canvas, look, whole.Scaled(0.5), WordsOn(look.tone, whole.Least() * 0.34));
}
