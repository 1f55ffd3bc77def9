#include "ui/layout/OrderObjectNode.h"

void OrderObjectNode::AddLabel(const std::string& text, const std::string& font, float fontSize, engine::Rgb colour, engine::AlignY align) {
    auto* label = engine::Label::Create(text, font, fontSize, {}, engine::AlignX::Left, align);
    label->SetTextColour(colour);
    AddChild(label);
    LineUp();
}

void OrderObjectNode::AddSprite(engine::Sprite* sprite) {
    if (!sprite) return;
    AddChild(sprite);
    LineUp();
}

void OrderObjectNode::SetAlign(NodeAlign align) {
    m_align = align;
    LineUp();
}

void OrderObjectNode::LineUp() {
    const float share = m_align == ALIGN_BOTTOM ? 0 : m_align == ALIGN_TOP ? 1 : 0.5f;
    float height = 0, x = 0;
    for (const auto& node : Children()) height = std::max(height, node->ContentSize().height);
    for (const auto& node : Children()) {
        node->SetAnchor(0, share);
        node->SetPosition(x, height * share);
        x += node->ContentSize().width;
    }
    SetContentSize({x, height});
}

void OrderObjectNode::ClearNodes() {
    RemoveAllChildren();
    SetContentSize({});
}

void OrderObjectNode::RunNodesAction(engine::Action* action) {
    for (const auto& node : Children()) node->RunAction(action->Clone());
}

void OrderObjectNode::StopNodesAllActions() {
    for (const auto& node : Children()) node->StopAllActions();
}
