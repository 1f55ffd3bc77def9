/*
 * Defines the layout of the blackjack records. Each `Fields` method hands its members to a visitor
 * one after another, so the order, the widths and the gaps are the format, and a change here must
 * be matched by the other side. Checks limit the values that serve as seats, hand numbers or card
 * counts. Where a limit depends on another field, it is applied once that field has been visited,
 * so a field that has no meaning in a given answer may hold any value.
 */
#include "games/blackjack/wire/Records.h"

namespace BlackJack {
namespace {

using Velkor::FieldVisitor;

/// Accepts a player's seat, the dealer's, and `kNoSeat`.
void AnySeat(FieldVisitor& v, const char* name, std::uint8_t& seat) {
    const auto check = v.U8(name, seat);
    // The limit is 6, so 0 to 5 pass and 6 fails. `kNoSeat` is 127 and would fail too, which is
    // why it skips the check.
    if (seat != kNoSeat) check.Below(kDealerSeat + 1);
}

void HandNo(FieldVisitor& v, std::uint8_t& handNo, bool isUsed) {
    // The number is visited even if it is unused, because the fields after it would otherwise
    // shift.
    const auto check = v.U8("handNo", handNo);
    if (isUsed) check.Between(1, kHands);
}

void DealerCards(FieldVisitor& v, Cards& cards, bool isUsed = true) {
    v.List16("dealerCards", cards);
    std::size_t count = cards.size();
    // The count isn't a field of its own, so its check is built by hand on a copy. The dealer
    // needs at least the hole card and the up card.
    if (isUsed) Velkor::FieldCheck<std::size_t>(v, "dealerCards", count, count).Between(2, UINT16_MAX);
}

}

void ThemeSetting::Fields(FieldVisitor& v) {
    v.U32("kind", kind);
    v.Array("texts", texts);
    v.Bool("isExcluded", isExcluded);
    v.U32("minMoney", minMoney);
    v.U32("maxMoney", maxMoney);
    v.U32("betMin", betMin);
    v.U32("betMax", betMax);
    v.U8("themeGroup", themeGroup);
    v.Bool("isJoinable", isJoinable);
}

void RequestAllocated::Fields(FieldVisitor& v) {
    v.U8("kind", kind);
    v.Gap(5);
}

void AllocatedResult::Fields(FieldVisitor& v) {
    v.U8("result", result);
    v.Gap(4);
}

void LeaveResult::Fields(FieldVisitor& v) { v.U8("type", type); }

void ThemePlayerInfo::Fields(FieldVisitor& v) {
    v.U32("grade", grade);
    // The upper limit is 429496729; five times that is 2147483645, just below the largest value,
    // 2147483647. The lower limit rules out 0.
    v.I32("minBet", minBet).Between(1, INT32_MAX / 5);  // a chip can be worth 5 × `minBet`, which must fit into 32 bits
    v.I32("maxBet", maxBet);
    v.Gap(1);
}

void GamePlayerInfo::Fields(FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.WideText("nickname", nickname);
    v.Text("pictureLink", pictureLink);
    v.U32("money", money);
    v.U8("state", state);
    // The seat isn't checked, because any value above 4 means no seat. Test it with `IsPlayerSeat`
    // before using it as an index.
    v.U8("seat", seat);
    v.Gap(3);
}

void RoomInfo::Fields(FieldVisitor& v) {
    v.U32("tableNumber", tableNumber);
    AnySeat(v, "ownSeat", ownSeat);
    // The gap keeps the list at its proper place; without it, the players would be read from the
    // wrong position.
    v.Gap(8);
    v.List16("players", players);
}

void StandingResult::Fields(FieldVisitor& v) {
    const auto seatCheck = v.U8("seat", seat);
    v.U8("type", type);
    // The type follows the seat, so the check has to wait for it. Only an answer that reports a
    // change must name a player's seat.
    if (type == kStoodUp || type == kSatDown) seatCheck.Below(kSeats);
    v.Gap(4);
}

void AllSeatInfo::Seat::Fields(FieldVisitor& v) {
    v.Array("cards", cards);
    v.Array("bets", bets);
    v.Gap(1);
}

void AllSeatInfo::Fields(FieldVisitor& v) {
    AnySeat(v, "turnSeat", turnSeat);
    v.U8("turnHand", turnHand);
    v.List16("dealerCards", dealerCards);
    v.Array("seats", seats);
}

void BetResult::Fields(FieldVisitor& v) {
    v.U8("seat", seat).Below(kSeats);
    v.U32("bet", bet);
}

void BeginningDealingData::Fields(FieldVisitor& v) {
    v.Array("seats", seats);
    DealerCards(v, dealerCards);
}

void BuyInsuranceData::Fields(FieldVisitor& v) {
    const auto seatCheck = v.U8("seat", seat);
    v.Bool("isBought", isBought);
    // When no insurance was bought, the seat has no meaning and can hold any value.
    if (isBought) seatCheck.Below(kSeats);
}

void InsureResultData::Fields(FieldVisitor& v) {
    v.Bool("isDealerBlackJack", isDealerBlackJack);
    // Without a blackjack the dealer reveals nothing, so the list may be empty.
    DealerCards(v, dealerCards, isDealerBlackJack);
}

void PlayerActionRequest::Fields(FieldVisitor& v) { v.U8("action", action); }

void ActionAckData::Fields(FieldVisitor& v) {
    AnySeat(v, "seat", seat);
    v.Bool("isAccepted", isAccepted);
    v.U8("allowed", allowed);
}

void ActionDoubleData::Fields(FieldVisitor& v) {
    v.Record("ack", ack);
    // `ack` must be visited first, because a refused action has no valid hand number.
    HandNo(v, handNo, ack.isAccepted);
    v.Bool("hasNextHand", hasNextHand);
    v.U8("card", card);
}

void ActionSplittedData::Fields(FieldVisitor& v) {
    v.Record("ack", ack);
    v.List16("newCards", newCards);
}

void ActionHitData::Fields(FieldVisitor& v) {
    v.Record("ack", ack);
    HandNo(v, handNo, ack.isAccepted);
    v.Bool("isOver", isOver);
    v.Bool("hasNextHand", hasNextHand);
    v.U8("card", card);
}

void ActionStandData::Fields(FieldVisitor& v) {
    v.Record("ack", ack);
    v.Bool("hasNextHand", hasNextHand);
}

void DealerRoundData::Fields(FieldVisitor& v) { DealerCards(v, cards); }

void CardResult::Fields(FieldVisitor& v) {
    AnySeat(v, "seat", seat);
    // For the dealer's result the hand number isn't checked, so it can't be relied on as 1 or 2.
    HandNo(v, handNo, IsPlayerSeat(seat));
    v.U8("resultType", resultType);
    v.U8("kind", kind);
}

void RoundResultData::Fields(FieldVisitor& v) {
    v.List16("results", results);
    v.Array("amounts", amounts);
    v.Gap(kSeats);
}

}
