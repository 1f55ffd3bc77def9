// The play states that all kinds of mahjong tables have.
#include <numeric>

#include "app/SoundController.h"
#include "app/gateway/UserApplication.h"
#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/stage/steps/ClaimSteps.h"
#include "games/mahjong/stage/steps/DealSteps.h"
#include "games/mahjong/stage/steps/TurnSteps.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/stage/table/Events.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/Clock.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/UserNotifiedMessage.h"
#include "games/mahjong/views/tiles/SeaCard.h"
#include "lobby/rooms/WaitJoinLayer.h"

namespace LumoMJ {

using engine::Events;
using Velkor::Trace::WriteInfo, Velkor::Trace::WriteVerbose;

namespace {

// Texts by the type of a `RuleNotify` command.
constexpr const char* kRuleNotices[] = {
    "",
    "台數不足起胡限制，不可胡牌。",
    "過水不可胡牌。",
    "槓別家的牌，不可自摸胡牌。",
    "上家出牌，不可明槓。",
    "四槓和牌，流局。",
    "四風和牌，流局。",
    "您剛剛錯過了碰牌時機，現在不可以碰牌。",
    "可搶槓胡多一台。",
    "暗槓此張牌會破壞聽牌，因此不能選擇槓牌。",
    "限定按聽才能胡。",
    "限定自摸才能胡。",
    "一路歸西，流局。",
    "九落地",
    "十二落地",
    "回應逾時，系統代為出牌，因此造成過水。請確認您的連線狀態。",
    "過水不可胡，如未主動放棄，可能是考慮太久而影響。",
    "吃碰牌之後，不可丟同一張牌。",
};
// Index of the missed pon text in `kRuleNotices`. PlayerRulePonNotifyCheck finds the text by it,
// so an entry inserted above that text has to raise this number too.
constexpr int kMissedPon = 7;

// Lengths of the queue of packets. If it is longer than the first, steps skip most of their waits. If it is longer than the second, the
// player also sees a notice that the table is behind.
constexpr std::size_t kMostWithWaits = 3, kMostWithoutNotice = 8;

}

// --- Running the table

void BaseMJ::MainProcess(float dt) {
    // The timer is started again by hand after each run, so the interval is chosen afresh every
    // time: 110 while somebody is ready, otherwise 180.
    if (m_waitHitTimer.IsDue()) {
        m_waitHit.WaitHitProcess();
        m_waitHitTimer.Start(IsAnybodyReady() ? 110 : 180);
    }
    getAlarmControl()->Process(dt);

    using B = BaseMJ;
    // clang-format off
    static constexpr Velkor::StateRow<BaseMJ, PLAYSTATE> kStates[] = {
        // state                on entry                repeatedly                next
        {PS_UNKOWN_WAIT,        &B::TraceWait,          nullptr,                  PS_UNKOWN_WAIT},
        {PS_WAIT_INIT,          nullptr,                &B::State_WaitInit,       PS_WAIT_INIT},
        {PS_PLAY_INIT,          &B::BeginGame,          &B::State_PlayInit,       PS_PLAY_INIT},
        {PS_WAIT_PLAY,          &B::BeginWaitPlay,      &B::State_WaitPlay,       PS_WAIT_PLAY},
        {PS_MOUNTAIN_INIT,      &B::State_MountainInit, nullptr,                  PS_MOUNTAIN_INIT},
        {PS_THROW_DICE,         &B::ThrowDoorDice,      nullptr,                  PS_THROW_DICE},
        {PS_THROW_DICE_END,     nullptr,                nullptr,                  PS_DEAL_MJ},
        {PS_DEAL_MJ,            &B::State_DealMJ,       nullptr,                  PS_DEAL_MJ},
        {PS_SORT_MJ,            &B::State_SortMJ,       nullptr,                  PS_UNKOWN_WAIT},
        {PS_PLAYING,            nullptr,                &B::TakePacket,           PS_PLAYING},
        {PS_PASS_MJ,            &B::State_PassMJ,       nullptr,                  PS_PASS_MJ},
        {PS_PLAY_NOTIFY,        &B::State_PlayNotify,   nullptr,                  PS_PLAYING},
        {PS_GET_MJ,             &B::State_GetMJ,        nullptr,                  PS_GET_MJ},
        {PS_ADD_FLOWER,         &B::State_AddFlower,    nullptr,                  PS_ADD_FLOWER},
        {PS_EAT_MJ,             &B::State_EatMJ,        nullptr,                  PS_PLAYING},
        {PS_PON_MJ,             &B::State_PONMJ,        nullptr,                  PS_PLAYING},
        {PS_GON_MJ,             &B::State_GONMJ,        nullptr,                  PS_GON_MJ},
        {PS_UNDER_WATER,        &B::State_UnderWater,   nullptr,                  PS_PLAYING},
        {PS_RULE_NOTIFY,        &B::State_RuleNotify,   nullptr,                  PS_PLAYING},
        {PS_WAIT_CONTINUE_GAME, nullptr,                &B::State_WaiContineGame, PS_WAIT_CONTINUE_GAME},
        {PS_REJOIN_END,         nullptr,                nullptr,                  PS_PLAYING},
        {PS_ALLOCATING,         nullptr,                &B::ShowWaitingCount,     PS_ALLOCATING},
        {PS_ALLOCATE_FINISH,    &B::BeginLastSecond,    &B::AwaitLastSecond,      PS_ALLOCATE_FINISH},
    };
    // clang-format on
    const PLAYSTATE state = m_state.Tick();
    Velkor::RunState(*this, m_state, kStates);
    // Steps park the table in PS_UNKOWN_WAIT, so this keeps the last state that had a meaning.
    // `state` was read before the handlers ran; a state that a handler has just set is not
    // recorded here yet.
    if (state != PS_UNKOWN_WAIT) m_currentState = state;
}

void BaseMJ::TraceWait() {
    WriteVerbose("=============== PS_UNKOWN_WAIT! m_currentState(%d) ===============", static_cast<int>(m_currentState));
}

// --- Between games

void BaseMJ::State_WaitInit() {
    Events::Send(PlayEvent::kQuestSwitch, 0);
    const bool isBloody = getGameType() == 1;
    MJInit(isBloody ? MJKIND_13 : MJKIND_16);
    if (isBloody) gp->cntGet = mt->TotalMJ;
    // Within a cycle only the hand wind moves on and the dealer stays as set. A new cycle starts
    // with a random dealer in game type 1 and with seat 0 in the others, and the dealer's streak
    // goes back to 0.
    if (m_isInCycle) {
        ++gp->handWind;
    } else {
        gp->dealerSeat = static_cast<std::uint8_t>(isBloody ? Chance().NextUint(0, kSeats - 1) : 0);
        gp->cycleCounter = 0;
    }
    gp->playing = gp->autoPlay = gp->finalResult = false;
    gp->drawCount = 0;
    gp->currentTile = {};
    gp->roundBytes = {0, static_cast<std::uint8_t>(gp->rounds - 1), 0};
    gp->seatDrawPending = true;
    gp->ownerNotice = -1;
    for (tagPLAYER_ori& player : Player) player.tableMoneyChange = 0;

    ResetViews();
    for (const auto& step : Steps()) step->RemoveFromParent();
    m_banners.ShowSeatDraw(*this);
    m_isReady = true;
    // This method is the repeated handler of PS_WAIT_INIT. Without leaving that state, the whole
    // reset would run again on the next tick.
    SetPlayState(PS_UNKOWN_WAIT);
}

// The notices, the hand and the menu may be absent here and are checked. The discards and the HUD
// are used unchecked, so they must exist before PS_WAIT_INIT is handled.
void BaseMJ::ResetViews() {
    if (MjNotify* tips = getMjNotify()) {
        tips->setLocked(false);
        tips->Clear();
    }
    if (TouchMj* hand = getTouchMj()) hand->timeOutCount = 0;
    if (TouchModeMenu* menu = getTouchModelMenu()) menu->setMenuTinCheck(false);
    hidePlayerInfo(false);
    getSeaCard()->CloseArrow();

    const auto& user = *PvMobile::UserApplication::sharedUserApplication();
    GameItem& hud = *getGameItem();
    hud.MJNotifyBtnCloseStatus();
    hud.setZeroMoney();
    hud.setSelfNickNameAndMoney(user.GetNickname(), user.GetMoney(), 0);
    hud.ClearMark();
    hud.setBTNState(GameItem::BTN_INIT);
}

void BaseMJ::State_WaiContineGame() {
    // Polled until the flag is set. State_PlayInit clears it again, so that the wait after the
    // next game doesn't end at once.
    if (m_isContinueGame) SetPlayState(PS_WAIT_INIT);
}

void BaseMJ::ShowWaitingCount() {
    const auto count = m_allocation.NextCount();
    // This runs repeatedly, but the number on the waiting layer is touched only when NextCount has
    // one to give.
    if (!count) return;
    WriteInfo(" baseMj ======= PS_ALLOCATING ======= ");
    m_waitJoin->UpdatePendingNumber(*count);
}

void BaseMJ::BeginLastSecond() {
    WriteInfo(" baseMj ======= PS_ALLOCATE_FINISH ======= ");
    m_allocation.StartLastSecond();
}

void BaseMJ::AwaitLastSecond() {
    // Nothing here leaves the state, and its row names itself as the next one, so the table stays
    // in PS_ALLOCATE_FINISH until a state is set from elsewhere.
    if (m_allocation.TakeLastSecond()) WriteInfo(" ======= PS_ALLOCATE_FINISH  ready to play mj ======= ");
}

// --- The deal

void BaseMJ::BeginGame() {
    ReportAllocation("Allocate_Success");
    for (tagPLAYER_ori& player : Player) player.gameProp = 0;
    getGameItem()->ClearGamePropsIcon();
    m_waitJoin->Hide();
}

void BaseMJ::State_PlayInit() {
    m_isContinueGame = false;
    MJStartInit();
    PlayerPlayInit();
    getClock()->PlayDirctionReady();
    gp->autoPlay = false;
    if (TouchMj* hand = getTouchMj()) {
        hand->EatPonLockClear();
        hand->timeOutCount = 0;
    }
    SoundController::Instance()->StopBackGroundMusic();
    // With `true` a new piece is picked at random and saved, so a later call with `false` can
    // return to the same one.
    PlayMusic(TableMusic::GameMusic, true);
}

void BaseMJ::BeginWaitPlay() {
    GameItem& hud = *getGameItem();
    for (const tagPLAYER_ori& player : Player) player.lostLink ? hud.OpenBrokenInfo(player.view) : hud.CloseBrokenInfo(player.view);
    Events::Send(PlayEvent::kGameProps);
}

void BaseMJ::State_WaitPlay() {
    PlayDataMgr& data = *PlayDataMgr::Instance();
    if (!data.getIsGetPlayBase()) return;
    // Uses up the flag, so that the next deal waits for its own data. HasClosedResult reads the
    // same flag while the table is in PS_WAIT_PLAY.
    data.setIsGetPlayBase(false);
    gp->tailDrawn = false;
    SetPlayState(PS_MOUNTAIN_INIT);
}

void BaseMJ::State_MountainInit() {
    LoadResource(RES_WALL);
    StateProcessObj::Start<PROCESS_SQUAT_MJ>(*this);
}

void BaseMJ::ThrowDice(const Mj::Dice& dice, int count, PLAYSTATE next) {
    // The sum covers all of `dice`, while the step gets just the first `count` of them.
    // State_DealMJ needs this sum later to find the door and the first tile, so the dice have to
    // be thrown before the deal.
    m_totalPoint = std::accumulate(dice.begin(), dice.end(), 0);
    StateProcessObj::Start<PROCESS_THROW_DICE>(*this, std::span(dice).first(count), next);
}

void BaseMJ::ThrowDoorDice() { ThrowDice(gp->dice, getGameType() == 1 ? 2 : 3, PS_THROW_DICE_END); }

void BaseMJ::State_DealMJ() {
    // The sum of the dice is counted along the seats, starting with the dealer. The count ends at the player whose wall is opened, and who
    // gets the east wind.
    const int door = (ReplacementPlayerIndex(Player[gp->dealerSeat].userId) + m_totalPoint + kSeats - 1) % kSeats;
    // Example with four seats: the dealer has place 1 and the dice show 7, so `door` is (1 + 7 +
    // 3) % 4 = 3. Counting 1, 2, 3, 0, 1, 2, 3 ends at the same place.
    int doorView = 0;
    for (tagPLAYER_ori& player : Player) {
        // Adding `kSeats` keeps the difference from going negative. With four seats and `door` 3,
        // place 3 gets wind 0, which is east, and place 0 gets (0 - 3 + 4) % 4 = 1.
        player.seatWind = (ReplacementPlayerIndex(player.userId) - door + kSeats) % kSeats;
        if (player.seatWind == 0) doorView = player.view;
    }
    PlayerInfoWindUpdate();
    PlayerInfoUpdate();

    const int wall = (kSeats - doorView) % kSeats;  // walls are numbered clockwise, screen seats counterclockwise
    WriteVerbose(" rOrder[test] %d mt->LineTotal %d m_totalPoint %d mt->TotalMJ %d", wall, mt->LineTotal, m_totalPoint, mt->TotalMJ);
    // Each point of the dice skips a stack of two tiles from the start of the chosen wall, and the
    // remainder wraps around the table. If LineTotal were 36 and TotalMJ 144, wall 3 with 9 points
    // would give 108 + 18 = 126, and with 18 points 144 % 144 = 0. Head and tail start at the same
    // tile.
    gp->iHeadGet = gp->iTailGet = (mt->LineTotal * wall + 2 * m_totalPoint) % mt->TotalMJ;
    WriteVerbose("gp->iHeadGet = gp->iTailGet %d ", gp->iHeadGet);
    MJAssignMJ();
    StateProcessObj::Start<PROCESS_DEAL_MJ>(*this);
}

void BaseMJ::State_SortMJ() {
    m_waitHit.WaitHitSortInit();
    StateProcessObj::Start<PROCESS_SORT_MJ>(*this);
}

// --- The packets

void BaseMJ::TakePacket() {
    // Until `playing` is set, packets simply stay in the queue.
    if (!gp->playing) return;
    // Notices that State_PlayNotify has put aside go before any further packet. At most one notice
    // or packet is handled per call.
    if (!m_notices.IsEmpty()) return State_GetNotify();
    // The packet stays in `m_packet` until the next one is taken, because the handlers of the
    // following state read their record from there.
    if (!m_mjQueue.TryPopFront(m_packet)) return;
    WriteVerbose("[%s] m_mjQueue.TryPopFront CMD: %d", "MainProcess", static_cast<int>(m_packet.event));
    OnCMD2State(m_packet.event);
}

void BaseMJ::OnCMD2State(TableEvent event) {
    using enum TableEvent;
    static constexpr std::pair<TableEvent, PLAYSTATE> kStates[] = {
        {Take, PS_GET_MJ},       {Tin, PS_TIN_MJ},         {Pon, PS_PON_MJ},   {Gon, PS_GON_MJ},        {Eat, PS_EAT_MJ},
        {Flower, PS_ADD_FLOWER}, {Notify, PS_PLAY_NOTIFY}, {Pass, PS_PASS_MJ}, {Water, PS_UNDER_WATER}, {RuleNotify, PS_RULE_NOTIFY},
    };
    // Events without a row, such as Throw or Win, change nothing here. Each event has one row at
    // most, so going on after a match does no harm.
    for (const auto& [its, state] : kStates) {
        if (its == event) SetPlayState(state);
    }
}

// Tells a step whether it may wait in full, and opens or closes the notice on the way. The two
// limits differ so that the notice doesn't flicker: 9 packets open it, 5 leave it open and still
// skip the waits, and 3 close it and bring the waits back.
bool BaseMJ::GetEffectiveDowait() {
    const std::size_t waiting = m_mjQueue.Size();
    const bool showsNotice = getGameItem()->getLagErrorNode()->IsVisible();
    if (waiting > kMostWithoutNotice && !showsNotice) Events::Send(PlayEvent::kOpenLagError);
    if (waiting > kMostWithWaits) return false;
    if (showsNotice) Events::Send(PlayEvent::kCloseLagError);
    return true;
}

bool BaseMJ::IsMoveTooLate() const {
    using enum TableEvent;
    // The server may send these while it waits for the player's move. Any other packet means that this wait is over.
    constexpr auto isSentDuringWait = [](TableEvent event) { return event == Notify || event == Water || event == RuleNotify; };
    // Works on a snapshot, so nothing is taken from the queue. An empty queue gives false, a lone
    // Notify too, but a Notify followed by a Take gives true.
    const auto packets = m_mjQueue.GetSnapshot();
    return !std::ranges::all_of(packets, isSentDuringWait, &MjGamePacket::event);
}

// Looks ahead at the next packet without taking it, and tells whether it offers the player a win.
bool BaseMJ::GetSelfHu() const {
    const auto packets = m_mjQueue.GetSnapshot();
    if (packets.begin() == packets.end()) return false;
    const MjGamePacket& next = *packets.begin();
    WriteVerbose("[%s] m_mjQueue.TryPopFront CMD: %d", "GetSelfHu", static_cast<int>(next.event));
    // If the next packet holds another type of record, As returns an empty one, so no check of the
    // event is needed first.
    return next.As<PvMobile::tagMjPlayNotify>().claims & Mj::Claim::AnyWin;
}

// --- The turns

template <class Step>
void BaseMJ::Play() {
    // When the round isn't running, the step is left out and the table goes back to PS_PLAYING.
    // Some states name themselves as their next one, so without this the table would stay in them.
    if (!gp->playing) return SetPlayState(PS_PLAYING);
    StateProcessObj::Start<Step>(*this);
}

void BaseMJ::State_PassMJ() {
    // This only writes a trace. Play makes the same check and does the actual return to
    // PS_PLAYING.
    if (!gp->playing) WriteVerbose("[%s] return", "State_PassMJ");
    Play<PROCESS_PASS_MJ>();
}

void BaseMJ::State_AddFlower() { Play<PROCESS_ADD_FLOWER>(); }

void BaseMJ::State_GetMJ() {
    // Set before the step starts, so that it can't overwrite a state which the step sets while
    // starting. If the round isn't running, Play replaces it with PS_PLAYING.
    SetPlayState(PS_UNKOWN_WAIT);
    Play<PROCESS_GET_MJ>();
}

// The first call closes the hand and the menu, and during play it starts the step as well.
// Otherwise the step starts one call later, without another look at `playing`.
void BaseMJ::State_ThrowMJ() {
    if (m_state.IsEntered()) {
        getTouchMj()->OpenTouch(false, false);
        getTouchModelMenu()->MenuClose(true);
        if (!gp->playing) return;  // the next call starts the step
    }
    SetPlayState(PS_UNKOWN_WAIT);
    StateProcessObj::Start<PROCESS_THROW_MJ>(*this);
}

void BaseMJ::State_EatMJ() {
    getSeaCard()->CloseArrow();
    Play<PROCESS_EAT_MJ>();
}

void BaseMJ::State_PONMJ() {
    getSeaCard()->CloseArrow();
    getTouchMj()->EatFree();
    Play<PROCESS_PON_MJ>();
}

void BaseMJ::State_GONMJ() {
    getSeaCard()->CloseArrow();
    const auto kong = m_packet.As<MjGamePacket::Move>();
    WriteVerbose("杠牌資料：which %d , from %d ,action %d ,card action %d type %d no %d", kong.actor, kong.source, kong.action,
                 kong.tile.High() & 15, kong.tile.Suit(), kong.tile.Rank());
    // Only these two kinds of kong have a step. PS_GON_MJ names itself as its next state, so any
    // other action, also that of an empty record, has to leave it here.
    if (kong.action != Mj::Action::KongOfDiscard && kong.action != Mj::Action::OwnKong) return SetPlayState(PS_PLAYING);
    getTouchMj()->OpenTouch(false, false);
    kong.action == Mj::Action::OwnKong ? Play<PROCESS_ONGON_MJ>() : Play<PROCESS_MINGON_MJ>();
}

// --- Notices

void BaseMJ::State_PlayNotify() {
    getAlarmControl()->Close(0);
    // The notice is only queued. The row of this state leads back to PS_PLAYING, where TakePacket
    // finds the notice and hands it to State_GetNotify before it takes another packet.
    m_notices.PushBack(m_packet.As<PvMobile::tagMjPlayNotify>());
}

void BaseMJ::State_GetNotify() {
    PvMobile::tagMjPlayNotify notice;
    if (!m_notices.TryPopFront(notice)) return;
    // The wait comes before the step, as in State_GetMJ, so that the step has the last word on the
    // state.
    SetPlayState(PS_UNKOWN_WAIT);
    StateProcessObj::Start<PROCESS_NOTIFY_MJ>(*this, notice.claims);
}

void BaseMJ::State_UnderWater() {
    if (gp->playing) PlayerUnderWater();
}

void BaseMJ::PlayerUnderWater() {
    const int type = m_packet.As<PvMobile::tagRequest>().type;
    // Keeps the index within `texts`, so a type above `TimedOut` would need both a text and a new
    // limit. The text for a timeout depends on the table: only game type 0 adds that the chance to
    // win was missed.
    if (type > Mj::Water::TimedOut) return;
    const char* const texts[] = {"", "您剛剛錯過了胡牌時機，現在不可以胡牌。",
                                 getGameType() != 0
                                     ? "您的遊戲操作響應過慢，系統代為出牌。請確認您的網絡狀態。"
                                     : "您的遊戲操作響應過慢，系統代為出牌，錯過了胡牌時機，現在不可以胡牌。請確認您的網絡狀態。"};
    // `Lifted` ends the restriction: it clears the cue and hides the line, while the other types
    // show both.
    setCueLabelState(type == Mj::Water::Lifted ? CUE_NONE : CUE_LATE_ACTION);
    getUserNotifiedMessage()->showTips(type != Mj::Water::Lifted, texts[type]);
}

void BaseMJ::PlayerRuleNotify() {
    // As a `std::size_t` a negative type would become a huge number, so the one comparison below
    // guards both ends of the table.
    const std::size_t type = m_packet.As<PvMobile::tagRequest>().type;
    if (type >= std::size(kRuleNotices)) return;
    getUserNotifiedMessage()->showTips(true, kRuleNotices[type]);
    setCueLabelState(CUE_RULE_NOTICE);
}

void BaseMJ::PlayerRulePonNotifyCheck() {
    UserNotifiedMessage& line = *getUserNotifiedMessage();
    // The line is shared by all notices. It is hidden only if it still shows the missed pon text,
    // so that a newer notice stays.
    if (line.IsShowing() && line.LastText() == kRuleNotices[kMissedPon]) line.showTips(false, "");
}

// --- The end of a round

bool BaseMJ::HasClosedResult() const {
    // The data for the next deal may arrive while the table waits in PS_WAIT_PLAY. From then on
    // the old result no longer counts as closed.
    if (m_state.Latest() == PS_WAIT_PLAY) return !PlayDataMgr::Instance()->getIsGetPlayBase();
    // State_WaitInit moves on to PS_UNKOWN_WAIT at once, so the latest state alone would miss this
    // case. `m_currentState` still holds PS_WAIT_INIT then.
    return m_state.Latest() == PS_WAIT_INIT || m_currentState == PS_WAIT_INIT;
}

void BaseMJ::State_PlayResult() {
    Events::Send(PlayEvent::kQuestSwitch, 1);
    m_roles.Stop();
    // The loop runs over places on the screen, not over seats, as both the discards and the broken
    // link signs are addressed by view.
    for (int view = 0; view < kSeats; ++view) {
        Discard(view).frame->SetVisible(false);
        getGameItem()->CloseBrokenInfo(view);
    }
    hidePlayerInfo(false);
    getAlarmControl()->Close(0);
    getGameItem()->setBTNState(GameItem::BTN_RESULT);
    PlayerInfoUpdate();
    PlayDataMgr& data = *PlayDataMgr::Instance();
    data.setIsTouchPlayer(false);
    data.setIsClickPlayer(false);
    data.setIsResultLayer(true);
    getUserNotifiedMessage()->showTips(false, "");
}

}
