/*
 * Describes the slot machine's messages to a field visitor, which meets the members in the order
 * of the calls. That order and the type in each call's name make up the wire format and have to
 * match the platform. Symbols and counts of diamonds also carry a limit.
 */
#include "models/wire/chance/SlotRecords.h"

#include "core/text/Format.h"

namespace Pv2 {

std::string Translate(PokerSlotMode mode) {
    if (mode == PokerSlotMode::Big) return "Big";
    if (mode == PokerSlotMode::Small) return "Small";
    // None ends up here as well and gives "0 (unknown value)".
    return Velkor::Sprintf("%u (unknown value)", mode);
}

void PokerSlotPlayerBetData::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("bet", bet);
}

void PokerSlotPlayerBetDataResult::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("extra", extra);
    // Signed, as the refusal codes -1 and -2 are negative.
    v.I32("result", result);
}

void PokerSlotPlayerBetPrize::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("money", money);
    v.I32("result", result);
    std::uint16_t reels = kSlotReels;  // the platform sends the symbols as a list, with its length
    // The length has to be 3 and isn't kept, because symbols is an array with exactly that many
    // places.
    v.U16("reels", reels).Between(kSlotReels, kSlotReels);
    v.Array("symbols", symbols).Below(kSlotSymbols);
    v.U32("win", win);
}

void PokerSlotPlayerGotJP::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("extra", extra);
    v.U32("win", win);
}

void PokerSlotPlayerGotBox::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("extra", extra);
    v.Bool("opened", opened);
    v.U32("extra2", extra2);
    // The limit is exclusive, so the + 1 admits 3, the number that opens the box; 4 is out of
    // range.
    v.U32("diamonds", diamonds).Below(kSlotDiamonds + 1);
}

// One layout serves decreases and increases; the command code tells them apart.
void PokerSlotMoneyChange::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U8("kind", kind);
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.U32("value3", value3);
}

void PokerSlotSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("bet", bet);
    v.U32("jpAmount", jpAmount);
    v.U32("diamonds", diamonds).Below(kSlotDiamonds + 1);
}

// The first four fields are those of PokerSlotSetting, but boxPrize and flag follow, so a list of
// one form can't be read as the other.
void PokerSlotNewSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("bet", bet);
    v.U32("jpAmount", jpAmount);
    v.U32("diamonds", diamonds).Below(kSlotDiamonds + 1);
    v.U32("boxPrize", boxPrize);
    v.U32("flag", flag);
}

void PokerSlotSymbolData::Fields(Velkor::FieldVisitor& v) {
    v.U32("symbol", symbol).Below(kSlotSymbols);
    v.U32("count", count);
    v.U32("prize", prize);
    v.U32("flag", flag);
}

void PokerSlotPrizeSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.List16("symbols", symbols);
}

void PokerSlotJPAmount::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("amount", amount);
}

void PokerSlotJPBroadcastFlag::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.Bool("flag", flag);
}

void PokerSlotJPNotify::Fields(Velkor::FieldVisitor& v) {
    v.U32("mode", mode);
    v.U32("value1", value1);
    v.WideText("name", name);
    v.U32("value2", value2);
    v.U32("value3", value3);
}

}
