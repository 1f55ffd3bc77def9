/*
 * Describes the fields of each record once, for both reading and writing: a visitor goes through
 * them, and `Reads` tells the direction. The order and widths of the calls are thus shared by both
 * directions. Two records also check what has been read, and throw if a list is too short for the
 * code that uses it.
 */
#include "games/dragon/wire/Records.h"

#include <stdexcept>

namespace DragonShoot {

void DSCustomStatus::Fields(Velkor::FieldVisitor& v) {
    v.U8("roomKind", roomKind);
    v.U32("minMoney", minMoney);
    v.U32("maxMoney", maxMoney);
    v.U32("order", order);
    v.U32("grade", grade);
    // The server information is listed field by field here, so its fields lie directly in the
    // room's record.
    v.U32("themeId", server.themeId);
    v.U16("gameId", server.gameId);
    v.I16("gameKind", server.gameKind);
    v.Text("gameName", server.gameName);
    v.WideText("gameTitle", server.gameTitle);
}

void RegionRate::Fields(Velkor::FieldVisitor& v) {
    v.U8("region", region);
    v.U32("rate", rate);
}

void ArcadeSetting::Fields(Velkor::FieldVisitor& v) {
    v.U8("baseIndex", baseIndex);
    v.U32("betCountLimit", betCountLimit);
    v.U32("doubleMultiple", doubleMultiple);
    v.U32("crashRate", crashRate);
    v.List16("regionRates", regionRates);
    v.List16("bets", bets);
    // The index comes before the list, so it can be checked only now. `UnitBet` relies on this:
    // with 3 bets, an index of 0 to 2 passes, and an empty list is always refused.
    if (v.Reads() && baseIndex >= bets.size()) throw std::out_of_range("baseIndex names no bet");
}

void ArcadeBetResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.U32("bet", bet);
}

void ArcadeDealResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.List16("cards", cards);
    // `GateCards` and `RateChart` use cards 0 and 1 of a deal. A failed deal may come without
    // cards.
    if (v.Reads() && result != DealResult::Failed && cards.size() < 2) throw std::out_of_range("a deal has two cards");
}

void ArcadeGameResult::Fields(Velkor::FieldVisitor& v) {
    v.U8("result", result);
    v.I32("moneyChange", moneyChange);
    v.I32("refund", refund);
    v.U8("lastCardSuit", lastCard.suit);
    v.U8("lastCardRank", lastCard.rank);
    v.U8("flushType", flushType);
}

void FlushFeverSetting::Fields(Velkor::FieldVisitor& v) {
    v.Bool("enabled", enabled);
    v.U32("maxBet", maxBet);
    v.U32("minBet", minBet);
}

void FlushFeverStart::Fields(Velkor::FieldVisitor& v) {
    v.U32("bet", bet);
    v.U32("rounds", rounds);
    v.U8("suit", suit);
}

void FlushFeverEnd::Fields(Velkor::FieldVisitor& v) {
    v.U32("entryMoney", entryMoney);
    v.U32("playWin", playWin);
    v.U32("suitBonus", suitBonus);
}

void FlushFeverBonus::Fields(Velkor::FieldVisitor& v) {
    v.U32("suitCount", suitCount);
    // The total for all the cards, which `GateCards` divides by `suitCount`.
    v.U32("suitBonus", suitBonus);
}

void FlushFeverAdd::Fields(Velkor::FieldVisitor& v) {
    v.U32("rounds", rounds);
    v.U8("suit", suit);
}

void BonusRate::Fields(Velkor::FieldVisitor& v) {
    v.U8("cardType", cardType);
    v.U32("multiple", multiple);
}

void CrashBonusSetting::Fields(Velkor::FieldVisitor& v) {
    v.Bool("enabled", enabled);
    v.U8("initialCardCount", initialCardCount);
    v.U32("maxBet", maxBet);
    v.U32("minBet", minBet);
    v.List16("rates", rates);
}

void BonusCard::Fields(Velkor::FieldVisitor& v) {
    // The slot must be 0 to 4, because it stands for one of the `kBoxSlots` places in the box.
    v.U8("slot", slot).Below(kBoxSlots);
    v.Record("card", card);
}

void BonusPlayerData::Fields(Velkor::FieldVisitor& v) {
    v.U32("money", money);
    v.List16("cards", cards);
}

void BonusAward::Fields(Velkor::FieldVisitor& v) {
    v.U8("cardType", cardType);
    v.U32("value", value);
    v.U32("award", award);
    v.List16("cards", cards);
}

void GameMode::Fields(Velkor::FieldVisitor& v) { v.U8("mode", mode); }

void ArcadeBetRequest::Fields(Velkor::FieldVisitor& v) {
    v.U8("kind", kind);
    v.U32("amount", amount);
}

// The choice goes out as the number of its enum value, `Big` for example as 4.
void ArcadeShootRequest::Fields(Velkor::FieldVisitor& v) { v.U8("choice", choice); }

}
