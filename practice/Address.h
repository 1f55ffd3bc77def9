#pragma once
#include <compare>

#include "net/PlatformEnums.h"

namespace practice {

/// Where a model's commands travel.
struct Address {
    static constexpr int kBare = -1;

    /// Beside a game's own commands, inside pass commands of this type.
    static constexpr Address Pass(int type) { return {Pv2::ServiceType::None, type}; }
    auto operator<=>(const Address&) const = default;

    Pv2::ServiceType service = Pv2::ServiceType::None;
    int outer = kBare;  // the service's command that they are wrapped in
};

}
