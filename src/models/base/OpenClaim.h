#pragma once
#include <map>
#include <utility>
#include <vector>

#include "models/base/Outstanding.h"

namespace Pv2 {

/// A payment or claim that has no answer yet. The same isn't sent again while it is open. The player's table tells what it brought, but
/// only one that was asked for afterwards. For a model that keeps one:
///     if (m_claim.IsOverdue()) RequestTable();  // every frame, while the service is there
///     if (m_claim.TableCame()) …                // the page shows the table, and calls `TellOfNoAnswer`
class OpenClaim {
public:
    void Sent() {
        m_state = State::Open;
        m_question = Outstanding(kPatience);
        m_question.Sent();
    }
    /// False: a table has come or been asked for meanwhile. It may tell of this already, so nothing is to be added to it; ask for it anew.
    bool Answered() { return std::exchange(m_state, State::None) == State::Open; }
    bool IsOpen() const { return m_state != State::None; }

    /// The table is to be asked for: ten seconds have passed without an answer, or a longer pause without a table.
    bool IsOverdue() {
        if (!IsOpen() || !m_question.IsLost()) return false;
        m_question.Sent();
        m_state = State::Overdue;
        return true;
    }
    void TableAskedFor() {  // for another reason
        if (IsOpen() && m_state < State::TableDue) m_state = State::TableDue;
    }
    /// True: it was overdue.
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

/// Several that the same table tells of.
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
    bool IsOpen() const { return !m_claims.empty(); }  // any

    /// The first that was sent of those that fit. Null: there is none.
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

/// What was paid a moment ago. A list that comes behind the answer may have been written before it, and must not offer the same again.
template <class Key>
class JustPaid {
public:
    void Add(const Key& key) { m_times[key] = Velkor::TickClock::Now(); }
    bool Contains(const Key& key) const {
        const auto paid = m_times.find(key);
        return paid != m_times.end() && Velkor::TickClock::Now() < paid->second + kLate;
    }
    void Clear() { m_times.clear(); }  // all begins anew

private:
    static constexpr std::uint32_t kLate = 10000;
    std::map<Key, std::uint64_t> m_times;
};

}
