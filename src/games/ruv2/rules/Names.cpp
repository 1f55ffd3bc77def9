/*
 * Turns cards, combinations and player levels into texts and into names of sound and picture
 * files. The tables are indexed directly by suit and rank, so their order must match the enums,
 * and the functions check ranges before they look anything up.
 */
#include "games/ruv2/rules/Names.h"

#include "core/text/Format.h"

namespace Ruv2 {
namespace {

using Velkor::Sprintf;

constexpr const char* kSuits[] = {"梅花", "方塊", "紅心", "黑桃"};
constexpr const char* kRanks[] = {"3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K", "A", "2"};
constexpr const char* kMarks[] = {"Mark_Club.png", "Mark_Diamond.png", "Mark_Heart.png", "Mark_Spade.png"};

// Level 11 gives index 0, the 3 of clubs; level 24 gives 13, the 3 of diamonds; level 62 gives 51,
// the 2 of spades. Only valid above kLastGrade.
Ruv2Card CardOfLevel(int level) { return {CardSuit((level - kLastGrade - 1) / RANK_NONE), CardRank((level - kLastGrade - 1) % RANK_NONE)}; }

}

std::string CommonFunc::GetRuv2CardInfo(Ruv2Card card) {
    if (card.rank < RANK_3 || card.rank > RANK_2) return "錯誤的 CardRank";
    return std::string(card.suit < CLUBS || card.suit > SPADES ? "錯誤的 CardSuit" : kSuits[card.suit]) + kRanks[card.rank];
}

std::string CommonFunc::GetSpeech(const PokerHand& hand) {
    const Cards& cards = hand.cards;
    // The size check also guarantees that cards[4] exists for the five-card types below.
    if (cards.empty() || cards.size() != CardCountOf(hand.type)) return {};
    // Recognises combinations built on 2s, which sort last. 3-4-5-6-2 gets the special straight
    // sound, but 3-4-5-A-2 doesn't. 3-3-2-2-2 counts as a full house of 2s, 5-5-5-2-2 doesn't.
    const auto endsWith = [&](int i, CardRank rank) { return cards[4].rank == RANK_2 && cards[i].rank == rank; };
    switch (hand.type) {
        case HAND_SINGLE:
            return Sprintf("Sound_%d_%02d.mp3", int{cards[0].suit}, int{cards[0].rank});
        case HAND_PAIR:
            return Sprintf("SoundPair_%02d.mp3", int{cards[0].rank});
        case HAND_THREE_OF_A_KIND:
            return Sprintf("SoundThreeOfAKind_%02d.mp3", int{cards[0].rank});
        case HAND_STRAIGHT:
            return endsWith(3, RANK_6) ? "SoundRuv2Straight.mp3" : "SoundStraight.mp3";
        case HAND_FULL_HOUSE:
            return endsWith(2, RANK_2) ? "SoundRuv2FullHouse.mp3" : "SoundFullHouse.mp3";
        case HAND_FOUR_OF_A_KIND:
            return endsWith(3, RANK_2) ? "SoundRuv2FourOfAKind.mp3" : "SoundFourOfAKind.mp3";
        case HAND_STRAIGHT_FLUSH:
            return "SoundStraightFlush.mp3";
        default:
            return {};
    }
}

std::string GetLevelName(int level) {
    if (level <= 0) return " - ";
    // Grades count down: level 1 is grade 10, and level 10 is grade 1.
    if (level <= kLastGrade) return Sprintf("第 %d 級", kLastGrade + 1 - level);
    return level > kLastLevel ? "" : Sprintf("%s %s", kSuits[CardOfLevel(level).suit], kRanks[CardOfLevel(level).rank]);
}

std::string GetMarkName(int level) {
    // Levels of zero or less pass this check and get the elementary picture.
    if (level > kLastLevel) return {};
    return std::string("CommonResource/Lobby/RecordManager/Mark/") +
           (level <= kLastGrade ? "Mark_Elementary.png" : kMarks[CardOfLevel(level).suit]);
}

}
