/*
 * Lays out the messages about rooms, players and seats, with the same calls for both directions. A
 * message with a base visits the base first, so the shared fields lead on the wire. Gaps hold the
 * place of bytes that no member keeps, and values that aren't sent are worked out after reading.
 */
#include "games/ruv2/wire/RoomRecords.h"

#include <stdexcept>

#include "core/records/Fields.h"

namespace Ruv2 {

void ServerDefaultSetting::Fields(Velkor::FieldVisitor& v) {
    v.U8("lobbyId", lobbyId);
    v.Bool("isAutoAllocate", isAutoAllocate);
    v.I32("minMoney", minMoney);
    v.I32("maxMoney", maxMoney);
    // No member keeps these 4 bytes, but they must be passed over, or minLevel would be read from
    // the wrong place.
    v.Gap(4);
    v.U8("minLevel", minLevel);
    v.U8("maxLevel", maxLevel);
    v.U8("maxDisconnectedRate", maxDisconnectedRate);
    v.U32("optionFlags", optionFlags);
    v.Gap(9);
    v.U8("scoreIndex", scoreIndex);
    v.U8("roundCount", roundCount);
    v.U8("changeThree", changeThree);
    v.I32("matchScore", matchScore);
    v.U8("optionByte", themeGroup);
    v.U8("optionFlag", isJoinable);
    // The rest adjusts members to what was just read. Writing must leave the record as it is.
    if (!v.Reads()) return;
    // Every nonzero byte counts as true, so a 5 becomes 1.
    isJoinable = isJoinable != 0;
    // The message has no field for this; it follows from the hall's number, which is 1 or 11 for a
    // free one.
    isFreeServer = IsFree(lobbyId);
}

void CareerReply::Fields(Velkor::FieldVisitor& v) {
    // The sum is 1 + 2 + 12 + 2 + 4 + 2 + 28 = 51 bytes, and the player's record starts right
    // behind them.
    v.Gap(1 + 2 + 3 * 4 + 2 + 4 + 2 + 7 * 4);  // fields that the app doesn't need
    v.Record("player", player);
}

void RoomBasicInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("roomId", roomId);
    v.WideText("roomName", roomName);
    v.U8("roomByte1", roomByte1);
    v.U8("roomByte2", roomByte2);
    v.U32("scorePerCard", scorePerCard);
    v.U32("ruleFlags", ruleFlags);
    v.U32("roomValue", roomValue);
    v.List16("roomValues", roomValues);
}

void RoomDefaultSetting::Fields(Velkor::FieldVisitor& v) {
    RoomBasicInfo::Fields(v);
    v.U32("defaultValue1", defaultValue1);
    v.U32("defaultValue2", defaultValue2);
    v.U8("defaultByte1", defaultByte1);
    v.U8("defaultByte2", defaultByte2);
    v.U8("defaultByte3", defaultByte3);
    v.U8("defaultByte4", defaultByte4);
    v.U8("magnificationOff", magnificationOff);
}

void RoomInfo::Fields(Velkor::FieldVisitor& v) {
    RoomBasicInfo::Fields(v);
    v.Bytes("roomKey", roomKey);
    v.U8("infoByte1", infoByte1);
    v.U8("infoByte2", infoByte2);
    v.U8("infoByte3", infoByte3);
    v.Bool("infoFlag", infoFlag);
}

void MatchOption::Fields(Velkor::FieldVisitor& v) {
    v.Bool("isChangeThreeTheme", isChangeThreeTheme);
    v.U32("score", score);
}

void ContestScoreData::Fields(Velkor::FieldVisitor& v) { v.Array("values", values); }

void UserInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.WideText("nickname", nickname);
    v.U8("userByte1", userByte1);
    v.U8("userByte2", userByte2);
    v.U8("userByte3", userByte3);
    v.Text("userText", userText);
    v.I32("money", money);
    v.U8("level", level);
    v.U16("userShort", userShort);
    v.Bool("userFlag", userFlag);
    v.I32("userInt", userInt);
    v.List16("contestScores", contestScores);
}

void PlayUserInfo::Fields(Velkor::FieldVisitor& v) { v.Array("users", users); }

void SeatOrder::Fields(Velkor::FieldVisitor& v) {
    v.List16("accountIds", accountIds);
    // The list brings its own length, unlike the fixed arrays above, so a count such as 3 has to
    // be refused here.
    if (v.Reads() && accountIds.size() != kSeats) throw std::out_of_range("a table has four seats");
}

}
