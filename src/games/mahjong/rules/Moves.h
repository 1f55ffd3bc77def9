#pragma once
#include <vector>

#include "games/mahjong/data/PlayData.h"
#include "games/mahjong/rules/Counts.h"

// Which claims and wins a hand allows. These functions ignore slot 16 of the hand, the drawn tile, unless their comments say otherwise.
namespace LumoMJ {

using Tiles = std::vector<Tile>;

/// Returns the chows that the hand can make with a discard, as a sum of `Mj::ChowType`. Takes the drawn tile into account, too.
std::uint8_t YesNoEAT(const Hand& hand, Tile tile);
bool YesNoPON(const Hand& hand, Tile tile);     // true if the hand can make a pung with this discard
bool YesNoMinGUN(const Hand& hand, Tile tile);  // true if the hand can make a kong with this discard
/// Returns true if the player has a pung of this tile.
bool YesNoPonOnGUN(const tagPLAYER_ori& player, Tile tile);
/// Returns the tiles of which the player can make a kong in their own turn: first the concealed kongs in ascending order, then those that
/// add a fourth tile to a pung. Takes slot 16 of the hand, the drawn tile, into account.
Tiles YesNoOnGUN(const tagPLAYER_ori& player, const PLAYDATA& play);

/// Returns true if `tile` completes the hand to sets and a pair, and `CheckWHOAmountTai` accepts the hand.
bool YesNoWHO(const Hand& hand, Tile tile, const Players& players, const PLAYDATA& play);
/// Returns true if one of the players holds this hand and the table has no minimum tai. Doesn't count the hand's tai.
bool CheckWHOAmountTai(const Hand& hand, const Players& players, const PLAYDATA& play);
/// Returns true if `tile` completes the hand, whatever it is worth. In the thirteen-tile game, this includes special hands such as seven
/// pairs. `checkLack` applies the rules of bloody mode.
bool YesNoWHO2(const Hand& hand, Tile tile, const tagPLAYER_ori& player, const PLAYDATA& play, bool checkLack);

// These functions return a hand's waits in ascending order. They differ in what they accept as a win.
Tiles CanTin(const Hand& hand, const tagPLAYER_ori& player, const PLAYDATA& play, bool checkLack);  // waits that YesNoWHO2 accepts
Tiles YesNoTin(const Hand& hand);                                                                   // waits that complete sets and a pair
Tiles YesNoTin2(const Hand& hand, const Players& players, const PLAYDATA& play);                    // waits that YesNoWHO accepts
/// Like YesNoTin2, but without waits of which `stock` has no copy left.
Tiles YesNoTin3(const Hand& hand, const Players& players, const PLAYDATA& play, const TileStock& stock);
Tiles YesNoTin34(Counts counts);  // like YesNoTin, for counted tiles

}
