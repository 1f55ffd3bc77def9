#pragma once
#include <optional>

#include "net/Command.h"

namespace Table {

/// Reads a record from the start of a command. If the content is too short or a value is out of range, it writes a trace
/// line and returns false.
bool Decode(const Pv2::Command& command, Velkor::RecordRef record, const std::type_info& type);

/// Returns the command's record, or nullopt if it can't be decoded. If a record has no default constructor, pass an empty one as `blank`.
template <class Record>
std::optional<Record> CheckAndConvert(const Pv2::Command& command, Record blank = {}) {
    if (!Decode(command, blank, typeid(Record))) return std::nullopt;
    return blank;
}

/// Decodes the command's record and passes it to its handler. Returns false if the record can't be decoded.
template <class Owner, class Record>
bool HandTo(Owner& owner, void (Owner::*handler)(const Record&), const Pv2::Command& command, Record blank = {}) {
    const std::optional<Record> record = CheckAndConvert(command, std::move(blank));
    if (record) (owner.*handler)(*record);
    return record.has_value();
}

}
