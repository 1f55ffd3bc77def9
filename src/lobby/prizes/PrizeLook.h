#pragma once
#include <cstdint>
#include <string>

#include "net/records/PrizeCode.h"

namespace PvMobile {

class WebSprite;

/// How the lobby's screens show one kind of prize.
struct PrizeLook {
    Pv2::PrizeKind kind;
    bool isAmount;  // a sum, written before its name; otherwise so many pieces, written behind it
    // Its picture. Empty: none.
    const char* inBox;
    const char* inTask;
    const char* inInvitation;

    static const PrizeLook& Of(const std::string& prizeCode);  // one that can't be read is of no kind
};

/// Asks the web for the picture of the item that the code names. False: it names none.
bool LoadItemPicture(WebSprite& sprite, const std::string& prizeCode);

}
