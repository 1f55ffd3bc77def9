#pragma once
#include <array>

#include "games/mahjong/data/PlayerRecord.h"
#include "games/mahjong/stage/roles/RoleInfo.h"

namespace LumoMJ {

/// The four figures at a table, by view, with their motions and voices. The own one is a sprite of the HUD. A member of the table.
class SeatRoles {
public:
    static constexpr int kNobody = -1, kAllOthers = 255;  // whom an action concerns

    explicit SeatRoles(engine::Node& table) : m_table(table) {}

    void Build(engine::Sprite* ownSprite, engine::Vec2 ownPoint);  // from the player records; `ownSprite` may be null
    void PlayerSeatUpdate();                                       // the records' views have changed
    void TearDown();

    void PlayRoleAction(int seat, int target, int action, float delay);
    void PlayConverAction(const tagPLAYER_ori& player, int action);  // his answer to it
    void PlayerRoleSayMJ(int seat, Tile tile);
    void PlayAll(int motion, int mode);
    void Rest();  // all begin to idle
    void Stop();

    const std::array<MMJ::RoleInfo, kSeats>& ByView() const { return m_roles; }

private:
    MMJ::RoleInfo& Describe(int seat, const char* caller);
    static void Dress(MMJ::RoleInfo& role, int view);
    void React(int target, int seat, int action);
    static void Say(MMJ::RoleInfo& role, const std::string& file);

    engine::Node& m_table;
    std::array<MMJ::RoleInfo, kSeats> m_roles;
};

}
