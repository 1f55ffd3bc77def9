#pragma once
#include <string>

#include "practice/wire/Stream.h"

namespace practice {

/// The 48 bytes that open a link: the client's login, the server's answer, and the logout.
struct LoginRecord {
    static constexpr std::size_t kBytes = 48;
    static constexpr std::uint8_t kGranted = 1;

    std::string account;   // at most 16 bytes
    std::string password;  // at most 14 bytes
    std::string code;      // what stands over both fields: a guest's or social login's code, at most 33 bytes
    std::uint32_t value = 0;
    std::uint32_t key = 0;
    std::uint8_t kind = 0;
    std::uint8_t permission = 0;  // in the answer: granted, or why not

    static LoginRecord Read(ByteView payload);
    Bytes Write() const;
};

}
