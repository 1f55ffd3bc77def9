/*
 * Checks how the practice dealer judges poker hands and how the game's records lie in bytes. A
 * hand is built from a text or from card numbers through CardOf; Judge names its kind, and
 * MarkWorthKeeping sets the hold flags in the hand itself. The layout checks stand apart from
 * this: they fill a record with bytes that count upwards, so a field that has moved shows a wrong
 * number.
 */
#include <gmock/gmock.h>

#include "games/table/wire/Decode.h"
#include "practice/games/fpk/rules/Hands.h"
#include "practice/games/table/Chance.h"

namespace {

using namespace practice::fpk;

/// "??" is a joker.
Hand HandOf(const std::string& words) {
    Hand hand;
    for (std::size_t i = 0; i < hand.size(); ++i) {
        // A card takes two characters and a space, so the third card starts at 6. A start behind
        // the end of the text makes substr throw.
        const practice::PokerCard card = practice::ReadPokerCard(words.substr(3 * i, 2));
        // Within a suit the numbers run from the two upwards: the two of suit 1 is 13 + 2 - 2 =
        // 13. Rank 0 gives 52, the first number after the suited cards.
        hand[i] = CardOf(card.rank ? card.suit * 13 + card.rank - 2 : 52);
    }
    return hand;
}

TEST(VideoPokerDealer, FindsTheKnownCountsInAllHandsWithoutJokers) {
    FPK_CARD_DATA deck[52];
    for (int card = 0; card < 52; ++card) deck[card] = CardOf(card);
    int counts[FPK_ODDS_MAX] = {};
    Hand hand;
    // Picks cards in rising order, so the same five never come up again in another order. The
    // captured pointer leads into `hand`, so Judge sees what the deeper calls have written.
    const auto choose = [&, cards = hand.data()](const auto& next, int place, int from) -> void {
        for (int card = from; card < 52; ++card) {
            cards[place] = deck[card];
            place == kHandSize - 1 ? void(++counts[Judge(hand).kind]) : next(next, place + 1, card + 1);
        }
    };
    choose(choose, 0, 0);
    // Pairs count for eight of the thirteen ranks: 8 * 84480 = 675840. Five of a kind and five
    // jokers stay at 0, since they need jokers.
    EXPECT_THAT(counts, testing::ElementsAre(testing::_, 675840, 123552, 54912, 10200, 5108, 3744, 624, 36, 0, 4, 0));
}

TEST(VideoPokerDealer, MakesTheBestOfJokersAndMarksWhatIsWorthKeeping) {
    struct Case {
        const char* cards;
        FPK_KIND_OF_ODDS kind;
        const char* holds;
    };
    // clang-format off
    const Case cases[] = {
        {"2C 5D 9H JS KD", FPK_ODDS_NONE,            "....x"},
        {"2H 5H 9H JH KD", FPK_ODDS_NONE,            "xxxx."},
        {"6C 6D 9H JS KD", FPK_ODDS_NONE,            "xx..."},
        {"?? 2D 4H 9S KD", FPK_ODDS_BIG_PAIR,        "x...x"},
        {"?? 2D 2H 9S KD", FPK_ODDS_THREE_OF_A_KIND, "xxx.."},
        {"?? AD 2H 4S 5D", FPK_ODDS_STRAIGHT,        "xxxxx"},
        {"?? KD AH 2S 3D", FPK_ODDS_BIG_PAIR,        "x.x.."},
        {"?? 2D 2H 9S 9D", FPK_ODDS_FULL_HOUSE,      "xxxxx"},
        {"?? ?? 2H 2S 9D", FPK_ODDS_FOUR_OF_A_KIND,  "xxxx."},
        {"?? ?? ?? 5S 9S", FPK_ODDS_STRAIGHT_FLUSH,  "xxxxx"},
        {"?? ?? ?? ?? 9S", FPK_ODDS_FIVE_OF_A_KIND,  "xxxxx"},
        {"?? ?? ?? ?? TS", FPK_ODDS_ROYAL_FLUSH,     "xxxxx"},
        {"?? ?? ?? ?? ??", FPK_ODDS_FIVE_JOKERS,     "xxxxx"},
    };
    // clang-format on
    for (const auto& [cards, kind, holds] : cases) {
        Hand hand = HandOf(cards);
        EXPECT_EQ(Judge(hand).kind, kind) << cards;
        MarkWorthKeeping(hand);
        std::string marked;
        for (const FPK_CARD_DATA& card : hand) marked += card.hold ? 'x' : '.';
        EXPECT_EQ(marked, holds) << cards;
    }
}

/// Reads a record from the bytes 0, 1, 2 and so on, so that each value shows its offset. One byte less must be too short.
template <class Record>
Record Counting(std::size_t size) {
    std::vector<std::uint8_t> bytes(size);
    // Offsets are unique up to a size of 256; a longer record would repeat them.
    for (std::size_t i = 0; i < size; ++i) bytes[i] = static_cast<std::uint8_t>(i);
    EXPECT_FALSE(Table::CheckAndConvert<Record>({0, bytes.data(), size - 1})) << size;
    return Table::CheckAndConvert<Record>({0, bytes.data(), size}).value();
}

TEST(VideoPokerWire, RecordsHaveTheServersByteLayout) {
    const auto info = Counting<FPK_GLOBAL_INFO>(77);
    // Numbers are little-endian, so the lowest byte of a field is the one at its offset.
    EXPECT_EQ(std::tuple(info.betStep & 255, info.jackPot & 255, info.doubleUpMax & 255, info.jackPotMinBet & 255),
              std::tuple(48u, 56u, 64u, 72u));
    EXPECT_EQ(Counting<FPK_GAME_CUSTOM_INFO>(17).level & 255, 9u);
    // Without a mask the whole value equals the offset, which shows that this field is one byte
    // wide.
    EXPECT_EQ(Counting<FPK_DEAL_ONE_ACK>(25).win.detail, 16);
    EXPECT_EQ(Counting<FPK_DEAL_TWO_ACK>(22).winAmount & 255, 17u);
    EXPECT_EQ(Counting<FPK_FEVER_GAME_ACK>(22).suitLights[0], 18);
    EXPECT_EQ(Counting<FPK_FEVER_DEAL_TWO_ACK>(32).bonusAmount & 255, 26u);
    EXPECT_EQ(Counting<FPK_DOUBLE_UP_HISTORY>(19).history[4].point, 17);
    EXPECT_EQ(Counting<FPK_DOUBLE_UP_RESULT>(8).pool & 255, 4u);
}

}
