/*
 * Rates a hand by trying every possible pair. For each one, CalculateResult builds a Win, runs all
 * checks on it in a fixed order and adds up the fan, then keeps the hits of the best attempt. The
 * other methods only read these hits, so CalculateResult must run before them, and `settings` must
 * be filled in before that.
 */
#include "games/mahjong/rules/fan/MjFanType.h"

#include "core/trace/Trace.h"
#include "games/mahjong/rules/fan/FanChecks.h"

namespace LumoMJ {
namespace {

namespace Trace = Velkor::Trace;
using namespace FanChecks;

// The order matters: some checks read or clear what earlier ones have set.
// clang-format off
constexpr void (*kInOrder[])(Win&) = {
    ThirteenOrphans,      WindHits,             AllRuns,              Concealed,            Dragons,              ConcealedTriplets,
    AllTriplets,          AllClaimed,           Suits,                Kongs,                FourWinds,            EqualRuns,
    TerminalRuns,         FourInOne,            OutsideHand,          SevenPairs,           TripleTriplet,        HonoursOrGreen,
    OnlyTerminals,        NineGates,            NoHonours,            RepeatedRuns,         ShiftedRuns,          SevenShiftedPairs,
    PureTerminalRuns,     AllTerminals,         ShiftedTriplets,      AllEven,              TerminalsAndHonours,  ThreeRanks,
    MixedTerminalRuns,    AllFives,             FourRanks,            Knitted,              Reversible,           DoubleTriplet,
    DragonTriplets,       ShortStraight,        LastCopy,             MixedShiftedRuns,     EdgeOrClosedWait,     PairWait,
    MixedStraight,        ThreeWinds,           OutsideTriplet,       AllSimples,           MixedDoubleRun,       MixedShiftedTriplets,
    PureStraight,         OwnWindTriplets,      KnittedStraight,      Flowers,              ChickenHand,          Ready,
};
// clang-format on

constexpr std::pair<Fan::Id, const char*> kBloodyWords[] = {
    {Fan::AllTriplets, "对对胡,"}, {Fan::OneSuit, "清一色,"}, {Fan::OutsideHand, "帶么九,"}, {Fan::SevenPairs, "帶么九,"}};

}

void MjFanType::CalculateResult(const Players& players, int seat) {
    for (const char* step : {"CalculateResult", "CheckChon", "CalculateTaiAmount", "CalculateTaiAmount1"}) Trace::WriteInfo(step);
    const HandCounts counts(players[seat]);
    const Indexes eyes = PossiblePairs(counts.concealed);
    FanHits best{};
    int bestSum = -1;
    // A hand without a possible pair still gets one pass, with -1 as its pair, because special
    // hands such as thirteen orphans can't be split into sets.
    for (const int eye : eyes.empty() ? Indexes{-1} : eyes) {
        Win win(players, seat, settings, counts, eyes, eye);
        for (const auto check : kInOrder) check(win);
        // Sum reads `m_hits`, so the hits of each attempt have to be stored there first.
        m_hits = win.hits;
        // In a tie, the lowest pair stays. As `bestSum` starts at -1, even a hand worth nothing
        // replaces the empty hits.
        if (const int sum = Sum(); sum > bestSum) {
            bestSum = sum;
            best = m_hits;
        }
    }
    m_hits = best;
}

// Returns the value of a pattern whether or not the hand has it, so callers must look at the hits
// first, as Sum does. An unknown id is worth 0.
int MjFanType::GetResultTai(int id) const {
    if (id < 0 || id >= Fan::Count) return 0;
    // If the hand has both winds, RoundWind counts 2 and SeatWind 0, which makes 2 in total. If it
    // has only one of them, that one counts 1.
    const bool sameWind = m_hits[Fan::RoundWind] == m_hits[Fan::SeatWind];
    if (id == Fan::RoundWind) return sameWind ? 2 : 1;
    if (id == Fan::SeatWind) return sameWind ? 0 : 1;
    if (id == Fan::Flowers) return m_hits[id];
    const FanType& row = MjFanTypeTable[id];
    Trace::WriteInfo("番型编号:%d, Name:%s,count:%d", id, row.name, row.fan);
    return row.fan;
}

int MjFanType::GetTotalResultTai(int mode, std::string& text) const {
    if (mode != Bloody) return mode == Official ? Sum() : 0;
    text += "国标:";
    for (const auto& [id, word] : kBloodyWords) text += m_hits[id] ? word : "";
    text += Velkor::Sprintf("  血流:=== %d番", BloodyFan());
    return BloodyFan();
}

int MjFanType::Sum() const {
    int sum = 0;
    for (int id = 0; id < Fan::Count; ++id) {
        if (m_hits[id]) sum += GetResultTai(id);
    }
    return sum;
}

// The values don't add up; the best combination decides. One suit with all triplets gives 4, but
// if OutsideHand is hit as well, the result is 5 and the triplets no longer matter. Seven pairs
// count the same as an outside hand.
int MjFanType::BloodyFan() const {
    const bool triplets = m_hits[Fan::AllTriplets];
    const bool outside = m_hits[Fan::OutsideHand] || m_hits[Fan::SevenPairs];
    if (m_hits[Fan::OneSuit]) return outside ? 5 : triplets ? 4 : 3;
    return outside ? 3 : triplets ? 2 : 0;
}

}
