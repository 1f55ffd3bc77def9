#include "games/table/wire/Decode.h"

#include "core/text/TypeName.h"
#include "core/trace/Trace.h"

namespace Table {
namespace {

std::size_t WireSize(Velkor::RecordRef record) {
    std::uint8_t bytes[Pv2::Command::kCapacity];
    Velkor::MemoryWriter writer(bytes);
    Velkor::WriteFields(writer, record);
    return writer.Written();
}

}

bool Decode(const Pv2::Command& command, Velkor::RecordRef record, const std::type_info& type) {
    try {
        Velkor::MemoryReader reader(command.Content());
        Velkor::ReadFields(reader, record);
        return true;
    } catch (const std::exception& error) {
        if (const std::size_t size = WireSize(record); command.ContentLength() < size)
            Velkor::Trace::WriteWarning("%s size=%d, received length=%d", Velkor::TypeName(type), size, command.ContentLength());
        else
            Velkor::Trace::WriteWarning("CheckAndConvert : %s is dropped, %s", Velkor::TypeName(type), error.what());
        return false;
    }
}

}
