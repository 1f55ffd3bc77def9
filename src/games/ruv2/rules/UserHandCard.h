#pragma once
#include <set>

#include "games/ruv2/rules/PlayerHandCardManager.h"
#include "games/ruv2/wire/Codes.h"
#include "games/ruv2/wire/RoomRecords.h"

namespace Ruv2 {

using Indexes = std::vector<unsigned>;  // places in the own hand, 0 being its lowest card

/// The own cards, and what the player can do with them on the hand that lies on the table. `HAND_NONE` there: he leads.
class UserHandCard : public PlayerHandCardManager {
public:
    RoomBasicInfo roomSetting;
    bool HasRule(std::uint32_t rule) const { return roomSetting.ruleFlags & rule; }
    CardSuit LowestSuit() const { return HasRule(RULE_DIAMONDS_LOWEST) ? DIAMONDS : CLUBS; }
    Ruv2Card LowestCard() const;  // of a hand that isn't empty, as the room ranks them

    // What some cards are worth. `HAND_NONE`: they can't be played.
    void CheckPokerHandType(PokerHand& mine, const PokerHand& table) const;
    PokerHand GetDiscardInfo(const Indexes& indexes, const PokerHand& table) const;
    PokerHand GetLastDiscardInfo(const PokerHand& table) const;  // all that is left, up to five

    // All that can be played
    void ResetPokerHands(const PokerHand& table);
    bool HasCombination(PokerHandType type) const { return m_combinations.contains(type); }
    Indexes GetIndexCombinationBy(PokerHandType type);  // another one each time, round and round
    void RewindCombinations() { m_cycleIndex.clear(); }
    Indexes GetBrightIndexMap() const { return {m_brightIndexes.begin(), m_brightIndexes.end()}; }  // the cards that take part in one

    Cards CardIndexToCardList(const Indexes& indexes) const;  // without those beyond the hand
    Indexes CombinationChangeToIndexList(const PokerHand& hand) const;

private:
    bool IsKind(PokerHand& hand, int type) const;
    PokerHandType FirstKind(PokerHand& hand, int from) const;
    PokerHandType Answer(PokerHand& mine, const PokerHand& table) const;
    void AssignToCombinationsMap(PokerHandType type, const PokerHand& table);

    std::map<PokerHandType, std::vector<PokerHand>> m_combinations;
    std::map<PokerHandType, std::size_t> m_cycleIndex;
    std::set<unsigned> m_brightIndexes;
};

}
