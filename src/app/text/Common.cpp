/*
 * Formats numbers and shortens names for display. Nicknames go from UTF-8 through `Widen` to the
 * wide `ConvertToLimitString`, which measures with `WidthOf`, cuts and converts back.
 * `CheckInputLenth` counts characters, not units of width, and works on the UTF-8 bytes directly.
 */
#include "app/text/Common.h"

#include "core/text/Format.h"
#include "core/text/Unicode.h"
#include "core/trace/Exception.h"

namespace Service::Common {
namespace {

constexpr int kNicknameLimit = 14;

int WidthOf(wchar_t c) { return c <= 127 ? 1 : 2; }

/// Returns an empty text if `text` isn't valid UTF-8, so that a bad text from the platform doesn't throw in a screen.
std::wstring Widen(const std::string& text) {
    try {
        return Velkor::WidenString(text);
    } catch (const Velkor::Exception&) {
        return {};
    }
}

}

std::string ThousandNormalize(std::string digits) {
    std::string sign;
    // The sign comes off before the grouping, which would otherwise count it as a digit and turn
    // "-123" into "-,123".
    for (const char c : {'-', '+'}) {
        if (const auto at = digits.find(c); at != std::string::npos) {
            sign = c;
            digits.erase(at, 1);
            break;
        }
    }
    // Goes left from the end in steps of three: "1234567" gets commas at 4 and then at 1. "123456"
    // stops at 3, so no comma lands in front.
    for (std::size_t at = digits.size(); at > 3;) digits.insert(at -= 3, ",");
    return sign + digits;
}

std::string ConvertToSigned(int value) { return Velkor::Sprintf(value > 0 ? "+%d" : "%d", value); }

std::string ConvertToNumeralValueString(int value) {
    // Negative numbers also end here, so -50000 is written in full.
    if (value < 10000) return Velkor::Sprintf("%d", value);
    const bool huge = value >= 100000000;
    const int unit = huge ? 100000000 : 10000;
    // Shows only the decimals that are needed: 12345 leaves 345 of 1000 and becomes 1.23万, 15000
    // becomes 1.5万, and 20000 becomes 2万.
    const char* const pattern = value % (unit / 10) ? "%.2f%s" : value % unit ? "%.1f%s" : "%.0f%s";
    return Velkor::Sprintf(pattern, static_cast<double>(value) / unit, huge ? "亿" : "万");
}

// Spaces at the end go before the width is measured, so they can't cause a cut. A text of spaces
// alone keeps one.
std::string ConvertToLimitString(std::wstring text, int limit, const std::string& ellipsis) {
    while (text.size() > 1 && text.back() == L' ') text.pop_back();
    int width = 0;
    for (const wchar_t c : text) width += WidthOf(c);
    if (width <= limit) return Velkor::NarrowString(text);
    // The ellipsis counts with its bytes, and "…" has three in UTF-8. With a limit of 14 the room
    // is 11, so eight Chinese characters (width 16) are cut to five (width 10).
    for (const int room = limit - static_cast<int>(ellipsis.size()); width > room && !text.empty(); text.pop_back())
        width -= WidthOf(text.back());
    return Velkor::NarrowString(text) + ellipsis;
}

std::string ConvertToLimitString(const std::string& text, int limit, const std::string&) {
    return ConvertToLimitString(Widen(text), limit, std::string());
}

std::string NicknameNormalize(const std::string& nickname, const std::string& fallback) {
    return NicknameNormalize(Widen(nickname), fallback);
}

std::string NicknameNormalize(const std::wstring& nickname, const std::string& fallback) {
    return ConvertToLimitString(nickname.empty() ? Widen(fallback) : nickname, kNicknameLimit, "…");
}

bool CheckInputLenth(const std::string& text, int limit) {
    int count = 0;
    // A byte from 128 up starts a character of three bytes, the usual length of a Chinese one in
    // UTF-8: "ab中" has 5 bytes and counts as 3.
    for (std::size_t at = 0; at < text.size(); at += static_cast<unsigned char>(text[at]) < 128 ? 1 : 3) ++count;
    return count <= limit;
}

std::string UCharsToString(const unsigned char* bytes, int count) {
    std::string text;
    for (int i = 0; i < count; ++i) text += Velkor::Sprintf("%02X", bytes[i]);
    return text;
}

}
