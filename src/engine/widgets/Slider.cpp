/*
 * Turns the x position of a touch into a whole percentage and shows it with a bar, a progress
 * picture and a ball. A touch goes through Follow, PercentAt and SetPercent to Place, which
 * positions the ball and sizes the progress. Changes of size, slicing or ball picture call Place
 * again, because its results depend on them. The callback for changes is called from Follow, not
 * from SetPercent.
 */
#include "engine/widgets/Slider.h"

#include <cmath>

#include "engine/pictures/NineSlice.h"
#include "engine/pictures/Sprite.h"
#include "engine/system/Missing.h"
#include "engine/tree/ClippingNode.h"

namespace engine {

Slider* Slider::Create() { return Make<Slider>(); }

Slider::Slider()
    : m_bar(NineSlice::Create(nullptr)),
      m_progress(NineSlice::Create(nullptr)),
      m_progressPart(ClippingRectNode::Create({})),
      m_ball(Sprite::Create()) {
    AddInner(m_bar, 0);
    AddInner(m_progressPart, 0);
    AddInner(m_ball, 0);
    m_progressPart->AddChild(m_progress);
    // The progress picture is a child of the clipping node, which has to hand the slider's opacity
    // and colour on to it.
    m_progressPart->SetPassesOpacity(true);
    m_progressPart->SetPassesColour(true);
    // Lets the progress picture grow from the left end instead of its middle.
    m_progress->SetAnchor(0, 0);
    SetSliced(false);
}

Slider::~Slider() = default;

bool Slider::Init() {
    SetTouchEnabled(true);
    return Widget::Init();
}

// --- Pictures

void Slider::SetBar(const std::string& frameOrFile) {
    if (!m_bar->SetPicture(frameOrFile)) ReportMissing("picture", frameOrFile);
    UpdateSize();
}

void Slider::SetProgress(const std::string& frameOrFile) {
    if (!m_progress->SetPicture(frameOrFile)) ReportMissing("picture", frameOrFile);
    UpdateSize();
}

void Slider::SetBall(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    m_ballNormal = SpriteFrames::FrameOrFile(normal);
    // Null means that there is no picture of its own for this state; ShowBall then uses the normal
    // one.
    m_ballPressed = pressed.empty() ? nullptr : SpriteFrames::FrameOrFile(pressed);
    m_ballDisabled = disabled.empty() ? nullptr : SpriteFrames::FrameOrFile(disabled);
    if (!m_ballNormal) ReportMissing("picture", normal);
    UpdateShown();
}

void Slider::SetSliced(bool on) {
    m_bar->SetSliced(on);
    m_progress->SetSliced(on);
    Place();
}

void Slider::ShowBall(SpriteFrame* frame) {
    m_ball->SetPicture(frame ? frame : m_ballNormal.Get());
    Place();
}

void Slider::ShowNormal() { ShowBall(m_ballNormal); }
void Slider::ShowPressed() { ShowBall(m_ballPressed); }
void Slider::ShowDisabled() { ShowBall(m_ballDisabled); }

// --- Places

Size Slider::OwnSize() const { return m_bar->Frame() ? m_bar->OriginalSize() : CustomSize(); }

void Slider::OnSizeChanged() {
    m_bar->SetContentSize(ContentSize());
    m_bar->SetPosition(ContentSize().At(0.5f, 0.5f));
    Place();
}

float Slider::BarLength() const { return ContentSize().width; }

float Slider::BallPlace(float share) const { return BarLength() * share; }

void Slider::Place() {
    // At 25 percent of a length of 200, the ball is at x = 50 and the clipping area is 50 wide. A
    // sliced progress picture is then 50 wide as well, any other one 200.
    const float share = static_cast<float>(m_percent) / 100, length = BarLength(), height = ContentSize().height;
    m_ball->SetPosition(BallPlace(share), height / 2);
    // A sliced progress picture gets longer with the percentage. Any other one has its full length and is clipped.
    m_progress->SetContentSize({m_progress->IsSliced() ? length * share : length, height});
    m_progressPart->SetContentSize({length * share, height});
    m_progressPart->SetVisible(m_percent > 0);
}

void Slider::SetPercent(int percent) {
    // Values outside 0 to 100 are limited, not refused. Code that calls this gets no callback.
    m_percent = std::clamp(percent, 0, 100);
    Place();
}

float Slider::PercentAt(Vec2 world) const {
    const float length = BarLength();
    // A bar without length gives 0 instead of a division by zero. On a length of 200, x = 51 gives
    // 25.5, which Follow rounds to 26.
    return length > 0 ? std::clamp(WorldToNode(world).x / length * 100, 0.0f, 100.0f) : 0;
}

void Slider::Changed() { m_onChange(this, 0); }

// --- Touches

bool Slider::HitTest(Vec2 world) {
    // The ball may stick out of the slider's own area, so a touch on it counts too. Its bounding
    // box is in the slider's coordinates, hence the conversion.
    return Widget::HitTest(world) || (m_ball->IsVisible() && m_ball->BoundingBox().Contains(WorldToNode(world)));
}

bool Slider::OnTouchBegan(Touch& touch) {
    if (!Widget::OnTouchBegan(touch)) return false;
    // The ball jumps to the finger at once, before any movement.
    Follow(touch);
    return true;
}

void Slider::OnTouchMoved(Touch& touch) {
    Input::TakeOver(touch);  // so that a list around the slider doesn't scroll
    Follow(touch);
    m_onTouch(this, WidgetTouch::Moved);
}

void Slider::Follow(const Touch& touch) {
    const int before = m_percent;
    SetPercent(static_cast<int>(std::lround(PercentAt(touch.location))));
    // Compares whole percentages after rounding, so small movements within the same percent, or
    // beyond an end, don't call the callback.
    if (m_percent != before) Changed();
}

// --- Copies

Widget* Slider::NewOfKind() const { return Slider::Create(); }

void Slider::CopyFrom(Widget* other) {
    // For a widget of another kind, only what the base class copies is taken over.
    if (auto* slider = dynamic_cast<Slider*>(other)) {
        for (const auto& [mine, source] : {std::pair(m_bar, slider->m_bar), std::pair(m_progress, slider->m_progress)}) {
            mine->SetPicture(source->Frame(), source->Middle());
            mine->SetSliced(source->IsSliced());
            mine->SetVisible(source->IsVisible());
        }
        // Takes the pictures for all three states rather than the one on show, as the copy chooses
        // by its own state.
        m_ballNormal = slider->m_ballNormal;
        m_ballPressed = slider->m_ballPressed;
        m_ballDisabled = slider->m_ballDisabled;
        m_ball->SetVisible(slider->m_ball->IsVisible());
        m_percent = slider->m_percent;
        m_onChange = slider->m_onChange;
    }
    Widget::CopyFrom(other);
}

}
