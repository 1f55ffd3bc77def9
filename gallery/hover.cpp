/*
 * Three pages exercise buttons, sliders, lists and tab menus without a user. The first schedules
 * injected mouse and touch events, so the widgets react through the engine's input rather than
 * through direct calls. The second turns a list by timed calls, and the third steps through its
 * tabs while it is being built. On the pages with timed steps, the last step comes shortly before
 * the page's number of seconds is over.
 */
#include "engine/input/Input.h"
#include "engine/pictures/Sprite.h"
#include "engine/scenes/SceneFile.h"
#include "engine/widgets/ListView.h"
#include "gallery/Page.h"
#include "ui/buttons/AnimButton.h"
#include "ui/buttons/ExButton.h"
#include "ui/buttons/ExSlider.h"
#include "ui/buttons/MxMenuTag.h"
#include "ui/lists/ExListView.h"

using namespace engine;
using namespace PvMobile;

namespace gallery {

namespace {

void Point(Vec2 at) {
    MouseEvent event;
    event.location = at;
    Input::InjectMouse(event);
}

ExButton* MakeButton(const std::string& title) {
    auto* button = ExButton::Create("Gallery/Plate.png", "Gallery/PlateDown.png", "Gallery/PlateHover.png", "Gallery/PlateOff.png");
    button->SetTitle(title);
    button->setMouseEnabled(true);
    return button;
}

ExSlider* MakeSlider() {
    auto* slider = ExSlider::Create();
    slider->SetBar("Gallery/SliderBar.png");
    slider->SetProgress("Gallery/SliderFill.png");
    slider->SetBall("Gallery/SliderBall.png", "Gallery/SliderBallDown.png");
    return slider;
}

}

/// The mouse crosses both rows of buttons from left to right, and presses the last one.
static const Page hover(
    "Under the mouse",
    [](Node& page) {
        for (int i = 0; i < 3; ++i) Show(page, MakeButton(std::to_string(i + 1)), {200.0f + 200 * static_cast<float>(i), 520});
        auto* off = Show(page, MakeButton("off"), {800, 520}, "stays disabled");
        off->SetEnabled(false);
        // Only the normal picture is given, so hovering has no picture to switch to and must show
        // in another way.
        auto* plain = ExButton::Create("Gallery/Plate.png");
        plain->SetTitle("no picture");
        plain->setMouseEnabled(true);
        Show(page, plain, {1000, 520}, "grows");

        auto* wrapped = ExWidget::Create(Sprite::Create("Gallery/Ball.png"));
        wrapped->OnStateChange([wrapped](Object*, MouseObj::State state) {
            // The state serves as an index, so the entries must keep the order of MouseObj::State.
            // A state beyond the fifth would read past the end of the array.
            const Rgb kColours[] = {kWhite, kWhite, {255, 120, 120}, kGrey, {160, 255, 160}};
            wrapped->SetColour(kColours[static_cast<int>(state)]);
        });
        Show(page, wrapped, {200, 360}, "a wrapped node");
        auto* moving = AnimButton::Create("Gallery/Button.csb");
        moving->SetDefaultState();
        Show(page, moving, {400, 320}, "clips of a scene file");

        for (int i = 0; i < 12; ++i) {
            // One move every 0.2 seconds, since a single jump would skip the buttons in between.
            // The first six go along y 520 from x 100 to 1000, the rest along y 360 from 130 to
            // 530: i = 7 fires at 1.5 seconds and points at (210, 360).
            const float time = 0.1f + 0.2f * static_cast<float>(i);
            const Vec2 at = i < 6 ? Vec2{100 + 180 * static_cast<float>(i), 520} : Vec2{130 + 80 * static_cast<float>(i - 6), 360};
            page.Once("point" + std::to_string(i), time, [=] { Point(at); });
        }
        // The press comes 0.05 seconds after the last move, which i = 11 makes at 2.3 seconds, and
        // leaves 0.15 seconds for its effect to show.
        page.Once("press", 2.35f, [] { Input::InjectTouch(Input::Phase::Began, {450, 360}); });
    },
    2.5f);

/// The list turns its pages, and the slider follows.
static const Page sliders(
    "Lists with sliders",
    [](Node& page) {
        // The rows stand at 0, 50 and 100 percent, so both ends and the middle can be compared
        // with and without scroll-over.
        for (int i = 0; i <= 2; ++i) {
            auto* slider = Show(page, MakeSlider(), {250, 540 - 70 * static_cast<float>(i)}, std::to_string(50 * i) + " %");
            slider->SetPercent(50 * i);
            auto* over = Show(page, MakeSlider(), {650, 540 - 70 * static_cast<float>(i)}, "over the ends");
            over->setScrollOver(true);
            over->SetPercent(50 * i);
        }
        for (int i = 0; i <= 1; ++i) {
            auto* custom = MakeSlider();
            custom->SetCustomView(SceneFile::Load("Gallery/SliderView.csb"), "Gallery/Knob.csb");
            Show(page, custom, {100, 310 - 70 * static_cast<float>(i)}, "an animated button as its ball");
            custom->SetPercent(100 * i);
        }

        auto* list = ExListView::Create();
        list->SetContentSize({180, 400});
        list->SetItemsMargin(6);
        for (int i = 0; i < 20; ++i) list->PushItem(MakeButton(std::to_string(i + 1)));
        list->setMouseEnabled(true);
        Show(page, list, {960, 320});
        auto* slider = MakeSlider();
        // The slider is built lying down; a quarter turn sets it upright beside the list.
        slider->SetRotation(90);
        Show(page, slider, {1080, 320});
        list->setSlider(slider);
        // The second turn waits until 1 second, which gives the first one 0.8 seconds to play.
        page.Once("turn", 0.2f, {list, &ExListView::nextPage});
        page.Once("turn on", 1, {list, &ExListView::nextPage});
    },
    1.2f);

static const Page tabs("Tabs", [](Node& page) {
    // Builds one row of five tabs around the given anchor. The lambda holds the page by reference,
    // which is fine because it is used only while the page is being built.
    const auto row = [&](Vec2 at, float anchor, const std::string& caption) {
        std::vector<MxMenuItemImageTag*> items;
        for (int i = 0; i < 5; ++i) {
            items.push_back(MxMenuItemImageTag::Create("Gallery/Plate.png", "Gallery/PlateHover.png", i, {}));
            auto* label = Label::Create(std::to_string(i), "", 22);
            label->SetPosition(items.back()->ContentSize().At(0.5f, 0.5f));
            label->SetAnchor(0.5f, 0.5f);
            items.back()->AddChild(label);
            // With a left anchor the tabs are anchored on their left edge too; otherwise they keep
            // their default anchor.
            if (anchor == 0) items.back()->SetAnchor(0, 0.5f);
        }
        auto* menu = MxMenuTag::Create(items);
        menu->SetAnchor(anchor, 0.5f);
        menu->SetPlacedByAnchor(false);
        menu->alignItemsHorizontallyWithPadding(10);
        menu->SetPosition(at);
        page.AddChild(menu);
        // Hidden only after the alignment, so the row has first been laid out with all five tabs.
        // The two steps that follow must pass over the hidden tab: from tab 0 they go to 2 and
        // then to 3, as the first caption says.
        items[1]->SetVisible(false);
        menu->NextItem();
        menu->NextItem();
        auto* text = Label::Create(caption, "", 16);
        text->SetPosition(568, at.y - 60);
        page.AddChild(text);
    };
    row({100, 480}, 0, "from the left: no gap for the hidden tab 1; tab 3 is selected");
    row({568, 280}, 0.5f, "about the middle: the gap stays");
});

}
