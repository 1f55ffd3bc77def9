/*
 * Defines four gallery pages, each a static `Page` made of a title and a function that fills the
 * given node with widgets. Most widgets go through `Show`, while the menus are added to the page
 * directly. States such as pressed, off or masked are set by calls, so the page shows them without
 * any input. Small lambdas build the repeated widgets and return them, so that a single line can
 * still change the one it has just made.
 */
#include "engine/input/Input.h"
#include "engine/text/Label.h"
#include "engine/widgets/BitmapTextWidget.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/ImageWidget.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/TextWidget.h"
#include "engine/widgets/ToggleItem.h"
#include "engine/widgets/Widget.h"
#include "gallery/Page.h"

using namespace engine;

namespace gallery {

namespace {

// The label is a child of the plate and stands at half its width and height, so it moves, turns
// and fades out of sight with the plate. On a plate of 200 by 80, that is the point (100, 40).
LookItem* Item(const std::string& text) {
    auto* item = LookItem::CreateFromFiles("Gallery/Plate.png", "Gallery/PlateDown.png", "Gallery/PlateOff.png");
    auto* label = Label::Create(text, "", 22);
    label->SetPosition(item->ContentSize().At(0.5f, 0.5f));
    item->AddChild(label);
    return item;
}

}

static const Page menus("Menus", [](Node& page) {
    auto* pressed = Item("pressed");
    auto* off = Item("off");
    auto* hidden = Item("hidden");
    auto* row = Menu::Create({Item("normal"), pressed, off, hidden, Item("last")});
    // The states are set before the row is aligned, so this row also shows what `AlignInRow` does
    // with an item that is hidden.
    pressed->Selected();
    off->SetEnabled(false);
    hidden->SetVisible(false);
    row->AlignInRow(20);
    row->SetPosition(568, 520);
    page.AddChild(row);

    auto* column = Menu::Create({Item("one"), Item("two"), Item("three")});
    column->AlignInColumn(10);
    column->SetPosition(150, 300);
    page.AddChild(column);

    auto* from = Menu::Create({Item("begins"), Item("at its place")});
    // With the anchor at (0, 0), the row is meant to begin at its position, as its captions say,
    // unlike the two menus above, which keep their default anchor.
    from->SetAnchor(0, 0);
    from->AlignInRow(10);
    from->SetPosition(300, 370);
    page.AddChild(from);

    auto* turned = Item("turned");
    turned->SetRotation(-20);
    turned->SetPosition(400, 250);
    auto* faded = Item("half opaque");
    faded->SetOpacity(128);
    faded->SetPosition(620, 250);
    auto* toggle = ToggleItem::Create({Item("off again"), Item("on")});
    toggle->SetPosition(850, 250);
    // This menu is neither aligned nor moved, so the positions given to the three items above stay
    // in force.
    page.AddChild(Menu::Create({turned, faded, toggle}));
});

static const Page buttons("Buttons", [](Node& page) {
    // With `ownLooks`, the button has a picture for each state. Without it, there is only one
    // picture, and the button itself has to make the pressed and off states visible.
    const auto button = [&](Vec2 at, const std::string& caption, bool ownLooks = true) {
        auto* made = ownLooks ? Button::Create("Gallery/Plate.png", "Gallery/PlateDown.png", "Gallery/PlateOff.png")
                              : Button::Create("Gallery/Plate.png");
        made->SetTitle("遊戲 Play");
        return Show(page, made, at, caption);
    };
    button({120, 540}, "normal");
    button({340, 540}, "pressed")->SetHighlighted(true);
    button({560, 540}, "off")->SetEnabled(false);
    button({120, 420}, "one picture", false);
    button({340, 420}, "it grows when pressed", false)->SetHighlighted(true);
    button({560, 420}, "and is grey when off", false)->SetEnabled(false);

    auto* sized = button({860, 500}, "scaled to 240 x 120");
    // The button has to stop ignoring its content size first, so that the 240 by 120 set next
    // counts instead of the picture's own size.
    sized->SetIgnoresContentSize(false);
    sized->SetContentSize({240, 120});
    auto* sliced = Show(page, Button::Create("Gallery/Frame.png"), {240, 270});
    sliced->SetSliced(true);
    sliced->SetContentSize({380, 90});
    sliced->SetTitle("nine-sliced");
    auto* down = Show(page, Button::Create("Gallery/Frame.png"), {680, 270});
    down->SetSliced(true);
    down->SetContentSize({380, 90});
    down->SetTitle("nine-sliced, pressed");
    down->SetHighlighted(true);

    auto* text = Show(page, TextWidget::Create("a text widget", "", 26), {120, 120});
    text->SetTextColour({255, 220, 120});
    auto* box = Show(page, TextWidget::Create("one in a box breaks its lines", "", 20), {340, 120});
    box->SetIgnoresContentSize(false);
    // Only the width is bounded: lines break at 160, and the height of 0 leaves open how many
    // there are.
    box->SetContentSize({160, 0});
    // The font has to contain the comma as well as the digits.
    Show(page, BitmapTextWidget::Create("12,345", "Gallery/Number.fnt"), {560, 120});
    Show(page, ImageWidget::Create("Gallery/Picture.png"), {780, 120});
    auto* image = Show(page, ImageWidget::Create("Gallery/Frame.png"), {1000, 120});
    image->SetSliced(true);
    image->SetContentSize({200, 60});
    // A button without pictures has nothing to draw but its title.
    Show(page, Button::Create(), {1000, 270})->SetTitle("only a title");
});

static const Page sliders("Sliders", [](Node& page) {
    // Gives every slider the same three parts, so that the calls below differ only in place, value
    // and caption. The values 0 and 100 show the ball at both ends of the bar.
    const auto slider = [&](Vec2 at, int percent, const std::string& caption) {
        auto* made = Slider::Create();
        made->SetBar("Gallery/SliderBar.png");
        made->SetProgress("Gallery/SliderFill.png");
        made->SetBall("Gallery/SliderBall.png", "Gallery/SliderBallDown.png");
        made->SetPercent(percent);
        return Show(page, made, at, caption);
    };
    slider({220, 520}, 0, "0 %");
    slider({620, 520}, 35, "35 %");
    slider({960, 520}, 100, "100 %");
    slider({220, 400}, 50, "pressed")->SetHighlighted(true);
    auto* bare = slider({620, 400}, 50, "without progress picture");
    // The lambda has already set a progress picture, so this slider hides it afterwards.
    bare->ProgressPicture()->SetVisible(false);
    auto* wide = slider({560, 280}, 60, "700 wide, nine-sliced");
    wide->SetSliced(true);
    wide->SetIgnoresContentSize(false);
    wide->SetContentSize({700, 24});
    slider({220, 140}, 30, "turned")->SetRotation(-15);
});

static const Page fields(
    "Edit boxes",
    [](Node& page) {
        // Every field gets the placeholder, even one with text. It can only be seen while the text
        // is empty, as in the first field.
        const auto field = [&](Vec2 at, const std::string& text, const std::string& caption) {
            auto* box = EditBox::Create({380, 50}, "Gallery/Field.png");
            box->SetTextColour(kBlack);
            box->SetPlaceholder("請輸入帳號");
            box->SetText(text);
            return Show(page, box, at, caption);
        };
        field({220, 540}, "", "placeholder");
        field({660, 540}, "player_01 遊戲", "text");
        // This text has 8 characters but takes 12 bytes in UTF-8, so the number of mask marks
        // tells whether characters or bytes are counted.
        field({220, 420}, "secret遊戲", "masked")->SetMasked(true);
        field({660, 420}, "a text that is much longer than the field in which it has to stand", "long: its start");
        field({220, 260}, "small 小", "16 points")->SetFont("", 16);
        // A field into which the player is typing. At its cursor, there is unfinished text of an input method.
        auto* edited = field({660, 260}, "a text that is much longer than the field, being edited ", "being edited: its end");
        // Editing starts from a scheduled call, after this function has finished building the
        // page. The lambda therefore copies the pointer, because the local variable is gone by
        // then.
        page.Once("edit", 0, [edited](float) {
            edited->BeginEditing();
            // The composition goes to `Input`, not to a particular field, so the field must
            // already be editing.
            Input::InjectComposition("遊戲");
        });
    },
    0.2f);
}
