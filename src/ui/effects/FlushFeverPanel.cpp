/*
 * Ties together the bar of suits, the frame with the number of games and the announcement. The
 * announcement is a child of `parentLayer`, while the other parts belong to the panel.
 * `SetFlushFever` has to come before `ShowEffect`, which reads the stored suit; `OnFlushFeverGame`
 * then updates the number and the suits, and `FlushFeverEnd` takes the frame away.
 */
#include "ui/effects/FlushFeverPanel.h"

#include "engine/pictures/Sprite.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

/// Position and text styles of the frame, the picture that shows how many free games are left.
struct FrameLook {
    engine::Vec2 place;  // the frame's position on the screen
    float textHeight;    // the texts' vertical position, as a fraction of the frame's height
    ui::Look text, count;
};
const FrameLook kLooks[] = {
    {{0.5f, 0.72f}, 0.5f, {.size = 30, .colour = {245, 245, 245}}, {.size = 30, .colour = {252, 243, 104}}},
    {{0.875f, 0.495f},
     0.58f,
     {.size = 26, .colour = {220, 220, 220}, .outline = engine::Rgb{6, 0, 1}},
     {.size = 26, .colour = {255, 255, 0}, .outline = engine::Rgb{6, 0, 1}}},
};

}

bool FlushFeverPanel::Init(engine::Node* parentLayer, int z, FLUSH_FEVER_TYPE type, const std::string& frameImage) {
    if (!Layer::Init()) return false;
    // The comparison gives the index: 1 for dragon-gate, 0 for any other type. The order of
    // `kLooks` must match.
    const FrameLook& look = kLooks[type == FEVER_DRAGON_GATE];
    m_frame = engine::Sprite::Create(frameImage);
    m_frame->SetPosition(DisplayFix::Percent(look.place));
    m_frame->SetVisible(false);
    AddChild(m_frame);
    auto* text = ui::MakeText("免費      局", look.text);  // the gap is for the number of games
    text->SetPosition(DisplayFix::Percent(m_frame, {0.5f, look.textHeight}));
    m_frame->AddChild(text);
    m_count = ui::MakeText("0", look.count);
    // Slightly right of the middle, where the text leaves its gap. As a separate label, the number
    // has its own colour and can change alone.
    m_count->SetPosition(DisplayFix::Percent(m_frame, {0.56f, look.textHeight}));
    m_frame->AddChild(m_count);

    m_logo = FlushFeverLogo::Create();
    m_logo->SetPosition(DisplayFix::Percent({0.5f, 0.8f}));
    AddChild(m_logo);
    m_effect = FlushFeverEffect::Create();
    m_effect->SetAnchor(0.5f, 0.5f);
    m_effect->SetPosition(DisplayFix::Center());
    // Without a parent the effect isn't in the tree, but `m_effect` still holds it, so the methods
    // below can use it.
    if (parentLayer) parentLayer->AddChild(m_effect, z);
    return true;
}

void FlushFeverPanel::SetFeverMin(unsigned min, unsigned max) {
    m_feverMin = min;
    m_feverMax = max;
}

void FlushFeverPanel::CheckFlushFeverLogo(unsigned bet) {
    // Both limits belong to the range: with 100 and 500, a stake of 500 lights the bar and 501
    // doesn't. With 100 and 0, everything from 100 up does.
    m_logo->SetLogoLight(bet >= m_feverMin && (m_feverMax == 0 || bet <= m_feverMax));
}

void FlushFeverPanel::ShowEffect() {
    m_frame->SetVisible(true);
    m_effect->ShowEffect(m_suit);
}

void FlushFeverPanel::ResetEffect() { m_effect->ResetEffect(); }

void FlushFeverPanel::SetFreeNum(unsigned count) { m_count->SetText(std::to_string(count)); }

// `suits` must point to at least four values. A false doesn't turn off a suit that was lit before;
// that waits for `FlushFeverEnd`.
void FlushFeverPanel::OnFlushFeverGame(unsigned count, const bool* suits) {
    SetFreeNum(count);
    for (int suit = 0; suit < SUIT_NONE; ++suit)
        if (suits[suit]) m_logo->SetSuitLight(suit);
}

// Leaves the announcement alone; `ResetEffect` is what hides it.
void FlushFeverPanel::FlushFeverEnd() {
    m_frame->SetVisible(false);
    m_logo->ResetLogo();
}

}
