/*
 * Lays out the records for finding, sharing and leaving a table by passing their members to a
 * visitor. The order and width of these calls are the layout on the wire, so a change here must
 * reach both ends.
 */
#include "games/mahjong/wire/RoomRecords.h"

namespace Mj {
namespace {

// Lets `Record` visit a server, since it passes no encoding to `Fields`. The reference makes
// decoded values land in the list's own element.
struct Big5Server {
    MobileGameServerInfo& server;
    void Fields(Velkor::FieldVisitor& v) { server.Fields(v, Velkor::Encoding::Big5); }
};

}

void GameCustomInfo::Fields(Velkor::FieldVisitor& v) {
    v.List16("servers", servers, [](Velkor::FieldVisitor& each, MobileGameServerInfo& server) {
        Big5Server record{server};
        each.Record("", record);
    });
}

void AssignRequest::Fields(Velkor::FieldVisitor& v) {
    v.U32("dei", dei);
    v.U32("tai", tai);
    v.U32("rounds", rounds);
    v.U32("turnSeconds", turnSeconds);
    v.Bool("changeCards", changeCards);
    v.Gap(3);
}

void AssignAck::Fields(Velkor::FieldVisitor& v) {
    v.U8("reason", reason);
    v.U32("value", value);
}

void CancelAssign::Fields(Velkor::FieldVisitor& v) { v.U8("value", value); }

void MjGameQuitReq::Fields(Velkor::FieldVisitor& v) { v.U8("value", value); }

void TableQuitAck::Fields(Velkor::FieldVisitor& v) {
    v.U8("reqData", reqData);
    v.U8("result", result);
}

void CancelAutoAssignAck::Fields(Velkor::FieldVisitor& v) { v.U8("cancelled", cancelled); }

void FriendStakes::Fields(Velkor::FieldVisitor& v) {
    v.U32("dei", dei);
    v.U32("tai", tai);
    v.U8("rounds", rounds);
}

void RoomKey::Fields(Velkor::FieldVisitor& v) { v.U32("key", key); }

// The key and the stakes are visited whatever `result` is, so a refusal has the same layout as a
// success.
void FriendTableAnswer::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U32("key", key);
    v.Record("stakes", stakes);
}

void FriendNames::Fields(Velkor::FieldVisitor& v) { v.List16("names", names); }

void FriendSeats::Fields(Velkor::FieldVisitor& v) {
    // All the names come before the first id; the lists aren't interleaved by player.
    v.List16("names", names);
    v.List16("accountIds", accountIds);
}

}
