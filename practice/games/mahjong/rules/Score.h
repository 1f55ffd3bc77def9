#pragma once
#include "games/mahjong/wire/Patterns.h"
#include "practice/games/mahjong/rules/Hand.h"

namespace practice::mahjong {

/// How a round was won.
struct Victory {
    Tile tile;  // the winning tile; a flower if the player has all eight, or has seven and robs the eighth
    bool isSelfDrawn = false;
    bool isRobbed = false;
    bool isLastTile = false;
    bool isBanker = false;
    bool bankerPays = false;
    int streak = 0;
    int roundWind = 0;
    bool windByWind = false;
    Tiles goldCards = {};
    int goldTai = 0;  // tai for each gold card in the hand
    int propTai = 0;
};

/// Returns the patterns of a won hand. `hand.concealed` doesn't contain the winning tile.
Mj::PatternHits Patterns(const Hand& hand, const Victory& victory);
/// Returns the tai that one player has to pay. Those for the dealer only count if the dealer pays or is paid (`withBanker`).
int TaiOf(Mj::PatternHits hits, bool withBanker);

}
