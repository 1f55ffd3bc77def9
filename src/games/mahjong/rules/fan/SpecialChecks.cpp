/*
 * Tests a winning hand for unusual shapes, concealment, a last copy and narrow waits, and records
 * what it finds as hits in the shared `Win`. Checks read earlier hits through `Any`, so the order
 * of calls matters: `SelfDraw` has to be known before `Concealed`, `OneSuit` and `SevenPairs`
 * before `SevenShiftedPairs`, and the edge and closed waits before `PairWait`. `ChickenHand`
 * belongs after the checks that can give a fan, because it looks for an absence of hits.
 */
#include "games/mahjong/rules/SpecialHands.h"
#include "games/mahjong/rules/fan/FanChecks.h"

namespace LumoMJ::FanChecks {
namespace {

// Returns true if the hand has `length` consecutive ranks of one suit, starting with the tile `first`.
bool HoldsRow(const Win& win, int first, int length) {
    // The first test keeps the row inside one suit and has to pass before the span is built. A row
    // of 7 from index 2 fits, as 2 + 7 = 9, but from index 3 it would run into the next suit.
    return first % 9 + length <= 9 && std::ranges::min(std::span(win.counts.all).subspan(first, length)) > 0;
}

}

void ThirteenOrphans(Win& win) {
    if (win.melds.empty() && IsThirteenOrphans(win.counts.all))
        win.Set(Fan::ThirteenOrphans, {Fan::AllTypes, Fan::FullyConcealed, Fan::PairWait, Fan::OutsideHand, Fan::Concealed});
}

void Concealed(Win& win) {
    // Without melds this compares 0 with 0 and passes. Otherwise, one meld that isn't a concealed
    // kong is enough to fail.
    if (win.Any({Fan::ThirteenOrphans}) || win.Melded(Meld::ConcealedKong) != std::ssize(win.melds)) return;
    win.Set(win.Any({Fan::SelfDraw}) ? Fan::FullyConcealed : Fan::Concealed);
}

void AllClaimed(Win& win) {
    if (win.melds.size() == 4 && win.Melded(Meld::ConcealedKong) == 0 && win.settings.currentUserId != win.own.userId)
        win.Set(Fan::AllClaimed);
}

void SevenPairs(Win& win) {
    if (win.melds.empty() && IsSevenPairs(win.counts.all, false) && !win.Any({Fan::SevenShiftedPairs}))
        win.Set(Fan::SevenPairs,
                {Fan::FullyConcealed, Fan::AllRuns, Fan::DoubleRun, Fan::OutsideHand, Fan::TerminalRuns, Fan::Concealed, Fan::AllFives});
}

void NineGates(Win& win) {
    if (!win.Any({Fan::FullyConcealed, Fan::Concealed})) return;
    for (int start = 0; IsNumber(start); start += 9) {
        // Three ones, three nines and one of each rank between them are 3 + 3 + 7 = 13 tiles,
        // which leaves one tile of a hand of 14 free.
        if (win.counts.all[start] >= 3 && win.counts.all[start + 8] >= 3 && HoldsRow(win, start, 9))
            win.Set(Fan::NineGates, {Fan::OneSuit, Fan::Concealed, Fan::OutsideTriplet, Fan::NoHonours, Fan::MissingSuit});
    }
}

void SevenShiftedPairs(Win& win) {
    if (!win.Any({Fan::OneSuit}) || !win.Any({Fan::SevenPairs})) return;
    for (int first = 0; IsNumber(first); ++first) {
        if (HoldsRow(win, first, 7))
            win.Set(Fan::SevenShiftedPairs, {Fan::OneSuit, Fan::TwoDoubleRuns, Fan::SevenPairs, Fan::MissingSuit, Fan::NoHonours,
                                             Fan::PairWait, Fan::FullyConcealed, Fan::DoubleRun});
    }
}

void Knitted(Win& win) {
    if (!IsKnitted(win.counts.all)) return;
    win.Set(win.Held(IsNumber) == 7 ? Fan::GreaterKnitted : Fan::LesserKnitted,
            {Fan::AllTypes, Fan::FullyConcealed, Fan::PairWait, Fan::Concealed, Fan::OutsideHand});
}

void LastCopy(Win& win) {
    // The second test also protects the lookup in `open` below, which has one entry for each kind.
    if (win.Any({Fan::RobbedKong}) || win.winning >= kKinds) return;
    int seen = 0;
    for (const tagPLAYER_ori& player : win.players) {
        Counts open = CountTiles(player.sea);
        for (const Meld meld : Filled(player.melds)) {
            if (!meld.IsKong()) AddMeld(open, meld);
        }
        seen += open[win.winning];
    }
    if (seen == 3) win.Set(Fan::LastCopy);
}

void EdgeOrClosedWait(Win& win) {
    if (!IsNumber(win.winning)) return;
    const int rank = win.winning % 9;
    // A run is stored by its lowest tile, so the winning tile ends a run that begins two lower.
    // Ranks count from 0 here: rank 2 is a three that completes 1-2-3, and rank 6 is a seven that
    // completes 7-8-9.
    const bool ends = rank >= 2 && Has(win.concealedRuns, win.winning - 2);
    const bool starts = Has(win.concealedRuns, win.winning);
    const bool inside = rank >= 1 && Has(win.concealedRuns, win.winning - 1);
    if ((rank == 2 && ends && !starts) || (rank == 6 && starts && !ends)) win.Set(Fan::EdgeWait);
    // A five that fits only into 4-5-6 is a closed wait. If it can also begin or end another
    // concealed run, the wait doesn't count as closed.
    if (inside && !starts && !ends && !win.Any({Fan::SevenShiftedPairs})) win.Set(Fan::ClosedWait);
}

void PairWait(Win& win) {
    if (win.Any({Fan::SevenShiftedPairs, Fan::GreaterKnitted, Fan::LesserKnitted, Fan::ThirteenOrphans, Fan::FourKongs, Fan::SevenPairs,
                 Fan::AllClaimed, Fan::EdgeWait, Fan::ClosedWait}))
        return;
    if (Has(win.eyes, win.winning)) win.Set(Fan::PairWait);
}

void KnittedStraight(Win& win) {
    if (WithoutKnittedStraight(win.counts.all)) win.Set(Fan::KnittedStraight, {Fan::OutsideHand});
}

void ChickenHand(Win& win) {
    // Entries from `GoldCard` on are outside the span, so hits there don't prevent a chicken hand.
    if (std::ranges::count(std::span(win.hits).first(Fan::GoldCard), 1) == 0) win.Set(Fan::ChickenHand);
}

void Ready(Win& win) { win.Set(Fan::Ready); }

}
