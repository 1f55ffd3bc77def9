#pragma once
#include <vector>

#include "games/mahjong/data/PlayData.h"
#include "games/mahjong/rules/Counts.h"

// Which claims and wins a hand allows. Slot 16 is left out unless a function says otherwise.
namespace LumoMJ {

using Tiles = std::vector<Tile>;

/// The chows that the hand, slot 16 too, can make of a discard: a sum of `Mj::ChowType`.
std::uint8_t YesNoEAT(const Hand& hand, Tile tile);
bool YesNoPON(const Hand& hand, Tile tile);
bool YesNoMinGUN(const Hand& hand, Tile tile);
/// Whether he has a pon of this tile lying open.
bool YesNoPonOnGUN(const tagPLAYER_ori& player, Tile tile);
/// The kongs that he can make on his turn, with slot 16: concealed ones first, lowest first, then those added to a pon.
Tiles YesNoOnGUN(const tagPLAYER_ori& player, const PLAYDATA& play);

/// A pair and sets, for a hand that `CheckWHOAmountTai` lets pass.
bool YesNoWHO(const Hand& hand, Tile tile, const Players& players, const PLAYDATA& play);
/// Whether somebody holds this hand and no minimum tai is set: only the server can judge that one is reached.
bool CheckWHOAmountTai(const Hand& hand, const Players& players, const PLAYDATA& play);
/// A win by its shape, with the special hands of the thirteen-tile game. `checkLack`: by the rules of bloody mode.
bool YesNoWHO2(const Hand& hand, Tile tile, const tagPLAYER_ori& player, const PLAYDATA& play, bool checkLack);

// The tiles that would win, lowest first.
Tiles CanTin(const Hand& hand, const tagPLAYER_ori& player, const PLAYDATA& play, bool checkLack);        // by YesNoWHO2
Tiles YesNoTin(const Hand& hand);                                                                         // a pair and sets
Tiles YesNoTin2(const Hand& hand, const Players& players, const PLAYDATA& play);                          // by YesNoWHO
Tiles YesNoTin3(const Hand& hand, const Players& players, const PLAYDATA& play, const TileStock& stock);  // and still to be had
Tiles YesNoTin34(Counts counts);

}
