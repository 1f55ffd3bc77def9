/*
 * Compares the client's rules for piles, special hands, suggestions and the showdown with those of
 * the practice platform, which are called `judge` here. Small piles are compared exhaustively;
 * whole hands are drawn from seeded generators, so a failure can be repeated. Where both sides
 * could share a mistake, fixed counts, hands and totals serve as a third opinion. Words puts the
 * cards into the failure messages, in the notation that ThirteenHand reads.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "games/zavir13/rules/Checks.h"
#include "games/zavir13/rules/Random.h"
#include "games/zavir13/rules/Showdown.h"
#include "practice/games/zavir13/rules/Bot.h"
#include "practice/games/zavir13/rules/Score.h"
#include "tests/practice/ThirteenCards.h"
#include "tests/support/Runs.h"

// The client and the practice platform have rules of their own. Most of these tests check one against the other.
namespace Zavir13 {
namespace {

namespace judge = practice::thirteen;
using test::ThirteenHand;
using testing::ElementsAre;

// The position in each string is the value of NumberOf or SuitOf, so the strings must follow the
// order of those values. Number 8 with suit 1, for example, gives "TD ".
std::string Words(Cards cards) {
    std::string text;
    for (const tagPK13_CARD card : cards) text += {"23456789TJQKA"[NumberOf(card)], "CDHS"[SuitOf(card)], ' '};
    return text;
}

/// Deals four hands. If `isRich` is true, cards of similar numbers or suits stay together, so that rare hands become frequent.
std::array<Hand, 4> RandomDeal(practice::Chance& chance, bool isRich) {
    std::array<tagPK13_CARD, kDeckSize> deck;
    std::iota(deck.begin(), deck.end(), 0);
    chance.Shuffle(deck);
    if (isRich) {
        // A card's key is its place in the order by suit or by number, plus a random shift of at
        // most `blur`. With blur 2, cards 10 and 20 keep their order, as 12 is less than 20, while
        // cards 10 and 11 may change places. So a small blur gives hands full of neighbours, and a
        // large one mixes them more.
        const int bySuit = chance.Between(0, 1), blur = chance.Between(2, 24);
        std::array<int, kDeckSize> keys;
        for (int card = 0; card < kDeckSize; ++card)
            keys[card] = (bySuit ? SuitOf(card) * 13 + NumberOf(card) : card) + chance.Between(0, blur);
        // Cards with equal keys keep the order of the shuffle above, because the sort is stable.
        std::ranges::stable_sort(deck, {}, [&](tagPK13_CARD card) { return keys[card]; });
    }
    std::array<Hand, 4> hands;
    for (int i = 0; i < 4; ++i) {
        std::copy_n(deck.begin() + i * kHandSize, kHandSize, hands[i].begin());
        // After the sort, the hand would come in a telling order. The shuffle makes sure that the
        // rules don't depend on it.
        chance.Shuffle(hands[i]);
    }
    return hands;
}

// Visits each combination once by adding only cards with a higher number than the last one, so {3,
// 7, 9} comes but not {7, 3, 9}. The recursion takes back each card it has added, which leaves the
// caller's vector as it was. `visit` sees that same vector and must not keep the view after it
// returns.
template <class Visit>
void ForEachPile(std::vector<tagPK13_CARD>& pile, std::size_t size, Visit& visit) {
    if (pile.size() == size) return visit(Cards(pile));
    for (int card = pile.empty() ? 0 : pile.back() + 1; card < kDeckSize; ++card) {
        pile.push_back(static_cast<tagPK13_CARD>(card));
        ForEachPile(pile, size, visit);
        pile.pop_back();
    }
}

/// Returns how many possible piles of this size have each type, and checks that client and platform agree.
std::array<int, kPileTypes> CountPiles(std::size_t size) {
    std::array<int, kPileTypes> counts{};
    int disagreements = 0;
    auto visit = [&](Cards cards) {
        const eCARD_PACK type = TypeOfPile(cards);
        ++counts.at(type);
        // The counter grows only when the types differ, and just the first nine differences are
        // reported. Otherwise one wrong rule could print a million lines.
        if (type != judge::Rate(cards).type && ++disagreements < 10)
            ADD_FAILURE() << "client and platform give this pile different types: " << Words(cards);
    };
    std::vector<tagPK13_CARD> pile;
    ForEachPile(pile, size, visit);
    return counts;
}

TEST(ThirteenRules, EveryPileOfTheDeckHasItsType) {
    // The columns follow the values of eCARD_PACK, and each row adds up to the number of
    // combinations: 22100 for three cards, 2598960 for five. Three cards make only a high card, a
    // pair or a triple: 13 * 6 * 48 = 3744 pairs and 13 * 4 = 52 triples. Straights and flushes
    // don't count there, so their columns are 0.
    EXPECT_THAT(CountPiles(3), ElementsAre(18304, 3744, 0, 52, 0, 0, 0, 0, 0));
    EXPECT_THAT(CountPiles(5), ElementsAre(1302540, 1098240, 123552, 54912, 10200, 5108, 3744, 624, 40));
}

TEST(ThirteenRules, ClientAndDealerRankPilesAlike) {
    practice::Chance chance({1});
    for (int deal = 0; deal < test::Runs(3000, 50000); ++deal) {
        const auto hands = RandomDeal(chance, deal % 2);
        // The first hand meets the second, third and fourth in turn. The cards lie in random
        // order, so both fouled and correct arrangements occur, and the piles are compared in
        // either case.
        const DEALLPUTCARD a = ReadArrangement(hands[0]), b = ReadArrangement(hands[deal % 3 + 1]);
        ASSERT_EQ(CheckCardError(a), judge::IsFouled(a)) << Words(hands[0]);
        for (int pile = 0; pile < kPiles; ++pile) {
            const auto order = judge::Rate(a, pile) <=> judge::Rate(b, pile);
            // The platform returns an ordering and the client an int, so the ordering becomes 1, 0
            // or -1 first.
            ASSERT_EQ(CheckThreePilePower(a.piles[pile], pile, b.piles[pile], pile), (order > 0) - (order < 0))
                << Words(CardsOf(a.piles[pile], pile)) << " against " << Words(CardsOf(b.piles[pile], pile));
        }
    }
}

TEST(ThirteenRules, EachSpecialHandIsKnownAndLaidWithAllItsCards) {
    // The hands in kSpecialHands must have the order of the enum, starting at
    // PACK_THREE_SAME_FLOWER, because the expected kind goes up by one with each hand.
    int code = PACK_THREE_SAME_FLOWER;
    for (const char* words : test::kSpecialHands) {
        SCOPED_TRACE(words);
        const Hand hand = ThirteenHand(words);
        const auto kind = static_cast<eCARD_PACK>(code++);
        EXPECT_EQ(CardGen(hand).CheckSpecialType(), kind);
        EXPECT_EQ(judge::SpecialOf(hand), kind);
        EXPECT_EQ(GetSpecialCardScore(kind), judge::PointsOf(kind));
        // The hand starts with thirteen zeros, so it can't pass as a permutation unless
        // GetSpecialCard really fills it.
        Hand laid{};
        EXPECT_TRUE(CardGen(hand).GetSpecialCard(laid, kind));
        EXPECT_TRUE(std::ranges::is_permutation(laid, hand));
        EXPECT_TRUE(std::ranges::is_permutation(judge::CardsOf(judge::Declare(hand)), hand));
    }
    EXPECT_EQ(CardGen(ThirteenHand("KC AD 2H 4S 5C 6D 7H 8S 4C 5D 6H 7S 8D")).CheckSpecialType(), PACK_NONE)
        << "king, ace and 2 are no straight";
}

// Checks each arrangement that the client suggests for this hand: it uses exactly the cards of the
// hand, the platform does not call it fouled, and the type written into each pile is the one that
// the platform finds.
void ExpectSoundSuggestions(const Hand& hand) {
    const Suggestions suggestions(hand);
    ASSERT_FALSE(suggestions.Groups().empty()) << Words(hand);
    for (const Arrangements& group : suggestions.Groups()) {
        for (const DEALLPUTCARD& offer : group) {
            const Hand places = PlacesOf(offer);
            ASSERT_TRUE(std::ranges::is_permutation(places, hand)) << Words(hand);
            ASSERT_FALSE(judge::IsFouled(offer)) << Words(places);
            // The first tap shows the element with index 1, or index 0 when the group has only
            // one, as 1 % 1 is 0. The comparison gives -1 when the offer is not better, which
            // includes the comparison of an arrangement with itself.
            ASSERT_EQ(CardGen::CompareTypePower(offer, group[1 % group.size()]), -1)
                << "the first tap on a suggestion must show its best arrangement, but this one is better: " << Words(places);
            for (int pile = 0; pile < kPiles; ++pile) ASSERT_EQ(offer.piles[pile].type, judge::Rate(offer, pile).type) << Words(places);
        }
    }
}

TEST(ThirteenRules, TheDealerAcceptsAllSuggestionsAndSpecialHands) {
    ExpectSoundSuggestions(ThirteenHand("6C 6D 8H 2C 2D 3C 3D 3H 9S TC JD QH KS"));  // a bug gave its two pairs a wrong fifth card
    for (const char* words : test::kSpecialHands) ExpectSoundSuggestions(ThirteenHand(words));
    practice::Chance chance({2});
    // An ASSERT inside ExpectSoundSuggestions leaves only that function, so the loop has to look
    // at HasFailure to stop at the first bad hand.
    for (int deal = 0; deal < test::Runs(150, 37500) && !HasFailure(); ++deal) {
        for (const Hand& hand : RandomDeal(chance, deal % 3 == 0)) {
            ASSERT_EQ(CardGen(hand).CheckSpecialType(), judge::SpecialOf(hand)) << Words(hand);
            ExpectSoundSuggestions(hand);
        }
    }
}

TEST(ThirteenRules, ADumpedHandIsRefused) {
    const Hand hand = ThirteenHand("2C 3D 5H AS AC 7D 8H 9S AD AH JC JD KS");
    const Suggestions suggestions(hand);
    EXPECT_FALSE(CheckUnlaunderError(suggestions.Groups().front().front(), suggestions));
    // The hand has four aces and a pair of jacks. Here one ace lies in front, one in the middle
    // and two at the back, and the jacks are split too. The piles still rise in strength, from ace
    // high to a better ace high to a pair of aces, so it is not fouled and only the comparison
    // with the suggestions can refuse it.
    const DEALLPUTCARD dumped = ReadArrangement(ThirteenHand("2C 3D AS AC 5H 7D 8H JC AD AH 9S JD KS"));
    ASSERT_FALSE(CheckCardError(dumped));
    EXPECT_TRUE(CheckUnlaunderError(dumped, suggestions));
}

// --- The showdown

constexpr Table::SeatIds kIds = {101, 102, 103, 104};

// The function turns ids into screen seats, with the viewer at seat 0. For own = 2, player 103
// gets (2 - 2 + 4) % 4 = 0 and player 101 gets (0 - 2 + 4) % 4 = 2. Adding 4 keeps the remainder
// from being negative.
Showdown SeenBy(int own, const judge::Result& result, bool doubles) {
    return {result, [own](Table::PlayerId id) { return (static_cast<int>(id - kIds[0]) - own + 4) % 4; }, doubles};
}

int AddUp(const Showdown& shown) {
    int sum = 0;
    for (const Showdown::PilePoints& pile : shown.points) sum += pile.score;
    for (const ResultEntry& line : shown.breakdown) sum += line.score;
    return sum;
}

TEST(ThirteenRules, PilesAndBreakdownAddUpToTheDealersTotal) {
    practice::Chance chance({3});
    std::set<std::pair<int, ShowCardType>> seen;
    for (int deal = 0; deal < test::Runs(120, 5000); ++deal) {
        std::array<judge::Piles, 4> hands;
        // Three of four deals are rich, because bonuses would be too rare otherwise. In every
        // third deal the special hands are declared; in the others they are arranged like any
        // hand.
        std::ranges::transform(RandomDeal(chance, deal % 4 != 0), hands.begin(), [&](const Hand& hand) {
            return deal % 3 == 0 && judge::SpecialOf(hand) != PACK_NONE ? judge::Declare(hand) : judge::Arrange(hand);
        });
        if (std::ranges::count_if(hands, judge::IsDeclared) > 1) continue;  // only the best special hand has a line in `breakdown`
        const bool doubles = deal % 2;
        const judge::Result result = judge::Score(kIds, hands, doubles);
        for (int own = 0; own < 4; ++own) {
            const Showdown shown = SeenBy(own, result, doubles);
            for (int pile = 0; pile < kPiles; ++pile)
                ASSERT_EQ(shown.points[pile].score, result.players[own].scores[pile]) << Velkor::PrintFields(result);
            for (const ResultEntry& line : shown.breakdown) {
                if (!IsSpecialPack(eCARD_PACK(line.type))) seen.emplace(line.pile, line.type);
            }
            if (result.players[own].isDoubleMonster) continue;  // the line of a double monster names what a single opponent pays
            ASSERT_EQ(AddUp(shown), judge::Total(result.players[own])) << Velkor::PrintFields(result);
        }
    }
    // This guards the test itself: if the deals changed and some bonus no longer occurred, the
    // sums above would pass without having tested it.
    EXPECT_EQ(seen.size(), 9u) << "the deals must include six bonuses for piles, the double monster, the gun and the home run";
}

TEST(ThirteenRules, TheDealerCountsAsTheRulesSay) {
    // The hands list the front three cards first, then the middle five and the back five. `low`
    // and `sameAsLow` differ only in suits and so tie in all piles. `fair` beats them in all
    // three, which makes a gun.
    const char* const low = "2C 3C 5D 4C 4D 6C 7C 9D 8C 8D TC JC QD";
    const char* const sameAsLow = "2H 3H 5S 4H 4S 6H 7H 9S 8H 8S TH JH QS";
    const char* const fair = "KC KD 2D 5C 5H 6D 6S 3D 9C 9H TD TS 3S";
    const char* const monster = "JC JD JH KC KD KH KS 2C AC AD AH AS 3C";
    const char* const midFullHouse = "2C 3C 4D 5C 5D 5H 6C 6D 7C 7D 7H 8C 8D";
    const std::string sixPairs = std::string("!") + test::kSpecialHands[2], dragon = std::string("!") + test::kSpecialHands[11];
    const struct {
        const char* name;
        std::array<std::string, 4> hands;  // "!" marks a declared special hand
        std::array<int, 4> totals;
    } kCases[] = {
        {"equal piles", {low, sameAsLow, low, sameAsLow}, {0, 0, 0, 0}},
        {"two guns each", {fair, fair, low, sameAsLow}, {12, 12, -12, -12}},
        {"a home run", {fair, low, low, sameAsLow}, {36, -12, -12, -12}},
        {"a monster's home run", {low, monster, low, low}, {-29, 87, -29, -29}},
        {"a full house in the middle", {low, low, low, midFullHouse}, {-2, -2, -2, 6}},
        {"nobody gets a gun against a special hand", {sixPairs, fair, low, low}, {12, 8, -10, -10}},
        {"a special hand pays nothing for a double monster", {sixPairs, monster, low, sameAsLow}, {12, 42, -27, -27}},
        {"the special hand with more points wins", {sixPairs, dragon, sixPairs, low}, {-32, 108, -32, -44}},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(row.name);
        std::array<judge::Piles, 4> hands;
        std::ranges::transform(row.hands, hands.begin(), [](const std::string& words) {
            return words[0] == '!' ? judge::Declare(ThirteenHand(words.substr(1))) : judge::Lay(ThirteenHand(words));
        });
        const judge::Result result = judge::Score(kIds, hands, false);
        std::array<int, 4> totals;
        std::ranges::transform(result.players, totals.begin(), judge::Total);
        EXPECT_EQ(totals, row.totals);
        // Ranks have to be distinct even when piles tie, as in the first row: each pile has the
        // ranks 0 to 3 once. The showdown seen from each seat must also have the same pile scores
        // as the result.
        for (int pile = 0; pile < kPiles; ++pile) {
            const auto& ranks = result.ranks;
            EXPECT_THAT((std::array{ranks[0][pile], ranks[1][pile], ranks[2][pile], ranks[3][pile]}),
                        testing::UnorderedElementsAre(0, 1, 2, 3));
            for (int own = 0; own < 4; ++own) EXPECT_EQ(SeenBy(own, result, false).points[pile].score, result.players[own].scores[pile]);
        }
        for (int own = 0; own < 4; ++own) {
            const Showdown shown = SeenBy(own, result, false);
            // Of several special hands, only the best one has a line in `breakdown`.
            if (shown.specials.size() == 1 && !result.players[own].isDoubleMonster) EXPECT_EQ(AddUp(shown), totals[own]);
        }
    }
}

TEST(ThirteenRules, RandomNumbersRepeatFromASeedOrASavedState) {
    EXPECT_EQ(ulRLib_Random(), 3081u);
    // A generator that has not been seeded must act as if its seed were 1. So this test needs the
    // generators untouched: an earlier draw in the same process would change the first numbers.
    const std::uint32_t first = gg_urand();
    gg_srand(1);
    EXPECT_EQ(gg_urand(), first);

    const auto draw = [] {
        std::vector<std::uint32_t> numbers(60);  // more than the 25 words of the generator's state
        std::ranges::generate(numbers, gg_urand);
        return numbers;
    };
    gg_rand_state kept;
    gg_get_rand_state(&kept);
    const auto numbers = draw();
    // The second draw must differ, or else the equality after restoring the state would prove
    // nothing.
    EXPECT_NE(draw(), numbers);
    gg_set_rand_state(&kept);
    EXPECT_EQ(draw(), numbers);
}

}
}
