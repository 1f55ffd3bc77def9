#pragma once
#include <optional>

#include "net/Command.h"

namespace Table {

/// Reads a record of a fixed size from the start of a command. False, and traced: the content is too short, or a value is out of range.
bool Decode(const Pv2::Command& command, Velkor::RecordRef record, const std::type_info& type);

/// `blank` is for records that need more than their default constructor.
template <class Record>
std::optional<Record> CheckAndConvert(const Pv2::Command& command, Record blank = {}) {
    if (!Decode(command, blank, typeid(Record))) return std::nullopt;
    return blank;
}

/// Hands the command's record to its handler. False: it doesn't decode.
template <class Owner, class Record>
bool HandTo(Owner& owner, void (Owner::*handler)(const Record&), const Pv2::Command& command, Record blank = {}) {
    const std::optional<Record> record = CheckAndConvert(command, std::move(blank));
    if (record) (owner.*handler)(*record);
    return record.has_value();
}

}
