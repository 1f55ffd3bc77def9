#pragma once
#include <map>
#include <utility>
#include <vector>

#include "models/base/Outstanding.h"

namespace Pv2 {

/// A payment or claim that the service hasn't answered yet. While it is open, the app doesn't send the same one again.
/// If the answer gets lost, the list that the payment changes shows whether it was successful. Here, this list is called the table. Only a
/// table that was requested after the payment is sure to show it.
/// Typical use in a model:
///     if (m_claim.IsOverdue()) RequestTable();  // regularly while the service is available
///     if (m_claim.TableCame()) …                // the answer was lost: the page shows the table, and calls `TellOfNoAnswer`
class OpenClaim {
public:
    void Sent() {
        m_state = State::Open;
        m_question = Outstanding(kPatience);
        m_question.Sent();
    }
    /// Call this when the answer arrives. Returns true if the model may add the result to its copy of the list that the payment changes.
    /// Returns false if this list has arrived or was requested since the payment: it may already include the result, so the model must
    /// request it again.
    bool Answered() { return std::exchange(m_state, State::None) == State::Open; }
    bool IsOpen() const { return m_state != State::None; }

    /// Returns true if the model must now request the list that the payment changes: after ten seconds without an answer, and again after
    /// longer pauses if no list arrives.
    bool IsOverdue() {
        if (!IsOpen() || !m_question.IsLost()) return false;
        m_question.Sent();
        m_state = State::Overdue;
        return true;
    }
    void TableAskedFor() {  // call this when the model requests, for another reason, the list that the payment changes
        if (IsOpen() && m_state < State::TableDue) m_state = State::TableDue;
    }
    /// Call this when the list that the payment changes arrives. Returns true if it was requested because the answer was overdue.
    bool TableCame() {
        const State state = m_state;
        if (IsOpen()) m_state = state < State::TableDue ? State::EarlyTable : State::None;
        return state == State::Overdue;
    }

private:
    static constexpr std::uint32_t kPatience = 10000;

    enum class State { None, Open, EarlyTable, TableDue, Overdue };
    State m_state = State::None;
    Outstanding m_question{kPatience};
};

/// Several open claims that change the same list. Each has a key.
template <class Key>
class OpenClaims {
public:
    void Sent(const Key& key) {
        Answered(key);
        m_claims.emplace_back(key, OpenClaim()).second.Sent();
    }
    bool Answered(const Key& key) {
        const auto claim = std::ranges::find(m_claims, key, &Entry::first);
        if (claim == m_claims.end()) return false;
        const bool isInTime = claim->second.Answered();
        m_claims.erase(claim);
        return isInTime;
    }
    bool IsOpen(const Key& key) const { return std::ranges::count(m_claims, key, &Entry::first) > 0; }
    bool IsOpen() const { return !m_claims.empty(); }  // true if any claim is open

    /// The key of the oldest open claim for whose key `fits` returns true; null if there is none.
    template <class Fits>
    const Key* FindFirst(const Fits& fits) const {
        const auto claim = std::ranges::find_if(m_claims, fits, &Entry::first);
        return claim == m_claims.end() ? nullptr : &claim->first;
    }

    bool IsOverdue() {
        bool isOverdue = false;
        for (auto& [key, claim] : m_claims) isOverdue |= claim.IsOverdue();
        return isOverdue;
    }
    void TableAskedFor() {
        for (auto& [key, claim] : m_claims) claim.TableAskedFor();
    }
    bool TableCame() {
        bool wasOverdue = false;
        for (auto& [key, claim] : m_claims) wasOverdue |= claim.TableCame();
        std::erase_if(m_claims, [](const auto& entry) { return !entry.second.IsOpen(); });
        return wasOverdue;
    }

private:
    using Entry = std::pair<Key, OpenClaim>;
    std::vector<Entry> m_claims;  // in the order of sending
};

/// Remembers for ten seconds what the player has just paid for or claimed. A list that arrives after the answer may have been written
/// before the payment, so the page must not offer the same thing again.
template <class Key>
class JustPaid {
public:
    void Add(const Key& key) { m_times[key] = Velkor::TickClock::Now(); }
    bool Contains(const Key& key) const {
        const auto paid = m_times.find(key);
        return paid != m_times.end() && Velkor::TickClock::Now() < paid->second + kLate;
    }
    void Clear() { m_times.clear(); }

private:
    static constexpr std::uint32_t kLate = 10000;
    std::map<Key, std::uint64_t> m_times;
};

}
