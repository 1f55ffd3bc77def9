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

/// A thread-safe queue of events, such as the phone's back key. Any thread adds events, and the application object handles them on the
/// main thread.
class EventManager {
public:
    static EventManager* Instance();

    void PushEvent(const GameEvent& event) { m_events.Push(event); }
    bool GetEvent(GameEvent& out) { return m_events.TryPop(out); }  // returns false if the queue is empty

private:
    Velkor::ConcurrentDualQueue<GameEvent> m_events;
};

}
