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
    // How the player gets the prize. This makes no difference to figures, emotes and props, which can always be used at once.
    enum Way {
        AtOnce,   // coins and diamonds are paid, items go into the depot; what can't be given like this waits to be claimed
        Waiting,  // waits at the finance service until it is claimed
    };

    std::string code = "00020001";  // a PrizeCode; this one is coins
    std::uint32_t amount = 0;
    std::wstring name = {};  // shown to the player: what it is, or where a waiting prize came from
    std::uint32_t days = 0;  // how many days a figure, emote or prop lasts; 0 for a prop that is used up

    // Codes of the prizes that the mall stores: figures, emotes and props. `amount` is then the id of the figure, emote or prop. Clients
    // only know the first of these codes.
    static constexpr char kStar[] = "10020002", kEmote[] = "emote", kProp[] = "prop";

    Pv2::PrizeCode Code() const;  // its kind is None if `code` isn't valid
    std::wstring Text() const { return name + L" " + std::to_wstring(amount); }
    Prize From(const std::wstring& source) const { return {code, amount, source, days}; }
    void Fields(Velkor::FieldVisitor& v);
};

}
