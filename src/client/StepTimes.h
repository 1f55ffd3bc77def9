#pragma once
#include <chrono>
#include <string>

#include "core/trace/Trace.h"

namespace PvMobile {

/// Measures several steps, and traces how long each took: "Start: window 12 ms, settings 3 ms, 15 ms in all".
class StepTimes {
public:
    StepTimes& Done(const char* step) {
        const auto now = Clock::now();
        m_text += Velkor::Sprintf("%s %d ms, ", step, Milliseconds(now - m_last));
        m_last = now;
        return *this;
    }
    void Write(const char* what) const { Velkor::Trace::WriteInfo("%s: %s%d ms in all", what, m_text, Milliseconds(m_last - m_begin)); }

private:
    using Clock = std::chrono::steady_clock;
    static int Milliseconds(Clock::duration time) {
        return static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(time).count());
    }

    Clock::time_point m_begin = Clock::now();
    Clock::time_point m_last = m_begin;
    std::string m_text;
};

}
