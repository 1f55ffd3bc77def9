/*
 * Keeps the scores of one contest and turns its plan into the lists and texts for clients. Count
 * filters a round by theme, stake and time, has ScoreOf convert it to points and stores them in
 * the player's entry. GetStanding merges the entries with the rivals and sorts them; Standing's
 * methods rely on that order, because a rank is just a position in the list. End freezes players
 * and rivals alike, by refusing further rounds and fixing the end time.
 */
#include "practice/services/contests/Contest.h"

#include <numeric>

#include "core/text/Format.h"
#include "practice/Hub.h"

namespace practice {
namespace {

using std::to_wstring;

// Negative scores become 0 and fractions are cut off. Callers calculate in double, so that a sum
// beyond the 32-bit range is capped here instead of overflowing.
std::int32_t Capped(double score) { return static_cast<std::int32_t>(std::clamp<double>(score, 0, INT32_MAX)); }

}

std::int32_t Standing::RankOf(std::uint32_t accountId) const {
    const auto found = std::ranges::find(players, accountId, &Pv2::PlayerInfo::accountId);
    // Players with equal scores still get different ranks, by their order in the list.
    return found == players.end() ? 0 : static_cast<std::int32_t>(found - players.begin()) + 1;
}

Pv2::TopPlayerInfo Standing::Top() const {
    Pv2::TopPlayerInfo top;
    std::copy_n(players.begin(), std::min(players.size(), top.players.size()), top.players.begin());
    return top;
}

Pv2::PlayerRankInfo Standing::For(std::uint32_t accountId) const {
    Pv2::PlayerRankInfo info;
    info.topPlayerInfo = Top();
    info.myRank = RankOf(accountId);
    if (info.myRank) info.myScore = players[info.myRank - 1].score;
    // The index just past the player ahead. Rank 3 gives 2, so `players[1]` is shown. An account
    // without a score is treated as if it came after the last player, and the leader has nobody
    // ahead.
    const std::size_t ahead = info.myRank ? info.myRank - 1 : players.size();
    if (ahead) {
        info.befoerPlayerScore = players[ahead - 1].score;
        info.befoerPlayerNickname = players[ahead - 1].nickname;
    }
    return info;
}

std::vector<Pv2::RankInfo> Standing::Ranks(std::int32_t first, std::int32_t last) const {
    std::vector<Pv2::RankInfo> ranks;
    for (std::int32_t rank = std::max(first, 1); rank <= last && rank <= std::ssize(players); ++rank)
        ranks.push_back({rank, players[rank - 1].score, players[rank - 1].nickname});
    return ranks;
}

Contest::Contest(Hub& hub, std::uint32_t id, ContestPlan contestPlan, std::uint32_t themeId)
    : id(id), plan(std::move(contestPlan)), themeId(themeId), m_hub(hub) {
    // Plan times count from the calendar's start, so the default -60 is an hour before it.
    // `contestPlan` has been moved from by now; use `plan` in this body.
    const auto at = [&](std::int32_t minutes) { return hub.calendar.Start() + std::chrono::minutes(minutes); };
    m_info.type = plan.type;
    m_info.name = plan.name;
    m_info.startTime = at(plan.begins);
    m_info.endTime = at(plan.ends);
    if (plan.multiple > 1) m_info.multipleInfo = {plan.multiple, at(plan.multipleBegins), at(plan.multipleEnds)};
    if (plan.type == Pv2::RANKING_MONSTER) monster.emplace(id, plan.monsterLife, m_info.startTime);
}

// The end time isn't checked: rounds count until End is called.
bool Contest::IsRunning() const { return !m_isOver && m_info.startTime <= m_hub.calendar.Now(); }

std::uint32_t Contest::Multiple() const {
    const Pv2::ScoreMultipleData& period = m_info.multipleInfo;
    const Velkor::DateTime now = m_hub.calendar.Now();
    return period.startTime <= now && now < period.endTime ? period.multiple : 1;
}

// Scores

std::int32_t Contest::ScoreOf(const Round& round) const {
    // Coins that don't fill a whole point are dropped before the multiplier applies. With 1000
    // coins a point, a net win of 2500 is 2 points, or 4 in a period of double scores. A loss ends
    // up as 0 unless extra points outweigh it.
    const std::int64_t points = plan.type == Pv2::RANKING_TICKET ? 1 : round.money / plan.pointValue + round.extraPoints;
    return Capped(static_cast<double>(points) * Multiple());
}

bool Contest::Count(const Round& round) {
    const bool isAdmitted = plan.minStake <= round.stake && (!plan.maxStake || round.stake <= plan.maxStake);
    if (round.themeId != themeId || !isAdmitted || !IsRunning()) return false;

    // The entry is created at the first admitted round, even if that scores 0; GetStanding leaves
    // such players out.
    Entry& entry = m_entries[round.player.account.id];
    entry.nickname = round.player.account.nickname;
    entry.lastRound = ScoreOf(round);
    ++entry.rounds;
    if (plan.type == Pv2::RANKING_ROUND) {
        // With three best rounds, 600 added to 900, 500, 200 pushes out the 200 and makes the
        // score 2000. One round is added at a time, so removing one is enough.
        entry.bestRounds.push_back(entry.lastRound);
        std::ranges::sort(entry.bestRounds, std::greater());
        if (entry.bestRounds.size() > plan.bestRounds) entry.bestRounds.pop_back();
        entry.score = Capped(std::accumulate(entry.bestRounds.begin(), entry.bestRounds.end(), 0.0));
    } else {
        entry.score = Capped(static_cast<double>(entry.score) + entry.lastRound);
    }
    if (monster && entry.lastRound) monster->Attack(round.player.account, entry.lastRound, m_hub.calendar.Now());
    return true;
}

void Contest::End() {
    // Ending early moves the end time back to now, which also stops the rivals' growth in
    // GetStanding. A contest that ends late keeps its planned end.
    m_info.endTime = std::min(m_info.endTime, m_hub.calendar.Now());
    m_isOver = true;
}

Contest::Entry Contest::EntryOf(const Player& player) const {
    const auto found = m_entries.find(player.account.id);
    return found == m_entries.end() ? Entry() : found->second;
}

// The scores of the rivals, who are invented players, are calculated from the time. So nothing needs to be done when the calendar moves
// forward.
Standing Contest::GetStanding() const {
    Standing standing;
    // Growth starts no earlier than the platform. For a contest that began before, the rivals'
    // head start below stands for the earlier time.
    const Velkor::DateTime from = std::max(m_info.startTime, m_hub.calendar.Start());
    const std::int64_t minutes = (std::min(m_hub.calendar.Now(), m_info.endTime) - from).TotalSeconds() / 60;
    const std::vector<Rival>& rivals = m_hub.world.rivals;
    double strength = plan.rivalsBest;
    for (std::size_t place = 0; place < rivals.size(); ++place, strength *= 0.75) {
        const Rival& rival = rivals[(place + id * 7) % rivals.size()];  // so that not all contests have the same leader
        // Gives 0.5, 1 or 1.5 depending on the id, so rivals can overtake each other and the list
        // needs sorting afterwards.
        const double eagerness = 0.5 * static_cast<double>(1 + rival.id % 3);
        const double gained = static_cast<double>(std::max<std::int64_t>(minutes, 0)) / 60 * plan.rivalsPace / 100 * eagerness;
        // After two hours at 10 percent and an eagerness of 1, the first rival has gained 0.2 of
        // 50000: 10000 points, or 60000 with the head start.
        standing.players.push_back({rival.id, rival.nickname, Capped(strength * ((plan.begins < 0 ? 1 : 0) + gained))});
    }
    for (const auto& [account, entry] : m_entries) standing.players.push_back({account, entry.nickname, entry.score});
    std::erase_if(standing.players, [](const Pv2::PlayerInfo& player) { return player.score == 0; });
    // The sort is stable, so in a tie rivals come before real players, who are in order of account
    // id.
    std::ranges::stable_sort(standing.players, std::greater(), &Pv2::PlayerInfo::score);
    return standing;
}

Pv2::TopPlayerInfo Contest::Entrants() const {
    Standing entrants;
    for (const Rival& rival : m_hub.world.rivals) entrants.players.push_back({rival.id, rival.nickname, 0});
    return entrants.Top();
}

const Prize* Contest::AwardOf(std::uint32_t rank) const {
    // Awards must be in ascending order of `lastRank`, since the first match is taken. By default
    // rank 2 gets the award up to rank 3, and rank 16 gets none. Pass ranks from 1: a 0 would
    // match the first award.
    for (const ContestAward& award : plan.awards) {
        if (rank <= award.lastRank) return &award.prize;
    }
    return nullptr;
}

// Descriptions

std::string Contest::Url() const { return Velkor::Sprintf("http://127.0.0.1:%u/contest?id=%u", m_hub.FindServer("web").Port(), id); }

std::wstring Contest::StakesText() const {
    // A maximum of 0 means no upper limit. Equal limits are shown as one number, others as a range
    // such as 100~500.
    if (plan.maxStake == 0) return plan.minStake ? L"底注 " + to_wstring(plan.minStake) + L" 以上" : L"不限底注";
    return L"底注 " + to_wstring(plan.minStake) + (plan.minStake == plan.maxStake ? L"" : L"~" + to_wstring(plan.maxStake));
}

Pv2::ConditionDescriptionGroup Contest::Descriptions() const {
    std::wstring point = plan.type == Pv2::RANKING_TICKET ? L"每玩一局" : L"每淨贏 " + to_wstring(plan.pointValue) + L" ｉ幣";
    if (plan.type == Pv2::RANKING_ROUND) point = L"取最佳 " + to_wstring(plan.bestRounds) + L" 局，" + point;
    Pv2::ConditionDescriptionGroup lines = {{1, point, 1}};
    if (plan.multiple > 1) lines.push_back({2, L"加倍時段內", static_cast<std::int32_t>(plan.multiple)});
    return lines;
}

Pv2::AwardDescriptionGroup Contest::Awards() const {
    Pv2::AwardDescriptionGroup lines;
    std::uint32_t first = 1;
    for (const auto& [last, prize] : plan.awards) {
        // The headline has rank 0 and repeats the first prize. The list is empty just in the first
        // pass, so it's added once.
        if (plan.hasHeadline && lines.empty()) lines.push_back({0, prize.name, to_wstring(prize.amount)});
        const std::wstring ranks = to_wstring(first) + (first == last ? L"" : L"~" + to_wstring(last));
        lines.push_back({static_cast<std::int32_t>(first), L"第" + ranks + L"名", prize.Text()});
        first = last + 1;
    }
    return lines;
}

std::vector<Pv2::ExAwardData> Contest::ExAwards() const {
    std::vector<Pv2::ExAwardData> awards;
    // Each range starts after the previous one's end: the default awards give 1 to 1, 2 to 3, 4 to
    // 10 and 11 to 15.
    for (const auto& [last, prize] : plan.awards)
        awards.push_back({awards.empty() ? 1 : awards.back().secondValue + 1, last, prize.code, prize.name, prize.amount});
    return awards;
}

std::vector<Pv2::ConditionData> Contest::Conditions() const { return {{plan.minStake, plan.maxStake, 0, StakesText(), 0}}; }

}
