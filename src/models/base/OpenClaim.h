#pragma once
#include <map>
#include <utility>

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
    void Sent(const Key& key) { m_claims[key].Sent(); }
    bool Answered(const Key& key) {
        auto claim = m_claims.extract(key);
        return claim && claim.mapped().Answered();
    }
    bool IsOpen(const Key& key) const { return m_claims.contains(key); }
    bool IsOpen() const { return !m_claims.empty(); }  // any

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
    std::map<Key, OpenClaim> m_claims;
};

}
