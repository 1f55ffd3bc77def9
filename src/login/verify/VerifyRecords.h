#pragma once
#include <array>
#include <cstdint>

#include "core/records/Fields.h"

namespace PvMobile {

/// A picture of a verification code, with one byte for each pixel; 255 is black. It is stored in four tiles, the rightmost first.
struct HS_ENCODE_PIC {
    static constexpr int kWidth = 64, kHeight = 24, kTile = 16;
    static constexpr std::size_t kSize = kWidth * kHeight;

    std::array<std::uint8_t, kSize> bytes{};

    static constexpr std::size_t Place(int x, int y) {  // index of a pixel, whose x and y count from the top left
        return static_cast<std::size_t>((kWidth / kTile - 1 - x / kTile) * kTile * kHeight + y * kTile + x % kTile);
    }
};

/// The verification server's proof that the player typed the right code. It is sent to the account server at the login.
struct tagHSEncodeResult {
    static constexpr std::size_t kSize = 76;

    std::uint8_t kind = 0;
    std::uint32_t number = 0;
    std::array<std::uint8_t, 67> data{};

    void Fields(Velkor::FieldVisitor& v);
};

struct VerifyPicRequest {
    static constexpr std::size_t kSize = 24;

    std::string account;  // at most 19 bytes
    std::uint32_t code = 0;

    void Fields(Velkor::FieldVisitor& v);
};

/// The commands between the app and a verification server.
enum VerifyCommand : std::uint8_t {
    VERIFY_PICTURE = 11,  // the server sends a picture, the client the typed code
    VERIFY_ACCEPTED = 12,
    VERIFY_REJECTED = 13,
};

}
