#pragma once
#include <cstdint>
#include <string>

#include "net/records/PrizeCode.h"

namespace Velkor {
class FieldVisitor;
}

namespace practice {

/// Something that a player can win.
struct Prize {
    enum Way {
        AtOnce,   // money onto the account, items into the depot; what has no place there waits
        Waiting,  // at the finance service, until the client claims it
    };

    std::string code = "00020001";  // a PrizeCode; this one is coins
    std::uint32_t amount = 0;
    std::wstring name = {};  // of one that waits: where it came from
    std::uint32_t days = 0;  // of what the mall keeps

    // The codes of what the mall keeps; `amount` is then the thing's id. Only the first is known to clients.
    static constexpr char kStar[] = "10020002", kEmote[] = "emote", kProp[] = "prop";

    Pv2::PrizeCode Code() const;  // of kind None where it doesn't parse
    std::wstring Text() const { return name + L" " + std::to_wstring(amount); }
    Prize From(const std::wstring& source) const { return {code, amount, source, days}; }
    void Fields(Velkor::FieldVisitor& v);
};

}
