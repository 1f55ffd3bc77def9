#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "net/link/Frame.h"

namespace PvMobile {

/// The command bytes that mean the same on every link. The meaning of all others depends on the server.
enum LinkCommand : std::uint8_t {
    LINK_LOGIN = 1,  // a login record; the answer is the record with the permission
    LINK_KEEP_ALIVE = 2,
    LINK_READY = 4,  // a login record; from the client: it is ready for commands; from the server: it has logged the client out
};

/// A server's answer to a login: 1 grants it, any other value is the kind of refusal.
using PERMISSION_TYPE = std::uint32_t;
constexpr PERMISSION_TYPE PERMISSION_GRANTED = 1;

/// The 48 bytes that open a link; the server answers with such a record, too. Fields that a short payload lacks are zero.
class LinkLoginRecord {
public:
    static constexpr std::size_t kSize = 48;
    static constexpr std::size_t kAccountLength = 16;
    static constexpr std::size_t kPasswordLength = 14;
    static constexpr std::size_t kWebNameLength = 33;

    LinkLoginRecord() = default;
    explicit LinkLoginRecord(Payload payload);

    // Texts that don't fit are cut, with a warning in the trace.
    void SetAccount(std::string_view text);
    void SetPassword(std::string_view text);
    void SetWebName(std::string_view name);  // login code of a guest or social login; overwrites account and password
    std::string GetAccount() const;
    std::string GetPassword() const;

    void SetKind(std::uint16_t kind) { Put<2>(0, kind); }
    void SetAccountId(std::uint32_t id) { Put<4>(36, id); }
    void SetKey(std::uint32_t key) { Put<4>(40, key); }
    void SetFlag(std::uint8_t flag) { m_bytes[44] = flag; }
    void SetPermission(std::uint8_t permission) { m_bytes[45] = permission; }
    std::uint32_t GetAccountId() const { return Get<4>(36); }
    std::uint32_t GetKey() const { return Get<4>(40); }
    std::uint8_t GetPermission() const { return m_bytes[45]; }

    Payload Bytes() const { return m_bytes; }

private:
    void SetText(std::size_t offset, std::size_t width, std::string_view text);
    std::string GetText(std::size_t offset, std::size_t width) const;
    template <std::size_t width>
    void Put(std::size_t offset, std::uint32_t value) {
        for (std::size_t i = 0; i < width; ++i) m_bytes[offset + i] = static_cast<std::uint8_t>(value >> (8 * i));
    }
    template <std::size_t width>
    std::uint32_t Get(std::size_t offset) const {
        std::uint32_t value = 0;
        for (std::size_t i = 0; i < width; ++i) value |= std::uint32_t{m_bytes[offset + i]} << (8 * i);
        return value;
    }

    std::array<std::uint8_t, kSize> m_bytes{};
};

}
