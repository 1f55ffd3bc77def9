#pragma once
#include <span>

#include "games/ruv2/rules/UserHandCard.h"

namespace Ruv2 {

/// What automatic play does; a pass where it finds nothing. It never bombs. `isOpening`: the lowest 3 leads, if he holds it.
PokerHand ChooseAutomatically(const UserHandCard& hand, const PokerHand& table, bool isOpening);

/// What it costs to leave a running game.
struct FineBasis {
    std::uint32_t scorePerCard = 0, ruleFlags = 0, magnification = 0;
    bool isDealt = false;
    int cardsHeld = 0;
    bool holdsTwo = false;
    int playersWhoPlayed = 0;
};
std::uint64_t FineForLeaving(const FineBasis& basis);

/// The ascending cards of a played hand in the order in which they are laid down.
Cards PermutationCard(Cards cards, PokerHandType type);

enum Ruv2Signet : std::int32_t { SIGNET_NINE_UP, SIGNET_RUV2, SIGNET_THIRTEEN_UP, SIGNET_END_DISCARD_THREE, SIGNET_HOMERUN, SIGNET_COUNT };
/// Does who ends a round with these ascending cards get this stamp?
bool EarnsSignet(Ruv2Signet signet, const Cards& left, bool endDiscardThree, bool homeRun);

}
