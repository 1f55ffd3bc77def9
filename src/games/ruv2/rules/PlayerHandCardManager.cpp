/*
 * Keeps one player's cards twice, as an ascending list and as the tables in `m_detection`, and
 * changes both together. The methods that take many cards go through the single-card `Assign` and
 * `Erase`, so the two copies stay in step. Questions about a combination go through `kPatterns`,
 * which picks a test or a lister by hand type, while the two dragons are tested directly.
 */
#include "games/ruv2/rules/PlayerHandCardManager.h"

#include <algorithm>

namespace Ruv2 {
namespace {

using Detection = PlayerHandCardDetection;

// By `PokerHandType`
constexpr struct {
    bool (Detection::*test)(Detection::Candidate) const;
    void (Detection::*list)(Detection::Hands&) const;
} kPatterns[] = {
    {&Detection::IsSingle, &Detection::GetCombinationsBySingle},
    {&Detection::IsPair, &Detection::GetCombinationsByPair},
    {&Detection::IsThreeOfAKind, &Detection::GetCombinationsByThreeOfAKind},
    {&Detection::IsStraight, &Detection::GetCombinationsByStraight},
    {&Detection::IsFlush, nullptr},
    {&Detection::IsFullHouse, &Detection::GetCombinationsByFullHouse},
    {&Detection::IsFourOfAKind, &Detection::GetCombinationsByFourOfAKind},
    {&Detection::IsStraightFlush, &Detection::GetCombinationsByStraightFlush},
};
// Both lookups below index the table by type, so a new type before `HAND_DRAGON` needs a row here.
static_assert(std::size(kPatterns) == HAND_DRAGON);

}

void PlayerHandCardManager::Initialize(const Cards& cards) {
    // `cards` must not be this object's own `GetCards()`, which would be empty before it is read.
    m_cards.clear();
    m_detection.Clear();
    Assign(cards);
}

void PlayerHandCardManager::Assign(Ruv2Card card) {
    m_cards.insert(std::upper_bound(m_cards.begin(), m_cards.end(), card), card);
    m_detection.Assign(card);
}

void PlayerHandCardManager::Assign(const Cards& cards) {
    for (const Ruv2Card card : cards) Assign(card);
}

void PlayerHandCardManager::Erase(Ruv2Card card) {
    if (const auto found = std::ranges::find(m_cards, card); found != m_cards.end()) m_cards.erase(found);
    m_detection.Erase(card);
}

void PlayerHandCardManager::Erase(const Cards& cards) {
    for (const Ruv2Card card : cards) Erase(card);
}

bool PlayerHandCardManager::IsKindOfPokerHandType(const PokerHand& hand) const {
    // Checked first, because the tests expect exactly as many cards as the type needs.
    if (hand.cards.empty() || hand.cards.size() != CardCountOf(hand.type)) return false;
    if (hand.type >= HAND_DRAGON) return hand.type == HAND_DRAGON ? m_detection.IsDragon() : m_detection.IsDragonFlush();
    return (m_detection.*kPatterns[hand.type].test)(hand.cards);
}

std::vector<PokerHand> PlayerHandCardManager::GetCombinationsBy(PokerHandType type) const {
    std::vector<PokerHand> hands;
    // Flushes have no lister, so they give an empty result.
    if (type < HAND_DRAGON && kPatterns[type].list) (m_detection.*kPatterns[type].list)(hands);
    return hands;
}

PokerHandType PlayerHandCardManager::CheckHasDragon() const {
    // A dragon flush passes `IsDragon` too, so it must be tested first.
    return m_detection.IsDragonFlush() ? HAND_DRAGON_FLUSH : m_detection.IsDragon() ? HAND_DRAGON : HAND_NONE;
}

}
