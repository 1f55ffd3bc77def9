#pragma once
#include "games/zavir13/wire/Cards.h"

namespace Zavir13 {

constexpr int kPileTypes = PACK_GRAND_STRAIGHT + 1;

inline constexpr std::array<const char*, PACK_NONE> PK13_HAND_NAMES = {
    "烏龍",   "對子",     "二對子",   "三條",   "順子", "同花", "葫蘆",     "鐵支",     "同花順",   "三同花", "三順子",
    "六對半", "五對三條", "四套三條", "湊一色", "全小", "全大", "三分天下", "三同花順", "十二皇族", "一條龍", "至尊清龍",
};

/// How many of a pile's cards belong to its type. Four of a kind has the value 5, because `CardGen` adds a fifth card.
/// Two pairs only have the size of one pair: code that needs all their cards doesn't use this table. Most special hands
/// have the value 0.
inline constexpr std::array<int, PACK_NONE> PK13_TYPE_KEY_SIZE = {1, 2, 2, 3, 5, 5, 5, 5, 5, 13, 13};

/// Returns the points that a special hand wins from each hand that it beats, or 0 for any other type.
constexpr int GetSpecialCardScore(int code) {
    constexpr int kPoints[] = {3, 4, 4, 5, 6, 10, 10, 10, 20, 20, 24, 36, 108};
    constexpr int kFirst = PACK_THREE_SAME_FLOWER, kLast = PACK_SUPREME_DRAGON;
    return code >= kFirst && code <= kLast ? kPoints[code - kFirst] : 0;
}

/// The strength of a pile, to be compared element by element. In a pile of a stronger type, the first element is higher.
using tagPK13_Power = std::array<std::uint16_t, 5>;

/// What the showdown can announce: an `eCARD_PACK`, or one of these values.
using ShowCardType = int;
constexpr ShowCardType SHOW_MID_PILE_FULL_HOUSE = 23, SHOW_FIRST_PILE_TRIPLE = 24, SHOW_DOUBLE_MONSTER = 25, SHOW_HOME_RUN = 26,
                       SHOW_GUN = 27;

}
