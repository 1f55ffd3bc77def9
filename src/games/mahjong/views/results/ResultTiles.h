#pragma once
#include "engine/tree/Node.h"
#include "games/mahjong/data/PlayerRecord.h"

namespace LumoMJ {

/// The tile that has won this hand; none in a drawn one. The table sets it, and clearing the views forgets it.
extern Tile Win_Card;

/// Lays a player's hand, winning tile, flowers and melds along his edge of the screen.
void LayResultTiles(engine::Node& parent, const tagPLAYER_ori& player);

}
