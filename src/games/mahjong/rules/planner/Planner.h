#pragma once
#include <vector>

#include "games/mahjong/rules/planner/AssemblySearch.h"
#include "games/mahjong/wire/Codes.h"

namespace LumoMJ {

/// Chooses discards, kongs and claims for a seat that the computer plays. Making one plans the hand as it is then.
class Planner {
public:
    enum Claim { None, Pon, ChowHighest, ChowMiddle, ChowLowest, Kong };  // a chow by the place of the claimed tile

    Planner(const Players& players, int seat);

    /// The slot to discard: the tile that is worth least, and of those the one that leaves most waits.
    int SearchDesertMJ() const;
    /// A tile that no group needs and that makes a kong; else none.
    Tile CheckSelfGun() const;
    /// What to make of a discard, of the claims that are offered.
    Claim CheckCanCheaPonGun(Tile tile, Mj::ClaimFlags offered) const;
    /// Whether the claim leaves a ready hand more tiles to win with; a kong as many. Yes for a hand that isn't ready.
    bool CheckListenCheaPonGun(Claim claim, Tile tile) const;

private:
    struct TileValue {
        int index;
        int value;
    };

    struct Gain {
        Claim claim = None;  // none: it can't be made
        int sets = 0;        // of the hand after it
    };

    Gain CheckCheaPonImportance(Tile tile, Mj::ClaimFlags type) const;  // of one type; of the chows the best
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

/// How many sets can be taken out: triplets first, then runs from the left.
int CalCheaPonImportance(Counts counts);

}
