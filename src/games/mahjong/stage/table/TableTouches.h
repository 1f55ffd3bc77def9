#pragma once
#include <array>

#include "engine/input/Input.h"
#include "engine/tree/Node.h"

namespace LumoMJ {

class TableScene;

/// What a finger or the right button does apart from hand and buttons: a look at the other players, and the HUD's explanations.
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
    std::array<engine::Strong<engine::Node>, 3> m_others;  // the areas of views 1 to 3
};

}
