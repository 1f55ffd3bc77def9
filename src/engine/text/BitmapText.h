#pragma once
#include "engine/text/Label.h"

namespace engine {

/// A text in a bitmap font: a ".fnt" list with its picture beside it, or a picture with digits. A glyph that is missing is left out.
class BitmapText : public Node {
public:
    static BitmapText* Create(const std::string& text, const std::string& fontFile, float width = 0, AlignX align = AlignX::Left);
    /// The font is a picture of equally wide digits in a row. `first` is the character of the leftmost one.
    static BitmapText* CreateFromStrip(const std::string& text, const std::string& picture, int digitWidth, int digitHeight,
                                       char first = '0');
    BitmapText();
    ~BitmapText() override;

    const std::string& Text() const { return m_text; }
    void SetText(const std::string& text);
    void SetFontFile(const std::string& fontFile);
    void SetAlign(AlignX align);
    void CopyFrom(const BitmapText& other);  // copies what this class adds to `Node`; `Node::TakeFrom` copies the rest

protected:
    void Draw(Renderer& renderer) override;

private:
    struct Font;
    struct Glyph;
    void Changed();

    std::string m_text;
    std::shared_ptr<const Font> m_font;
    std::vector<Glyph> m_glyphs;
    float m_width = 0, m_pointsPerPixel = 1;
    AlignX m_align = AlignX::Left;
};

}
