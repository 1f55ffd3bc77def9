#pragma once
#include <map>
#include <optional>

#include "models/wire/contests/MonsterRecords.h"

namespace practice {

struct Account;

/// The monster that the players of a monster contest fight. Their scores take its life. After its defeat, the next one appears.
class Monster {
public:
    Monster(std::uint32_t rankingId, std::uint32_t life, const Velkor::DateTime& appears);

    void Attack(const Account& attacker, std::int32_t points, const Velkor::DateTime& now);

    Pv2::MonsterSetting Setting() const;
    Pv2::MonsterLife Life() const { return {m_rankingId, m_number, static_cast<std::uint32_t>(m_life)}; }
    Pv2::MonsterLocation Location() const { return {m_rankingId, m_number, 1, m_appeared}; }
    Pv2::MonsterAttackPoint PointsOf(const Account& attacker) const;                     // points against the current monster
    const std::vector<Pv2::MonsterAttackHistory>& Attacks() const { return m_attacks; }  // the latest attacks, the oldest first
    // Empty unless the last attack defeated a monster.
    const std::optional<Pv2::MonsterFinalAttack>& FinalAttack() const { return m_final; }

private:
    const std::uint32_t m_rankingId;
    const std::int32_t m_fullLife;
    std::int32_t m_number = 1, m_life;
    Velkor::DateTime m_appeared;
    std::map<std::uint32_t, std::int32_t> m_points;  // by account id
    std::vector<Pv2::MonsterAttackHistory> m_attacks;
    std::optional<Pv2::MonsterFinalAttack> m_final;
};

}
