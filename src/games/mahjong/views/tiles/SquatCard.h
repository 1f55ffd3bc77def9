#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// The four walls. Tiles 0 to 35 lie before the own seat, and the others follow clockwise; an even one lies on the next.
class SquatCard : public engine::Node {
public:
    static std::string NameOf(int index);

    using Node::Init;
    bool Init(int gameType);
    void setTopSquatNode(engine::Node* parent);  // the far wall moves there

    engine::Node* GetSquatMJ(std::string_view name) const;  // null: there is none
    /// Also takes its mark away. Answers whether the tile is or was visible.
    bool ShowSquatMJ(std::string_view name, bool show);
    void SetTailSquatMJ(std::string_view name);

private:
    engine::Node* FindBySeat(std::string_view name) const;

    bool m_bySeat = false;
    engine::Strong<engine::Node> m_center, m_top;
};

}
