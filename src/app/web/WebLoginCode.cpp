/*
 * Decodes a login code of two decimal digits for the kind, then 64 hexadecimal digits for a name
 * of 32 bytes.
 */
#include "app/web/WebLoginCode.h"

#include <charconv>

#include "net/link/ConnectParameters.h"

namespace PvMobile {
namespace {

constexpr std::size_t kKindDigits = 2, kNameBytes = 32;

/// The whole text as a number, or -1.
int ReadNumber(std::string_view digits, int base) {
    int value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, base);
    // Requiring `end` to be the end of the text rejects "4G", where reading stops after the 4.
    return error == std::errc() && end == digits.data() + digits.size() ? value : -1;
}

}

void FromWebLoginCode(const std::string& code, Pv2::ConnectParameters& parameters) {
    parameters.userName.clear();
    parameters.password.clear();
    if (code.size() < kKindDigits + 2 * kNameBytes) return;

    std::string name;
    for (std::size_t i = 0; i < kNameBytes; ++i) {
        // The first pair starts at position 2 and the last at 64. "41" becomes the byte 65. A bad
        // pair leaves the user name empty, as `name` is still local.
        const int byte = ReadNumber(std::string_view(code).substr(kKindDigits + 2 * i, 2), 16);
        if (byte < 0) return;
        name += static_cast<char>(byte);
    }
    const int kind = ReadNumber(std::string_view(code).substr(0, kKindDigits), 10);
    if (kind < 0) return;
    parameters.loginFlag = kind == 1 ? 99 : static_cast<std::uint32_t>(kind);
    parameters.userName = name + '\0';  // the login record takes 33 bytes
}

}
