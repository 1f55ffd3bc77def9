#include "net/CommandTable.h"

#include <stdexcept>

#include "core/text/TypeName.h"

namespace Pv2 {
namespace {

struct TooShort : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Returns the size that the record needs at least on the wire. Called after reading it has failed: the texts and lists that weren't read
/// are still empty.
std::size_t WireSize(Velkor::RecordRef record) {
    std::uint8_t bytes[Command::kCapacity];
    Velkor::MemoryWriter writer(bytes);
    Velkor::WriteFields(writer, record);
    return writer.Written();
}

}

void ReadRecord(Velkor::MemoryReader& reader, Velkor::RecordRef record, const std::type_info& type) {
    const std::size_t received = reader.Left();
    try {
        Velkor::ReadFields(reader, record);
    } catch (const std::exception&) {
        const std::size_t size = WireSize(record);
        if (received < size) throw TooShort(Velkor::Sprintf("%s size=%d, received length=%d", Velkor::TypeName(type), size, received));
        throw;
    }
}

void TraceDropped(const std::type_info& owner, std::uint32_t code, const std::exception& reason) {
    if (dynamic_cast<const TooShort*>(&reason)) return Velkor::Trace::WriteWarning(reason.what());
    Velkor::Trace::WriteWarning("%s: dropped command %u: %s", Velkor::TypeName(owner), code, reason.what());
}

void Detail::TraceUnknown(const std::type_info& owner, std::uint32_t code, const char* line) {
    if (line) return Velkor::Trace::WriteInfo(line, code);
    Velkor::Trace::WriteInfo("%s: unknown command %u", Velkor::TypeName(owner), code);
}

bool TryUnwrap(const Command& outer, Command& inner) {
    try {
        inner = Velkor::MemoryReader(outer.Content()).ReadObject<Command>();
        return true;
    } catch (const std::exception& reason) {
        TraceDropped(typeid(Command), outer.Type(), reason);
        return false;
    }
}

}
