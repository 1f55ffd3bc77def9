#include "login/forms/FormField.h"

#include "engine/pictures/Sprite.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

engine::EditBox* MakeFormBox(const FormField& field) {
    auto* box = engine::EditBox::Create(DisplayFix::Points(field.size), field.boxGround);
    box->SetAnchor(field.anchor);
    box->SetPosition(DisplayFix::Points(field.place));
    box->SetTextColour(field.colour);
    box->SetPlaceholder(ui::TextOf(field.placeholder));
    box->SetMaxLength(field.maxLength);
    box->SetKind(field.kind);
    box->SetMasked(field.masked);
    box->SetSensitive(true);
    box->SetCorrections(false);
    return box;
}

engine::EditBox* AddFormField(engine::Node& parent, const FormField& field, engine::Vec2 place, engine::Vec2 groundAnchor) {
    auto* ground = engine::Sprite::Create(field.ground);
    ground->SetAnchor(groundAnchor);
    ground->SetPosition(place);
    parent.AddChild(ground);

    if (*field.caption) {
        auto* caption = engine::Sprite::Create(field.caption);
        caption->SetAnchor(1, 0.5f);
        caption->SetPosition(DisplayFix::Points(engine::Vec2{-10, 25}));
        ground->AddChild(caption);
    }

    engine::EditBox* const box = MakeFormBox(field);
    ground->AddChild(box);
    return box;
}

}
