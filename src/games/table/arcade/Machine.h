#pragma once
#include "app/gateway/GameClientId.h"
#include "ui/View.h"

// What the two machines for one player show and do alike.
namespace Table {

/// The band "hint" across the table, with its lines "jackPotHint" and "feverHint" and their figures "jackPotMin" and "feverMin".
void AddHintPanel(PvMobile::ui::View& view, engine::Node& root, bool showsLines);

/// Every frame: lets the room's rankings work, and shows their button while there is one.
void UpdateRankButton(engine::Node& button, PvMobile::GameClientId gameClientId);

}
