#pragma once
#include "paint/Lettering.h"

/// Draws the picture that a row of the lists in resources/art describes. The row's role is the word that says what to draw, such as
/// "button". If the row has no role or an unknown word, throws std::runtime_error with the name of the list and the line number.
Canvas DrawPicture(const Row& row);

bool HasRole(const Row& row);
bool IsPictureWord(const std::string& word);
/// Returns a copy of the row that only describes its picture: without the indented rows below it, and without the words that are for the
/// scene or animation around the picture.
Row PictureWords(const Row& row);

/// Reads "left,top,width,height".
Box BoxIn(const std::string& text);

enum class State { Normal, Pressed, Disabled, Chosen };

/// What a role has to draw. The role draws the whole picture, even if the row needs only a half.
/// It ignores the row's option `turned`, unless it draws a tile.
struct Look {
    const Row& row;
    Box box;
    std::string value;  // the text after the role's "="
    Tone tone;
    bool ownTone;  // true if the row names a colour
    State state;
    std::string says, note, sign;

    bool Chosen() const { return state == State::Chosen; }
    /// The radius of the corners. `usual` is the role's default.
    double Corner(double usual) const;
    /// The tone for large areas: a named colour gets darker, unless it is dark already.
    Tone Deep() const { return ownTone && tone.light.Brightness() > 0.3 ? tone.Deep() : tone; }
};

/// Draws the sign and the words of a picture into the box.
void DrawContent(Canvas& canvas, const Look& look, Box box, Lettering lettering);
/// Letters in white or in a dark colour, whichever can be read on this background.
Lettering WordsOn(Tone ground, double size);
/// The gradient for the letters of a title in this colour.
Tone TitleTone(Tone tone);
