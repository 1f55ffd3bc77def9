#pragma once
#include "games/mahjong/rules/Counts.h"
#include "games/mahjong/rules/tai/Tw16MjFanTypes.h"

// The checks for the patterns of the sixteen-tile game. They fill `Win::hits`. Tw16MjFanTypes.cpp has the order in which they run.
namespace LumoMJ::TaiChecks {

/// A winning hand. The constructor finds its possible pairs and its concealed triplets.
struct Win {
    Win(const Players& players, const PLAYDATA& play, int seat, const TaiSettings& settings);

    int Melded(Meld::Kind kind) const { return static_cast<int>(std::ranges::count(melds, kind, &Meld::GetKind)); }

    const Players& players;
    const PLAYDATA& play;
    const TaiSettings& settings;
    const tagPLAYER_ori& own;
    const std::span<const Meld> melds;
    const std::span<const Tile> flowers;
    const bool isBanker;
    const bool selfDrawn;
    const int winning;  // tile index
    const HandCounts counts;
    const Indexes pairs;  // possible pairs of the concealed tiles
    const bool singleWait;
    Counts sets{};              // all tiles but the pair; leaves out the kongs if the hand can't be split with them
    Indexes concealedTriplets;  // triplets of the concealed tiles if the last of `pairs` is the pair

    PatternHits hits{};
};

// How the hand was won: SituationChecks.cpp
void Banker(Win& win);
void SelfDrawAndConcealed(Win& win);
void LastTile(Win& win);
void KongBloom(Win& win);
void FirstTurnWin(Win& win);
void FirstTurnReady(Win& win);
void SingleWait(Win& win);
void RobbedKongAndReady(Win& win);

// The hand's sets and suits: ShapeChecks.cpp
void AllRuns(Win& win);
void ConcealedTriplets(Win& win);
void AllTriplets(Win& win);
void AllClaimed(Win& win);
void FourKongs(Win& win);
void Suits(Win& win);

// Tiles that are worth something: TileChecks.cpp
void Flowers(Win& win);
void OwnWinds(Win& win);
void Dragons(Win& win);
void FourWinds(Win& win);
void WindByWind(Win& win);
void GoldCards(Win& win);

}
