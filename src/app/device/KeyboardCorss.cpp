#include "app/device/KeyboardCorss.h"

#include "app/device/HostMethods.h"
#include "app/device/KeyboardMgr.h"
#include "engine/Loop.h"

namespace PvMobile {
namespace {

std::int32_t NextNumber() {
    static std::int32_t last = 0;
    return ++last;
}

struct HostArea {
    std::int32_t x, y, width, height;
};

// The host measures `y` from the top of the screen.
HostArea ToHost(const engine::Rect& area) {
    const float top = engine::Screen::WindowSize().height - area.origin.y - area.size.height;
    return {static_cast<std::int32_t>(area.origin.x), static_cast<std::int32_t>(top), static_cast<std::int32_t>(area.size.width),
            static_cast<std::int32_t>(area.size.height)};
}

}

KeyboardCorss* KeyboardCorss::CreateKeyboard(KeyboardCorssCallbacks* callbacks) {
    auto* field = new KeyboardCorss(callbacks);
    field->ReleaseLater();
    return field;
}

KeyboardCorss::KeyboardCorss(KeyboardCorssCallbacks* callbacks) : m_number(NextNumber()), m_callbacks(callbacks) {
    KeyboardMgr::Instance()->AddKeyboardToMgr(this);
}

KeyboardCorss::~KeyboardCorss() {
    if (auto* manager = KeyboardMgr::Instance()) manager->RemoveKeyboardFromMgr(this);
    CallHost("KeyboardMgr.RemoveJavaKeyboard", m_number);
}

void KeyboardCorss::CreateText(const engine::Rect& area, bool flag, int) {
    const auto [x, y, width, height] = ToHost(area);
    CallHost("KeyboardMgr.CreateJavaKeyboard", m_number, x, y, width, height, std::int32_t(flag));
}

void KeyboardCorss::ChangeTextSize(const engine::Rect& area) {
    const auto [x, y, width, height] = ToHost(area);
    CallHost("KeyboardMgr.ChangeTextAreaWithJavaKeyboard", m_number, x, y, width, height);
}

void KeyboardCorss::SetString(const std::string& text) { CallHost("KeyboardMgr.SetStringWithJavaKeyboard", m_number, text); }

std::string KeyboardCorss::GetText() const {
    std::string text = HostText();
    return text == m_placeholder ? std::string() : text;
}

void KeyboardCorss::SetTextStyle(const std::string& font, float size, std::int32_t value) {
    CallHost("KeyboardMgr.SetTextStyleWithJavaKeyboard", m_number, font, size, value);
}

void KeyboardCorss::SetTextFieldSecure(bool secure) {
    if (secure) CallHost("KeyboardMgr.SetTextIsSecureWithJavaKeyboard", m_number);
}

void KeyboardCorss::SetUseNumberType() { CallHost("KeyboardMgr.UseNumberTypeWithJavaKeyboard", m_number); }

void KeyboardCorss::SetPlaceHolder(const std::string& text, engine::Rgb colour) {
    m_placeholder = text;
    m_placeholderColour = colour;
    CallHost("KeyboardMgr.SetPlaceHolderWithJavaKeyboard", m_number, text, std::int32_t(colour.r), std::int32_t(colour.g),
             std::int32_t(colour.b));
}

void KeyboardCorss::Focus() { CallHost("KeyboardMgr.SetFocusWithJavaKeyboard", m_number); }
void KeyboardCorss::CloseKeyboard() { CallHost("KeyboardMgr.CloseKeyboardWithJavaKeyboard", m_number); }

void KeyboardCorss::setVisible(bool visible, bool fromManager) {
    SetVisible(visible);
    if (!fromManager) KeyboardMgr::Instance()->ChangeKeyboardVisible(this, visible);
    CallHost("KeyboardMgr.SetIsVisibleWithJavaKeyboard", m_number, visible);
}

void KeyboardCorss::OnBeginEditing() {
    if (HostText() == m_placeholder) {
        SetString("");
        SetHostColour(m_textColour);
        m_showsPlaceholder = false;
    }
    m_callbacks->OnBeginEditing(this);
}

void KeyboardCorss::OnEndEditing() {
    if (HostText().empty()) {
        SetString(m_placeholder);
        SetHostColour(m_placeholderColour);
        m_showsPlaceholder = true;
    }
    m_callbacks->OnEndEditing(this);
}

void KeyboardCorss::OnTextInsert(int first, int second, const std::string& text) {
    if (m_showsPlaceholder) {
        SetHostColour(m_textColour);
        m_showsPlaceholder = false;
    }
    m_callbacks->OnTextInsert(this, first, second, text);
}

std::string KeyboardCorss::HostText() const { return CallHost<std::string>("KeyboardMgr.GetTextWithJavaKeyboard", m_number); }

void KeyboardCorss::SetHostColour(engine::Rgb colour) {
    CallHost("KeyboardMgr.SetTextColorWithJavaKeyboard", m_number, std::int32_t(colour.r), std::int32_t(colour.g), std::int32_t(colour.b));
}

}
