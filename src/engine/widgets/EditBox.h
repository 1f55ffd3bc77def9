#pragma once
#include "engine/pictures/NineSlice.h"
#include "engine/widgets/Widget.h"

namespace engine {

class ClippingRectNode;
class Label;
class EditBox;

class EditListener : public Velkor::Watched {
public:
    virtual ~EditListener() = default;
    virtual void OnEditBegan(EditBox*) {}  // called when editing has begun; the listener may change the text
    virtual void OnEditEnded(EditBox*) {}
    virtual void OnEditChanged(EditBox*, const std::string&) {}  // called when the player has changed the text
    virtual void OnEditReturn(EditBox*) {}                       // called after `OnEditEnded` if the player has pressed Return
};

/// A text field with one line. A tap beside it ends the editing, and Tab moves to the next field.
class EditBox : public Widget {
public:
    enum class Kind { Any, SingleLine, Email, Decimal };                // only `Decimal` restricts what the player can type
    static EditBox* Create(Size size, const std::string& ground = {});  // `ground` is the background picture, drawn as a nine-slice
    EditBox();
    ~EditBox() override;
    using Widget::Init;
    bool Init(Size size, const std::string& ground);

    const std::string& Text() const { return m_text; }
    void SetText(const std::string& text);  // doesn't call the listener
    void SetFont(const std::string& font, float size);
    void SetTextColour(Rgb colour);
    void SetPlaceholder(const std::string& text);
    void SetPlaceholderFont(const std::string& font, float size);
    void SetMaxLength(int characters);  // 0 means no limit
    void SetKind(Kind kind) { m_kind = kind; }
    void SetMasked(bool on);  // shows dots instead of the characters, for passwords
    // Settings for a phone's on-screen keyboard. They are stored, but have no effect yet.
    void SetSensitive(bool on) { m_sensitive = on; }      // the keyboard shouldn't learn the typed words
    void SetCorrections(bool on) { m_corrections = on; }  // the keyboard should correct words and begin with a capital letter

    void SetListener(EditListener* listener) { m_editListener = listener; }

    bool IsEditing() const { return m_keys != nullptr; }
    void BeginEditing();
    void EndEditing();
    void SetEnabled(bool on) override;
    void SetVisible(bool visible) override;

protected:
    void Released() override;
    void OnExit() override;
    void OnFrame(float dt) override;
    void OnSizeChanged() override;

private:
    void Press(int key);
    void EditNext();
    void Type(const std::string& utf8);
    void Compose(const std::string& utf8);
    void Replace(std::size_t from, std::size_t count, std::u32string_view with);  // for changes by the player: calls the listener
    std::string Shown(std::u32string_view characters) const;
    float WidthOf(std::u32string_view characters) const;
    void ShowText();

    std::string m_text;
    std::u32string m_characters, m_composed;  // the text; unfinished text of an input method, which is shown at the cursor
    std::size_t m_at = 0;                     // position of the cursor, in characters
    std::vector<bool> m_taken;                // whether each typed character was accepted; on-screen keyboards try to delete refused ones
    Strong<NineSlice> m_ground;
    Strong<ClippingRectNode> m_room;
    Strong<Label> m_label, m_hint;
    Strong<Node> m_cursor, m_underline;
    Strong<KeyListener> m_keys;  // null unless the player is editing
    Strong<TouchListener> m_beside;
    Velkor::WatchedPtr<EditListener> m_editListener;
    int m_maxLength = 0;
    Kind m_kind = Kind::Any;
    bool m_masked = false, m_sensitive = false, m_corrections = true, m_hasFont = false, m_hasHintFont = false;
    float m_blink = 0;
};

}
