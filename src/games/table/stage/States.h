#pragma once
#include "core/StateTable.h"
#include "core/trace/Trace.h"

namespace Table {

/// One state of a machine whose table has a row for each value, in their order.
template <class Owner>
struct StateRow {
    const char* name = nullptr;  // traced on entry
    void (Owner::*enter)() = nullptr;
    void (Owner::*step)() = nullptr;  // every frame, the first one too
};

/// One frame of the machine. The "%s" of `trace` is the state's name.
template <class Owner, class State, State kFirst, std::size_t kStates>
void StepStates(Owner& owner, Velkor::FiniteState<State, kFirst>& state, const StateRow<Owner> (&rows)[kStates],
                const char* trace = " ======= %s ======= ") {
    const StateRow<Owner>& row = rows[static_cast<std::size_t>(state.Tick())];
    if (state.IsEntered() && row.name) Velkor::Trace::WriteInfo(trace, row.name);
    const Velkor::StateRow<Owner, State> present[] = {{state.Current(), row.enter, row.step}};
    Velkor::RunState(owner, state, present);
}

}
