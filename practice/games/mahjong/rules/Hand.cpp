/*
 * Works out which moves a player's tiles allow, and carries them out. The offers come from the
 * counts of concealed tiles, by way of `IsWin`, `Waits` and `Missing`. The methods that change the
 * hand don't check the move, so the matching offer has to be tested first, or a count could wrap
 * below zero. `drawn` and `claimed` restrict the moves of a turn until `Throw` clears both.
 */
#include "practice/games/mahjong/rules/Hand.h"

#include <algorithm>

namespace practice::mahjong {
namespace {

// The claimed kind may not be thrown in the same turn, so a tile of another kind has to remain.
bool LeavesADiscard(const Counts& rest, Tile claimed) { return Total(rest) > rest[claimed.Index()]; }

}

Tiles TilesOf(Meld meld) {
    const Tile tile = meld.GetTile();
    return meld.GetKind() == Meld::Chow ? Tiles{tile, tile + 1, tile + 2} : Tiles(meld.IsKong() ? 4 : 3, tile);
}

Mj::ClaimFlags Hand::TurnOffers(bool wallHasTiles) const {
    Mj::ClaimFlags offers = 0;
    if (drawn && !isBarred && IsWin(concealed)) offers |= Mj::Claim::SelfDraw;
    if (wallHasTiles && !OwnKongs().empty()) offers |= Mj::Claim::OwnKong;
    // A discard can only leave a ready hand if at most one tile is missing now. This spares the
    // costlier search for waits.
    if (isDeclared || Missing(concealed, SetsToMake()) > 1) return offers;
    if (std::ranges::any_of(Sorted(concealed), [this](Tile tile) { return IsReadyWithout(tile); })) offers |= Mj::Claim::Ready;
    return offers;
}

bool Hand::MayThrow(Tile tile) const {
    return tile.IsKind() && concealed[tile.Index()] > 0 && tile != claimed && (!isDeclared || tile == drawn);
}

bool Hand::IsReadyWithout(Tile tile) const { return MayThrow(tile) && !Waits(With(concealed, tile.Index(), -1)).empty(); }

Tiles Hand::OwnKongs() const {
    Tiles kongs;
    for (int kind = 0; drawn && kind < kKinds; ++kind) {
        const Tile tile = Tile::FromIndex(kind);
        if (concealed[kind] == 0 || (isDeclared && tile != drawn)) continue;
        if (concealed[kind] < 4 && std::ranges::count(melds, Meld::Of(Meld::Pon, tile)) == 0) continue;
        // After declaring, a kong may not change the waits. This compares the hand without the
        // whole kind to the hand before the draw. For a tile added to a pung, both lack one tile
        // and match.
        const bool spoilsWaits = isDeclared && Waits(With(concealed, kind, -concealed[kind])) != Waits(With(concealed, kind, -1));
        if (!spoilsWaits) kongs.push_back(tile);
    }
    return kongs;
}

Mj::ClaimFlags Hand::ClaimOffers(Tile tile, bool isNextInTurn, bool wallHasTiles) const {
    Mj::ClaimFlags offers = !isBarred && WinsWith(tile) ? Mj::Claim::Win : 0;
    if (isDeclared) return offers;
    const int held = concealed[tile.Index()];
    // Needs no other tile to discard, as `Claim` leaves `claimed` unset for a kong.
    if (held == 3 && wallHasTiles) offers |= Mj::Claim::Kong;
    if (held >= 2 && LeavesADiscard(concealed, tile)) offers |= Mj::Claim::Pon;
    for (const int type : {Mj::ChowType::Highest, Mj::ChowType::Middle, Mj::ChowType::Lowest}) {
        if (isNextInTurn && MayChow(tile, type)) offers |= Mj::Claim::Chow;
    }
    return offers;
}

bool Hand::MayChow(Tile tile, int type) const {
    const Meld run = Meld::OfChow(tile, type);
    const auto isThere = [&](Tile one) { return one == tile || concealed[one.Index()] > 0; };
    // The partners must be known to be there before they are subtracted.
    return run && std::ranges::all_of(TilesOf(run), isThere) && LeavesADiscard(WithoutPartners(run, tile), tile);
}

void Hand::Take(Tile tile) {
    ++concealed[tile.Index()];
    drawn = tile;
}

void Hand::Throw(Tile tile) {
    --concealed[tile.Index()];
    drawn = claimed = {};
    hasThrown = true;
    madeKong = false;
}

void Hand::Claim(Meld meld, Tile tile) {
    concealed = WithoutPartners(meld, tile);
    melds.push_back(meld);
    madeKong = meld.IsKong();
    if (!madeKong) claimed = tile;
}

bool Hand::MakeOwnKong(Tile tile) {
    concealed[tile.Index()] = 0;
    drawn = {};
    madeKong = true;
    const auto pon = std::ranges::find(melds, Meld::Of(Meld::Pon, tile));
    const bool isAdded = pon != melds.end();
    if (isAdded)
        *pon = Meld::Of(Meld::ExposedKong, tile);
    else
        melds.push_back(Meld::Of(Meld::ConcealedKong, tile));
    return isAdded;
}

Counts Hand::WithoutPartners(Meld meld, Tile claimedTile) const {
    // The meld includes the claimed tile, so it is added first: a pung from two held tiles leaves
    // 2 + 1 - 3 = 0.
    Counts rest = With(concealed, claimedTile.Index());
    for (const Tile tile : TilesOf(meld)) --rest[tile.Index()];
    return rest;
}

}
