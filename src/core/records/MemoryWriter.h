#pragma once
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>

namespace Velkor {

/// Writes little-endian values one after the other into a buffer that it neither owns nor grows.
/// If too little room is left, a function throws Velkor::Exception and writes nothing, unless its comment says otherwise.
class MemoryWriter {
public:
    MemoryWriter(void* bytes, std::size_t size) : m_start(static_cast<std::uint8_t*>(bytes)), m_end(m_start + size), m_current(m_start) {}
    explicit MemoryWriter(std::span<std::uint8_t> bytes) : MemoryWriter(bytes.data(), bytes.size()) {}

    void WriteUint8(std::uint8_t value) { Put(value, "WriteUint8", "Uint8"); }
    void WriteBool(bool value) { WriteUint8(value ? 1 : 0); }
    void WriteUint16(std::uint16_t value) { Put(value, "WriteUint16", "Uint16"); }
    void WriteUint32(std::uint32_t value) { Put(value, "WriteUint32", "Uint32"); }
    void WriteUint64(std::uint64_t value) { Put(value, "WriteUint64", "Uint64"); }
    void WriteFloat(float value) { Put(value, "WriteUint32", "Uint32"); }
    void WriteDouble(double value) { Put(value, "WriteUint64", "Uint64"); }
    // If there is only room for a text's count, the next three functions write the count before they throw.
    void WriteString(std::string_view text);                    // writes a 16-bit count of bytes, then the text
    void WriteWstring(std::wstring_view text);                  // writes a 16-bit count of UTF-16 units, then the text
    void WriteText(std::string_view bytes, std::size_t units);  // writes the 16-bit count `units`, then the encoded text `bytes`
    void Write(const void* source, std::size_t count);
    void SeekForward(std::size_t length);  // skips bytes without changing them

    std::size_t Written() const { return m_current - m_start; }
    std::size_t Room() const { return m_end - m_current; }
    std::uint8_t* Current() const { return m_current; }

private:
    template <class T>
    void Put(T value, const char* function, const char* type) {
        if (Room() < sizeof(T)) ThrowShort(function, type);
        std::memcpy(m_current, &value, sizeof value);
        m_current += sizeof value;
    }
    [[noreturn]] static void ThrowShort(const char* function, const char* type);

    std::uint8_t* m_start;
    std::uint8_t* m_end;
    std::uint8_t* m_current;
};

}
