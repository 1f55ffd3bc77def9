/*
 * Finds the waits that remain after a discard, values a win with each, and fills the `MjNotify`
 * panel with them. `CountTai` and `CountFan` take the same path: `FindWaits` fills `m_waits`,
 * `ValueWaits` adds one entry to `m_tai` for each wait, and `FillEntry` writes both to the panel
 * by their common index. `m_remaining` is kept apart from this: it starts at four copies of each
 * kind, and `MarkPai` takes one off for a tile that has been seen.
 */
#include "games/mahjong/views/hand/HandTips.h"

#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

namespace Trace = Velkor::Trace;

// May be null; `ValueWaits` and `showTinCard` test for that.
MjNotify* HandTips::Panel() const { return m_hand.Table().getMjNotify(); }

// --- Finding the tips

bool HandTips::TryDiscard(int slot, bool show, bool keepHand) {
    tagPLAYER_ori& own = OwnPlayer();
    m_hand.UseRecord(own);
    const auto seatWind = static_cast<std::uint8_t>(own.seatWind);
    taiCounter.settings.roundWind = seatWind;
    taiCounter.settings.streak = PlayDataMgr::Instance()->getIsCycle() ? gp->cycleCounter : 0;
    fanCounter.settings = {seatWind, gp->handWind, Player[gp->currentSeat].userId};
    // An empty slot can't be discarded, so the answer comes from the last search.
    if (!m_hand.TileAt(slot)) return !m_waits.empty();

    // The discard is only tried out: the record is changed for the check and must be restored
    // afterwards.
    const Hand held = own.hand;
    // The drawn tile takes the place of the discard. With `keepHand`, the hand is checked as it
    // is.
    if (!keepHand) own.hand[slot] = own.hand[kDrawnSlot];
    const bool isReady = m_hand.checkNotifyTinCard(show);
    own.hand = held;
    return isReady;
}

bool HandTips::CountTai() {
    std::string tiles = "玩家手牌:";
    for (const Tile tile : m_hand.Record().hand) tiles += ReadCard(tile) + ".";
    Trace::WriteInfo("[%s]:%s", "checkNotifyTinCard", tiles);

    // Reset before the search, so that a hand that isn't ready reports 0 copies.
    m_NotifyHuNum = 0;
    if (!FindWaits(false)) return false;
    ValueWaits([this] {
        taiCounter.CalculateResult(Player, *gp, GetSelfIndex(), PlayDataMgr::Instance()->getGoldCardTai());
        return taiCounter.GetTotalResultTai();
    });
    // Runs over `m_tai` and not `m_waits`: without a panel, `ValueWaits` leaves `m_tai` empty, and
    // `FillEntry`, which needs the panel, isn't reached.
    for (int index = 0; index < std::ssize(m_tai); ++index) {
        FillEntry(index, "checkNotifyTinCard");
        // Two waits with 3 and 1 unseen copies add up to 4.
        m_NotifyHuNum += Remaining(m_waits[index]);
        Trace::WriteInfo("m_NotifyHuNum %d", m_NotifyHuNum);
    }
    return true;
}

bool HandTips::CountFan() {
    if (!FindWaits(m_hand.IsBloody())) return false;
    ValueWaits([this] {
        std::string wording;
        fanCounter.CalculateResult(Player, GetSelfIndex());
        return fanCounter.GetTotalResultTai(m_hand.Table().getGameType(), wording);
    });
    for (int index = 0; index < std::ssize(m_tai); ++index) FillEntry(index, nullptr);
    return true;
}

bool HandTips::FindWaits(bool checkLack) {
    // The old values belong to the old waits, so they go even if no new wait is found.
    m_tai.clear();
    m_waits = CanTin(m_hand.Record().hand, m_hand.Record(), *gp, checkLack);
    if (!m_waits.empty()) Trace::WriteInfo("可形成 %d 洞", m_waits.size());
    return !m_waits.empty();
}

void HandTips::ValueWaits(const std::function<int()>& count) {
    if (!Panel()) return Trace::WriteInfo("ERROR!! m_mjNotify 未建立");
    Panel()->setShowCardNum(static_cast<int>(m_waits.size()));
    // A reference into the record, because the counters read the hand from there. Each wait in
    // turn lies in the drawn tile's slot, as if the player had just won with it, and the real tile
    // is put back at the end.
    Tile& winning = m_hand.Record().hand[kDrawnSlot];
    const Tile drawn = winning;
    for (const Tile wait : m_waits) {
        winning = wait;
        m_tai.push_back(count());
    }
    winning = drawn;
}

void HandTips::FillEntry(int index, const char* caller) {
    const Tile wait = m_waits[index];
    const int remaining = Remaining(wait);
    // `CountFan` passes null to leave out this trace.
    if (caller) Trace::WriteInfo("[%s] %s, fanNum:%d, RemainCardNum:%d", caller, ReadCard(wait), m_tai[index], remaining);
    Panel()->PlayAndPause(index, m_tai[index], remaining);
    engine::Node* entry = Panel()->GetEntry(index);
    // The last argument is true if the player has already seen all four copies of the wait.
    if (engine::Node* tile = entry ? entry->Find("cardBg") : nullptr) NotifyMjWordAddMjUnit(*tile, TileFace(wait), remaining < 1);
}

// --- Showing the tips

void HandTips::CheckNotify(int slot) {
    Panel()->Clear();
    // The panel is already cleared here, so raising a tile without a corner mark removes the tips
    // of the previous one.
    if (!HasCornerMark(m_hand.SpriteAt(slot))) return;
    m_hand.setTinCard(slot, true) ? TinMenuOpen(MjNotify::AtPickedTile, false) : setTinCancel();
}

void HandTips::TinMenuOpen(int mode, bool force) {
    if (force || !Panel()->isReadyToTin()) Panel()->Open(mode);
}

bool HandTips::showTinCard() {
    if (!Panel() || Panel()->getShowCardNum() == 0) return false;
    // Must come before the loop, which writes the unseen copies to the panel.
    m_hand.Table().RefreshTinCard();
    for (int index = 0; index < std::ssize(m_tai); ++index) FillEntry(index, "showTinCard");
    return true;
}

void HandTips::OpenTinCardTips() {
    // Brings the entries up to date first; without waits to show, the button does nothing.
    if (!showTinCard()) return;
    GameItem& hud = *m_hand.Table().getGameItem();
    if (Panel()->isShowTinCardTips()) {
        Panel()->closeTinCardTips();
        hud.btnHuTipNomalStatus();
    } else {
        Panel()->Open(MjNotify::AtTipsButton);
        hud.btnHuTipGoldStatus();
    }
}

void HandTips::CloseTinCardTips() { Panel()->closeTinCardTips(); }

void HandTips::setTinCancel() {
    GameItem& hud = *m_hand.Table().getGameItem();
    hud.MJNotifyBtnCloseStatus();
    hud.btnHuTipNomalStatus();
    Panel()->End();
}

void HandTips::TinClear() {
    setTinCancel();
    Panel()->Clear();
}

void HandTips::resetMjNotify() {
    if (m_hand.IsBloody() && m_hand.setTinCard(kDrawnSlot, true)) TinMenuOpen(MjNotify::AtPickedTile, false);
}

// --- Counting the copies of each tile that the player hasn't seen yet

void HandTips::MarkPai(int rank, int suit) {
    // The test keeps tiles that are no valid kind from being used as an index. After two calls for
    // the same tile, 2 of the 4 copies remain.
    if (const Tile tile = Tile::Of(suit, rank); tile.IsKind()) --m_remaining[tile.Index()];
}

void HandTips::CheckCard() const {
    constexpr int kNumberKinds = 27;
    const bool usesAll = m_hand.Table().getGameType() != 0;  // bloody mode has only these kinds, and draws all tiles
    for (int kind = 0; kind < (usesAll ? kNumberKinds : kKinds); ++kind) {
        // A count below 0 means that more than four copies of a kind were marked. If all tiles are
        // drawn, a count above 0 is an error too.
        if (usesAll ? m_remaining[kind] != 0 : m_remaining[kind] < 0)
            Trace::WriteInfo(" ERROR CARD_CHECK    CARD_CHECK   CARD_CHECK    %d ", kind);
    }
}

}
