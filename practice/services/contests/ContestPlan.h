#pragma once
#include "models/wire/contests/ContestRecords.h"
#include "practice/Prize.h"

namespace practice {

struct ContestAward {
    // The last rank that gets this award. The first is the one after the previous award's last rank.
    std::uint32_t lastRank = 1;
    Prize prize;

    void Fields(Velkor::FieldVisitor& v);
};

/// A contest as it is described in practice/world. Times are minutes from the platform's start.
struct ContestPlan {
    static constexpr char kSlot[] = "slot";

    std::wstring name;
    std::string theme;       // name of a room, or kSlot; empty means all games without a contest of their own
    std::uint32_t room = 0;  // if `theme` is empty: index of the room in each game that gets this contest
    // The contest's place in the room's list of contests. At the slot machine, 1 is the contest for the big bet, and 2 for the small one.
    std::uint32_t order = 1;
    bool inLobby = false;  // true if the contest is also in the lobby's own list of rankings, which no page shows
    Pv2::RankingType type = Pv2::RANKING_ACCUMULATION;
    std::int32_t begins = -60, ends = 7 * 24 * 60;
    std::uint32_t minStake = 0, maxStake = 0;  // only rounds with a stake between these count; 0 means no limit
    std::uint32_t pointValue = 1;              // coins that a player must win for a point
    std::uint32_t multiple = 1;
    std::int32_t multipleBegins = 0, multipleEnds = 0;
    std::uint32_t bestRounds = 3;       // number of rounds that count in a RANKING_ROUND
    std::uint32_t monsterLife = 20000;  // life of each monster in a RANKING_MONSTER
    // Rivals are invented players, whose scores grow with time. This is the best rival's score when the platform starts. Each further rival
    // has three quarters of the previous one's score. If the contest begins when the platform starts or later, all rivals start at 0.
    std::uint32_t rivalsBest = 50000;
    std::uint32_t rivalsPace = 10;  // about how fast the rivals' scores grow, in percent per hour
    bool hasHeadline = true;
    std::vector<ContestAward> awards = {{1, {.amount = 100000, .name = L"ｉ幣"}},
                                        {3, {.amount = 30000, .name = L"ｉ幣"}},
                                        {10, {.code = "00020002", .amount = 20, .name = L"鑽石"}},
                                        {15, {.amount = 2000, .name = L"ｉ幣"}}};

    void Fields(Velkor::FieldVisitor& v);
};

}
