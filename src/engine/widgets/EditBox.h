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
    virtual void OnEditBegan(EditBox*) {}  // may empty the field
    virtual void OnEditEnded(EditBox*) {}
    virtual void OnEditChanged(EditBox*, const std::string&) {}  // by the player
    virtual void OnEditReturn(EditBox*) {}                       // after it ended
};

/// A field of one line that a player types into. The layer draws it and takes the keys; a tap beside it ends the editing,
/// and Tab goes on to the next field.
class EditBox : public Widget {
public:
    enum class Kind { Any, SingleLine, Email, Decimal };                // only the last one refuses characters
    static EditBox* Create(Size size, const std::string& ground = {});  // a nine-sliced picture
    EditBox();
    ~EditBox() override;
    using Widget::Init;
    bool Init(Size size, const std::string& ground);

    const std::string& Text() const { return m_text; }
    void SetText(const std::string& text);  // tells nobody
    void SetFont(const std::string& font, float size);
    void SetTextColour(Rgb colour);
    void SetPlaceholder(const std::string& text);
    void SetPlaceholderFont(const std::string& font, float size);
    void SetMaxLength(int characters);  // 0: any
    void SetKind(Kind kind) { m_kind = kind; }
    void SetMasked(bool on);  // a password
    // Wishes to a phone's keyboard; one with keys neither learns nor corrects.
    void SetSensitive(bool on) { m_sensitive = on; }      // learns nothing
    void SetCorrections(bool on) { m_corrections = on; }  // and capitals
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
    void Replace(std::size_t from, std::size_t count, std::u32string_view with);  // as the player does it
    std::string Shown(std::u32string_view characters) const;
    float WidthOf(std::u32string_view characters) const;
    void ShowText();

    std::string m_text;
    std::u32string m_characters, m_composed;  // the text, and what an input method would put in at the cursor
    std::size_t m_at = 0;                     // the cursor, in characters
    std::vector<bool> m_taken;                // of what was typed: a screen's keyboard takes back also what was refused
    Strong<NineSlice> m_ground;
    Strong<ClippingRectNode> m_room;
    Strong<Label> m_label, m_hint;
    Strong<Node> m_cursor, m_underline;
    Strong<KeyListener> m_keys;  // while editing
    Strong<TouchListener> m_beside;
    Velkor::WatchedPtr<EditListener> m_editListener;
    int m_maxLength = 0;
    Kind m_kind = Kind::Any;
    bool m_masked = false, m_sensitive = false, m_corrections = true, m_hasFont = false, m_hasHintFont = false;
    float m_blink = 0;
};

}
