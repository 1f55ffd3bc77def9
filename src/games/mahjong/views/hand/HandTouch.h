#pragma once
#include "engine/Geometry.h"

namespace LumoMJ {

class TouchMj;

/// Handles touches on the local player's hand. A touch raises a tile. A second tap discards it, or chooses it for a claim. A drag upwards
/// also discards it. During the exchange, a touch picks a tile or takes it back.
class HandTouch {
public:
    enum class State { Idle, Down, Dragged, TappedAgain };

    explicit HandTouch(TouchMj& hand) : m_hand(hand) {}

    bool Began(engine::Vec2 point);
    void Moved(engine::Vec2 point);
    void Ended(engine::Vec2 point);
    void Cancelled();
    void Reset();

    State GetState() const { return m_state; }
    int Selected() const { return m_selected; }  // slot of the selected tile; -1 if there is none
    bool IsLifted() const { return m_lifted; }
    bool IsUntouched() const { return m_state == State::Idle && !m_lifted; }
    engine::Vec2 LastDragPoint() const { return m_lastDrag; }

    /// Raises the tile at the point where the touch began. Returns true if there is one and the hand takes touches.
    bool onMousePosition();

private:
    void Select(int slot);
    void ShowEqualTiles(engine::Vec2 point);
    void Drag(int slot, engine::Vec2 point);
    void UseSelected(bool dragged);
    void AbandonDrag();

    TouchMj& m_hand;
    State m_state = State::Idle;
    engine::Vec2 m_begin, m_lastDrag;
    int m_beginSlot = -1, m_selected = -1;
    int m_hoverSlot = -1, m_hoverLift = 0;
    bool m_lifted = false;
};

}
