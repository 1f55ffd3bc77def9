#include "net/Command.h"

#include "core/text/Format.h"
#include "core/text/TypeName.h"
#include "core/trace/Trace.h"

namespace Pv2 {

Command::Command(std::uint8_t type) : m_type(type), m_buffer(kCapacity) {}

Command::Command(std::uint8_t type, const void* bytes, std::size_t n)
    : m_type(type), m_buffer(std::in_place, bytes, n), m_length(static_cast<std::uint32_t>(n)) {}

Command::Command(const Command& other) : m_type(other.m_type), m_length(other.m_length), m_readOffset(other.m_readOffset) {
    if (!other.m_buffer) return;
    m_buffer.emplace(other.m_buffer->Size());
    m_buffer->CopyAt(0, other.m_buffer->Data(), m_length);
}

void Command::Swap(Command& other) noexcept {
    std::swap(m_type, other.m_type);
    std::swap(m_buffer, other.m_buffer);
    std::swap(m_length, other.m_length);
    std::swap(m_readOffset, other.m_readOffset);
}

void Command::Append(const std::type_info& type, const std::function<void(Velkor::MemoryWriter&)>& write) {
    try {
        Velkor::MemoryWriter writer(Room().subspan(m_length));
        write(writer);
        m_length += static_cast<std::uint32_t>(writer.Written());
    } catch (const std::exception& exception) {
        Velkor::Trace::Report("WARNING", "WriteContent", "WriteContent fail")
            .Warning("command=%d, name=%s, what=%s", m_type, Velkor::TypeName(type), exception.what());
        throw;
    }
}

std::string Command::ToString() const { return Velkor::Sprintf("{type=%u,contentLength=%u}", m_type, m_length); }

void Command::ReadFromStream(Velkor::MemoryReader& reader) {
    const std::uint8_t type = reader.ReadUint8();
    const std::string_view content = reader.Take(reader.ReadUint16());
    *this = Command(type, content.data(), content.size());
}

void Command::WriteToStream(Velkor::MemoryWriter& writer) const {
    const auto content = Content();
    writer.WriteUint8(m_type);
    writer.WriteUint16(static_cast<std::uint16_t>(content.size()));
    writer.Write(content.data(), content.size());
}

}
