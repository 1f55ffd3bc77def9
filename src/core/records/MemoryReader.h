#pragma once
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>

namespace Velkor {

/// Reads little-endian values one after the other from bytes that it doesn't own.
/// If too few bytes are left, a function throws Velkor::Exception and doesn't move the cursor, unless its comment says otherwise.
class MemoryReader {
public:
    MemoryReader(const void* bytes, std::size_t size)
        : m_start(static_cast<const std::uint8_t*>(bytes)), m_end(m_start + size), m_current(m_start) {}
    explicit MemoryReader(std::span<const std::uint8_t> bytes) : MemoryReader(bytes.data(), bytes.size()) {}

    std::uint8_t ReadUint8() { return Get<std::uint8_t>("ReadUint8", "Uint8"); }
    std::uint16_t ReadUint16() { return Get<std::uint16_t>("ReadUint16", "Uint16"); }
    std::uint32_t ReadUint32() { return Get<std::uint32_t>("ReadUint32", "Uint32"); }
    std::uint64_t ReadUint64() { return Get<std::uint64_t>("ReadUint64", "Uint64"); }
    float ReadFloat() { return Get<float>("ReadUint32", "Uint32"); }
    double ReadDouble() { return Get<double>("ReadUint64", "Uint64"); }
    // If a text is incomplete, the next two functions leave the cursor where the text begins, after its count.
    std::string ReadString();    // reads a 16-bit count of bytes, then the text
    std::wstring ReadWstring();  // reads a 16-bit count of UTF-16 units, then the text
    /// If too few bytes are left, copies them, moves the cursor to the end and throws.
    void Read(void* destination, std::size_t count);

    /// Reads any record or value that Serialization.h supports. If it throws, the cursor may have moved.
    template <class T>
    T ReadObject();  // defined in Serialization.h

    std::size_t Consumed() const { return m_current - m_start; }
    std::size_t Left() const { return m_end - m_current; }
    const std::uint8_t* Current() const { return m_current; }
    /// Returns the next bytes without copying them. They are valid as long as the bytes that this object reads.
    std::string_view Take(std::size_t count);

private:
    template <class T>
    T Get(const char* function, const char* type) {
        if (Left() < sizeof(T)) ThrowShort(function, type);
        T value;
        std::memcpy(&value, m_current, sizeof value);
        m_current += sizeof value;
        return value;
    }
    [[noreturn]] static void ThrowShort(const char* function, const char* type);

    const std::uint8_t* m_start;
    const std::uint8_t* m_end;
    const std::uint8_t* m_current;
};

}
