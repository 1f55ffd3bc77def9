#include "net/link/RedirectCommand.h"

#include "net/Command.h"
#include "net/link/Frame.h"

namespace Pv2 {

Command OutputRedirectCommand(std::uint8_t type, std::uint32_t index, const Command& inner) {
    // A full command and its wrapping are longer than Command::kCapacity, but fit into a frame.
    std::array<std::uint8_t, PvMobile::kMaxPayload> content;
    Velkor::MemoryWriter writer(content);
    writer.WriteUint32(index);
    inner.WriteToStream(writer);
    return Command(type, content.data(), writer.Written());
}

Command InputRedirectCommand(const Command& outer, std::uint32_t& index) {
    index = outer.ReadContent<std::uint32_t>();
    return outer.ReadContent<Command>();
}

}
