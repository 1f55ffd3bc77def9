#pragma once
#include <string>
#include <string_view>

namespace Velkor {

/// Compares without regard to the case of ASCII letters; bytes from 128 up come before all others.
struct CainCharTraits : std::char_traits<char> {
    static int Fold(char c) {
        const int code = static_cast<signed char>(c);
        return code >= 'a' && code <= 'z' ? code - 'a' + 'A' : code;
    }
    static bool eq(char a, char b) { return Fold(a) == Fold(b); }
    static bool lt(char a, char b) { return Fold(a) < Fold(b); }
    static int compare(const char* a, const char* b, std::size_t count);
    static const char* find(const char* text, std::size_t count, const char& wanted);
};

/// A text that is compared without regard to case: "Server" equals "SERVER".
class CainString {
public:
    CainString() = default;
    CainString(std::string text) : m_text(std::move(text)) {}
    CainString(const char* text) : m_text(text) {}

    bool StartsWith(std::string_view prefix) const { return View(m_text).starts_with(View(prefix)); }
    const std::string& ToString() const { return m_text; }

    friend bool operator==(const CainString& a, const CainString& b) { return View(a.m_text) == View(b.m_text); }
    friend auto operator<=>(const CainString& a, const CainString& b) { return View(a.m_text).compare(View(b.m_text)) <=> 0; }

private:
    static std::basic_string_view<char, CainCharTraits> View(std::string_view text) { return {text.data(), text.size()}; }

    std::string m_text;
};

}
