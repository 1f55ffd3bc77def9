#pragma once
#include "engine/Loop.h"

namespace PvMobile {

/// Accepts one click and then ignores others for a while, so that a double tap doesn't act twice.
///     if (!m_gate.Pass()) return;
class ClickGate {
public:
    explicit ClickGate(std::uint32_t milliseconds) : m_interval(milliseconds) {}

    bool Pass() {
        if (engine::Loop::SeenTime() < m_open) return false;
        Close();
        return true;
    }
    void Close() { m_open = engine::Loop::SeenTime() + m_interval; }  // ignores clicks for the interval, as after an accepted one

private:
    std::uint32_t m_interval;
    std::uint64_t m_open = 0;
};

}
