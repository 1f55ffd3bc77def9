#pragma once
#include "games/table/views/HelpBook.h"

namespace BlackJack {

/// Creates the help. Its three pages explain the kinds of hands, the rules, and the actions.
Table::HelpBook* CreateHelpView();

}
