#pragma once
#include <vector>

namespace PvMobile {

/// Something that looks different under the mouse. At most one of all is hovered.
class MouseObj {
public:
    enum class State {
        None = 0,  // never looked at yet
        Normal = 1,
        Pressed = 2,
        Disabled = 3,
        Hover = 4,
        Held = 5,  // like disabled, it isn't left for the normal one by itself
    };

    MouseObj();
    virtual ~MouseObj();
    MouseObj(const MouseObj&) = delete;

    State GetState() const { return m_state; }
    bool ChangeState(State state);  // false: it was so already. Entering `Hover` ends the hover of all others.
    virtual void UnHover() = 0;

protected:
    bool KeepsState() const { return m_state == State::Disabled || m_state == State::Held; }

private:
    State m_state = State::None;
};

/// Knows all of them. `Velkor::Singleton<MouseObjMgr>`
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
