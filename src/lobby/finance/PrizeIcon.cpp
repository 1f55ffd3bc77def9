/*
 * Finds a prize's picture in a small table of kinds and least amounts, with a gift as the
 * fallback.
 */
#include "lobby/finance/PrizeIcon.h"

namespace PvMobile {

using Pv2::PrizeKind;

std::string PrizeIconFile(PrizeKind kind, std::uint32_t count) {
    struct Icon {
        PrizeKind kind;
        std::uint32_t least;
        const char* file;
    };
    // clang-format off
    static constexpr Icon kIcons[] = {
        {PrizeKind::Diamond, 100,    "RefillWheel_Item_Diamond_big.png"},
        {PrizeKind::Diamond, 0,      "RefillWheel_Item_Diamond.png"},
        {PrizeKind::Cash,    0,      "RefillWheel_Item_Money.png"},
        {PrizeKind::Money,   100000, "RefillWheel_Item_iCoin_big.png"},
        {PrizeKind::Money,   0,      "RefillWheel_Item_iCoin.png"},
    };
    // clang-format on
    const std::string folder = "CommonResource/RefillWheel/";
    // The first match wins, so a kind's larger amount must stand before its row with 0: 100
    // diamonds get the big picture, while 99 fall through to the next row.
    for (const Icon& icon : kIcons) {
        if (icon.kind == kind && count >= icon.least) return folder + icon.file;
    }
    return folder + "RefillWheel_Item_Gift.png";
}

}
