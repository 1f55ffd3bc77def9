#pragma once
#include <compare>
#include <cstdint>
#include <string>

namespace Velkor {

/// An IPv4 address, as a number and as text.
class IpAddress {
public:
    IpAddress() = default;                    // 0.0.0.0
    explicit IpAddress(std::uint32_t value);  // 1.2.3.4 is 0x01020304
    explicit IpAddress(const std::string& text) { InitFromString(text); }
    explicit IpAddress(const char* text) { InitFromString(text); }
    static IpAddress Any() { return IpAddress(); }
    static IpAddress Loopback() { return IpAddress(0x7F000001u); }

    void InitFromString(const std::string& text);  // accepts "any" and "localhost", too; throws if `text` isn't an address
    void InitFromUint32(std::uint32_t value);
    bool TryParse(const std::string& text);

    const std::string& ToString() const { return m_text; }
    std::uint32_t ToUint32() const { return m_value; }
    bool operator==(const IpAddress& other) const { return m_value == other.m_value; }
    auto operator<=>(const IpAddress& other) const { return m_value <=> other.m_value; }

private:
    std::string m_text = "0.0.0.0";
    std::uint32_t m_value = 0;
};

/// Address and port of a server.
class IpEndpoint {
public:
    IpEndpoint() = default;
    IpEndpoint(IpAddress address, std::uint16_t port) : m_address(std::move(address)), m_port(port) {}
    static IpEndpoint FromString(const std::string& text);  // "10.0.0.1:2593"; throws if `text` is invalid

    const IpAddress& Address() const { return m_address; }
    std::uint16_t Port() const { return m_port; }
    std::string ToString() const;
    bool operator==(const IpEndpoint& other) const = default;
    auto operator<=>(const IpEndpoint& other) const = default;

private:
    IpAddress m_address;
    std::uint16_t m_port = 0;
};

}
