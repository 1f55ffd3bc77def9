#pragma once
#include "models/wire/contests/ContestRecords.h"
#include "practice/Prize.h"

namespace practice {

struct ContestAward {
    std::uint32_t lastRank = 1;  // for the ranks behind the award before it, up to this one
    Prize prize;

    void Fields(Velkor::FieldVisitor& v);
};

/// A contest as the world's file has it. Times are minutes from the platform's start.
struct ContestPlan {
    static constexpr char kSlot[] = "slot";

    std::wstring name;
    std::string theme;        // a room, or kSlot; empty: one in every game that names none of its rooms
    std::uint32_t room = 0;   // which of such a game's rooms
    std::uint32_t order = 1;  // its place among the rankings of its room; the slot's mode
    bool inLobby = false;     // the lobby's ranking channel lists it too
    Pv2::RankingType type = Pv2::RANKING_ACCUMULATION;
    std::int32_t begins = -60, ends = 7 * 24 * 60;
    std::uint32_t minStake = 0, maxStake = 0;  // 0, 0: any
    std::uint32_t pointValue = 1;              // coins won that give a point
    std::uint32_t multiple = 1;
    std::int32_t multipleBegins = 0, multipleEnds = 0;
    std::uint32_t bestRounds = 3;       // of a round ranking
    std::uint32_t monsterLife = 20000;  // of each monster
    std::uint32_t rivalsBest = 50000;   // each further rival has three quarters of the one before
    std::uint32_t rivalsPace = 10;      // percent of that an hour, about
    bool hasHeadline = true;
    std::vector<ContestAward> awards = {{1, {.amount = 100000, .name = L"ｉ幣"}},
                                        {3, {.amount = 30000, .name = L"ｉ幣"}},
                                        {10, {.code = "00020002", .amount = 20, .name = L"鑽石"}},
                                        {15, {.amount = 2000, .name = L"ｉ幣"}}};

    void Fields(Velkor::FieldVisitor& v);
};

}
