#pragma once
#include "practice/Module.h"
#include "practice/services/contests/ContestPlan.h"
#include "practice/services/contests/Monster.h"

namespace practice {

/// The ranking of a contest: all players who have a score, the best first.
struct Standing {
    std::int32_t RankOf(std::uint32_t accountId) const;  // 0 if the account has no score
    Pv2::TopPlayerInfo Top() const;
    Pv2::PlayerRankInfo For(std::uint32_t accountId) const;
    std::vector<Pv2::RankInfo> Ranks(std::int32_t first, std::int32_t last) const;  // leaves out ranks that nobody has

    std::vector<Pv2::PlayerInfo> players;
};

/// One contest, with the scores of its players and the descriptions that clients get.
class Contest {
public:
    struct Entry {
        std::wstring nickname;
        std::int32_t score = 0;
        std::uint32_t rounds = 0;
        std::int32_t lastRound = 0;
        std::vector<std::int32_t> bestRounds;  // scores, the best first
    };

    Contest(Hub& hub, std::uint32_t id, ContestPlan plan, std::uint32_t themeId);

    bool IsRunning() const;
    bool IsOver() const { return m_isOver; }
    std::uint32_t Multiple() const;  // factor by which scores are multiplied now

    bool Count(const Round& round);  // false if the round doesn't count in this contest
    void End();                      // the scores stay as they are now

    Entry EntryOf(const Player& player) const;
    Standing GetStanding() const;
    Pv2::TopPlayerInfo Entrants() const;  // the players that are shown while nobody has a score yet
    const Prize* AwardOf(std::uint32_t rank) const;

    const Pv2::RankingInfo& Info() const { return m_info; }
    std::string Url() const;
    Pv2::ConditionDescriptionGroup Descriptions() const;
    Pv2::AwardDescriptionGroup Awards() const;
    std::vector<Pv2::ExAwardData> ExAwards() const;
    std::vector<Pv2::ConditionData> Conditions() const;

    const std::uint32_t id;
    const ContestPlan plan;
    const std::uint32_t themeId;
    std::optional<Monster> monster;

private:
    std::int32_t ScoreOf(const Round& round) const;
    std::wstring StakesText() const;

    Hub& m_hub;
    Pv2::RankingInfo m_info;
    bool m_isOver = false;
    std::map<std::uint32_t, Entry> m_entries;  // by account id
};

}
