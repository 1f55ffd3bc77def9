#pragma once
#include <cstdint>
#include <string>

#include "core/guarded/ConcurrentDualQueue.h"

namespace PvMobile {

struct GameEvent {
    static constexpr std::int32_t kNone = 100;
    static constexpr std::int32_t kBackKey = 200;

    std::int32_t code = kNone;
    std::string text;
    std::uint32_t first = 0;
    std::int32_t second = 0;
};

/// Small events for the application's core: any thread pushes, the main thread takes.
class EventManager {
public:
    static EventManager* Instance();

    void PushEvent(const GameEvent& event) { m_events.Push(event); }
    bool GetEvent(GameEvent& out) { return m_events.TryPop(out); }  // false: there is none

private:
    Velkor::ConcurrentDualQueue<GameEvent> m_events;
};

}
