#pragma once
#include "paint/Canvas.h"

struct Lettering {
    double size = 1000;  // at most
    Tone tone = Flat(kWhite);
    bool serif = false;
    bool rim = false;  // dark, around each letter
    bool shadow = false;
    double align = 0.5;    // 0 left, 1 right
    double squeeze = 0.9;  // so narrow may letters get before they shrink
};

inline Lettering Title(double size, Tone tone = kTitle) { return {.size = size, .tone = tone, .serif = true, .rim = true}; }

/// In the middle of the box, as large as fits; long texts in several lines. Throws when the fonts lack a character.
void Write(Canvas& canvas, const std::string& text, Box box, const Lettering& lettering);

/// How wide it is at the lettering's size, without a rim.
double WidthOf(const std::string& text, const Lettering& lettering);
/// At the lettering's size from a point of the base line, so that characters written one by one stand in line.
void WriteAt(Canvas& canvas, const std::string& text, Point start, const Lettering& lettering);
double RimOf(double size);

bool IsEmoji(const std::string& text);
/// As large as fits, but not so large that it blurs.
void DrawEmoji(Canvas& canvas, const std::string& emoji, Box box);
