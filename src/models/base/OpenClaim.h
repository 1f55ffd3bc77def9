#pragma once

namespace Pv2 {

/// A claim that has no answer yet. The player's table tells what it brought, but only one that was asked for after the claim.
class OpenClaim {
public:
    void Sent() { m_state = State::Open; }
    void Answered() { m_state = State::None; }
    void TableAskedFor() {
        if (m_state == State::Open) m_state = State::TableDue;
    }
    void TableCame() {
        if (m_state == State::TableDue) m_state = State::None;
    }
    bool IsOpen() const { return m_state != State::None; }

private:
    enum class State { None, Open, TableDue };
    State m_state = State::None;
};

}
