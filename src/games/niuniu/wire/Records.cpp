/*
 * Names the fields of each record to a `FieldVisitor`. The order of the calls is the order of the
 * data, so it can't change without the server. The two kinds of seated player share
 * `SeatedPlayer::PlayerFields`, and some records limit their seat with `Below(kSeats)`, which
 * admits 0 to 4. `RoomInfo` and `GameResult` also search their lists, by account, by seat or for
 * the banker.
 */
#include "games/niuniu/wire/Records.h"

#include <algorithm>

namespace NiuNiu {

using Velkor::FieldVisitor;

void BaseSetting::Fields(FieldVisitor& v) {
    v.U8("mode", mode);
    v.U32("minGate", minGate);
    v.U32("maxGate", maxGate);
    v.U32("bankerLimit", bankerLimit);
    v.U32("minBet", minBet);
    v.U32("value", value);
    v.U8("seat", seat);
    v.U32("commission", commission);
}

void AllocatedResult::Fields(FieldVisitor& v) {
    v.U8("result", result);
    v.U32("index", index);
    v.List16("seats", seats);
}

void LeaveResult::Fields(FieldVisitor& v) { v.U8("result", result); }
void CancelResult::Fields(FieldVisitor& v) { v.U8("result", result); }
void PlayerState::Fields(FieldVisitor& v) { v.U8("state", state); }

Velkor::FieldCheck<SeatIndex> SeatedPlayer::PlayerFields(FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.WideText("nickname", nickname);
    v.U32("value1", value1);
    v.U8("state", state);
    // The check is kept while the last two fields are visited and then returned, because only the
    // caller knows whether the seat must be in range.
    const auto seatCheck = v.U8("seat", seat);
    v.U32("value2", value2);
    v.U64("value3", value3);
    return seatCheck;
}

void GamePlayerInfo::Fields(FieldVisitor& v) {
    PlayerFields(v).Below(kSeats);
    v.Bool("isBanker", isBanker);
}

// Returns a copy, so it outlives changes to `players`; an unknown account gives a default record.
GamePlayerInfo RoomInfo::FindInfoByAccountId(std::uint32_t accountId) const {
    const auto found = std::ranges::find(players, accountId, &GamePlayerInfo::accountId);
    return found == players.end() ? GamePlayerInfo() : *found;
}

void RoomInfo::Fields(FieldVisitor& v) {
    v.U32("index", index);
    v.List16("players", players);
    v.WideText("title", title);
    v.U32("baseBet", baseBet);
    v.U32("tableFee", tableFee);
    v.U32("betMultiple", betMultiple);
}

void MidWayPlayerInfo::Fields(FieldVisitor& v) {
    // Neither the seat nor the kind of hand is limited here, so `SEAT_NONE` (127) can occur.
    PlayerFields(v);
    v.U32("value4", value4);
    hand.UncheckedFields(v);
    v.Bool("flag", flag);
}

void AllSeatInfo::Fields(FieldVisitor& v) {
    v.List16("players", players);
    v.Bool("isBeforeBet", isBeforeBet);
}

void GamePlayerFBInfo::Fields(FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.WideText("nickname", nickname);
    v.Text("fbId", fbId);
}

void FBInfoList::Fields(FieldVisitor& v) { v.List16("players", players); }

void PlayerBetResult::Fields(FieldVisitor& v) {
    v.U8("seat", seat).Below(kSeats);
    v.U32("money", money);
}

void WinLostInfo::Fields(FieldVisitor& v) {
    v.I32("money", money);
    v.Record("hand", hand);
    v.U8("value", value);
    v.U8("seat", seat).Below(kSeats);
    v.Bool("isBanker", isBanker);
}

const WinLostInfo* GameResult::Of(SeatIndex seat) const {
    // Points into `seats`, so the result is valid only until that vector changes or is destroyed.
    const auto found = std::ranges::find(seats, seat, &WinLostInfo::seat);
    return found == seats.end() ? nullptr : &*found;
}

const WinLostInfo* GameResult::Banker() const {
    // Dereferencing the reverse iterator gives the matched element itself, so no offset is needed,
    // as it would be with `base()`.
    const auto found = std::ranges::find(seats.rbegin(), seats.rend(), true, &WinLostInfo::isBanker);
    return found == seats.rend() ? nullptr : &*found;
}

void GameResult::Fields(FieldVisitor& v) { v.List16("seats", seats); }
void EndGameRound::Fields(FieldVisitor& v) { v.List16("seats", seats); }
void PlayerContinue::Fields(FieldVisitor& v) { v.U8("seat", seat); }

void RequestAllocated::Fields(FieldVisitor& v) {
    v.Bool("isAuto", isAuto);
    v.Bool("isBanker", isBanker);
    v.U32("roomIndex", roomIndex);
}

void RequestLeave::Fields(FieldVisitor& v) { v.U32("index", index); }
void PlayerBet::Fields(FieldVisitor& v) { v.U32("money", money); }

}
