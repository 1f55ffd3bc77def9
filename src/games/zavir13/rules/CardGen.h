#pragma once
#include <vector>

#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"

namespace Zavir13 {

/// Candidate piles. Places that a finder doesn't fill hold `CARD_NONE`.
using Candidates = std::vector<Pile>;
using Arrangements = std::vector<DEALLPUTCARD>;

/// The cards that a player holds, and what can be made of them. A value that is cheap to copy.
class CardGen {
public:
    static constexpr int kNoKeyCard = 255;
    static constexpr tagPK13_CARD kNoType = 56;
    static constexpr std::size_t kMostArrangements = 10;  // of one generator

    CardGen() = default;
    explicit CardGen(Cards cards) { AssignCard(cards); }

    // The cards (CardGen.cpp)
    int AssignCard(Cards cards);  // gives `Size`
    /// The cards of the pile with this index, or the key cards of this type. False: it ended at a card whose suit or number isn't held.
    bool EraseCard(const Pile& pile, int index, bool byType);
    void EraseCard(tagPK13_CARD card);
    void Clear() { m_held = 0; }
    bool Holds(tagPK13_CARD card) const { return card < kDeckSize && (m_held >> card & 1); }
    std::vector<tagPK13_CARD> GetCardByBuffer() const;  // ascending
    int Size() const;
    int AloneNumSize() const;  // different numbers
    bool AllStraight() const { return AloneNumSize() == kNumbers; }
    int GetCardNumSize(int face) const;  // face 1 is the ace
    static int GetCardNumMapping(int face);

    // A deal of four hands, apart from the cards that are held
    void Deals(std::span<const tagPK13_CARD, kDeckSize> cards) { Deals(cards, 0); }
    void Deals(std::span<const tagPK13_CARD, kDeckSize> cards, int seat);  // who gets the first thirteen
    const Hand& DealtTo(int seat) const { return m_deal.at(seat); }
    void ErasePlayerData() { m_deal = {}; }

    // Types of piles whose cards are held (CardGen.cpp). The test of a weak type may pass a stronger pile: ask for the stronger first.
    /// The type when the pile qualifies, else `PACK_NONE`. Without a type, the pile's own is tested.
    eCARD_PACK IsKindof(const Pile& pile, int index, eCARD_PACK type = PACK_NONE) const;
    bool IsSingle(const Pile& pile, int place, bool strict) const;
    bool IsPairs(const Pile& pile, int place, eCARD_PACK type) const;
    bool IsTriples(const Pile& pile, int place) const { return IsPairs(pile, place, PACK_TRIPLES); }
    bool IsStraight(const Pile& pile) const;
    bool IsSameFlower(const Pile& pile) const;
    bool IsFullHouse(const Pile& pile) const;
    bool IsFourOfAKind(const Pile& pile) const;
    bool IsGrandStraight(const Pile& pile) const;
    static bool CommonType(eCARD_PACK type) { return type >= PACK_STRAIGHT && type <= PACK_GRAND_STRAIGHT; }

    // Strength and order (CardGenPower.cpp)
    static int GetKeyCard(eCARD_PACK type, Cards ascending, int index);  // its place
    static tagPK13_CARD FindKeyCard(eCARD_PACK type, Cards candidate);
    static tagPK13_Power GetPowerValue(eCARD_PACK type, Cards cards, int index);  // in whatever order they are
    static tagPK13_Power GetPowerValue(const Pile& pile, int index) { return GetPowerValue(pile.type, pile.cards, index); }
    static int ContrastPowerValue(const tagPK13_Power& a, const tagPK13_Power& b) { return (a > b) - (a < b); }
    static int GetTypePower(eCARD_PACK type, tagPK13_CARD card);
    static int GetTypePower(eCARD_PACK type, Cards candidate);
    static int GetTypeSize(eCARD_PACK type) { return type < PACK_NONE ? PK13_TYPE_KEY_SIZE[type] : 0; }
    static void SortBuffer(Candidates& candidates);
    static void InvertBuffer(Candidates& candidates);
    /// 1: a is the better one; never 0.
    static int CompareTypePower(const DEALLPUTCARD& a, const DEALLPUTCARD& b);
    static void SortCardsByTypePower(Arrangements& list);  // the best second: a button's first press lays that one
    /// The order in which a pile is shown and sent: what makes its type first.
    static void SortSingleBuffer(std::span<tagPK13_CARD> cards);

    // Finders (CardGenFinders.cpp). Pairs and threes of a kind come strongest first, the others weakest first.
    Candidates FindTypeBy(eCARD_PACK type) const;
    Candidates Single() const;
    Candidates Pairs() const;
    Candidates TwoPairs() const;
    Candidates Triples() const;
    Candidates Straight() const;
    Candidates SameFlower() const;
    Candidates FullHouse() const;
    Candidates FourOfAKind() const;
    Candidates GrandStraight() const;
    Candidates AloneCard() const;  // that belong to no pair, straight or flush
    // Whole piles, filled with kickers
    Candidates FindWholePiles(eCARD_PACK type, int index) const;
    Candidates TwoPairsOne() const;  // by their lower pair
    Candidates PairsByAI(int index) const;
    Candidates TwoPairsByAI(int index) const;
    Candidates TriplesByAI(int index) const;
    Pile GetCardByPile(int index) const;  // of the best type there is; `PACK_NONE` without cards

    // Special whole hands (CardGenSpecial.cpp). `out` gets the thirteen cards in the order of their piles.
    eCARD_PACK CheckSpecialType() const;
    bool IsThree_Straight_Test(Hand* out) const;
    bool IsThreeGrandStraight_Test(Hand* out) const;
    bool IsThree_Same_Flower_Test(Hand* out) const;
    bool IsThree_Straight() const;  // greedy, from the lowest number up; prints its steps
    bool GetSpecialCard(Hand& out, eCARD_PACK code) const;

    // Arrangements of thirteen cards that aren't fouled (CardGenOrders.cpp)
    Arrangements AutoOrderByFirst() const;
    Arrangements AutoOrderBySecond() const;
    Arrangements AutoOrderByLast() const;
    Arrangements AutoOrderByPairs() const;
    Arrangements AutoOrderByTriples() const { return {}; }  // threes of a kind are covered by the first three
    /// How good an arrangement is, to keep a player from losing on purpose.
    static int GetUnLaunderPower(const DEALLPUTCARD& arrangement);

private:
    CardGen Without(const Pile& pile, int index) const;
    int CountOfNumber(int number) const;
    int CountOfSuit(int suit) const;
    std::vector<tagPK13_CARD> OfNumber(int number) const;
    std::vector<tagPK13_CARD> OfSuit(int suit) const;
    bool HoldsAll(Cards cards) const;
    bool HasAlike(const Pile& pile, int place, int count) const;
    bool IsHiddenGrandStraight(const Pile& pile) const;
    bool IsAnyOf(Pile pile, int index, std::initializer_list<eCARD_PACK> types) const;

    std::uint64_t m_held = 0;  // a bit for each card code
    std::array<Hand, 4> m_deal{};
};

/// The order of a finder's candidates: above 0 puts a behind b.
int Compare(const Pile& a, const Pile& b);
inline int SingleCompare(tagPK13_CARD a, tagPK13_CARD b) { return NumberOf(a) - NumberOf(b); }

}
