/*
 * Keeps planned work by entry number and runs it when its timer fires, or earlier through
 * `RunNext`. Both ways lead to `Run`, which takes the entry out before its work starts, so that
 * the work itself can plan, cancel or clear entries.
 */
#include "practice/games/table/Agenda.h"

#include <algorithm>

#include "core/time/TickClock.h"

namespace practice {

Agenda::Entry Agenda::After(std::uint64_t delay, Loop::Work work) {
    const Entry entry = ++m_last;
    Arm(entry, m_planned[entry] = {Velkor::TickClock::Now() + delay, 0, std::move(work)});
    return entry;
}

void Agenda::Postpone(Entry entry, std::uint64_t delay) {
    const auto found = m_planned.find(entry);
    if (found == m_planned.end()) return;
    m_loop.Cancel(found->second.timer);
    // Counts from the old due time: an entry due in 300 ms, postponed by 500, runs in 800.
    found->second.due += delay;
    Arm(entry, found->second);
}

void Agenda::Cancel(Entry entry) {
    if (auto cancelled = m_planned.extract(entry)) m_loop.Cancel(cancelled.mapped().timer);
}

void Agenda::Clear() {
    while (!m_planned.empty()) Cancel(m_planned.begin()->first);
}

bool Agenda::RunNext() {
    if (m_planned.empty()) return false;
    Run(std::ranges::min_element(m_planned, {}, [](const auto& entry) { return entry.second.due; })->first);
    return true;
}

void Agenda::Arm(Entry entry, Planned& planned) {
    const std::uint64_t now = Velkor::TickClock::Now();
    planned.timer = m_loop.After(planned.due > now ? planned.due - now : 0, [this, entry] { Run(entry); });
}

void Agenda::Run(Entry entry) {
    auto due = m_planned.extract(entry);
    // After `RunNext`, the timer is still pending and would fire for an entry that no longer
    // exists.
    m_loop.Cancel(due.mapped().timer);
    due.mapped().work();
}

}
