/*
 * Searches the held cards for piles of each type. The basic finders put the cards that make the
 * type first and leave `CARD_NONE` in places that are still open, while the `ByAI` functions take
 * these results and let `Kickers` complete them. The order of each list matters: `GetCardByPile`
 * takes the last entry, and some arrangement searches walk backwards, so the five-card types have
 * to come weakest first. The search changes no held cards, so a caller that wants another pile
 * removes the first one from a copy and searches again.
 */
#include <algorithm>
#include <ranges>

#include "games/zavir13/rules/CardGen.h"

namespace Zavir13 {
namespace {

using Run = std::array<int, 5>;

/// The numbers of all straights. In the last one, the ace counts as a one, but has the last place.
constexpr auto kRuns = [] {
    // Lows from the two (0) to the ten (8) fill places 0 to 8, and the run with the low ace takes
    // place 9.
    std::array<Run, kTen + 2> runs{};
    for (int low = kTwo; low <= kTen; ++low) runs[low] = {low, low + 1, low + 2, low + 3, low + 4};
    // This is the weakest run but comes last, so finders that walk through `kRuns` have to sort
    // their results.
    runs.back() = {0, 1, 2, kFive, kAce};
    return runs;
}();

// Five places are filled whatever the type is, so a new pair has `CARD_NONE` in places 2 to 4.
Pile Candidate(eCARD_PACK type, std::initializer_list<tagPK13_CARD> cards) {
    Pile pile{type};
    std::fill_n(pile.cards.begin(), PK13_PILE_SIZE[THROW_THIRD], CARD_NONE);
    std::ranges::copy(cards, pile.cards.begin());
    return pile;
}

Candidates Sorted(Candidates candidates) {
    CardGen::SortBuffer(candidates);
    return candidates;
}

/// The cards that can complete a pile. Cards that aren't useful elsewhere (`alone`) are taken first.
struct Kickers {
    Candidates alone, singles;

    /// Fills the pile's places from `from` on: first with cards of `alone`, and then with cards of `singles`, beginning at the pile's last
    /// place. Returns false if there are too few cards.
    bool Fill(Pile& pile, int from, int index) const {
        const int size = PK13_PILE_SIZE[index];
        // Old contents must go first: the duplicate check below looks at the whole pile and would
        // take a leftover card for a used one.
        std::fill(pile.cards.begin() + from, pile.cards.begin() + size, CARD_NONE);
        std::fill(pile.cards.begin() + size, pile.cards.end(), 0);
        // Lone cards need no duplicate check. The places before `from` hold numbers that are held
        // at least twice, and `AloneCard` leaves those out.
        for (auto lone = alone.begin(); lone != alone.end() && from < size; ++lone) pile.cards[from++] = lone->cards[0];
        // For a pair in the third pile with one lone card, that card takes place 2, the first
        // usable single takes place 4, and the next one takes place 3.
        int last = size - 1;
        for (auto single = singles.begin(); single != singles.end() && last >= from; ++single) {
            if (std::ranges::count(CardsOf(pile, index), single->cards[0]) == 0) pile.cards[last--] = single->cards[0];
        }
        return last < from;
    }
};

}

Candidates CardGen::FindTypeBy(eCARD_PACK type) const {
    // The entries must keep the order of `eCARD_PACK`, because `type` is the index.
    static constexpr Candidates (CardGen::* apfFindType[kPileTypes])() const = {
        &CardGen::Single,     &CardGen::Pairs,     &CardGen::TwoPairs,    &CardGen::Triples,       &CardGen::Straight,
        &CardGen::SameFlower, &CardGen::FullHouse, &CardGen::FourOfAKind, &CardGen::GrandStraight,
    };
    return type < kPileTypes ? (this->*apfFindType[type])() : Candidates();
}

// `FourOfAKind` adds its own kicker, and the other five-card types need none. Three of a kind
// fills the first pile exactly. Two pairs get five cards whatever `index` is.
Candidates CardGen::FindWholePiles(eCARD_PACK type, int index) const {
    if (type == PACK_PAIRS) return PairsByAI(index);
    if (type == PACK_TWO_PAIRS) return TwoPairsOne();
    if (type == PACK_TRIPLES) return index == THROW_FIRST ? Triples() : TriplesByAI(index);
    return FindTypeBy(type);
}

Candidates CardGen::Single() const {
    Candidates found;
    for (const tagPK13_CARD card : GetCardByBuffer()) found.push_back(Candidate(PACK_SINGLE, {card}));
    return found;
}

// Joins the lowest card of a number with each of its other cards. Three held cards give the pairs
// {0, 1} and {0, 2}, but not {1, 2}.
Candidates CardGen::Pairs() const {
    Candidates found;
    for (int number = kAce; number >= kTwo; --number) {
        if (CountOfNumber(number) < 2) continue;
        const auto cards = OfNumber(number);
        for (std::size_t k = 1; k < cards.size(); ++k) found.push_back(Candidate(PACK_PAIRS, {cards[0], cards[k]}));
    }
    return found;
}

// Keeps the two lowest cards and varies the third, so four held cards give {0, 1, 2} and {0, 1,
// 3}.
Candidates CardGen::Triples() const {
    Candidates found;
    for (int number = kAce; number >= kTwo; --number) {
        if (CountOfNumber(number) < 3) continue;
        const auto cards = OfNumber(number);
        for (std::size_t k = 2; k < cards.size(); ++k) found.push_back(Candidate(PACK_TRIPLES, {cards[0], cards[1], cards[k]}));
    }
    return found;
}

namespace {

/// Returns all combinations of two pairs, sorted by the lower pair and then by the higher one.
Candidates CombinePairs(Candidates pairs) {
    std::ranges::stable_sort(pairs, {}, [](const Pile& pair) { return NumberOf(pair.cards[0]); });
    Candidates found;
    for (const Pile& low : pairs) {
        for (const Pile& high : pairs) {
            // The strict comparison yields each combination once. It also skips two pairs of the
            // same number, which would share their first card.
            if (NumberOf(high.cards[0]) > NumberOf(low.cards[0]))
                found.push_back(Candidate(PACK_TWO_PAIRS, {low.cards[0], low.cards[1], high.cards[0], high.cards[1]}));
        }
    }
    return found;
}

}

Candidates CardGen::TwoPairs() const { return Sorted(CombinePairs(Pairs())); }

Candidates CardGen::FullHouse() const {
    const Candidates triples = Triples(), pairs = Pairs();
    Candidates found;
    for (auto triple = triples.rbegin(); triple != triples.rend(); ++triple) {
        const auto& three = triple->cards;
        for (const Pile& pair : pairs) {
            // A pair of the same number would use a card of the three again. The pair goes to
            // places 3 and 4, where `Compare` reads it to break ties.
            if (NumberOf(pair.cards[0]) != NumberOf(three[0]))
                found.push_back(Candidate(PACK_FULL_HOUSE, {three[0], three[1], three[2], pair.cards[0], pair.cards[1]}));
        }
    }
    return Sorted(std::move(found));
}

Candidates CardGen::FourOfAKind() const {
    Candidates found;
    for (int number = kTwo; number <= kAce; ++number) {
        if (CountOfNumber(number) < kSuits) continue;
        Pile four = Candidate(PACK_FOUR_OF_A_KIND, {MakeCard(0, number), MakeCard(1, number), MakeCard(2, number), MakeCard(3, number)});
        // The result isn't checked: if only these four cards are held, place 4 stays `CARD_NONE`
        // and the pile is still listed.
        Kickers{AloneCard(), Single()}.Fill(four, 4, THROW_THIRD);
        found.push_back(four);
    }
    return found;
}

Candidates CardGen::Straight() const {
    Candidates found;
    for (const Run& run : kRuns) {
        if (!std::ranges::all_of(run, [this](int number) { return CountOfNumber(number) > 0; })) continue;
        // Takes the first card of each number for the lower four places, and only the last place
        // varies. From eight to queen, two queens give two piles, but two eights give no extra
        // one.
        const auto first = [&](int place) { return OfNumber(run[place]).front(); };
        Pile straight = Candidate(PACK_STRAIGHT, {first(0), first(1), first(2), first(3)});
        for (const tagPK13_CARD top : OfNumber(run[4])) {
            straight.cards[4] = top;
            found.push_back(straight);
        }
    }
    return Sorted(std::move(found));
}

Candidates CardGen::SameFlower() const {
    Candidates found;
    for (int suit = 0; suit < kSuits; ++suit) {
        if (CountOfSuit(suit) < 5) continue;
        const auto cards = OfSuit(suit);
        for (std::size_t k = 4; k < cards.size(); ++k) {
            // The power is 0 if the highest card is below a seven. Five cards of one suit can end
            // with a six only as 2-3-4-5-6, which is a straight flush and is left to
            // `GrandStraight`.
            if (GetTypePower(PACK_SAME_FLOWER, cards[k]) != 0)
                found.push_back(Candidate(PACK_SAME_FLOWER, {cards[0], cards[1], cards[2], cards[3], cards[k]}));
        }
    }
    return Sorted(std::move(found));
}

Candidates CardGen::GrandStraight() const {
    Candidates found;
    for (int suit = 0; suit < kSuits; ++suit) {
        if (CountOfSuit(suit) < 5) continue;
        for (const Run& run : kRuns) {
            Pile pile{PACK_GRAND_STRAIGHT};
            std::ranges::transform(run, pile.cards.begin(), [suit](int number) { return MakeCard(suit, number); });
            if (HoldsAll(CardsOf(pile, THROW_THIRD))) found.push_back(pile);
        }
    }
    return Sorted(std::move(found));
}

// First marks the numbers of each straight that can be formed. With 2-3-4-5-6, a nine and a king,
// only the nine and the king can be alone, and only if their suits have at most four cards.
Candidates CardGen::AloneCard() const {
    std::array<bool, kNumbers> inStraight{};
    for (const Run& run : kRuns) {
        if (!std::ranges::all_of(run, [this](int number) { return CountOfNumber(number) > 0; })) continue;
        for (const int number : run) inStraight[number] = true;
    }
    Candidates found = Single();
    std::erase_if(found, [&](const Pile& single) {
        const tagPK13_CARD card = single.cards[0];
        return inStraight[NumberOf(card)] || CountOfNumber(NumberOf(card)) > 1 || CountOfSuit(SuitOf(card)) > 4;
    });
    return found;
}

Candidates CardGen::TwoPairsOne() const {
    // Both lists are in ascending order, so the search below finds the lowest kicker that fits.
    const Candidates alone = AloneCard(), kickers = alone.empty() ? Single() : alone;
    Candidates found;
    for (Pile pile : CombinePairs(Pairs())) {
        // A third card of either pair would make it a full house.
        const auto kicker = std::ranges::find_if(kickers, [&](const Pile& single) {
            return SingleCompare(single.cards[0], pile.cards[0]) != 0 && SingleCompare(single.cards[0], pile.cards[2]) != 0;
        });
        if (kicker == kickers.end()) continue;
        pile.cards[4] = kicker->cards[0];
        found.push_back(pile);
    }
    return found;
}

Candidates CardGen::PairsByAI(int index) const {
    Candidates found;
    if (index < 0 || index >= kPiles) return found;
    Kickers kickers{AloneCard(), Single()};
    // The first pile has room for one kicker. Reversing the lists makes it the highest card
    // instead of the lowest.
    if (index == THROW_FIRST) {
        InvertBuffer(kickers.alone);
        InvertBuffer(kickers.singles);
    }
    for (Pile pile : Pairs()) {
        // A pile that its kickers turn into a stronger type is dropped, not tried again with
        // others. With three aces and no lone card, each pair of aces for the first pile gets the
        // third ace and is left out.
        if (kickers.Fill(pile, 2, index) && !IsAnyOf(pile, index, {PACK_TWO_PAIRS, PACK_TRIPLES})) found.push_back(pile);
    }
    return found;
}

Candidates CardGen::TwoPairsByAI(int index) const {
    Candidates found;
    if (index != THROW_SECOND && index != THROW_THIRD) return found;
    const Kickers kickers{AloneCard(), Single()};
    for (Pile pile : TwoPairs()) {
        if (kickers.Fill(pile, 4, index) && !IsAnyOf(pile, index, {PACK_FULL_HOUSE, PACK_FOUR_OF_A_KIND})) found.push_back(pile);
    }
    return found;
}

Candidates CardGen::TriplesByAI(int index) const {
    Candidates found;
    if (index != THROW_SECOND && index != THROW_THIRD) return found;
    const Kickers kickers{AloneCard(), Single()};
    for (Pile pile : Triples()) {
        if (kickers.Fill(pile, 3, index) && !IsAnyOf(pile, index, {PACK_FULL_HOUSE, PACK_FOUR_OF_A_KIND})) found.push_back(pile);
    }
    return found;
}

Pile CardGen::GetCardByPile(int index) const {
    for (const eCARD_PACK type : {PACK_GRAND_STRAIGHT, PACK_FOUR_OF_A_KIND, PACK_FULL_HOUSE, PACK_SAME_FLOWER, PACK_STRAIGHT}) {
        // These lists are sorted weakest first, so the last entry is the strongest.
        if (const Candidates found = FindTypeBy(type); !found.empty()) return found.back();
    }
    // Kickers can't turn these piles into stronger types, because the held cards don't form any.
    const Kickers kickers{AloneCard(), Single()};
    for (const auto& [type, count] : {std::pair(PACK_TRIPLES, 3), {PACK_TWO_PAIRS, 4}, {PACK_PAIRS, 2}}) {
        // Skips two pairs for the first pile, where four cards don't fit.
        if (count > PK13_PILE_SIZE.at(index)) continue;
        if (Candidates found = FindTypeBy(type); !found.empty()) {
            // Two pairs are sorted the other way round, so the last entry has the lowest higher
            // pair: K K 9 9 4 4 gives nines and fours, and the kings stay free.
            kickers.Fill(found.back(), count, index);
            return found.back();
        }
    }
    const auto cards = GetCardByBuffer();
    Pile pile{cards.empty() ? PACK_NONE : PACK_SINGLE};
    std::fill_n(pile.cards.begin(), PK13_PILE_SIZE[index], CARD_NONE);
    // Takes the highest cards. If fewer are left than the pile needs, the places behind them stay
    // `CARD_NONE`.
    std::ranges::copy(Cards(cards).last(std::min<std::size_t>(cards.size(), PK13_PILE_SIZE[index])), pile.cards.begin());
    return pile;
}

}
