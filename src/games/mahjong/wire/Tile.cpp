/*
 * Turns a tile code into its Chinese label: 0x23 has suit 2 and rank 3, which gives "4條".
 */
#include "games/mahjong/wire/Tile.h"

namespace Mj {

std::string MJ_CARD::Text() const {
    static constexpr const char* kSuits[] = {"萬", "筒", "條"};
    static constexpr const char* kHonours[] = {"東", "南", "西", "北", "白", "發", "中"};
    if (IsNumber()) return std::to_string(Rank() + 1) + kSuits[Suit()];
    if (IsHonour()) return kHonours[Rank()];
    return IsFlower() ? "花" : "";
}

}
