#pragma once
#include <algorithm>
#include <functional>
#include <span>

#include "core/trace/Trace.h"
#include "games/table/wire/Decode.h"

namespace Table {

/// One line of a play stage's table of commands: who takes the record, and what the trace says first.
template <class Stage>
struct CommandRow {
    template <class Record>
    CommandRow(std::uint8_t code, void (Stage::*handler)(const Record&), const char* line = nullptr)
        : code(code), line(line), take([handler](Stage& stage, const Pv2::Command& command) { HandTo(stage, handler, command); }) {}
    /// For a command without a record. No handler: it is only traced.
    CommandRow(std::uint8_t code, void (Stage::*handler)(), const char* line)
        : code(code), line(line), take([handler](Stage& stage, const Pv2::Command&) { handler ? (stage.*handler)() : void(); }) {}

    /// A command without a row is the room's own.
    static void Dispatch(std::span<const CommandRow> rows, Stage& stage, const Pv2::Command& command) {
        const auto row = std::ranges::find(rows, command.Type(), &CommandRow::code);
        if (row == rows.end()) return;
        if (row->line) Velkor::Trace::WriteInfo(row->line);
        row->take(stage, command);
    }

    std::uint8_t code;
    const char* line;
    std::function<void(Stage&, const Pv2::Command&)> take;
};

}
