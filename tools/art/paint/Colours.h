/*
 * Defines colours, two-ended tones and the fixed palette that the drawing code shares. Colours are
 * plain values with parts from 0 to 1, and each operation returns a new one, so calls can be
 * chained. Everything but ToneNamed works at compile time, so the constants are ready before any
 * other static object is built from them.
 */
#pragma once
#include <cstdint>
#include <optional>
#include <string>

struct Colour {
    double r = 0, g = 0, b = 0, a = 1;

    // Multiplies the alpha instead of setting it, so repeated calls add up: 0.5 twice leaves 0.25.
    constexpr Colour Faint(double share) const { return {r, g, b, a * share}; }
    // Mixes the colours but keeps this colour's alpha and ignores the other's. A share of 0
    // changes nothing and 1 gives the other colour; values outside that range are not limited.
    constexpr Colour Toward(Colour other, double share) const {
        return {r + (other.r - r) * share, g + (other.g - g) * share, b + (other.b - b) * share, a};
    }
    constexpr Colour Lighter(double share) const { return Toward({1, 1, 1}, share); }
    constexpr Colour Darker(double share) const { return Toward({0, 0, 0}, share); }
    // The weights add up to 1, so white gives 1 and a grey gives its own value. Green counts most,
    // as it looks brightest to the eye.
    constexpr double Brightness() const { return 0.3 * r + 0.59 * g + 0.11 * b; }
};

// Reads 0xRRGGBB and ignores higher bits; alpha stays 1. 0xff8000 gives 1, about 0.5, and 0.
constexpr Colour Rgb(std::uint32_t value) { return {(value >> 16 & 255) / 255.0, (value >> 8 & 255) / 255.0, (value & 255) / 255.0}; }

/// The two ends of a gradient: a material's colour in the light, and in the shade.
struct Tone {
    Colour light, dark;

    // Has the alpha of `light`, because Toward keeps it.
    constexpr Colour Middle() const { return light.Toward(dark, 0.5); }
    /// A rich and dark tone for large areas.
    constexpr Tone Deep() const { return {dark.Darker(0.06), dark.Darker(0.58)}; }
};

// For places that need a tone but should show one even colour.
constexpr Tone Flat(Colour colour) { return {colour, colour}; }

// clang-format off
inline constexpr Colour kWhite = Rgb(0xffffff), kBlack = Rgb(0x000000), kDarkWords = Rgb(0x3a1e05), kRim = Rgb(0x341806);
inline constexpr Colour kRedInk = Rgb(0xc8202f), kBlackInk = Rgb(0x1b1a26), kBlueInk = Rgb(0x1c3f94), kGreenInk = Rgb(0x12804a);
inline constexpr Tone kGround   {Rgb(0x4b2a7c), Rgb(0x0d0a20)};
inline constexpr Tone kFelt     {Rgb(0x1e8f5e), Rgb(0x0a4630)};
inline constexpr Tone kWood     {Rgb(0x7d4b23), Rgb(0x3c200c)};
inline constexpr Tone kPanel    {Rgb(0x2b2350), Rgb(0x161230)};
inline constexpr Tone kBar      {Rgb(0x1d1840), Rgb(0x0d0a20)};
inline constexpr Tone kPlate    {Rgb(0x413672), Rgb(0x2e2658)};
inline constexpr Tone kIvory    {Rgb(0xffffff), Rgb(0xebe5d4)};
inline constexpr Tone kEdge     {Rgb(0xf3d587), Rgb(0x96692a)};
inline constexpr Tone kTitle    {Rgb(0xfff3b8), Rgb(0xd9982b)};
inline constexpr Tone kTileBack {Rgb(0x27a468), Rgb(0x13734a)};
inline constexpr Tone kAvatar   {Rgb(0x6f5cc0), Rgb(0x352a72)};
inline constexpr Tone kGold     {Rgb(0xffd966), Rgb(0xd9822b)};
inline constexpr Tone kGreen    {Rgb(0x5fd07a), Rgb(0x1d8a44)};
inline constexpr Tone kPlain    {Rgb(0x7d76a3), Rgb(0x47406e)};
inline constexpr Tone kRed      {Rgb(0xf06070), Rgb(0xb02438)};
inline constexpr Tone kBlue     {Rgb(0x62aaf5), Rgb(0x2458ac)};
inline constexpr Tone kPurple   {Rgb(0xb583ec), Rgb(0x7638a8)};
inline constexpr Tone kOrange   {Rgb(0xffa653), Rgb(0xcf5618)};
inline constexpr Tone kTeal     {Rgb(0x55d6cf), Rgb(0x14808a)};
inline constexpr Tone kPink     {Rgb(0xff92c2), Rgb(0xc8387e)};
inline constexpr Tone kCoal     {Rgb(0x4a4858), Rgb(0x1b1a26)};
inline constexpr Tone kGrey     {Rgb(0xa5a5ad), Rgb(0x62626c)};
inline constexpr Tone kSilver   {Rgb(0xf2f5fa), Rgb(0x98a2b6)};
inline constexpr Tone kBronze   {Rgb(0xe8a872), Rgb(0x96562a)};
inline constexpr Tone kDim      {Rgb(0xb9b0dc), Rgb(0x8d84b8)};
// clang-format on

/// Finds a colour by its name, such as "gold", or converts "#RRGGBB" or "#RRGGBBAA". Empty if `word` is no colour.
std::optional<Tone> ToneNamed(const std::string& word);
