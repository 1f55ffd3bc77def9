#pragma once
#include "engine/tree/Node.h"
#include "games/mahjong/data/PlayerRecord.h"

namespace LumoMJ {

/// The tile that has won this round; "no tile" if the round is drawn. `PROCESS_WIN_MJ` sets it, and `TableScene::ClearViews` resets it.
extern Tile Win_Card;

/// Shows a player's hand, winning tile, flowers and melds along their edge of the screen.
void LayResultTiles(engine::Node& parent, const tagPLAYER_ori& player);

}
