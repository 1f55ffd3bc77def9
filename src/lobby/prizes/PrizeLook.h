#pragma once
#include <cstdint>
#include <string>

#include "net/records/PrizeCode.h"

namespace PvMobile {

class WebSprite;

/// How the lobby's screens show one kind of prize.
struct PrizeLook {
    Pv2::PrizeKind kind;
    bool isAmount;  // true if a text names the amount first ("500 diamonds"), not last ("box X 2")
    // Names of picture files; empty if there is no picture
    const char* inBox;
    const char* inTask;
    const char* inInvitation;

    static const PrizeLook& Of(const std::string& prizeCode);  // if the code can't be read, the look of `PrizeKind::None`
};

/// Downloads the picture of the item that the prize code names. Returns false if it names no item.
bool LoadItemPicture(WebSprite& sprite, const std::string& prizeCode);

}
