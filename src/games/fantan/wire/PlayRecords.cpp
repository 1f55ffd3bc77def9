/*
 * Lists the fields of a round's records in wire order, for a visitor that may be reading or not.
 * Gap passes over bytes that belong to no member.
 */
#include "games/fantan/wire/PlayRecords.h"

#include <algorithm>
#include <stdexcept>

#include "core/trace/Trace.h"

namespace Fantan {

void tagFT_SERVER_PLAY_BASE::Fields(Velkor::FieldVisitor& v) {
    v.U8("doorCard", doorCard);
    v.Array("cards", cards);
    // 1 + 13 + 2 = 16 bytes, so `firstId` starts at a multiple of four.
    v.Gap(2);
    v.U32("firstId", firstId);
    // Only reading is checked. The rank has four bits, so the wire could hold 13 to 15, which no
    // card has: 0x0C is the king of clubs, but 0x0D throws.
    if (!v.Reads() || std::ranges::all_of(cards, [](Card card) { return RankOf(card) <= kKing; })) return;
    Velkor::Trace::WriteWarning("PlayStage::ReceivePlayBase Card Error!");
    throw std::out_of_range("a card has no rank");
}

void tagFT_SERVER_THROW_CARDS::Fields(Velkor::FieldVisitor& v) {
    v.U32("nextId", nextId);
    v.U32("id", id);
    v.U8("card", card);
    v.Gap(1);
    v.U8("feats", feats);
    v.Gap(1);
}

void Points::Fields(Velkor::FieldVisitor& v) {
    v.I32("cardPoints", cardPoints);
    v.I32("devilPoints", devilPoints);
    v.I32("bonusPoints", bonusPoints);
    v.U8("flags", flags);
    v.Gap(3);
}

void PlayerResult::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Gap(4);
    v.I32("settlement", settlement);
    v.I32("cumulative", cumulative);
    v.Gap(4);
    v.I32("money", money);
    v.Array("cards", cards);
    v.Gap(2);
}

void tagFT_SERVER_GAME_RESULT::Fields(Velkor::FieldVisitor& v) {
    v.Array("players", players);
    v.Array("points", points);
    v.U32("winnerId", winnerId);
}

}
