#pragma once
#include <SDL2/SDL_log.h>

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
        return std::exchange(m_lines, {});
    }
    bool IsEmpty() const { return m_lines.empty(); }

private:
    static void Hear(void* self, int, SDL_LogPriority, const char* line) { static_cast<Alerts*>(self)->m_lines.emplace_back(line); }
    std::vector<std::string> m_lines;
};
