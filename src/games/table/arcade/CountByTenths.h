#pragma once
#include <cstdint>

namespace Table {

/// For a displayed number that counts towards a target: returns how much to add in this frame. That is a tenth of the difference, or the
/// whole difference if it has only one digit. Returns 0 when the target is reached.
constexpr std::int64_t CountStep(std::int64_t shown, std::int64_t target) {
    const std::int64_t left = target - shown;
    return left / 10 != 0 ? left / 10 : left;
}

}
