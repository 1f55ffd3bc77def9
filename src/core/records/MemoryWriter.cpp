#include "core/records/MemoryWriter.h"

#include <limits>

#include "core/text/Unicode.h"
#include "core/trace/Exception.h"

namespace Velkor {
namespace {

constexpr char kSource[] = "Velkor/include/Velkor/Memory";

}

void MemoryWriter::ThrowShort(const char* function, const char* type) {
    throw Exception(__LINE__, kSource, function, "Check failed \"m_end >= m_current + sizeof( " + std::string(type) + " )\"");
}

void MemoryWriter::Write(const void* source, std::size_t count) {
    if (Room() < count) throw Exception(__LINE__, kSource, "Write", "Check failed \"m_end >= m_current + size\"");
    if (count) std::memcpy(m_current, source, count);
    m_current += count;
}

void MemoryWriter::SeekForward(std::size_t length) {
    if (Room() < length) throw Exception(__LINE__, kSource, "SeekForward", "Check failed \"m_end >= m_current + length\"");
    m_current += length;
}

void MemoryWriter::WriteText(std::string_view bytes, std::size_t units) {
    if (units > std::numeric_limits<std::uint16_t>::max())
        throw Exception(__LINE__, kSource, "WriteString", "Check failed \"MAX_UINT16 >= s.length()\"");
    WriteUint16(static_cast<std::uint16_t>(units));
    if (Room() < bytes.size()) throw Exception(__LINE__, kSource, "WriteString", "Check failed \"m_end >= m_current + s.length()\"");
    if (!bytes.empty()) std::memcpy(m_current, bytes.data(), bytes.size());
    m_current += bytes.size();
}

void MemoryWriter::WriteString(std::string_view text) { WriteText(text, text.size()); }

void MemoryWriter::WriteWstring(std::wstring_view text) {
    const std::string bytes = NarrowString(text, Encoding::Utf16);
    WriteText(bytes, bytes.size() / 2);
}

}
