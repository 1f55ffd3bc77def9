#pragma once
#include "practice/Hub.h"

namespace practice {

/// Something to tell everybody who is online, once the present work is done. However often it is made meanwhile, it is told once:
/// a calendar that is put forward by a month would flood the client's queues.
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
