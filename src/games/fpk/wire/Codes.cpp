/*
 * Gives the Chinese names of the hands; a value past `FPK_ODDS_MAX` yields its number instead,
 * such as "13 (unknown value)".
 */
#include "games/fpk/wire/Codes.h"

#include "core/text/Format.h"

namespace FPK {

std::string Translate(FPK_KIND_OF_ODDS kind) {
    constexpr const char* kNames[] = {"NONE", "大一對(7↑)", "兩對", "三條",     "順子", "同花", "葫蘆",
                                      "四梅", "同花順",     "五梅", "同花大順", "五鬼", "MAX"};
    static_assert(std::size(kNames) == FPK_ODDS_MAX + 1);
    return kind <= FPK_ODDS_MAX ? kNames[kind] : Velkor::Sprintf("%u (unknown value)", unsigned{kind});
}

}
