#pragma once
#include "app/names/ResourceNames.h"
#include "engine/widgets/EditBox.h"

namespace PvMobile {

/// One line of a form: a text box on a background picture, with a caption. Lengths are design pixels.
struct FormField {
    const char* ground;            // picture file of the background, which becomes the box's parent
    const char* placeholder = "";  // a text or its key ("STRING_…")
    int maxLength = 0;             // characters; 0 for no limit
    const char* caption = "";      // picture file of the caption left of the box
    engine::Size size{385, 50};    // size of the box
    engine::Vec2 place{196, 25};   // position of the box's anchor on the background
    engine::Vec2 anchor{0.5f, 0.5f};
    engine::Rgb colour = engine::kBlack;
    engine::EditBox::Kind kind = engine::EditBox::Kind::SingleLine;
    bool masked = false;  // true for a password, which isn't shown
    const char* boxGround = ResourcePath("CommonResource/TextBox/alpha_edit.png");
};

engine::EditBox* MakeFormBox(const FormField& field);  // only the text box, without background and caption
/// Adds the whole line to the parent, with the background at `place`, and returns the text box.
engine::EditBox* AddFormField(engine::Node& parent, const FormField& field, engine::Vec2 place, engine::Vec2 groundAnchor = {0.5f, 0.5f});

}
