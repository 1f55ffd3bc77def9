#pragma once
#include <SDL2/SDL_log.h>

#include <mutex>
#include <string>
#include <vector>

#include "engine/Loop.h"
#include "engine/system/NoticeBox.h"

/// Records the messages that the engine shows on top of everything, as "title: message", and all other lines of the engine's log.
class Alerts {
public:
    Alerts() { SDL_LogSetOutputFunction(&Alerts::Hear, this); }
    ~Alerts() { SDL_LogSetOutputFunction(nullptr, nullptr); }
    Alerts(const Alerts&) = delete;

    /// Closes the messages on the screen, and returns what was recorded since the last call.
    std::vector<std::string> Take() {
        while (engine::NoticeBox::Close()) continue;
        std::lock_guard lock(m_mutex);
        return std::exchange(m_lines, {});
    }
    bool IsEmpty() const {
        std::lock_guard lock(m_mutex);
        return m_lines.empty();
    }

private:
    /// May be called on any thread.
    static void Hear(void* self, int, SDL_LogPriority, const char* line) {
        Alerts& alerts = *static_cast<Alerts*>(self);
        std::lock_guard lock(alerts.m_mutex);
        alerts.m_lines.emplace_back(line);
    }

    mutable std::mutex m_mutex;
    std::vector<std::string> m_lines;
};
