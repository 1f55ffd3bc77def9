/*
 * Turns the server's result into the lists that the showdown presents and the lines that explain
 * the local player's points. The constructor does all the work: it files the hands by screen seat,
 * collects special hands, monsters, home runs and guns, and then sorts and scores one pile after
 * the other. Scoring reads those collections, so they must be complete before the first pile. In a
 * sorted pile, the position stands for strength: the local player wins against the lines before
 * their own and loses to those after it, except for equal piles.
 */
#include "games/zavir13/rules/Showdown.h"

#include <algorithm>

#include "core/trace/Trace.h"

namespace Zavir13 {

namespace Trace = Velkor::Trace;

namespace {

constexpr int kOpponents = Table::kSeats - 1;
constexpr int kGunPoints = 3, kMonsterPoints = 6, kHomeRunPoints = 6;

struct Bonus {
    int pile;
    ShowCardType type;
    int points;  // for each beaten opponent
};
constexpr Bonus kBonuses[] = {
    {THROW_FIRST, SHOW_FIRST_PILE_TRIPLE, 3},    {THROW_SECOND, PACK_GRAND_STRAIGHT, 5}, {THROW_SECOND, PACK_FOUR_OF_A_KIND, 4},
    {THROW_SECOND, SHOW_MID_PILE_FULL_HOUSE, 1}, {THROW_THIRD, PACK_GRAND_STRAIGHT, 5},  {THROW_THIRD, PACK_FOUR_OF_A_KIND, 4},
};

// Compares numbers only, so suits make no difference. The parameters are copies, so sorting them
// doesn't change the order in the shown hands.
bool AreSame(Pile a, Pile b, int index) {
    for (Pile* pile : {&a, &b}) std::sort(pile->cards.begin(), pile->cards.begin() + PK13_PILE_SIZE[index]);
    return a.type == b.type && std::ranges::equal(CardsOf(a, index), CardsOf(b, index), {}, NumberOf, NumberOf);
}

// Two combinations get their own value, because the bonuses are looked up by this type. A triple
// in the second pile stays a plain triple and has no bonus.
ShowCardType ShownAs(eCARD_PACK type, int pile) {
    if (pile == THROW_FIRST && type == PACK_TRIPLES) return SHOW_FIRST_PILE_TRIPLE;
    if (pile == THROW_SECOND && type == PACK_FULL_HOUSE) return SHOW_MID_PILE_FULL_HOUSE;
    return static_cast<ShowCardType>(type);
}

int OwnPlace(const Showdown::Lines& lines) {
    const auto own = std::ranges::find(lines, kOwnSeat, &ShowEntry::seat);
    return own == lines.end() ? 0 : static_cast<int>(own - lines.begin());
}

// Each weaker pile gives 1, each stronger one costs 1, and an equal one counts 0. With `own` = 2
// in four lines and no equal pile, this is 2 - 1 = 1.
int GetBasicListPile(const Showdown::Lines& lines) {
    const int own = OwnPlace(lines);
    int score = 0;
    for (int j = 0; j < std::ssize(lines); ++j) {
        if (!lines[j].same) score += (j < own) - (j > own);
    }
    return score;
}

/// Returns what the bonus of line `j` adds to the local player's points. `own` is the index of their line. They win their own bonus from
/// all lines before it, and pay the bonuses of the stronger lines after it. An equal pile before `own` pays nothing, so the bonus
/// counted for it is subtracted again.
int CalculateSpecialScore(int points, int own, int j, const Showdown::Lines& lines) {
    if (j == own) return points * own;
    return (j > own) != lines[j].same ? -points : 0;
}

}

Showdown::Showdown(const tagPK13_SERVER_GAME_RESULT& result, const std::function<int(Table::PlayerId)>& seatOf, bool doublesMidFullHouse) {
    // The hands come first, because the special types and the search for equal piles read them by
    // seat.
    for (int i = 0; i < Table::kSeats; ++i) {
        if (const int seat = seatOf(result.ids[i]); seat >= 0) hands.at(seat) = result.hands[i];
    }
    // If any player has a home run, no special hands are listed.
    const bool hasHomeRun = std::ranges::any_of(result.players, &tagPK13_PLAYER_RESULT::isHomeRun);
    for (int i = 0; i < Table::kSeats; ++i) {
        const tagPK13_PLAYER_RESULT& player = result.players[i];
        const int seat = seatOf(player.id);
        if (seat < 0) continue;
        if (seat == kOwnSeat) ownScores = player.scores;
        if (player.isHomeRun) homeRuns.push_back({.seat = seat, .type = SHOW_HOME_RUN});
        if (player.isDoubleMonster) monsters.push_back({.seat = seat, .type = SHOW_DOUBLE_MONSTER});
        if (player.specialOrder != 0 && !hasHomeRun && hands[seat]) {
            specials.push_back({.seat = seat, .order = player.specialOrder, .type = static_cast<ShowCardType>(hands[seat]->piles[0].type)});
            Trace::WriteInfo("第(%d)玩家(id = %d) 有特殊牌型(type = %d)", i, player.id, specials.back().type);
        }
        for (const Table::PlayerId id : player.targets) {
            if (const int target = id == 0 ? -1 : seatOf(id); target >= 0 && target != seat) guns.push_back({seat, target});
        }
    }
    std::ranges::stable_sort(specials, {}, &ShowEntry::order);
    for (const ShowEntry& homeRun : homeRuns) {
        for (int target = 0; target < Table::kSeats; ++target) {
            if (target != homeRun.seat) guns.push_back({homeRun.seat, target});
        }
    }
    for (int pile = 0; pile < kPiles; ++pile) {
        SortPile(result, seatOf, pile);
        CheckScope(pile, doublesMidFullHouse);
    }
}

void Showdown::SortPile(const tagPK13_SERVER_GAME_RESULT& result, const std::function<int(Table::PlayerId)>& seatOf, int pile) {
    Trace::WriteInfo("ShowCardManager::SortPile( const PK13_SERVER_GAME_RESULT& data, int pileIndex(%d) )", pile);
    std::vector<int> players;
    for (int i = 0; i < Table::kSeats; ++i) {
        Trace::WriteInfo("玩家(%d) 第(%d)墩 贏牌順序(%d)", i, pile, result.ranks[i][pile]);
        const auto block = std::ranges::find(result.players, result.ids[i], &tagPK13_PLAYER_RESULT::id);
        // A player with a special hand gets no line in the piles. A player without a result block
        // is kept.
        if (seatOf(result.ids[i]) >= 0 && (block == result.players.end() || block->specialOrder == 0)) players.push_back(i);
    }
    std::ranges::stable_sort(players, {}, [&](int i) { return result.ranks[i][pile]; });
    for (const int i : players) {
        const int seat = seatOf(result.ids[i]);
        const Pile& cards = result.hands[i].piles[pile];
        const bool same = seat != kOwnSeat && hands[kOwnSeat] && AreSame(cards, hands[kOwnSeat]->piles[pile], pile);
        piles[pile].push_back({.pile = pile, .seat = seat, .same = same, .type = ShownAs(cards.type, pile)});
        Trace::WriteInfo("m_basicListPile%d[%d] 位置(%d) 牌型(%d)", pile + 1, piles[pile].size() - 1, seat, piles[pile].back().type);
    }
}

void Showdown::CheckScope(int pile, bool doublesMidFullHouse) {
    // This comes before the return below, so the whole-hand lines exist even if the local player
    // has a special hand. Their piles aren't scored then, and `points` stays 0.
    if (pile == THROW_THIRD) AddWholeHandLines();
    if (std::ranges::count(specials, kOwnSeat, &ShowEntry::seat) > 0)
        return Trace::WriteInfo("ShowCardManager::CheckScope special card my self ");

    points[pile] = {GetBasicListPile(piles[pile]), GetAddScore(pile, doublesMidFullHouse)};
}

int Showdown::GetAddScore(int pile, bool doublesMidFullHouse) {
    const Lines& lines = piles[pile];
    int add = 0;
    for (const Bonus& bonus : kBonuses) {
        if (bonus.pile != pile) continue;
        const int each = bonus.type == SHOW_MID_PILE_FULL_HOUSE && doublesMidFullHouse ? 2 * bonus.points : bonus.points;
        int sum = 0;
        for (int j = 0; j < std::ssize(lines); ++j) {
            if (lines[j].type == bonus.type) sum += CalculateSpecialScore(each, OwnPlace(lines), j, lines);
        }
        // Each bonus gets one line with its total over all players. If wins and losses cancel out,
        // there is no line.
        if (sum != 0) breakdown.push_back({sum, pile, bonus.type});
        add += sum;
    }
    return add;
}

void Showdown::AddWholeHandLines() {
    const auto shots = std::ranges::count(guns, kOwnSeat, &Gun::shooter), hits = std::ranges::count(guns, kOwnSeat, &Gun::target);
    // One shot and one hit still give a line, with 0 points. Two shots without a hit give 2 * 3 =
    // 6.
    if (shots + hits > 0) breakdown.push_back({static_cast<int>(shots - hits) * kGunPoints, kWholeHand, SHOW_GUN});

    if (!specials.empty()) {
        // The list is sorted by `order`, so the last one is the strongest. Only this hand is
        // scored, even if the local player has a weaker special hand.
        const ShowEntry& best = specials.back();
        breakdown.push_back({GetSpecialCardScore(best.type) * (best.seat == kOwnSeat ? kOpponents : -1), kWholeHand, best.type});
    }
    // Puts a whole list into one line, as its entries share a type. If the local player and one
    // opponent have a monster, and the player has no special hand, the line shows 6 - 6 = 0.
    const auto add = [this](const Lines& lines, int own, int other) {
        if (lines.empty()) return;
        ResultEntry& entry = breakdown.emplace_back(ResultEntry{0, kWholeHand, lines.front().type});
        for (const ShowEntry& line : lines) entry.score += line.seat == kOwnSeat ? own : other;
    };
    const bool isOwnSpecial = std::ranges::count(specials, kOwnSeat, &ShowEntry::seat) > 0;  // if true, the player pays for no monster
    add(monsters, kMonsterPoints, isOwnSpecial ? 0 : -kMonsterPoints);
    add(homeRuns, kOpponents * kHomeRunPoints, -kHomeRunPoints);
}

}
