/*
 * Turns a command's bytes into a record and any std::exception on the way into false. The record
 * may then be partly filled, so CheckAndConvert drops it.
 */
#include "games/table/wire/Decode.h"

#include "net/CommandTable.h"

namespace Table {

bool Decode(const Pv2::Command& command, Velkor::RecordRef record, const std::type_info& type) {
    try {
        Velkor::MemoryReader reader(command.Content());
        Pv2::ReadRecord(reader, record, type);
        return true;
    } catch (const std::exception& reason) {
        Pv2::TraceDropped(type, command.Type(), reason);
        return false;
    }
}

}
