#pragma once
#include <string>

#include "core/time/DateTime.h"

namespace Velkor {
class FieldVisitor;
}

namespace Pv2::PokerOperation {

/// What a player gets for having the account verified.
struct VerifyBonus {
    std::string bonusText;  // the prize's code
    std::uint32_t bonusValue = 0;
    Velkor::DateTime startTime = Velkor::DateTime::MaxValue(), endTime = Velkor::DateTime::MaxValue();

    void Fields(Velkor::FieldVisitor& v);
};

}
