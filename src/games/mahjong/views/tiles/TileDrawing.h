#pragma once
#include "games/mahjong/views/TableScene.h"
#include "games/mahjong/views/tiles/TilePictures.h"

// Shows the tiles on the table. The sprites of hands, melds and flowers are copies of templates in the table's scene files. A tile without
// a template isn't shown.
namespace LumoMJ {

/// Shows the tile in one slot of a hand: standing, face up or covered, as the record says. If `hidden` isn't 0, the drawn tile
/// and the tiles in the `hidden` slots before it are hidden instead.
void PlayerShowMjCard(TableScene& table, tagPLAYER_ori& player, int slot, int shade = kFullShade, int hidden = 0);
void PlayerShowAllMjCards(TableScene& table, tagPLAYER_ori& player, int shade = kFullShade);  // shows all 17 slots of the hand
void PlayerShowOpenCard(TableScene& table, tagPLAYER_ori& player, bool faceUp = false);       // shows the melds
void PlayerShowFMjCard(TableScene& table, tagPLAYER_ori& player);                             // shows the flowers
void PlayerClearShowMJ(TableScene& table, tagPLAYER_ori& player);                             // removes the hand's sprites
/// If one of the hand's tiles has no sprite, sorts the hand and shows it again.
void CheckSelfMJCard(TableScene& table, tagPLAYER_ori& player);

/// Returns the normal position of a standing tile, or nothing if it has no template.
std::optional<engine::Vec2> StandingPlace(TableScene& table, int view, int slot);

// Close the gap that a discard has left in the hand. The pictures change at once, then the sprites slide to their places.
void PlayerShowMJCardAction(TableScene& table, tagPLAYER_ori& player);      // for an opponent, whose record must be sorted already
void PlayerSelfShowMJCardAction(TableScene& table, tagPLAYER_ori& player);  // for the local player; sorts the drawn tile into the hand

// Shading and marking the local player's tiles.
void PlayerShowMjGray(TableScene& table, const tagPLAYER_ori& player, int shade);
void PlayerShowMjCardConerMark(TableScene& table, const tagPLAYER_ori& player, int slot, bool show, int count);
bool HasCornerMark(const engine::Node* tile);

/// Lets the discard in the player's `DiscardDisplay` fly to its place among their discards: to `seaSlot`, or to the next free place.
/// `gp->seaDone` becomes true when it arrives, at the latest.
void ShowCardRunSea(TableScene& table, tagPLAYER_ori& player, Tile tile, std::optional<int> seaSlot = {});
/// Shows the discard at this place, with an arrow over it. Does nothing if it has been claimed.
void ShowSea(TableScene& table, const tagPLAYER_ori& player, int seaSlot, Tile tile);

// Hiding and marking tiles of the wall.
/// Hides the tile at this place of the wall, or the next one if that is hidden already.
void PlayFreeTakeMJ(TableScene& table, int index);
/// Marks the last 16 tiles of the wall: the round ends when only these are left. At the start of the deal, also marks the four tiles that
/// are drawn first.
void PlaySetTailColor(TableScene& table);

}
