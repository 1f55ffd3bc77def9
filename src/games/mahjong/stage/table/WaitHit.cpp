/*
 * Animates the tiles of a thinking opponent: each call of `WaitHitProcess` lowers the raised tile,
 * moves one slot along the hand and raises the next. `WaitHitSortInit` has to run while the tiles
 * rest, since lifts and resets are both measured from the positions it stores. `WaitHitInit` then
 * picks the opponent and the first slot. Stopping only clears a flag, so the slot reached can
 * still be read afterwards.
 */
#include "games/mahjong/stage/table/WaitHit.h"

#include "games/mahjong/data/Game.h"
#include "games/mahjong/views/TableScene.h"

namespace LumoMJ {

void WaitHit::WaitHitSortInit() {
    for (const tagPLAYER_ori& player : Player) {
        for (int slot = 0; slot <= kLastSlot; ++slot) {
            const engine::Node* tile = m_table.SpritesOf(player).hPlayMJ[slot];
            m_homes[player.view][slot] = tile ? tile->Position() : engine::Vec2();
        }
    }
    m_player = nullptr;
    m_isActive = false;
    m_slot = 0;
}

void WaitHit::WaitHitInit(int seat, bool keep) {
    const tagPLAYER_ori& player = Player[seat];
    const bool isAnother = m_player && m_player != &player && player.view != 0;
    if (isAnother && player.bloodWin) return;
    if (player.view == 0 || (m_player && player.bloodWin)) return WaitHitEnd();
    if (isAnother) PutBack(player);

    // Finds the empty slot nearest the end, so that with `keep` the random start lies in the
    // unbroken run of tiles after it. With slots 0 to 5 empty, `first` is 6; if slot 15 is empty,
    // it is 15.
    int lastEmpty = kLastSlot;
    while (lastEmpty > 0 && player.hand[lastEmpty]) --lastEmpty;
    const int first = keep && lastEmpty < kLastSlot ? lastEmpty + 1 : kLastSlot;
    m_player = &player;
    m_slot = static_cast<int>(Chance().NextUint(first, kLastSlot));
    m_direction = -1;
    m_isActive = keep;
}

void WaitHit::WaitHitProcess() {
    if (!m_isActive || m_player->bloodWin || !m_player->hand[m_slot] || !m_table.SpritesOf(*m_player).hPlayMJ[m_slot]) return;
    const Hand& hand = m_player->hand;
    Place(*m_player, m_slot, 0);
    // At an end or a gap only the direction changes, so the same tile is raised once more before
    // the walk goes back.
    if (const int next = m_slot + m_direction; next >= 0 && next <= kLastSlot && hand[next])
        m_slot = next;
    else
        m_direction = -m_direction;

    constexpr float kLift = 20;
    // A tile stays down if it is the hand's only one besides that in `kDrawnSlot`.
    if (std::count(hand.begin(), hand.begin() + kDrawnSlot, Tile()) < kLastSlot) Place(*m_player, m_slot, kLift);
}

void WaitHit::WaitRestoreCard() {
    if (!m_player) return;
    for (const tagPLAYER_ori& player : Player) {
        if (player.view == 0) continue;
        if (player.bloodWin) return;
        PutBack(player);
    }
}

int WaitHit::GetWaitNowMJIndex() const { return m_player && m_player->hand[m_slot] ? m_slot : kLastSlot; }

void WaitHit::Place(const tagPLAYER_ori& player, int slot, float lift) {
    if (engine::Node* tile = m_table.SpritesOf(player).hPlayMJ[slot]) tile->SetPosition(m_homes[player.view][slot] + engine::Vec2{0, lift});
}

void WaitHit::PutBack(const tagPLAYER_ori& player) {
    for (int slot = 0; slot <= kLastSlot; ++slot) Place(player, slot, 0);
}

}
