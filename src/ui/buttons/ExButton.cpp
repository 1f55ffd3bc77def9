/*
 * Adds a hover look and a click limit to the engine's button. The `Show…` methods display a state
 * and then report it with `TellState`, so listeners hear of a state after its look has been set. A
 * finished click reaches the base class only if `m_clicks` lets it pass.
 */
#include "ui/buttons/ExButton.h"

#include "engine/motion/Action.h"
#include "engine/text/Label.h"
#include "engine/widgets/Button.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile {

ExButton* ExButton::Create(const std::string& normal, const std::string& pressed, const std::string& hover, const std::string& disabled) {
    auto* button = engine::Make<ExButton>(normal, pressed, disabled);
    // The base class takes three pictures, so the hover picture is set separately, once creation
    // has succeeded.
    if (button) button->SetHoverPicture(hover);
    return button;
}

ExButton* ExButton::GetView(engine::Node* root, std::string_view name) {
    ExButton* button = CopyInPlace<ExButton, engine::Button>(root, name);
    if (button) button->SetPressedActionOn(true);
    return button;
}

// Adds the fourth look to the list of looks that the base class keeps.
ExButton::ExButton() { m_looks.push_back(&m_hover); }

void ExButton::SetHoverPicture(const std::string& frameOrFile) {
    if (!frameOrFile.empty()) SetLook(m_hover, frameOrFile);
}

// --- Looks

void ExButton::EnterState(State state) {
    if (state == State::Hover) return ShowHover();
    UpdateShown();
}

void ExButton::ShowNormal() {
    Button::ShowNormal();
    TellState(State::Normal);
}

void ExButton::ShowPressed() {
    constexpr float kShrinkTime = 0.05f, kShrink = 0.05f;
    if (m_pressed.IsSet()) {
        ShowLook(m_pressed);
        const engine::Vec2 fitted = m_pressed.fitted;
        // Shrinks relative to the fitted scale: 1 becomes 0.95 within 0.05 seconds.
        if (IsPressedActionOn()) m_pressed.picture->RunAction(engine::ScaleTo(kShrinkTime, fitted.x - kShrink, fitted.y - kShrink));
    } else {
        // Without a pressed picture, the normal one grows instead, so that a press still shows.
        ShowGrown(m_normal);
        if (m_title) m_title->SetScale(1);
    }
    TellState(State::Pressed);
}

void ExButton::ShowHover() {
    // A disabled button keeps its look under the mouse and doesn't report a hover.
    if (!IsEnabled()) return;
    if (m_hover.IsSet()) {
        ShowLook(m_hover);
    } else {
        ShowGrown(m_normal);
    }
    TellState(State::Hover);
}

void ExButton::ShowDisabled() {
    Button::ShowDisabled();
    TellState(State::Disabled);
}

// --- Clicks

void ExButton::OnTouchEnded(engine::Touch& touch) {
    Button::OnTouchEnded(touch);
    LetGo(touch.location);
}

void ExButton::Released() {
    if (m_clicks.Pass()) Button::Released();
}

// --- Copies

engine::Widget* ExButton::NewOfKind() const { return Create(); }

void ExButton::CopyFrom(engine::Widget* other) {
    // A plain button has no hover picture or mouse setting, so only the base part is copied from
    // it.
    if (auto* button = dynamic_cast<ExButton*>(other)) {
        SetLook(m_hover, button->m_hover.picture ? button->m_hover.picture->Frame() : nullptr);
        setMouseEnabled(button->IsMouseEnabled());
    }
    Button::CopyFrom(other);
}

}
