/*
 * Works out which claims, kongs, wins and waits a player's tiles allow. The claim checks search
 * the tile slots directly, while the win and wait functions first turn the hand into counts.
 * CountsToWinWith supplies these counts, or nullopt for a hand that can't win. WinsWith adds one
 * tile to them, and Waits tries one kind after another. Both leave the decision to Wins, so wins
 * and waits follow the same rules.
 */
#include "games/mahjong/rules/Moves.h"

#include "games/mahjong/rules/SpecialHands.h"

namespace LumoMJ {
namespace {

std::span<const Tile> Concealed(const Hand& hand) { return std::span(hand).first(kDrawnSlot); }

// Returns nullopt if no tile can complete the hand, because it holds a flower or a tile of `lackSuit`.
std::optional<Counts> CountsToWinWith(const Hand& hand, int lackSuit = -1) {
    const auto spoils = [&](Tile tile) { return tile && (!tile.IsKind() || tile.Suit() == lackSuit); };
    if (std::ranges::any_of(Concealed(hand), spoils)) return std::nullopt;
    return CountTiles(Concealed(hand));
}

// Sets and a pair win in every game. Only MJKIND_13 goes on to special hands, and bloody mode then
// accepts just seven pairs, with four equal tiles as two of them.
bool Wins(const Counts& counts, MJKIND kind, bool bloody) {
    if (CheckWho34(counts)) return true;
    if (kind != MJKIND_13) return false;
    if (bloody) return IsSevenPairs(counts, true);
    if (IsSevenPairs(counts, false) || IsThirteenOrphans(counts) || IsKnitted(counts)) return true;
    // The knitted straight uses nine tiles, so five of a fourteen-tile hand remain, and these must
    // form a set and a pair.
    const auto rest = WithoutKnittedStraight(counts);
    return rest && CheckWho34(*rest);
}

bool WinsWith(std::optional<Counts> counts, Tile tile, MJKIND kind, bool bloody) {
    // An empty tile passes this check, and the counts are then tested as they are.
    if (!counts || (tile && !tile.IsKind())) return false;
    if (tile) ++(*counts)[tile.Index()];
    return Wins(*counts, kind, bloody);
}

Tiles Waits(std::optional<Counts> counts, MJKIND kind, bool bloody) {
    Tiles waits;
    for (int index = 0; counts && index < kKinds; ++index) {
        // The counts are changed in place, so each trial tile must be taken out again before the
        // next one. With nullopt the loop doesn't run, and there are no waits.
        ++(*counts)[index];
        if (Wins(*counts, kind, bloody)) waits.push_back(AryToMj(index));
        --(*counts)[index];
    }
    return waits;
}

// A pung that was claimed in this turn can't become a kong yet.
bool CanRaise(const tagPLAYER_ori& player, Meld meld) { return meld.GetKind() == Meld::Pon && meld != player.lastPon; }

}

std::uint8_t YesNoEAT(const Hand& hand, Tile tile) {
    if (!tile.IsNumber()) return 0;
    // Ranks start at 0. The limits keep a step from leaving the suit. For a 5 and a hand with 3, 4
    // and 6, the steps -2, -1 and 1 are held, which gives Highest and Middle.
    const auto holds = [&](int step) {
        return tile.Rank() + step >= 0 && tile.Rank() + step < 9 && std::ranges::find(hand, tile + step) != hand.end();
    };
    return (holds(-2) && holds(-1) ? Mj::ChowType::Highest : 0) | (holds(-1) && holds(1) ? Mj::ChowType::Middle : 0) |
           (holds(1) && holds(2) ? Mj::ChowType::Lowest : 0);
}

// Without the test for an empty tile, two empty slots would pass for a pair.
bool YesNoPON(const Hand& hand, Tile tile) { return tile && std::ranges::count(Concealed(hand), tile) >= 2; }

bool YesNoMinGUN(const Hand& hand, Tile tile) { return tile && std::ranges::count(Concealed(hand), tile) >= 3; }

// Doesn't look at `lastPon`, so a pung claimed in this turn counts here, unlike in YesNoOnGUN.
bool YesNoPonOnGUN(const tagPLAYER_ori& player, Tile tile) {
    return std::ranges::any_of(Filled(player.melds),
                               [&](Meld meld) { return meld.GetKind() == Meld::Pon && meld.GetTile() == tile.Plain(); });
}

Tiles YesNoOnGUN(const tagPLAYER_ori& player, const PLAYDATA& play) {
    const Counts counts = CountTiles(player.hand);
    // After declaring ready, a player can only make a kong with the tile just drawn.
    const auto mayUse = [&](Tile tile) { return !player.declaredReady || tile == player.hand[kDrawnSlot].Plain(); };
    Tiles kongs;
    for (int index = 0; index < kKinds; ++index) {
        const bool lacked = play.kind == MJKIND_13 && index / 9 == player.lackSuit;
        if (counts[index] == 4 && !lacked && mayUse(AryToMj(index))) kongs.push_back(AryToMj(index));
    }
    for (const Meld meld : Filled(player.melds)) {
        const Tile tile = meld.GetTile();
        if (CanRaise(player, meld) && tile.IsKind() && counts[tile.Index()] > 0 && mayUse(tile)) kongs.push_back(tile);
    }
    return kongs;
}

bool YesNoWHO(const Hand& hand, Tile tile, const Players& players, const PLAYDATA& play) {
    return WinsWith(CountsToWinWith(hand), tile, MJKIND_16, false) && CheckWHOAmountTai(hand, players, play);
}

bool CheckWHOAmountTai(const Hand& hand, const Players& players, const PLAYDATA& play) {
    // Compares slot by slot, so the same tiles in another order don't match.
    const auto holdsIt = [&](const tagPLAYER_ori& player) { return std::ranges::equal(Concealed(player.hand), Concealed(hand)); };
    return play.minimumTai <= 0 && std::ranges::any_of(players, holdsIt);
}

bool YesNoWHO2(const Hand& hand, Tile tile, const tagPLAYER_ori& player, const PLAYDATA& play, bool checkLack) {
    // `checkLack` has two effects: a tile of the lack suit in the hand rules out a win, and seven
    // pairs becomes the only special hand.
    return WinsWith(CountsToWinWith(hand, checkLack ? player.lackSuit : -1), tile, play.kind, checkLack);
}

Tiles CanTin(const Hand& hand, const tagPLAYER_ori& player, const PLAYDATA& play, bool checkLack) {
    return Waits(CountsToWinWith(hand, checkLack ? player.lackSuit : -1), play.kind, checkLack);
}

Tiles YesNoTin(const Hand& hand) { return Waits(CountsToWinWith(hand), MJKIND_16, false); }

Tiles YesNoTin2(const Hand& hand, const Players& players, const PLAYDATA& play) {
    // CheckWHOAmountTai doesn't depend on the winning tile, so one call decides for all waits.
    return CheckWHOAmountTai(hand, players, play) ? YesNoTin(hand) : Tiles();
}

Tiles YesNoTin3(const Hand& hand, const Players& players, const PLAYDATA& play, const TileStock& stock) {
    Tiles waits = YesNoTin2(hand, players, play);
    std::erase_if(waits, [&](Tile tile) { return stock[tile.Suit()].left[tile.Rank()] == 0; });
    return waits;
}

Tiles YesNoTin34(Counts counts) { return Waits(counts, MJKIND_16, false); }

}
