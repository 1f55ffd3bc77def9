/*
 * A slider whose ball can stay inside the bar or be replaced by an animated button. `SetPercent`
 * and `OnSizeChanged` let the base class do its work first and then call `PlaceCustomBar`, which
 * moves the custom bar to the ball. `BallPlace` decides where the ball goes, and the `Show…`
 * methods pass each state on to the custom bar. Touches set the percentage directly, while the
 * wheel only reports a direction to `m_onWheel`.
 */
#include "ui/buttons/ExSlider.h"

#include <cmath>

#include "engine/widgets/Slider.h"
#include "ui/buttons/AnimButton.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile {

namespace {

constexpr float kCustomStart = 30, kCustomOffset = 17.5f;

}

ExSlider* ExSlider::GetView(engine::Node* root, std::string_view name) { return CopyInPlace<ExSlider, engine::Slider>(root, name); }

ExSlider::ExSlider() = default;
ExSlider::~ExSlider() = default;

void ExSlider::CopyFrom(engine::Widget* other) {
    if (auto* slider = dynamic_cast<ExSlider*>(other)) setScrollOver(slider->m_scrollOver);
    Slider::CopyFrom(other);
}

// --- The ball

void ExSlider::setScrollOver(bool on) {
    m_scrollOver = on;
    // Setting the same percentage again moves the ball to its place under the new rule.
    SetPercent(Percent());
}

void ExSlider::SetPercent(int percent) {
    Slider::SetPercent(percent);
    PlaceCustomBar();
}

void ExSlider::OnSizeChanged() {
    Slider::OnSizeChanged();
    PlaceCustomBar();
}

// Returns the ball's centre for a share from 0 to 1. With a bar of 200 and a ball of 40, it runs
// from 20 to 180, so the ball doesn't stick out; `max` keeps it at 20 if the bar is shorter than
// the ball. With `m_scrollOver`, the base class decides.
float ExSlider::BallPlace(float share) const {
    if (m_customBar) return share * (BarLength() - m_customBar->ContentSize().width) + kCustomStart;
    if (m_scrollOver) return Slider::BallPlace(share);
    const float ball = Ball()->ContentSize().width;
    return std::max(ball / 2, (BarLength() - ball) * share + ball / 2);
}

void ExSlider::SetCustomView(engine::Node* node, const std::string& sceneFile) {
    AnimButton* bar = AnimButton::GetView(node, "CustomBar");
    if (!bar) return;
    // The ball is only hidden, not removed, because `PlaceCustomBar` still reads its position.
    Ball()->SetVisible(false);
    setProgressBarVisible(false);
    SetAnchor(0, 0.5f);
    SetSliced(true);
    bar->SetAnchor(0, 0.5f);
    bar->SetTouchEnabled(false);  // the slider handles the touches
    bar->setCSBFile(sceneFile);
    bar->SetDefaultState();
    // Must be set before `SetPercent` below, or `BallPlace` would still calculate for the ordinary
    // ball.
    m_customBar = bar;
    AddChild(bar);
    SetPercent(Percent());
}

void ExSlider::PlaceCustomBar() {
    if (m_customBar) m_customBar->SetPosition(Ball()->Position() + engine::Vec2{kCustomOffset, 0});
}

void ExSlider::ShowNormal() {
    Slider::ShowNormal();
    if (m_customBar) m_customBar->ChangeWidgetState(MouseObj::State::Normal);
}

void ExSlider::ShowPressed() {
    Slider::ShowPressed();
    if (m_customBar) m_customBar->ChangeWidgetState(MouseObj::State::Pressed);
}

void ExSlider::ShowDisabled() {
    Slider::ShowDisabled();
    if (m_customBar) m_customBar->ChangeWidgetState(MouseObj::State::Disabled);
}

// --- Touches and the wheel

bool ExSlider::HitTest(engine::Vec2 world) {
    if (Slider::HitTest(world)) return true;
    if (!m_activeArea) return false;
    const engine::Size area = m_activeArea->ContentSize();
    // The area starts at the slider's x = 0 and is centred on y = 0: a size of 300 x 80 covers y
    // from -40 to 40.
    return engine::Rect(0, -area.height / 2, area.width, area.height).Contains(WorldToNode(world));
}

bool ExSlider::OnTouchBegan(engine::Touch& touch) {
    // Calls `Widget` and not `Slider`, since this method sets the percentage and reports the
    // change itself.
    if (!Widget::OnTouchBegan(touch)) return false;
    SetPercent(static_cast<int>(std::lround(PercentAt(touch.location))));
    Changed();  // also if the percentage is the same: touching a volume slider, for example, turns the sound on
    m_onClick(this);
    return true;
}

void ExSlider::setMouseEnabled(bool on) {
    // Returns early so that a repeated call doesn't register the listener again.
    if (on == m_mouse.IsOn()) return;
    if (!on) return m_mouse.Stop();
    m_mouse.Listen(this, {.wheel = {this, &ExSlider::OnMouseScroll}});
}

void ExSlider::OnMouseScroll(engine::MouseEvent& event) {
    // The listener belongs to the slider alone, so hidden or disabled parents and the mouse
    // position must be checked here.
    if (IsWholeChainVisible() && IsWholeChainEnabled() && HitTest(event.location)) m_onWheel(this, WheelSteps(event) > 0 ? Onwards : Back);
}

}
