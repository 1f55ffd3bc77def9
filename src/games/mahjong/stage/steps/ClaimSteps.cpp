/*
 * Plays out chows, pungs, kongs and ready declarations as rows of sub-steps, each with a method, a
 * wait in seconds and the row that follows. For a claimed discard, the tile first goes into the
 * actor's drawn slot, then the meld's tiles leave the hand, the meld is saved and the hand is
 * redrawn. The local player's tiles are removed by kind, opponents' tiles by number. After a chow
 * or pung the turn opens for a discard; the kong steps end without opening one.
 */
#include "games/mahjong/stage/steps/ClaimSteps.h"

#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/stage/steps/DealSteps.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/effects/Effect.h"
#include "games/mahjong/views/effects/Lichi.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

using Velkor::Trace::WriteInfo;

// --- What the melds share

bool MeldStep::Prepare() {
    // FindActor leaves its result in `m_seat`, so the discarder is looked up first and saved
    // before the second call overwrites it. In the other order, the discarder would be treated as
    // the one who melds.
    if (!FindActor(Move().source)) return false;
    m_source = m_seat;
    if (!FindActor(Move().actor) || !Require(Claimed().IsKind(), Claimed())) return false;
    gp->currentSeat = m_seat;
    return true;
}

void MeldStep::BeginClaim() const {
    CheckSelfMJCard(Table(), OwnPlayer());
    gp->claimMade = true;
}

void MeldStep::Announce(int effect, int motion) const {
    PlayEffect(effect);
    // The discarder is passed as the target, so that figure reacts 1 second after the claim.
    Table().PlayRoleAction(m_seat, m_source, motion, 0);
}

void MeldStep::HideDiscard() const { Table().Discard(Player[m_source].view).Hide(); }

// Empties up to `most` slots holding this tile and returns how many it found. The other tiles stay
// where they are, so gaps remain until the hand is sorted. With three equal tiles and `most` = 1,
// the first is cleared and the result is 1.
int MeldStep::RemoveOwn(Tile tile, int most) const {
    int found = 0;
    for (Tile& held : Actor().hand) {
        if (held != tile || found == most) continue;
        held = {};
        ++found;
    }
    return found;
}

// Empties the drawn slot, where the claimed tile was put, and then the first `count` filled slots.
// Empty slots don't use up the count. A chow passes 2 and so takes three tiles in all.
void MeldStep::RemoveOthers(int count) const {
    Actor().hand[kDrawnSlot] = {};
    for (Tile& held : Actor().hand) {
        if (held && count-- > 0) held = {};
    }
}

void MeldStep::ShowHandToDiscardFrom() const {
    tagPLAYER_ori& player = Actor();
    if (IsOwn()) PlayDataMgr::Instance()->setIsNeedAlongsideCard(true);
    PlayerResortMJ(player.hand);
    PlayerShiftMJ(player.hand);
    // Read after sorting and shifting, because both can change which tile is in the drawn slot.
    gp->currentTile = player.hand[kDrawnSlot];
    ShowHand(player);
    Menu().MenuClose(true);
}

// Neither shifts the hand nor sets the current tile, unlike ShowHandToDiscardFrom: in mahjong a
// replacement tile is drawn after a kong before anything is discarded.
void MeldStep::ShowHandAfterKong() const {
    tagPLAYER_ori& player = Actor();
    PlayerResortMJ(player.hand);
    player.display = IsBloody() && player.bloodWin && !IsOwn() ? HandDisplay::Covered : HandDisplay::Standing;
    ShowHand(player);
    Table().PlayerArrowShow(true, View());
    Table().RefreshSeaMJ();
}

// Fades the local player's remaining tiles of the claimed kind, which may not be discarded right
// away, and tells whether there are any. For example, a pung made with three equal tiles in hand
// leaves one. The hand must have been sorted and shown before, since slots are matched by index.
bool MeldStep::GreyClaimedKind() const {
    const Hand& hand = Actor().hand;
    for (int slot = 0; slot <= kDrawnSlot; ++slot) {
        if (hand[slot] == Claimed()) OwnHand().SetOpacityAt(slot, kTranslucent);
    }
    return std::ranges::count(hand, Claimed()) > 0;
}

// Used when an opponent has melded: touch is opened with false where the local player's turn
// passes true, and the walk then waits for that opponent's discard.
void MeldStep::AwaitOthersDiscard() const {
    OwnHand().OpenTouch(false, true);
    // The slot is empty if the discard has been shown and the hand sorted in the meantime.
    if (Actor().hand[kDrawnSlot]) Walk().WaitHitInit(m_seat, !(IsBloody() && Actor().bloodWin));
}

void MeldStep::AddGoldCard() const {
    // While the table is behind the server, steps skip their waits. So this kong may come before the round's first gold cards have been
    // shown: then show them now.
    if (auto* first = Table().ChildOf<PROCESS_GOLD_CARD>("PROCESS_GOLD_CARD")) first->Show();
    const Tile card = IMG_TO_Mj_CODE(Move().imageCode).Plain();
    if (IsBloody() || PlayDataMgr::Instance()->getGoldCardTai() == 0 || !card.IsTile()) return;
    Hud().getGoldCards({card}, /*replace*/ false, /*instant*/ false);
    // Copied after the new card has been added, so that the counter's list includes it.
    OwnHand().TaiCounter().settings.goldCards = Hud().GoldCards();
}

void MeldStep::ShowTips() { OwnHand().showTinCard(); }

// --- Chow

StateProcessObj::Rows PROCESS_EAT_MJ::SubSteps() const {
    using S = PROCESS_EAT_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        // number, work, wait, next
        {0, &S::Call,        0, 1},
        {1, &S::TakeDiscard, 0, 2},
        {2, &S::LayOpen,     0, 3},
        {3, &S::BeginTurn,   0, 4},
        {4, &S::Lock,        0, 5},
        {5, &S::OpenTurn,    0, kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_EAT_MJ::Call() {
    BeginClaim();
    OwnHand().ClockOpen(gp->turnSeconds, View());
    Announce(EFFECT_CHOW, MMJ::Chow);
}

void PROCESS_EAT_MJ::LayOpen() {
    tagPLAYER_ori& player = Actor();
    player.chowOptions = static_cast<std::uint8_t>(Mj::ChowTypeOf(Move().tile));
    // The claimed tile joins the hand so that the whole run can be taken out of it. With 3 and 5
    // in hand and a claimed 4, the loop below removes 3, 4 and 5, one of each, and spares
    // duplicates.
    player.hand[kDrawnSlot] = Claimed();
    WriteInfo("吃! %s", ReadCard(Claimed()));
    const Meld run = Meld::OfChow(Claimed(), player.chowOptions);
    if (IsOwn()) {
        for (int rank = 0; rank < 3; ++rank) RemoveOwn(run.GetTile() + rank, 1);
    } else {
        RemoveOthers(2);
    }
    PlayerSaveEatPonGun(player, Meld::Chow, run.GetTile(), run.Place());
    ShowHandToDiscardFrom();
}

// The arrow moves for everyone; the clock, hand information and corner marks are set up only for
// the local player. Marks are left out once the hand has been declared ready.
void PROCESS_EAT_MJ::BeginTurn() {
    Table().PlayerArrowShow(true, View());
    if (!IsOwn()) return;
    Alarm().SetIsGetMj(true);
    OwnHand().InitPlayerMjInfo(&Actor());
    OwnHand().ClockOpen(gp->turnSeconds, 0);
    if (!Actor().declaredReady) OwnHand().ShowCornerMarks();
}

// Runs before touch is opened, so the lock is in place when the local player can first pick a
// tile. EatLock is needed only if a tile of the claimed kind is left.
void PROCESS_EAT_MJ::Lock() {
    Table().RefreshSeaMJ();
    if (!IsOwn()) return;
    if (GreyClaimedKind()) {
        OwnHand().EatLock(Claimed());
        WriteInfo("吃! %s! 不能打同张!", ReadCard(Claimed()));
    }
    DoWait(0.2f);
}

void PROCESS_EAT_MJ::OpenTurn() {
    if (IsOwn()) {
        EndWalk();
        OwnHand().OpenTouch(true, true);
    } else {
        AwaitOthersDiscard();
    }
    ShowTips();
}

// --- Pung

StateProcessObj::Rows PROCESS_PON_MJ::SubSteps() const {
    using S = PROCESS_PON_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::LayOpen,           0, 1},
        {1, nullptr,               0, 2},
        {2, nullptr,               0, 3},
        {3, &S::OpenTurn,          0, 4},
        {4, &S::MarkReadyDiscards, 0, 5},
        {5, &S::Grey,              0, 6},
        {6, &S::ShowTips,          0, kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_PON_MJ::LayOpen() {
    BeginClaim();
    Announce(EFFECT_PON, MMJ::Pon);
    HideDiscard();
    // Makes the own count come out at 3: two from the hand and the claimed one. If fewer are
    // found, this is logged and the meld is saved all the same.
    Actor().hand[kDrawnSlot] = Claimed();
    if (!IsOwn())
        RemoveOthers(2);
    else if (const int found = RemoveOwn(Claimed(), 3); found < 3)
        WriteInfo("找不到可碰的牌 : %d", found);
    PlayerSaveEatPonGun(Actor(), Meld::Pon, Claimed(), 0);
    Table().PlayerArrowShow(true, View());
    ShowHandToDiscardFrom();
}

// Here touch opens before the marks and the greying, which follow in the next rows; a chow does it
// the other way round.
void PROCESS_PON_MJ::OpenTurn() {
    if (!IsOwn()) return AwaitOthersDiscard();
    EndWalk();
    Alarm().SetIsGetMj(true);
    OwnHand().InitPlayerMjInfo(&Actor());
    OwnHand().OpenTouch(true, true);
    OwnHand().ClockOpen(gp->turnSeconds, 0);
}

void PROCESS_PON_MJ::MarkReadyDiscards() {
    if (IsOwn() && !Actor().declaredReady && !IsBloody()) OwnHand().ShowCornerMarks();
}

// The discards are refreshed after anyone's pung. Only the local player's hand is greyed, and not
// when IsBloody() holds.
void PROCESS_PON_MJ::Grey() {
    Table().RefreshSeaMJ();
    if (!IsOwn() || IsBloody()) return;
    if (GreyClaimedKind()) WriteInfo("碰! %s! 不能打同张!", ReadCard(Claimed()));
    DoWait(0.2f);
}

// --- A kong with a discard

StateProcessObj::Rows PROCESS_MINGON_MJ::SubSteps() const {
    using S = PROCESS_MINGON_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::Call,     0,    1},
        {1, nullptr,      0,    2},
        {2, &S::LayOpen,  0.2f, 3},
        {3, &S::ShowTips, 0,    kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_MINGON_MJ::Call() {
    BeginClaim();
    HideDiscard();
    AddGoldCard();
    // Set together with the counter, so that OnStopped lowers `kongsRunning` only if this step has
    // raised it. A step stopped before Call leaves the count alone.
    m_isCounted = true;
    ++Table().kongsRunning;
    OwnHand().ClockOpen(gp->turnSeconds, View());
    // When an opponent makes the kong, the local player's hand is set upright and drawn again.
    if (!IsOwn()) {
        OwnPlayer().display = HandDisplay::Standing;
        ShowHand(OwnPlayer());
    }
    Menu().MenuClose(true);
    Announce(EFFECT_KONG, MMJ::Kong);
}

void PROCESS_MINGON_MJ::LayOpen() {
    EndWalk();
    tagPLAYER_ori& player = Actor();
    player.hand[kDrawnSlot] = Claimed();
    if (IsOwn()) {
        gp->ownKong = true;
        Alarm().SetIsGetMj(true);
        // Three tiles from the hand plus the claimed one in the drawn slot make 4. An opponent
        // loses the drawn slot and three more.
        if (const int found = RemoveOwn(Claimed(), 4); found != 4) WriteInfo("找不到可杠的牌 : %d", found);
    } else {
        RemoveOthers(3);
    }
    PlayerSaveEatPonGun(player, Meld::ExposedKong, Claimed(), 0);
    player.madeExposedKong = true;
    gp->kongBloom = true;
    WriteInfo("[%s] 还剩%d张牌", "update", gp->cntGet);
    ShowHandAfterKong();
}

void PROCESS_MINGON_MJ::OnStopped() {
    if (m_isCounted) --Table().kongsRunning;
}

// --- A concealed or added kong

StateProcessObj::Rows PROCESS_ONGON_MJ::SubSteps() const {
    using S = PROCESS_ONGON_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::Begin,        0,    1},
        {1, nullptr,          0,    2},
        {2, &S::LayDown,      0.2f, 3},
        {3, &S::TurnGoldCard, 0,    kEnd},
    };
    // clang-format on
    return kRows;
}

bool PROCESS_ONGON_MJ::Prepare() {
    // No discard is involved, so only the actor is looked up. An opponent's move may come without
    // a valid tile, but the local player's must name one, because it is searched for in the hand.
    return FindActor(Move().actor) && Require(Claimed().IsKind() || (!IsOwn() && !Claimed().IsTile()), Claimed());
}

void PROCESS_ONGON_MJ::Begin() {
    BeginClaim();
    OwnHand().ClockOpen(gp->turnSeconds, View());
    OwnHand().SetMjHyaline();
    Actor().madeOwnKong = true;
    gp->kongBloom = true;
    WriteInfo("[%s] 还剩%d张牌", "update", gp->cntGet);
}

void PROCESS_ONGON_MJ::LayDown() {
    EndWalk();
    if (IsOwn()) gp->ownKong = true;
    // The number tells the two kongs apart: 4 means a concealed kong, 1 means a tile added to a
    // pung that already lies open. For the local player it is counted while removing; for an
    // opponent, a known tile means 1.
    const int tiles = IsOwn() ? RemoveOwn(Claimed(), 4) : Claimed().IsKind() ? 1 : 4;  // no tile is sent for an opponent's concealed kong
    // The drawn slot is emptied in either case, hence one less: 0 more for an added kong, 3 more
    // for a concealed one.
    if (!IsOwn()) RemoveOthers(tiles - 1);
    if (tiles == 1)
        RaisePon();
    else if (tiles == 4)
        PlayerSaveEatPonGun(Actor(), Meld::ConcealedKong, Claimed(), 0);
    else
        WriteInfo("找不到暗杠牌 : %d", tiles);

    Announce(EFFECT_KONG, MMJ::Kong);
    Actor().lastPon = {};
    ShowHandAfterKong();
    Menu().MenuClose(true);
}

// By now the tile has left the hand. If PlayerRaisePon returns false, this is only logged and the
// step goes on.
void PROCESS_ONGON_MJ::RaisePon() const {
    if (!PlayerRaisePon(Actor(), Claimed())) WriteInfo(IsOwn() ? "找不到碰杠牌 : %d" : "找不到碰杠牌 : %d ", Claimed().value);
}

// --- A ready hand

StateProcessObj::Rows PROCESS_TIN_MJ::SubSteps() const {
    using S = PROCESS_TIN_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::Declare, 1,    1},
        {1, &S::Pose,    0.3f, 2},
        {2, &S::Mark,    0,    3},
        {3, nullptr,     0,    4},
        {4, nullptr,     0,    kEnd},
    };
    // clang-format on
    return kRows;
}

void PROCESS_TIN_MJ::Declare() {
    Actor().declaredReady = true;
    Table().PlayerArrowShow(true, -1);
    OwnHand().SetMjHyaline();
    // The assignment inside the call records that the table is dimmed. The mask stays up for the 1
    // second wait of this row, until Pose removes it.
    Effects().showMaskBG(m_dimsTable = true);
    if (IsOwn()) {
        Table().getMjNotify()->End();
        Hud().MJNotifyBtnUsedStatus();
        engine::Events::Send(PlayEvent::kHuTips);
    }
    PlayEffect(EFFECT_READY);
}

void PROCESS_TIN_MJ::Pose() {
    Effects().showMaskBG(m_dimsTable = false);
    // Nobody has to react to a ready declaration, so only the declaring player's figure moves.
    Table().PlayRoleAction(m_seat, SeatRoles::kNobody, MMJ::Ready, 0);
}

void PROCESS_TIN_MJ::Mark() {
    // This row runs at least 1.3 seconds after Declare, long enough for the hand to have ended.
    if (gp->handEnded) return;  // for example, another player has won with this player's discard
    Table().PlayMusic(TableMusic::ReadyMusic, false);
    const int kind = Move().action;
    // Other ready actions get the music but not this effect.
    if (!IsBloody() && (kind == Mj::Action::Ready || kind == Mj::Action::FirstTurnReady)) Table().getLichi()->PlayAndPause(View(), true);
}

void PROCESS_TIN_MJ::OnStopped() {
    // Needed if the step is stopped between Declare and Pose; otherwise the table would stay
    // dimmed.
    if (m_dimsTable) Effects().showMaskBG(false);
}

}
