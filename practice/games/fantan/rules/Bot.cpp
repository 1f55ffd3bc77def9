#include "practice/games/fantan/rules/Bot.h"

#include <algorithm>

namespace practice::fantan {
namespace {

int Cost(Card card) { return RankOf(card) + 1; }

/// True if `outer` can only be played after `inner`.
bool WaitsFor(Card outer, Card inner) {
    if (SuitOf(outer) != SuitOf(inner) || outer == inner) return false;
    if (RankOf(inner) == kSeven) return true;
    return RankOf(inner) < kSeven ? outer < inner : outer > inner;
}

/// Adds up the points of the cards that can only be played after this one: first those in the bot's hand, then all others.
std::pair<int, int> Behind(Card card, const std::vector<Card>& held) {
    int own = 0, others = 0;
    for (int rank = kAce; rank <= kKing; ++rank) {
        const Card outer = MakeCard(SuitOf(card), rank);
        if (WaitsFor(outer, card)) (std::ranges::count(held, outer) > 0 ? own : others) += Cost(outer);
    }
    return {own, others};
}

}

Card Choose(const Round& round) {
    const std::vector<Card>& held = round.Held(round.Turn());
    if (const std::vector<Card> playable = round.Playable(); !playable.empty()) {
        // Prefers cards that the bot's own cards wait for, and avoids those that the opponents' cards wait for. The points of the
        // opponents' cards are spread over three players, so those of the bot's own cards count three times.
        return std::ranges::max(playable, {}, [&](Card card) {
            const auto [own, others] = Behind(card, held);
            return (kSeats - 1) * own - others;
        });
    }
    const auto isDead = [&](Card card) {
        return round.GetBoard().IsFinished(SuitOf(card)) ||
               std::ranges::any_of(round.Covered(round.Turn()), [card](Card covered) { return WaitsFor(card, covered); });
    };
    return kCovered | std::ranges::min(held, {}, [&](Card card) {
               return isDead(card) ? std::pair(0, Cost(card)) : std::pair(1, Cost(card) + Behind(card, held).first);
           });
}

}
