#pragma once
#include <array>

#include "games/mahjong/data/PlayerRecord.h"
#include "games/mahjong/stage/roles/RoleInfo.h"

namespace LumoMJ {

/// The figures of the four players, with their motions and voices. The local player's sprite belongs to the HUD.
class SeatRoles {
public:
    static constexpr int kNobody = -1, kAllOthers = 255;  // values of `target`, which is otherwise a server seat

    explicit SeatRoles(engine::Node& table) : m_table(table) {}

    void Build(engine::Sprite* ownSprite, engine::Vec2 ownPoint);  // creates the figures from the player records; `ownSprite` may be null
    void PlayerSeatUpdate();                                       // must be called after the players' screen seats have changed
    void TearDown();

    /// The figure at `seat` plays the action, with a voice. The figures of `target` react `delay` + 1 seconds later.
    void PlayRoleAction(int seat, int target, int action, float delay);
    void PlayConverAction(const tagPLAYER_ori& player, int action);  // shows how this player reacts to another player's action
    void PlayerRoleSayMJ(int seat, Tile tile);
    void PlayAll(int motion, int mode);
    void Rest();  // all figures start to idle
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
