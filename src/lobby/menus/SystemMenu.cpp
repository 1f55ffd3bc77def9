/*
 * Builds a strip of buttons for the sound settings and for leaving, and unfolds it by scaling its
 * container. `CreateSystemItem` must run before the other calls: it makes the buttons, has
 * `InitSystemMenu` lay them out, and then marks the settings that are off. `Open` and `Close`
 * share `ShowState`, which keeps the flag, the screen mask and the opening button's picture in
 * step. A tap on a switch flips the setting in `SoundSwitches` first and then updates the mark
 * from it.
 */
#include "lobby/menus/SystemMenu.h"

#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "lobby/menus/Bars.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

using engine::Sprite;

const std::string kFolder = "CommonResource/CommonUI/";
constexpr float kUnfoldTime = 0.1f;

// Indexed by `SoundSwitches::Kind`, so the order must match that enum. Shock is last, so a device
// that can't vibrate just uses the first two rows.
constexpr struct {
    const char *name, *picture;
} kSwitches[] = {{"music", "MUSIC"}, {"sound", "SOUND"}, {"shock", "SHOCK"}};

// clang-format off
const ui::Rows kStrip{kFolder + "MoreMenu/", {
    {"strip",     ui::Node,    "",                           "",          {}, {.anchor = ui::kRight, .hidden = true}},
    {"container", ui::Node,    "",                           "strip",     {}, {.anchor = ui::kTop, .scale = 0}},
    {"left",      ui::Picture, "IMG_MORE_MENU_BG_LEFT.png",  "container", {}, {.anchor = ui::kLeftBottom}},
    {"middle",    ui::Picture, "IMG_MORE_MENU_BG_MID.png",   "container", {}, {.anchor = ui::kLeftBottom}},
    {"right",     ui::Picture, "IMG_MORE_MENU_BG_RIGHT.png", "container", {}, {.anchor = ui::kRightBottom}},
}};
// clang-format on

}

SystemMenu::SystemMenu() = default;
SystemMenu::~SystemMenu() = default;

void SystemMenu::CreateSystemItem(const SystemMenuEntry& entry, engine::LookItem* systemButton) {
    RemoveAllChildren();
    m_items.clear();
    m_entry = entry;
    m_systemButton = systemButton;
    AddChild(m_screenMask = LoadScreenMask());
    m_view = {};
    m_view.Build(*this, kStrip);
    m_view.OnClick("mask", {this, &SystemMenu::Close});

    const int switches = SoundSwitches::OffersShock() ? 3 : 2;
    for (int i = 0; i < switches; ++i)
        AddItem(kSwitches[i].name, kSwitches[i].picture, {this, [this, i] { OnClickSwitch(SoundSwitches::Kind(i)); }});
    AddItem("leave", "LOGOUT", entry.onLeave);
    InitSystemMenu();
    // Runs after the layout, because the buttons join the node tree only in `InitSystemMenu`, and
    // `UpdateBtn` looks them up by name.
    for (int i = 0; i < switches; ++i) UpdateBtn(SoundSwitches::Kind(i));
}

void SystemMenu::AddItem(const char* name, const char* picture, engine::Slot onClick) {
    const std::string path = kFolder + "SystemMenu/IMG_SYSTEM_MENU_";
    auto* item = engine::LookItem::CreateFromFiles(path + picture + "_NORMAL.png", path + picture + "_PUSH.png", {}, std::move(onClick));
    item->SetName(name);
    auto* mark = Sprite::Create(path + "CLOSEL.png");
    mark->SetScale(0.85f);
    mark->SetPosition(DisplayFix::Percent(item, {0.51f, 0.66f}));
    mark->SetVisible(false);
    item->AddChild(mark, 1, "off");
    m_items.emplace_back(item);
}

void SystemMenu::InitSystemMenu() {
    Node &strip = m_view.Node("strip"), &container = m_view.Node("container"), &middle = m_view.Node("middle");
    // The last button, "leave", is always there, and its width sets the spacing for all. With four
    // buttons 100 wide, the gap is 10 and the strip is 4 * 110 + 10 = 450 wide.
    const float itemWidth = m_items.back()->ContentSize().width, gap = itemWidth * 0.1f;
    const engine::Size size{m_items.size() * (itemWidth + gap) + gap, middle.ContentSize().height};
    strip.SetContentSize(size);
    strip.SetPosition(DisplayFix::RightTop() - engine::Vec2{engine::Screen::Points(10), 0.925f * GetTopBgHeight() + size.height / 2});
    container.SetContentSize(size);
    container.SetPosition(DisplayFix::Top(&strip));

    const float left = m_view.Node("left").ContentSize().width, right = m_view.Node("right").ContentSize().width;
    middle.SetX(left);
    // The middle picture is stretched over the space between the two ends. The lower limit of 1
    // prevents a division by zero.
    middle.SetScaleX((size.width - left - right) / std::max(middle.ContentSize().width, 1.0f));
    m_view.Node("right").SetX(size.width);

    auto* menu = engine::Menu::Create();
    container.AddChild(menu);
    for (std::size_t i = 0; i < m_items.size(); ++i) {
        m_items[i]->SetAnchor(ui::kCentre);
        // In the example with four buttons, the centres are at 60, 170, 280 and 390. The last
        // button ends at 440, one gap before the strip's end.
        m_items[i]->SetPosition(gap * (i + 1) + itemWidth * (i + 0.5f), size.height / 2);
        menu->AddChild(m_items[i]);
    }
}

void SystemMenu::SetVerticalMode() {
    Node &strip = m_view.Node("strip"), &container = m_view.Node("container");
    // Cancels the strip's turn of 90° below, so that the pictures stay upright.
    for (const auto& item : m_items) item->SetRotation(-90);
    container.SetAnchor(ui::kLeft);
    container.SetPosition(DisplayFix::Percent(&strip, ui::kLeft));
    // The strip is rotated by 90°, so its left end is now at the top.
    strip.SetRotation(90);
    strip.SetAnchor(ui::kLeft);
    const float buttonHeight = m_systemButton ? m_systemButton->ContentSize().height : GetTopBgHeight();
    // The strip's height is now its width on the screen. With a height of 100, its middle is 52.5
    // from the right edge, which leaves a margin of 2.5.
    strip.SetPosition(DisplayFix::RightTop() - engine::Vec2{0.525f * strip.ContentSize().height, 1.1f * buttonHeight});
}

void SystemMenu::Switch() {
    m_isOpen ? Close() : Open();
    PlayClickSound();
}

void SystemMenu::Open() {
    ShowState(true);
    m_view.Show("strip");
    Node& container = m_view.Node("container");
    container.SetScale(0);
    container.SetVisible(true);
    container.RunAction(engine::ScaleTo(kUnfoldTime, 1));
}

void SystemMenu::Close() {
    ShowState(false);
    Node& container = m_view.Node("container");
    container.SetScale(1);
    container.RunAction(engine::Sequence({engine::ScaleTo(kUnfoldTime, 0), engine::HideNode()}));
}

void SystemMenu::ShowState(bool open) {
    m_isOpen = open;
    // Without this, a closing animation that is still running could hide the container after a
    // quick reopening.
    m_view.Node("container").StopAllActions();
    if (m_screenMask) m_screenMask->SetVisible(open);
    if (!m_systemButton) return;
    const std::string picture = kFolder + (open ? "Button/IMG_COMMON_BTN_SYSTEM_PUSH.png" : "Button/IMG_COMMON_BTN_SYSTEM_NORMAL.png");
    // Both states get the same picture, so a touch doesn't change the look that tells whether the
    // menu is open.
    m_systemButton->SetNormal(Sprite::Create(picture));
    m_systemButton->SetPressed(Sprite::Create(picture));
}

void SystemMenu::OnClickSwitch(SoundSwitches::Kind kind) {
    SoundSwitches::Flip(kind);
    PlayClickSound();
    UpdateBtn(kind);
}

void SystemMenu::UpdateBtn(SoundSwitches::Kind kind) {
    if (Node* item = m_view.Find(kSwitches[kind].name)) item->Child("off")->SetVisible(!SoundSwitches::IsOn(kind));
}

void SystemMenu::PlayClickSound() const { PlaySound(m_entry.clickSound); }

}
