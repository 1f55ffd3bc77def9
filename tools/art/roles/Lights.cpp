/*
 * Draws light effects from gradients that fade out towards the edge of their box. DrawGlow is the
 * soft base for most of them, and sparks, rays and beams put a brighter or sharper shape on or
 * under it. Light, Rays and Halo also draw the row's content on top.
 */
#include "roles/Roles.h"

void DrawGlow(Canvas& canvas, Box box, Colour colour) {
    // The last stop has no opacity, so the edges of the rectangle don't show.
    canvas.Rectangle(box).Fill(Paint::Outward(
        box, {{0, colour}, {0.3, colour.Faint(0.72)}, {0.65, colour.Faint(0.24)}, {0.85, colour.Faint(0.06)}, {1, colour.Faint(0)}}));
}

void DrawSpark(Canvas& canvas, Box box, Colour colour) {
    DrawGlow(canvas, box.Scaled(0.8), colour.Faint(0.7));
    canvas.Star(box, 4, 0.18).Fill(Paint::Outward(box, {{0.1, kWhite}, {0.5, colour.Lighter(0.4)}, {1, colour.Faint(0.3)}}));
}

void roles::Light(Canvas& canvas, const Look& look) {
    DrawGlow(canvas, look.box, look.tone.light.Faint(0.9));
    DrawContent(canvas, look, look.box.Scaled(0.62), Title(look.box.h * 0.4));
}

void roles::Rays(Canvas& canvas, const Look& look) {
    constexpr int kRays = 16;
    const Colour colour = look.tone.light;
    const Paint paint = Paint::Outward(look.box, {{0, colour.Faint(0.6)}, {0.5, colour.Faint(0.3)}, {1, colour.Faint(0)}});
    // A ray covers 0.44 of its sixteenth of the circle, and the first is centred on angle 0.
    for (int i = 0; i < kRays; ++i) canvas.Wedge(look.box, (i - 0.22) / kRays, (i + 0.22) / kRays).Fill(paint);
    DrawGlow(canvas, look.box.Scaled(0.7), colour.Faint(0.7));
    DrawContent(canvas, look, look.box.Scaled(0.6), Title(look.box.h * 0.3));
}

void roles::Beam(Canvas& canvas, const Look& look) {
    const Box box = look.box;
    DrawGlow(canvas, box, look.tone.light.Faint(0.7));
    // The second glow is squeezed to 32% of the shorter side, which makes a bright streak along
    // the beam.
    DrawGlow(canvas, box.w > box.h ? box.Inset(0, box.h * 0.34) : box.Inset(box.w * 0.34, 0), look.tone.light.Lighter(0.6).Faint(0.8));
}

void roles::Spark(Canvas& canvas, const Look& look) { DrawSpark(canvas, look.box, look.tone.light); }

void roles::Halo(Canvas& canvas, const Look& look) {
    const double reach = std::clamp(look.box.Least() * 0.07, 3.0, 12.0);
    const Box box = look.box.Inset(reach);
    canvas.Rounded(box, look.Corner(std::min(14.0, box.Least() * 0.2)));
    // Six faint strokes of the same path overlap, most of them near the outline. There they add up
    // to an opacity of about 0.6, as 1 - 0.86^6, and at the outer edge just one is left.
    for (int i = 6; i > 0; --i) canvas.Stroke(look.tone.light.Faint(0.14), 2 * reach * i / 6);
    canvas.Stroke(look.tone.light.Lighter(0.4), std::max(1.5, reach * 0.3));
    DrawContent(canvas, look, box.Scaled(0.7), Title(box.h * 0.45));
}
