/*
 * Keeps a list of the existing mouse objects, so that hovering one ends the hover state of the
 * others. Objects enter the list in their constructor and leave it in their destructor, and
 * `ChangeState` goes through it.
 */
#include "ui/buttons/MouseObj.h"

#include <algorithm>

#include "core/Singleton.h"

namespace PvMobile {
namespace {

MouseObjMgr* Mgr() { return Velkor::Singleton<MouseObjMgr>::Instance(); }

}

MouseObj::MouseObj() { Mgr()->AddObject(this); }

MouseObj::~MouseObj() {
    if (Mgr()) Mgr()->RmoveObject(this);  // `Mgr()` is null at the program's end
}

bool MouseObj::ChangeState(State state) {
    if (state == m_state) return false;
    m_state = state;
    if (state == State::Hover) Mgr()->UnHoverObjects(this);
    return true;
}

bool MouseObjMgr::Has(const MouseObj* object) const { return std::find(m_objects.begin(), m_objects.end(), object) != m_objects.end(); }

void MouseObjMgr::AddObject(MouseObj* object) {
    if (!Has(object)) m_objects.push_back(object);
}

void MouseObjMgr::RmoveObject(const MouseObj* object) { std::erase(m_objects, object); }

void MouseObjMgr::UnHoverObjects(const MouseObj* except) {
    // Loops over a copy, since `UnHover` may change the list. `Has` then skips objects that were
    // removed meanwhile.
    const std::vector<MouseObj*> objects = m_objects;
    for (MouseObj* object : objects) {
        if (object != except && Has(object)) object->UnHover();  // the call may delete other objects
    }
}

}
