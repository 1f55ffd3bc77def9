/*
 * Lays out the player's buttons and changes them with the turn, the card change and automatic
 * play. Most clicks go straight to the stage, while a few change the panel's own buttons as well.
 * `ChangeDisplayType` is the centre: it sets a base state for all play buttons, then corrects it
 * using the flags for keep, pause and automatic play, which the click functions and `SetAutoPlay`
 * also write. `Init` must come first, because the other functions find the buttons by the names it
 * gives them. During automatic play, the panel claims each touch, and lifting the finger asks the
 * stage to end it.
 */
#include "games/ruv2/views/UserPlayPanel.h"

#include <algorithm>

#include "app/names/SharedNames.h"
#include "engine/Loop.h"
#include "engine/input/Input.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "games/table/views/Idioms.h"
#include "ui/buttons/TextButton.h"
#include "ui/motion/SheetLoan.h"

namespace Ruv2 {

using namespace engine;
using PvMobile::TextButton;

namespace {

constexpr float kButtonsY = 0.365f, kDisabledOpacity = 255;

// The name holds the enum's value, not the position in `kButtonTypes`; `Init` and the later
// lookups must build it the same way.
std::string TypeButton(PokerHandType type) { return "type" + std::to_string(type); }

}

bool UserPlayPanel::Init(PlayerIntents* stage) {
    if (!Layer::Init()) return false;
    m_stage = stage;
    // The menus come first because `AddButton` looks them up by name.
    for (const char* menu : {"playMenu", "changeMenu", "handTypeMenu"}) AddChild(Menu::Create(), 0, menu);
    // clang-format off
    m_view.Build(*this, {"CommonResource/CommonUI/Play/", {
        {"pause",   ui::MenuItem, "/GameResource/Ruv2/Button/Pause_{Normal,Selected}.png", "", {0.914f, 0.52f}, {.hidden = true}},
        {"autoOn",  ui::MenuItem, "AutoEnabled.png",                                       "", {0.040f, 0.94f}},
        {"autoOff", ui::MenuItem, "AutoDisabled.png",                                      "", {0.040f, 0.94f}, {.hidden = true}},
    }});
    m_view.OnClick("pause", {this, &UserPlayPanel::OnBtnPauseClick});
    m_view.MenuItem("pause").SetTouchArea({-0.1f, -1.5f, 1.2f, 2.6f});  // extends into the turn's clock, which is below the button
    m_view.OnClick("autoOn", Tell(&PlayerIntents::OnBtnAutoEnabledClick));
    m_view.OnClick("autoOff", Tell(&PlayerIntents::OnBtnAutoDisabledClick));

    const struct { const char *name, *text; float x; Slot onClick; } playButtons[] = {
        {"keep",       "TextKeep.png",       0.16f, Tell(&PlayerIntents::OnBtnKeepClick)},
        {"cancelKeep", "TextCancelKeep.png", 0.16f, Tell(&PlayerIntents::OnBtnCancelKeepClick)},
        {"pass",       "TextPass.png",       0.36f, Tell(&PlayerIntents::OnBtnPassClick)},
        {"reset",      "TextReset.png",      0.64f, {this, &UserPlayPanel::OnBtnResetClick}},
        {"discard",    "TextDiscard.png",    0.78f, Tell(&PlayerIntents::OnBtnDiscardClick)},
    };
    const struct { const char *name, *text; float x; Slot onClick; } changeButtons[] = {
        {"changeNo",  "IMG_CHANGE_CARD_NO.png",  0.39f, Tell(&PlayerIntents::OnBtnChangeNoCardClick)},
        {"changeYes", "IMG_CHANGE_CARD_YES.png", 0.61f, Tell(&PlayerIntents::OnBtnChangeCardClick)},
    };
    // clang-format on
    const auto textButton = [](const std::string& folder, const char* picture, const char* text, Slot onClick) {
        return TextButton::itemWithImageText(folder + picture, folder + text, std::move(onClick), false, kDisabledOpacity, {});
    };
    for (const auto& [name, text, x, onClick] : playButtons)
        AddButton("playMenu", name, textButton(GameFile("Button/"), "NormalButtonBg.png", text, onClick), {x, kButtonsY});
    for (const auto& [name, text, x, onClick] : changeButtons) {
        // The handler is copied into the lambda, since the array it comes from is gone when `Init`
        // returns. The stage hears the answer before the menu disappears.
        const Slot answer{this, [this, onClick = onClick] {
                              onClick(this);
                              m_view.Hide("changeMenu");
                          }};
        AddButton("changeMenu", name, textButton("CommonResource/CommonGameUI/ChangeCard/", "IMG_CHANGE_CARD_BTN.png", text, answer),
                  {x, kButtonsY + 0.02f});
    }
    // The index also picks the caption, so `POKER_HAND_NAMES` must begin with the same types in
    // the same order as `kButtonTypes`. The buttons stand 0.14 apart: the third is at 0.15 + 0.28
    // = 0.43.
    for (std::size_t i = 0; i < std::size(kButtonTypes); ++i) {
        const Slot choose{this, [this, i] {
                              if (m_stage) m_stage->OnBtnHandTypeClick(kButtonTypes[i]);
                          }};
        const TextButton::Style style{FONT_BOLD, Screen::Points(36), 2, kWhite};
        AddButton("handTypeMenu", TypeButton(kButtonTypes[i]),
                  TextButton::itemWithText(PvMobile::POKER_HAND_NAMES[i], GameFile("Button/NormalButtonBg.png"), choose, style, false,
                                           kDisabledOpacity),
                  {0.15f + 0.14f * i, 0.05f});
    }
    m_view.Hide("changeMenu");
    SetClaimsSeveralTouches(true);  // otherwise, a thumb on a disabled button would block the cards
    SetTakesTouches(true);
    return true;
}

void UserPlayPanel::AddButton(const char* menu, const std::string& name, MenuItem* button, Vec2 place) {
    // An empty item takes its place, so that lookups by name still find a button.
    if (!button) button = MenuItem::Create();  // its picture is missing
    button->SetPosition(OnScreen(place));
    m_view.Node(menu).AddChild(button, 0, name);
}

MenuItem& UserPlayPanel::Button(std::string_view name) { return m_view.Get<MenuItem>(name); }

// The stage is checked at each click, not when the handler is made, so a click without a stage
// does nothing.
Slot UserPlayPanel::Tell(void (PlayerIntents::*intent)()) {
    return {this, [this, intent] {
                if (m_stage) (m_stage.Get()->*intent)();
            }};
}

// --- The buttons

void UserPlayPanel::Set(std::string_view name, bool enabled, bool visible) {
    Button(name).SetEnabled(enabled);
    Button(name).SetVisible(visible);
}

void UserPlayPanel::SetBtnDiscardEnabled(bool enabled, bool visible) {
    Set("discard", enabled, visible);
    MenuItem& button = Button("discard");
    // A pulse that is cut short would leave the button too large, so the scale is set back before
    // a new one starts.
    button.StopAllActions();
    button.SetScale(1);
    if (enabled && visible) button.RunAction(Sequence({ScaleTo(0.1f, 1.1f), ScaleTo(0.1f, 1)}));
}

// This gives "keep" and "cancelKeep" the same visibility. A caller that shows them must then hide
// one, as `ChangeDisplayType` does.
void UserPlayPanel::SetAllPlayButtonsEnabled(bool enabled, bool visible) {
    SetBtnDiscardEnabled(enabled, visible);
    for (const char* name : {"pass", "reset", "keep", "cancelKeep"}) Set(name, enabled, visible);
}

// Disabling hides the whole menu, but enabling doesn't bring it back; that is left to
// `SetBtnHandTypeEnabled` and `SetHandType`.
void UserPlayPanel::SetAllHandTypeButtonsEnabled(bool enabled, bool visible) {
    if (!enabled) m_view.Hide("handTypeMenu");
    for (const PokerHandType type : kButtonTypes) Set(TypeButton(type), enabled, visible);
}

void UserPlayPanel::SetBtnHandTypeEnabled(PokerHandType type, bool enabled) {
    // Types without a button must stop here, before the lookup by name.
    if (std::ranges::count(kButtonTypes, type) == 0) return;
    Button(TypeButton(type)).SetEnabled(enabled);
    if (enabled) m_view.Show("handTypeMenu", m_isHandTypeShown && !m_isAutoPlay);
}

void UserPlayPanel::SetHandType(bool shown) {
    // Remembered so that `SetBtnHandTypeEnabled` can show the menu again after something else has
    // hidden it.
    m_isHandTypeShown = shown;
    m_view.Show("handTypeMenu", shown);
}

void UserPlayPanel::ChangeDisplayType(DisplayType type) {
    // Automatic play lies on top of the other states, so it doesn't replace the one remembered
    // here.
    if (type != DISPLAY_AUTO_PLAY) m_displayType = type;
    // This depends on the order of the enum: types after `DISPLAY_CHANGE_CARD` leave the menu as
    // it is.
    if (type <= DISPLAY_CHANGE_CARD) m_view.Show("changeMenu", type == DISPLAY_CHANGE_CARD);
    // The choice to keep lasts from waiting into the player's own turn, and is dropped only here
    // or by cancelling.
    if (type == DISPLAY_NONE) m_isKeep = false;
    // During automatic play, a turn or a wait is recorded above but changes no play buttons. The
    // card change still goes through.
    if (m_isAutoPlay && type != DISPLAY_CHANGE_CARD && type != DISPLAY_AUTO_PLAY) return;

    // All play buttons start disabled, and are visible only in the player's turn. The cases below
    // then switch on what they need, so this must come first.
    SetAllPlayButtonsEnabled(false, type == DISPLAY_MY_TURN);
    switch (type) {
        case DISPLAY_CHANGE_CARD:
            AllowPause();
            SetBtnPauseEnabled(false, false);
            SetBtnChangeEnabled(false);
            [[fallthrough]];
        case DISPLAY_NONE:
            return SetAllHandTypeButtonsEnabled(false, false);
        case DISPLAY_MY_TURN:
            SetBtnPassEnabled(true, true);
            // Once pause has been pressed, the button is neither shown nor enabled in a later turn
            // while the flag is set.
            SetBtnPauseEnabled(!m_isPausePressed, !m_isPausePressed);
            [[fallthrough]];
        // If the player has chosen to keep, "keep" is hidden and "cancelKeep" is shown and
        // enabled; otherwise only a disabled "keep" is visible.
        case DISPLAY_WAITING:
            SetBtnKeepEnabled(false, !m_isKeep);  // both buttons have the same place
            return SetBtnCancelKeepEnabled(m_isKeep, m_isKeep);
        case DISPLAY_AUTO_PLAY:
            return SetBtnPauseEnabled(false, false);
    }
}

// The button itself calls the stage's function of the same name; this one only updates the panel.
// During the card change it does nothing, so the play buttons stay hidden.
void UserPlayPanel::OnBtnKeepClick() {
    if (m_displayType == DISPLAY_CHANGE_CARD) return;
    m_isKeep = true;
    SetBtnKeepEnabled(false, false);
    SetBtnCancelKeepEnabled(true, true);
    SetBtnDiscardEnabled(false, true);
    SetBtnResetEnabled(false, true);
}

void UserPlayPanel::OnBtnCancelKeepClick() {
    m_isKeep = false;
    SetBtnKeepEnabled(false, true);
    SetBtnCancelKeepEnabled(false, false);
}

void UserPlayPanel::OnBtnResetClick() {
    SetBtnResetEnabled(false, true);
    // Only the enabled state changes, because "keep" may be hidden with "cancelKeep" in its place.
    Button("keep").SetEnabled(false);
    // The stage is told last, so any button it sets in reply isn't overwritten here.
    if (m_stage) m_stage->OnBtnResetClick();
}

void UserPlayPanel::OnBtnPauseClick() {
    m_isPausePressed = true;
    SetBtnPauseEnabled(false, false);
    if (m_stage) m_stage->OnBtnPauseClick();
}

// --- Automatic play

void UserPlayPanel::SetAutoPlay(bool on) {
    m_isAutoPlay = on;
    m_view.Show("autoOn", !on);
    m_view.Show("autoOff", on);
    if (on) m_view.Hide("handTypeMenu");
    on ? SetAutoPlayAnimation() : DelAutoPlayAnimation();
}

void UserPlayPanel::DelAutoPlayAnimation() { Table::Remove(m_autoPlayNode); }

void UserPlayPanel::SetAutoPlayAnimation() {
    // Switching on twice must not add a second animation.
    if (m_autoPlayNode) return;
    const std::string sheet = GameFile("AutoPlay/AutoPlay.plist");
    PvMobile::SheetLoan loan;
    loan.Add(sheet);
    m_autoPlayNode = Node::Create();
    AddChild(m_autoPlayNode, 0, "autoPlay");
    Sprite* ground = AddPicture(*m_autoPlayNode, "AutoPlayBg.png", Screen::VisibleOrigin());
    ground->SetAnchor(ui::kLeftBottom);
    // The strip is widened to fill the screen but never narrowed: 1136 over a width of 568 gives
    // 2, and 400 over 568 stays at 1. The inner limit avoids a division by zero if the picture has
    // no width.
    ground->SetScaleX(std::max(1.f, Screen::VisibleSize().width / std::max(1.f, ground->ContentSize().width)));
    AddPicture(*m_autoPlayNode, "AutoPlay_00.png", OnScreen({0.5f, 0.06f}))
        ->RunAction(Forever(AnimateSheet(sheet, "AutoPlay_%02d.png", 0.6f)));
}

bool UserPlayPanel::OnTouchBegan(Touch& touch) {
    // A tap on a disabled button must not select the card behind it.
    const auto isTouched = [&](PokerHandType type) {
        const MenuItem& button = Button(TypeButton(type));
        // The bounding box is in the parent's coordinates, so the touch is converted first.
        // Buttons in a hidden menu don't count, and the cards behind them stay within reach.
        return button.IsWholeChainVisible() && button.BoundingBox().Contains(button.Parent()->WorldToNode(touch.location));
    };
    return m_isAutoPlay || std::ranges::any_of(kButtonTypes, isTouched);
}

void UserPlayPanel::OnTouchEnded(Touch&) {
    // A touch claimed only because of a hand type button also ends here, and must not reach the
    // stage; hence the second check.
    if (m_isAutoPlay && m_stage) m_stage->OnBtnAutoDisabledClick();
}

}
