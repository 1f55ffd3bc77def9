#pragma once
#include <compare>
#include <cstdint>
#include <string>

namespace Velkor::Lexical {

/// A version of four numbers, such as 3.0.0.11.
class Version {
public:
    Version() = default;
    constexpr Version(std::uint16_t major, std::uint16_t minor, std::uint16_t build, std::uint16_t revision)
        : m_revision(revision), m_build(build), m_minor(minor), m_major(major) {}
    explicit Version(const std::string& text);  // needs at least two numbers; throws if `text` is invalid
    bool TryParse(const std::string& text);

    std::uint16_t Major() const { return m_major; }
    std::uint16_t Minor() const { return m_minor; }
    std::uint16_t Build() const { return m_build; }
    std::uint16_t Revision() const { return m_revision; }
    auto operator<=>(const Version& other) const { return PartialToUint64(4) <=> other.PartialToUint64(4); }
    bool operator==(const Version&) const = default;

    std::string ToString() const { return PartialToString(4); }
    std::string PartialToString(unsigned fields) const;
    std::uint64_t PartialToUint64(unsigned fields) const;  // 16 bits for each number, the major number in the highest
    std::string ToStringWithAlphabetRevision() const;      // 1.2.3.2 is "1.2.3b"
    std::string Format(const std::string& pattern) const;  // %M major, %m minor, %b build, %r revision

private:
    const char* DoTryParse(const std::string& text);  // returns null, or the reason why `text` is invalid

    std::uint16_t m_revision = 0;
    std::uint16_t m_build = 0;
    std::uint16_t m_minor = 0;
    std::uint16_t m_major = 0;
};

}
