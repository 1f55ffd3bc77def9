/*
 * Lists the wire fields of a round's records, from the deal and the card exchange to the result.
 * The order of the calls is the order on the wire, and each gap holds a place that no member
 * fills. Moving a line changes the format.
 */
#include "games/zavir13/wire/PlayRecords.h"

#include "core/trace/Trace.h"

namespace Zavir13 {

void tagPK13_SERVER_PLAY_BASE::Fields(Velkor::FieldVisitor& v) {
    v.U8("multiplier", multiplier);
    // This has no bound, because 52 or more is a valid value here.
    v.U8("cutCard", cutCard);
    v.Gap(6);
    const auto check = v.Array("cards", cards);
    v.Gap(3);
    // Runs before the check below, so the log has its warning first. It writes nothing when the
    // visitor isn't reading.
    for (const tagPK13_CARD card : cards) {
        if (v.Reads() && card >= kDeckSize) Velkor::Trace::WriteWarning("PlayStage::ReceivePlayBase Card Error!");
    }
    check.Below(kDeckSize);
}

void tagPK13_PLAYER_TURN::Fields(Velkor::FieldVisitor& v) {
    v.Gap(4);
    v.U32("id", id);
}

void tagPK13_PAUSE_REQUEST::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.U8("seconds", seconds);
    v.Gap(3);
}

void tagPK13_CLIENT_ASSIGN_THREE_CARDS::Fields(Velkor::FieldVisitor& v) {
    v.U32("count", count).Below(kMostExchanged + 1);
    v.Array("cards", cards).Below(kDeckSize);
    v.Gap(5);
}

void tagPK13_SERVER_ASSIGN_TREE_CARDS::Fields(Velkor::FieldVisitor& v) {
    v.Gap(8);
    v.U32("count", count).Below(kMostExchanged + 1);
    v.Array("received", received);
    v.Gap(9);
    v.Array("given", given);
    v.Gap(5);
    // `count` can come from the wire, so it is capped before it sets a length: 7 would give 3, the
    // size of the arrays. Entries after `count` stay unchecked.
    const std::size_t used = std::min<std::size_t>(count, kMostExchanged);
    Velkor::ListCheck(v, "received", received.data(), used).Below(kDeckSize);
    Velkor::ListCheck(v, "given", given.data(), used).Below(kDeckSize);
}

void tagPK13_PLAYER_RESULT::Fields(Velkor::FieldVisitor& v) {
    v.U32("id", id);
    v.Array("scores", scores);
    v.I32("settlement", settlement);
    v.I32("cumulative", cumulative);
    v.I32("roundsWon", roundsWon);
    v.I32("money", money);
    v.Array("targets", targets);
    v.Gap(3);
    v.U8("specialOrder", specialOrder);
    v.Gap(1);
    v.Bool("isDoubleMonster", isDoubleMonster);
    v.Bool("isHomeRun", isHomeRun);
    v.Gap(1);
}

void tagPK13_SERVER_GAME_RESULT::Fields(Velkor::FieldVisitor& v) {
    v.Array("ids", ids);
    v.Array("hands", hands);
    v.Array("ranks", ranks, [](Velkor::FieldVisitor& v, auto& ofPlayer) { v.Array("", ofPlayer); });
    v.Gap(28);
    v.Array("players", players);
    v.U32("bestId", bestId);
}

}
