#pragma once
#include <cstdint>
#include <string>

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
    std::wstring name = {};

    void Fields(Velkor::FieldVisitor& v);
};

}
