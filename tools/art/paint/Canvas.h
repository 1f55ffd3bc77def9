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

/// In pixels from the top left.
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
    /// In shares of this one.
    Box Part(double left, double top, double wide, double high) const { return {x + left * w, y + top * h, wide * w, high * h}; }
    Point At(double across, double down) const { return {x + across * w, y + down * h}; }
    /// The largest box of that width to height in its middle.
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
    /// From the middle to the oval that fills the box.
    static Paint Outward(Box box, Stops stops);

    cairo_pattern_t* Get() const { return m_pattern.get(); }

private:
    Paint(cairo_pattern_t* pattern, Stops stops);
    std::shared_ptr<cairo_pattern_t> m_pattern;
};

/// A picture in the making: name a shape, then fill, stroke or clip it, as often as needed. The next shape forgets it.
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
    Canvas& Wedge(Box box, double fromTurn, double toTurn);  // clockwise from the top

    Canvas& Fill(const Paint& paint);
    Canvas& Stroke(const Paint& paint, double width);
    Canvas& Clip();
    /// Soft, around and a little below the shape.
    Canvas& Shadow(double reach);

    void Draw(const Canvas& picture, Box box);
    /// Turns what is drawn next, clockwise.
    void Turn(Point about, double degrees);

    /// Undoes turns and clips when it ends.
    struct Saved {
        explicit Saved(Canvas& canvas) : cairo(canvas.Get()) { cairo_save(cairo); }
        Saved(const Saved&) = delete;
        ~Saved() { cairo_restore(cairo); }
        cairo_t* cairo;
    };

    /// Each colour becomes `grey` parts its own brightness, then `gain` times as bright.
    void Recolour(double grey, double gain);
    void Fade(double alpha);
    Box Inked() const;  // around all that isn't clear
    std::string Png() const;

private:
    explicit Canvas(cairo_surface_t* surface);
    std::span<std::uint32_t> Pixels() const;

    std::shared_ptr<cairo_t> m_cairo;
};
