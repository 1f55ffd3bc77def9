/*
 * Paints the flat surfaces of a picture: ground, table, panels, bars, slots, lines, bubbles and
 * the like. Each function in roles derives its boxes from look.box, lays fills and strokes from
 * back to front, and leaves words and sign to DrawContent, directly or through DrawOn; Mask alone
 * ends without them. The canvas keeps its current path after a fill, stroke or clip, so many steps
 * work on a shape that an earlier step set, and their order matters. Clips stand in a block with
 * Canvas::Saved, so that what follows the block is drawn unclipped.
 */
#include <random>

#include "roles/Roles.h"

namespace {

/// Leaves room for a shadow.
Box Raised(Box box) { return box.Least() < 40 ? box.Inset(1) : box.Inset(3).Moved(0, -1); }

// Width of a golden edge. It changes at the same limit as Raised: a box whose shorter side is 39
// gets 1.2, one with 40 gets 2.
double EdgeOf(Box box) { return box.Least() < 40 ? 1.2 : 2; }

// The word "black" in the row wins over the tone.
Colour FlatColour(const Look& look) { return look.row.Has("black") ? kBlack : look.tone.light; }

void DrawFelt(Canvas& canvas, const Look& look) {
    // A bright tone of the look's own would give pale felt, so the gradient then starts at its
    // dark end and goes on to a still darker colour.
    const Tone felt = look.ownTone && look.tone.light.Brightness() > 0.5 ? Tone{look.tone.dark, look.tone.dark.Darker(0.55)} : look.tone;
    // Fills the current path, so the caller must set the shape first. The gradient is measured
    // from look.box even where the path is smaller, as with the felt inside the rim of Table.
    canvas.Fill(Paint::Outward(look.box.Scaled(1.12), {{0, felt.light}, {1, felt.dark}}));
}

/// Draws darker areas, in which the program shows something: "wells=left,top,width,height|…".
/// Also draws a white sheet: "sheet=left,top,width,height".
void DrawWells(Canvas& canvas, const Row& row) {
    // The sheet comes before the wells, so that wells can lie on it. It doesn't depend on them: a
    // row with a sheet alone is done after this line.
    if (const std::string sheet = row.Option("sheet"); !sheet.empty()) canvas.Rounded(BoxIn(sheet), 8).Shadow(5).Fill(kWhite);
    const std::string wells = row.Option("wells");
    if (wells.empty()) return;
    for (const std::string& well : Split(wells, '|')) {
        const Box box = BoxIn(well);
        // The radius is a quarter of the shorter side up to 14: a well 40 high gets 10, one 100
        // high gets 14.
        canvas.Rounded(box, std::min(14.0, box.Least() * 0.25))
            .Fill(kBlack.Faint(0.3))
            .Stroke(Paint::Down(box, {{0, kBlack.Faint(0.35)}, {1, kDim.light.Faint(0.28)}}), 1.2);
    }
}

/// Draws the sign and words of a flat surface with this colour.
void DrawOn(Canvas& canvas, const Look& look, Tone ground) {
    // A box of 200 by 100 gets a margin of 14, which makes 18.2 at the sides and 14 above and
    // below, and lettering of size 30, since half the height would be 50.
    const double margin = std::min(look.box.Least() * 0.14, 20.0);
    DrawContent(canvas, look, look.box.Inset(margin * 1.3, margin), WordsOn(ground, std::min(look.box.h * 0.5, 30.0)));
}

/// Draws thin golden lines on the felt, and in the middle an ellipse with the four suits.
void DrawInlay(Canvas& canvas, Box felt, double corner) {
    const Box line = felt.Inset(felt.Least() * 0.045), oval = Box::Around(felt.CentreX(), felt.CentreY(), felt.w * 0.44, felt.h * 0.4);
    const Colour gold = kEdge.light.Faint(0.4);
    canvas.Rounded(line, corner * 0.82).Stroke(gold, 2);
    canvas.Rounded(line.Inset(6), corner * 0.8).Stroke(gold.Faint(0.5), 1);
    canvas.Oval(oval).Fill(kBlack.Faint(0.1)).Stroke(gold, 2);
    canvas.Oval(oval.Inset(8)).Stroke(gold.Faint(0.5), 1);
    // At takes fractions of the oval's box, so the suits sit on the ends of its two axes,
    // clockwise from the top. Their size is fixed at 34, whatever the size of the table.
    const std::pair<char, Point> suits[] = {{'s', oval.At(0.5, 0)}, {'h', oval.At(1, 0.5)}, {'c', oval.At(0.5, 1)}, {'d', oval.At(0, 0.5)}};
    for (const auto& [suit, at] : suits)
        DrawSuit(canvas, Box::Around(at.x, at.y, 34, 34), suit, Tone{kEdge.light, kEdge.light.Toward(kEdge.dark, 0.5)});
}

}

// Lays a gradient over the whole box and scatters 34 soft golden glows on it. The glows need
// another blending mode, which is set on the cairo context by hand and has to be put back before
// the words are drawn.
void roles::Ground(Canvas& canvas, const Look& look) {
    const Box box = look.box;
    // Of a tone of its own only the light end counts; the dark end stays that of kGround.
    const Tone tone = look.ownTone ? Tone{look.Deep().light.Darker(0.2), kGround.dark} : look.tone;
    canvas.Rectangle(box).Fill(Paint::Outward(box.Scaled(1.35).Moved(0, -0.08 * box.h), {{0, tone.light}, {1, tone.dark}}));
    // The fixed seed gives the same glows in each run. The standard fixes the sequence of
    // minstd_rand but not the results of its distributions, so share takes a plain remainder, from
    // 0 to 0.999.
    std::minstd_rand dice(7);
    const auto share = [&dice] { return static_cast<double>(dice() % 1000) / 1000; };
    cairo_set_operator(canvas.Get(), CAIRO_OPERATOR_ADD);  // with normal blending, gold on violet would look brown
    for (int i = 0; i < 34; ++i) {
        // Squaring makes small glows more frequent than large ones: a share of 0.5 gives 0.0575 of
        // the shorter side, while the largest come near 0.17.
        const double size = box.Least() * (0.02 + 0.15 * std::pow(share(), 2));
        // The braces fix the order of the two draws, x before y. A draw that is added, dropped or
        // moved shifts the numbers for what comes after it and changes the picture.
        const Point at{share() * box.w, share() * box.h};
        // The last term strengthens small glows, which would hardly show otherwise: it adds 0.25
        // at size 4 but only 0.02 at size 96.
        DrawGlow(canvas, Box::Around(at.x, at.y, size, size), kGold.Middle().Faint(0.08 + 0.14 * share() + 2 / (size + 4)));
    }
    // Without this the words would be added to the ground's light instead of covering it.
    cairo_set_operator(canvas.Get(), CAIRO_OPERATOR_OVER);
    DrawContent(canvas, look, box.Scaled(0.7), Title(box.h * 0.14));
}

void roles::Table(Canvas& canvas, const Look& look) {
    // The boxes are nested: for 1000 by 600 the wood begins 15 from the border, and the felt 19.2
    // further in.
    const Box box = look.box, outer = box.Inset(box.Least() * 0.025), inner = outer.Inset(box.Least() * 0.032);
    // The inner radius is smaller by just the width of the rim, which keeps the rim equally wide
    // around the corners.
    const double corner = look.Corner(box.Least() * 0.25), innerCorner = corner - box.Least() * 0.032;
    canvas.Rectangle(box).Fill(Paint::Outward(box.Scaled(1.5), {{0.5, kPanel.light}, {1, kGround.dark}}));
    canvas.Rounded(outer, corner).Shadow(10).Fill(Paint::Down(outer, kWood));
    canvas.Rounded(outer.Inset(2), corner - 2).Stroke(Paint::Down(outer, {{0, kWhite.Faint(0.16)}, {1, kWhite.Faint(0.03)}}), 2);
    // Sets the path of the felt, which the clip, the shadow strokes and the golden edge below all
    // use again.
    DrawFelt(canvas.Rounded(inner, innerCorner), look);
    {
        const Canvas::Saved saved(canvas);
        canvas.Clip();
        // The clip hides the outer half of each stroke. The inner halves reach 14, 9 and 4.5 into
        // the felt and overlap, so the shadow deepens towards the rim.
        for (const double width : {28, 18, 9}) canvas.Stroke(kBlack.Faint(0.06), width);
    }
    // The clip has ended but the path is still the felt's, so this edge shows in its full width
    // and covers the seam between wood and shadow.
    canvas.Stroke(kEdge.Middle(), 2);
    if (look.row.Has("inlaid")) DrawInlay(canvas, inner, innerCorner);
    DrawContent(canvas, look, inner.Scaled(0.5), {.size = box.h * 0.12, .tone = Flat(kBlack.Faint(0.18)), .serif = true});
}

// The words are chosen to suit kFelt, even where the look brings a tone of its own.
void roles::Felt(Canvas& canvas, const Look& look) {
    DrawFelt(canvas.Rounded(look.box, look.Corner(0)), look);
    DrawOn(canvas, look, kFelt);
}

// Draws a raised panel with an optional head and foot, whose heights come from the row. The edge
// is stroked after head, foot and wells so that it stays on top of them.
void roles::Panel(Canvas& canvas, const Look& look) {
    const Box box = Raised(look.box);
    const double corner = look.Corner(std::min(18.0, box.Least() * 0.25));
    canvas.Rounded(box, corner).Shadow(3).Fill(Paint::Down(box, look.Deep()));
    const Box head{box.x, box.y, box.w, look.row.Number("head", 0)};
    const double foot = look.row.Number("foot", 0);
    if (head.h > 0 || foot > 0) {
        const Canvas::Saved saved(canvas);
        // Head and foot are plain rectangles; the clip gives them the panel's round corners.
        canvas.Clip();
        canvas.Rectangle(head).Fill(Paint::Down(head, look.ownTone ? Tone{look.Deep().dark, look.Deep().dark.Darker(0.4)} : kPlate));
        const Box low{box.x, box.Bottom() - foot, box.w, foot};
        canvas.Rectangle(low).Fill(Paint::Down(low, {kGold.light.Lighter(0.25), kGold.Middle()}));
        // With only one of the two, the other's line falls outside the panel, at box.y - 2 without
        // a head or at the bottom without a foot, and the clip drops it.
        for (const double y : {head.Bottom() - 2, low.y}) canvas.Rectangle({box.x, y, box.w, 2}).Fill(kEdge.Middle());
    }
    DrawWells(canvas, look.row);
    // Moved in by half its width, the normal edge ends at the panel's outline. A chosen panel
    // doubles the width but not the inset, so an edge of 2 becomes 4 and reaches 1 outside, into
    // the room left by Raised.
    canvas.Rounded(box.Inset(EdgeOf(box) / 2), corner - 1).Stroke(Paint::Down(box, kEdge), EdgeOf(box) * (look.Chosen() ? 2 : 1));
    const double margin = std::min(box.Least() * 0.12, 18.0);
    // With a head the words belong to it alone and follow its height: a head of 50 gives size 28.
    if (head.h > 0) return DrawContent(canvas, look, head.Inset(margin * 1.3, head.h * 0.12), Title(head.h * 0.56));
    DrawContent(canvas, look, box.Inset(margin * 1.3, margin), Title(std::min(box.h * 0.5, 38.0)));
}

void roles::Bar(Canvas& canvas, const Look& look) {
    const Box box = look.box;
    // Without the option the line runs along the bottom. A word other than "bottom", "top" or
    // "both" gives no line.
    const std::string edge = look.row.Option("edge", "bottom");
    canvas.Rectangle(box).Fill(Paint::Down(box, look.Deep()));
    if (edge == "bottom" || edge == "both") canvas.Rectangle({0, box.h - 2, box.w, 2}).Fill(kEdge.Middle());
    if (edge == "top" || edge == "both") canvas.Rectangle({0, 0, box.w, 2}).Fill(kEdge.Middle());
    DrawContent(canvas, look, box.Inset(box.Least() * 0.16), Title(std::min(box.h * 0.5, 40.0)));
}

void roles::Inset(Canvas& canvas, const Look& look) {
    const Box box = look.box;
    // Low, wide boxes get half-round ends: 120 by 40 has a radius of 20. Others take a quarter of
    // the shorter side, up to 12.
    const double corner = look.Corner(box.h <= 48 && box.w > 2 * box.h ? box.h / 2 : std::min(12.0, box.Least() * 0.25));
    canvas.Rounded(box, corner).Fill(look.ownTone ? look.Deep().dark.Faint(0.75) : look.tone.light);
    // The inset is half the width of the stroke that follows, 2 or 1, so the edge stays within the
    // box.
    canvas.Rounded(box.Inset(look.Chosen() ? 1 : 0.5), corner);
    look.Chosen() ? canvas.Stroke(Paint::Down(box, kEdge), 2)
                  : canvas.Stroke(Paint::Down(box, {{0, kDim.light.Faint(0.1)}, {1, kDim.light.Faint(0.26)}}), 1);
    // A sign without words may fill nearly the whole box, so it skips the wider margins of DrawOn.
    if (!look.sign.empty() && look.says.empty()) return DrawContent(canvas, look, box.Inset(box.Least() * 0.08), WordsOn(kBar, box.h));
    DrawOn(canvas, look, kBar);
}

void roles::Plate(Canvas& canvas, const Look& look) {
    const Box box = look.box.Inset(1);
    const Tone deep = look.Deep(), tone = look.ownTone ? Tone{deep.light, deep.Middle()} : deep;
    canvas.Rounded(box, look.Corner(std::min(12.0, box.Least() * 0.25))).Fill(Paint::Down(box, tone));
    // The path is still the plate, so the faint gold veils its fill before the edge goes on top.
    look.Chosen() ? canvas.Fill(kGold.light.Faint(0.1)).Stroke(Paint::Down(box, kEdge), 2)
                  : canvas.Stroke(Paint::Down(box, {{0, kWhite.Faint(0.22)}, {1, kWhite.Faint(0.05)}}), 1);
    DrawOn(canvas, look, tone);
}

void roles::Paper(Canvas& canvas, const Look& look) {
    const Box box = look.box.Inset(1);
    // The words are always chosen for kIvory, so a tone of its own is lightened strongly to remain
    // a fitting ground for them.
    const Tone tone = look.ownTone ? Tone{look.tone.light.Lighter(0.8), look.tone.light.Lighter(0.55)} : look.tone;
    canvas.Rounded(box, look.Corner(std::min(12.0, box.Least() * 0.22))).Fill(Paint::Down(box, tone)).Stroke(kEdge.Middle(), 1.5);
    DrawOn(canvas, look, kIvory);
}

void roles::Cell(Canvas& canvas, const Look& look) {
    // A "square" cell takes up the whole box and gives up the room that Raised leaves for the
    // shadow.
    const Box box = look.row.Has("square") ? look.box : Raised(look.box);
    const double corner = look.Corner(std::min(20.0, box.Least() * 0.14));
    // Square boxes count as upright too: 100 by 100 does, 160 by 100 doesn't.
    const bool upright = box.w < box.h * 1.5;
    canvas.Rounded(box, corner).Shadow(3).Fill(Paint::Down(box, look.tone.Deep()));
    {
        const Canvas::Saved saved(canvas);
        // The glow's box is larger than the part it lights and would spill over the cell's border.
        canvas.Clip();
        DrawGlow(canvas, upright ? box.Part(0, 0.05, 1, 0.7).Fitted().Scaled(1.25) : box.Scaled(1.1),
                 look.tone.light.Lighter(0.4).Faint(0.45));
    }
    canvas.Rounded(box.Inset(1), corner - 1).Stroke(Paint::Down(box, kEdge), look.Chosen() ? 4 : 2);
    // The lettering follows the shape: an upright cell of 100 by 140 gets size 20, a wide one of
    // 400 by 100 gets 34, and one of 400 by 200 gets 44.
    DrawContent(canvas, look, box.Inset(box.w * 0.07, box.h * 0.09),
                Title(upright ? box.Least() * 0.2 : box.h * (box.h > 160 ? 0.22 : 0.34)));
}

void roles::Frame(Canvas& canvas, const Look& look) {
    const double width = std::clamp(look.box.Least() * 0.04, 2.0, 6.0);
    // The dark stroke is 2 wider than the coloured one, so half of it is width / 2 + 1. This inset
    // therefore makes it end exactly at the box.
    const Box box = look.box.Inset(width / 2 + 1);
    canvas.Rounded(box, look.Corner(std::min(16.0, box.Least() * 0.12)))
        .Stroke(kBlack.Faint(0.35), width + 2)
        .Stroke(Paint::Down(box, look.tone), width);
    DrawOn(canvas, look, kPanel);
}

// The darker stroke beneath shows 1 on either side of the gold, and its outer border touches the
// box.
void DrawGoldRing(Canvas& canvas, Box box, double width, Tone tone) {
    canvas.Oval(box.Inset(width / 2 + 1)).Stroke(kBlack.Faint(0.3), width + 2).Stroke(Paint::Down(box, tone), width);
}

void roles::Ring(Canvas& canvas, const Look& look) {
    DrawGoldRing(canvas, look.box, std::max(2.0, look.box.Least() * 0.05), look.tone);
    DrawContent(canvas, look, look.box.Scaled(0.62), Title(look.box.h * 0.45));
}

void roles::Line(Canvas& canvas, const Look& look) {
    const Box box = look.box;
    const Colour colour = look.tone.light.Faint(0.75);
    const Paint::Stops stops = {{0, colour.Faint(0)}, {0.2, colour}, {0.8, colour}, {1, colour.Faint(0)}};
    // A box thinner than 2 limits the line to its own thickness.
    const double thick = std::min(2.0, box.Least());
    // Rounding down puts the line on whole pixels, which keeps it sharp. An upright line ends here
    // and takes no words.
    if (box.h > box.w) return void(canvas.Rectangle({std::floor((box.w - thick) / 2), 0, thick, box.h}).Fill(Paint::Down(box, stops)));
    const Lettering lettering{.size = std::min(box.h * 0.9, 26.0), .tone = Flat(kDim.light)};
    // The gap is as wide as the words plus the box's height. With a box of 300 by 20 and words 100
    // wide, each side is 90 long. Without words the halves meet, and words that are too long leave
    // no line.
    const double side = look.says.empty() ? box.w / 2 : std::max(0.0, (box.w - WidthOf(look.says, lettering) - box.h) / 2);
    // Both pieces share a gradient across the whole box, so they fade at its outer ends and not
    // towards the words.
    for (const double x : {0.0, box.w - side})
        canvas.Rectangle({x, std::floor((box.h - thick) / 2), side, thick}).Fill(Paint::Across(box, stops));
    DrawContent(canvas, look, box, lettering);
}

void roles::Fill(Canvas& canvas, const Look& look) {
    const Colour colour = FlatColour(look);
    // "shade" has an effect only together with a tone of its own.
    canvas.Rounded(look.box, look.Corner(0)).Fill(look.ownTone && look.row.Has("shade") ? colour.Faint(0.6) : colour);
    DrawOn(canvas, look, look.tone);
}

void roles::Mask(Canvas& canvas, const Look& look) {
    (look.row.Has("round") ? canvas.Oval(look.box) : canvas.Rounded(look.box, look.Corner(look.box.Least() * 0.12))).Fill(FlatColour(look));
}

void roles::Bubble(Canvas& canvas, const Look& look) {
    const std::string side = look.row.Option("tail", "down");
    const double tail = side == "none" ? 0 : std::min(14.0, look.box.Least() * 0.18);
    // The tail's direction as a step of one to the side or down; at most one of the two isn't 0.
    const double across = side == "left" ? -1 : side == "right" ? 1 : 0, down = side == "up" ? -1 : side == "down" ? 1 : 0;
    // Makes room for the tail on its side and keeps 2 free for the edge. With 200 by 100 and a
    // tail down, the tail is 14 long, the body runs from 2 to 84, and the tip ends at 98.
    const Box body =
        look.box.Inset(2 + std::abs(across) * tail / 2, 2 + std::abs(down) * tail / 2).Moved(-across * tail / 2, -down * tail / 2);
    const Point root = body.At(0.5 + across / 2, 0.5 + down / 2);
    const Tone tone = look.ownTone && look.tone.light.Brightness() < 0.8 ? look.Deep() : look.tone;
    // First both edges, then both fills. The fills cover the inner halves of the strokes and the
    // line between body and tail, so the two look like one outline.
    for (const bool edge : {true, false}) {
        const auto paint = [&] { edge ? canvas.Stroke(kEdge.Middle(), 3) : canvas.Fill(Paint::Down(look.box, tone)); };
        canvas.Rounded(body, look.Corner(std::min(16.0, body.Least() * 0.3)));
        paint();
        // The base lies 1 inside the body, so that no gap opens between them. With "none" the
        // three corners coincide in the middle of the body, whose fill hides what the stroke
        // leaves there.
        canvas.Polygon({{root.x - down * tail - across, root.y - across * tail - down},
                        {root.x + across * tail, root.y + down * tail},
                        {root.x + down * tail - across, root.y + across * tail - down}});
        paint();
    }
    DrawContent(canvas, look, body.Inset(body.Least() * 0.16), WordsOn(tone, std::min(body.h * 0.55, 34.0)));
}
