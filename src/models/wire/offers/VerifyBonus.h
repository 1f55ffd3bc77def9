#pragma once
#include <string>

#include "core/time/DateTime.h"

namespace Velkor {
class FieldVisitor;
}

namespace Pv2::PokerOperation {

enum VerifyBonusCommand : std::uint8_t { VERIFY_BONUS_INFO = 11 /* in both directions */, VERIFY_BONUS_NONE = 12 };

/// The bonus that a player gets for verifying their account.
struct VerifyBonus {
    std::string bonusText;  // the prize's code
    std::uint32_t bonusValue = 0;
    Velkor::DateTime startTime = Velkor::DateTime::MaxValue(), endTime = Velkor::DateTime::MaxValue();

    void Fields(Velkor::FieldVisitor& v);
};

}
