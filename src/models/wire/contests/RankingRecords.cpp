/*
 * Describes the ranking records to a visitor, from the list of rankings to scores, rounds and
 * tickets. Single values are named together with their width, while nested records, such as awards
 * and ranks, are described by their own `Fields` methods. A change to one of those therefore also
 * changes the messages that contain it. The sequence of calls fixes the sequence of the values.
 */
#include "models/wire/contests/RankingRecords.h"

namespace Pv2 {

// `rankingType` is a 32-bit enum but is visited as one byte. Its highest value, `RANKING_MONSTER`,
// is 4 and fits.
void NewRankingListInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("orderId", orderId);
    v.WideText("name", name);
    v.U32("rankingId", rankingId);
    v.List16("exAwards", exAwards);
    v.Bool("valid", valid);
    v.WideText("listText1", listText1);
    v.WideText("listText2", listText2);
    v.U8("rankingType", rankingType);
}

void HaveRankingMsg::Fields(Velkor::FieldVisitor& v) {
    v.WideText("rankName", rankName);
    v.WideText("beginMsg", beginMsg);
    v.Text("webLink", webLink);
}

void ScoreWithDescription::Fields(Velkor::FieldVisitor& v) {
    v.U32("scoreCode", scoreCode);
    v.I32("score", score);
    v.WideText("description", description);
}

void PlayMsg::Fields(Velkor::FieldVisitor& v) { v.WideText("text", text); }

// Visits exactly three names. `ResultInfo` has room for 15 but no `Fields` method, so it can't
// take this record's place as a message.
void ResultInfoOld::Fields(Velkor::FieldVisitor& v) {
    v.WideText("result", result);
    v.Array("names", names);
}

void RankOrderInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.I32("rank", rank);
    v.I32("orderExtra", orderExtra);
}

void RankOrderInfoGroup::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.List16("orders", orders);
}

void PlayerRankOrder::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.List16("ranks", ranks);
}

void QualificationsData::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.I32("value1", value1);
    v.WideText("text1", text1);
    v.U32("value2", value2);
    v.WideText("text2", text2);
    v.U32("value3", value3);
    v.U32("value4", value4);
}

void ValidateResult::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.U8("result", result);
}

void MultipleInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.Bool("active", active);
    v.U32("multiple", multiple);
}

void RankingRoundInfo::Fields(Velkor::FieldVisitor& v) { v.I32("roundScore", roundScore); }

void RankingRoundCurScore::Fields(Velkor::FieldVisitor& v) {
    v.I32("turnIndex", turnIndex);
    v.I32("totalTurn", totalTurn);
    v.I32("currentRoundScore", currentRoundScore);
}

// `historyLimit` is a value of its own and not the length of `scores`. The list may be shorter or
// longer, so take its length from the vector.
void RoundScoreHistory::Fields(Velkor::FieldVisitor& v) {
    v.I32("historyLimit", historyLimit);
    v.List16("scores", scores);
}

void TicketPlayerScore::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.Array("values", values);
}

void TicketStep::Fields(Velkor::FieldVisitor& v) { v.Array("values", values); }

// Each step adds three numbers of its own: with two steps, the visitor meets 3 + 2 * 3 = 9 numbers
// after `rankingId`.
void TicketSetting::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.Array("values", values);
    v.List16("steps", steps);
}

void TicketBuffer::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.U32("value", value);
}

void TicketPlayerRank::Fields(Velkor::FieldVisitor& v) {
    v.U32("rankingId", rankingId);
    v.I32("value1", value1);
    v.I32("value2", value2);
    v.List16("ranks", ranks);
}

}
