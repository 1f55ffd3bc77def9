#pragma once
#include "core/StateTable.h"
#include "core/trace/Trace.h"

namespace Table {

/// One state of a state machine. The machine's table has one row for each value of its enum, in the same order.
template <class Owner>
struct StateRow {
    const char* name = nullptr;  // written to the trace when the state begins; may be null
    void (Owner::*enter)() = nullptr;
    void (Owner::*step)() = nullptr;  // called every frame, also in the first one
};

/// Runs the state machine for one frame. `trace` is the trace line for a new state, with "%s" for its name.
template <class Owner, class State, State kFirst, std::size_t kStates>
void StepStates(Owner& owner, Velkor::FiniteState<State, kFirst>& state, const StateRow<Owner> (&rows)[kStates],
                const char* trace = " ======= %s ======= ") {
    const StateRow<Owner>& row = rows[static_cast<std::size_t>(state.Tick())];
    if (state.IsEntered() && row.name) Velkor::Trace::WriteInfo(trace, row.name);
    const Velkor::StateRow<Owner, State> present[] = {{state.Current(), row.enter, row.step}};
    Velkor::RunState(owner, state, present);
}

}
