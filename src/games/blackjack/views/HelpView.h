#pragma once
#include "games/table/views/HelpBook.h"

namespace BlackJack {

/// Three pages: the kinds of hands, the rules, the actions.
Table::HelpBook* CreateHelpView();

}
