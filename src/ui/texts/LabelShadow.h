#pragma once
#include <string>

#include "engine/text/Label.h"

namespace PvMobile {

/// A text with a shadow, which is a copy behind it. Anchor, rotation and actions apply to the two texts, not to this node.
class LabelShadow : public engine::Node {
public:
    static LabelShadow* Create(const std::string& text, engine::Size dimensions, engine::AlignX align, const std::string& font,
                               float fontSize, engine::Rgb colour, engine::Rgb shadowColour, engine::Vec2 shadowOffset);
    using Node::Init;
    bool Init(engine::Label* main, engine::Label* shadow, engine::Vec2 shadowOffset);

    void setString(const std::string& text);
    const std::string& getString() const { return m_main->Text(); }
    int getStringNumLines() const { return m_main->LineCount(); }
    void setSystemFontSize(float size);

    void SetRotation(float degrees) override;
    void SetAnchor(engine::Vec2 anchor) override;
    using Node::RunAction;
    using Node::SetAnchor;
    engine::Action* RunAction(engine::Action* action) override;
    void StopAllActions() override;

private:
    engine::Strong<engine::Label> m_main, m_shadow;
};

}
