/*
 * Lists the fields of the room records for a visitor, by name and by width. The records nest: a
 * list contains rooms, a room has three parts, and its settings contain the mahjong servers.
 * ServerSetting can also be read from a binary stream, where the order and widths of the calls
 * have to match the data, so its fields can't be reordered freely.
 */
#include "net/records/PokerThemes.h"

namespace Pv2::Poker {

void ServerSetting::Fields(Velkor::FieldVisitor& v) {
    // Visited as one byte although the member has 32 bits. ComplexSetting visits the field of the
    // same name as I32, so the two lists aren't interchangeable.
    v.U8("lobbyId", lobbyId);
    v.Bool("isAutoAllocate", isAutoAllocate);
    v.U32("minMoney", minMoney);
    v.U32("maxMoney", maxMoney);
    v.U8("minLevel", minLevel);
    v.U8("maxLevel", maxLevel);
    v.U8("maxDisconnectedRate", maxDisconnectedRate);
    v.U8("scoreIndex", scoreIndex);
    v.U32("matchScore", matchScore);
    v.U8("roundCount", roundCount);
    // Another 32-bit member that takes only one byte here.
    v.U8("changeThree", changeThree);
    v.U32("multiplier", multiplier);
    v.U8("themeGroup", themeGroup);
    v.Bool("isJoinable", isJoinable);
}

void ServerSetting::ReadFromStream(Velkor::MemoryReader& reader) { Velkor::ReadFields(reader, *this); }

// `title` applies to the server's title alone; the other fields don't depend on it.
void MjMobileGameServerInfo::Fields(Velkor::FieldVisitor& v, Velkor::Encoding title) {
    v.Text("serverTitle", serverTitle, title);
    v.U8("serverType", serverType);
    v.U32("coinLimit", coinLimit);
    v.U32("coinUnder", coinUnder);
    v.U32("dei", dei);
    v.U32("tai", tai);
    v.U32("rounds", rounds);
    v.Bool("enableChangeCard", enableChangeCard);
    v.Bool("isContestServer", isContestServer);
    v.Bool("enableGoldCard", enableGoldCard);
    v.List16("time", time);
    v.Bool("isJoinable", isJoinable);
}

void ExServerInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("themeId", themeId);
    v.U16("gameId", gameId);
    v.I16("gameKind", gameKind).Between(0, 32767);  // refuses negative numbers, such as the default -3, which means unknown
    v.Text("gameName", gameName);
    v.WideText("gameTitle", gameTitle);
}

void BaseThemeInfo::Fields(Velkor::FieldVisitor& v) {
    v.Text("themeName", themeName);
    v.WideText("themeTitle", themeTitle);
    v.WideText("themeDesc", themeDesc);
    // IsFull compares this limit with `numPlayers`, so a record in which both are still 0 counts
    // as full.
    v.U32("maxPlayers", maxPlayers);
    v.U32("numPlayers", numPlayers);
    v.U32("maxRooms", maxRooms);
    v.U32("numPlayingRooms", numPlayingRooms);
    v.U8("gameServerType", gameServerType);
}

void ComplexSetting::Fields(Velkor::FieldVisitor& v) {
    v.I32("lobbyId", lobbyId);
    v.Bool("isAutoAllocate", isAutoAllocate);
    // Signed here, as are `maxMoney` and `matchScore`, whereas ServerSetting has them unsigned.
    v.I32("minMoney", minMoney);
    v.I32("maxMoney", maxMoney);
    v.U8("minLevel", minLevel);
    v.U8("maxLevel", maxLevel);
    v.U8("maxDisconnectedRate", maxDisconnectedRate);
    v.U8("scoreIndex", scoreIndex);
    v.I32("matchScore", matchScore);
    v.U8("roundCount", roundCount);
    v.I32("changeThree", changeThree);
    v.U32("multiplier", multiplier);
    v.Bool("isFreeServer", isFreeServer);
    v.I32("serverType", serverType);
    v.WideText("raceThemeRaceTitle", raceThemeRaceTitle);
    v.Bool("isRaceTheme", isRaceTheme);
    v.U32("betMin", betMin);
    v.U32("betMax", betMax);
    // The entries bring an `isJoinable` of their own, although this record's member of that name
    // isn't visited.
    v.List16("serverInfoList", serverInfoList);
}

void ExThemeInfo::Fields(Velkor::FieldVisitor& v) {
    // The lower bound on `gameKind` matters here too: a room needs a known kind, not just a filled
    // `info` and `setting`.
    v.Record("serverInfo", serverInfo);
    v.Record("info", info);
    v.Record("setting", setting);
}

void ExThemeInfoList::Fields(Velkor::FieldVisitor& v) { v.List16("list", list); }

}
