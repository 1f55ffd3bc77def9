#include "practice/games/ruv2/rules/Bot.h"

#include <algorithm>
#include <bit>

#include "games/ruv2/wire/PlayRecords.h"

namespace practice::bigtwo {
namespace {

using namespace Ruv2;

constexpr std::size_t kDanger = 4;  // an opponent who has this many cards left, or fewer, is about to win

/// Calculates how many turns it takes to play some of the held cards, if nobody else plays.
class Plan {
public:
    Plan(const Judge& judge, const Cards& held) : hands(judge.AllHands(held)), m_held(held), m_turns(1u << held.size(), -1) {
        for (const PokerHand& hand : hands) m_choices.push_back(ChoiceOf(hand.cards));
        m_turns[0] = 0;
    }
    int TurnsWithout(const Cards& cards) { return Turns((m_turns.size() - 1) & ~ChoiceOf(cards)); }

    const std::vector<PokerHand> hands;

private:
    unsigned ChoiceOf(const Cards& cards) const {
        unsigned choice = 0;
        for (const Ruv2Card card : cards) choice |= 1u << (std::ranges::find(m_held, card) - m_held.begin());
        return choice;
    }

    int Turns(unsigned left) {
        if (m_turns[left] >= 0) return m_turns[left];
        const unsigned first = 1u << std::countr_zero(left);  // one of the combinations must contain this card
        int fewest = kHandSize;
        for (const unsigned choice : m_choices) {
            if ((choice & first) && (choice & left) == choice) fewest = std::min(fewest, 1 + Turns(left & ~choice));
        }
        return m_turns[left] = fewest;
    }

    const Cards& m_held;
    std::vector<unsigned> m_choices;  // the cards of each entry in `hands`, with a bit for each held card
    std::vector<int> m_turns;         // results by the cards that are left, as bits; -1 means not calculated yet
};

}

PokerHand Choose(const Judge& judge, const Situation& situation) {
    Plan plan(judge, situation.held);
    const bool leads = situation.table.type == HAND_NONE, isPressed = situation.fewestOfOthers <= kDanger;
    const int turns = plan.TurnsWithout({});

    const PokerHand* best = nullptr;
    std::tuple<int, bool, int, int> lowestCost;
    for (const PokerHand& hand : plan.hands) {
        if (judge.Refusal(hand, situation.table, situation.opens)) continue;
        const int turnsAfter = plan.TurnsWithout(hand.cards);
        if (turnsAfter == 0) return hand;
        const bool isBomb = hand.type >= HAND_FOUR_OF_A_KIND;
        const bool isDear = turnsAfter > turns || (isBomb && turnsAfter > 2);
        if (!leads && !isPressed && isDear) continue;

        // If an opponent has only one card left, single cards are the last choice, and the highest one is the best of them.
        const bool guards = situation.fewestOfOthers == 1 && hand.type == HAND_SINGLE;
        int weight = 0;
        for (const Ruv2Card card : hand.cards) weight += card.rank;
        const std::tuple cost(guards ? kHandSize : turnsAfter, isBomb, guards ? -judge.Height(hand) : int{hand.cards[0].rank}, weight);
        if (best && cost >= lowestCost) continue;
        best = &hand;
        lowestCost = cost;
    }
    return best ? *best : PokerHand{HAND_PASS};
}

Cards PoorCards(const Judge& judge, const Cards& held) {
    Plan plan(judge, held);
    Cards poor;
    for (const Ruv2Card card : held) {
        if (poor.size() == kMostExchanged || card.rank >= RANK_K || card == judge.LowestCard()) continue;
        const int turns = plan.TurnsWithout(poor);
        poor.push_back(card);
        if (plan.TurnsWithout(poor) >= turns) poor.pop_back();  // the card is part of a combination
    }
    return poor;
}

}
