/*
 * Lays out the messages of a round, from the deal to the results, field by field in wire order.
 * The same calls read and write, so moving, adding or dropping one shifts the fields behind it. A
 * member can be wider than its field: the visitor call, not the member's type, gives the width on
 * the wire. Card lists are visited together with their limits, and a nested record brings its own
 * checks.
 */
#include "games/ruv2/wire/PlayRecords.h"

#include "core/records/Fields.h"

namespace Ruv2 {

void RoundOpenInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("openByte1", openByte1);
    v.U8("openByte2", openByte2);
    CardList(v, "cards", cards, kHandSize, kHandSize);
    v.U32("firstAccountId", firstAccountId);
    v.U32("magnification", magnification);
}

void ChangeThreeInfo::Fields(Velkor::FieldVisitor& v) { CardList(v, "cards", cards, 0, kMostExchanged); }

// The two lists are checked separately, so their lengths may differ and either may be empty.
void ChangeThreeResult::Fields(Velkor::FieldVisitor& v) {
    CardList(v, "givenCards", givenCards, 0, kHandSize);
    CardList(v, "receivedCards", receivedCards, 0, kHandSize);
    v.U32("firstAccountId", firstAccountId);
}

void PlayActionInfo::Fields(Velkor::FieldVisitor& v) {
    v.U8("continueFlag", continueFlag);
    v.U32("nextAccountId", nextAccountId);
    v.U32("accountId", accountId);
    // PokerHand checks itself here: a pass must come with no cards, and a straight with exactly 5.
    v.Record("hand", hand);
}

void RoundResultUserInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.WideText("nickname", nickname);
    CardList(v, "cards", cards, 0, kHandSize);
    v.U32("resultValue1", resultValue1);
    v.I32("resultValue2", resultValue2);
    v.I32("roundScore", roundScore);
    v.I32("resultValue3", resultValue3);
    v.I32("money", money);
}

void RoundResultInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("winnerAccountId", winnerAccountId);
    // Unlike in PokerHand, the number of cards isn't tied to the type: 0 to 13 are accepted, even
    // for HAND_SINGLE.
    v.U8("handType", handType).Between(HAND_SINGLE, HAND_NONE);
    CardList(v, "cards", cards, 0, kHandSize);
    v.Bool("signetFlag1", signetFlag1);
    v.Bool("signetFlag2", signetFlag2);
    v.Array("users", users);
}

void ResultUserInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.WideText("nickname", nickname);
    v.I32("gameInt1", exp);
    v.I32("gameInt2", moneyChange);
    v.I32("gameInt3", gameInt3);
    v.U8("gameByte", gameByte);
}

void GameResultInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("gameValue", gameValue);
    v.Array("users", users);
    v.U8("gameFlag", gameFlag);
}

void PlayerLostLink::Fields(Velkor::FieldVisitor& v) {
    v.U32("linkValue1", linkValue1);
    v.U32("linkValue2", linkValue2);
    v.U8("linkByte", linkByte);
}

void AgentInfo::Fields(Velkor::FieldVisitor& v) {
    v.U32("accountId", accountId);
    v.Bool("isAgent", isAgent);
}

}
