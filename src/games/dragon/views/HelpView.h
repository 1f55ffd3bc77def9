#pragma once
#include "games/table/views/HelpBook.h"

namespace DragonShoot {

/// Four pages: the rules, the jackpot, the free rounds and the box.
Table::HelpBook* CreateHelpView();

}
