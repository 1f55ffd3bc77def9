#pragma once
#include <string>
#include <vector>

#include "engine/widgets/TextWidget.h"
#include "engine/widgets/Widget.h"

/// A text of a loaded scene file that can have an outline: copies of itself beneath it, each with a shadow to one side.
class ExText : public engine::TextWidget {
public:
    static ExText* Create() { return engine::Make<ExText>(); }
    static ExText* createWithText(engine::TextWidget* source);  // null for null
    /// Puts one in place of the text of that name. Null, and nothing changes, when there is no such text.
    static ExText* GetView(engine::Node* root, const std::string& name);

    /// Four copies for each point of the width. Without a parent they wait for `showOutline`.
    void createWin32Outline(engine::Rgba colour, int width);
    bool showOutline();  // false without a parent
    void clearOutline();
    void setString(const std::string& text);
    const std::string& getString() const { return Text(); }

    // The copies follow.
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
