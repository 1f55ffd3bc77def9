/*
 * Scores flowers, winds, dragons and gold cards. Some of the hits are counts or wind numbers
 * instead of flags, in the form that `GetResultTai` expects. `FourWinds` and `WindByWind`
 * overwrite hits of `OwnWinds` and `Flowers`, so they must run after them.
 */
#include "core/trace/Trace.h"
#include "games/mahjong/rules/tai/TaiChecks.h"
#include "games/mahjong/wire/Codes.h"

namespace LumoMJ::TaiChecks {

void Flowers(Win& win) {
    for (const auto group : {Tai::Plants, Tai::Seasons}) {
        // Ranks below 4 are the plants, the others the seasons. A full group is a pattern of its
        // own, and the rest count singly: four plants and two seasons give `Plants` 1 and
        // `Flowers` 2.
        const auto held = std::ranges::count_if(win.flowers, [&](Tile flower) { return (flower.Rank() < 4) == (group == Tai::Plants); });
        if (held == 4)
            win.hits[group] = 1;
        else
            win.hits[Tai::Flowers] += static_cast<std::uint8_t>(held);
    }
}

void OwnWinds(Win& win) {
    // Stores the wind plus one, because a 0 for the first wind would mean no hit. `GetResultTai`
    // compares the two numbers to see if both winds are the same. At least 3, since a kong has
    // four tiles.
    const auto hit = [&](int wind) { return static_cast<std::uint8_t>(win.counts.all[Kind::East + (wind & 3)] >= 3 ? wind + 1 : 0); };
    win.hits[Tai::RoundWind] = hit(win.settings.roundWind);
    win.hits[Tai::SeatWind] = hit(win.own.seatWind);
}

void Dragons(Win& win) {
    const auto [sets, pairs] = SetsAndPairs(win.counts.all, Kind::White, Kind::Red);
    if (sets == 3) {
        win.hits[Tai::BigDragons] = 1;
    } else if (sets == 2 && pairs == 1) {
        win.hits[Tai::LittleDragons] = 1;
    } else {
        // Reached only without a combined pattern, so that the same dragon sets don't score twice.
        for (int i = 0; i < 3; ++i) win.hits[Tai::White + i] = win.counts.all[Kind::White + i] >= 3;
    }
}

void FourWinds(Win& win) {
    const auto [sets, pairs] = SetsAndPairs(win.counts.all, Kind::East, Kind::North);
    // Passes four sets, or three sets and a pair.
    if (sets < 3 || sets + pairs < 4) return;
    win.hits[sets == 4 ? Tai::BigWinds : Tai::LittleWinds] = 1;
    win.hits[Tai::RoundWind] = win.hits[Tai::SeatWind] = 0;
}

void WindByWind(Win& win) {
    if (!(win.settings.ruleOptions & Mj::RuleOption::WindByWind)) return;
    win.hits[Tai::NoHonoursNoFlowers] = !HasHonours(win.counts.all) && win.flowers.empty();
    win.hits[Tai::ExposedKongs] = static_cast<std::uint8_t>(win.Melded(Meld::ExposedKong));
    win.hits[Tai::ConcealedKongs] = static_cast<std::uint8_t>(win.Melded(Meld::ConcealedKong));
    // Replaces the count from `Flowers`, which leaves out full groups. `Plants` and `Seasons` stay
    // set, so four plants give 2 + 4 tai.
    win.hits[Tai::Flowers] = static_cast<std::uint8_t>(win.flowers.size());
    // With this option, a set of any wind scores, not just one of the round or seat wind.
    win.hits[Tai::RoundWind] = win.hits[Tai::SeatWind] = 0;
    for (int wind = 0; wind < 4; ++wind) win.hits[Tai::East + wind] = win.counts.all[Kind::East + wind] >= 3;
}

void GoldCards(Win& win) {
    if (!(win.settings.ruleOptions & Mj::RuleOption::GoldCards)) return;
    for (const Tile gold : win.settings.goldCards) {
        // Adds the number of tiles, not of sets. `GetResultTai` of `Tw16MjFanTypes` multiplies it
        // by the tai for each card.
        if (gold.IsKind()) win.hits[Tai::GoldCards] += win.counts.all[gold.Index()];
        Velkor::Trace::WriteInfo("[%s]金牌:%s", "CheckWho16_22", gold.Text());
    }
}

}
