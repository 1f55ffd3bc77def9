#include "core/records/MemoryReader.h"

#include "core/text/Unicode.h"
#include "core/trace/Exception.h"

namespace Velkor {
namespace {

constexpr char kSource[] = "Velkor/include/Velkor/Memory";

}

void MemoryReader::ThrowShort(const char* function, const char* type) {
    throw Exception(__LINE__, kSource, function, "Check failed \"m_end >= m_current + sizeof( " + std::string(type) + " )\"");
}

std::string_view MemoryReader::Take(std::size_t count) {
    if (Left() < count) throw Exception(__LINE__, kSource, "Read", "Read out of range");
    const auto* bytes = reinterpret_cast<const char*>(m_current);
    m_current += count;
    return {bytes, count};
}

void MemoryReader::Read(void* destination, std::size_t count) {
    const std::size_t available = std::min(count, Left());
    if (available) std::memcpy(destination, m_current, available);
    m_current += available;
    if (available < count) throw Exception(__LINE__, kSource, "Read", "Read out of range");
}

std::string MemoryReader::ReadString() {
    const std::size_t count = ReadUint16();
    return std::string(Take(count));
}

std::wstring MemoryReader::ReadWstring() {
    const std::size_t count = ReadUint16();
    return WidenString(Take(2 * count), Encoding::Utf16);
}

}
