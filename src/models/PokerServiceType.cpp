#include "models/PokerServiceType.h"

#include "core/text/Format.h"

namespace Pv2 {

std::string Translate(PokerServiceType type) {
    static constexpr const char* kNames[] = {nullptr,       "寶箱任務", "贈獎活動", "撲克大亂鬥", "拉霸機",
                                             "PassMessage", "時來運轉", "競賽共鬥", "稱號系統",   "商城系統",
                                             "天降好禮",    nullptr,    "換頭像",   "儲值優惠",   "認證送"};
    const auto index = static_cast<std::size_t>(type);
    return index < std::size(kNames) && kNames[index] ? kNames[index] : Velkor::Sprintf("%u (unknown value)", index);
}

}
