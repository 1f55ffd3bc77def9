#pragma once
#include <array>

#include "engine/Geometry.h"
#include "games/mahjong/data/PlayerRecord.h"

namespace LumoMJ {

class TableScene;

/// The animation while an opponent thinks: it raises one of their tiles after another. Their discard then usually comes
/// from the raised slot.
class WaitHit {
public:
    explicit WaitHit(TableScene& table) : m_table(table) {}

    void WaitHitSortInit();  // saves the current positions of the tiles as their normal ones
    /// Starts the animation at a random tile of this opponent. Without `keep`, stops it, and forgets the slot that it has reached. If
    /// `seat` is the local player's, only stops it.
    void WaitHitInit(int seat, bool keep);
    void WaitHitProcess();  // raises the next tile of the opponent who is thinking
    void WaitHitEnd() { m_isActive = false; }
    void WaitRestoreCard();         // lowers the opponents' tiles
    int GetWaitNowMJIndex() const;  // returns the slot that the animation has reached; 15 if there is none

private:
    static constexpr int kLastSlot = 15;

    void Place(const tagPLAYER_ori& player, int slot, float lift);
    void PutBack(const tagPLAYER_ori& player);

    TableScene& m_table;
    std::array<std::array<engine::Vec2, kLastSlot + 1>, kSeats> m_homes{};  // normal positions of the tiles, by screen seat and slot
    const tagPLAYER_ori* m_player = nullptr;
    bool m_isActive = false;
    int m_slot = 0, m_direction = -1;
};

}
