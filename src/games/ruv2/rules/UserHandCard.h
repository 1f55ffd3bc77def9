#pragma once
#include <set>

#include "games/ruv2/rules/PlayerHandCardManager.h"
#include "games/ruv2/wire/Codes.h"
#include "games/ruv2/wire/RoomRecords.h"

namespace Ruv2 {

using Indexes = std::vector<unsigned>;  // places in the local player's ascending hand, from 0

/// The local player's cards, and what the player can do with them. `table` is always the combination that the player
/// must beat. Its type is `HAND_NONE` if there is none.
class UserHandCard : public PlayerHandCardManager {
public:
    RoomBasicInfo roomSetting;
    bool HasRule(std::uint32_t rule) const { return roomSetting.ruleFlags & rule; }
    CardSuit LowestSuit() const { return HasRule(RULE_DIAMONDS_LOWEST) ? DIAMONDS : CLUBS; }
    Ruv2Card LowestCard() const;  // the lowest card by the room's rules; the hand must not be empty

    // Which combination some cards form. Its type is `HAND_NONE` if they form none, or none that beats `table`.
    void CheckPokerHandType(PokerHand& mine, const PokerHand& table) const;
    PokerHand GetDiscardInfo(const Indexes& indexes, const PokerHand& table) const;
    PokerHand GetLastDiscardInfo(const PokerHand& table) const;  // tests the whole hand, if it has at most five cards

    // Combinations in the hand that beat `table`. `ResetPokerHands` finds them.
    void ResetPokerHands(const PokerHand& table);
    bool HasCombination(PokerHandType type) const { return m_combinations.contains(type); }
    Indexes GetIndexCombinationBy(PokerHandType type);  // returns the next combination each time, and starts again after the last
    void RewindCombinations() { m_cycleIndex.clear(); }
    /// Returns the indexes of the cards in all combinations that `ResetPokerHands` has found.
    Indexes GetBrightIndexMap() const { return {m_brightIndexes.begin(), m_brightIndexes.end()}; }

    Cards CardIndexToCardList(const Indexes& indexes) const;  // ignores indexes that are too high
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
