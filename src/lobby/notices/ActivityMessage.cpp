/*
 * Adds a notice at the end of the queue, after dropping the oldest if too many are waiting.
 */
#include "lobby/notices/ActivityMessage.h"

#include "engine/Loop.h"

namespace PvMobile {

void ActivityMessage::AddMessage(const ActivityMessageEntry& entry) {
    constexpr std::size_t kMost = 30;
    ActivityMessageEntry oldest;
    if (m_entries.Size() > kMost) m_entries.TryPopFront(oldest);
    engine::Log("跑馬燈[" + entry.message + "]");
    m_entries.PushBack(entry);
}

}
