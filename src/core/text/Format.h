#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

namespace Velkor {

/// One argument of a pattern like those of printf: a number, a character, a pointer, or a text, which isn't copied. To make a class usable
/// as an argument, declare a function `FormatValue(object)` in its namespace that returns a number.
class FormatArgument {
public:
    enum class Kind : std::uint8_t { Signed, Unsigned, Real, Character, Text, WideText, Pointer };

    template <class T>
    FormatArgument(const T& value) {
        if constexpr (std::is_same_v<T, char> || std::is_same_v<T, wchar_t>) {
            Set(Kind::Character, static_cast<std::make_unsigned_t<T>>(value), sizeof(T));
        } else if constexpr (std::is_enum_v<T>) {
            *this = FormatArgument(static_cast<std::underlying_type_t<T>>(value));
        } else if constexpr (std::is_same_v<T, bool> || std::unsigned_integral<T>) {
            Set(Kind::Unsigned, value, sizeof(T));
        } else if constexpr (std::signed_integral<T>) {
            Set(Kind::Signed, static_cast<std::uint64_t>(static_cast<std::int64_t>(value)), sizeof(T));
        } else if constexpr (std::is_floating_point_v<T>) {
            m_kind = Kind::Real;
            m_real = static_cast<double>(value);
        } else if constexpr (std::is_convertible_v<const T&, const char*>) {
            const char* text = value;
            SetText(text ? std::string_view(text) : std::string_view("(null)"));
        } else if constexpr (std::is_convertible_v<const T&, const wchar_t*>) {
            const wchar_t* text = value;
            SetText(text ? std::wstring_view(text) : std::wstring_view(L"(null)"));
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            SetText(std::string_view(value));
        } else if constexpr (std::is_convertible_v<const T&, std::wstring_view>) {
            SetText(std::wstring_view(value));
        } else if constexpr (std::is_convertible_v<const T&, const void*>) {
            Set(Kind::Pointer, reinterpret_cast<std::uintptr_t>(static_cast<const void*>(value)), sizeof(void*));
        } else if constexpr (requires { FormatValue(value); }) {
            *this = FormatArgument(FormatValue(value));
        } else {
            *this = FormatArgument(value.load());  // std::atomic
        }
    }

    Kind GetKind() const { return m_kind; }
    std::uint64_t Integer() const { return m_integer; }
    std::size_t Size() const { return m_size; }  // bytes of an integer, `char`s or `wchar_t`s of a text
    double Real() const { return m_real; }
    std::string_view Text() const { return {m_text, m_size}; }
    std::wstring_view WideText() const { return {m_wide, m_size}; }

private:
    void Set(Kind kind, std::uint64_t value, std::size_t size) {
        m_kind = kind;
        m_integer = value;
        m_size = size;
    }
    void SetText(std::string_view text) {
        m_kind = Kind::Text;
        m_text = text.data();
        m_size = text.size();
    }
    void SetText(std::wstring_view text) {
        m_kind = Kind::WideText;
        m_wide = text.data();
        m_size = text.size();
    }

    Kind m_kind;
    union {
        std::uint64_t m_integer;
        double m_real;
        const char* m_text;
        const wchar_t* m_wide;
    };
    std::size_t m_size = 0;
};

using FormatArguments = std::span<const FormatArgument>;

/// Fills a pattern like printf. Each directive takes the next argument, or the one with its number ("%2$s"), whatever its letter: "%d"
/// also shows a text. Throws `Exception` if the pattern is invalid or needs another number of arguments.
std::string FormatAll(std::string_view format, FormatArguments arguments);
std::wstring FormatAll(std::wstring_view format, FormatArguments arguments);

/// Like `FormatAll`, but for patterns from string tables, configuration or scripts: a pattern that doesn't fit the arguments is returned
/// unchanged.
std::string FillAll(std::string_view pattern, FormatArguments arguments);

/// Appends the filled pattern to `out`. Returns false, and appends nothing, if the pattern doesn't fit the arguments.
bool TryFormat(std::string& out, std::string_view format, FormatArguments arguments);

namespace Detail {

/// The result is valid only until the end of the expression that calls this function.
inline FormatArguments List(std::initializer_list<FormatArgument> arguments) { return {arguments.begin(), arguments.size()}; }

}

template <class... Args>
std::string Sprintf(std::string_view format, const Args&... args) {
    return FormatAll(format, Detail::List({FormatArgument(args)...}));
}
template <class... Args>
std::wstring Swprintf(std::wstring_view format, const Args&... args) {
    return FormatAll(format, Detail::List({FormatArgument(args)...}));
}
template <class... Args>
std::string FillText(std::string_view pattern, const Args&... args) {
    return FillAll(pattern, Detail::List({FormatArgument(args)...}));
}

}
