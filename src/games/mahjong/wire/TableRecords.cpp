/*
 * Lays out the records of a table, from its rules and the seat draw through the deal to the win
 * and the final money. Each `Fields` hands its members to the visitor in wire order, so moving a
 * call changes the format. Dice, winds, tiles, melds and picture numbers are checked for range on
 * the way, and a value out of range makes decoding fail.
 */
#include "games/mahjong/wire/TableRecords.h"

#include "games/mahjong/wire/TileFields.h"

using Velkor::FieldVisitor;

namespace Mj {

void RoleSelectEnd::Fields(FieldVisitor& v) {
    v.Array("userIds", userIds);
    v.Array("roles", roles);
}

void MJ_GAME_REPLACEMENT::Fields(FieldVisitor& v) {
    // Each die must be 1 to 6, so a record with zeros in place of dice is refused.
    DiceArray(v, "dice", dice);
    v.Array("userIds", userIds);
}

void Arrive::Fields(FieldVisitor& v) { v.U32("userId", userId); }

void MjChangeCardData::Fields(FieldVisitor& v) {
    v.U8("count", count);
    TileArray(v, "tiles", tiles);
}

void GameFinish::Fields(FieldVisitor& v) {
    v.Array("money", money);
    v.Array("contestScore", contestScore);
    v.Array("extraContestScore", extraContestScore);
    v.U8("endKind", endKind);
    v.U16("experience", experience);
}

void StayResponse::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U8("stays", stays);
}

void LostLink::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    // Keeps the place of four bytes that no member holds; without it, `state` would be read from
    // the wrong position.
    v.Gap(4);
    v.U8("state", state);
}

void MoneyUpdate::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U32("kind", kind);
    v.U32("value", value);
}

void Emote::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U8("emote", emote);
}

void BounceNotice::Fields(FieldVisitor& v) {
    v.WideText("condition", condition);
    v.WideText("prize", prize);
    v.U32("value", value);
    v.Gap(4);
}

void BounceGain::Fields(FieldVisitor& v) {
    v.Bool("gained", gained);
    v.Bool("isRealPrize", isRealPrize);
    v.U32("winner", winner);
}

}

namespace Tw16 {

using namespace Mj;

void MjClientTableCreate::Fields(FieldVisitor& v) {
    v.Text("serial", serial);
    v.U32("base", base);
    v.U32("tai", tai);
    v.U8("turnSeconds", turnSeconds);
    v.U8("rounds", rounds);
    v.U8("ruleOptions", ruleOptions);
    v.U8("settingB", settingB);
    // Six is also the number of tiles that `MjChangeCardData` has room for.
    v.U8("changeCount", changeCount).Between(0, 6);
    v.U32("tableNumber", tableNumber);
    v.U8("settingC", settingC);
    v.U8("settingD", settingD);
    v.WideText("serverTitle", serverTitle);
}

void MjServerFirstData::Entry::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.Text("text", text);
    v.WideText("nickname", nickname);
    v.U32("secondId", secondId);
    v.U32("money", money);
    v.U8("attributeA", attributeA);
    v.U8("level", level);
    v.U8("title", title);
}

void MjServerFirstData::Fields(FieldVisitor& v) {
    v.Array("players", players);
    // Uses the layout of `MjClientTableCreate`, so a field added there changes this record too,
    // and its limit on `changeCount` also holds here.
    v.Record("table", table);
}

void MjServerPlayBase::Fields(FieldVisitor& v) {
    DiceArray(v, "dice", dice);
    v.U8("roundWind", roundWind).Below(4);
    v.U8("handWind", handWind).Below(4);
    v.U32("dealer", dealer);
    v.U8("tripleDoubling", tripleDoubling);
    // Counts the flowers in the hand across the calls of the lambda, because each one needs an
    // entry in `replacements`.
    std::size_t toReplace = 0;
    v.Array("hand", hand, [&](FieldVisitor& each, Tile& tile) {
        const auto field = each.U16("", tile.value);
        // The count grows only for a flower, since `||` stops at other tiles. With eight
        // replacements, the eighth flower passes (8 <= 8) and a ninth fails the record.
        Require(field, FitsTileField(tile) && (!tile.IsFlower() || ++toReplace <= replacements.size()));
    });
    v.Array("flowers", flowers, [](FieldVisitor& each, auto& row) { TileArray(each, "", row); });
    TileArray(v, "replacements", replacements);
}

void MjGoldMjCard::Fields(FieldVisitor& v) {
    v.Array("pictures", pictures, [](FieldVisitor& each, std::uint16_t& picture) {
        const auto field = each.U16("", picture);
        // Accepts 0 to 41 and the mark for an empty place. `FitsTileField` wouldn't do, as these
        // aren't tile codes.
        Require(field, picture < kPictures || picture == kEmpty);
    });
    v.U32("tai", tai);
    v.U32("valueB", valueB);
}

void TableItemStatus::Item::Fields(FieldVisitor& v) {
    v.U32("userId", userId);
    v.U32("itemNumber", itemNumber);
}

void TableItemStatus::Fields(FieldVisitor& v) {
    v.U32("endTime", endTime);
    v.Array("items", items);
}

void MjServerPlayWin::Fields(FieldVisitor& v) {
    v.U32("winner", winner);
    v.U32("shooter", shooter);
    TileField(v, "tile", tile);
    v.U16("value", value);
    v.Array("patterns", patterns);
    // A hand with fewer than 16 tiles starts with "no tile" entries, which the check lets through.
    v.Array("hands", hands, [](FieldVisitor& each, auto& hand) { TileArray(each, "", hand); });
    // The outer array goes by seat and the inner one by meld, so `MeldField` checks 4 * 5 = 20
    // entries.
    v.Array("melds", melds,
            [](FieldVisitor& each, auto& row) { each.Array("", row, [](FieldVisitor& one, Meld& meld) { MeldField(one, "", meld); }); });
    v.Array("coins", coins);
    v.Array("totals", totals);
    v.U32("valueA", valueA);
    v.U32("valueB", valueB);
    v.Bool("toFinalResult", toFinalResult);
}

}
