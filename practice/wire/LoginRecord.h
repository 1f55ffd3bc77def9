#pragma once
#include <string>

#include "practice/wire/Stream.h"

namespace practice {

/// The 48-byte record of a login. Client and server send it to each other, and the server sends it once more for a logout.
struct LoginRecord {
    static constexpr std::size_t kBytes = 48;
    static constexpr std::uint8_t kGranted = 1;

    std::string account;   // at most 16 bytes
    std::string password;  // at most 14 bytes
    std::string code;      // login code, which takes the place of account and password; at most 33 bytes
    std::uint32_t value = 0;
    std::uint32_t key = 0;
    std::uint8_t kind = 0;
    std::uint8_t permission = 0;  // in the answer: kGranted, or the reason for the refusal

    static LoginRecord Read(ByteView payload);
    Bytes Write() const;
};

}
