#pragma once
#include <string>

#include "engine/text/Label.h"

namespace PvMobile {

/// A text with an outline, which is a second text behind it.
class LabelOutline : public engine::Node {
public:
    static LabelOutline* create(const std::string& text, const std::string& font, float fontSize, engine::Size dimensions = {},
                                engine::AlignX alignX = engine::AlignX::Left, engine::AlignY alignY = engine::AlignY::Top);
    using Node::Init;
    bool Init(const std::string& text, const std::string& font, float fontSize, engine::AlignX alignX, engine::AlignY alignY);

    /// Adds the outline, or changes an existing one.
    void enableOutline(engine::Rgba colour, int width);
    void setString(const std::string& text);  // also sets the node's size, which is zero before the first call
    const std::string& getString() const { return m_main->Text(); }

    // Colour and rotation apply only to the text in front, not to the outline.
    void SetColour(engine::Rgb colour) override { m_main->SetColour(colour); }
    using Node::SetRotation;
    void SetRotation(float degrees) override { m_main->SetRotation(degrees); }
    void StopAllActions() override;

private:
    engine::Strong<engine::Label> m_main, m_outline;
};

}
