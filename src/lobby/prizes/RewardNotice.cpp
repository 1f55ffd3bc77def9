/*
 * Tests the kind against four message types in turn and formats the matching line; a kind that
 * matches none sets only `type` and leaves `message` as `ActivityMessageEntry` made it.
 */
#include "lobby/prizes/RewardNotice.h"

#include "core/text/Format.h"

namespace PvMobile {

ActivityMessageEntry RewardNotice(const std::string& heading, MessageType kind, std::uint32_t amount, const std::string& itemName) {
    ActivityMessageEntry notice;
    notice.type = kind;
    if (kind == MESSAGE_TYPE_GOLDEN_POINT) notice.message = Velkor::Sprintf("%s\n獲得 %d 黃金積點", heading, amount);
    if (kind == MESSAGE_TYPE_ICOIN) notice.message = Velkor::Sprintf("%s\n獲得 %d ｉ幣", heading, amount);
    if (kind == MESSAGE_TYPE_DIAMOND) notice.message = Velkor::Sprintf("%s\n獲得 %d 鑽石", heading, amount);
    if (kind == MESSAGE_TYPE_BOX) notice.message = Velkor::Sprintf("%s\n獲得虛寶 %sx%d", heading, itemName, amount);
    return notice;
}

}
