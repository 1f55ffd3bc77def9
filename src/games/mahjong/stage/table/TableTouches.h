#pragma once
#include <array>

#include "engine/input/Input.h"
#include "engine/tree/Node.h"

namespace LumoMJ {

class TableScene;

/// Handles touches outside the hand and the buttons. Touching an opponent shows all opponents and the table's rules. Touching the dice or
/// the gold cards in the HUD explains them. Touching the tips icon in the HUD shows or hides the tips. Also handles the right mouse button,
/// which discards the drawn tile or declines an offer.
class TableTouches : public engine::Node {
public:
    static TableTouches* Create(TableScene* table) { return engine::Make<TableTouches>(table); }
    using Node::Init;
    bool Init(TableScene* table);

private:
    bool onTouchBegan(engine::Touch& touch);
    void onTouchEnded(engine::Touch& touch);
    void onMouseDown(engine::MouseEvent& event);

    engine::Weak<TableScene> m_table;
    std::array<engine::Strong<engine::Node>, 3> m_others;  // touch areas of screen seats 1 to 3
};

}
