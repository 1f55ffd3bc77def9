/*
 * Keeps settings and points in maps ordered by monster number, so the last entry stands for the
 * newest monster. Settings must arrive before life values, and current points before spent ones,
 * because updates for unknown monsters are dropped.
 */
#include "models/contests/RankingMonsterModel.h"

#include "models/base/Lookup.h"

namespace Pv2 {

MonsterSetting RankingMonsterModel::GetMonsterSetting() const {
    return m_settings.empty() ? MonsterSetting() : m_settings.rbegin()->second;
}

bool RankingMonsterModel::GetMonsterAttackHistoryList(std::vector<MonsterAttackHistory>& out) const {
    out = m_history;
    return !out.empty();
}

bool RankingMonsterModel::GetMonsterFinalAttack(MonsterFinalAttack& attack, MonsterSetting& setting) {
    // The attack is removed before its setting is looked up. If that lookup fails, `attack` is
    // filled and gone from the queue all the same.
    if (m_finalAttacks.empty()) return false;
    attack = std::move(m_finalAttacks.front());
    m_finalAttacks.pop_front();
    return CopyEntry(m_settings, attack.index, setting);
}

MonsterAttackPoint RankingMonsterModel::GetMonsterPlayerAttackPoint() const {
    return m_points.empty() ? MonsterAttackPoint() : m_points.rbegin()->second;
}

int RankingMonsterModel::GetMonsterPlayerScore(int key) const { return m_points.contains(key) ? m_points.at(key).attackPoint : 0; }

void RankingMonsterModel::OnReceiveMonsterSetting(const MonsterSetting& setting) {
    m_settings[setting.monsterNo] = setting;
    m_listener.Tell(&RankingBaseModelCallbacks::OnRecvRankingMonsterSetting);
}

void RankingMonsterModel::OnReceiveMonsterLife(const MonsterLife& life) {
    // Without this check, `operator[]` would add a blank setting, which `GetMonsterSetting` could
    // return as the newest.
    if (!m_settings.contains(life.monsterNo)) return;
    m_settings[life.monsterNo].life = static_cast<std::int32_t>(life.life);
    m_listener.Tell(&RankingBaseModelCallbacks::OnRecvRankingMonsterLife);
}

void RankingMonsterModel::OnReceiveMonsterLocation(const MonsterLocation& location) {
    m_location = location;
    m_listener.Tell(&RankingBaseModelCallbacks::OnRecvRankingMonsterState);
}

void RankingMonsterModel::UpdatePlayerPoint(const MonsterAttackPoint& spent) {
    if (!m_points.contains(spent.value1)) return;
    std::int32_t& left = m_points[spent.value1].attackPoint;
    // Subtracts what was spent: 50 points less 20 leaves 30. The difference is formed in 64 bits.
    left = static_cast<std::int32_t>(std::int64_t{left} - spent.attackPoint);
}

}
