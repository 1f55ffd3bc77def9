#pragma once
#include <cstdint>
#include <vector>

namespace Pv2 {

/// Numbers that a game client wants to send to its server for diagnosis. Sending them isn't implemented, so they are dropped.
struct DiagnosticInfo {
    std::uint32_t kind = 3;
    std::uint32_t gameIndex = 0;
    std::vector<std::uint64_t> values;
};

}
