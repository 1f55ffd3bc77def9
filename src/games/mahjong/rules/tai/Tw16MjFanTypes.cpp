/*
 * Counts the tai of a hand in two stages. `CalculateResult` builds a `Win`, runs the checks on it
 * in a fixed order and keeps their hits, and the getters later turn these into tai.
 * `CountFlowerWin` must come after `CalculateResult`, which would clear its hit. `isFirstListen`
 * works apart from the hits, but can set the `firstTurnReady` that a later count reads.
 */
#include "games/mahjong/rules/tai/Tw16MjFanTypes.h"

#include "core/trace/Trace.h"
#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/rules/tai/TaiChecks.h"

namespace LumoMJ {

namespace Trace = Velkor::Trace;

namespace TaiChecks {
namespace {

// The order matters: some checks read or clear what earlier ones have set.
constexpr void (*kInOrder[])(Win&) = {
    Flowers,           Banker,      SelfDrawAndConcealed, OwnWinds,  Dragons, LastTile,  KongBloom,    AllRuns,
    ConcealedTriplets, AllTriplets, AllClaimed,           FourKongs, Suits,   FourWinds, FirstTurnWin, FirstTurnReady,
    SingleWait,        WindByWind,  RobbedKongAndReady,   GoldCards,
};

std::span<const Tile> FirstEight(const FlowerList& flowers) {
    const auto held = Filled(flowers);
    return held.first(std::min<std::size_t>(held.size(), 8));
}

}

// Members are initialised in the order of their declaration in the struct, and many use earlier
// ones: `melds` and `flowers` need `own`, and `pairs` needs `counts`. Keep that order when adding
// fields. The references and spans point into the caller's data, so a `Win` mustn't outlive it.
Win::Win(const Players& players, const PLAYDATA& play, int seat, const TaiSettings& settings)
    : players(players),
      play(play),
      settings(settings),
      own(players[seat]),
      melds(Filled(own.melds)),
      flowers(FirstEight(own.flowers)),
      isBanker(play.dealerSeat == seat),
      selfDrawn(play.drawingSeat == seat),
      winning(own.hand[kDrawnSlot].Index()),
      counts(own),
      pairs(PossiblePairs(counts.concealed)),
      singleWait(CanTin(own.hand, own, play, false).size() == 1) {
    if (winning >= kKinds) Trace::WriteInfo("[!] %s()-> Overflow. card=0x%02x", "Normalize", own.hand[kDrawnSlot].Plain().value);
    Trace::WriteInfo("[%s]", "CheckChon");
    if (!pairs.empty()) concealedTriplets = TripletsOf(Without(counts.concealed, pairs.back(), 2));
    // The fourth tile of a kong can keep the hand from splitting into sets and a pair, so the
    // second try leaves the kongs out. If both fail, `sets` stays empty and `AllRuns` finds no
    // runs.
    for (const Counts& whole : {counts.all, counts.withoutKongs}) {
        const Indexes wholePairs = PossiblePairs(whole);
        if (wholePairs.empty()) continue;
        sets = Without(whole, wholePairs.back(), 2);
        break;
    }
}

}

void Tw16MjFanTypes::CalculateResult(const Players& players, const PLAYDATA& play, int seat, int goldCardTai) {
    // Cleared before the test of `countingOff`, so that no hits of an earlier hand remain.
    m_hits = {};
    m_goldCardTai = goldCardTai;
    if (settings.countingOff) return;
    TaiChecks::Win win(players, play, seat, settings);
    for (const auto check : TaiChecks::kInOrder) check(win);
    m_hits = win.hits;
}

void Tw16MjFanTypes::CountFlowerWin(const Players& players, int seat) {
    const std::size_t held = TaiChecks::FirstEight(players[seat].flowers).size();
    const auto holders = std::ranges::count_if(players, [](const tagPLAYER_ori& player) { return !Filled(player.flowers).empty(); });
    // The player holds flowers too, so with seven, a second holder means that an opponent has the
    // eighth. If nobody has it yet, there is no flower win, and the hits stay as they are.
    if (held < 7 || (held == 7 && holders < 2)) return;
    m_hits = {};
    m_hits[held == 8 ? Tai::EightFlowers : Tai::SevenRobOne] = 1;
}

std::uint8_t Tw16MjFanTypes::GetResultTai(int id) const {
    if (settings.countingOff || id < 0 || id >= Tai::Count) return 0;
    // For gold cards, `m_hits` contains their number. The patterns in the server's record of a win contain their tai instead.
    const int goldTai = settings.goldCards.empty() ? 0 : m_hits[Tai::GoldCards] * m_goldCardTai;
    const auto tai = id == Tai::GoldCards ? static_cast<std::uint8_t>(goldTai) : LumoMJ::GetResultTai(m_hits, id);
    const TaiType& row = Tw16MjFanTypeTable[id];
    Trace::WriteInfo("[%s]番型编号:%d, Name:%s,count:%d, tai:%d", "GetResultTai", id, row.name, row.tai, tai);
    return tai;
}

int Tw16MjFanTypes::GetTotalResultTai() const {
    int total = 0;
    for (int id = 0; id < Tai::Count; ++id) {
        // The test is needed because `GetResultTai` returns tai even for patterns without a hit.
        if (m_hits[id]) total += GetResultTai(id);
    }
    return total;
}

bool Tw16MjFanTypes::isFirstListen(Players& players, const PLAYDATA& play, int seat) {
    int discards = 0;
    for (const tagPLAYER_ori& player : players) {
        discards += player.seaCount;
        // Concealed kongs are the only melds that don't end the first turn, whoever has them.
        if (std::ranges::any_of(Filled(player.melds), [](Meld meld) { return meld.GetKind() != Meld::ConcealedKong; })) return false;
    }
    if (discards >= 8) return false;
    // Makes `FirstTurnReady` count `EarthReady` instead of `HeavenReady` for this dealer.
    if (play.dealerSeat == seat && !players[seat].bFirstDiu) players[seat].firstTurnReady = true;
    return true;
}

}
