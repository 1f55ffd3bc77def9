#pragma once
#include <map>

#include "models/contests/RankingBaseModel.h"
#include "models/wire/contests/MonsterRecords.h"

namespace Pv2 {

/// A ranking in which the players attack one numbered monster after the other.
class RankingMonsterModel : public RankingBaseModel {
public:
    using RankingBaseModel::RankingBaseModel;

    MonsterSetting GetMonsterSetting() const;  // the newest monster's setting
    const MonsterLocation& GetMonsterLocation() const { return m_location; }
    unsigned GetMonsterState() const { return m_location.state; }
    const Velkor::DateTime& GetMonsterAppearTime() const { return m_location.time; }
    bool GetMonsterAttackHistoryList(std::vector<MonsterAttackHistory>& out) const;
    /// Removes the oldest final attack from the queue. Returns false if there is none, or if its monster is unknown.
    bool GetMonsterFinalAttack(MonsterFinalAttack& attack, MonsterSetting& setting);
    MonsterAttackPoint GetMonsterPlayerAttackPoint() const;  // the player's points against the newest monster
    int GetMonsterPlayerScore() const { return GetMonsterPlayerAttackPoint().attackPoint; }
    int GetMonsterPlayerScore(int key) const;

    void OnReceiveMonsterSetting(const MonsterSetting& setting);
    void OnReceiveMonsterLife(const MonsterLife& life);
    void OnReceiveAttackHistory(const MonsterAttackHistory& attack) { m_history.push_back(attack); }
    void OnReceiveAttackHistory(const std::vector<MonsterAttackHistory>& attacks) { m_history = attacks; }
    void OnReceiveMonsterLocation(const MonsterLocation& location);
    void OnReceiveFinalAttack(const MonsterFinalAttack& attack) { m_finalAttacks.push_back(attack); }
    void OnReceiveAttackPoint(const MonsterAttackPoint& spent) { UpdatePlayerPoint(spent); }
    void OnReceiveErrorAttack(const MonsterAttackPoint&) {}
    void OnReceiveCurrentAttack(const MonsterAttackPoint& point) { m_points[point.value1] = point; }
    void OnReceiveCurrentScore(const NewScoreWithDescription&) {}
    void OnReceiveCurrentScore(const MonsterTopPlayer&) {}
    void UpdatePlayerPoint(const MonsterAttackPoint& spent);

private:
    MonsterLocation m_location;
    std::vector<MonsterAttackHistory> m_history;
    std::deque<MonsterFinalAttack> m_finalAttacks;
    std::map<std::int32_t, MonsterSetting> m_settings;
    std::map<std::int32_t, MonsterAttackPoint> m_points;
};

}
