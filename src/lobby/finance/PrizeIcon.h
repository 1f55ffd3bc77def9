#pragma once
#include <string>

#include "net/records/PrizeCode.h"

namespace PvMobile {

/// Returns the file of the picture for this amount of a kind of prize. Large amounts of coins and diamonds have special pictures. A kind
/// without a picture shows a gift.
std::string PrizeIconFile(Pv2::PrizeKind kind, std::uint32_t count);

}
