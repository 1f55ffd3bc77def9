#pragma once
#include "games/zavir13/rules/Suggestions.h"

// What an arrangement goes through before it is sent.
namespace Zavir13 {

/// Of three or five cards in any order.
eCARD_PACK TypeOfPile(Cards cards);

/// Thirteen cards by their places, as they are sent: each pile sorted and typed.
DEALLPUTCARD ReadArrangement(const Hand& places);
void SortingCardBuffer(DEALLPUTCARD& arrangement);
void SetCardType(Pile& pile, int count);

/// 1 when the first is the stronger, -1 when it is the weaker.
int CheckThreePilePower(const Pile& a, int indexA, const Pile& b, int indexB);
/// Is it fouled, with a pile that is weaker than the one in front of it?
bool CheckCardError(const DEALLPUTCARD& arrangement);
/// Is it so poor that the player must mean to lose?
bool CheckUnlaunderError(const DEALLPUTCARD& arrangement, const Suggestions& suggestions);

}
