#pragma once
#include <string>

#include "Row.h"
#include "engine/pictures/Image.h"

/// Draws what placeholder pictures are made of.
class Canvas {
public:
    Canvas(int width, int height) : m_image{width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)} {}

    struct Colour {
        std::uint8_t r = 0, g = 0, b = 0, a = 255;
    };
    /// One of its own for each name, always the same; an option "#RRGGBB" or "#RRGGBBAA" of the row goes before it.
    static Colour ColourOf(const Row& row);
    static Colour Darker(Colour colour) { return {Part(colour.r), Part(colour.g), Part(colour.b), colour.a}; }

    void Fill(int x, int y, int width, int height, Colour colour);
    /// A filled box with its edge, or an ellipse.
    void Shape(int x, int y, int width, int height, Colour colour, bool round);
    /// In the middle of the box, as large as fits and in several lines where it must.
    void Name(const std::string& text, int x, int y, int width, int height, Colour colour);
    /// One character with a dark rim; gives how far it moves the pen.
    int Character(char32_t character, int x, int baseline, int size, Colour colour, bool rim);
    const engine::Image& Picture() const { return m_image; }

private:
    static std::uint8_t Part(std::uint8_t part) { return static_cast<std::uint8_t>(part * 6 / 10); }
    void Blend(int x, int y, Colour colour, int coverage);
    engine::Image m_image;
};
