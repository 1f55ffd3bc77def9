#pragma once
#include "practice/games/fantan/rules/Round.h"

namespace practice::fantan {

/// Returns the card that a bot plays on its turn, or a card with the bit `kCovered` if it must cover one. The bot only looks at the open
/// cards and at its own.
Card Choose(const Round& round);

}
