#include "core/text/AnsiString.h"

namespace Velkor::AnsiString {

std::string Trim(std::string_view text) {
    constexpr char kSpace[] = " \t\n\v\f\r";
    const std::size_t first = text.find_first_not_of(kSpace);
    if (first == text.npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(kSpace) - first + 1));
}

std::string Unquote(std::string_view text, char quote) {
    const std::size_t first = text.find(quote);
    const std::size_t last = text.rfind(quote);
    std::string out(text);
    if (first != last) out.erase(last, 1).erase(first, 1);
    return out;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> pieces;
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(separator), text.size());
        if (end > 0) pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return pieces;
}

}
