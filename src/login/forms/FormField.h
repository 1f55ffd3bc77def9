#pragma once
#include "app/names/ResourceNames.h"
#include "engine/widgets/EditBox.h"

namespace PvMobile {

/// One line of a form: a ground with a caption and the box that the player types into. Lengths are design pixels.
struct FormField {
    const char* ground;            // a picture, which becomes the box's parent
    const char* placeholder = "";  // a text or its key ("STRING_…")
    int maxLength = 0;             // characters; 0: any
    const char* caption = "";      // a picture left of the box
    engine::Size size{385, 50};    // of the box
    engine::Vec2 place{196, 25};   // of the box's anchor, on the ground
    engine::Vec2 anchor{0.5f, 0.5f};
    engine::Rgb colour = engine::kBlack;
    engine::EditBox::Kind kind = engine::EditBox::Kind::SingleLine;
    bool masked = false;  // a password
    const char* boxGround = ResourcePath("CommonResource/TextBox/alpha_edit.png");
};

engine::EditBox* MakeFormBox(const FormField& field);  // without its ground
/// Gives the box; its ground is in the parent, at this place.
engine::EditBox* AddFormField(engine::Node& parent, const FormField& field, engine::Vec2 place, engine::Vec2 groundAnchor = {0.5f, 0.5f});

}
