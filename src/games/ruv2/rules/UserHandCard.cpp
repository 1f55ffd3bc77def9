/*
 * Judges and suggests plays for the local player by the room's rules. `CheckPokerHandType` names
 * the combination that the chosen cards form, and `Answer` decides whether it may follow the one
 * on the table. For suggestions, `ResetPokerHands` collects the playable combinations, and
 * `GetIndexCombinationBy` then hands them out one at a time. They fit only the hand and table of
 * that moment, so `ResetPokerHands` must run again when either changes.
 */
#include "games/ruv2/rules/UserHandCard.h"

#include <algorithm>
#include <utility>

#include "games/ruv2/rules/PokerHandPower.h"
#include "games/ruv2/wire/Codes.h"

namespace Ruv2 {

Ruv2Card UserHandCard::LowestCard() const {
    return *std::ranges::min_element(GetCards(), {},
                                     [this](const Ruv2Card& card) { return PokerHandPower(HAND_SINGLE, card, roomSetting.ruleFlags); });
}

bool UserHandCard::IsKind(PokerHand& hand, int type) const {
    // The type is written even if the test then fails, so it means nothing until
    // `CheckPokerHandType` sets the final one.
    hand.type = PokerHandType(type);
    return IsKindOfPokerHandType(hand);
}

PokerHandType UserHandCard::FirstKind(PokerHand& hand, int from) const {
    for (int type = from; type <= HAND_DRAGON_FLUSH; ++type) {
        if (IsKind(hand, type)) return PokerHandType(type);
    }
    return HAND_NONE;
}

PokerHandType UserHandCard::Answer(PokerHand& mine, const PokerHand& table) const {
    if (!IsKind(mine, table.type))
        return HasRule(RULE_DIAMONDS_LOWEST) ? HAND_NONE : FirstKind(mine, std::max(table.type, HAND_FOUR_OF_A_KIND));
    if (table.type == HAND_STRAIGHT && IsKind(mine, HAND_STRAIGHT_FLUSH)) return HAND_STRAIGHT_FLUSH;
    const unsigned flags = roomSetting.ruleFlags;
    // Uses `table.type` with the bare cards, because the failed straight flush test above may have
    // changed `mine.type`.
    return PokerHandPower(table.type, mine.cards, flags) < PokerHandPower(table, flags) ? HAND_NONE : table.type;
}

void UserHandCard::CheckPokerHandType(PokerHand& mine, const PokerHand& table) const {
    PokerHandType type = table.type == HAND_NONE ? FirstKind(mine, HAND_SINGLE) : Answer(mine, table);
    // `FirstKind` stops at the first type that fits, so 5-6-7-8-9 of hearts arrives here as a
    // straight.
    if (type == HAND_STRAIGHT && IsKind(mine, HAND_STRAIGHT_FLUSH)) type = HAND_STRAIGHT_FLUSH;
    mine.type = type;
}

PokerHand UserHandCard::GetDiscardInfo(const Indexes& indexes, const PokerHand& table) const {
    PokerHand mine{HAND_NONE, CardIndexToCardList(indexes)};
    // A dropped index leaves fewer cards than were chosen, so the rest is not judged and the type
    // stays `HAND_NONE`.
    if (mine.cards.size() == indexes.size()) CheckPokerHandType(mine, table);
    return mine;
}

PokerHand UserHandCard::GetLastDiscardInfo(const PokerHand& table) const {
    if (Size() > CardCountOf(HAND_STRAIGHT)) return {};
    PokerHand mine{HAND_NONE, GetCards()};
    CheckPokerHandType(mine, table);
    return mine;
}

void UserHandCard::ResetPokerHands(const PokerHand& table) {
    m_combinations.clear();
    // An old position could lie beyond the end of a new, shorter list.
    m_cycleIndex.clear();
    m_brightIndexes.clear();
    for (int i = HAND_SINGLE; i <= HAND_STRAIGHT_FLUSH; ++i) {
        const auto type = PokerHandType(i);
        const bool leads = table.type == HAND_NONE && (type != HAND_THREE_OF_A_KIND || HasRule(RULE_THREE_OF_A_KIND));
        const bool bombs = !HasRule(RULE_DIAMONDS_LOWEST) && type >= std::max(table.type, HAND_FOUR_OF_A_KIND);
        if (leads || bombs || type == table.type) AssignToCombinationsMap(type, table);
    }
}

void UserHandCard::AssignToCombinationsMap(PokerHandType type, const PokerHand& table) {
    const unsigned least = PokerHandPower(table, roomSetting.ruleFlags);
    for (PokerHand& hand : GetCombinationsBy(type)) {
        // Ties stay in: four 2s have 137 + 3 = 140, as does the straight flush A-2-3-4-5 of clubs
        // with 140 + 0.
        if (PokerHandPower(hand, roomSetting.ruleFlags) < least) continue;
        for (const unsigned index : CombinationChangeToIndexList(hand)) m_brightIndexes.insert(index);
        // The list is created only for a hand that is kept, so it is never empty, and the modulo
        // in `GetIndexCombinationBy` never divides by zero.
        m_combinations[type].push_back(std::move(hand));
    }
}

Indexes UserHandCard::GetIndexCombinationBy(PokerHandType type) {
    const auto hands = m_combinations.find(type);
    if (hands == m_combinations.end()) return {};
    std::size_t& next = m_cycleIndex[type];
    // Uses the old position and stores the following one: three combinations give 0, 1, 2, 0.
    return CombinationChangeToIndexList(hands->second[std::exchange(next, (next + 1) % hands->second.size())]);
}

Cards UserHandCard::CardIndexToCardList(const Indexes& indexes) const {
    Cards cards;
    for (const unsigned index : indexes) {
        if (index < Size()) cards.push_back(GetCards()[index]);
    }
    return cards;
}

Indexes UserHandCard::CombinationChangeToIndexList(const PokerHand& hand) const {
    Indexes indexes;
    if (hand.type == HAND_NONE) return indexes;
    for (const Ruv2Card card : hand.cards) {
        // For a card that isn't in the hand, the result equals `Size()`, and the next line drops
        // it.
        const auto index = static_cast<unsigned>(std::ranges::find(GetCards(), card) - GetCards().begin());
        if (index < Size()) indexes.push_back(index);
    }
    return indexes;
}

}
