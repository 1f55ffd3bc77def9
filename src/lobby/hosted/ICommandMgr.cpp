/*
 * Removes one chosen command from a manager's queue, wherever it stands, by searching a snapshot
 * and then refilling the queue without it.
 */
#include "lobby/hosted/ICommandMgr.h"

#include <algorithm>

namespace PvMobile {

bool ICommandMgr::TakeFirstCommand(const std::function<bool(const Pv2::Command&)>& fits, Pv2::Command& out) {
    if (m_commandQueue.IsEmpty()) return false;
    const auto waiting = m_commandQueue.GetSnapshot();
    const auto place = std::find_if(waiting.begin(), waiting.end(), fits) - waiting.begin();
    std::vector<Pv2::Command> rest;
    m_commandQueue.AssignTo(rest);  // `fits` may have emptied the queue
    // If nothing fits, `place` equals the snapshot's size, so `out` stays untouched.
    if (place >= std::ssize(waiting) || place >= std::ssize(rest)) return false;
    out = rest[place];
    rest.erase(rest.begin() + place);
    m_commandQueue.Assign(rest.begin(), rest.end());
    return true;
}

}
