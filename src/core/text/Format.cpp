#include "core/text/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "core/text/Unicode.h"
#include "core/trace/Exception.h"

namespace Velkor {
namespace {

constexpr int kMostWidth = 4096;  // a pattern from a file or script must not fill the memory with blanks
constexpr int kMostPrecision = 64;

struct Directive {
    int position = 0;  // number of the argument, counted from 1; 0 for the next argument
    int width = 0;
    int precision = -1;
    bool left = false;
    bool zeros = false;
    bool plus = false;
    bool space = false;
    bool prefix = false;
    char letter = 0;
};

/// Reads all digits of a number. Returns `limit + 1` if it is greater than the limit.
template <class C>
int ReadNumber(const C*& at, const C* end, int limit) {
    int number = 0;
    for (; at != end && *at >= '0' && *at <= '9'; ++at) number = std::min(number * 10 + static_cast<int>(*at - '0'), limit + 1);
    return number;
}

/// Reads what follows the '%'. Returns false if this isn't a supported directive.
template <class C>
bool ReadDirective(const C*& at, const C* end, Directive& out) {
    if (at != end && (*at == 's' || *at == 'd' || *at == 'u')) {  // most directives
        out.letter = static_cast<char>(*at++);
        return true;
    }
    const C* start = at;
    if (at != end && *at >= '1' && *at <= '9') {
        const int number = ReadNumber(at, end, kMostWidth);
        if (at != end && (*at == '$' || *at == '%')) {
            out.position = number;
            if (*at++ == '%') {  // "%1%" has no further parts
                out.letter = 's';
                return true;
            }
        } else {
            at = start;
        }
    }
    for (; at != end; ++at) {
        if (*at == '-')
            out.left = true;
        else if (*at == '0')
            out.zeros = true;
        else if (*at == '+')
            out.plus = true;
        else if (*at == ' ')
            out.space = true;
        else if (*at == '#')
            out.prefix = true;
        else
            break;
    }
    out.width = ReadNumber(at, end, kMostWidth);
    if (out.width > kMostWidth) return false;
    if (at != end && *at == '.') {
        out.precision = ReadNumber(++at, end, kMostWidth);
        if (out.precision > kMostWidth) return false;
    }
    while (at != end && (*at == 'l' || *at == 'h' || *at == 'L' || *at == 'q' || *at == 'j' || *at == 'z' || *at == 't')) ++at;
    if (end - at > 2 && *at == 'I' && ((at[1] == '6' && at[2] == '4') || (at[1] == '3' && at[2] == '2'))) at += 3;
    if (at == end || *at > 'z') return false;
    out.letter = static_cast<char>(*at++);
    return std::string_view("sSdiuxXofFeEgGaAcCp").find(out.letter) != std::string_view::npos;
}

template <class C>
void Append(std::basic_string<C>& out, std::string_view ascii) {
    if constexpr (std::is_same_v<C, char>)
        out.append(ascii);
    else
        out.append(ascii.begin(), ascii.end());
}

/// `lead` is a sign or a prefix such as "0x". Leading zeros go behind it.
template <class C, class Text>
void AppendPadded(std::basic_string<C>& out, const Directive& directive, std::string_view lead, Text body) {
    const std::size_t length = lead.size() + body.size();
    const std::size_t fill = static_cast<std::size_t>(directive.width) > length ? directive.width - length : 0;
    if (fill && !directive.left && !directive.zeros) out.append(fill, C(' '));
    Append(out, lead);
    if (fill && !directive.left && directive.zeros) out.append(fill, C('0'));
    if constexpr (std::is_same_v<typename Text::value_type, C>)
        out.append(body);
    else
        Append(out, body);
    if (fill && directive.left) out.append(fill, C(' '));
}

template <class C>
void AppendText(std::basic_string<C>& out, const Directive& directive, std::basic_string_view<C> text) {
    if (directive.precision >= 0) text = text.substr(0, directive.precision);
    AppendPadded(out, directive, {}, text);
}

std::string_view Sign(const Directive& directive, bool negative) {
    return negative ? "-" : directive.plus ? "+" : directive.space ? " " : "";
}

void ToUpper(char* first, char* last) {
    for (; first != last; ++first) {
        if (*first >= 'a' && *first <= 'z') *first -= 'a' - 'A';
    }
}

template <class C>
void AppendInteger(std::basic_string<C>& out, const Directive& directive, const FormatArgument& argument) {
    using Kind = FormatArgument::Kind;
    char digits[24];
    char* const end = digits + sizeof digits;
    const char letter = directive.letter;
    const bool isSigned = argument.GetKind() == Kind::Signed;
    std::uint64_t value = argument.Integer();
    if (letter == 'x' || letter == 'X' || letter == 'o' || argument.GetKind() == Kind::Pointer) {
        // A negative number is shown with as many bits as its type has.
        if (isSigned && argument.Size() < sizeof value) value &= (std::uint64_t{1} << (argument.Size() * 8)) - 1;
        char* last = std::to_chars(digits, end, value, letter == 'o' ? 8 : 16).ptr;
        if (letter == 'X') ToUpper(digits, last);
        std::string_view lead;
        if (argument.GetKind() == Kind::Pointer || (directive.prefix && value != 0))
            lead = letter == 'o' ? "0" : letter == 'X' ? "0X" : "0x";
        return AppendPadded(out, directive, lead, std::string_view(digits, last - digits));
    }
    const bool negative = isSigned && static_cast<std::int64_t>(value) < 0;
    char* last = std::to_chars(digits, end, negative ? 0 - value : value).ptr;
    AppendPadded(out, directive, isSigned ? Sign(directive, negative) : "", std::string_view(digits, last - digits));
}

template <class C>
void AppendReal(std::basic_string<C>& out, const Directive& directive, double value) {
    char digits[400];  // the greatest double has 309 digits before the point
    const int precision = directive.precision < 0 ? 6 : std::min(directive.precision, kMostPrecision);
    std::chars_format form = std::chars_format::general;
    switch (directive.letter) {
        case 'f':
        case 'F':
            form = std::chars_format::fixed;
            break;
        case 'e':
        case 'E':
            form = std::chars_format::scientific;
            break;
        case 'a':
        case 'A':
            form = std::chars_format::hex;
            break;
        default:
            break;
    }
    const bool negative = std::signbit(value);
    char* last = std::to_chars(digits, digits + sizeof digits, std::abs(value), form, precision).ptr;
    if (directive.letter >= 'A' && directive.letter <= 'G') ToUpper(digits, last);
    AppendPadded(out, directive, Sign(directive, negative), std::string_view(digits, last - digits));
}

template <class C>
void AppendArgument(std::basic_string<C>& out, const Directive& directive, const FormatArgument& argument) {
    using Kind = FormatArgument::Kind;
    switch (argument.GetKind()) {
        case Kind::Text:
            if constexpr (std::is_same_v<C, char>)
                return AppendText(out, directive, argument.Text());
            else
                return AppendText(out, directive, std::basic_string_view<C>(WidenString(argument.Text())));
        case Kind::WideText:
            if constexpr (std::is_same_v<C, wchar_t>)
                return AppendText(out, directive, argument.WideText());
            else
                return AppendText(out, directive, std::basic_string_view<C>(NarrowString(argument.WideText())));
        case Kind::Real:
            return AppendReal(out, directive, argument.Real());
        case Kind::Signed:
        case Kind::Unsigned:
            if (directive.letter != 'c' && directive.letter != 'C') return AppendInteger(out, directive, argument);
            [[fallthrough]];
        case Kind::Character: {
            if (std::string_view("diuxXo").find(directive.letter) != std::string_view::npos) return AppendInteger(out, directive, argument);
            if (std::is_same_v<C, char> && argument.Integer() > 0x7f && argument.Size() > 1) {
                const wchar_t wide = static_cast<wchar_t>(argument.Integer());
                return AppendPadded(out, directive, {}, std::string_view(NarrowString({&wide, 1})));
            }
            const C character = static_cast<C>(argument.Integer());
            return AppendPadded(out, directive, {}, std::basic_string_view<C>(&character, 1));
        }
        case Kind::Pointer:
            return AppendInteger(out, directive, argument);
    }
}

/// Appends the filled pattern; returns what is wrong with it, or null.
template <class C>
const char* Fill(std::basic_string<C>& out, std::basic_string_view<C> format, FormatArguments arguments) {
    const C* at = format.data();
    const C* const end = at + format.size();
    std::size_t used = 0;
    bool named = false, inOrder = false;
    while (at != end) {
        const C* percent = std::char_traits<C>::find(at, end - at, C('%'));
        if (!percent) {
            out.append(at, end);
            break;
        }
        out.append(at, percent);
        at = percent + 1;
        if (at != end && *at == '%') {
            out.push_back(*at++);
            continue;
        }
        Directive directive;
        if (!ReadDirective(at, end, directive)) return "bad directive";
        (directive.position ? named : inOrder) = true;
        if (named && inOrder) return "numbered and plain directives";
        const std::size_t index = named ? directive.position - 1 : used;
        if (index >= arguments.size()) return "too few arguments";
        used = std::max(used, index + 1);
        AppendArgument(out, directive, arguments[index]);
    }
    return used == arguments.size() ? nullptr : "too many arguments";
}

template <class C>
std::basic_string<C> FillOrThrow(std::basic_string_view<C> format, FormatArguments arguments) {
    std::basic_string<C> out;
    out.reserve(format.size() + 16 * arguments.size());
    if (const char* fault = Fill(out, format, arguments)) {
        std::string text = std::string(fault) + " format=";
        if constexpr (std::is_same_v<C, char>)
            text += format;
        else
            text += NarrowString(format);
        throw Exception(__LINE__, "Velkor/src/Velkor/Format", "Sprintf", text);
    }
    return out;
}

}

std::string FormatAll(std::string_view format, FormatArguments arguments) { return FillOrThrow(format, arguments); }
std::wstring FormatAll(std::wstring_view format, FormatArguments arguments) { return FillOrThrow(format, arguments); }

bool TryFormat(std::string& out, std::string_view format, FormatArguments arguments) {
    const std::size_t before = out.size();
    try {
        if (!Fill(out, format, arguments)) return true;
    } catch (const Exception&) {
        // An argument is a wide text or character that can't be converted.
    }
    out.resize(before);
    return false;
}

std::string FillAll(std::string_view pattern, FormatArguments arguments) {
    std::string out;
    return TryFormat(out, pattern, arguments) ? out : std::string(pattern);
}

}
