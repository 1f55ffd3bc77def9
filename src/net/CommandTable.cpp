#include "net/CommandTable.h"

#include "core/text/TypeName.h"
#include "core/trace/Trace.h"

namespace Pv2 {

void Detail::TraceDropped(const std::type_info& owner, std::uint32_t code, const std::exception& reason) {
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
        Detail::TraceDropped(typeid(Command), outer.Type(), reason);
        return false;
    }
}

}
