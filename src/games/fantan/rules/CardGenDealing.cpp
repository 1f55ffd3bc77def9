/*
 * Shuffles and deals a deck, can even out poor hands, and counts the points at the end. A deck
 * goes from shuffle to Deals, which fills the dealt hands; IsLegal, ChangeCard and ChgAllCover
 * then work on those hands, while CheckForBigWin works on a deal that the caller holds.
 * CalculatePoint reads the covered cards from the dealt hands, so they must have been copied back
 * there first. The rules given to Init decide the deck size and the bonuses.
 */
#include <algorithm>
#include <cstdlib>

#include "core/time/TickClock.h"
#include "games/fantan/rules/CardGen.h"
#include "games/fantan/rules/Random.h"
#include "games/fantan/wire/Codes.h"

namespace Fantan {
namespace {

constexpr int kDevilPoints = 5, kClearBonus = 10, kAllCoveredPoints = 15, kSpecialWinBonus = 20, kBlowOut = -50;
constexpr std::size_t kMostChanged = 3;

/// Returns how far the card's rank is from the seven; -1 if it has no rank.
int Distance(Card card) { return card == kNoCard || IsDevil(card) ? -1 : std::abs(RankOf(card) - kSeven); }
bool IsSeven(Card card) { return Distance(card) == 0; }

// Both limits are included: 1 to 2 counts fives, sixes, eights and nines. Devil cards and empty
// slots have distance -1 and drop out as long as the nearest limit isn't negative.
int CountWithin(std::span<const Card> cards, int nearest, int farthest) {
    return static_cast<int>(
        std::ranges::count_if(cards, [&](Card card) { return Distance(card) >= nearest && Distance(card) <= farthest; }));
}

// The pointers lead into the caller's hand, so swapping through them changes the hand itself.
std::vector<Card*> FindWithin(std::span<Card> cards, int nearest, int farthest) {
    std::vector<Card*> found;
    for (Card& card : cards) {
        if (Distance(card) >= nearest && Distance(card) <= farthest) found.push_back(&card);
    }
    return found;
}

}

// --- The deal

void CardGen::shuffle(Deck& deck) const {
    for (int i = 0; i < kDevilDeckSize; ++i) deck[i] = i < kDeckSize ? MakeCard(i / kRanks, i % kRanks) : kBlankDevil;
    // Without devil cards, the blank ones stay behind the first 52 cards and are never swapped in.
    const int size = Has(RULE_DEVIL_CARDS) ? kDevilDeckSize : kDeckSize;
    const auto seed = static_cast<std::uint32_t>(Velkor::TickClock::Now());
    if (m_shuffleMode == SHUFFLE_FAIR) {
        srand48(seed);
        // Each card is swapped only with itself or one before it, which is what gives all orders
        // practically the same chance. Drawing from the whole deck, as the next mode does, favours
        // some orders.
        for (int i = 1; i < size; ++i) std::swap(deck[i], deck[lrand48() % (i + 1)]);
    } else if (m_shuffleMode == SHUFFLE_SWAPS) {
        for (int i = 0; i < size; ++i) std::swap(deck[i], deck[lrand48() % size]);
    } else if (m_shuffleMode == SHUFFLE_OWN_SWAPS) {
        gg_srand(seed);
        for (int i = 0; i < size; ++i) std::swap(deck[i], deck[Random2(size)]);
    }
}

void CardGen::Deals(const Deck& deck) {
    for (int seat = 0; seat < kSeats; ++seat) {
        for (int slot = 0; slot < kSlots; ++slot) {
            if (Has(RULE_DEVIL_CARDS))
                m_dealt[seat][slot] = deck[kSlots * seat + slot];
            else
                m_dealt[seat][slot] = slot < kHandSize ? deck[kSeats * slot + seat] : kNoCard;
        }
    }
}

bool CardGen::IsLegal(int seat) const {
    const Slots& hand = m_dealt.at(seat);
    const auto holdsAll = [&](int rank) { return std::ranges::count(hand, rank, RankOf) == kSuits; };
    return !holdsAll(kSeven) && !holdsAll(kKing) && !holdsAll(kAce) && std::ranges::count(hand, kBlankDevil) < kSuits;
}

// --- Balancing a deal

void CardGen::CheckForBigWin(std::span<Card, kDeckSize> deal) const {
    if (Has(RULE_DEVIL_CARDS)) return;
    // Expects each seat's cards side by side, which isn't the order in which Deals reads a deck
    // without devil cards.
    const auto handOf = [&](int seat) { return deal.subspan(seat * kHandSize, kHandSize); };
    for (int seat = 0; seat < kSeats; ++seat) {
        const std::span<Card> hand = handOf(seat);
        // A hand is left alone if it has a seven, at least four sixes and eights, or at least six
        // cards within two ranks of the seven.
        if (CountWithin(hand, 0, 0) > 0 || CountWithin(hand, 1, 1) > 3 || CountWithin(hand, 1, 2) > 5) continue;
        for (int giver = 0; giver < kSeats; ++giver) {
            const std::vector<Card*> sevens = FindWithin(handOf(giver), 0, 0);
            if (sevens.size() < 2) continue;
            // Takes the giver's second seven, so the giver keeps one. Later seats are checked
            // against the deal as changed so far.
            std::swap(hand.front(), *sevens[1]);
            break;
        }
    }
}

// Swaps the hand's first card for the seven of its second card's suit, if another hand has that seven.
void CardGen::GiveSeven(int seat) {
    Slots& hand = m_dealt[seat];
    for (Slots& other : m_dealt) {
        // Nothing changes if the seven is already in this hand. The other hand may lose its only
        // seven.
        const auto seven = std::ranges::find(other, MakeCard(SuitOf(hand[1]), kSeven));
        if (&other != &hand && seven != other.end()) return std::swap(hand[0], *seven);
    }
}

void CardGen::ChangeCard(int from, int to, std::uint8_t mode) {
    if (from < 0 || from >= kSeats || to < 0 || to >= kSeats) return;
    // Distance 4 to 6 means ace to three and jack to king; 1 to 3 means four to six and eight to
    // ten. Sevens are in neither group.
    std::vector<Card*> poor = FindWithin(m_dealt[from], 4, 6);
    const std::vector<Card*> good = FindWithin(m_dealt[to], 1, 3);
    // Only the pointers are sorted, so the cards keep their slots. Aces and kings, at distance 6,
    // go first, and equal distances stay in slot order.
    if (mode != kChangeInSlotOrder) std::ranges::stable_sort(poor, std::greater(), [](const Card* card) { return Distance(*card); });
    const std::size_t count = std::min({poor.size(), good.size(), kMostChanged});
    if (count == 0) return;
    for (std::size_t i = 0; i < count; ++i) std::swap(*poor[i], *good[i]);
    if (std::ranges::none_of(m_dealt[to], IsSeven)) GiveSeven(to);
}

void CardGen::ChgAllCover(const std::array<bool, kSeats>& isExempt, int percent) {
    for (int seat = 0; seat < kSeats; ++seat) {
        if (isExempt[seat] || CountWithin(m_dealt[seat], 0, 1) > 0) continue;
        if (lrand48() % 100 < percent) GiveSeven(seat);
        // Stops after the first matching hand even if the draw failed, so at most one hand is
        // changed per call.
        return;
    }
}

// --- The result

Cards CardGen::GetCoverCard(int seat) const {
    Cards covered;
    std::ranges::copy_if(m_dealt.at(seat), std::back_inserter(covered), IsCovered);
    return covered;
}

// Adds to what the record already holds, so it must start with zero points and only the caller's
// fields set.
void CardGen::CountPoints(int seat, tagFT_GAME_CAL_POINT& points) const {
    for (const Card card : GetCoverCard(seat)) {
        ++points.coveredCount;
        // An ace costs 1 and a king 13. A covered devil card costs nothing but still counts as
        // covered.
        if (card != kCoveredDevil) points.cardPoints -= RankOf(card) + 1;
    }
    if (points.devilCount != 0) {
        points.flags |= RESULT_DEVILS;
        if (Has(RULE_ROW_BONUS)) points.devilPoints = kDevilPoints * points.devilCount;
    }
    if (Has(RULE_CLEAR_BONUS) && points.coveredCount == 0) {
        points.flags |= RESULT_CLEAR;
        points.bonusPoints += kClearBonus;
    }
    // Covering a king, queen, jack, ten and five gives -51, which is enough if no other points are
    // added. This comes before the special win, so that bonus can't remove the flag.
    if (points.Total() <= kBlowOut) points.flags |= RESULT_BLOW_OUT;
    if (points.coveredCount == (Has(RULE_DEVIL_CARDS) ? kSlots : kHandSize)) {
        // A fully covered hand earns 15 points in place of its losses, so the blow-out flag set
        // just above has to go.
        points.flags = (points.flags & ~RESULT_BLOW_OUT) | RESULT_ALL_COVERED;
        points.cardPoints = kAllCoveredPoints;
    }
    if (points.isSpecialWin) {
        points.flags |= RESULT_SEVEN_CLEAR;
        // Replaces the clear bonus, so a special win brings 20 and not 30.
        points.bonusPoints = kSpecialWinBonus;
    }
}

void CardGen::CalculatePoint(std::span<tagFT_GAME_CAL_POINT, kSeats> points) const {
    // All points must be final before any place is worked out, since each place compares a player
    // with all the others.
    for (int seat = 0; seat < kSeats; ++seat) CountPoints(seat, points[seat]);
    // Compares the total, then fewer covered cards, then the lower tie-break. Totals of 15, -3 and
    // -3 with 0, 1 and 2 covered cards give places 0, 1 and 2. Players equal in all three share a
    // place.
    const auto standing = [](const tagFT_GAME_CAL_POINT& of) { return std::tuple(of.Total(), -of.coveredCount, -of.tieBreak); };
    for (tagFT_GAME_CAL_POINT& own : points) {
        const auto isAhead = [&](const tagFT_GAME_CAL_POINT& other) { return standing(other) > standing(own); };
        own.place = static_cast<std::int32_t>(std::ranges::count_if(points, isAhead));
    }
}

}
