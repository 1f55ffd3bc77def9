#pragma once
#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <numbers>
#include <span>

#include "Row.h"
#include "paint/Colours.h"

inline constexpr double kTurn = 2 * std::numbers::pi;

struct Point {
    double x, y;
};

/// An area in pixels, counted from the top left of the picture.
struct Box {
    double x, y, w, h;

    static Box Around(double x, double y, double w, double h) { return {x - w / 2, y - h / 2, w, h}; }
    double CentreX() const { return x + w / 2; }
    double CentreY() const { return y + h / 2; }
    double Right() const { return x + w; }
    double Bottom() const { return y + h; }
    double Least() const { return std::min(w, h); }
    Box Inset(double across, double down) const {
        return Around(CentreX(), CentreY(), std::max(0.5, w - 2 * across), std::max(0.5, h - 2 * down));
    }
    Box Inset(double by) const { return Inset(by, by); }
    Box Scaled(double by) const { return Around(CentreX(), CentreY(), w * by, h * by); }
    Box Moved(double across, double down) const { return {x + across, y + down, w, h}; }
    /// A part of this box. The arguments are fractions of its size.
    Box Part(double left, double top, double wide, double high) const { return {x + left * w, y + top * h, wide * w, high * h}; }
    Point At(double across, double down) const { return {x + across * w, y + down * h}; }
    /// The largest box with this ratio of width to height, in the middle of this box.
    Box Fitted(double ratio = 1) const { return Around(CentreX(), CentreY(), std::min(w, h * ratio), std::min(h, w / ratio)); }
};

/// A colour or a gradient.
class Paint {
public:
    using Stops = std::initializer_list<std::pair<double, Colour>>;

    Paint(Colour colour) : Paint(cairo_pattern_create_rgba(colour.r, colour.g, colour.b, colour.a), {}) {}
    static Paint Down(Box box, Stops stops) { return {cairo_pattern_create_linear(0, box.y, 0, box.Bottom()), stops}; }
    static Paint Down(Box box, Tone tone) { return Down(box, {{0, tone.light}, {1, tone.dark}}); }
    static Paint Across(Box box, Stops stops) { return {cairo_pattern_create_linear(box.x, 0, box.Right(), 0), stops}; }
    /// A gradient from the centre of the box to the ellipse that fills it.
    static Paint Outward(Box box, Stops stops);

    cairo_pattern_t* Get() const { return m_pattern.get(); }

private:
    Paint(cairo_pattern_t* pattern, Stops stops);
    std::shared_ptr<cairo_pattern_t> m_pattern;
};

/// A picture to draw on. Call a shape such as `Oval`, and then fill, stroke or clip it as often as you need. The next shape replaces it.
class Canvas {
public:
    explicit Canvas(Size size);
    static Canvas Load(const std::string& png);

    Box Whole() const;
    cairo_t* Get() const { return m_cairo.get(); }

    Canvas& Rectangle(Box box) { return Rounded(box, 0); }
    Canvas& Rounded(Box box, double radius);
    Canvas& Oval(Box box);
    Canvas& Line(std::initializer_list<Point> points);
    Canvas& Polygon(std::initializer_list<Point> points);
    Canvas& Star(Box box, int points, double waist);
    Canvas& Wedge(Box box, double fromTurn, double toTurn);  // angles in turns, clockwise from the top

    Canvas& Fill(const Paint& paint);
    Canvas& Stroke(const Paint& paint, double width);
    Canvas& Clip();
    /// Draws a soft shadow around the shape and a little below it.
    Canvas& Shadow(double reach);

    void Draw(const Canvas& picture, Box box);
    /// Rotates everything that is drawn after this call, clockwise.
    void Turn(Point about, double degrees);

    /// Its destructor undoes all rotations and clips that were made while it existed.
    struct Saved {
        explicit Saved(Canvas& canvas) : cairo(canvas.Get()) { cairo_save(cairo); }
        Saved(const Saved&) = delete;
        ~Saved() { cairo_restore(cairo); }
        cairo_t* cairo;
    };

    /// Makes all colours greyer (0 changes nothing, 1 leaves only grey), and then `gain` times as bright.
    void Recolour(double grey, double gain);
    void Fade(double alpha);
    Box Inked() const;  // the smallest box around everything visible, or the whole picture if nothing is
    std::string Png() const;

private:
    explicit Canvas(cairo_surface_t* surface);
    std::span<std::uint32_t> Pixels() const;

    std::shared_ptr<cairo_t> m_cairo;
};
