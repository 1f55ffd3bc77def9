#pragma once
#include <cstdint>

namespace engine {

/// Usually a position or distance in design points, with the origin at the bottom left and y pointing up. Also used for other pairs, such
/// as anchors and scales.
struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vec2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const;
    float Distance(Vec2 o) const { return (*this - o).Length(); }
};

struct Size {
    float width = 0, height = 0;

    constexpr Size operator*(float f) const { return {width * f, height * f}; }
    constexpr Size operator/(float f) const { return {width / f, height / f}; }
    constexpr bool operator==(const Size&) const = default;
    /// The point at these fractions of the size.
    constexpr Vec2 At(float fx, float fy) const { return {width * fx, height * fy}; }
};

struct Rect {
    Vec2 origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(Vec2 o, Size s) : origin(o), size(s) {}
    constexpr Rect(float x, float y, float width, float height) : origin{x, y}, size{width, height} {}
    constexpr float MinX() const { return origin.x; }
    constexpr float MinY() const { return origin.y; }
    constexpr float MaxX() const { return origin.x + size.width; }
    constexpr float MaxY() const { return origin.y + size.height; }
    constexpr Vec2 Centre() const { return {origin.x + size.width / 2, origin.y + size.height / 2}; }
    /// The edges belong to the rectangle.
    constexpr bool Contains(Vec2 p) const { return p.x >= MinX() && p.x <= MaxX() && p.y >= MinY() && p.y <= MaxY(); }
    constexpr bool Intersects(const Rect& o) const {
        return MaxX() >= o.MinX() && o.MaxX() >= MinX() && MaxY() >= o.MinY() && o.MaxY() >= MinY();
    }
    constexpr bool operator==(const Rect&) const = default;
};

struct Rgb {
    std::uint8_t r = 255, g = 255, b = 255;
    constexpr bool operator==(const Rgb&) const = default;
};

struct Rgba {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;

    constexpr Rgba() = default;
    constexpr Rgba(std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha = 255)
        : r(red), g(green), b(blue), a(alpha) {}
    constexpr Rgba(Rgb c, std::uint8_t alpha = 255) : r(c.r), g(c.g), b(c.b), a(alpha) {}
    constexpr Rgb Colour() const { return {r, g, b}; }
    constexpr bool operator==(const Rgba&) const = default;
};

inline constexpr Rgb kWhite{255, 255, 255}, kBlack{0, 0, 0}, kGrey{166, 166, 166}, kBlue{0, 0, 255}, kMagenta{255, 0, 255}, kRed{255, 0, 0},
    kGreen{0, 255, 0}, kYellow{255, 255, 0};

/// A 2-D affine transform: x' = a·x + c·y + tx, y' = b·x + d·y + ty.
struct Affine {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Rect Apply(const Rect& r) const;  // bounding box of the transformed rectangle
    /// Returns a transform that applies this one first, then `o`.
    constexpr Affine Then(const Affine& o) const {
        return {o.a * a + o.c * b, o.b * a + o.d * b,          o.a * c + o.c * d,
                o.b * c + o.d * d, o.a * tx + o.c * ty + o.tx, o.b * tx + o.d * ty + o.ty};
    }
    Affine Inverse() const;
};

/// Blend factors, as OpenGL constants. The defaults suit colours that are premultiplied by alpha, as all textures hold them.
struct Blend {
    std::uint32_t source = 1, destination = 0x0303;
    constexpr bool operator==(const Blend&) const = default;
};
inline constexpr std::uint32_t kBlendZero = 0, kBlendOne = 1, kBlendSourceAlpha = 0x0302, kBlendOneMinusSourceAlpha = 0x0303,
                               kBlendDestinationAlpha = 0x0304;

}
