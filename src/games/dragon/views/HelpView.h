#pragma once
#include "games/table/views/HelpBook.h"

namespace DragonShoot {

/// Creates a help with four pages: the rules, the jackpot, the free games and the bonus box.
Table::HelpBook* CreateHelpView();

}
