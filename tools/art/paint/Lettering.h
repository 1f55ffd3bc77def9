#pragma once
#include "paint/Canvas.h"

/// How letters look.
struct Lettering {
    double size = 1000;  // the largest size in pixels
    Tone tone = Flat(kWhite);
    bool serif = false;
    bool rim = false;  // a dark rim around each letter
    bool shadow = false;
    double align = 0.5;    // 0 left, 1 right
    double squeeze = 0.9;  // letters get as narrow as this before they get smaller
};

inline Lettering Title(double size, Tone tone = kTitle) { return {.size = size, .tone = tone, .serif = true, .rim = true}; }

/// Writes a text into the box, as large as it fits, up to the lettering's size. Long texts that would get small are broken into lines.
/// Throws if the fonts lack a character, or if the text contains an emoji.
void Write(Canvas& canvas, const std::string& text, Box box, const Lettering& lettering);

/// The width of a text at the lettering's size, without the rim.
double WidthOf(const std::string& text, const Lettering& lettering);
/// Writes a text at the lettering's size. `start` is a point on the base line, so characters that are written one by one are level.
void WriteAt(Canvas& canvas, const std::string& text, Point start, const Lettering& lettering);
double RimOf(double size);

bool IsEmoji(const std::string& text);
/// Draws an emoji as large as it fits into the box, but not so large that it gets very blurred.
void DrawEmoji(Canvas& canvas, const std::string& emoji, Box box);
