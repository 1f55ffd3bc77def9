/*
 * Checks the client's card rules in CardGen against the practice platform's Round, and the wire
 * records against fixed bytes. The central helper, PlayByBothRules, lets bots play a Round while
 * four CardGen objects, one for each seat, follow it card by card; at the end, both sides must
 * give the same scores and ranking. The other tests put chosen cards into a CardGen with Lay,
 * DealTo or AssignCard and check single decisions. The wire test needs no cards: it builds
 * commands from records and reads their content.
 */
#include <gmock/gmock.h>

#include "games/fantan/rules/CardGen.h"
#include "games/fantan/wire/RoomRecords.h"
#include "net/Command.h"
#include "tests/games/fantan/Deals.h"
#include "tests/support/Runs.h"

namespace fantan {
namespace {

using testing::ElementsAre;

void Lay(CardGen& rules, const std::string& cards) {
    for (const Card card : CardsOf(cards)) rules.AddToSea(card);
}

// A CardGen takes one hand at a time. UpdateHandCard files it under its seat, so it must follow
// each AssignCard before the next hand is assigned.
void DealTo(CardGen& rules, const Hands& hands) {
    for (int seat = 0; seat < kSeats; ++seat) {
        rules.AssignCard(hands[seat], false);
        rules.UpdateHandCard(seat);
    }
}

/// Bots play a round by the practice platform's rules. At each seat, a `CardGen` follows the round by the client's rules, and both must
/// agree.
void PlayByBothRules(const Hands& hands, int doorSuit, std::uint8_t special, Round& round) {
    std::array<CardGen, kSeats> clients;
    std::array<tagFT_GAME_CAL_POINT, kSeats> points{};
    for (int seat = 0; seat < kSeats; ++seat) {
        clients[seat].Init(special);
        clients[seat].AssignCard(hands[seat], true);
        // Equal totals are ranked with the help of the distance from the first player. If seat 3
        // begins, it gets 0, seat 0 gets 1, seat 1 gets 2 and seat 2 gets 3.
        points[(round.Turn() + seat) % kSeats].tieBreak = seat;
    }
    ASSERT_THAT(round.Playable(), ElementsAre(MakeCard(doorSuit, kSeven)));
    for (int played = 0; !round.IsOver(); ++played) {
        const int seat = round.Turn();
        Cards playable = round.Playable();
        std::ranges::sort(playable);
        // The clients aren't told the door suit, so they can't know which seven must open the
        // round. The comparison starts with the second play.
        if (played > 0) ASSERT_EQ(clients[seat].SetPutCard(), playable);
        const Card card = Choose(round);
        ASSERT_EQ(round.Check(card), Refusal::None);
        ASSERT_TRUE(clients[seat].IsCorrect(card, IsCovered(card)));
        const std::uint8_t feats = round.Play(card);
        // The masked bit itself is added, so this counts rows only as long as FEAT_ROW has the
        // value 1.
        points[seat].devilCount += feats & FEAT_ROW;
        // This is set anew with each play of the seat, so what remains is whether its last card
        // has earned the feat.
        points[seat].isSpecialWin = feats & FEAT_SEVEN_CLEAR;
        ASSERT_TRUE(IsCovered(card) ? clients[seat].CoverCard(card, kOwnSeat) : clients[seat].EraseCard(card, kOwnSeat));
        // A covered card concerns only the hand it comes from. The rows don't change, and the
        // other clients aren't told.
        if (IsCovered(card)) continue;
        for (CardGen& client : clients) client.AddToSea(card);
        // One client can speak for the four, because they have all been given the same open cards.
        ASSERT_EQ(clients[0].IsCompleted(SuitOf(card)), (feats & FEAT_ROW) != 0);
    }

    // The client in seat 0 now becomes the judge of the whole round. It gets the cards of each
    // seat as the round has recorded them, and splits them into covered and played ones.
    CardGen& judge = clients[0];
    Cards all;
    for (int seat = 0; seat < kSeats; ++seat) {
        judge.AssignCard(round.CardsOf(seat), false);
        judge.UpdateHandCard(seat);
        std::ranges::copy(judge.GetCoverCard(seat), std::back_inserter(all));
        std::ranges::copy(judge.GetSea(seat), std::back_inserter(all));
    }
    int ranks = 0;
    for (const Card card : all) ranks += RankOf(card) + 1;
    // The ranks of a suit add up to 91, and four suits make 364. With 52 cards, this shows a card
    // that is missing or counted twice, unless another one of the same rank makes up for it.
    ASSERT_EQ(std::pair(all.size(), ranks), std::pair(std::size_t{52}, 364));

    // Reads the tie breaks, rows and special wins that were collected above, and fills in the rest
    // of each record.
    judge.CalculatePoint(points);
    for (int seat = 0; seat < kSeats; ++seat) {
        ASSERT_EQ(Velkor::PrintFields(points[seat]), Velkor::PrintFields(round.PointsOf(seat)));
        // Ranking lists the seats by place, and place is the reverse of it, so looking up a seat's
        // place must give the seat again.
        ASSERT_EQ(round.Ranking()[points[seat].place], seat);
    }
}

TEST(FantanRules, ClientAndDealerAgree) {
    constexpr std::uint8_t kRules[] = {RULE_ROW_BONUS | RULE_CLEAR_BONUS, RULE_CLOSED_ROWS, 0, RULE_CLOSED_ROWS | RULE_ROW_BONUS};
    for (int seed = 0; seed < test::Runs(400, 10000); ++seed) {
        const Hands hands = HandsOf("", seed);
        // The rule changes with each seed and the door suit with every fourth, so 16 seeds in a
        // row try all pairs. Seed 6, for example, has the third rule and suit 1.
        const int doorSuit = seed / 4 % kSuits;
        Round round(hands, doorSuit, kRules[seed % 4]);
        ASSERT_NO_FATAL_FAILURE(PlayByBothRules(hands, doorSuit, kRules[seed % 4], round)) << "seed " << seed;

        CardGen dealer;
        DealTo(dealer, hands);
        // The platform judges a whole deal, the client one hand at a time. A deal is fair only if
        // all four hands are legal.
        ASSERT_EQ(Round::IsFairDeal(hands), dealer.IsLegal(0) && dealer.IsLegal(1) && dealer.IsLegal(2) && dealer.IsLegal(3));
    }
}

TEST(FantanRules, RareFeatsScoreAndEqualTotalsAreRanked) {
    constexpr std::uint8_t kRules = RULE_ROW_BONUS | RULE_CLEAR_BONUS;
    Round round(HandsOf(kEveryFeat), 2, kRules);
    PlayByBothRules(HandsOf(kEveryFeat), 2, kRules, round);
    const auto of = [&](int seat) { return std::pair(round.PointsOf(seat).Total(), int{round.PointsOf(seat).flags}); };
    EXPECT_EQ(of(0), std::pair(std::int64_t{15}, int{RESULT_ALL_COVERED}));
    EXPECT_EQ(of(1), std::pair(std::int64_t{20}, RESULT_SEVEN_CLEAR | RESULT_CLEAR));
    EXPECT_EQ(of(2), std::pair(std::int64_t{15}, RESULT_DEVILS | RESULT_CLEAR));
    // Seat 1 wins with 20 points, and the others have 15 each. Seat 3 holds 7H and begins, so it
    // comes before seat 2, which is last in turn. Seat 0 plays right after seat 3 and is still
    // ranked last, so the order of turns isn't the first thing that decides a tie.
    EXPECT_THAT(round.Ranking(), ElementsAre(1, 3, 2, 0));
}

TEST(FantanRules, AutomaticPlayChoosesCardsToPlayAndToCover) {
    CardGen rules;
    rules.AssignCard(CardsOf("KC 5H 9H 7S 2D 6D QH"), true);
    Lay(rules, "7H 8H 6H");
    const Cards playable = rules.SetPutCard();
    EXPECT_EQ(playable, CardsOf("5H 9H 7S"));
    EXPECT_EQ(rules.GetBestCard(playable, CardGen::PLAY_BY_PRIORITY), CardOf("7S"));
    EXPECT_EQ(rules.GetBestCard(CardsOf("5H 9H"), CardGen::PLAY_BY_PRIORITY), CardOf("9H"));
    // Hearts are the longest suit in the hand, with 5H, 9H and QH, so this mode passes over the 7S
    // that the other mode prefers.
    EXPECT_EQ(rules.GetBestCard(CardsOf("7S 5H 9H"), CardGen::PLAY_LONGEST_SUIT), CardOf("5H"));
    EXPECT_FALSE(rules.IsCorrect(CardOf("7S"), true)) << "a seven that opens its row can't be covered";
    EXPECT_EQ(std::pair(rules.HaveSeven(3), rules.HaveSeven(2)), std::pair(true, false));

    EXPECT_EQ(rules.SetCoverCard(CardGen::COVER_BY_PRIORITY), CardOf("2D"));
    rules.CoverCard(CardOf("2D"), kOwnSeat);
    rules.CoverCard(CardOf("5H"), kOwnSeat);
    EXPECT_EQ(rules.SetCoverCard(CardGen::COVER_BY_PRIORITY), CardOf("KC"));
    // KC, 9H, 7S, 6D and QH are left, and 6D has the lowest rank. Both modes are asked about the
    // same hand, so the different answers come from the mode alone.
    EXPECT_EQ(rules.SetCoverCard(CardGen::COVER_LOWEST), CardOf("6D"));
    EXPECT_EQ(rules.Size(), 5);
}

TEST(FantanRules, DevilCardsAreDealtPlayedAndCovered) {
    CardGen rules(CardGen::SHUFFLE_OWN_SWAPS);
    rules.Init(RULE_DEVIL_CARDS);
    Deck deck, ordered;
    CardGen().shuffle(ordered);
    rules.shuffle(deck);
    EXPECT_TRUE(deck != ordered && std::ranges::is_permutation(deck, ordered));
    rules.Deals(ordered);
    // In the ordered deck, 2D has the index 14, so each seat gets 14 cards in one block. Seat 3
    // then gets the last block, which ends with the four devil cards.
    EXPECT_EQ(rules.GetDealtHand(1).front(), CardOf("2D"));
    EXPECT_FALSE(rules.IsLegal(3)) << "a deal in which this seat gets all four devil cards must be refused";

    // The open places are now 5C, 8C, 6D, TD, 6H, 8H and the missing 7S. From these, each mode
    // must choose the value that the blank devil card takes.
    Lay(rules, "7C 6C 7D 8D 9D 7H");
    for (const auto& [mode, value] :
         {std::pair(CardGen::DEVIL_BY_PRIORITY, "7S"), {CardGen::DEVIL_LOWEST, "5C"}, {CardGen::DEVIL_HIGHEST, "TD"}}) {
        Card devil = kBlankDevil;
        EXPECT_TRUE(rules.SetDevilCard(devil, mode));
        EXPECT_EQ(devil, kDevil | CardOf(value));
    }

    const Card played = kDevil | CardOf("TD");
    rules.AssignCard(Cards{kBlankDevil, CardOf("AC"), kBlankDevil}, true);
    EXPECT_TRUE(rules.IsCorrect(played, false));
    // JD doesn't fit because TD isn't on the table yet. A devil card can't be covered here because
    // it could be played.
    EXPECT_FALSE(rules.IsCorrect(kDevil | CardOf("JD"), false) || rules.IsCorrect(kCoveredDevil, true));
    // The hand holds blank devil cards, but the one that is played carries a value. EraseCard must
    // find the blank one for it. CoverCard doesn't repeat the check that IsCorrect has just
    // failed.
    EXPECT_TRUE(rules.EraseCard(played, kOwnSeat) && rules.CoverCard(kCoveredDevil, kOwnSeat));
    rules.UpdateHandCard(kOwnSeat);
    EXPECT_THAT(rules.GetCoverCard(kOwnSeat), ElementsAre(kCoveredDevil));
    EXPECT_EQ(rules.SetCoverCard(CardGen::COVER_LOWEST), CardOf("AC"));
}

TEST(FantanRules, BalancingHelpsAHandWithoutASeven) {
    const Hands hands = HandsOf("QC 2H AC 3C JC KC AD 2D 3D JD QD 4H TH  7C 7H 4C 5C 9C TC 4D 5D 9D TD 6C 6D 8C");
    const auto holds = [](std::span<const Card> hand, const char* card) { return std::ranges::count(hand, CardOf(card)) == 1; };
    CardGen rules;

    DealTo(rules, hands);
    rules.ChgAllCover({}, 0);
    EXPECT_TRUE(holds(rules.GetDealtHand(0), "QC"));
    // The second argument is the chance in percent: 0 leaves the hands alone, and 100 makes the
    // swap certain. Seat 0 has no seven, so it gets one of seat 1's two and gives QC for it.
    rules.ChgAllCover({}, 100);
    EXPECT_TRUE(holds(rules.GetDealtHand(0), "7H") && holds(rules.GetDealtHand(1), "QC"));

    // The swap has changed the hands, so they are dealt again.
    DealTo(rules, hands);
    rules.ChangeCard(0, 1, 0);
    // An ace and a king are each six ranks away from the seven, and these three are the only ones
    // in the hand. Seat 1 gives its first three cards that aren't sevens.
    for (const char* farthest : {"AC", "KC", "AD"}) EXPECT_TRUE(holds(rules.GetDealtHand(1), farthest));
    for (const char* first : {"4C", "5C", "9C"}) EXPECT_TRUE(holds(rules.GetDealtHand(0), first));

    std::array<Card, kDeckSize> deal;
    for (int i = 0; i < kDeckSize; ++i) deal[i] = hands[i / kHandSize][i % kHandSize];
    rules.CheckForBigWin(deal);
    // This works on the flat deck in place. 7H is the second card of seat 1, at index 13 + 1 = 14,
    // and changes places with the first card of seat 0.
    EXPECT_EQ(std::pair(deal[0], deal[kHandSize + 1]), std::pair(CardOf("7H"), CardOf("QC")));
}

// The client and the practice platform share the records, so only the bytes can show that both are wrong.
TEST(FantanWire, RecordsHaveTheServersByteLayout) {
    struct Case {
        Pv2::Command command;
        std::size_t size;
        // Pairs of an offset and the byte expected there. The test values fit in one byte, so the
        // lowest byte of a number must stand at the field's own offset.
        std::vector<std::pair<std::size_t, int>> bytes;
    };
    tagFT_SERVER_GAME_RESULT result{.winnerId = 9};
    result.players[1] = {1, 2, 3, 4, {5}};
    result.points[2] = {6, 7, 8, 0x10};
    const Table::TableData table{.number = 1, .seconds = 15, .rounds = 2, .base = 3, .ids = {4}, .name = "N", .special = 5};
    const Table::TableCreate creation{.number = 1, .id = 2, .name = "N", .base = 3, .seconds = 4, .rounds = 5, .special = 6};
    const Case cases[] = {
        {{0, tagFT_SERVER_INFO_SINGLE_TABLE(table)}, 124, {{0, 1}, {2, 60}, {3, 2}, {4, 3}, {8, 4}, {24, 'N'}, {41, 5}}},
        {{0, tagFT_TABLE_SET_DEFAULT{kSeating, {1, 0, 2, 3, 4}}}, 36, {{20, 1}, {29, 2}, {31, 3}, {32, 4}}},
        {{0, tagFT_CLIENT_TABLE_CREATE{kSeating, creation}}, 44, {{4, 2}, {8, 'N'}, {36, 3}, {40, 4}, {41, 5}, {42, 6}}},
        {{0, tagFT_SINGLE_TABLE_PLAYER_INFO{.accountIds = {1, 2}}}, 480, {{464, 1}, {468, 2}}},
        {{0, tagFT_SERVER_PLAY_BASE{1, {2}, 3}}, 20, {{0, 1}, {1, 2}, {16, 3}}},
        {{0, tagFT_SERVER_THROW_CARDS{1, 2, 3, 4}}, 12, {{0, 1}, {4, 2}, {8, 3}, {10, 4}}},
        {{0, result}, 228, {{40, 1}, {48, 2}, {52, 3}, {60, 4}, {64, 5}, {192, 6}, {196, 7}, {200, 8}, {204, 0x10}, {224, 9}}},
        {{0, tagFT_MERIT_DETAIL_DEPOSIT{}}, 232, {}},
    };
    for (const Case& each : cases) {
        // A content of the wrong length stops the test here, before the loop below could read past
        // its end.
        ASSERT_EQ(each.command.ContentLength(), each.size);
        for (const auto& [offset, value] : each.bytes)
            EXPECT_EQ(each.command.Content()[offset], value) << "record of " << each.size << " bytes, at offset " << offset;
    }
}

}
}
