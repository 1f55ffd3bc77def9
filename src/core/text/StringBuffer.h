#pragma once
#include <cstdint>
#include <string>

namespace Velkor {

/// Writes texts into an array that belongs to the caller. The array has one character more than the capacity, for the zero at the end.
class StringBuffer {
public:
    template <std::size_t N>
    explicit StringBuffer(char (&characters)[N]) : StringBuffer(characters, N - 1) {}
    StringBuffer(char* characters, std::uint32_t capacity) : m_characters(characters), m_capacity(capacity) {}

    void Assign(const std::string& text);  // cuts a text that is too long, and traces a warning

    const char* Data() const { return m_characters; }
    std::uint32_t Length() const { return m_length; }

private:
    char* m_characters;
    std::uint32_t m_length = 0;
    std::uint32_t m_capacity;
};

}
