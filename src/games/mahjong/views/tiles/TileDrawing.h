#pragma once
#include "games/mahjong/views/TableScene.h"
#include "games/mahjong/views/tiles/TilePictures.h"

// Shows what the player records hold. Tiles are copies of the templates in the table's scene files; one without a template isn't shown.
namespace LumoMJ {

/// One hand slot, standing, face up or covered as the record says. With `hidden`, so many of the last slots are hidden instead.
void PlayerShowMjCard(TableScene& table, tagPLAYER_ori& player, int slot, int shade = kFullShade, int hidden = 0);
void PlayerShowAllMjCards(TableScene& table, tagPLAYER_ori& player, int shade = kFullShade);  // the 17 slots
void PlayerShowOpenCard(TableScene& table, tagPLAYER_ori& player, bool faceUp = false);       // the melds
void PlayerShowFMjCard(TableScene& table, tagPLAYER_ori& player);                             // the flowers
void PlayerClearShowMJ(TableScene& table, tagPLAYER_ori& player);                             // removes the hand's sprites
/// Sorts and draws the hand anew when one of its tiles has no sprite.
void CheckSelfMJCard(TableScene& table, tagPLAYER_ori& player);

/// Where a standing tile rests. None: it has no template.
std::optional<engine::Vec2> StandingPlace(TableScene& table, int view, int slot);

// After a discard the hand closes its gap. Record and sprites are right at once; only the sprites' places take their time.
void PlayerShowMJCardAction(TableScene& table, tagPLAYER_ori& player);      // of another seat, whose record is sorted already
void PlayerSelfShowMJCardAction(TableScene& table, tagPLAYER_ori& player);  // sorts the drawn tile in

// The own hand.
void PlayerShowMjGray(TableScene& table, const tagPLAYER_ori& player, int shade);
void PlayerShowMjCardConerMark(TableScene& table, const tagPLAYER_ori& player, int slot, bool show, int count);
bool HasCornerMark(const engine::Node* tile);

/// The shown discard flies to its place in the sea, the player's next unless one is given. `gp->seaDone` is clear meanwhile.
void ShowCardRunSea(TableScene& table, tagPLAYER_ori& player, Tile tile, std::optional<int> seaSlot = {});
/// It lies there, under the arrow, unless it has been claimed.
void ShowSea(TableScene& table, const tagPLAYER_ori& player, int seaSlot, Tile tile);

// The wall.
/// Hides the tile at this position, or the next when that has gone.
void PlayFreeTakeMJ(TableScene& table, int index);
/// Marks the tiles that can't be drawn any more.
void PlaySetTailColor(TableScene& table);

}
