#pragma once
#include "engine/tree/Node.h"

namespace LumoMJ {

/// The four walls. In the sixteen-tile game, tiles 0 to 35 are in front of the local player, and the others follow clockwise. A tile with
/// an even number lies on the next one.
class SquatCard : public engine::Node {
public:
    static std::string NameOf(int index);

    using Node::Init;
    bool Init(int gameType);
    void setTopSquatNode(engine::Node* parent);  // moves the opposite player's wall to this node

    engine::Node* GetSquatMJ(std::string_view name) const;  // null if there is no such tile
    /// Shows or hides a tile, and removes its mark. Returns true if the tile is or was visible.
    bool ShowSquatMJ(std::string_view name, bool show);
    void SetTailSquatMJ(std::string_view name);  // marks a tile by darkening it

private:
    engine::Node* FindBySeat(std::string_view name) const;

    bool m_bySeat = false;
    engine::Strong<engine::Node> m_center, m_top;
};

}
