/*
 * Finds arrangements for a hand and groups them by the types of their three piles. Candidates from
 * four searches are rated, and those far below the highest rating are dropped. The rest are sorted
 * by weight before they are grouped, so the groups come out in that order; only then is each group
 * sorted on its own. If no candidate is left, a simpler method builds a single arrangement pile by
 * pile.
 */
#include "games/zavir13/rules/Suggestions.h"

#include <algorithm>

#include "core/trace/Trace.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

namespace {

// clang-format off
constexpr int PK13_PILE_WEIGHT[kPileTypes][kPiles] = {
    {1, 2, 4}, {2, 4, 8}, {4, 8, 16}, {8, 16, 32}, {0, 32, 64}, {0, 64, 128}, {0, 128, 256}, {0, 256, 512}, {0, 512, 1024},
};
// clang-format on

bool HaveSameTypes(const DEALLPUTCARD& a, const DEALLPUTCARD& b) {
    return std::ranges::equal(a.piles, b.piles, {}, &Pile::type, &Pile::type);
}

/// Sorts the candidates by weight, the highest first. Of several with the same weight, only one keeps it, and the others count as 0.
void OrderByWeight(Arrangements& candidates) {
    // The weight depends only on the three types, so candidates of one group tie. One of them
    // keeps the weight and sets the group's place, and the others move to the end but stay in the
    // list: 10, 20, 20 becomes 20, 10, 0.
    std::vector<int> weights;
    for (const DEALLPUTCARD& candidate : candidates) {
        weights.push_back(Suggestions::GetPower(candidate));
        Trace::WriteVerbose("每一個牌型的權值 %d, %d", weights.size() - 1, weights.back());
    }
    for (std::size_t i = 0; i + 1 < candidates.size(); ++i) {
        std::size_t best = i;
        for (std::size_t j = i + 1; j < candidates.size(); ++j) {
            if (weights[j] != 0 && weights[best] == weights[j]) {
                Trace::WriteVerbose("遇到重複的權值 power[%d] = %d", j, weights[j]);
                weights[j] = 0;
            } else if (weights[best] < weights[j]) {
                Trace::WriteVerbose("交換權值 i = %d,  j = %d, maxValue = %d ", i, j, weights[j]);
                best = j;
            }
        }
        // Both lists are swapped together, so that an index means the same candidate in each.
        std::swap(weights[i], weights[best]);
        std::swap(candidates[i], candidates[best]);
        Trace::WriteVerbose("索引值排序 m_allPutCardType[%d] = %d: ", i, best);
        Trace::WriteVerbose("權值 power[%d] = %d: ", i, weights[i]);
    }
}

void TraceNumbers(const char* line, const Pile& pile) {
    Trace::WriteInfo(line, NumberOf(pile.cards[0]), NumberOf(pile.cards[1]), NumberOf(pile.cards[2]));
}

}

Suggestions::Suggestions(const Hand& hand) {
    for (const DEALLPUTCARD& candidate : AutoSortCardAtFirstTime(CardGen(hand))) Group(candidate);
    for (Arrangements& group : m_arrangementGroups) CardGen::SortCardsByTypePower(group);
    Trace::WriteInfo("DISPLAY_SIZE : %d", m_arrangementGroups.size());
}

// Adds a table value for each pile, by type and position. Types 1, 3 and 4 give 2 + 16 + 64 = 82.
// Special types and `PACK_NONE` add nothing.
int Suggestions::GetPower(const DEALLPUTCARD& arrangement) {
    int weight = 0;
    for (int index = 0; index < kPiles; ++index) {
        if (const eCARD_PACK type = arrangement.piles[index].type; type < kPileTypes) weight += PK13_PILE_WEIGHT[type][index];
    }
    return weight;
}

// With a highest rating of 30, a rating of 10 passes and 9 doesn't.
bool Suggestions::CheckUnlaunderPower(const DEALLPUTCARD& arrangement) const {
    return m_unlaunderMax != 0 && 3 * CardGen::GetUnLaunderPower(arrangement) >= m_unlaunderMax;
}

Arrangements Suggestions::AutoSortCardAtFirstTime(const CardGen& hand) {
    // The hand has fewer cards if one was dealt twice. It can't be arranged then.
    if (hand.Size() != kHandSize) {
        Trace::WriteInfo("理牌錯誤");
        return {};
    }
    Arrangements candidates;
    for (const Arrangements& some : {hand.AutoOrderByFirst(), hand.AutoOrderBySecond(), hand.AutoOrderByLast(), hand.AutoOrderByPairs()})
        candidates.insert(candidates.end(), some.begin(), some.end());
    // The highest rating must be final before the next line tests the candidates against it.
    for (const DEALLPUTCARD& candidate : candidates) m_unlaunderMax = std::max(m_unlaunderMax, CardGen::GetUnLaunderPower(candidate));
    std::erase_if(candidates, [this](const DEALLPUTCARD& candidate) { return !CheckUnlaunderPower(candidate); });
    // The candidate with the highest rating passes its own test, so the list is only empty if
    // nothing was found or no rating is above 0.
    if (candidates.empty()) return {ArrangeByPile(hand)};

    Trace::WriteInfo("理出 %d 組牌, 第 %d 組", candidates.size(), 0);
    // Taken before the sort, so this is the first one found and not necessarily the one with the
    // highest weight.
    m_firstCandidate = candidates.front();
    TraceNumbers("理牌第1墩 : %d %d %d ", m_firstCandidate.piles[0]);
    TraceNumbers("理牌第2墩 : %d %d %d ", m_firstCandidate.piles[1]);
    TraceNumbers("理牌第3墩 : %d %d %d ", m_firstCandidate.piles[2]);
    OrderByWeight(candidates);
    return candidates;
}

DEALLPUTCARD Suggestions::ArrangeByPile(CardGen hand) {
    Trace::WriteInfo("使用舊方式理牌");
    // The last pile chooses from all thirteen cards, and each pile before it from what is left.
    for (const int index : {THROW_THIRD, THROW_SECOND, THROW_FIRST}) {
        m_firstCandidate.piles[index] = hand.GetCardByPile(index);
        hand.EraseCard(m_firstCandidate.piles[index], index, false);
    }
    TraceNumbers("理牌第一墩 : %d %d %d ", m_firstCandidate.piles[0]);
    m_unlaunderMax = std::max(m_unlaunderMax, CardGen::GetUnLaunderPower(m_firstCandidate));
    return m_firstCandidate;
}

void Suggestions::Group(const DEALLPUTCARD& candidate) {
    for (const Arrangements& group : m_arrangementGroups) {
        if (std::ranges::count(group, PlacesOf(candidate), PlacesOf) > 0) return Trace::WriteInfo("找到一模一樣牌組");
    }
    // A group gets its first member as soon as it is created, so `front()` exists and stands for
    // the types of the whole group.
    const auto group =
        std::ranges::find_if(m_arrangementGroups, [&](const Arrangements& g) { return HaveSameTypes(g.front(), candidate); });
    (group == m_arrangementGroups.end() ? m_arrangementGroups.emplace_back() : *group).push_back(candidate);
}

}
