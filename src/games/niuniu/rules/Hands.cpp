/*
 * Names, sorts and compares hands, and sums up a round from the banker's side. `Classify` relies
 * on `operator>`, which ranks hands through `kindStrength`.
 */
#include "games/niuniu/rules/Hands.h"

#include <algorithm>
#include <span>
#include <tuple>

#include "core/text/Format.h"

namespace NiuNiu {
namespace {

constexpr const char* kKindNames[KIND_COUNT] = {"妞妞", "妞一", "妞二", "妞三",     "妞四",   "妞五",   "妞六",    "妞七",
                                                "妞八", "妞九", "無妞", "帶王妞妞", "五花妞", "五小妞", "雙王妞妞"};
constexpr const char* kGroupNames[ODDS_COUNT] = {"妞六以下", "妞七、妞八", "妞  九", "妞  妞", "帶王妞妞", "五花妞", "五小妞", "雙王妞妞"};
// Indexed by `CardKind`, whose numbers don't follow the strength: 妞妞 is kind 0 but has strength
// 10, and 無妞 is kind 10 with strength 0.
constexpr std::uint32_t kindStrength[KIND_COUNT] = {10, 1, 2, 3, 4, 5, 6, 7, 8, 9, 0, 11, 12, 13, 14};

std::string NameOf(std::uint32_t value, std::span<const char* const> names) {
    return value < names.size() ? names[value] : Velkor::Sprintf("%u (unknown value)", value);
}

}

std::string Translate(CardKind kind) { return NameOf(kind, kKindNames); }
std::string Translate(OddsCardKind group) { return NameOf(group, kGroupNames); }

int tagHAND_CARD::SortCard() {
    if (kind >= KIND_COUNT || kind == KIND_NO_BULL || kind == KIND_FIVE_SMALL) return 0;
    for (int i = 0; i < kHandSize; ++i) {
        for (int j = i + 1; j < kHandSize; ++j) {
            for (int k = j + 1; k < kHandSize; ++k) {
                if ((cards[i].point + cards[j].point + cards[k].point) % 10 != 0) continue;
                // Moves the three cards to the front. As i < j < k, no swap displaces a card that
                // a later one needs: for 1, 3, 4, the cards a b c d e become b d e a c.
                Swap(0, i);
                Swap(1, j);
                Swap(2, k);
                return 1;
            }
        }
    }
    // Without three such cards, the order stays as it was, and the hand still counts as a bull.
    return 1;
}

void tagHAND_CARD::Swap(int i, int j) { std::swap(cards[i], cards[j]); }

bool tagHAND_CARD::operator>(const tagHAND_CARD& other) const {
    // Tuples compare from the left, so the highest card's rank, then its suit, matter only between
    // equal kinds.
    const auto power = [](const tagHAND_CARD& hand) { return std::tuple(kindStrength[hand.kind], hand.maxCard.rank, hand.maxCard.suit); };
    return power(*this) > power(other);
}

WinLoseType Classify(const GameResult& result) {
    const WinLostInfo* banker = result.Banker();
    if (!banker) return WIN_LOSE_MIXED;
    const bool hasWon = banker->money > 0;
    // An exception is a player who beats a winning banker's hand, or fails to beat a losing one's.
    // The banker is left out, because no hand beats itself and a losing banker would count as an
    // exception.
    const auto isException = [&](const WinLostInfo& other) { return &other != banker && (other.hand > banker->hand) == hasWon; };
    if (std::ranges::any_of(result.seats, isException)) return WIN_LOSE_MIXED;
    return hasWon ? BANKER_WINS_ALL : BANKER_LOSES_ALL;
}

}
