/*
 * Keeps the life of the current monster and the points of its attackers, and replaces a defeated
 * monster at once with the next one at full life.
 */
#include "practice/services/contests/Monster.h"

#include "practice/World.h"

namespace practice {
namespace {

constexpr std::size_t kAttacksKept = 20;

}

Monster::Monster(std::uint32_t rankingId, std::uint32_t life, const Velkor::DateTime& appears)
    : m_rankingId(rankingId), m_fullLife(static_cast<std::int32_t>(life)), m_life(m_fullLife), m_appeared(appears) {}

void Monster::Attack(const Account& attacker, std::int32_t points, const Velkor::DateTime& now) {
    // Points beyond the remaining life are lost: 50 points against a life of 30 do 30 harm, and
    // the next monster starts unhurt.
    const std::int32_t harm = std::min(points, m_life);
    m_life -= harm;
    m_points[attacker.id] += harm;
    if (m_attacks.size() == kAttacksKept) m_attacks.erase(m_attacks.begin());
    m_attacks.push_back({m_rankingId, m_number, attacker.id, attacker.nickname, harm, now});

    m_final.reset();
    if (m_life > 0) return;
    // The blow must be recorded before the number goes up, because it belongs to the defeated
    // monster.
    m_final = {m_rankingId, attacker.id, attacker.nickname, m_number, 0, harm, {}};
    ++m_number;
    m_life = m_fullLife;
    m_appeared = now;
    m_points.clear();
}

Pv2::MonsterSetting Monster::Setting() const {
    return {.rankingId = m_rankingId, .monsterNo = m_number, .life = m_life, .value1 = m_fullLife};
}

Pv2::MonsterAttackPoint Monster::PointsOf(const Account& attacker) const {
    const auto points = m_points.find(attacker.id);
    return {m_number, m_rankingId, attacker.id, points == m_points.end() ? 0 : points->second, attacker.nickname};
}

}
