/*
 * Holds the client's blackjack rules against answers found in another way: the practice house's
 * rating of hands, a strategy written out by hand, a bust rate and bytes typed in by hand. Nth and
 * Ranked build the card codes that go into the rule functions, Nth where a whole deck matters and
 * Ranked where only the rank does. The tests call the rules directly and share no changing state,
 * so their order doesn't matter.
 */
#include <gmock/gmock.h>

#include "games/blackjack/rules/BlackJackFunc.h"
#include "games/blackjack/views/Token.h"
#include "net/Command.h"
#include "practice/games/blackjack/rules/Hand.h"
#include "practice/games/table/Chance.h"

namespace BlackJack {
namespace {

namespace house = practice::blackjack;
using testing::ElementsAre, testing::Pair;

constexpr int kDeck = 52;
// The suit is index % 4 in bits 4 and 5, and the rank is index / 4 + 1. Index 0 gives 0x81, and
// index 51 gives 0x80 | 0x30 | 13, which is 0xBD.
CardCode Nth(int index) { return static_cast<CardCode>(0x80 | index % 4 << 4 | (index / 4 + 1)); }
CardCode Ranked(int rank) { return static_cast<CardCode>(0x80 | rank); }

TEST(BlackJackRules, ClientAndPlatformFindTheSameSpecialHandsInADeck) {
    std::map<BJ_CARD_KIND, int> counts;
    const auto count = [&](const Cards& cards) {
        const BJ_CARD_KIND kind = BlackJackFunc::GetCardKind(cards, false);
        ++counts[kind];
        // A failed ASSERT_EQ leaves only this lambda. The loops go on, and the hand has already
        // been counted.
        ASSERT_EQ(kind, house::Hand{cards}.Kind()) << testing::PrintToString(cards);
        ASSERT_EQ(BlackJackFunc::CalcCardsValue(cards), house::CountOf(cards).points);
    };
    for (int a = 0; a < kDeck; ++a) {
        for (int b = 0; b < a; ++b) {
            count({Nth(a), Nth(b)});
            // Because c < b < a, the cards come as middle, highest, lowest. A 6, 7 and 8 arrive as
            // 7, 8, 6, so the rules can't pass by relying on sorted cards.
            for (int c = 0; c < b; ++c) count({Nth(b), Nth(a), Nth(c)});
        }
    }
    // Two cards make 52 * 51 / 2 = 1326 hands and three make 22100. An ace and a ten-value card
    // make 4 * 16 = 64 pairs, one of them royal. The special hands are thus 63 + 4 + 4 + 1 = 72.
    EXPECT_THAT(counts, ElementsAre(Pair(BCK_NORMAL, 1326 + 22100 - 72), Pair(BCK_BLACK_JACK, 63), Pair(BCK_FLUSH_678, 4), Pair(BCK_777, 4),
                                    Pair(BCK_ROYAL_BLACK_JACK, 1)));
    EXPECT_EQ(BlackJackFunc::GetCardKind({0xB1, 0xBB}, true), BCK_NORMAL);
    // These cards add up to 22, so having five cards isn't enough for a special hand.
    EXPECT_EQ(BlackJackFunc::GetCardKind({0x82, 0x83, 0x84, 0x85, 0x88}, false), BCK_NORMAL);
}

/// The basic strategy as players learn it, for an up card of 2 to 11.
PLAYER_ACTION RuleOfThumb(int low, int high, int up) {
    const auto between = [up](int least, int most) { return up >= least && up <= most; };
    if (low == high) {
        // Players don't usually split fours against a seven, but the game's strategy does.
        const bool splits = low == 1 || low == 8 || ((low <= 3 || low == 7) && up <= 7) || (low == 6 && up <= 6) ||
                            (low == 4 && between(5, 7)) || (low == 9 && up <= 9 && up != 7);
        if (splits) return PA_SPLIT;
    } else if (low == 1) {
        // The least up card for doubling falls as the other card rises: 5 beside a 2 or 3, 4
        // beside a 4 or 5, and 3 beside a 6 or 7.
        if (high <= 7 && between(6 - high / 2, 6)) return PA_DOUBLE;
        // Ace and 7 have already been doubled against 3 to 6, so here they stand against 2, 7 and
        // 8 and hit against the rest.
        return high > 7 || (high == 7 && up <= 8) ? PA_STAND : PA_HIT;
    }
    // Pairs that weren't split are played by their total: two fives as 10, two nines against a 7
    // as 18.
    const int total = low + high;
    // The ace counts as 11 here, so a total of 11 is doubled against 2 to 10, and a total of 10
    // against 2 to 9.
    if ((total == 9 && between(3, 6)) || ((total == 10 || total == 11) && up < total)) return PA_DOUBLE;
    return total >= 17 || (total >= 13 && up <= 6) || (total == 12 && between(4, 6)) ? PA_STAND : PA_HIT;
}

TEST(BlackJackRules, TheSuggestedMovesAreTheBasicStrategy) {
    for (int up = 2; up <= 11; ++up) {
        for (int low = 1; low <= 10; ++low) {
            for (int high = low; high <= 10; ++high) {
                EXPECT_EQ(BlackJackFunc::EstimateStrategy(Ranked(up == 11 ? 1 : up), {Ranked(high), Ranked(low)}, true, false),
                          RuleOfThumb(low, high, up))
                    << low << " and " << high << " against " << up;
            }
        }
    }
    // The loop above expects a split for these cards. With the last argument true they must be
    // played as a 16, which hits.
    EXPECT_EQ(BlackJackFunc::EstimateStrategy(Ranked(10), {Ranked(8), Ranked(8)}, true, true), PA_HIT);
    EXPECT_EQ(BlackJackFunc::EstimateStrategy(Ranked(5), {Ranked(2), Ranked(4), Ranked(5)}, false, false), PA_HIT);
    // A total of 6 hits against each up card in the loop above, but with 0 as the up card the
    // answer is to stand.
    EXPECT_EQ(BlackJackFunc::EstimateStrategy(0, {Ranked(2), Ranked(4)}, true, false), PA_STAND);
}

TEST(BlackJackRules, TheDealerBustsInAbout28OfAHundredHands) {
    constexpr int kHandsPlayed = 40000;
    practice::Chance chance({21});
    // A drawn card isn't taken out of the deck, so the same card can come twice in a hand.
    const auto draw = [&] { return Nth(chance.Between(0, kDeck - 1)); };
    int busts = 0;
    for (int i = 0; i < kHandsPlayed; ++i) {
        Cards cards{draw(), draw()};
        house::PlayDealer(cards, draw);
        busts += BlackJackFunc::CalcCardsMinValue(cards) > kTwentyOne;
    }
    // The standard error of 40000 hands is about 0.22 points, so the tolerance is more than three
    // times as wide.
    EXPECT_NEAR(100.0 * busts / kHandsPlayed, 28.2, 0.8);
}

TEST(BlackJackRules, AnAmountIsLaidInTheLargestChips) {
    // The chips needn't add up to the amount: these make 36 of 37, and those below make 27502 of
    // 27503.
    EXPECT_THAT(Token::GetTokens(37), ElementsAre(20, 10, 6));
    EXPECT_THAT(Token::GetTokens(27503), ElementsAre(25000, 2500, 2));
}

template <class Record>
std::vector<int> BytesOf(const Record& record) {
    // The bytes are returned as ints so that a failed comparison prints numbers instead of
    // characters.
    const Pv2::Command command(0, record);
    return {command.Content().begin(), command.Content().end()};
}

// The client and the practice platform share the records, so only bytes that are written by hand can show that both are wrong.
TEST(BlackJackWire, RecordsHaveTheServersByteLayout) {
    const ActionAckData ack{1, true, 20};
    const GamePlayerInfo player{1, L"A", "p", 2, PS_PLAYING, 3};
    AllSeatInfo round{4, 2, {9}, {}};
    round.seats[0] = {{Cards{7}, Cards{8}}, {5, 6}};
    std::vector<int> roundBytes{4, 2, 1, 0, 9, 1, 0, 7, 1, 0, 8, 5, 0, 0, 0, 6, 0, 0, 0, 0};
    // Each of the four empty seats takes 13 zero bytes: two empty card lists with a count of two
    // bytes each, two amounts of four bytes, and one last byte.
    roundBytes.resize(roundBytes.size() + 4 * 13);
    // clang-format off
    const std::pair<std::vector<int>, std::vector<int>> kRecords[] = {
        {BytesOf(RequestAllocated{}),                   {1, 0,0,0,0, 0}},
        {BytesOf(AllocatedResult{3}),                   {3, 0,0,0,0}},
        {BytesOf(ThemePlayerInfo{1, 2, 3}),             {1,0,0,0, 2,0,0,0, 3,0,0,0, 0}},
        {BytesOf(RoomInfo{9, 3, {player}}),             {9,0,0,0, 3, 0,0,0,0, 0,0,0,0, 1,0, 1,0,0,0, 1,0,'A',0, 1,0,'p', 2,0,0,0, 2, 3, 0, 0,0}},
        {BytesOf(StandingResult{1, 4}),                 {1, 4, 0,0,0,0}},
        {BytesOf(round),                                roundBytes},
        {BytesOf(BetResult{1, 2}),                      {1, 2,0,0,0}},
        {BytesOf(BeginningDealingData{{Cards{7}}, {0, 9}}), {1,0,7, 0,0, 0,0, 0,0, 0,0, 2,0,0,9}},
        {BytesOf(InsureResultData{true, {8, 9}}),       {1, 2,0,8,9}},
        {BytesOf(ActionDoubleData{ack, 2, true, 9}),    {1,1,20, 2, 1, 9}},
        {BytesOf(ActionSplittedData{ack, {8, 9}}),      {1,1,20, 2,0,8,9}},
        {BytesOf(ActionHitData{ack, 2, true, false, 9}), {1,1,20, 2, 1, 0, 9}},
        {BytesOf(ActionStandData{ack, true}),           {1,1,20, 1}},
        {BytesOf(RoundResultData{{{1, 2, BRT_LOSE, BCK_777}}, {-1, 0, 0, 0, 5}}),
         {1,0, 1,2,3,4, 255,255,255,255, 0,0,0,0, 0,0,0,0, 0,0,0,0, 5,0,0,0, 0,0,0,0,0}},
        {BytesOf(ThemeSetting{1, {}, true, 2, 3, 4, 5, 6, true}),
         {1,0,0,0, 0,0, 0,0, 0,0, 0,0, 0,0, 0,0, 0,0, 1, 2,0,0,0, 3,0,0,0, 4,0,0,0, 5,0,0,0, 6, 1}},
    };
    // clang-format on
    for (const auto& [written, expected] : kRecords) EXPECT_EQ(written, expected);
}

}
}
