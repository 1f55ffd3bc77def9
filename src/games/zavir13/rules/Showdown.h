#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"
#include "games/zavir13/wire/PlayRecords.h"

namespace Zavir13 {

constexpr int kOwnSeat = 0, kWholeHand = -1;

/// One step of the showdown: it shows a pile or the whole hand of a player.
struct ShowEntry {
    int pile = kWholeHand;
    int seat = 0;
    int order = -1;     // of special hands, the strongest has the highest number; -1 for everything else
    bool same = false;  // true if an opponent's pile is as strong as the local player's
    ShowCardType type = PACK_NONE;
};

/// One line that explains the local player's points.
struct ResultEntry {
    int score = 0;
    int pile = kWholeHand;
    ShowCardType type = PACK_NONE;

    bool operator==(const ResultEntry&) const = default;
};

/// A round's result by screen seat, in the order in which the showdown presents it, and the local player's points. The points only explain
/// the result: the server has already settled the money.
class Showdown {
public:
    using Lines = std::vector<ShowEntry>;
    struct Gun {
        int shooter, target;
    };
    struct PilePoints {
        int score = 0;  // won comparisons minus lost ones
        int add = 0;    // bonuses
    };

    Showdown() = default;
    /// `seatOf` returns a player's screen seat. Players for whom it returns -1 are left out.
    Showdown(const tagPK13_SERVER_GAME_RESULT& result, const std::function<int(Table::PlayerId)>& seatOf, bool doublesMidFullHouse);

    std::array<std::optional<DEALLPUTCARD>, Table::kSeats> hands;
    std::array<Lines, kPiles> piles;  // each pile of the players without a special hand, the weakest first
    Lines specials, monsters, homeRuns;
    std::vector<Gun> guns;

    std::array<PilePoints, kPiles> points;
    std::array<std::int16_t, kPiles + 1> ownScores{};  // the local player's points from the server: for each pile, and all other points
    std::vector<ResultEntry> breakdown;

private:
    void SortPile(const tagPK13_SERVER_GAME_RESULT& result, const std::function<int(Table::PlayerId)>& seatOf, int pile);
    void CheckScope(int pile, bool doublesMidFullHouse);
    int GetAddScore(int pile, bool doublesMidFullHouse);  // also adds each bonus to `breakdown`
    void AddWholeHandLines();
};

}
