#pragma once
#include <algorithm>
#include <iterator>
#include <type_traits>

#include "core/FiniteState.h"

namespace Velkor {

/// What a state machine does in one state: a row of its table. `next` follows the step; the state itself means that it stays, or says
/// itself where to go. A step that returns `bool` says whether the state is over, and isn't asked in the first frame.
template <class Owner, class State, class Result = void>
struct StateRow {
    State state;
    void (Owner::*enter)() = nullptr;   // in the state's first frame
    Result (Owner::*step)() = nullptr;  // in every frame
    State next = state;
};

/// The present frame of a machine that has made its `Tick`. A state without a row only waits.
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

/// One frame of a machine.
template <class Owner, class State, State kFirst, class Result, std::size_t kRows>
void StepStates(Owner& owner, FiniteState<State, kFirst>& machine, const StateRow<Owner, State, Result> (&rows)[kRows]) {
    machine.Tick();
    RunState(owner, machine, rows);
}

}
