#pragma once
#include <string>
#include <vector>

#include "engine/widgets/TextWidget.h"
#include "engine/widgets/Widget.h"

/// A text widget that can have an outline. The outline consists of copies behind the text, each with a shadow to one side.
class ExText : public engine::TextWidget {
public:
    static ExText* Create() { return engine::Make<ExText>(); }
    static ExText* createWithText(engine::TextWidget* source);  // null if `source` is null
    /// Replaces the text with this name by an `ExText` that looks the same. Null if there is no such text.
    static ExText* GetView(engine::Node* root, const std::string& name);

    /// Creates an outline that is `width` points wide, from four copies of the text for each point. If this text has no parent yet, call
    /// `showOutline` when it has one.
    void createWin32Outline(engine::Rgba colour, int width);
    bool showOutline();  // returns false if this text has no parent
    void clearOutline();
    void setString(const std::string& text);
    const std::string& getString() const { return Text(); }

    // These functions also change the copies that form the outline.
    void SetScale(float x, float y) override;
    using Node::SetScale;
    void SetPosition(engine::Vec2 position) override;
    using Node::SetPosition;
    void SetAnchor(engine::Vec2 anchor) override;
    using Node::SetAnchor;
    void SetContentSize(engine::Size size) override;
    void SetIgnoresContentSize(bool on) override;

private:
    engine::TextWidget* createShadow(engine::Size offset);
    template <class F>
    void Each(F call) {
        for (const auto& copy : m_copies) call(*copy);
    }

    engine::Rgba m_outlineColour{0, 0, 0};
    std::vector<engine::Strong<engine::TextWidget>> m_copies;
};
