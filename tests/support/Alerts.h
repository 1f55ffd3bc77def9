#pragma once
#include <SDL2/SDL_log.h>

#include <string>
#include <vector>

/// What the platform's own message box has said while this lives, as "title: message". Without a window the engine logs it.
class Alerts {
public:
    Alerts() { SDL_LogSetOutputFunction(&Alerts::Hear, this); }
    ~Alerts() { SDL_LogSetOutputFunction(nullptr, nullptr); }
    Alerts(const Alerts&) = delete;

    std::vector<std::string> Take() { return std::exchange(m_lines, {}); }
    bool IsEmpty() const { return m_lines.empty(); }

private:
    static void Hear(void* self, int, SDL_LogPriority, const char* line) { static_cast<Alerts*>(self)->m_lines.emplace_back(line); }
    std::vector<std::string> m_lines;
};
