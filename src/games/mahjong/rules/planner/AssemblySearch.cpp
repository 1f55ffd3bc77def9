#include "games/mahjong/rules/planner/AssemblySearch.h"

namespace LumoMJ {
namespace {

using enum Assembly::Kind;

constexpr int kCode[] = {1, 20, 40, 80, 200, 201};        // by kind; the values of pairs, gaps and rows are never used
constexpr int kRunBonus[] = {0, 1, 2, 3, 2, 1, 0, 0, 2};  // by the rank of the lowest tile; the last two are never used
// Values of unfinished runs by the number of unseen tiles that complete them, and of pairs by the number of unseen copies
constexpr int kPartialValue[] = {0, 21, 22, 40, 41, 80, 81, 82, 83, 84, 85, 86, 87};
constexpr int kPairValue[] = {20, 21, 22};
constexpr int kDragonPair = 87;
constexpr int kWindPair = 27;
constexpr int kEye = 100;

template <class... Kinds>
constexpr unsigned Set(Kinds... kinds) {
    return (0u | ... | (1u << kinds));
}

// The kinds that a group can't have, by the kind of an earlier group and by how many ranks higher the new group begins. This avoids splits
// that another one covers: two singles side by side, for example, are a row.
// clang-format off
constexpr unsigned kRefused[6][4] = {
    // the same rank             one higher                       two higher                  three higher
    {Set(Single, Pair),           Set(Single, Row),                Set(Single),                Set()},     // after a single
    {Set(Single, Pair, Gap, Row), Set(Row),                        Set(),                      Set()},     // a pair
    {Set(Pair, Row),              Set(Single, Pair, Gap, Row, Run), Set(Pair),                 Set(Row)},  // a gap
    {Set(Pair, Gap),              Set(Pair, Row),                  Set(Single, Pair, Gap, Row), Set()},    // a row
    {},
    {},
};
// clang-format on

// A suit that is partly split. The lowest remaining tile always begins the next group; `candidates` are the kinds that this group can have.
struct RULE_STC1 {
    AssemblyList entries;
    std::array<std::uint8_t, 11> counts{};  // remaining tiles by rank; the last two are always 0, so that `rank + 2` is valid
    int rank = 0;
    std::array<Assembly::Kind, 5> candidates{};
    int next = 0;
    int end = 0;
};

// Finds the candidates for the next group. Returns false if no tile is left.
bool SetupPossibleAssembly(RULE_STC1& state, int suit) {
    while (state.rank < 9 && state.counts[state.rank] == 0) ++state.rank;
    if (state.rank == 9) return false;
    const auto held = std::span(state.counts).subspan(state.rank, 3);
    const auto offer = [&](Assembly::Kind kind) { state.candidates[state.end++] = kind; };
    state.next = state.end = 0;

    const bool triplet = held[0] >= 3;
    if (triplet) offer(Triplet);
    if (suit != Mj::Honours) {
        const bool run = held[1] && held[2];
        if (run) offer(Run);
        if (run && triplet) return true;
        if (held[1]) offer(Row);
        if (held[2] && (!run || held[1] >= 3)) offer(Gap);
    }
    if (!triplet || state.end < 2) offer(held[0] >= 2 ? Pair : Single);
    return true;
}

enum class Verdict { Take, Refuse, DeadEnd };

Verdict CheckStopPossibleAssembly(const AssemblyList& entries, int index, Assembly::Kind kind) {
    for (auto earlier = std::make_reverse_iterator(entries.end()); earlier.base() != entries.begin(); ++earlier) {
        const int distance = index - earlier->index;
        if (distance == 0 && earlier->kind < kind) return Verdict::DeadEnd;
        if (distance < 4 && kRefused[earlier->kind][distance] & Set(kind)) return Verdict::Refuse;
    }
    return Verdict::Take;
}

// Skips candidates that `kRefused` rules out. Returns false if this split can't be continued.
bool Prune(RULE_STC1& state, int suit) {
    if (suit == Mj::Honours) return true;
    for (; state.next < state.end; ++state.next) {
        const Verdict verdict = CheckStopPossibleAssembly(state.entries, suit * 9 + state.rank, state.candidates[state.next]);
        if (verdict != Verdict::Refuse) return verdict == Verdict::Take;
    }
    return false;
}

// Returns the number of unseen tiles that complete a row. A run beside it can add a tile: 2-3 waits for 1 and 4, but 2-3-4-5-6 also for 7.
// In 1-2-3-4-5, the unseen nines count as well, although they don't complete the row 4-5.
int TilesForRow(const AssemblyList& list, int index, const Counts& unseen) {
    const int k = index % 9 + 1;
    const auto hasRun = [&](int step) {
        return std::ranges::any_of(list, [&](const Assembly& other) { return other.kind == Run && other.index == index + step; });
    };
    int tiles = (k > 1 ? unseen[index - 1] : 0) + (k < 8 ? unseen[index + 2] : 0);
    if (!hasRun(-3) && !(k <= 4 && hasRun(2))) return tiles;
    tiles += unseen[index + (k <= 4 ? 5 : -4)];
    if (k == 1 && hasRun(5)) tiles += unseen[index + 8];
    if (k == 8 && hasRun(-6)) tiles += unseen[index - 7];
    return tiles;
}

int ValueOf(const Assembly& group, const AssemblyList& list, const Counts& unseen) {
    const int index = group.index;
    switch (group.kind) {
        case Run:
            return kCode[Run] + kRunBonus[index % 9];
        case Row:
            return kPartialValue[TilesForRow(list, index, unseen)];
        case Gap:
            return kPartialValue[unseen[index + 1]] + kRunBonus[index % 9] + 1;
        case Pair:
            return index >= Kind::White ? kDragonPair : index >= Kind::East ? kWindPair : kPairValue[std::min<int>(unseen[index], 2)];
        default:
            return kCode[group.kind];
    }
}

void FirstAdjust(AssemblyList list, const Counts& unseen, SuitSplit& best) {
    for (Assembly& group : list) group.value = ValueOf(group, list, unseen);
    if (list.TotalValue() > best.withoutEye.TotalValue()) best.withoutEye = list;
    if (list.Count(Pair) == 1) std::ranges::find(list, Pair, &Assembly::kind)->value = kEye;
    if (list.TotalValue() > best.withEye.TotalValue()) best.withEye = list;
}

}

std::span<const int> Assembly::Steps() const {
    static constexpr int kSteps[6][3] = {{0}, {0, 0}, {0, 2}, {0, 1}, {0, 1, 2}, {0, 0, 0}};
    return {kSteps[kind], kind == Single ? 1u : kind >= Run ? 3u : 2u};
}

int AssemblyList::Count(Assembly::Kind kind) const { return static_cast<int>(std::ranges::count(*this, kind, &Assembly::kind)); }

int AssemblyList::TotalValue() const {
    int total = 0;
    for (const Assembly& group : *this) total += group.value;
    return total;
}

SuitSplit SearchBestAssembly(const Counts& hand, int suit, const Counts& unseen) {
    SuitSplit best;
    std::array<RULE_STC1, 18> branches;  // splits that are still to be tried; at most one for each group taken so far
    std::size_t waiting = 0;
    std::copy_n(hand.begin() + suit * 9, suit == Mj::Honours ? 7 : 9, branches[0].counts.begin());
    if (SetupPossibleAssembly(branches[0], suit)) waiting = 1;

    while (waiting > 0) {
        for (RULE_STC1 state = branches[--waiting]; Prune(state, suit);) {
            RULE_STC1 other = state;
            const Assembly group{static_cast<std::uint8_t>(suit * 9 + state.rank), state.candidates[state.next]};
            for (const int step : group.Steps()) --state.counts[state.rank + step];
            state.entries.Add(group);
            if (!SetupPossibleAssembly(state, suit)) {
                FirstAdjust(state.entries, unseen, best);
                break;
            }
            if (++other.next < other.end) branches.at(waiting++) = other;
        }
    }
    best.eyeGain = best.withEye.TotalValue() - best.withoutEye.TotalValue();
    return best;
}

}
