/*
 * Keeps one number, the rounds left to play by themselves, and shows it on a button between two
 * arrows. Taps go through Choose, which stores the number and updates the text, while CountRound
 * takes one off at the end of a round. The value kAutoPlayMax stands for play without end, so it
 * is shown as words and isn't counted down. Anything above 0 means that automatic play is on.
 */
#include "games/dragon/views/AutoPlayMenu.h"

#include "engine/motion/Action.h"
#include "engine/widgets/LookItem.h"
#include "games/dragon/rules/Rules.h"
#include "games/table/views/Idioms.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace DragonShoot {

using namespace engine;
using PvMobile::DisplayFix;
namespace ui = PvMobile::ui;

namespace {

constexpr Vec2 kPlace{0.875f, 0.38f}, kFeverPlace{0.875f, 0.34f};

// clang-format off
const ui::Rows kRows{"Lua/CrossCommonResource/AutoPlay/", {
    {"autoGroup", ui::Node,     "",                                    "",          kPlace,        {.box = {1, 1}}},
    // The z gives the button "auto" a menu of its own. If it shared the menu of the arrows, a finger could slide from an arrow to it.
    {"auto",      ui::MenuItem, "Btn_AutoPlay_{Normal,Push}.png",      "autoGroup", ui::kCentre,   {.z = 1}},
    {"autoLess",  ui::MenuItem, "Btn_AutoPlayLeft_{Normal,Push}.png",  "autoGroup", ui::kCentre},
    {"autoMore",  ui::MenuItem, "Btn_AutoPlayRight_{Normal,Push}.png", "autoGroup", ui::kCentre},
    {"autoCount", ui::Text,     "00",                                  "auto",      {0.5f, 0.32f}, {.size = 28, .outline = kBlack, .z = 1}},
}};
// clang-format on

/// Returns the place beside the button, on its left (`side` -1) or right (1).
Vec2 PlaceOf(const Node& arrow, const Node& button, float side) {
    // Half of both widths puts the two edges side by side. With a button 120 wide and an arrow 40
    // wide, the left arrow's position is 80 to the left of the button's.
    return button.Position() + Vec2{side * (button.ContentSize().width + arrow.ContentSize().width) / 2, 0};
}

}

bool AutoPlayMenu::Init() {
    m_view.Build(*this, kRows);
    for (const auto& [name, side] : {std::pair("autoLess", -1.f), {"autoMore", 1.f}}) {
        LookItem& arrow = m_view.MenuItem(name);
        arrow.SetPosition(PlaceOf(arrow, m_view.Node("auto"), side));
        arrow.SetTouchArea({-1.5f, 0.2f, 4, 1.3f});
    }
    // Any number other than the maximum goes to endless play, so a tap at 5 doesn't switch off. A
    // second tap sets 0.
    m_view.OnClick("auto", {this, [this] { Choose(m_AutoCount == kAutoPlayMax ? 0 : kAutoPlayMax); }});
    m_view.OnClick("autoLess", {this, [this] { Choose(PreviousAutoCount(m_AutoCount)); }});
    m_view.OnClick("autoMore", {this, [this] { Choose(NextAutoCount(m_AutoCount)); }});
    return true;
}

// The button itself stays enabled, so automatic play can still be switched on or off during a
// series.
void AutoPlayMenu::SetFever(bool on) {
    for (const char* arrow : {"autoLess", "autoMore"}) m_view.MenuItem(arrow).SetEnabled(!on);
    m_view.Node("autoGroup").SetPosition(DisplayFix::Percent(on ? kFeverPlace : kPlace));
}

void AutoPlayMenu::CountRound() {
    // Without the first test, a round played by hand would take the count from 0 to -1.
    if (IsOn() && m_AutoCount != kAutoPlayMax) m_view.Write("autoCount", std::to_string(--m_AutoCount));
}

void AutoPlayMenu::Choose(int count) {
    PvMobile::PlayClick();
    m_AutoCount = count;
    count == kAutoPlayMax ? AutoPlayMax() : m_view.Write("autoCount", std::to_string(count));
}

// Marks endless play with words in place of the number, and makes the button and arrows move.
void AutoPlayMenu::AutoPlayMax() {
    m_view.Write("autoCount", "自動玩");
    Table::Pulse(m_view.Node("auto"), 1.2f, 0.1f);
    for (const auto& [name, side] : {std::pair("autoLess", -1.f), {"autoMore", 1.f}}) {
        Node& arrow = m_view.Node(name);
        Table::Pulse(arrow, 1.2f, 0.1f);
        // The arrow is put back in its place before it starts to sway, so that a tap during an
        // earlier sway doesn't shift it for good. It moves 15 outwards, away from the button.
        arrow.SetPosition(PlaceOf(arrow, m_view.Node("auto"), side));
        arrow.RunAction(Table::ToAndFro(0.1f, {15 * side, 0}));
    }
}

}
