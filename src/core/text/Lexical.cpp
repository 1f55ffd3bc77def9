#include "core/text/Lexical.h"

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstdlib>
#include <limits>

namespace Velkor::Lexical {
namespace Detail {

std::string IntegerText(std::uint64_t magnitude, bool negative, int radix, int digits) {
    char buffer[32];
    const char* end = std::to_chars(buffer, buffer + sizeof buffer, magnitude, radix).ptr;
    std::string text(negative ? "-" : "");
    if (end - buffer < digits) text.append(digits - (end - buffer), '0');
    return text.append(buffer, end - buffer);
}

std::string FloatingText(double value) {
    char buffer[64];
    return std::string(buffer, std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, 6).ptr);
}

}
namespace {

template <class T, class Parse>
bool Convert(T& out, const std::string& text, Parse parse) {
    char* end = nullptr;
    errno = 0;
    out = parse(text.c_str(), &end);
    return !text.empty() && end == text.c_str() + text.size();
}

}

bool StringToIntegerConverter::Apply(std::uint32_t& out, const std::string& text) const {
    return Convert(out, text, [this](const char* from, char** end) -> std::uint32_t {
        constexpr unsigned long long kMax = std::numeric_limits<std::uint32_t>::max();
        const unsigned long long value = std::strtoull(from, end, m_base);
        const bool negative = std::string_view(from, *end - from).find('-') != std::string_view::npos;
        const unsigned long long magnitude = negative ? 0 - value : value;
        if (errno == ERANGE || magnitude > kMax) return kMax;
        return static_cast<std::uint32_t>(value);
    });
}

bool StringToIntegerConverter::Apply(std::int32_t& out, const std::string& text) const {
    return Convert(out, text, [this](const char* from, char** end) {
        using Limits = std::numeric_limits<std::int32_t>;
        return static_cast<std::int32_t>(std::clamp<long long>(std::strtoll(from, end, m_base), Limits::min(), Limits::max()));
    });
}

bool StringToIntegerConverter::Apply(unsigned long long& out, const std::string& text) const {
    return Convert(out, text, [this](const char* from, char** end) { return std::strtoull(from, end, m_base); });
}

bool StringToIntegerConverter::Apply(long long& out, const std::string& text) const {
    return Convert(out, text, [this](const char* from, char** end) { return std::strtoll(from, end, m_base); });
}

bool StringToFloatingConverter::Apply(float& out, const std::string& text) {
    return Convert(out, text, [](const char* from, char** end) { return std::strtof(from, end); });
}

bool StringToFloatingConverter::Apply(double& out, const std::string& text) {
    return Convert(out, text, [](const char* from, char** end) { return std::strtod(from, end); });
}

}
