/*
 * Advances timed motions from a fixed table of 100 entries. A motion keeps the number of its entry
 * in `m_index`, and its destructor frees the entry, so deleting a motion also takes it out of the
 * table.
 */
#include "games/mahjong/stage/roles/MotionObject.h"

#include <algorithm>
#include <array>
#include <utility>

namespace MMJ {
namespace {

struct Entry {
    MotionObject* motion = nullptr;  // null if the entry is free
    bool isRunning = false;
};
std::array<Entry, 100> s_motions;

}

bool MotionObject::Active() {
    const auto free = std::ranges::find(s_motions, nullptr, &Entry::motion);
    if (m_index >= 0 || free == s_motions.end()) return false;
    *free = {this, true};
    m_index = static_cast<int>(free - s_motions.begin());
    OnActive();
    return true;
}

void MotionObject::MotionFree() {
    // Resets the index as well, so a second call, such as the one from the destructor, does
    // nothing.
    if (m_index >= 0) s_motions[std::exchange(m_index, -1)] = {};
}

void MotionObject::SetRunning(bool running) {
    if (m_index >= 0) s_motions[m_index].isRunning = running;
}

bool MotionObject::MotionProcess(float dt) {
    bool isLocked = false;
    for (Entry& entry : s_motions) {
        if (!entry.isRunning) continue;
        MotionObject* motion = entry.motion;
        if (!motion->IsFinish()) motion->DoMotion(dt);
        // Asked again after the step, so a motion that has just ended finishes in this call and no
        // longer locks.
        if (!motion->IsFinish()) {
            isLocked = isLocked || motion->IsMotionLock();
            continue;
        }
        entry.isRunning = false;
        motion->OnFinish();
        // Deleting frees the entry. Other motions keep theirs, stopped, until `MotionFree`.
        if (motion->IsAutoDelete()) delete motion;
    }
    return isLocked;
}

void MotionObject::Free(bool onlyAutoDelete) {
    for (const Entry& entry : s_motions) {
        if (entry.motion && entry.motion->IsAutoDelete())
            delete entry.motion;
        else if (entry.motion && !onlyAutoDelete)
            entry.motion->MotionFree();
    }
}

}
