/*
 * Checks the rules of the game without a screen: how the app classifies, finds, chooses, orders
 * and announces hands, what leaving costs, and how a play is read from its bytes. Most tests build
 * a UserHandCard with Holding and compare its answers with hands written as text. Others compare
 * with counts worked out from the deck, or with the Judge of the practice platform. The last kind
 * ties the app to the table that the play tests run against, so a change to the rules on one side
 * alone shows up here.
 */
#include <gmock/gmock.h>

#include "games/ruv2/rules/Decisions.h"
#include "games/ruv2/rules/Names.h"
#include "games/ruv2/rules/PokerHandPower.h"
#include "games/ruv2/wire/PlayRecords.h"
#include "games/table/wire/Decode.h"
#include "tests/games/ruv2/Hands.h"
#include "tests/support/Runs.h"

namespace Ruv2 {
namespace {

using practice::bigtwo::Judge;
using testing::ElementsAre;

TEST(BigTwoRules, AllHandsOfFiveComeInThePublishedNumbers) {
    const Cards deck = Deck();
    const UserHandCard all = Holding(deck);
    const PokerHand freeTable;
    PokerHand hand{HAND_NONE, Cards(5)};
    std::array<int, HAND_NONE + 1> counts{};
    const std::function<void(int, int)> choose = [&](int place, int from) {
        // Each place starts behind the card before it, so every set of five cards comes up exactly
        // once and not in all its orders.
        for (int i = from; i < kSeats * kHandSize; ++i) {
            hand.cards[place] = deck[i];
            if (place < 4) {
                choose(place + 1, i + 1);
            } else {
                // Writes the type into the hand, which is reused for each choice.
                all.CheckPokerHandType(hand, freeTable);
                ++counts[hand.type];
            }
        }
    };
    choose(0, 0);
    // The counts stand in the order of the hand types. Ten sequences in 4^5 = 1024 suits give
    // 10240 straights, less the 40 straight flushes: 10200. The five kinds add up to 19716, and
    // the rest of the 2598960 choices are no hand.
    EXPECT_THAT(counts, ElementsAre(0, 0, 0, 10200, 5108, 3744, 624, 40, 0, 0, 0, 2598960 - 19716));
}

TEST(BigTwoRules, ASelectionCountsOnlyIfItBeatsTheTable) {
    const struct {
        const char *mine, *table;
        PokerHandType type;
        std::uint32_t rules = 0;
    } cases[] = {
        {"JC QD KH AS 2C", "", HAND_NONE},
        {"3S 4S 5S AS 2H", "3C 4D 5C 6C 7C", HAND_NONE},      // the lowest straight
        {"3C 4C 5C 6D 2C", "TS JS QS KH AS", HAND_STRAIGHT},  // the highest straight
        {"4H 5H 6H 7H 8H", "TS JS QS KH AS", HAND_STRAIGHT_FLUSH},
        {"4H 5H 6H 7H 8H", "3S 5S 7S 9S KS", HAND_NONE},  // against a flush, a straight flush only counts as a flush
        {"3C 3D 3H 3S 9C", "2S", HAND_FOUR_OF_A_KIND},
        {"3C 3D 3H 3S 9C", "7C 7D", HAND_NONE, RULE_DIAMONDS_LOWEST},
        {"3C", "3D", HAND_NONE},
        {"3C", "3D", HAND_SINGLE, RULE_DIAMONDS_LOWEST},
        {"3C 4C 5C 6C 7C 8C 9C TC JC QC KC AC 2C", "2S", HAND_DRAGON},
    };
    for (const auto& [mine, table, type, rules] : cases) {
        const UserHandCard hand = Holding(CardsOf(mine), rules);
        // The type given here only serves to turn the cards into indexes; the selection is always
        // the whole hand.
        EXPECT_EQ(hand.GetDiscardInfo(hand.CombinationChangeToIndexList({HAND_SINGLE, hand.GetCards()}), HandOf(table)).type, type) << mine;
    }
    // Index 1 lies beyond a hand of one card, and must give no hand instead of a read past the
    // end.
    EXPECT_EQ(Holding(CardsOf("3C")).GetDiscardInfo({0, 1}, {}).type, HAND_NONE);
    EXPECT_EQ(PokerHandPower(HAND_STRAIGHT, CardsOf("3C 4C"), 0), 0u);
}

TEST(BigTwoRules, ClientAndTableAgreeOnWhatCanBePlayed) {
    const Judge judge(RULE_THREE_OF_A_KIND);
    // The fixed start makes the deals the same in each run, so a failure can be repeated.
    practice::Chance chance({24});
    std::set<PokerHandType> answered;
    for (int deal = 0; deal < test::Runs(64, 3000); ++deal) {
        Cards deck = Deck();
        // With few ranks, there are more bombs, and more straights that begin with an ace or a 2.
        if (deal % 2) deck.erase(deck.begin() + 20, deck.end() - 8);
        chance.Shuffle(deck);
        UserHandCard hand = Holding({deck.begin(), deck.begin() + kHandSize});
        std::vector<PokerHand> tables = judge.AllHands({deck.end() - kHandSize, deck.end()});
        chance.Shuffle(tables);
        // The wanted type changes only every second deal, so each type is tried with the full deck
        // and with the small one. If the opponent's cards don't offer it, the table is free.
        const auto wanted = std::ranges::find(tables, deal / 2 % HAND_DRAGON, &PokerHand::type);
        const PokerHand table = wanted == tables.end() || wanted->type == HAND_DRAGON ? PokerHand() : *wanted;

        bool hasAnswer = false;
        // Each number from 1 to 8191 stands for one choice of the 13 cards, a bit for each card.
        // The loop over rest takes the lowest bit each time: binary 10110 gives the indexes 1, 2
        // and 4.
        for (unsigned choice = 1; choice < 1u << kHandSize; ++choice) {
            if (std::popcount(choice) > 5) continue;
            Indexes indexes;
            for (unsigned rest = choice; rest; rest &= rest - 1) indexes.push_back(std::countr_zero(rest));
            const PokerHand client = hand.GetDiscardInfo(indexes, table), server = Judge::Classify(client.cards);
            // Flushes are left out of the comparison, and so don't count as an answer either.
            if (server.type == HAND_FLUSH) continue;
            const bool isAccepted = !judge.Refusal(server, table, false);
            ASSERT_EQ(client.type, isAccepted ? server.type : HAND_NONE)
                << testing::PrintToString(client.cards) << " on " << testing::PrintToString(table.cards);
            hasAnswer = hasAnswer || isAccepted;
        }
        hand.ResetPokerHands(table);
        // The bright cards must show exactly when some choice is accepted. A hint without an
        // answer would mislead the player as much as a missing one.
        ASSERT_EQ(!hand.GetBrightIndexMap().empty(), hasAnswer)
            << testing::PrintToString(hand.GetCards()) << " on " << testing::PrintToString(table.cards);
        if (hasAnswer) answered.insert(table.type);
    }
    // Guards the test itself: if the deals rarely gave an answer, the comparisons above would
    // prove little.
    EXPECT_GE(answered.size(), 6u);
}

TEST(BigTwoRules, CombinationsGoRoundInTheirOrder) {
    UserHandCard hand = Holding(CardsOf("3C 3D 3H 4C 5C 6C 7C 7S"), 0);
    hand.ResetPokerHands({});
    // Three 3s and two 7s would allow six straights, but each 3 is offered just once. The fourth
    // request starts again with the first.
    for (const char* expected : {"3C 4C 5C 6C 7C", "3D 4C 5C 6C 7S", "3H 4C 5C 6C 7S", "3C 4C 5C 6C 7C"})
        EXPECT_EQ(hand.CardIndexToCardList(hand.GetIndexCombinationBy(HAND_STRAIGHT)), CardsOf(expected));
    EXPECT_TRUE(hand.HasCombination(HAND_FULL_HOUSE));
    EXPECT_FALSE(hand.HasCombination(HAND_THREE_OF_A_KIND)) << "the room's rules don't allow three of a kind";

    UserHandCard withoutPair = Holding(CardsOf("3C 3D 3H 4C 5C"), 0);
    withoutPair.ResetPokerHands({});
    // The pair can't be taken from the three cards that already form the triple.
    EXPECT_FALSE(withoutPair.HasCombination(HAND_FULL_HOUSE));
}

TEST(BigTwoRules, AutomaticPlayChoosesTheExpectedCards) {
    const struct {
        const char *held, *table;
        bool isOpening;
        const char* played;
    } cases[] = {
        {"3C 4D 5H 6S 7C", "", true, "3C"},  {"3C 4D 5H 6S 7C", "", false, "3C 4D 5H 6S 7C"}, {"4C 4D 5H 6S 7C 2S", "", false, "2S"},
        {"9C 9D 9H", "", false, "9C 9D 9H"}, {"4C 8C 8S KC KD", "8D 8H", false, "8C 8S"},     {"4C 4D 4H 4S 5C", "2S", false, ""},
    };
    for (const auto& [held, table, isOpening, played] : cases)
        EXPECT_EQ(ChooseAutomatically(Holding(CardsOf(held)), HandOf(table), isOpening).cards, CardsOf(played)) << held;
    EXPECT_EQ(ChooseAutomatically(Holding(CardsOf("9C 9D 9H"), 0), {}, false).type, HAND_PAIR)
        << "the room's rules don't allow three of a kind, so a pair must be played";
    const UserHandCard bothThrees = Holding(CardsOf("3C 3D 5H 6S 8C 2S"), RULE_DIAMONDS_LOWEST);
    EXPECT_EQ(ChooseAutomatically(bothThrees, {}, true).cards, CardsOf("3D"))
        << "where diamonds are the lowest suit, the 3 of diamonds must lead";
}

TEST(BigTwoRules, ThePenaltyForLeavingFollowsTheRules) {
    EXPECT_EQ(FineForLeaving({100, 0, 2}), 20800u);
    // The same departure as above, so the rule must double the amount exactly.
    EXPECT_EQ(FineForLeaving({100, RULE_LAST_THREE_DOUBLES, 2}), 41600u);
    EXPECT_EQ(FineForLeaving({100, 0, 2, true, 8, false, 1}), 5000u);
    EXPECT_EQ(FineForLeaving({100, 0, 3, true, 10, true, 2}), 9000u);
    // This amount exceeds the largest signed 32-bit number, 2147483647, but still fits an unsigned
    // one.
    EXPECT_EQ(FineForLeaving({3000, RULE_LAST_THREE_DOUBLES, 10}), 3'900'000'000u);
}

TEST(BigTwoRules, EachHandIsArrangedAndAnnouncedCorrectly) {
    // The cards are written in the order in which they must be shown: an ace leads both its
    // straights, and a triple stands before its pair. The special sounds belong to a straight from
    // 2 and a triple of 2s; a mere pair of 2s doesn't count. In the sound for 7H, 2 is the suit
    // and 04 the rank counted from 3.
    for (const auto& [shown, speech] : {std::pair("AC 2D 3H 4S 5C", "SoundStraight.mp3"),
                                        {"2D 3H 4S 5C 6C", "SoundRuv2Straight.mp3"},
                                        {"AC TD JH QS KC", "SoundStraight.mp3"},
                                        {"2C 2D 2H 5C 5D", "SoundRuv2FullHouse.mp3"},
                                        {"5C 5D 5H 2C 2D", "SoundFullHouse.mp3"},
                                        {"9C 9D 9H 9S 3C", "SoundFourOfAKind.mp3"},
                                        {"3H 5H 7H 9H AH", ""},
                                        {"7H", "Sound_2_04.mp3"}}) {
        const PokerHand hand = HandOf(shown);
        EXPECT_EQ(PermutationCard(hand.cards, hand.type), CardsOf(shown));
        EXPECT_EQ(CommonFunc::GetSpeech(hand), speech);
    }
}

TEST(BigTwoWire, APlayIsReadFromItsBytesAndAnImpossibleOneIsDropped) {
    const auto read = [](std::vector<std::uint8_t> hand) {
        // Puts the flag, the next player 7 and the acting player 9 before each hand, so the cases
        // differ only in the hand.
        hand.insert(hand.begin(), {1, 7, 0, 0, 0, 9, 0, 0, 0});
        return Table::CheckAndConvert<PlayActionInfo>({G2U_DISCARD, hand.data(), hand.size()});
    };
    // Type 1 with 2 cards, each as suit and rank: 1, 4 is 7D and 2, 4 is 7H.
    const auto action = read({1, 2, 0, 1, 4, 2, 4});
    ASSERT_TRUE(action);
    EXPECT_EQ(std::tuple(action->continueFlag, action->nextAccountId, action->accountId, action->hand),
              std::tuple(1u, 7u, 9u, HandOf("7D 7H")));
    EXPECT_FALSE(read({12, 0, 0})) << "the type of the hand is invalid";
    // Suit 4 and rank 13, one past the last real values, are the app's marks for no card and must
    // not come in from the wire.
    EXPECT_FALSE(read({0, 1, 0, 4, 0})) << "the suit of the card is invalid";
    EXPECT_FALSE(read({0, 1, 0, 0, 13})) << "the rank of the card is invalid";
    EXPECT_FALSE(read({3, 1, 0, 0, 0})) << "a straight can't have only one card";
}

}
}
