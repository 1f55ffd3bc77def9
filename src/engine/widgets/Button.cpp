/*
 * Shows one of three pictures, for the normal, pressed and disabled state, with an optional title
 * in front. Pictures and title are inner parts. `SetLook` stores a picture, `Fit` works out the
 * scale that suits the button's size and keeps it in `fitted`, and the `Show` functions pick the
 * visible picture and set its scale from `fitted`. Whatever changes a picture's scale must
 * therefore start from `fitted`, or the picture loses its fit.
 */
#include "engine/widgets/Button.h"

#include "engine/motion/Action.h"
#include "engine/pictures/NineSlice.h"
#include "engine/system/Missing.h"
#include "engine/text/Label.h"

namespace engine {
namespace {

constexpr float kGrowth = 0.1f;  // how much a pressed button grows

}

Button* Button::Create(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    return Make<Button>(normal, pressed, disabled);
}

Button::Button() = default;
Button::~Button() = default;

bool Button::Init(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    if (!Widget::Init()) return false;
    SetPictures(normal, pressed, disabled);
    SetTouchEnabled(true);
    return true;
}

// --- Pictures

void Button::SetPictures(const std::string& normal, const std::string& pressed, const std::string& disabled) {
    SetNormalPicture(normal);
    SetPressedPicture(pressed);
    SetDisabledPicture(disabled);
}

void Button::SetNormalPicture(const std::string& frameOrFile) { SetLook(m_normal, frameOrFile); }
void Button::SetPressedPicture(const std::string& frameOrFile) { SetLook(m_pressed, frameOrFile); }
void Button::SetDisabledPicture(const std::string& frameOrFile) { SetLook(m_disabled, frameOrFile); }
void Button::SetNormalPicture(SpriteFrame* frame) { SetLook(m_normal, frame); }
void Button::SetPressedPicture(SpriteFrame* frame) { SetLook(m_pressed, frame); }
void Button::SetDisabledPicture(SpriteFrame* frame) { SetLook(m_disabled, frame); }

void Button::SetLook(Look& look, const std::string& frameOrFile) {
    SpriteFrame* frame = SpriteFrames::FrameOrFile(frameOrFile);
    // An unknown name is reported and leaves the old picture in place. Only an empty name may go
    // on with a null frame, which removes the picture.
    if (!frame && !frameOrFile.empty()) return ReportMissing("picture", frameOrFile);
    SetLook(look, frame);
}

void Button::SetLook(Look& look, SpriteFrame* frame) {
    if (!frame) {
        if (look.picture) RemoveInner(look.picture);
        look = {};
    } else if (look.picture) {
        look.picture->SetPicture(frame, m_middle);
    } else {
        look.picture = NineSlice::Create(frame, m_middle);
        AddInner(look.picture, 0);
        if (m_title) AddInner(m_title, 0);  // moves the title in front of the new picture
    }
    if (look.picture) {
        look.picture->SetSliced(m_sliced);
        look.textureSize = look.picture->OriginalSize();
    }
    UpdateSize();
    UpdateShown();
}

void Button::SetSliced(bool on) {
    // Needed for more than speed: a second call with true would overwrite `m_ignoredSize` with the
    // false set by the first.
    if (on == m_sliced) return;
    m_sliced = on;
    for (Look* look : m_looks) {
        if (look->picture) look->picture->SetSliced(on);
    }
    if (on) m_ignoredSize = IgnoresContentSize();
    SetIgnoresContentSize(on ? false : m_ignoredSize);
}

void Button::SetMiddle(const Rect& middle) {
    m_middle = middle;
    for (Look* look : m_looks) {
        if (look->picture) look->picture->SetMiddle(middle);
    }
}

Size Button::OwnSize() const {
    // The normal picture decides, even while another one is shown. Without it, the title's size
    // counts unless a custom size is set.
    if (m_normal.IsSet()) return m_normal.textureSize;
    return m_title && CustomSize() == Size{} ? m_title->ContentSize() : CustomSize();
}

void Button::OnSizeChanged() {
    // Hidden pictures are fitted too, so that a change of state needs no new fitting.
    for (Look* look : m_looks) Fit(*look);
    if (m_title) m_title->SetPosition(ContentSize().At(0.5f, 0.5f));
}

void Button::Fit(Look& look) {
    if (!look.IsSet()) return;
    const Size size = ContentSize(), texture = look.textureSize;
    look.fitted = {1, 1};
    if (m_sliced) {
        // A sliced picture takes the size itself, so its scale stays 1.
        look.picture->SetContentSize(size);
    } else {
        look.picture->SetContentSize(texture);
        const bool scales = !IgnoresContentSize();
        // A texture of 100 x 40 on a button of 200 x 40 gives (2, 1).
        if (scales && texture.width > 0 && texture.height > 0) look.fitted = {size.width / texture.width, size.height / texture.height};
    }
    look.picture->SetScale(look.fitted.x, look.fitted.y);
    look.picture->SetPosition(size.At(0.5f, 0.5f));
}

// --- States

void Button::ShowLook(const Look& look) {
    for (const Look* one : m_looks) {
        if (!one->picture) continue;
        // Compares addresses, so `look` must be one of the button's own looks; a copy would hide
        // them all.
        one->picture->SetVisible(one == &look);
        // Ended before the scale is reset, since a running `ScaleTo` would go on changing it.
        one->picture->StopAllActions();
        one->picture->SetScale(one->fitted.x, one->fitted.y);
        one->picture->SetGrey(false);
    }
    if (!m_title) return;
    m_title->StopAllActions();
    m_title->SetScale(1);
}

void Button::ShowGrown(const Look& look) {
    ShowLook(look);
    // The growth is added, not multiplied: a fitted scale of 2 becomes 2.1.
    if (look.picture) look.picture->SetScale(look.fitted.x + kGrowth, look.fitted.y + kGrowth);
    if (m_title) m_title->SetScale(1 + kGrowth);
}

void Button::ShowNormal() { ShowLook(m_normal); }

void Button::ShowPressed() {
    constexpr float kGrowTime = 0.05f;
    // Without a pressed picture, the normal one grows at once, without an action.
    if (!m_pressed.IsSet()) return ShowGrown(m_normal);
    ShowLook(m_pressed);
    if (!m_pressedAction) return;
    m_pressed.picture->RunAction(ScaleTo(kGrowTime, m_pressed.fitted.x + kGrowth, m_pressed.fitted.y + kGrowth));
    if (m_title) m_title->RunAction(ScaleTo(kGrowTime, 1 + kGrowth));
}

void Button::ShowDisabled() {
    ShowLook(m_disabled.IsSet() ? m_disabled : m_normal);
    // Comes after `ShowLook`, which takes the grey off all pictures.
    if (!m_disabled.IsSet() && m_normal.picture) m_normal.picture->SetGrey(true);
}

// --- Title

Label* Button::TitleLabel() {
    if (!m_title) {
        m_title = Label::Create({}, {}, 20);
        AddInner(m_title, 0);
        m_title->SetPosition(ContentSize().At(0.5f, 0.5f));
    }
    return m_title;
}

std::string Button::Title() const { return m_title ? m_title->Text() : std::string(); }

void Button::SetTitle(const std::string& text) {
    // `Title` doesn't create a label, so setting an empty text on a button without a title ends
    // here and adds none.
    if (text == Title()) return;
    TitleLabel()->SetText(text);
    UpdateSize();
}

void Button::SetTitleFont(const std::string& font, float size) {
    TitleLabel()->SetFont(font);
    // `TitleLabel` has made sure that `m_title` isn't null.
    m_title->SetFontSize(size);
    UpdateSize();
}

void Button::SetTitleColour(Rgb colour) { TitleLabel()->SetTextColour(colour); }

// --- Copies

Widget* Button::NewOfKind() const { return Button::Create(); }

void Button::CopyFrom(Widget* other) {
    if (auto* button = dynamic_cast<Button*>(other)) {
        // Set before the pictures, because `SetLook` reads `m_middle` and `m_sliced`.
        m_middle = button->m_middle;
        m_sliced = button->m_sliced;
        m_ignoredSize = button->m_ignoredSize;
        m_pressedAction = button->m_pressedAction;
        SetLook(m_normal, button->m_normal.picture ? button->m_normal.picture->Frame() : nullptr);
        SetLook(m_pressed, button->m_pressed.picture ? button->m_pressed.picture->Frame() : nullptr);
        SetLook(m_disabled, button->m_disabled.picture ? button->m_disabled.picture->Frame() : nullptr);
        if (button->m_title) TitleLabel()->CopyFrom(*button->m_title);
    }
    Widget::CopyFrom(other);
}

}
