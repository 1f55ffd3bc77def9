#pragma once
#include <vector>

#include "games/mahjong/rules/planner/AssemblySearch.h"
#include "games/mahjong/wire/Codes.h"

namespace LumoMJ {

/// Chooses discards, kongs and claims for a player. The constructor analyses the player's current hand, so make a new planner for each
/// move.
class Planner {
public:
    enum Claim { None, Pon, ChowHighest, ChowMiddle, ChowLowest, Kong };  // chows are named by the claimed tile's place in the run

    Planner(const Players& players, int seat);

    /// Returns the slot of the tile to discard: the least valuable one. If there are several, takes the one whose discard leaves the most
    /// waits.
    int SearchDesertMJ() const;
    /// Returns a tile of which the player can make a kong, and that no other set needs. Returns no tile if there is none.
    Tile CheckSelfGun() const;
    /// Returns which of the offered claims to make with a discard.
    Claim CheckCanCheaPonGun(Tile tile, Mj::ClaimFlags offered) const;
    /// Returns true if the claim is good for a ready hand: after a chow or a pung, more unseen tiles must complete the hand than before,
    /// and after a kong at least as many. Always true if the hand isn't ready.
    bool CheckListenCheaPonGun(Claim claim, Tile tile) const;

private:
    struct TileValue {
        int index;
        int value;
    };

    struct Gain {
        Claim claim = None;  // `None` if the claim is impossible
        int sets = 0;        // number of sets after the claim
    };

    /// Returns a claim of this type, and how many sets the hand has after it. If several chows are possible, takes the best one.
    Gain CheckCheaPonImportance(Tile tile, Mj::ClaimFlags type) const;
    void InitNoAriseMJ(const Players& players, int seat);
    void SelectBestFinalAssembly(const std::array<SuitSplit, 4>& suits);
    void SecondAdjust();
    void ChangeAssemblyToExpvValue();
    int UnseenWinners(const Counts& counts) const;

    tagPLAYER_ori m_player;
    Counts m_counts;
    Counts m_unseen;
    AssemblyList m_final;
    std::vector<TileValue> m_values;
};

/// Returns the number of sets in a hand. Takes out triplets first, then runs in ascending order.
int CalCheaPonImportance(Counts counts);

}
