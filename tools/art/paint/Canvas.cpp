/*
 * Draws with Cairo on pictures in memory and writes them as PNG. A shape method replaces the
 * context's current path; fill, stroke, clip and shadow leave that path in place, which is why
 * calls can be chained. Recolour, Inked and Png bypass Cairo and work on the raw pixels, whose
 * colours are already multiplied by their alpha. Clips and rotations last until the Saved object
 * around them ends.
 */
#include "paint/Canvas.h"

#include <zlib.h>

#include <stdexcept>

// Takes ownership of the pattern. Copies of a Paint share it.
Paint::Paint(cairo_pattern_t* pattern, Stops stops) : m_pattern(pattern, cairo_pattern_destroy) {
    for (const auto& [at, c] : stops) cairo_pattern_add_color_stop_rgba(pattern, at, c.r, c.g, c.b, c.a);
}

Paint Paint::Outward(Box box, Stops stops) {
    constexpr double kRadius = 100;
    Paint paint(cairo_pattern_create_radial(0, 0, 0, 0, 0, kRadius), stops);
    cairo_matrix_t matrix;
    // The matrix leads from the picture to the pattern, and the translation is applied first. In a
    // box 50 wide the scale is 4, so the edge, 25 from the centre, lands on the radius of 100.
    // Width and height must not be 0.
    cairo_matrix_init_scale(&matrix, 2 * kRadius / box.w, 2 * kRadius / box.h);
    cairo_matrix_translate(&matrix, -box.CentreX(), -box.CentreY());
    cairo_pattern_set_matrix(paint.Get(), &matrix);
    return paint;
}

Canvas::Canvas(cairo_surface_t* surface) : m_cairo(cairo_create(surface), cairo_destroy) {
    // The context holds its own reference to the surface, so this one is given up and the surface
    // lives as long as the context.
    cairo_surface_destroy(surface);
    cairo_set_line_join(Get(), CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(Get(), CAIRO_LINE_CAP_ROUND);
}

Canvas::Canvas(Size size) : Canvas(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, size.width, size.height)) {}

Canvas Canvas::Load(const std::string& png) {
    Canvas canvas(cairo_image_surface_create_from_png(png.c_str()));
    // Cairo returns a surface in an error state when loading fails, never a null pointer, and the
    // context takes over that state.
    if (cairo_status(canvas.Get())) throw std::runtime_error(png + ": is no PNG picture");
    return canvas;
}

Box Canvas::Whole() const {
    cairo_surface_t* surface = cairo_get_target(Get());
    return {0, 0, 1.0 * cairo_image_surface_get_width(surface), 1.0 * cairo_image_surface_get_height(surface)};
}

Canvas& Canvas::Rounded(Box box, double radius) {
    cairo_new_path(Get());
    // A radius above half the shorter side would make the corners overlap. At 0 the arcs shrink to
    // points, which gives a plain rectangle.
    radius = std::clamp(radius, 0.0, box.Least() / 2);
    const double left = box.x + radius, right = box.Right() - radius, top = box.y + radius, bottom = box.Bottom() - radius;
    double angle = 0;
    // Cairo's angles start at the right and run clockwise, so the first quarter belongs to the
    // bottom right corner. Cairo joins the arcs with straight lines.
    for (const Point centre : {Point{right, bottom}, {left, bottom}, {left, top}, {right, top}}) {
        cairo_arc(Get(), centre.x, centre.y, radius, angle, angle + kTurn / 4);
        angle += kTurn / 4;
    }
    cairo_close_path(Get());
    return *this;
}

Canvas& Canvas::Oval(Box box) {
    cairo_new_path(Get());
    // The scale is undone before the caller strokes the path; otherwise the line would be thicker
    // along the longer side. The path itself survives the restore.
    const Saved saved(*this);
    cairo_translate(Get(), box.CentreX(), box.CentreY());
    cairo_scale(Get(), box.w / 2, box.h / 2);
    cairo_arc(Get(), 0, 0, 1, 0, kTurn);
    cairo_close_path(Get());
    return *this;
}

Canvas& Canvas::Line(std::initializer_list<Point> points) {
    cairo_new_path(Get());
    for (const Point point : points) cairo_line_to(Get(), point.x, point.y);
    return *this;
}

Canvas& Canvas::Polygon(std::initializer_list<Point> points) {
    cairo_close_path(Line(points).Get());
    return *this;
}

Canvas& Canvas::Star(Box box, int points, double waist) {
    cairo_new_path(Get());
    for (int i = 0; i < 2 * points; ++i) {
        // Corners alternate between the box's edge and the waist, a fraction of the outer reach.
        // Five points give ten corners, 36 degrees apart, the first one at the top.
        const double angle = kTurn * i / (2 * points), reach = i % 2 ? waist / 2 : 0.5;
        cairo_line_to(Get(), box.CentreX() + std::sin(angle) * reach * box.w, box.CentreY() - std::cos(angle) * reach * box.h);
    }
    cairo_close_path(Get());
    return *this;
}

Canvas& Canvas::Wedge(Box box, double fromTurn, double toTurn) {
    cairo_new_path(Get());
    const Saved saved(*this);
    cairo_translate(Get(), box.CentreX(), box.CentreY());
    cairo_scale(Get(), box.w / 2, box.h / 2);
    cairo_move_to(Get(), 0, 0);
    // Cairo counts from the right, hence the quarter turn less. From 0 to 0.25 is the top right
    // quarter.
    cairo_arc(Get(), 0, 0, 1, (fromTurn - 0.25) * kTurn, (toTurn - 0.25) * kTurn);
    cairo_close_path(Get());
    return *this;
}

Canvas& Canvas::Fill(const Paint& paint) {
    cairo_set_source(Get(), paint.Get());
    cairo_fill_preserve(Get());
    return *this;
}

Canvas& Canvas::Stroke(const Paint& paint, double width) {
    cairo_set_source(Get(), paint.Get());
    cairo_set_line_width(Get(), width);
    cairo_stroke_preserve(Get());
    return *this;
}

Canvas& Canvas::Clip() {
    // Narrows the clip that is already set; it cannot widen it.
    cairo_clip_preserve(Get());
    return *this;
}

Canvas& Canvas::Shadow(double reach) {
    // The copy is in the coordinates of the moment, so appending it after the translation moves
    // the shape down.
    cairo_path_t* shape = cairo_copy_path(Get());
    const auto again = [&] {
        cairo_new_path(Get());
        cairo_append_path(Get(), shape);
    };
    {
        const Saved saved(*this);
        cairo_translate(Get(), 0, reach * 0.45);
        again();
        // Half of each stroke lies outside the shape. With a reach of 10 they extend 6.5, 4.5 and
        // 2.5 pixels, and their overlap makes the shadow darker toward the shape.
        for (const double share : {1.3, 0.9, 0.5}) Stroke(kBlack.Faint(0.11), reach * share);
        Fill(kBlack.Faint(0.25));
    }
    // Restores the shape at its old place, so that the caller can go on to fill it.
    again();
    cairo_path_destroy(shape);
    return *this;
}

void Canvas::Draw(const Canvas& picture, Box box) {
    const Saved saved(*this);
    const Box from = picture.Whole();
    cairo_translate(Get(), box.x, box.y);
    cairo_scale(Get(), box.w / from.w, box.h / from.h);
    cairo_set_source_surface(Get(), cairo_get_target(picture.Get()), 0, 0);
    cairo_pattern_set_filter(cairo_get_source(Get()), box.w > from.w ? CAIRO_FILTER_BEST : CAIRO_FILTER_GOOD);
    cairo_paint(Get());
}

void Canvas::Turn(Point about, double degrees) {
    // Cairo applies the last of these three to the points first: the centre moves to the origin,
    // the picture turns, and the centre moves back.
    cairo_translate(Get(), about.x, about.y);
    cairo_rotate(Get(), degrees / 360 * kTurn);
    cairo_translate(Get(), -about.x, -about.y);
}

std::span<std::uint32_t> Canvas::Pixels() const {
    cairo_surface_t* surface = cairo_get_target(Get());
    // Finishes pending drawing before the memory is touched. Whoever writes to the pixels must
    // mark the surface dirty afterwards, as Recolour does.
    cairo_surface_flush(surface);
    return {reinterpret_cast<std::uint32_t*>(cairo_image_surface_get_data(surface)), static_cast<std::size_t>(Whole().w * Whole().h)};
}

void Canvas::Recolour(double grey, double gain) {
    for (std::uint32_t& pixel : Pixels()) {
        const Colour was = Rgb(pixel), now = was.Toward({was.Brightness(), was.Brightness(), was.Brightness()}, grey);
        const std::uint32_t alpha = pixel >> 24;
        // A multiplied colour must not exceed its alpha. With alpha 128, a part of 100 and a gain
        // of 1.5 would be 150 and is limited to 128.
        const auto part = [&](double value) { return std::min(alpha, static_cast<std::uint32_t>(value * gain * 255 + 0.5)); };
        pixel = alpha << 24 | part(now.r) << 16 | part(now.g) << 8 | part(now.b);
    }
    cairo_surface_mark_dirty(cairo_get_target(Get()));
}

void Canvas::Fade(double alpha) {
    const Saved saved(*this);
    // This operator keeps the picture and multiplies it by the alpha of what is drawn, so the
    // black has no effect on the colours.
    cairo_set_operator(Get(), CAIRO_OPERATOR_DEST_IN);
    Rectangle(Whole()).Fill(kBlack.Faint(alpha));
}

Box Canvas::Inked() const {
    const auto pixels = Pixels();
    const int width = static_cast<int>(Whole().w);
    int left = width, right = 0, top = -1, bottom = 0;
    for (int i = 0; i < static_cast<int>(pixels.size()); ++i) {
        // Nearly transparent pixels, with an alpha below 8 of 255, count as empty.
        if (pixels[i] >> 24 < 8) continue;
        left = std::min(left, i % width);
        right = std::max(right, i % width);
        if (top < 0) top = i / width;
        bottom = i / width;
    }
    // The last column and row belong to the box, hence the 1: ink in columns 3 to 7 is 5 wide.
    return top < 0 ? Whole() : Box{1.0 * left, 1.0 * top, right - left + 1.0, bottom - top + 1.0};
}

namespace {

std::string BigEndian(std::size_t number) {
    return {static_cast<char>(number >> 24), static_cast<char>(number >> 16), static_cast<char>(number >> 8), static_cast<char>(number)};
}

std::string Chunk(const std::string& typeAndData) {
    const auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(typeAndData.data()), typeAndData.size());
    // The length leaves out the four letters of the type, but the checksum includes them.
    return BigEndian(typeAndData.size() - 4) + typeAndData + BigEndian(sum);
}

}

// Cairo could also write a PNG, but takes more than twice as long.
std::string Canvas::Png() const {
    // Cairo's drawing calls report nothing and leave the context in its error state, so an earlier
    // failure comes to light here.
    if (const auto status = cairo_status(Get())) throw std::runtime_error(cairo_status_to_string(status));
    const auto width = static_cast<std::size_t>(Whole().w), height = static_cast<std::size_t>(Whole().h);
    std::vector<Bytef> rows((4 * width + 1) * height);
    Bytef* out = rows.data();
    const std::uint32_t* in = Pixels().data();
    for (std::size_t y = 0; y < height; ++y) {
        *out++ = 1;  // PNG's filter 1: each byte is stored as the difference from the pixel to its left
        // Starts at zero in every row, because the first pixel has no left neighbour.
        std::uint32_t before[4] = {};
        for (std::size_t x = 0; x < width; ++x, ++in) {
            const std::uint32_t alpha = *in >> 24;
            for (int i = 0; i < 4; ++i) {
                std::uint32_t value = i == 3 ? alpha : *in >> (16 - 8 * i) & 255;
                // PNG wants colours that are not multiplied by alpha. A value of 64 at alpha 128
                // becomes 128; adding half the alpha rounds the result.
                if (i < 3 && alpha && alpha < 255) value = (value * 255 + alpha / 2) / alpha;
                *out++ = static_cast<Bytef>(value - before[i]);
                // Keeps the full value, not the difference. Differences wrap at 256: 10 after 250
                // is stored as 16.
                before[i] = value;
            }
        }
    }
    // The bound covers the worst case, so the buffer cannot be too small. compress2 then puts the
    // real length into `size`.
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, rows.data(), rows.size(), 2);
    packed.resize(size);
    // The explicit length of 5 keeps the zero bytes, at which a plain literal would end.
    return "\x89PNG\r\n\x1a\n" + Chunk("IHDR" + BigEndian(width) + BigEndian(height) + std::string("\x08\x06\0\0\0", 5)) +
           Chunk("IDAT" + packed) + Chunk("IEND");
}
