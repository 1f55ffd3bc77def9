/*
 * Keeps the rules of a single round: which cards fit, whose turn it is and what the result is
 * worth. Check tests a move against Playable and the Board, and Play then carries it out and
 * counts it, which also passes the turn on. Points and ranking are worked out on demand from the
 * cards that each chair has laid or covered, so nothing has to be updated at the end.
 */
#include "practice/games/fantan/rules/Round.h"

#include <algorithm>

namespace practice::fantan {

bool Board::IsFinished(int suit) const {
    const auto& row = m_rows[suit];
    return m_closesRows ? row[kAce] || row[kKing] : row.all();
}

// A card needs its neighbour on the side of the seven: a five needs the six, a nine the eight.
// With closing rows, an ace or a king also shuts out the cards still missing at the other end.
bool Board::Fits(Card card) const {
    const int rank = RankOf(card);
    if (rank == kSeven) return true;
    return !IsFinished(SuitOf(card)) && m_rows[SuitOf(card)][rank < kSeven ? rank + 1 : rank - 1];
}

Round::Round(const Hands& hands, int doorSuit, std::uint8_t rules)
    : m_rules(rules), m_opener(MakeCard(doorSuit, kSeven)), m_board(rules & RULE_CLOSED_ROWS) {
    for (int chair = 0; chair < kSeats; ++chair) {
        m_seats[chair].held.assign(hands[chair].begin(), hands[chair].end());
        if (std::ranges::count(hands[chair], m_opener) > 0) m_first = chair;
    }
}

bool Round::IsFairDeal(const Hands& hands) {
    for (const Hand& hand : hands) {
        for (const int rank : {kAce, kSeven, kKing}) {
            if (std::ranges::count(hand, rank, RankOf) == kSuits) return false;
        }
    }
    return true;
}

std::vector<Card> Round::Playable() const {
    // The opener is returned whoever is on turn, which works because the constructor gave its
    // holder the first turn.
    if (m_played == 0) return {m_opener};
    std::vector<Card> cards = Held(Turn());
    std::erase_if(cards, [this](Card card) { return !m_board.Fits(card); });
    return cards;
}

Refusal Round::Check(Card card) const {
    // The bit is masked out so that one test serves both laid and covered cards.
    if (std::ranges::count(Held(Turn()), card & ~kCovered) == 0) return Refusal::NotHeld;
    const std::vector<Card> playable = Playable();
    if (IsCovered(card)) return playable.empty() ? Refusal::None : Refusal::MustPlay;
    return std::ranges::count(playable, card) > 0 ? Refusal::None : Refusal::DoesNotFit;
}

std::uint8_t Round::Play(Card card) {
    // Fetched before the counter goes up, because Turn() is derived from m_played.
    Place& place = m_seats[Turn()];
    ++m_played;
    std::erase(place.held, ValueOf(card));
    if (IsCovered(card)) {
        place.covered.push_back(ValueOf(card));
        return LastFeat(place);
    }
    place.laid.push_back(card);
    m_board.Lay(card);
    // True once per row at most, since no further card fits a finished row and its seven is
    // already down.
    const bool finishesRow = m_board.IsFinished(SuitOf(card));
    place.rows += finishesRow;
    return LastFeat(place) | (finishesRow ? FEAT_ROW : 0);
}

// Relies on `laid` being in the order of play, so it must not be sorted in place; CardsOf sorts a
// copy.
std::uint8_t Round::LastFeat(const Place& place) {
    if (place.covered.size() == kHandSize) return FEAT_ALL_COVERED;
    if (place.laid.size() < kHandSize) return 0;
    return RankOf(place.laid.back()) == kSeven ? FEAT_SEVEN_CLEAR : FEAT_CLEAR;
}

Points Round::PointsOf(int chair) const {
    constexpr int kForARow = 5, kForClearing = 10, kForAllCovered = 15, kForASevenLast = 20, kBlowOut = -50;
    const Place& place = m_seats[chair];
    const std::uint8_t feat = LastFeat(place);
    // Covering all thirteen cards earns points instead of costing them, and nothing else is
    // counted.
    if (feat == FEAT_ALL_COVERED) return {.cardPoints = kForAllCovered, .flags = RESULT_ALL_COVERED};

    Points points;
    // A covered three and a covered king cost 3 + 13 = 16 points.
    for (const Card card : place.covered) points.cardPoints -= RankOf(card) + 1;
    if (place.rows > 0) points.flags |= RESULT_DEVILS;
    if (m_rules & RULE_ROW_BONUS) points.devilPoints = kForARow * place.rows;
    if (feat != 0 && (m_rules & RULE_CLEAR_BONUS)) {
        points.bonusPoints = kForClearing;
        points.flags |= RESULT_CLEAR;
    }
    if (feat == FEAT_SEVEN_CLEAR) {
        // Replaces the bonus for clearing rather than adding to it, and applies even without
        // RULE_CLEAR_BONUS.
        points.bonusPoints = kForASevenLast;
        points.flags |= RESULT_SEVEN_CLEAR;
    }
    if (points.Total() <= kBlowOut) points.flags |= RESULT_BLOW_OUT;
    return points;
}

Slots Round::CardsOf(int chair) const {
    std::vector<Card> cards = m_seats[chair].laid;
    for (const Card card : m_seats[chair].covered) cards.push_back(card | kCovered);
    std::ranges::sort(cards, {}, [](Card card) { return std::tuple(IsCovered(card), RankOf(card), SuitOf(card)); });
    Slots slots;
    slots.fill(kNoCard);
    std::ranges::copy(cards, slots.begin());
    return slots;
}

std::array<int, kSeats> Round::Ranking() const {
    std::array<int, kSeats> chairs;
    // Starting in turn order lets the stable sort settle full ties in favour of the earlier
    // player.
    for (int i = 0; i < kSeats; ++i) chairs[i] = (m_first + i) % kSeats;
    std::ranges::stable_sort(chairs, {}, [this](int chair) { return std::pair(-PointsOf(chair).Total(), Covered(chair).size()); });
    return chairs;
}

}
