/*
 * Chooses bets and actions for bots from the room's limits, the cards and chance, without keeping
 * any state.
 */
#include "practice/games/blackjack/rules/Bot.h"

#include <algorithm>

namespace practice::blackjack {

std::uint32_t ChooseBet(const ThemeSetting& room, std::uint32_t money, Chance& chance) {
    if (chance.OneIn(15)) return 0;
    const std::uint32_t wish = room.betMin * static_cast<std::uint32_t>(chance.Between(1, 6));
    // Money is rounded down to a multiple of betMin: with a betMin of 50 and 130 coins, a wish of
    // 200 becomes 100.
    return std::min({wish, room.betMax, money - money % room.betMin});
}

PLAYER_ACTION ChooseAction(const Hand& hand, std::uint8_t allowed, CardCode upCard) {
    const auto [points, isSoft] = CountOf(hand.cards);
    const int up = Points(upCard), first = Points(hand.cards.front());
    const bool isDealerWeak = up < 7;
    const bool isPairWorthIt = first == 8 || first == 11 || (isDealerWeak && first != 5 && first != 10);

    if ((allowed & PA_SPLIT) && isPairWorthIt) return PA_SPLIT;
    if ((allowed & PA_SURRENDER) && !isSoft && (points == 15 || points == 16) && up >= 10) return PA_SURRENDER;
    // A total of 10 doubles against a 9, but not against a ten.
    if ((allowed & PA_DOUBLE) && points >= 9 && points <= 11 && up < points) return PA_DOUBLE;
    const int enough = isSoft ? 18 : isDealerWeak ? 12 : 17;
    return points >= enough ? PA_STAND : PA_HIT;
}

}
