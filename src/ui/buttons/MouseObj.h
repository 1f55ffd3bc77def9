#pragma once
#include <vector>

namespace PvMobile {

/// Base of objects that look different while the mouse is over them. At most one object is hovered at a time.
class MouseObj {
public:
    enum class State {
        None = 0,  // state of a new object, before the first change
        Normal = 1,
        Pressed = 2,
        Disabled = 3,
        Hover = 4,
        Held = 5,  // like `Disabled`, this state doesn't change back to `Normal` by itself
    };

    MouseObj();
    virtual ~MouseObj();
    MouseObj(const MouseObj&) = delete;

    State GetState() const { return m_state; }
    /// Returns false if the object already has this state. An object that is hovered ends the hover state of all others.
    bool ChangeState(State state);
    virtual void UnHover() = 0;

protected:
    bool KeepsState() const { return m_state == State::Disabled || m_state == State::Held; }

private:
    State m_state = State::None;
};

/// The list of all `MouseObj`s. Use it through `Velkor::Singleton<MouseObjMgr>`.
class MouseObjMgr {
public:
    void AddObject(MouseObj* object);
    void RmoveObject(const MouseObj* object);
    void UnHoverObjects(const MouseObj* except = nullptr);

private:
    bool Has(const MouseObj* object) const;
    std::vector<MouseObj*> m_objects;
};

}
