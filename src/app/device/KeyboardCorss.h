#pragma once
#include <cstdint>
#include <string>

#include "engine/tree/Node.h"

namespace PvMobile {

class KeyboardCorss;

/// Callbacks from a native text field to its screen.
class KeyboardCorssCallbacks {
public:
    virtual bool OnClickDone(KeyboardCorss*) { return true; }
    virtual void OnClickNext(KeyboardCorss*) {}
    virtual void OnClickPrev(KeyboardCorss*) {}
    virtual bool OnBeginEditing(KeyboardCorss*) { return true; }
    virtual bool OnEndEditing(KeyboardCorss*) { return true; }
    virtual bool OnTextInsert(KeyboardCorss*, int, int, std::string) { return true; }
    virtual void OnKeyboardShow(KeyboardCorss*) {}
    virtual void OnKeyboardHide(KeyboardCorss*) {}

protected:
    ~KeyboardCorssCallbacks() = default;
};

/// A text field that the host draws over everything else, so that players type on the device's own keyboard. The host knows it by a
/// running number. No screen uses it: they all have `engine::EditBox`. Main thread only.
class KeyboardCorss : public engine::Node {
public:
    static KeyboardCorss* CreateKeyboard(KeyboardCorssCallbacks* callbacks);  // `callbacks` must outlive the field
    ~KeyboardCorss() override;

    void CreateText(const engine::Rect& area, bool flag, int unused = 0);
    void ChangeTextSize(const engine::Rect& area);
    void SetString(const std::string& text);
    std::string GetText() const;  // empty while the placeholder shows
    void SetTextStyle(const std::string& font, float size, std::int32_t value);
    void SetTextFieldSecure(bool secure);
    void SetUseNumberType();
    void SetUseASCIIType() {}
    void SetPlaceHolder(const std::string& text, engine::Rgb colour);

    void Focus();
    void CloseKeyboard();
    using Node::SetVisible;
    /// Pass false for `fromManager`. Only `KeyboardMgr` passes true, when it hides the field under another view, and when it shows the
    /// field again.
    void setVisible(bool visible, bool fromManager);

    // Reports from the host
    void OnClickDone() { m_callbacks->OnClickDone(this); }
    void OnClickNext() { m_callbacks->OnClickNext(this); }
    void OnClickPrev() { m_callbacks->OnClickPrev(this); }
    void OnKeyboardShow() { m_callbacks->OnKeyboardShow(this); }
    void OnKeyboardHide() { m_callbacks->OnKeyboardHide(this); }
    void OnBeginEditing();
    void OnEndEditing();
    void OnTextInsert(int first, int second, const std::string& text);

private:
    explicit KeyboardCorss(KeyboardCorssCallbacks* callbacks);
    std::string HostText() const;
    void SetHostColour(engine::Rgb colour);

    const std::int32_t m_number;
    KeyboardCorssCallbacks* m_callbacks;
    engine::Rgb m_textColour{0, 0, 0};
    std::string m_placeholder;
    engine::Rgb m_placeholderColour{0, 0, 0};
    bool m_showsPlaceholder = false;
};

}
