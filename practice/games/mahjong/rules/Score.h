#pragma once
#include "games/mahjong/wire/Patterns.h"
#include "practice/games/mahjong/rules/Hand.h"

namespace practice::mahjong {

/// How a hand was won.
struct Victory {
    Tile tile;  // a flower: he has all eight, or seven and robs the last
    bool isSelfDrawn = false;
    bool isRobbed = false;
    bool isLastTile = false;
    bool isBanker = false;
    bool bankerPays = false;
    int streak = 0;
    int roundWind = 0;
    bool windByWind = false;
    Tiles goldCards = {};
    int goldTai = 0;  // of each
    int propTai = 0;
};

/// `hand` is without the winning tile.
Mj::PatternHits Patterns(const Hand& hand, const Victory& victory);
/// What one payer owes. The banker's tai count only when he is one of the two.
int TaiOf(Mj::PatternHits hits, bool withBanker);

}
