/*
 * Shows the events of a turn: a draw, a discard, a pass, a flower and an offer. Each step's rows
 * set the usual order, and the work of a sub-step can jump ahead or change the wait. The steps
 * share state through gp and the table: seaDone holds back a pass until the discard has reached
 * the sea, claimOffered tells the pass to send the tile there itself, and flowersToReplace tells
 * the next draw that it replaces a flower. Prepare runs before each sub-step, so its checks are
 * renewed every time.
 */
#include "games/mahjong/stage/steps/TurnSteps.h"

#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/rules/Moves.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/effects/Effect.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/UserNotifiedMessage.h"
#include "games/mahjong/views/tiles/SeaCard.h"
#include "games/mahjong/views/tiles/TileDrawing.h"

namespace LumoMJ {

using Velkor::Sprintf, Velkor::Trace::WriteInfo;

namespace {

constexpr Tile kUnknownTile{0};  // stands for a tile that an opponent has drawn
constexpr int kNoView = 255;     // means that the player has no screen seat; nothing sets it at present

PlayDataMgr& Data() { return *PlayDataMgr::Instance(); }

}

// --- A draw

StateProcessObj::Rows PROCESS_GET_MJ::SubSteps() const {
    using S = PROCESS_GET_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        // number, work, wait, next
        {0, &S::TakeFromWall,      0, 1},
        {1, &S::PutInHand,         0, 2},
        {2, &S::ShowTile,          0, 3},
        {3, &S::MarkReadyDiscards, 0, 4},
        {4, nullptr,               0, 5},
        {5, &S::OpenTurn,          0, kEnd},
    };
    // clang-format on
    return kRows;
}

// While kongsRunning is above 0, the draw stays at its current sub-step and tries again in the
// next frame.
bool PROCESS_GET_MJ::Prepare() {
    if (Table().kongsRunning > 0 || !FindActor(Move().actor)) return false;
    if (View() == kNoView) Actor().view = 0;
    gp->currentSeat = gp->drawingSeat = m_seat;
    return true;
}

void PROCESS_GET_MJ::TakeFromWall() {
    Table().PlayerRulePonNotifyCheck();
    Table().CheckChangeCard();
    Sea().CloseArrow();
    Data().setIsNeedAlongsideCard(false);
    if (IsOwn()) {
        Table().ResetSeaCard();
        EndWalk();
    } else {
        Walk().WaitHitInit(m_seat, true);
    }
    OwnHand().EatPonLockClear();
    Table().TakeWallTile(gp->kongBloom);
    if (!gp->kongBloom || IsBloody()) return;
    WriteInfo("gp->iTailGet %d", gp->iTailGet);
    PlaySetTailColor(Table());
}

void PROCESS_GET_MJ::PutInHand() {
    tagPLAYER_ori& player = Actor();
    // An opponent's slot gets the placeholder whatever the packet says. ShowOthersDiscard
    // therefore looks for a filled slot, not for the value of the thrown tile.
    const Tile tile = player.hand[kDrawnSlot] = IsOwn() ? Move().tile.Plain() : kUnknownTile;
    Table().PlayerArrowShow(true, View());
    if (IsOwn()) {
        Alarm().SetIsGetMj(true);
        Menu().NoteDraw();
        if (player.declaredReady) {
            Hud().PlayTinHand(tile);
            // The row has no wait of its own, so this one gives PlayTinHand its time, even while
            // the table is behind the server: 1.8 seconds if the tile completes a winning hand,
            // else 1.3.
            DoWait(YesNoWHO(player.hand, tile, Player, *gp) ? 1.8f : 1.3f, /*skippable*/ false);
        }
        // Touch is closed for a ready hand and for one with bloodWin set. With timeOutCount above
        // 1, neither branch runs for other hands, as OpenTurn will discard without the player.
        if (player.declaredReady || player.bloodWin) {
            OwnHand().OpenTouch(false, true);
        } else if (OwnHand().timeOutCount <= 1) {
            OwnHand().InitPlayerMjInfo(&player);
            OwnHand().SetMjHyaline();
        }
    }
    HideDrawnTile();
    OpenClock();
}

void PROCESS_GET_MJ::OpenClock() {
    // The counter is emptied in one go, so two flowers in a row still lead to one replacement
    // draw. kongBloom is set after TakeFromWall has used it, and ShowDiscard clears it again.
    const bool replacesFlower = std::exchange(Table().flowersToReplace, 0) > 0;
    if (replacesFlower) gp->kongBloom = true;
    if (Actor().declaredReady) return;
    // A replacement draw belongs to the same turn, so a clock that is still open goes on instead
    // of starting again with turnSeconds.
    if (replacesFlower && Alarm().IsOpen(View())) return OwnHand().ClockResume(View());
    OwnHand().ClockOpen(gp->turnSeconds, View());
}

void PROCESS_GET_MJ::ShowTile() {
    engine::Node* tile = Table().SpritesOf(Actor()).hPlayMJ[kDrawnSlot];
    if (!tile) return WriteInfo("[%s] player->hPlayMJ[16] is NULL Error: %d", "update", View());
    if (IsOwn() && !Actor().declaredReady && !gp->autoPlay) return DropDrawnTile(0.25f);
    // The tile of a ready local player stays hidden unless GetSelfHu is true; PutInHand has
    // already passed it to PlayTinHand. An opponent's tile, and the player's own during auto-play,
    // appear at once.
    if (!IsOwn() || !Actor().declaredReady || Table().GetSelfHu()) tile->SetVisible(true);
}

void PROCESS_GET_MJ::MarkReadyDiscards() {
    if (!IsOwn() || Actor().declaredReady || IsBloody()) return;
    Table().RefreshTinCard();
    WriteInfo("[%s] 剩%d张牌,NowMJ:%s", "update", gp->cntGet, ReadCard(gp->currentTile));
    OwnHand().ShowCornerMarks();
    if (HasCornerMark(OwnHand().SpriteAt(kDrawnSlot))) OwnHand().showTinCard();
}

void PROCESS_GET_MJ::OpenTurn() {
    for (int view = 0; view < kSeats; ++view) Table().Discard(view).frame->SetVisible(false);
    TouchMj& hand = OwnHand();
    // AutoPlay::Start sets timeOutCount to 2, which leads here on the next own draw. A player who
    // has already won in the bloody game also discards without being asked.
    if (IsOwn() && (hand.timeOutCount > 1 || (IsBloody() && Actor().bloodWin))) DiscardByItself();
    if (gp->drawCount++ == 0) {
        Hud().SetAutoBtnEnable(true);
        Table().hidePlayerInfo(true);
        Data().setIsTouchPlayer(true);
    }
    if (!IsOwn())
        hand.OpenTouch(false, true);
    else if (Actor().declaredReady || Actor().bloodWin)
        hand.timeOutCount = 0;
    else if (hand.timeOutCount <= 1)
        hand.OpenTouch(true, true);
}

// Sends a discard for the player, unless the drawn tile wins: then it sends nothing, so that the
// win isn't thrown away.
void PROCESS_GET_MJ::DiscardByItself() {
    tagPLAYER_ori& own = Actor();
    const Tile tile = own.hand[kDrawnSlot];
    const bool wins = YesNoWHO2(own.hand, tile, own, *gp, IsBloody());
    WriteInfo("是否可以胡牌 : %d", int{YesNoWHO(own.hand, tile, Player, *gp)});
    WriteInfo("是否可以胡牌(2) : %d", int{wins});
    WriteInfo("player->bloodWin : %d", int{own.bloodWin});
    if (wins) return;

    WriteInfo("自动丢牌第16张牌 送封包MJ_CLIENT_GAME_PLAY_THROW给server");
    TouchMj& hand = OwnHand();
    hand.InitPlayerMjInfo(&own);
    // The slot is stored because ShowOwnDiscard reads it when the discard comes back from the
    // server.
    hand.slotToThrow = IsBloody() && hand.hasLackCard() ? hand.GetLackSlot() : kDrawnSlot;
    hand.EatPonLockClear();
    Alarm().SetIsGetMj(true);
    hand.Send_MJCard(hand.slotToThrow, false);
}

// --- A discard

StateProcessObj::Rows PROCESS_THROW_MJ::SubSteps() const {
    using S = PROCESS_THROW_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0,  &S::NoteLiftedSlot, 0,    1},
        {1,  &S::EndTurn,        0,    2},
        {2,  &S::ShowDiscard,    0.2f, 3},
        {3,  &S::CloseGap,       0,    4},
        {4,  &S::Offer,          0.3f, 5},
        {5,  &S::SendToSea,      0,    6},
        {6,  &S::AwaitSea,       0,    7},
        {7,  &S::Settle,         0.2f, 8},
        {8,  &S::Acknowledge,    0,    9},
        {9,  nullptr,            0,    10},
        {10, nullptr,            0,    11},
        {11, nullptr,            0,    kEnd},
    };
    // clang-format on
    return kRows;
}

bool PROCESS_THROW_MJ::Prepare() { return FindActor(Discard().thrower) && View() < kSeats; }

void PROCESS_THROW_MJ::NoteLiftedSlot() {
    if (IsOwn()) Table().ResetSeaCard();
    gp->claimOffered = gp->claimMade = false;
    // The slot must be read before WaitHitInit and EndWalk change the walk; ShowOthersDiscard
    // takes the opponent's tile from it.
    m_liftedSlot = Walk().GetWaitNowMJIndex();
    Walk().WaitHitInit(m_seat, false);
}

void PROCESS_THROW_MJ::EndTurn() {
    EndWalk();
    if (!Thrown().IsTile()) return StopAtState(Sprintf("收到不合理的丢牌资料 ( p = %d )", m_seat));
    Alarm().SetIsGetMj(false);
    Alarm().CloseAll();
    gp->ownKong = false;
    if (IsOwn() && Data().getIsShowFakeCard() && Data().getIsMoveShowCard()) DoWait(0.15f);
}

void PROCESS_THROW_MJ::ShowDiscard() {
    // The loop starts at 1 because view 0, the local player's, may already show the discard as the
    // fake card.
    for (int view = 1; view < kSeats; ++view) Table().Discard(view).frame->SetVisible(false);
    // The slot is found while the hand still holds the tile; only then is it emptied below.
    const int slot = IsOwn() ? ShowOwnDiscard() : ShowOthersDiscard();
    const Mj::PlayThrow record = Discard();
    const Tile tile = Thrown();
    WriteInfo("丢牌资料：玩家 %d , from %d ,action %d ,card action %d type %d no %d ", View(), record.source, record.action,
              record.tile.High() & 15, tile.Suit(), tile.Rank());
    WriteInfo("丢牌所在位子: %d  value: %d", slot, tile.value);

    tagPLAYER_ori& player = Actor();
    gp->currentTile = tile;
    gp->kongBloom = false;
    player.hand[slot] = {};
    player.lastPon = {};
    player.bFirstDiu = false;
    if (!player.declaredReady) player.bSListen = false;
    OwnHand().EatPonLockClear();
    OwnHand().SetMjHyaline();
    Table().Roles().PlayerRoleSayMJ(m_seat, tile);
    WriteInfo("丢牌后刷新手牌 玩家 %d, bloodWin %d", View(), int{player.bloodWin});
    PlayerShowMjCard(Table(), player, slot);
    if (IsOwn()) DoWait(0.12f);
}

int PROCESS_THROW_MJ::ShowOwnDiscard() {
    if (Table().getCueLabelState() == CUE_UNTIL_DISCARD) {
        Table().setCueLabelState(CUE_DISCARDED);
        Table().getUserNotifiedMessage()->showTips(false, "");
    }
    const tagPLAYER_ori& own = Actor();
    int slot = own.declaredReady || OwnHand().slotToThrow == TouchMj::kNone ? kDrawnSlot : OwnHand().slotToThrow;
    if (slot < 0 || slot > kDrawnSlot) {
        WriteInfo("(%d)第几张牌有问题(%d)", View(), slot);
        slot = kDrawnSlot;
    }
    // The server's tile counts, not the local choice: if slot 3 was chosen but holds another tile,
    // and the thrown one is first found in slot 7, then 7 is returned. If the hand doesn't hold
    // the tile at all, the slot stays as chosen.
    if (const auto held = std::ranges::find(own.hand, Thrown()); own.hand[slot] != Thrown() && held != own.hand.end())
        slot = static_cast<int>(held - own.hand.begin());

    if (!Data().getIsShowFakeCard()) {  // otherwise the discard is shown already
        Sea().CloseArrow();
        Table().Discard(0).Show(0, Thrown(), 1.1f, "update");
        PlaySound(Res::Sound("sound_26.mp3"));
    }
    MjNotify& tips = *Table().getMjNotify();
    if (!(own.declaredReady && own.bloodWin) && tips.isReadyToTin()) tips.End();
    return slot;
}

int PROCESS_THROW_MJ::ShowOthersDiscard() {
    Table().Discard(View()).Show(View(), Thrown(), 1, "update");
    const Hand& hand = Actor().hand;
    int slot = Actor().declaredReady ? kDrawnSlot : m_liftedSlot;
    // For example, if slot 12 was lifted but the hand now ends at slot 9, the loop below goes down
    // from kDrawnSlot and returns 9. It stops at 0 even if that slot is empty.
    if (hand[slot]) return slot;
    // If the hand has become smaller, this slot may be empty: then take the last tile.
    for (slot = kDrawnSlot; slot > 0 && !hand[slot];) --slot;
    return slot;
}

void PROCESS_THROW_MJ::CloseGap() {
    if (IsOwn()) return PlayerSelfShowMJCardAction(Table(), Actor());
    PlayerResortMJ(Actor().hand);
    PlayerShowMJCardAction(Table(), Actor());
}

void PROCESS_THROW_MJ::Offer() {
    if (IsAnybodyReady()) DoWait(0.15f);
    if (Discard().claims == 0) return;
    gp->claimOffered = true;
    gp->currentSeat = GetSelfIndex();
    gp->currentTile = Thrown();
    // While the claim is open, the discard isn't sent to the sea; PROCESS_PASS_MJ does that if it
    // goes unclaimed.
    if (OfferClaims(Discard().claims)) GoTo(7);
}

void PROCESS_THROW_MJ::SendToSea() {
    if (IsOwn() && !Actor().declaredReady && Data().getIsShowFakeCard()) return GoTo(7);  // the tile is flying there already
    ShowCardRunSea(Table(), Actor(), Thrown());
}

void PROCESS_THROW_MJ::AwaitSea() {
    // ShowCardRunSea only starts the flight, so the step stays here until seaDone reports its end.
    if (!gp->seaDone) Hold();
}

void PROCESS_THROW_MJ::Settle() {
    // Jumps to this sub-step skip AwaitSea, so the flag is set here; otherwise PROCESS_PASS_MJ,
    // which waits for it, might not get past its Prepare.
    gp->seaDone = true;
    Data().setIsShowFakeCard(false);
    Data().setIsMoveShowCard(false);
    if (IsAnybodyReady()) DoWait(0.1f);
}

void PROCESS_THROW_MJ::Acknowledge() {
    SendData({Mj::ClientCode::ThrowAck, Mj::ThrowAck{GameID, static_cast<std::uint16_t>(Table().getThrowCount())}});
    if (IsOwn()) Hud().getBtnHuTips()->SetVisible(OwnHand().checkNotifyTinCard(true));
}

// --- A pass

StateProcessObj::Rows PROCESS_PASS_MJ::SubSteps() const {
    using S = PROCESS_PASS_MJ;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::AddToSea, 0, 1},
        {1, &S::ShowSeas, 0, 2},
        {2, &S::ShowTips, 0, kEnd},
    };
    // clang-format on
    return kRows;
}

bool PROCESS_PASS_MJ::Prepare() {
    if (!FindActor(m_packet.As<Mj::PlayPass>().discarder)) return false;
    // The same check holds back ShowSeas until the tile that AddToSea sends off has landed.
    if (View() != kNoView) return gp->seaDone;
    WriteInfo("[%s] view Error: %d", "update", View());
    // The view is replaced here, and the next frame tries again with view 0.
    Actor().view = 0;
    return false;
}

void PROCESS_PASS_MJ::AddToSea() {
    const Tile tile = m_packet.As<Mj::PlayPass>().tile.Plain();
    EndWalk();
    // The menu closes before the tile is checked, so a packet without a tile still takes an
    // expired offer off the screen.
    Menu().MenuClose(tile.IsTile());
    if (!tile.IsTile()) return StopAtState("m_mj.value == 0xffff closeMenu");
    if (gp->claimOffered) ShowCardRunSea(Table(), Actor(), tile);
    gp->currentTile = tile;
    PlayerAddSeaMJ(Actor(), tile);
}

void PROCESS_PASS_MJ::ShowSeas() { Table().RefreshSeaMJ(); }
void PROCESS_PASS_MJ::ShowTips() { OwnHand().showTinCard(); }

// --- A flower

StateProcessObj::Rows PROCESS_ADD_FLOWER::SubSteps() const {
    using S = PROCESS_ADD_FLOWER;
    // clang-format off
    static const SubStep kRows[] = {
        {0, &S::ShowFlower,       0.5f, 2},
        {1, &S::LayOutLast,       0,    4},
        {2, &S::Call,             0,    3},
        {3, &S::LayOutAndReplace, 0.5f, 4},
        {4, nullptr,              0,    kEnd},
    };
    // clang-format on
    return kRows;
}

bool PROCESS_ADD_FLOWER::Prepare() {
    m_seat = GetPlayerIndex(Move().actor);
    // StopAtState ends the step but not this method, so the return below must be false; otherwise
    // OnFrame would go on with a sub-step.
    if (m_seat < 0) StopAtState(Sprintf("AccountID = %d playerIndex Error:%d", m_seat, Move().actor));
    return m_seat >= 0 && Require(Flower().IsFlower(), Flower());
}

void PROCESS_ADD_FLOWER::ShowFlower() {
    Sea().CloseArrow();
    if (!IsOwn()) OwnHand().OpenTouch(false, true);
    Table().PlayerArrowShow(true, View());
    OwnHand().ClockOpen(gp->turnSeconds, View());
    Alarm().Close(View());
    Actor().hand[kDrawnSlot] = Flower();
    // With at most one tile left, no replacement is taken: the step goes 0, 1, 4 instead of 0, 2,
    // 3, 4. The jump is chosen before the ready branch returns, so it holds for both cases.
    if (gp->cntGet <= 1) GoTo(1);

    if (IsOwn() && Actor().declaredReady) {
        HideDrawnTile();
        Hud().PlayTinHand(Flower());
        return DoWait(1.5f, /*skippable*/ false);
    }
    PlayerShowMjCard(Table(), Actor(), kDrawnSlot);
    if (IsOwn() && !gp->autoPlay) DropDrawnTile(0.4f);
}

void PROCESS_ADD_FLOWER::Call() {
    PlayEffect(EFFECT_FLOWER);
    ++Table().flowersToReplace;
    PlaySound(Res::Sound("sound_45.mp3"));
}

void PROCESS_ADD_FLOWER::LayOut() {
    tagPLAYER_ori& player = Actor();
    // The slot is emptied before sorting, so that the flower doesn't also stay in the hand.
    player.hand[kDrawnSlot] = {};
    PlayerAddFlowerMJ(player.flowers, Flower());
    PlayerSortMJ(&player.hand, &player.flowers);
    PlayerShowAllMjCards(Table(), player);
    PlayerShowFMjCard(Table(), player);
}

void PROCESS_ADD_FLOWER::LayOutLast() {
    LayOut();
    PlayFreeTakeMJ(Table(), gp->iHeadGet);
}

void PROCESS_ADD_FLOWER::LayOutAndReplace() {
    LayOut();
    Table().TakeWallTile(true);
    PlaySetTailColor(Table());
    WriteInfo("[%s] 还剩%d张牌", "update", gp->cntGet);
}

// --- An offer

StateProcessObj::Rows PROCESS_NOTIFY_MJ::SubSteps() const {
    // clang-format off
    static const SubStep kRows[] = {
        {0, nullptr,                   0, 1},
        {1, &PROCESS_NOTIFY_MJ::Offer, 0, 2},
        {2, nullptr,                   0, kEnd},
    };
    // clang-format on
    return kRows;
}

bool PROCESS_NOTIFY_MJ::Prepare() {
    // An offer after a chow or a pung waits for the end of that step, which would hide the buttons or the clock of the offer.
    if (Table().Child("PROCESS_EAT_MJ") || Table().Child("PROCESS_PON_MJ")) return false;
    if (!gp->playing || !FindActor(GameID)) return false;
    gp->currentSeat = m_seat;
    return true;
}

void PROCESS_NOTIFY_MJ::Offer() {
    Table().PlayerArrowShow(true, 0);
    // The pause follows only if OfferClaims returns true; otherwise the step moves on without a
    // wait.
    if (OfferClaims(m_claims)) DoWait(0.5f);
}

}
