/*
 * Describes each record to a FieldVisitor, which meets the fields in the order of the calls. The
 * called method sets the width, not the member: several 32-bit members are visited as U8.
 * Reordering the calls or changing a width therefore changes the layout that the visitor sees,
 * even if the struct stays the same.
 */
#include "net/records/BaseRecords.h"

namespace Pv2 {

void ServiceInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("type", type);
    v.U8("state", state);
}

void PermitJoinGameContent::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U32("gameIndex", gameIndex);
    v.U32("themeId", themeId);
    v.Text("themeName", themeName);
    v.WideText("themeTitle", themeTitle);
}

void PermitLeaveGameContent::Fields(Velkor::FieldVisitor& v) {
    v.Bool("rejected", rejected);
    v.U32("gameIndex", gameIndex);
    v.U32("value", value);
    v.Text("themeName", themeName);
}

void NotifyLeaveGameContent::Fields(Velkor::FieldVisitor& v) {
    v.U32("gameIndex", gameIndex);
    v.U8("reason", reason);
}

void ExchangeReply::Fields(Velkor::FieldVisitor& v) {
    // The member has 32 bits but is visited as one byte, unlike the values after it.
    v.U8("result", result);
    v.U32("value1", value1);
    v.U32("value2", value2);
    v.U32("value3", value3);
    v.U32("value4", value4);
    v.U32("value5", value5);
    v.U32("themeId", themeId);
}

void AnnounceContent::Fields(Velkor::FieldVisitor& v) {
    v.WideText("name", name);
    v.U8("scope", scope);
    v.U32("parameter", parameter);
    v.WideText("text", text);
    v.U32("color", color);
    v.U8("last", last);
}

// Has the fields of AnnounceContent except the name, but in another order: text and color come
// before scope and parameter. The two also number their scopes differently, with one room being 0
// here and 3 there, so neither can stand in for the other.
void Proclaim::Fields(Velkor::FieldVisitor& v) {
    v.WideText("text", text);
    v.U32("color", color);
    v.U8("scope", scope);
    v.U32("parameter", parameter);
    v.U8("last", last);
}

void ReplyCareerStatsContent::Fields(Velkor::FieldVisitor& v) {
    v.Text("gameName", gameName);
    v.I8("type", type);
    v.Buffer("data", data);
}

void LcEncodeReply::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U8("kind", kind);
    v.Bool("isWebFrame", isWebFrame);
    v.Text("text", text);
}

void RequestJoinGame::Fields(Velkor::FieldVisitor& v) {
    v.Text("themeName", themeName);
    v.U8("region", region);
    v.U8("kind", kind);
    v.U32("number", number);
}

// Differs from RequestJoinGame only in its first text; the three numbers behind it must keep the
// same order and widths.
void RequestJoinGameByIp::Fields(Velkor::FieldVisitor& v) {
    v.Text("server", server);
    v.U8("region", region);
    v.U8("kind", kind);
    v.U32("number", number);
}

void RequestLeaveGame::Fields(Velkor::FieldVisitor& v) {
    v.U32("gameIndex", gameIndex);
    v.U8("reason", reason);
}

void GameProfile::Fields(Velkor::FieldVisitor& v) {
    v.Text("gameName", gameName);
    v.U16("gameKind", gameKind);
    v.U16("userClientType", userClientType);
    v.U8("variation", variation);
}

void RequestExchangeCurrency::Fields(Velkor::FieldVisitor& v) {
    v.U32("source", source);
    v.U32("target", target);
    // Signed, unlike the other numbers of this record.
    v.I32("amount", amount);
    v.U32("themeId", themeId);
}

void LcEncodeRequest::Fields(Velkor::FieldVisitor& v) {
    v.U8("one", one);
    v.U8("kind", kind);
    // Visited as a number, whereas LcEncodeReply visits its field of this name as a Bool.
    v.U8("isWebFrame", isWebFrame);
}

}
