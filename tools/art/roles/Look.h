#pragma once
#include "paint/Lettering.h"

/// Draws a picture row. Throws std::runtime_error, with file and line, when it has no role or a word that nobody knows.
Canvas DrawPicture(const Row& row);

bool HasRole(const Row& row);
bool IsPictureWord(const std::string& word);
/// Without the words that are about the scene or animation in which the picture stands.
Row PictureWords(const Row& row);

/// Reads "left,top,width,height".
Box BoxIn(const std::string& text);

enum class State { Normal, Pressed, Disabled, Chosen };

/// What a role is asked to paint: always the whole, upright picture.
struct Look {
    const Row& row;
    Box box;
    std::string value;  // after the role's "="
    Tone tone;
    bool ownTone;  // the row names a colour
    State state;
    std::string says, note, sign;

    bool Chosen() const { return state == State::Chosen; }
    /// The radius of its corners.
    double Corner(double usual) const;
    /// The tone for large areas: a named colour gets darker.
    Tone Deep() const { return ownTone && tone.light.Brightness() > 0.3 ? tone.Deep() : tone; }
};

/// The sign and the words of a picture, laid out in the box.
void DrawContent(Canvas& canvas, const Look& look, Box box, Lettering lettering);
/// White or dark, whichever can be read on that ground.
Lettering WordsOn(Tone ground, double size);
/// For the letters of a title in that colour.
Tone TitleTone(Tone tone);
