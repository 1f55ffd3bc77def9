/*
 * Fills the wire record of a player's mahjong career from two sources: the results that the player
 * object holds for mahjong, and the tally that this module keeps by account. The level decides the
 * title, and both together decide the targets listed as next conditions.
 */
#include "practice/games/mahjong/Members.h"

#include "games/mahjong/wire/Codes.h"
#include "net/PlatformGames.h"

namespace practice::mahjong {
namespace {

constexpr int kLevelsOfTitle = 3, kHighestTitle = 11;

const Module::Kind s_kind = Module::Kind::Of<Members>("mahjong");

}

Mj::UserGameCareer Members::CareerOf(const Player& player) {
    const Career hands = player.CareerIn(Pv2::PlatformGame::Mahjong);
    // A player without a tally gets one of zeros here, because the lookup inserts it.
    const Tally& tally = TallyOf(player);
    Mj::UserGameCareer career;
    career.level = hands.Level();
    career.exp = hands.Experience();
    // A negative balance is reported as 0.
    career.score = static_cast<std::uint32_t>(std::clamp<std::int64_t>(hands.balance, 0, INT32_MAX));
    career.playTime = tally.seconds;
    career.gameTimes = tally.games;
    career.lostLink = tally.gamesLeft;
    career.winBySelf = tally.selfDraws;
    career.win = tally.winsOnDiscard;
    career.beWon = tally.shots;
    career.entireWin = career.monthlyWin = hands.wins;
    career.entireLoss = career.monthlyLoss = hands.losses;
    career.entireDraw = career.monthlyDraw = hands.draws;
    // Level 7 gives 1 + 6 / 3 = 3. From level 31 on, the title stays at 11.
    career.title = static_cast<std::uint8_t>(std::min(1 + (career.level - 1) / kLevelsOfTitle, kHighestTitle));

    Mj::UserGameCareer::Condition& next = career.condition;
    for (std::uint8_t title = 1; title <= career.title; ++title) next.TitleNumber[title - 1] = title;
    next.type = {1, 2, 3, 4};
    next.ConditionName = {"經驗值", "遊戲場數", "胡牌次數", "自摸次數"};
    next.nowCount = {career.exp, tally.games, hands.wins, tally.selfDraws};
    // In the order of the names above: title 3 asks for 30 games, 30 wins and 9 self-draws.
    next.targetCount = {career.level * Career::kExperienceOfLevel, 10u * career.title, 10u * career.title, 3u * career.title};
    next.PreExp = (career.level - 1) * Career::kExperienceOfLevel;
    return career;
}

}
