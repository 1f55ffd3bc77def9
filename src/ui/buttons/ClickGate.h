#pragma once
#include "engine/Loop.h"

namespace PvMobile {

/// Lets one click through and then none for a while, so that a double tap does nothing twice.
///     if (!m_gate.Pass()) return;
class ClickGate {
public:
    explicit ClickGate(std::uint32_t milliseconds) : m_interval(milliseconds) {}

    bool Pass() {
        if (engine::Loop::SeenTime() < m_open) return false;
        Close();
        return true;
    }
    void Close() { m_open = engine::Loop::SeenTime() + m_interval; }  // from now on, for the while

private:
    std::uint32_t m_interval;
    std::uint64_t m_open = 0;
};

}
