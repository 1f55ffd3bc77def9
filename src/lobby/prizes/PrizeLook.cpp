/*
 * Finds the pictures that stand for a prize, and loads an item's own picture where there is one.
 * `PrizeLook::Of` parses the prize code and searches a constant table by kind. `LoadItemPicture`
 * uses the same lookup to recognise items before it asks `VitemManager` for an id. Codes that
 * can't be parsed and kinds without a row get the table's first row, so the row for `None` must
 * stay first.
 */
#include "lobby/prizes/PrizeLook.h"

#include "models/items/VitemManager.h"
#include "ui/WebPicture.h"

namespace PvMobile {
namespace {

using Pv2::PrizeKind;

// The pictures are constant arrays, so that the `constexpr` table can refer to them.
constexpr char kGift[] = "CommonResource/RefillWheel/RefillWheel_Item_Gift.png";
constexpr char kCoin[] = "CommonResource/RefillWheel/RefillWheel_Item_iCoin.png";
constexpr char kDiamond[] = "CommonResource/RefillWheel/RefillWheel_Item_Diamond.png";
constexpr char kCash[] = "CommonResource/RefillWheel/RefillWheel_Item_Money.png";
constexpr char kBonus[] = "CommonResource/ContestPanel/ContestPanel_AwardBonusPoint.png";
constexpr char kGolden[] = "CommonResource/Activity/IMG_GOLDEN_POINT.png";
constexpr char kClothes[] = "CommonResource/Activity/IMG_CLOTHES.png";
constexpr char kOutfit[] = "CommonResource/SignIn/PlistFile/Signin_Icon10.png";
constexpr char kSmallCoin[] = "CommonResource/CommonUI/UserInfo/CommonUI_User_Coin.png";
constexpr char kSmallDiamond[] = "CommonResource/CommonUI/UserInfo/CommonUI_User_Diamond.png";

// clang-format off
constexpr PrizeLook kLooks[] = {
    // kind                     amount box       task      invitation
    {PrizeKind::None,           false, "",       "",       kGift},
    {PrizeKind::Vitem,          false, kGift,    kGift,    kGift},
    {PrizeKind::Money,          true,  kCoin,    kCoin,    kSmallCoin},
    {PrizeKind::Gold,           false, kGift,    "",       kGift},
    {PrizeKind::WebPrize,       false, kGift,    kGift,    kGift},
    {PrizeKind::ScratchCard,    false, kGift,    "",       kGift},
    {PrizeKind::Diamond,        true,  kDiamond, kDiamond, kSmallDiamond},
    {PrizeKind::BonusPoint,     true,  kBonus,   kBonus,   kBonus},
    {PrizeKind::RainbowCrystal, false, kGift,    "",       kGift},
    {PrizeKind::Currency,       false, kGift,    "",       kGift},
    {PrizeKind::Cash,           true,  kCash,    kCash,    kCash},
    {PrizeKind::Kind11,         false, kGolden,  kGolden,  kGift},
    {PrizeKind::Kind12,         false, kOutfit,  kClothes, kGift},
};
// clang-format on

}

// The result refers to the static table, so callers may keep the reference.
const PrizeLook& PrizeLook::Of(const std::string& prizeCode) {
    Pv2::PrizeCode code;
    if (!code.TryParse(prizeCode)) return kLooks[0];
    // Rows are matched by kind and not by index, so their order after the first one doesn't
    // matter.
    for (const PrizeLook& look : kLooks) {
        if (look.kind == code.Kind()) return look;
    }
    return kLooks[0];
}

// False means that the sprite is unchanged, so the caller can give it a general picture instead.
bool LoadItemPicture(WebSprite& sprite, const std::string& prizeCode) {
    // -1 means that there is no picture to load, either because the prize is of another kind or
    // because `GetVitemId` returned it.
    const int id = PrizeLook::Of(prizeCode).kind == PrizeKind::Vitem ? VitemManager::Instance()->GetVitemId(prizeCode) : -1;
    // The id serves as the picture's name, so item 120 asks for "120".
    if (id != -1) ui::LoadWebPicture(sprite, ui::kItemPictures, std::to_string(id));
    return id != -1;
}

}
