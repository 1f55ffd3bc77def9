/*
 * Describes the depot's stacks, item kinds, recipes, sales and moves to a visitor, value by value
 * in a fixed order. Recipes exist in two forms: `RecipeData` names its items by id, while
 * `RecipeInfo` contains their full attributes.
 */
#include "models/wire/items/InventoryRecords.h"

namespace Pv2 {

void VitemData::Fields(Velkor::FieldVisitor& v) {
    v.U32("tag", tag);
    v.U32("vitemId", vitemId);
    v.U32("slot", slot);
    v.U8("count", count);
}

void DepotSize::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.U8("boxes", boxes);
}

void VitemAttribute::Fields(Velkor::FieldVisitor& v) {
    v.U32("vitemId", vitemId);
    v.U32("value", value);
    v.U8("byte1", byte1);
    v.U8("byte2", byte2);
    v.U8("byte3", byte3);
    v.WideText("name", name);
    v.WideText("text2", text2);
    v.WideText("text3", text3);
    v.Date("date", date);
}

void RecipeData::Fields(Velkor::FieldVisitor& v) {
    v.U32("recipeId", recipeId);
    v.WideText("name", name);
    v.U32("itemA", itemA);
    v.U8("byteA", byteA);
    v.U32("itemB", itemB);
    v.U8("byteB", byteB);
    v.U32("itemC", itemC);
    v.U8("byteC", byteC);
    // Allows 0 to 6. The count tells how many places of the two arrays below are in use, and a 7
    // would lead a loop past their end.
    v.U8("materialCount", materialCount).Below(kMostMaterials + 1);
    // Both arrays are visited with all six places, even if the recipe needs fewer materials.
    v.Array("materialIds", materialIds);
    v.Array("materialAmounts", materialAmounts);
    v.Date("beginTime", beginTime);
    v.Date("endTime", endTime);
}

void ComposeItemData::Fields(Velkor::FieldVisitor& v) {
    v.U32("tag", tag);
    v.U32("vitemId", vitemId);
    v.U32("slot", slot);
    // The count has 32 bits here but one byte in `VitemData`. An unset `kNoVitem` would become 255
    // if it were simply cast to that byte.
    v.U32("count", count);
}

void ComposeVitemResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.Record("item", item);
    v.U32("recipeId", recipeId);
}

void RecipeInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("recipeId", recipeId);
    v.Record("product", product);
    v.Record("alternative", alternative);
    v.List16("materials", materials);
}

// The values go out under their field names and aren't swapped here. To sell from the stack with
// tag 500 in slot 12, the caller sets `tag` to 12 and `slot` to 500.
void VitemSellData::Fields(Velkor::FieldVisitor& v) {
    v.U32("tag", tag);
    v.U32("vitemId", vitemId);
    v.U32("slot", slot);
    v.U8("amount", amount);
}

void VitemSellResult::Fields(Velkor::FieldVisitor& v) {
    v.Bool("sold", sold);
    v.U32("vitemId", vitemId);
    v.U32("value", value);
    v.U8("amount", amount);
}

void RequestVitemMove::Fields(Velkor::FieldVisitor& v) {
    v.U32("fromSlot", fromSlot);
    v.U32("fromVitemId", fromVitemId);
    v.U32("toSlot", toSlot);
    v.U32("toVitemId", toVitemId);
}

}
