#pragma once
#include <span>

#include "games/ruv2/rules/UserHandCard.h"

namespace Ruv2 {

/// Returns what automatic play plays, or a pass if it finds nothing. `table` is the combination on the table. It is only beaten by one of
/// the same type, never by a bomb of another type. If `isOpening` is true, a player who leads plays the lowest 3, provided they have it.
PokerHand ChooseAutomatically(const UserHandCard& hand, const PokerHand& table, bool isOpening);

/// The facts on which the penalty for leaving a running game depends.
struct FineBasis {
    std::uint32_t scorePerCard = 0, ruleFlags = 0, magnification = 0;
    bool isDealt = false;
    int cardsHeld = 0;
    bool holdsTwo = false;
    int playersWhoPlayed = 0;  // number of players who have played a card in this round
};
std::uint64_t FineForLeaving(const FineBasis& basis);

/// Returns the cards of a combination in the order in which the table shows them. `cards` must be ascending.
Cards PermutationCard(Cards cards, PokerHandType type);

/// The signets: for at least ten remaining cards, a remaining 2, thirteen remaining cards, a win with the lowest 3, and a home run.
enum Ruv2Signet : std::int32_t { SIGNET_NINE_UP, SIGNET_RUV2, SIGNET_THIRTEEN_UP, SIGNET_END_DISCARD_THREE, SIGNET_HOMERUN, SIGNET_COUNT };
/// True if a player gets this signet. `left` are their remaining cards, ascending. The last two parameters only matter for the winner.
bool EarnsSignet(Ruv2Signet signet, const Cards& left, bool endDiscardThree, bool homeRun);

}
