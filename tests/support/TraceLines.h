/*
 * Collects trace lines in a listener that is registered for this object's lifetime. The listener's
 * mutex guards the list, so lines may be written on other threads while the test reads.
 */
#pragma once
#include <algorithm>
#include <mutex>
#include <string>
#include <vector>

#include "core/trace/Trace.h"

/// Records the lines of the trace as long as this object exists: `TraceLines lines; …; EXPECT_TRUE(lines.Has("no such name"));`
class TraceLines {
public:
    explicit TraceLines(Velkor::Trace::Level least = Velkor::Trace::Info) : m_holder(m_listener = new Listener, least) {}

    // Returns a copy, which stays valid while further lines arrive.
    std::vector<std::string> All() const {
        std::lock_guard lock(m_listener->mutex);
        return m_listener->lines;
    }
    void Clear() {
        std::lock_guard lock(m_listener->mutex);
        m_listener->lines.clear();
    }
    // Counts lines, not occurrences: a line that has `part` twice counts once. An empty `part`
    // matches every line.
    int Count(std::string_view part) const {
        const auto lines = All();
        return static_cast<int>(
            std::count_if(lines.begin(), lines.end(), [&](const std::string& line) { return line.find(part) != std::string::npos; }));
    }
    bool Has(std::string_view part) const { return Count(part) > 0; }

private:
    struct Listener : Velkor::Trace::Listener {
        void Write(Velkor::Trace::Level, const std::string& text) override {
            std::lock_guard lock(mutex);
            lines.push_back(text);
        }
        std::mutex mutex;
        std::vector<std::string> lines;
    };
    Listener* m_listener;
    Velkor::Trace::ListenerHolder m_holder;
};
