#pragma once
#include "app/gateway/GameClientId.h"
#include "ui/View.h"

// Parts of the screen that dragon-gate and video poker share. Both are machines for one player.
namespace Table {

/// Adds the band "hint" across the table. Its lines "jackPotHint" and "feverHint" name the lowest bets that can win the jackpot and free
/// games. Write these bets into the nodes "jackPotMin" and "feverMin".
void AddHintPanel(PvMobile::ui::View& view, engine::Node& root, bool showsLines);

/// Call it every frame. It processes the commands of the room's ranking, and shows the ranking button while there is a ranking.
void UpdateRankButton(engine::Node& button, PvMobile::GameClientId gameClientId);

}
