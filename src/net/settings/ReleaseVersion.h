#pragma once
#include <cstdint>
#include <string>

namespace Pv2 {

/// The release that a game client joins with.
struct ReleaseVersion {
    std::uint32_t region = 0;  // 1 TW, 2 HK, 3 CN
    std::uint32_t kind = 0;    // 0 to 3; scripts call it the phase
    std::uint32_t number = 0;

    std::string ToString() const;
    bool operator==(const ReleaseVersion&) const = default;
};

struct ServerId {
    std::uint32_t kind = 0;  // kind of server: 1 log, 2 login, 4 base, 8 service, 16 game
    std::uint32_t number = 0;

    std::string ToString() const;
};

}
