#pragma once
#include <algorithm>
#include <iterator>
#include <type_traits>

#include "core/FiniteState.h"

namespace Velkor {

/// One row of a state machine's table: what the machine does in `state`, and which state comes next.
///
/// If `step` returns nothing, the machine requests `next` after the state's first `Tick`. If `step` returns `bool`, it is called from
/// the second `Tick` on, and the machine requests `next` once it returns true. Without `next`, the machine stays in its state until
/// another one is requested.
template <class Owner, class State, class Result = void>
struct StateRow {
    State state;
    void (Owner::*enter)() = nullptr;   // called at the state's first `Tick`
    Result (Owner::*step)() = nullptr;  // called at every `Tick`; if it returns `bool`, only from the second one on
    State next = state;
};

/// Runs the current state's functions. Call the machine's `Tick` first. A state without a row does nothing.
template <class Owner, class State, State kFirst, class Result, std::size_t kRows>
void RunState(Owner& owner, FiniteState<State, kFirst>& machine, const StateRow<Owner, State, Result> (&rows)[kRows]) {
    const auto row = std::ranges::find(rows, machine.Current(), &StateRow<Owner, State, Result>::state);
    if (row == std::end(rows)) return;
    if (row->enter && machine.IsEntered()) (owner.*row->enter)();
    if constexpr (std::is_same_v<Result, bool>) {
        if (machine.IsEntered() || (row->step && !(owner.*row->step)())) return;
    } else if (row->step) {
        (owner.*row->step)();
    }
    if (row->next != row->state) machine = row->next;
}

/// Calls `Tick`, then the current state's functions.
template <class Owner, class State, State kFirst, class Result, std::size_t kRows>
void StepStates(Owner& owner, FiniteState<State, kFirst>& machine, const StateRow<Owner, State, Result> (&rows)[kRows]) {
    machine.Tick();
    RunState(owner, machine, rows);
}

}
