#pragma once
#include <vector>

#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"

namespace Zavir13 {

/// Possible piles. Cards that aren't chosen yet are `CARD_NONE`.
using Candidates = std::vector<Pile>;
using Arrangements = std::vector<DEALLPUTCARD>;

/// The cards that a player holds. Finds the piles, arrangements and special hands that they can form. Cheap to copy.
class CardGen {
public:
    static constexpr int kNoKeyCard = 255;                // result of `GetKeyCard` if there is none
    static constexpr tagPK13_CARD kNoType = 56;           // result of `FindKeyCard` if there is none
    static constexpr std::size_t kMostArrangements = 10;  // limit for each of the `AutoOrder…` functions

    CardGen() = default;
    explicit CardGen(Cards cards) { AssignCard(cards); }

    // The held cards (CardGen.cpp)
    int AssignCard(Cards cards);  // adds cards; returns the new `Size`
    /// Removes a pile's cards. `index` is the pile's index. If `byType` is true, `index` is an `eCARD_PACK`, and only the first cards are
    /// removed: as many as `GetTypeSize` returns. Stops and returns false at the first card whose suit or number isn't held at all.
    bool EraseCard(const Pile& pile, int index, bool byType);
    void EraseCard(tagPK13_CARD card);
    void Clear() { m_held = 0; }
    bool Holds(tagPK13_CARD card) const { return card < kDeckSize && (m_held >> card & 1); }
    std::vector<tagPK13_CARD> GetCardByBuffer() const;  // all held cards, in ascending order
    int Size() const;
    int AloneNumSize() const;  // how many different numbers are held
    bool AllStraight() const { return AloneNumSize() == kNumbers; }
    /// Returns how many cards of a face are held: 1 is the ace, and 2 to 12 are the two to the queen. There is no number for the king.
    int GetCardNumSize(int face) const;
    static int GetCardNumMapping(int face);  // converts a face to a card's number

    // A deal of four hands. It is independent of the held cards.
    void Deals(std::span<const tagPK13_CARD, kDeckSize> cards) { Deals(cards, 0); }
    void Deals(std::span<const tagPK13_CARD, kDeckSize> cards, int seat);  // this seat gets the first thirteen cards
    void ErasePlayerData() { m_deal = {}; }

    // Tests of a pile's type (CardGen.cpp), for cards in ascending order. They fail if the cards that make the type
    // aren't held; `IsKindof` usually also needs the pile's other cards. A pile may also pass the tests of weaker
    // types, so test the strongest type first.
    /// Returns `type` if the pile is of this type, or else `PACK_NONE`. By default, tests the pile's own `type`. For the type of a
    /// special hand, returns `CheckSpecialType` instead.
    eCARD_PACK IsKindof(const Pile& pile, int index, eCARD_PACK type = PACK_NONE) const;
    /// True if the card at this place is held. If `strict` is true, the pile's `type` must also be `PACK_SINGLE`.
    bool IsSingle(const Pile& pile, int place, bool strict) const;
    /// Tests the cards from this place on. `type` is `PACK_PAIRS` or `PACK_TRIPLES`, and must be the pile's own.
    bool IsPairs(const Pile& pile, int place, eCARD_PACK type) const;
    bool IsTriples(const Pile& pile, int place) const { return IsPairs(pile, place, PACK_TRIPLES); }
    bool IsStraight(const Pile& pile) const;
    bool IsSameFlower(const Pile& pile) const;
    bool IsFullHouse(const Pile& pile) const;
    bool IsFourOfAKind(const Pile& pile) const;
    bool IsGrandStraight(const Pile& pile) const;
    /// True for the types from a straight to a straight flush, which only piles of five cards can have.
    static bool CommonType(eCARD_PACK type) { return type >= PACK_STRAIGHT && type <= PACK_GRAND_STRAIGHT; }

    // Strength and order (CardGenPower.cpp). Between two piles of the same type, the key card decides first, for example a card of the
    // pair. For two pairs, the key card is the kicker, which decides last. `index` is the pile's index.
    static int GetKeyCard(eCARD_PACK type, Cards ascending, int index);           // place of the key card; for two pairs, of the kicker
    static tagPK13_CARD FindKeyCard(eCARD_PACK type, Cards candidate);            // key card of a pile from `FindTypeBy`; not for two pairs
    static tagPK13_Power GetPowerValue(eCARD_PACK type, Cards cards, int index);  // the cards may be in any order
    static tagPK13_Power GetPowerValue(const Pile& pile, int index) { return GetPowerValue(pile.type, pile.cards, index); }
    static int ContrastPowerValue(const tagPK13_Power& a, const tagPK13_Power& b) { return (a > b) - (a < b); }
    static int GetTypePower(eCARD_PACK type, tagPK13_CARD card);
    static int GetTypePower(eCARD_PACK type, Cards candidate);
    static int GetTypeSize(eCARD_PACK type) { return type < PACK_NONE ? PK13_TYPE_KEY_SIZE[type] : 0; }
    static void SortBuffer(Candidates& candidates);
    static void InvertBuffer(Candidates& candidates);
    /// Returns 1 if `a` is better than `b`, judged by the types and key cards of the piles, or else -1.
    static int CompareTypePower(const DEALLPUTCARD& a, const DEALLPUTCARD& b);
    /// Sorts the best arrangement first, and then swaps the first two, because the first tap on a suggestion usually shows the second
    /// arrangement.
    static void SortCardsByTypePower(Arrangements& list);
    /// Sorts a pile's cards as they are shown and sent: those that make its type come first.
    static void SortSingleBuffer(std::span<tagPK13_CARD> cards);

    // Finders (CardGenFinders.cpp). They return piles of one type that the held cards can form, but not always all of them. Pairs and
    // threes of a kind come strongest first. Two pairs are sorted in the same way, by the higher pair. The other types come weakest first.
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
    Candidates AloneCard() const;  // single cards that belong to no pair, straight or flush
    // Like `FindTypeBy`, but with complete piles: other cards (kickers) fill the free places. `index` is the pile's index.
    Candidates FindWholePiles(eCARD_PACK type, int index) const;  // not for `PACK_SINGLE`
    Candidates TwoPairsOne() const;                               // sorted by the lower pair, the lowest first
    Candidates PairsByAI(int index) const;
    Candidates TwoPairsByAI(int index) const;
    Candidates TriplesByAI(int index) const;
    /// Returns a pile of the best possible type, or `PACK_NONE` if no cards are held. For the first pile, call it only
    /// when three cards are left.
    Pile GetCardByPile(int index) const;

    // Special hands (CardGenSpecial.cpp). Functions with an `out` write the thirteen cards there, pile by pile, unless it is null.
    eCARD_PACK CheckSpecialType() const;  // `PACK_NONE` if the held cards are no special hand
    bool IsThree_Straight_Test(Hand* out) const;
    bool IsThreeGrandStraight_Test(Hand* out) const;
    bool IsThree_Same_Flower_Test(Hand* out) const;
    bool IsThree_Straight() const;  // simpler than `IsThree_Straight_Test`: always takes the lowest cards first, and prints its steps
    bool GetSpecialCard(Hand& out, eCARD_PACK code) const;

    // Possible arrangements of thirteen cards, none of them fouled (CardGenOrders.cpp)
    Arrangements AutoOrderByFirst() const;
    Arrangements AutoOrderBySecond() const;
    Arrangements AutoOrderByLast() const;
    Arrangements AutoOrderByPairs() const;
    /// Not needed, because `AutoOrderByFirst`, `AutoOrderBySecond` and `AutoOrderByLast` also use threes of a kind.
    Arrangements AutoOrderByTriples() const { return {}; }
    /// Rates an arrangement, to detect dumping (see `Suggestions`). Higher is better.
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

    std::uint64_t m_held = 0;      // one bit for each card
    std::array<Hand, 4> m_deal{};  // never read
};

/// Compares two piles of the same type for `CardGen::SortBuffer`. Returns a value above 0 if `a` comes after `b`.
int Compare(const Pile& a, const Pile& b);
inline int SingleCompare(tagPK13_CARD a, tagPK13_CARD b) { return NumberOf(a) - NumberOf(b); }

}
