#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "games/zavir13/rules/Card.h"
#include "games/zavir13/rules/HandTypes.h"
#include "games/zavir13/wire/PlayRecords.h"

namespace Zavir13 {

constexpr int kOwnSeat = 0, kWholeHand = -1;

/// One thing that the showdown shows.
struct ShowEntry {
    int pile = kWholeHand;
    int seat = 0;
    int order = -1;     // of a special hand
    bool same = false;  // as the own player's pile
    ShowCardType type = PACK_NONE;
};

/// One line of how the own player's points came about.
struct ResultEntry {
    int score = 0;
    int pile = kWholeHand;
    ShowCardType type = PACK_NONE;

    bool operator==(const ResultEntry&) const = default;
};

/// A round's result by seats, in the order in which it is shown, and the own player's points. The server has settled the money; these
/// figures only explain it.
class Showdown {
public:
    using Lines = std::vector<ShowEntry>;
    struct Gun {
        int shooter, target;
    };
    struct PilePoints {
        int score = 0;  // won and lost comparisons
        int add = 0;    // bonuses
    };

    Showdown() = default;
    /// `seatOf` gives -1 for a stranger, who is left out.
    Showdown(const tagPK13_SERVER_GAME_RESULT& result, const std::function<int(Table::PlayerId)>& seatOf, bool doublesMidFullHouse);

    std::array<std::optional<DEALLPUTCARD>, Table::kSeats> hands;
    std::array<Lines, kPiles> piles;  // weakest first
    Lines specials, monsters, homeRuns;
    std::vector<Gun> guns;

    std::array<PilePoints, kPiles> points;
    std::array<std::int16_t, kPiles + 1> ownScores{};  // as the server counts them
    std::vector<ResultEntry> breakdown;

private:
    void SortPile(const tagPK13_SERVER_GAME_RESULT& result, const std::function<int(Table::PlayerId)>& seatOf, int pile);
    void CheckScope(int pile, bool doublesMidFullHouse);
    int GetAddScore(int pile, bool doublesMidFullHouse);  // each bonus also becomes a line of the breakdown
    void AddWholeHandLines();
};

}
