#pragma once
#include "games/table/views/HelpBook.h"

namespace NiuNiu {

enum HELP_CELL_TYPE {
    HELP_CELL_RULE_ONE,
    HELP_CELL_RULE_TWO,
    HELP_CELL_RULE_THREE,
    HELP_CELL_RULE_FOUR,
    HELP_CELL_RULE_FIVE,  // unused: the help doesn't show this page
    HELP_CELL_ODDS_TABLE,
};

namespace HelpCell {
engine::Node* Create(HELP_CELL_TYPE kind);
}

/// Creates the help: the pay table, and four pages about the rules.
namespace HelpView {
Table::HelpBook* Create();
}

}
