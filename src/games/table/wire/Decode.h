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

}
