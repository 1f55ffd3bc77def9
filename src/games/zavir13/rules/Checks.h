#pragma once
#include "games/zavir13/rules/Suggestions.h"

// Functions that prepare and check an arrangement before it is sent to the server.
namespace Zavir13 {

/// Returns the type of three or five cards, in any order.
eCARD_PACK TypeOfPile(Cards cards);

/// Returns the arrangement to send. `places` has its thirteen cards by slot. Sorts each pile, and sets its type.
DEALLPUTCARD ReadArrangement(const Hand& places);
void SortingCardBuffer(DEALLPUTCARD& arrangement);
void SetCardType(Pile& pile, int count);

/// Returns 1 if `a` is stronger than `b`, -1 if it is weaker, or 0. The indexes are those of the piles.
int CheckThreePilePower(const Pile& a, int indexA, const Pile& b, int indexB);
/// True if the arrangement is fouled: one of its piles is weaker than the one before it.
bool CheckCardError(const DEALLPUTCARD& arrangement);
/// True if the arrangement is so bad that it looks like dumping.
bool CheckUnlaunderError(const DEALLPUTCARD& arrangement, const Suggestions& suggestions);

}
