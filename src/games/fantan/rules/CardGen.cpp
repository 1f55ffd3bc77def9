/*
 * Holds the cards of a round and decides which plays are possible. AssignCard fills the local
 * hand. SetPutCard and IsCorrect test it against the rows through MayPlay and Fits, and
 * GetBestCard, SetCoverCard and SetDevilCard choose a card. AddToSea, CoverCard and EraseCard
 * carry out the play and change the rows, the hand and the counters that later tests read. For the
 * other seats only the counters change.
 */
#include "games/fantan/rules/CardGen.h"

#include <algorithm>
#include <cstdlib>

#include "games/fantan/wire/Codes.h"

namespace Fantan {
namespace {

using Lock = Velkor::Mutex::UniqueLock;

// clang-format off
//                                       A   2   3  4  5   6   7   8  9 10  J  Q  K
constexpr int kPlayPriority[kRanks]  = { 0,  2,  4, 6, 8, 10, 12, 11, 9, 7, 5, 3, 1};
// A covered card costs its rank in points, so an ace (12) is covered before a king (7). The seven
// has 0 and goes last of the ranked cards.
constexpr int kCoverPriority[kRanks] = {12, 11, 10, 9, 8,  5,  0,  1, 2, 3, 4, 6, 7};
// clang-format on

/// Returns -1 for devil cards and covered cards, which come last.
int Priority(const int (&byRank)[kRanks], Card card) { return card < kCovered && RankOf(card) < kRanks ? byRank[RankOf(card)] : -1; }

/// Returns the card with the highest key; if there are several, the first of them.
template <class Key>
Card Best(std::span<const Card> cards, Key key) {
    return *std::ranges::max_element(cards, {}, key);
}

/// True if both cards have the same suit and rank. A covered devil card looks like an ace in its bits, so it is excluded.
bool Matches(Card held, Card card) { return held != kCoveredDevil && ValueOf(held) == ValueOf(card); }

}

bool CardGen::Init(std::uint8_t rules) {
    m_rules = rules;
    return ErasePlayerData();
}

bool CardGen::Finalize() {
    m_rules = 0;
    return true;
}

bool CardGen::ErasePlayerData() {
    Lock lock(m_mutex);
    m_dealt = {};
    m_hand.clear();
    m_sea = {};
    m_cardsLeft.fill(kHandSize);
    m_coveredCount.fill(0);
    return true;
}

// --- The local player's hand

void CardGen::AssignCard(std::span<const Card> cards, bool sorts) {
    // FanTanSingleSort takes the lock again while it is held here, so the mutex has to let one
    // thread lock it twice.
    Lock lock(m_mutex);
    m_hand.assign(cards.begin(), cards.end());
    // Empty slots are dropped, so that the size of the hand is its number of cards.
    std::erase(m_hand, kNoCard);
    if (sorts) FanTanSingleSort();
}

void CardGen::UpdateHandCard(int seat) {
    Lock lock(m_mutex);
    Slots& slots = m_dealt.at(seat);
    slots.fill(kNoCard);
    // A short hand leaves kNoCard in the last slots, and a long one is cut off. GetCoverCard reads
    // this copy, so covered cards reach the points only through this call.
    std::copy_n(m_hand.begin(), std::min(m_hand.size(), slots.size()), slots.begin());
}

void CardGen::FanTanSingleSort() {
    Lock lock(m_mutex);
    std::ranges::sort(m_hand);
}

void CardGen::Clear() {
    Lock lock(m_mutex);
    m_hand.clear();
}

bool CardGen::IsClear() const {
    Lock lock(m_mutex);
    return m_hand.empty();
}

int CardGen::Size() const {
    Lock lock(m_mutex);
    // Covered cards stay in the hand until the round is cleared, so they are subtracted here.
    return static_cast<int>(std::ssize(m_hand) - std::ranges::count_if(m_hand, IsCovered));
}

bool CardGen::HaveSeven(int suit) const {
    Lock lock(m_mutex);
    // The comparison comes first, so the row is looked up only for a real seven. A covered seven
    // has an extra bit and doesn't match.
    return std::ranges::any_of(
        m_hand, [&](Card card) { return card == MakeCard(suit < kSuits ? suit : SuitOf(card), kSeven) && m_sea[SuitOf(card)].empty(); });
}

// --- What the player can do

bool CardGen::IsCompleted(int suit) const {
    const Cards& row = m_sea.at(suit);
    // Without closed rows, a row needs all 13 cards. With them, one end is enough: a row from
    // seven to king is complete even if the six was never played.
    if (!Has(RULE_CLOSED_ROWS)) return row.size() == kRanks;
    return !row.empty() && (RankOf(row.front()) == kAce || RankOf(row.back()) == kKing);
}

bool CardGen::Fits(Card value) const {
    const Cards& row = m_sea[SuitOf(value)];
    const int rank = RankOf(value);
    if (row.empty()) return rank == kSeven;
    // A rank above the king must be turned away here, or it would count as the next card of a row
    // that ends with a king. A row from six to eight accepts a five or a nine.
    if (rank > kKing || IsCompleted(SuitOf(value))) return false;
    return rank == RankOf(row.front()) - 1 || rank == RankOf(row.back()) + 1;
}

bool CardGen::MayPlay(Card card) const {
    if (IsCovered(card)) return false;
    if (!IsDevil(card)) return Fits(card);
    return std::ranges::any_of(m_sea, [](const Cards& row) { return row.size() < kRanks; });
}

Cards CardGen::SetPutCard() const {
    Lock lock(m_mutex);
    Cards playable;
    std::ranges::copy_if(m_hand, std::back_inserter(playable), [this](Card card) { return MayPlay(card); });
    return playable;
}

bool CardGen::IsCorrect(Card card, bool covers) const {
    Lock lock(m_mutex);
    const bool holdsDevil = std::ranges::count(m_hand, kBlankDevil) > 0;
    // A devil card can be covered only when all four rows are complete.
    if (covers && card == kCoveredDevil) return holdsDevil && IsCompleted(0) && IsCompleted(1) && IsCompleted(2) && IsCompleted(3);
    // A devil card with a suit and rank is still blank in the hand, so the hand is searched for a
    // blank one and the chosen value is tested against the rows.
    if (!covers && IsDevil(card) && card != kBlankDevil) return holdsDevil && Fits(card);

    const auto held = std::ranges::find_if(m_hand, [card](Card held) { return Matches(held, card); });
    if (held == m_hand.end() || IsCovered(*held)) return false;
    // A seven can't be covered while its row is empty, because it could be played.
    return covers ? RankOf(card) != kSeven || !m_sea[SuitOf(card)].empty() : MayPlay(*held);
}

Card CardGen::GetBestCard(std::span<const Card> candidates, std::uint8_t mode) const {
    Lock lock(m_mutex);
    if (candidates.empty()) return kNoCard;
    const auto suitLength = [this](Card card) {
        return std::ranges::count_if(m_hand, [card](Card held) { return !IsCovered(held) && SuitOf(held) == SuitOf(card); });
    };
    if (mode == PLAY_BY_PRIORITY) return Best(candidates, [](Card card) { return Priority(kPlayPriority, card); });
    if (mode == PLAY_ANY) return candidates[static_cast<std::size_t>(lrand48()) % candidates.size()];
    // The longest suit counts uncovered cards of the whole hand, not just the candidates. An
    // unknown mode takes the first candidate.
    return mode == PLAY_LONGEST_SUIT ? Best(candidates, suitLength) : candidates.front();
}

Card CardGen::SetCoverCard(std::uint8_t mode) const {
    Lock lock(m_mutex);
    if (m_hand.empty()) return kNoCard;
    if (mode == COVER_BY_PRIORITY) return Best(m_hand, [](Card card) { return Priority(kCoverPriority, card); });
    // The pair puts uncovered cards ahead of covered ones, then the lowest rank first: an ace
    // gives 0 and a five gives -4.
    if (mode == COVER_LOWEST) return Best(m_hand, [](Card card) { return std::pair(!IsCovered(card), -RankOf(card)); });
    return m_hand.front();
}

bool CardGen::SetDevilCard(Card& card, std::uint8_t mode) const {
    if (card != kBlankDevil) return false;
    Cards values;
    for (int suit = 0; suit < kSuits; ++suit) {
        // An empty row offers its seven, and any other row offers the next card at each open end.
        // A row from five to nine offers the ten and the four; by priority the ten wins, 7 to 6.
        const Cards& row = m_sea[suit];
        if (row.empty()) {
            values.push_back(MakeCard(suit, kSeven));
            continue;
        }
        if (RankOf(row.back()) < kKing) values.push_back(MakeCard(suit, RankOf(row.back()) + 1));
        if (RankOf(row.front()) > kAce) values.push_back(MakeCard(suit, RankOf(row.front()) - 1));
    }
    if (values.empty()) return false;
    const auto merit = [mode](Card value) {
        if (mode == DEVIL_BY_PRIORITY) return Priority(kPlayPriority, value);
        return mode == DEVIL_LOWEST ? -RankOf(value) : mode == DEVIL_HIGHEST ? RankOf(value) : 0;
    };
    card = kDevil | Best(values, merit);
    return mode >= DEVIL_BY_PRIORITY && mode <= DEVIL_HIGHEST;
}

// --- A play

void CardGen::AddToSea(Card card) {
    Cards& row = m_sea[SuitOf(card)];
    // Doesn't check that the card fits, so the caller must. Adding at the matching end keeps the
    // lowest card in front and the highest at the back, which Fits and IsCompleted rely on.
    row.insert(RankOf(card) >= kSeven ? row.end() : row.begin(), card);
}

bool CardGen::CoverCard(Card card, int seat) {
    Lock lock(m_mutex);
    const int covered = ++m_coveredCount.at(seat);
    // The cards of other seats aren't known here, so only their number can be checked.
    if (seat != kOwnSeat) return covered <= kHandSize;
    const bool isDevil = card == kCoveredDevil;
    const auto held = std::ranges::find_if(m_hand, [&](Card held) { return isDevil ? held == kBlankDevil : Matches(held, card); });
    if (held == m_hand.end()) return false;
    // Worked out before the erase, which makes the iterator invalid. The card goes back into the
    // hand in its covered form.
    const Card hidden = *held == kBlankDevil ? kCoveredDevil : *held | kCovered;
    m_hand.erase(held);
    m_hand.push_back(hidden);
    return true;
}

bool CardGen::EraseCard(Card card, int seat) {
    Lock lock(m_mutex);
    const int left = --m_cardsLeft.at(seat);
    if (seat != kOwnSeat) return left >= 0;
    auto held = std::ranges::find(m_hand, card);
    // A devil card is played with a suit and rank but held as a blank one, so the exact search
    // misses it.
    if (held == m_hand.end() && IsDevil(card)) held = std::ranges::find(m_hand, kBlankDevil);
    if (held == m_hand.end()) return false;
    m_hand.erase(held);
    return true;
}

}
