#pragma once
#include "practice/Hub.h"

namespace practice {

/// Sends something to all players who are online, after the current work. Several calls of `Make` before that count as one. Otherwise a
/// calendar that moves forward by a month would flood the clients' queues.
class Announcement {
public:
    Announcement(Hub& hub, std::function<void(Player&)> tell) : m_hub(hub), m_tell(std::move(tell)) {}

    void Make() {
        if (std::exchange(m_isDue, true)) return;
        m_hub.loop.After(0, [this] {
            m_isDue = false;
            for (Player* player : m_hub.Online()) m_tell(*player);
        });
    }

private:
    Hub& m_hub;
    const std::function<void(Player&)> m_tell;
    bool m_isDue = false;
};

}
