/*
 * Tests how five cards are named, arranged, ranked and paid, and compares the client's rules with
 * the dealer's. Hands are written as words, judged by the dealer, and then sorted and compared by
 * the client's own code. A fixed ranking, a walk through every possible hand and seeded random
 * deals cover the rules from different sides. The last test checks how a whole table's result is
 * classed for the banker.
 */
#include <gtest/gtest.h>

#include <numeric>
#include <random>
#include <sstream>

#include "games/niuniu/rules/Hands.h"
#include "games/niuniu/views/HandView.h"
#include "practice/games/niuniu/rules/Judge.h"
#include "tests/support/Runs.h"

namespace NiuNiu {
namespace {

namespace dealer = practice::niuniu;

tagHAND_CARD Hand(const std::string& words) {
    std::istringstream in(words);
    std::array<int, kHandSize> cards{};
    for (int& card : cards) {
        std::string word;
        in >> word;
        card = dealer::ReadCard(word);
    }
    return dealer::Judge(cards);
}

TEST(BullBullRules, HandsAreNamedArrangedAndRanked) {
    struct Case {
        const char *cards, *name, *shown;
        int multiple;
    };
    // clang-format off
    const Case kWeakestFirst[] = {
        {"AS 2H 4C TD QH",       "無妞",     "sA h2 c4 d10 hQ",             1},
        {"AS 2H 4C TD KD",       "無妞",     "sA h2 c4 d10 dK",             1},
        {"AS 2H 4C TD KC",       "無妞",     "sA h2 c4 d10 cK",             1},
        {"AS 3H 7C TD QD",       "妞一",     "h3 c7 d10 sA dQ",            1},
        {"AC AD 2C 3D 4C",       "無妞",     nullptr,                      1},
        {"KS QS JS 2D 4D",       "妞六",     "sK sQ sJ d2 d4",             1},
        {"KS QS JS 3D 4D",       "妞七",     "sK sQ sJ d3 d4",             2},
        {"4H KS 4D QS JS",       "妞八",     "sK sQ sJ h4 d4",             2},
        {"joker QS JS 5D 4D",    "妞九",     "smalljoker sQ sJ d5 d4",     3},
        {"TS QS JS KD KH",       "妞妞",     "s10 sQ sJ dK hK",            4},
        {"JOKER QS JS KD KH",    "帶王妞妞", "joker sQ sJ dK hK",          5},
        {"JH QS JS KD KH",       "五花妞",   "hJ sQ sJ dK hK",             8},
        {"AC AD 2C 2D 4C",       "五小妞",   "cA dA c2 d2 c4",            10},
        {"joker 9S JOKER AS KS", "雙王妞妞", "smalljoker s9 sA joker sK", 12},
    };
    // clang-format on
    std::optional<tagHAND_CARD> weaker;
    // The rows must stay in rising order, because a hand is compared with the last one shown
    // before it.
    for (const Case& row : kWeakestFirst) {
        SCOPED_TRACE(row.cards);
        tagHAND_CARD hand = Hand(row.cards);
        EXPECT_EQ(Translate(hand.kind), row.name);
        EXPECT_EQ(dealer::Multiple(hand.kind), row.multiple);
        if (!row.shown) continue;  // five small cards with a point too many for 五小妞: only their kind is tested
        // SortCard moves the three cards that add up to a multiple of ten to the front, so it must
        // run before the names are joined. For AS 3H 7C TD QD that gives 3+7+10, with ace and
        // queen behind.
        EXPECT_EQ(hand.SortCard(), hand.kind != KIND_NO_BULL && hand.kind != KIND_FIVE_SMALL);
        std::string shown;
        for (const tagCARD_DATA& card : hand.cards) shown += (shown.empty() ? "" : " ") + TransCard(card).Name();
        EXPECT_EQ(shown, row.shown);
        // Asking in both directions also catches a comparison that calls two hands greater than
        // each other.
        EXPECT_TRUE(!weaker || (hand > *weaker && !(*weaker > hand)));
        EXPECT_FALSE(hand > hand);
        weaker = hand;
    }
    EXPECT_EQ(Translate(KIND_COUNT), "15 (unknown value)");
}

TEST(BullBullRules, OfAllHandsThoseWithABullShowItFirst) {
    const int every = test::Runs(50, 1);  // the client's rules are tested with one hand out of this many
    int hands = 0, withoutThree = 0, wrong = 0;
    std::array<int, kHandSize> cards{};
    const auto walk = [&](const auto& self, int depth, int from) -> void {
        if (depth < kHandSize) {
            // A card starts one above the card before it, so a set of five is visited once and not
            // in all its orders. With 54 cards that makes 3162510 hands.
            for (cards[depth] = from; cards[depth] < dealer::kDeckSize; ++cards[depth]) self(self, depth + 1, cards[depth] + 1);
            return;
        }
        tagHAND_CARD hand = dealer::Judge(cards);
        withoutThree += hand.kind == KIND_NO_BULL || hand.kind == KIND_FIVE_SMALL;  // no three cards add up to 10, 20 or 30
        // SortCard runs on the sampled hands alone, while both counts above cover every hand.
        if (++hands % every != 0 || hand.SortCard() == 0) return;
        const auto& c = hand.cards;
        // Up to KIND_BULL_9 the kind's number is the last digit of the other two cards' sum, so 2
        // and 4 give 6. Higher kinds need a sum that ends in 0.
        const int rest = hand.kind <= KIND_BULL_9 ? static_cast<int>(hand.kind) : 0;
        wrong += (c[0].point + c[1].point + c[2].point) % 10 != 0 || (c[3].point + c[4].point) % 10 != rest;
    };
    // A lambda can't name itself, so it is passed to itself as an argument.
    walk(walk, 0, 0);
    EXPECT_EQ(hands, 3162510);
    EXPECT_EQ(withoutThree, 1041648);
    EXPECT_EQ(wrong, 0);
}

TEST(BullBullRules, ClientAndDealerRankAlike) {
    std::mt19937 random(1);
    std::array<int, dealer::kDeckSize> deck{};
    std::iota(deck.begin(), deck.end(), 0);
    for (int deal = 0; deal < test::Runs(5000, 500000); ++deal) {
        std::ranges::shuffle(deck, random);
        // The first and last five of 54 cards never overlap, so the two hands share no card and a
        // tie is impossible.
        const tagHAND_CARD a = dealer::Judge(std::span(deck).first<kHandSize>()), b = dealer::Judge(std::span(deck).last<kHandSize>());
        ASSERT_EQ(a > b, dealer::Beats(a, b)) << Velkor::PrintFields(a) << Velkor::PrintFields(b);
        ASSERT_NE(a > b, b > a);
    }
}

TEST(BullBullRules, TheBankerWinsOrLosesAllOnlyIfMoneyAndEveryHandAgree) {
    const tagHAND_CARD low = Hand("AS 2H 4C TD QH"), bank = Hand("KS QS JS 2D 4D"), high = Hand("KH QH JH 5D 4D");
    const auto classify = [&](int money, const tagHAND_CARD& a, const tagHAND_CARD& b) {
        return Classify({{{.hand = a}, {.money = money, .hand = bank, .isBanker = true}, {.hand = b}}});
    };
    EXPECT_EQ(classify(5, low, low), BANKER_WINS_ALL);
    EXPECT_EQ(classify(5, low, high), WIN_LOSE_MIXED);
    // The hands favour the banker, but without a gain it doesn't count as winning all. In the last
    // case below, zero money is enough for losing all.
    EXPECT_EQ(classify(0, low, low), WIN_LOSE_MIXED);
    EXPECT_EQ(classify(-5, low, high), WIN_LOSE_MIXED);
    EXPECT_EQ(classify(0, high, high), BANKER_LOSES_ALL);
}

}
}
