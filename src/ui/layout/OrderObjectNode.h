#pragma once
#include <string>

#include "engine/motion/Action.h"
#include "engine/pictures/Sprite.h"
#include "engine/text/Label.h"

/// A row of texts and pictures side by side. The node is as large as the row.
class OrderObjectNode : public engine::Node {
public:
    enum NodeAlign { ALIGN_CENTER, ALIGN_BOTTOM, ALIGN_TOP };
    static OrderObjectNode* Create() { return engine::Make<OrderObjectNode>(); }

    void AddLabel(const std::string& text, const std::string& font, float fontSize, engine::Rgb colour, engine::AlignY align);
    void AddSprite(engine::Sprite* sprite);
    void SetAlign(NodeAlign align);
    void ClearNodes();

    void RunNodesAction(engine::Action* action);  // each child runs a copy
    void StopNodesAllActions();

private:
    void LineUp();
    NodeAlign m_align = ALIGN_CENTER;
};
