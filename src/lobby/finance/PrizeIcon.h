#pragma once
#include <string>

#include "net/records/PrizeCode.h"

namespace PvMobile {

/// The picture for so much of a kind of prize: a heap for much money or many diamonds, a gift for what has none of its own.
std::string PrizeIconFile(Pv2::PrizeKind kind, std::uint32_t count);

}
