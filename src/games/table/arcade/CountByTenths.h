#pragma once
#include <cstdint>

namespace Table {

/// What a figure that counts towards a target moves in this frame: a tenth of what is left, and at last the rest. 0: it is there.
constexpr std::int64_t CountStep(std::int64_t shown, std::int64_t target) {
    const std::int64_t left = target - shown;
    return left / 10 != 0 ? left / 10 : left;
}

}
