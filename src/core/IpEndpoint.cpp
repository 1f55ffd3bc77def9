/*
 * Converts IPv4 addresses and endpoints between text and numbers. TryParse does the parsing for
 * both classes and answers bad input with false; InitFromString and IpEndpoint::FromString turn
 * that into a traced report and an exception. InitFromUint32 sets an address's number and text
 * together, so the two agree.
 */
#include "core/IpEndpoint.h"

#include "core/text/AnsiString.h"
#include "core/text/CainString.h"
#include "core/text/Format.h"
#include "core/text/Lexical.h"
#include "core/trace/Exception.h"
#include "core/trace/Trace.h"

namespace Velkor {
namespace {

constexpr char kSource[] = "Velkor/src/Velkor/Lexical";

}

IpAddress::IpAddress(std::uint32_t value) { InitFromUint32(value); }

void IpAddress::InitFromString(const std::string& text) {
    const CainString name(text);
    if (name == "any") {
        *this = Any();
    } else if (name == "localhost") {
        *this = Loopback();
    } else if (!TryParse(text)) {
        Trace::Report("FAIL", "InitFromString", "Not a valid IP address").Info("  address: %s", text);
        throw Exception(__LINE__, kSource, "InitFromString", "Invalid operation");
    }
}

void IpAddress::InitFromUint32(std::uint32_t value) {
    m_value = value;
    m_text = Sprintf("%u.%u.%u.%u", value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255);
}

bool IpAddress::TryParse(const std::string& text) {
    const std::vector<std::string> parts = AnsiString::Split(AnsiString::Trim(text), '.');
    if (parts.size() != 4) return false;
    std::uint32_t value = 0;
    for (const std::string& part : parts) {
        std::uint32_t number = 0;
        if (!Lexical::StringToIntegerConverter().Apply(number, part) || number > 255) return false;
        value = value << 8 | number;
    }
    // Reached only when all four parts are valid, so a failed parse leaves the address as it was.
    InitFromUint32(value);
    return true;
}

IpEndpoint IpEndpoint::FromString(const std::string& text) {
    const auto fail = [&text](const char* reason) {
        Trace::Report("FAIL", "FromString", reason).Info("  inputString: %s", text);
        throw Exception(__LINE__, kSource, "FromString", "Invalid argument");
    };
    const std::size_t colon = text.rfind(':');
    // fail always throws; otherwise colon + 1 would wrap to 0 below.
    if (colon == text.npos) fail("Port not found");
    IpAddress address;
    // TryParse doesn't know the names, so "localhost:80" fails here.
    if (!address.TryParse(text.substr(0, colon))) fail("Invalid IP address");
    std::uint32_t port = 0;
    if (!Lexical::StringToIntegerConverter().Apply(port, text.substr(colon + 1))) fail("Invalid Port");
    // Must come before the cast, which would turn 65537 into port 1.
    if (port > 65535) fail("Port number is too large");
    return {address, static_cast<std::uint16_t>(port)};
}

std::string IpEndpoint::ToString() const { return Sprintf("%s:%u", m_address.ToString(), m_port); }

}
