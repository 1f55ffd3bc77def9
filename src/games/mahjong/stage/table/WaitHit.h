#pragma once
#include <array>

#include "engine/Geometry.h"
#include "games/mahjong/data/PlayerRecord.h"

namespace LumoMJ {

class TableScene;

/// While another player thinks, a lift walks along his tiles; his discard then comes from the lifted slot. A member of the table.
class WaitHit {
public:
    explicit WaitHit(TableScene& table) : m_table(table) {}

    void WaitHitSortInit();                 // the tiles stand at their homes now
    void WaitHitInit(int seat, bool keep);  // without `keep` it only chooses a slot
    void WaitHitProcess();                  // one step
    void WaitHitEnd() { m_isActive = false; }
    void WaitRestoreCard();
    int GetWaitNowMJIndex() const;

private:
    static constexpr int kLastSlot = 15;

    void Place(const tagPLAYER_ori& player, int slot, float lift);
    void PutBack(const tagPLAYER_ori& player);

    TableScene& m_table;
    std::array<std::array<engine::Vec2, kLastSlot + 1>, kSeats> m_homes{};  // by view
    const tagPLAYER_ori* m_player = nullptr;
    bool m_isActive = false;
    int m_slot = 0, m_direction = -1;
};

}
