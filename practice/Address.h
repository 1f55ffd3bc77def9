#pragma once
#include <compare>

#include "net/PlatformEnums.h"

namespace practice {

/// The route on which one model of the client exchanges commands with its module on the platform.
struct Address {
    static constexpr int kBare = -1;

    /// The address of a model at a table, whose commands travel inside pass commands of this type.
    static constexpr Address Pass(int type) { return {Pv2::ServiceType::None, type}; }
    auto operator<=>(const Address&) const = default;

    Pv2::ServiceType service = Pv2::ServiceType::None;
    int outer = kBare;  // type of the command that wraps the model's commands; `kBare` if none does
};

}
