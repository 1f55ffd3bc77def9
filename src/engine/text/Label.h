#pragma once
#include <string>

#include "engine/pictures/Texture.h"
#include "engine/text/SystemFont.h"
#include "engine/tree/Node.h"

namespace engine {

enum class AlignX : std::uint8_t { Left = 0, Centre = 1, Right = 2 };
enum class AlignY : std::uint8_t { Top = 0, Centre = 1, Bottom = 2 };

/// A text in the system font. Its size is known as soon as it is made or changed.
class Label : public Node {
public:
    /// The text wraps at the width of `box`. If the width is 0, the label is as wide as the text. If the height is 0, it is as high as the
    /// lines.
    static Label* Create(const std::string& text, const std::string& font, float size, Size box = {}, AlignX alignX = AlignX::Left,
                         AlignY alignY = AlignY::Top);
    Label();
    ~Label() override;
    bool Init(const std::string& text, const std::string& font, float size, Size box = {}, AlignX alignX = AlignX::Left,
              AlignY alignY = AlignY::Top);
    using Node::Init;

    const std::string& Text() const { return m_text; }
    void SetText(const std::string& text);
    const std::string& Font() const { return m_font; }
    void SetFont(const std::string& font);
    float FontSize() const { return m_fontSize; }
    void SetFontSize(float size);
    Size Box() const { return m_box; }
    void SetBox(Size box);
    AlignX GetAlignX() const { return m_alignX; }
    AlignY GetAlignY() const { return m_alignY; }
    void SetAlign(AlignX x, AlignY y);
    Rgba TextColour() const { return m_textColour; }  // the node's own colour tints it in addition
    void SetTextColour(Rgba colour);
    void SetOutline(Rgba colour, int width);
    void SetShadow(Rgba colour, Size offset, int blur = 0);
    void SetGlow(Rgba colour);
    void CopyFrom(const Label& other);  // copies what this class adds to `Node`; `Node::TakeFrom` copies the rest
    int LineCount() const;

    /// Measures a text without making a node for it.
    static Size Measure(const std::string& text, const std::string& font, float size, float width = 0);

protected:
    void Draw(Renderer& renderer) override;

private:
    struct Layout;
    void Changed();
    void MakeQuads(const Renderer& renderer, float scale);
    void AddPass(const Renderer& renderer, const SystemFont::Style& style, float scale, Size offset, Rgba colour, bool outline);

    std::string m_text, m_font;
    float m_fontSize = 0;
    Size m_box;
    AlignX m_alignX = AlignX::Left;
    AlignY m_alignY = AlignY::Top;
    Rgba m_textColour, m_outline, m_shadow, m_glow;
    int m_outlineWidth = 0, m_shadowBlur = 0;
    Size m_shadowOffset;
    bool m_hasShadow = false, m_hasGlow = false;
    std::unique_ptr<Layout> m_layout;
};

}
