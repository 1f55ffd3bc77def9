/*
 * Names the fields of a contest plan and its awards for a visitor, with the ranges that some
 * numbers must keep.
 */
#include "practice/services/contests/ContestPlan.h"

namespace practice {

void ContestAward::Fields(Velkor::FieldVisitor& v) {
    v.U32("lastRank", lastRank);
    // The prize's fields are visited beside `lastRank`, not as a nested record.
    prize.Fields(v);
}

void ContestPlan::Fields(Velkor::FieldVisitor& v) {
    v.WideText("name", name);
    v.Text("theme", theme);
    v.U32("room", room);
    v.U32("order", order);
    v.Bool("inLobby", inLobby);
    v.U8("type", type).Between(Pv2::RANKING_ACCUMULATION, Pv2::RANKING_MONSTER);
    v.I32("begins", begins);
    v.I32("ends", ends);
    v.U32("minStake", minStake);
    v.U32("maxStake", maxStake);
    // The minimum of 1 matters because Contest::ScoreOf divides by this value.
    v.U32("pointValue", pointValue).Between(1, INT32_MAX);
    v.U32("multiple", multiple).Between(1, 100);
    v.I32("multipleBegins", multipleBegins);
    v.I32("multipleEnds", multipleEnds);
    v.U32("bestRounds", bestRounds).Between(1, 100);
    v.U32("monsterLife", monsterLife).Between(1, INT32_MAX);
    v.U32("rivalsBest", rivalsBest);
    v.U32("rivalsPace", rivalsPace);
    v.Bool("hasHeadline", hasHeadline);
    v.List16("awards", awards);
}

}
