#pragma once
#include "engine/Widget.h"

namespace engine {

class EditBox;

class EditListener {
public:
    virtual ~EditListener() = default;
    virtual void OnEditBegan(EditBox*) {}  // may empty the field
    virtual void OnEditEnded(EditBox*) {}
    virtual void OnEditChanged(EditBox*, const std::string&) {}
    virtual void OnEditReturn(EditBox*) {}
};

/// A field that a player types into. On a desktop the layer draws it and takes the keys.
class EditBox : public Widget {
public:
    enum class Kind { Any, SingleLine, Email, Decimal };
    static EditBox* Create(Size size, const std::string& ground = {});  // a nine-sliced picture
    EditBox();
    ~EditBox() override;

    const std::string& Text() const { return m_text; }
    void SetText(const std::string& text);
    void SetFont(const std::string& font, float size);
    void SetTextColour(Rgb colour);
    void SetPlaceholder(const std::string& text);
    void SetPlaceholderFont(const std::string& font, float size);
    void SetPlaceholderColour(Rgb colour);
    void SetMaxLength(int characters);  // 0: any
    int MaxLength() const { return m_maxLength; }
    void SetKind(Kind kind) { m_kind = kind; }
    void SetMasked(bool on);                                                 // a password
    void SetSensitive(bool on) { m_sensitive = on; }                         // the keyboard learns nothing
    void SetCorrections(bool on) { m_corrections = on; }                     // and capitals
    void SetListener(EditListener* listener) { m_editListener = listener; }  // outlives the box, or takes itself out

    bool IsEditing() const { return m_editing; }
    void BeginEditing();
    void EndEditing();

protected:
    void Released() override;
    void OnExit() override;
    void OnFrame(float dt) override;
    void OnSizeChanged() override;
    void SetVisible(bool visible) override;

private:
    friend class TextEntry;  // brings what is typed
    void Type(const std::string& utf8);
    void Erase();
    void Return();
    void ShowText();

    std::string m_text, m_placeholder;
    Strong<NineSlice> m_ground;
    Strong<Label> m_label, m_hint;
    Strong<Node> m_cursor;
    EditListener* m_editListener = nullptr;
    int m_maxLength = 0;
    Kind m_kind = Kind::Any;
    bool m_masked = false, m_sensitive = false, m_corrections = true, m_editing = false;
    float m_blink = 0;
};

}
