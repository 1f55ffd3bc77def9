/*
 * Shows a text and, to its right, a second label whose dots a repeating timer steps through
 * m_steps. Init must come first, because it creates both labels.
 */
#include "games/table/views/WaitingText.h"

namespace Table {

using namespace PvMobile;

namespace {

constexpr char kTimer[] = "dots";

}

bool WaitingText::Init(const ui::Look& look, float interval, const Dots& dots) {
    m_steps = dots;
    m_interval = interval;
    m_text = ui::MakeText("", look);
    m_dots = ui::MakeText("", look);
    m_text->SetAnchor(look.anchor);
    m_dots->SetAnchor(ui::kLeft);
    AddChild(m_text);
    AddChild(m_dots);
    SetVisible(false);
    return true;
}

void WaitingText::Show(const std::string& text) {
    m_text->SetText(text);
    // Measured after SetText, since the dots begin at the new text's right edge.
    const engine::Rect box = m_text->BoundingBox();
    m_dots->SetPosition(box.MaxX(), box.Centre().y);
    SetVisible(true);
    EndTimer(kTimer);
    Every(kTimer, m_interval, {this, [this](float) { UpdateWaitDot(); }});
}

void WaitingText::Hide() {
    SetVisible(false);
    EndTimer(kTimer);
}

// The count runs on from one Show to the next; with four steps, count 4 wraps to step 0.
void WaitingText::UpdateWaitDot() { m_dots->SetText(m_steps[m_count++ % m_steps.size()]); }

}
