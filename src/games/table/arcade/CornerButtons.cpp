/*
 * Builds corner and back buttons from short descriptions as menu items of a view, and connects
 * their clicks. AddCaption puts a picture of words on a button, and also works for buttons that
 * weren't built here.
 */
#include "games/table/arcade/CornerButtons.h"

#include "ui/layout/DisplayFix.h"

namespace Table {

namespace ui = PvMobile::ui;

namespace {

constexpr char kFolder[] = "Lua/CrossCommonResource/Btn/";

}

void AddCornerButtons(ui::View& view, engine::Node& root, std::initializer_list<CornerButton> buttons, int z) {
    for (const CornerButton& button : buttons) {
        const auto [pictures, corner] = button.look;
        // The corner serves both as place and as anchor, so the button's own corner lies on that
        // corner and the picture extends inwards.
        view.Build(root,
                   {kFolder, {{button.name, ui::MenuItem, pictures, "", corner, {.anchor = corner, .z = z, .hidden = button.hidden}}}});
        view.OnClick(button.name, button.onClick);
        // The button is looked up by name, so it must have been built first.
        AddCaption(view.Node(button.name), button.caption);
    }
}

void AddCaption(engine::Node& button, const char* caption) {
    engine::Node* words = ui::Make({"caption", ui::Picture, caption}, kFolder);
    words->SetPosition(PvMobile::DisplayFix::Percent(&button, {0.5f, 0.53f}));
    button.AddChild(words, 1);
}

void AddBackButton(ui::View& view, engine::Node& root, engine::Slot onClick, int z) {
    const ui::Look look{.anchor = ui::kLeftTop, .offset = {14, -8}, .z = z};
    view.Build(root, {"CommonResource/CommonUI/", {{"back", ui::MenuItem, "CommonUI_Back_{Normal,Selected}.png", "", ui::kLeftTop, look}}});
    view.OnClick("back", std::move(onClick));
}

}
