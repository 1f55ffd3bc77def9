#pragma once
#include "practice/games/fantan/rules/Round.h"

namespace practice::fantan {

/// What a bot does with the turn at hand: a card, or one with the covered bit. It looks at the board and at its own cards only.
Card Choose(const Round& round);

}
