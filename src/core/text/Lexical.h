#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

#include "core/text/Unicode.h"

/// Converts numbers to text and back.
namespace Velkor::Lexical {

struct Dec {};
struct Hex {};         // lower case, no prefix
struct HexPadding {};  // lower case, no prefix, with leading zeros to the type's full width
struct Alphabet {};    // bool only: "true" or "false"

namespace Detail {

std::string IntegerText(std::uint64_t magnitude, bool negative, int radix, int digits);
std::string FloatingText(double value);

}

template <class T, class Radix = Dec>
struct IntegerToStringConverter {
    static std::string Apply(T value) {
        if constexpr (std::is_same_v<Radix, Alphabet>) {
            static_assert(std::is_same_v<T, bool>);
            return value ? "true" : "false";
        } else if constexpr (std::is_same_v<Radix, Dec>) {
            const bool negative = std::is_signed_v<T> && value < T(0);
            const auto wide = static_cast<std::uint64_t>(value);
            return Detail::IntegerText(negative ? 0 - wide : wide, negative, 10, 1);
        } else if constexpr (std::is_same_v<T, bool>) {
            return value ? "1" : "0";
        } else {
            return Detail::IntegerText(static_cast<std::make_unsigned_t<T>>(value), false, 16,
                                       std::is_same_v<Radix, HexPadding> ? int(2 * sizeof(T)) : 1);
        }
    }
};

template <class T, class Radix = Dec>
struct IntegerToWstringConverter {
    static std::wstring Apply(T value) { return WidenString(IntegerToStringConverter<T, Radix>::Apply(value)); }
};

/// Writes a number with six significant digits, as streams do.
template <class T>
struct FloatingToStringConverter {
    static std::string Apply(T value) { return Detail::FloatingText(value); }
};
template <class T>
struct FloatingToWstringConverter {
    static std::wstring Apply(T value) { return WidenString(Detail::FloatingText(value)); }
};

/// `Apply` returns true if the whole text is a number; white space and a sign may precede it. `out` is set in any case: a number that is
/// too large or too small becomes one of the type's limits. If `out` is unsigned, negative numbers wrap around: -1 becomes the largest.
class StringToIntegerConverter {
public:
    explicit StringToIntegerConverter(int base = 10) : m_base(base) {}

    bool Apply(std::uint32_t& out, const std::string& text) const;
    bool Apply(std::int32_t& out, const std::string& text) const;
    bool Apply(unsigned long long& out, const std::string& text) const;
    bool Apply(long long& out, const std::string& text) const;
    template <class T>
    bool Apply(T& out, const std::wstring& text) const {
        return Apply(out, NarrowString(text));
    }

private:
    int m_base;
};

struct StringToFloatingConverter {
    static bool Apply(float& out, const std::string& text);
    static bool Apply(double& out, const std::string& text);
    template <class T>
    static bool Apply(T& out, const std::wstring& text) {
        return Apply(out, NarrowString(text));
    }
};

}
