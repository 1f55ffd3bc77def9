/*
 * Parses versions into four 16-bit fields and writes them as text or as one number. Both ways of
 * parsing go through DoTryParse, which returns null on success and the reason otherwise: the
 * constructor traces it and throws, while TryParse returns false. The partial conversions keep
 * only the leading fields.
 */
#include "core/Version.h"

#include "core/text/AnsiString.h"
#include "core/text/Format.h"
#include "core/text/Lexical.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor::Lexical {
namespace {

constexpr char kSource[] = "Velkor/src/Velkor/Lexical";

void CheckFieldCount(const char* function, unsigned fields) {
    // More than 4 would read past the array in PartialToString and wrap 4 - fields in
    // PartialToUint64.
    if (fields <= 4) return;
    Trace::Report("FAIL", function, "Invalid field count");
    throw Exception(__LINE__, kSource, function, "Invalid argument");
}

}

Version::Version(const std::string& text) {
    const char* reason = DoTryParse(text);
    if (!reason) return;
    Trace::Report("FAIL", "Version", reason).Info("  inputString: %s", text);
    throw Exception(__LINE__, kSource, "Version", "Invalid argument");
}

bool Version::TryParse(const std::string& text) { return !DoTryParse(text); }

const char* Version::DoTryParse(const std::string& text) {
    const std::vector<std::string> pieces = AnsiString::Split(text, '.');
    if (pieces.size() < 2) return "Version string should have at least 2 components";
    std::uint16_t fields[4] = {};
    // Pieces after the fourth must be numbers, too, but are dropped; missing ones stay 0, so "1.2"
    // is 1.2.0.0.
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        std::uint32_t number = 0;
        if (!StringToIntegerConverter().Apply(number, pieces[i])) return "Invalid version string";
        if (number > 65535) {
            Trace::Report("WARNING", "DoTryParse", "Version component is too large").Info("  inputString: %s, component: %u", text, i);
            // Without this, the cast would turn 65536 into 0.
            number = 65535;
        }
        if (i < 4) fields[i] = static_cast<std::uint16_t>(number);
    }
    *this = Version(fields[0], fields[1], fields[2], fields[3]);
    return nullptr;
}

std::string Version::PartialToString(unsigned fields) const {
    CheckFieldCount("PartialToString", fields);
    const std::uint16_t all[] = {m_major, m_minor, m_build, m_revision};
    std::string text;
    for (unsigned i = 0; i < fields; ++i) text += (i ? "." : "") + std::to_string(all[i]);
    return text;
}

std::uint64_t Version::PartialToUint64(unsigned fields) const {
    CheckFieldCount("PartialToUint64", fields);
    const std::uint64_t all = std::uint64_t(m_major) << 48 | std::uint64_t(m_minor) << 32 | std::uint64_t(m_build) << 16 | m_revision;
    return fields == 0 ? 0 : all & ~std::uint64_t(0) << (4 - fields) * 16;
}

std::string Version::ToStringWithAlphabetRevision() const {
    if (m_revision > 26) return ToString();
    std::string text = PartialToString(3);
    if (m_revision > 0) text += static_cast<char>('a' + m_revision - 1);
    return text;
}

std::string Version::Format(const std::string& pattern) const {
    std::string text;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        const char letter = pattern[i] == '%' && i + 1 < pattern.size() ? pattern[i + 1] : '\0';
        if (letter == 'M')
            text += std::to_string(m_major);
        else if (letter == 'm')
            text += std::to_string(m_minor);
        else if (letter == 'b')
            text += std::to_string(m_build);
        else if (letter == 'r')
            text += std::to_string(m_revision);
        else {
            // A % without a known letter is kept, and the next character is looked at on its own,
            // so "%%M" gives "%1" for major version 1.
            text += pattern[i];
            continue;
        }
        ++i;
    }
    return text;
}

}
