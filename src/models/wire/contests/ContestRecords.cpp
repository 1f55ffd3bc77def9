/*
 * Lays out contest and ranking records for a field visitor, in wire order. Larger records are
 * built from smaller ones: PreRankingInfo carries the extra awards and a RankingInfo, and
 * RankingInfoWithRankingId carries a PlayerRankInfo, which holds the top players. A change to a
 * small record therefore also changes the format of those that contain it.
 */
#include "models/wire/contests/ContestRecords.h"

namespace Pv2 {

void ExAwardData::Fields(Velkor::FieldVisitor& v) {
    v.U32("rank", rank);
    v.U32("secondValue", secondValue);
    v.Text("prizeCode", prizeCode);
    v.WideText("name", name);
    v.U32("count", count);
}

void ScoreMultipleData::Fields(Velkor::FieldVisitor& v) {
    v.U32("multiple", multiple);
    v.Date("startTime", startTime);
    v.Date("endTime", endTime);
}

void ConsumeScoreSetting::Fields(Velkor::FieldVisitor& v) {
    v.U8("mode", mode);
    // Array visits no length, so the number of percentages is a fixed part of the format.
    v.Array("levelPercent", levelPercent);
}

void RankingInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("type", type);
    v.WideText("name", name);
    v.Date("startTime", startTime);
    v.Date("endTime", endTime);
    v.Record("multipleInfo", multipleInfo);
    v.Record("consumeScoreSetting", consumeScoreSetting);
}

void PreRankingInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("themeId", themeId);
    v.Text("themeName", themeName);
    v.U32("rankingId", rankingId);
    v.Bool("isContest", isContest);
    v.Text("infoUrl", infoUrl);
    v.Text("extraText", extraText);
    // Unlike the arrays here, this list can vary in length.
    v.List16("exAwards", exAwards);
    v.Record("rankingInfo", rankingInfo);
    // With the server's time in the same record, startTime and endTime can be judged without the
    // device's clock.
    v.Date("serverTime", serverTime);
}

void PlayerInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.WideText("nickname", nickname);
    v.I32("score", score);
}

void TopPlayerInfo::Fields(Velkor::FieldVisitor& v) { v.Array("players", players); }

void PlayerRankInfo::Fields(Velkor::FieldVisitor& v) {
    v.Record("topPlayerInfo", topPlayerInfo);
    v.I32("myRank", myRank);
    v.I32("myScore", myScore);
    v.I32("befoerPlayerScore", befoerPlayerScore);
    v.WideText("befoerPlayerNickname", befoerPlayerNickname);
}

void RankingInfoWithRankingId::Fields(Velkor::FieldVisitor& v) {
    // PlayerRankInfo has no id of its own; this one says to which ranking it belongs.
    v.U32("rankingId", rankingId);
    v.Record("playerRankInfo", playerRankInfo);
    v.Record("extraPlayerInfo", extraPlayerInfo);
}

void AwardDescription::Fields(Velkor::FieldVisitor& v) {
    v.I32("orderIndex", orderIndex);
    v.WideText("rankDescription", rankDescription);
    v.WideText("awardDescription", awardDescription);
}

void ConditionDescription::Fields(Velkor::FieldVisitor& v) {
    v.I32("orderIndex", orderIndex);
    v.WideText("conditionDescription", conditionDescription);
    v.I32("score", score);
}

void ConditionData::Fields(Velkor::FieldVisitor& v) {
    // The limits are visited as unsigned, but a player's score as signed. Take care when comparing
    // the two: converted to unsigned, a score of -1 becomes 4294967295.
    v.U32("minScore", minScore);
    v.U32("maxScore", maxScore);
    v.U8("flag", flag);
    v.WideText("text", text);
    v.I32("value", value);
}

void RankInfo::Fields(Velkor::FieldVisitor& v) {
    v.I32("value1", value1);
    v.I32("value2", value2);
    v.WideText("text", text);
}

void ThemeStatNotify::Fields(Velkor::FieldVisitor& v) {
    // Only the id and the state are sent; other facts about the theme have to come from a record
    // such as PreRankingInfo.
    v.U32("themeId", themeId);
    v.U8("state", state);
}

}
