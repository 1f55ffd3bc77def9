/*
 * Runs the sixteen-tile table from the seat draw and the deal through the exchange and the play to
 * the round's result and the final one. MainProcess looks up m_state in a table of functions, many
 * of which start a step that shows one scene. The command handlers fill gp and queue events, which
 * change the state when the table takes them. Beside the state, m_opening follows the start of a
 * round, and StartWhenAllHaveArrived uses it to begin the play. ResetGameData can cut a round
 * short at any point, so the delayed calls of the opening carry a tag by which it stops them.
 */
#include "games/mahjong/stage/table/Tw16MJ.h"

#include "core/trace/Trace.h"
#include "engine/motion/Action.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/data/Resources.h"
#include "games/mahjong/room/CommandMgr.h"
#include "games/mahjong/stage/steps/ClaimSteps.h"
#include "games/mahjong/stage/steps/DealSteps.h"
#include "games/mahjong/stage/steps/ResultSteps.h"
#include "games/mahjong/stage/table/Events.h"
#include "games/mahjong/views/Assets.h"
#include "games/mahjong/views/Players.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/effects/WindRound.h"
#include "games/mahjong/views/hand/ChangeThreeCard.h"
#include "games/mahjong/views/hand/MjNotify.h"
#include "games/mahjong/views/hand/TouchMj.h"
#include "games/mahjong/views/hand/TouchModeMenu.h"
#include "games/mahjong/views/hud/AlarmControl.h"
#include "games/mahjong/views/hud/Clock.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/results/FinalResultLayer.h"
#include "games/mahjong/views/results/ResultLayer.h"
#include "games/mahjong/views/tiles/TileDrawing.h"
#include "games/table/views/TableFrame.h"
#include "lobby/notices/BroadcastView.h"
#include "models/player/GameRecord.h"
#include "net/PlatformGames.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layout/DisplayFix.h"

namespace LumoMJ {

using engine::Events;
using Velkor::Trace::WriteInfo;

namespace {

// Tags of the table's actions
constexpr int kOpeningTag = 1;  // delayed calls between the deal and the first draw
constexpr int kLaggardTag = 2;  // a delay of one second, in which the table still waits for a late command
constexpr char kEventTrace[] = " Tw16MJ::EventCallback %s";

PlayDataMgr& Data() { return *PlayDataMgr::Instance(); }

}

// --- Life cycle

Tw16MJ::Tw16MJ() {
    WriteInfo("[%s] begin", "Tw16MJ");
    setGameType(0);
    Data().setGameType(0);
    WriteInfo("[%s] end", "Tw16MJ");
}

Tw16MJ::~Tw16MJ() { WriteInfo("[%s]", "~Tw16MJ"); }

bool Tw16MJ::Init() {
    WriteInfo("[%s]", "init");
    return BaseMJ::Init();
}

void Tw16MJ::OnEnter() {
    BaseMJ::OnEnter();
    using namespace PlayEvent;
    // clang-format off
    const std::pair<Plain, std::function<void()>> handlers[] = {
        {kContinue,            [this] { OnResultShown(); }},
        {kFinalResultContinue, [this] { OnPlayOn(); }},
        {kFinalReinit,         [this] { OnFinalReinit(); }},
        {kFiveCard,            []     { gp->stopped = true; }},
        {kCancelCornerMark,    nullptr},
        {kBackLobbyButton,     nullptr},
        {kBackResultLayer,     nullptr},
    };
    // clang-format on
    for (const auto& [event, handle] : handlers) Hear(event, kEventTrace, handle);
}

void Tw16MJ::OnExit() {
    // OnPlayBase makes this subscription with a deal, not OnEnter, so it is ended here by hand.
    m_onExchangeChosen.End();
    BaseMJ::OnExit();
}

bool Tw16MJ::LoadResource(ResourceEnum kind) {
    WriteInfo("[%s] type:%d", "LoadResource", static_cast<int>(kind));
    if (!BaseMJ::LoadResource(kind)) return false;
    // clang-format off
    static constexpr std::pair<ResourceEnum, void (Tw16MJ::*)()> kBuilders[] = {
        {RES_CLOTH,        &Tw16MJ::BuildBroadcasts},
        {RES_HUD,          &Tw16MJ::BuildHud},
        {RES_STAND_CARD,   &Tw16MJ::BuildStandCard},
        {RES_HAND,         &Tw16MJ::BuildHand},
        {RES_EXCHANGE,     &Tw16MJ::BuildExchange},
        {RES_BACK_CARD,    &Tw16MJ::BuildBackCard},
        {RES_OPEN_CARD,    &Tw16MJ::BuildOpenCard},
        {RES_EFFECTS,      &Tw16MJ::BuildEffects},
        {RES_RESULT,       &Tw16MJ::BuildResult},
        {RES_FINAL_RESULT, &Tw16MJ::BuildFinalResult},
        {RES_PROPERTY,     &Tw16MJ::BuildProperty},
    };
    // clang-format on
    for (const auto& [its, build] : kBuilders) {
        if (its == kind) (this->*build)();
    }
    return true;
}

void Tw16MJ::BuildBroadcasts() { m_broadcasts = Table::AddBroadcastLine(*this, Pv2::PlatformGame::Mahjong, 200009); }

/// Ends the last round, even if it is still being shown: the server has already begun something new.
void Tw16MJ::ResetGameData() {
    m_mjQueue.Clear();
    m_notices.Clear();
    for (const auto& step : Steps()) {
        WriteInfo("Tw16MJ::ResetGameData StopAndRelease");
        step->RemoveFromParent();
        // For the result step, the event is sent from here, so that OnResultShown still runs and
        // takes the table on to the next round or back to its initial state, depending on
        // m_isInCycle.
        if (step->Name() != "PROCESS_PLAY_RESULT") continue;
        SetPlayState(PS_PLAYING);
        Events::Send(PlayEvent::kContinue);
    }
    while (ActionByTag(kOpeningTag)) StopActionByTag(kOpeningTag);
    // OnPlayBase sets m_isInCycle before its reset, so a round cut off by the next deal is still
    // booked. OnFirstData clears it, so nothing of the last game is booked at the new table. The
    // booking has to come before the account is emptied below.
    if (m_isInCycle) {
        GetAccount().BookMoney(*getGameItem());
        GetAccount().PassBank();
    }
    GetAccount() = {};
    gp->playing = false;
    Data().setIsShowFakeCard(false);
    Data().setIsMoveShowCard(false);

    if (getTouchMj()) ChangeOnEnd();
    if (ChangeThreeCard* exchange = getChangeThreeCard()) exchange->CloseText();
    getAlarmControl()->SetIsGetMj(false);
    GetAutoPlay().Hide();
    getGameItem()->SetAutoPlayUI(false);
    Events::Send(PlayEvent::kCloseLagError);
    Bounce().RemoveHopLarkEffect();
    if (ResultLayer* result = getResultLayer()) result->CloseResult();
    CloseFinalResult();
    RemoveGameObject();
}

// --- Running the table

void Tw16MJ::CheckBroadcastMessage() {
    if (!gp->handEnded) m_broadcasts->ShowBroadcastView();
}

void Tw16MJ::MainProcess(float dt) {
    CheckBroadcastMessage();
    if (gp->stopped) return;
    // In the table below, BeginExchange leaves the table in PS_PLAYING, where it can take the
    // result of the exchange from its queue. EndExchange chooses the next state itself, so its row
    // repeats its own.
    BaseMJ::MainProcess(dt);

    using T = Tw16MJ;
    // clang-format off
    static constexpr Velkor::StateRow<Tw16MJ, PLAYSTATE> kStates[] = {
        // state                on entry               repeatedly         next
        {PS_REPLACEMENT_DICE,   nullptr,               &T::ThrowSeatDice, PS_REPLACEMENT_DICE},
        {PS_REPLACEMENT,        &T::DrawSeats,         nullptr,           PS_REPLACEMENT},
        {PS_FLOWER_MJ,          &T::ReplaceFlowers,    nullptr,           PS_FLOWER_MJ},
        {PS_CHANGE_CARD,        &T::BeginExchange,     nullptr,           PS_PLAYING},
        {PS_PLAYING,            nullptr,               &T::EndWithoutWin, PS_PLAYING},
        {PS_THROW_MJ,           nullptr,               &T::State_ThrowMJ, PS_THROW_MJ},
        {PS_TIN_MJ,             &T::State_TINMJ,       nullptr,           PS_PLAYING},
        {PS_WIN_MJ,             &T::State_WINMJ,       nullptr,           PS_UNKOWN_WAIT},
        {PS_PLAY_RESULT,        &T::State_PlayResult,  nullptr,           PS_UNKOWN_WAIT},
        {PS_FINAL_RESULT,       &T::State_FinalResult, nullptr,           PS_UNKOWN_WAIT},
        {PS_CHANGE_CARD_RESULT, &T::EndExchange,       nullptr,           PS_CHANGE_CARD_RESULT},
    };
    // clang-format on
    Velkor::RunState(*this, m_state, kStates);
    StartWhenAllHaveArrived();
}

// The action does nothing but exist for a second. ThrowSeatDice and EndWithoutWin look for its tag
// and hold back until it is gone.
void Tw16MJ::AwaitLaggard() { RunAction(engine::Delay(1), kLaggardTag); }

// --- Seats and deal

void Tw16MJ::State_PlayInit() {
    BaseMJ::State_PlayInit();
    SetPlayState(PS_REPLACEMENT_DICE);
}

// Runs repeatedly until the seats are settled. A seat draw that has arrived is shown with dice. If
// only the deal has come, TakeSeats steps in after the second that OnPlayBase grants. Without a
// pending draw, the table goes on to PS_WAIT_PLAY.
void Tw16MJ::ThrowSeatDice() {
    // The ready flag is tested second, so it is cleared only when a draw is pending. Clearing it
    // also keeps the same draw from being thrown again on the next run.
    if (gp->seatDrawPending && std::exchange(ReplacementDataReady, false)) return ThrowDice(g_RPMData.dice, 3, PS_REPLACEMENT);
    if (gp->seatDrawPending && m_hasDealt && !ActionByTag(kLaggardTag) && Steps().empty()) TakeSeats();  // no valid seat draw has arrived
    if (!gp->seatDrawPending) SetPlayState(PS_WAIT_PLAY);
}

void Tw16MJ::DrawSeats() { StateProcessObj::Start<PROCESS_REPLACEMENT>(*this); }

void Tw16MJ::State_WaitPlay() {
    // OnPlayBase sets both flags after it has filled gp. Until then, each call returns without
    // effect.
    if (!Data().getIsGetPlayBase() || !Data().getIsGetTableInfo()) return;
    BaseMJ::State_WaitPlay();
    // A dealer who isn't found gives a negative index, which becomes seat 0. Stored directly in
    // the unsigned byte, -1 would turn into 255 and point far beyond the players.
    gp->dealerSeat = static_cast<std::uint8_t>(std::max(0, GetPlayerIndex(Data().getPlayMaster())));
    const tagPLAYER_ori& banker = Player[gp->dealerSeat];
    WriteInfo("莊家是誰 ? Ans : 是他 %d, %d, 坐在 %d, 財產 %d", banker.userId, gp->dealerSeat, banker.view, banker.money);
    GameItem& hud = *getGameItem();
    hud.ClearMark();
    hud.PlayerInfoSmallMark(banker.view, "Img/Play/gameItem/Zuang.png");
    hud.PlayerInfoSmallMarkLevel(banker.view, gp->cycleCounter);
    hud.ShowTableInfo(false);

    constexpr int kNeverDrawn = 16;
    // The last 16 tiles stay undrawn: with a TotalMJ of 144, for example, cntGet starts at 128.
    gp->cntGet = mt->TotalMJ - kNeverDrawn;
    Roles().Rest();
    LoadResource(RES_EFFECTS);
    saveEffectRole();
    // Uses up the flag, so that this setup runs once per deal. The next OnPlayBase sets it again.
    Data().setIsGetTableInfo(false);
    getWindRound()->SetVisible(true);
    getWindRound()->show(gp->roundWind, gp->handWind);
}

void Tw16MJ::State_SortMJ() {
    BaseMJ::State_SortMJ();
    if (Data().getGoldCardOpen()) StateProcessObj::Start<PROCESS_GOLD_CARD>(*this, m_goldCards);
}

void Tw16MJ::ReplaceFlowers() { StateProcessObj::Start<PROCESS_FLOWER_MJ>(*this); }

// --- The exchange

void Tw16MJ::BeginExchange() {
    constexpr int kSeconds = 15;
    if (!gp->playing) return;
    m_opening = Opening::Exchanging;
    LoadResource(RES_EXCHANGE);
    PlayerArrowShow(true, 0);
    WriteInfo("玩家開始換三張, 開始倒數");
    getTouchModelMenu()->MenuClose(true);
    WriteInfo("玩家開始換三張, 開始倒數 %d 秒", kSeconds);
    getClock()->SetClockPos(1);
    getAlarmControl()->SetAlarm(kSeconds, AlarmControl::Exchange, kSeconds, 0);
    getAlarmControl()->ResetAlarm(kSeconds, 1);

    TouchMj& hand = *getTouchMj();
    hand.InitPlayerMjInfo(&OwnPlayer());
    hand.StartBloodyChangeThreeCard();
    hand.OpenTouch(true, false);
    ChangeThreeCard& exchange = *getChangeThreeCard();
    exchange.setTouchEnable(true);
    exchange.setDetermineOpen(true);
    exchange.ShowText();
    exchange.setChangeCardAmount(m_settings.changeCount);
    getMjNotify()->setLocked(false);
    getGameItem()->setBTNState(GameItem::BTN_EXCHANGE);
}

void Tw16MJ::OnExchangeChosen(const Mj::MjChangeCardData& given) {
    WriteInfo(kEventTrace, std::string(PlayEvent::kChangeCardEnd.name));
    if (Data().getisChangeCardEnd()) return;
    Data().setisChangeCardEnd(true);
    SendData({Mj::ClientCode::ChangeCardEnd, given});
    getAlarmControl()->Close(0);
    if (ChangeThreeCard* exchange = getChangeThreeCard()) exchange->BtnVisible();
    getTouchModelMenu()->MenuClose(true);
    getTouchMj()->OpenTouch(false, false);
}

void Tw16MJ::EndExchange() {
    const auto result = getMjGP().As<Mj::MjChangeCardData>();
    // A result that comes after the play has begun to start without it changes nothing: the table
    // just goes back to playing.
    if (!gp->playing || m_opening != Opening::Exchanging) return SetPlayState(PS_PLAYING);
    // Takes the table out of PS_PLAYING while the exchange is being shown. StartWhenAllHaveArrived
    // sets that state again at the end of the opening.
    SetPlayState(PS_UNKOWN_WAIT);
    ChangeOnEnd();
    WriteInfo("換三張結果 %d", result.count);
    getChangeThreeCard()->ChangeTextTitle();
    // With new tiles, the arrival is sent only after they have been shown. A count of 0 leaves
    // nothing to show, so it is sent at once.
    if (result.count != 0) return ReadyMjCard(result);
    SendArrival();
    if (getTouchMj()->checkNotifyTinCard(true)) getGameItem()->MJNotifyBtnUsedStatus();
}

void Tw16MJ::ReadyMjCard(const Mj::MjChangeCardData& result) {
    WriteInfo("Tw16MJ::ReadyMjCard");
    const auto showHand = [this] {
        PlayerSortMJ(&OwnPlayer().hand, nullptr);
        PlayerShowAllMjCards(*this, OwnPlayer());
        PlaySound(Res::Sound("sound_27.mp3"));
    };
    using engine::Call, engine::Delay;
    // The new tiles appear after 0.6 seconds, the hand is sorted at 1.6 and shown again at 2.1,
    // and then the arrival is sent. The first call holds a copy of the result, because the
    // caller's packet is gone by the time it runs.
    RunAction(engine::Sequence({Delay(0.6f), Call({this, [=, this] { TakeExchangedTiles(result); }}), Delay(1), Call({this, showHand}),
                                Delay(0.5f), Call({this, showHand}), Call({this, &Tw16MJ::SendArrival})}),
              kOpeningTag);
}

void Tw16MJ::TakeExchangedTiles(const Mj::MjChangeCardData& result) {
    using namespace engine;
    WriteInfo("更新手牌資訊");
    // Picks and received tiles belong together by position: if the first pick came from slot 5,
    // tiles[0] goes into slot 5. The shorter list sets the limit, and an entry that is no tile
    // kind gives the player the chosen tile back.
    const std::vector<BloodyCTC>& picks = getTouchMj()->Exchange().Selection();
    std::vector<int> slots;
    for (std::size_t i = 0; i < std::min(picks.size(), result.tiles.size()); ++i) {
        OwnPlayer().hand[slots.emplace_back(picks[i].slot)] = result.tiles[i].IsKind() ? result.tiles[i].Plain() : picks[i].tile;
    }
    PlayerShowAllMjCards(*this, OwnPlayer());
    // The sprites are looked up after the redraw above. Each new tile starts 60 units higher and
    // transparent, then slides to the place noted before the shift.
    for (const int slot : slots) {
        Node* tile = getTouchMj()->SpriteAt(slot);
        if (!tile) continue;
        const Vec2 place = tile->Position();
        tile->SetY(place.y + 60);
        tile->SetOpacity(0);
        tile->RunAction(Together({MoveTo(0.3f, place), FadeIn(0.3f)}));
        if (Node* face = tile->Child("Icon")) face->RunAction(FadeIn(0.3f));
    }
}

/// Ends the exchange. If the player hasn't received other tiles for the chosen ones, these return to the hand.
void Tw16MJ::CheckChangeCard() {
    if (!getChangeThreeCard() || getGameType() != 0 || gp->drawCount != 0) return;
    getChangeThreeCard()->CloseText();
    ChangeOnEnd();
    tagPLAYER_ori& own = OwnPlayer();
    if (std::ssize(Filled(own.hand)) >= kDrawnSlot) return;
    const std::vector<BloodyCTC>& picks = getTouchMj()->Exchange().Selection();
    for (const BloodyCTC& pick : picks) {
        own.hand[pick.slot] = pick.tile;
        PlayerShowMjCard(*this, own, pick.slot);
    }
    // The hand lacks tiles and there are no picks to fill it with, so the player can't go on at
    // this table.
    if (picks.empty()) GoBackLobby();
}

// --- The start of the play

void Tw16MJ::SendArrival() {
    BaseMJ::SendArrival();
    m_opening = Opening::Arrived;
}

void Tw16MJ::StartWhenAllHaveArrived() {
    // The server sends an `Arrive` for each player who is ready for the first draw, or late. Once a packet of the play has arrived, the
    // server no longer waits for anybody, even if an `Arrive` was lost.
    const bool waitsForThem = m_opening == Opening::Arrived;
    // All seats may have reported while this table still awaits the result of its exchange. The
    // result is then taken as lost, and CheckChangeCard puts the chosen tiles back.
    const bool skipsExchange = m_opening == Opening::Exchanging && m_awaitsExchange;
    // In Arrived, a single waiting packet is enough even if only one player has reported, and so
    // are arrivals for all seats without any packet. In Exchanging, packets don't count.
    if (!(waitsForThem && WaitingPackets() > 0) && !((waitsForThem || skipsExchange) && m_arrivals >= kSeats)) return;
    m_opening = Opening::Starting;
    LoadResource(RES_EXCHANGE);
    getAlarmControl()->CloseAll();

    const auto announce = [this] {
        CheckChangeCard();
        Events::Send(PlayEvent::kGameStart);
        PlaySound(Res::Sound("sound_05.mp3"));
        getGameItem()->setBTNState(GameItem::BTN_PLAYING);
    };
    const auto begin = [this, waitsForThem] {
        m_opening = Opening::Over;
        if (waitsForThem) SetPlayState(PS_PLAYING);  // otherwise the table is in this state already, or a step runs
    };
    // The start is announced after 0.5 seconds and the play begins a second later. A reset within
    // these 1.5 seconds stops both by the tag.
    RunAction(engine::Sequence({engine::Delay(0.5f), engine::Call({this, announce}), engine::Delay(1), engine::Call({this, begin})}),
              kOpeningTag);
}

void Tw16MJ::SendAutoPlay(bool on) { SendData({Mj::ClientCode::AutoPlay, Mj::AutoPlay{on}}); }

void Tw16MJ::State_TINMJ() {
    if (gp->playing) StateProcessObj::Start<PROCESS_TIN_MJ>(*this);
}

// --- Results

void Tw16MJ::State_WINMJ() {
    WriteInfo("[%s] 1", "State_WINMJ");
    if (!gp->playing) return WriteInfo("[%s] 2", "State_WINMJ");
    const auto coins = getMjGP().As<Tw16::MjServerPlayWin>().coins;
    WriteInfo("收到 總結算封包資料");
    WriteInfo("coins: %d %d %d %d", coins[0], coins[1], coins[2], coins[3]);
    StateProcessObj::Start<PROCESS_WIN_MJ>(*this);
}

void Tw16MJ::State_PlayResult() {
    LoadResource(RES_RESULT);
    if (m_broadcasts->IsShowing()) m_broadcasts->ResetBroadcastView();
    WriteInfo("PS_PLAY_RESULT");
    BaseMJ::State_PlayResult();
    getTouchMj()->setTouchEnabled(false);
    StateProcessObj::Start<PROCESS_PLAY_RESULT>(*this, m_lastWin);
    RefreshCheckAllCard();
    getTouchMj()->CheckCard();
}

void Tw16MJ::OnResultShown() {
    if (gp->finalResult) m_isContinueGame = true;
    for (tagPLAYER_ori& player : Player) player.gameProp = 0;
    getGameItem()->ClearGamePropsIcon();
    // If the game goes on, the table waits for the next deal and tells the server that it is
    // ready. Otherwise it returns to its initial state and the roles are torn down.
    SetPlayState(m_isInCycle ? PS_WAIT_PLAY : PS_WAIT_INIT);
    if (m_isInCycle) return OnGameStart();
    Roles().TearDown();
    // If the final result hasn't arrived, it may be lost. Then close the round's result, which would cover the button for leaving.
    if (ResultLayer* result = getResultLayer(); result && !gp->finalResult) result->CloseResult();
}

/// If the game has ended but its last round is still being played, the command with that round's result was lost. Then the table goes
/// directly to the final result.
void Tw16MJ::EndWithoutWin() {
    // Each condition leaves a normal ending its chance: the finish has arrived, the round is still
    // being played, the table is ready for a packet, and the second granted when the finish left
    // the queue is over.
    if (!gp->finalResult || !gp->playing || !IsAtIntake() || ActionByTag(kLaggardTag)) return;
    gp->playing = m_isInCycle = false;
    SetPlayState(PS_FINAL_RESULT);
}

void Tw16MJ::State_FinalResult() {
    PvMobile::MsgBoxMgr::GetInstance()->WithdrawLeaveQuestion();
    LoadResource(RES_FINAL_RESULT);
    PvMobile::UpdateUserGameRecord(GameID, RulesText(*gp), OwnPlayer().moneyResult);
    WriteInfo("PS_FINAL_RESULT");
    StateProcessObj::Start<PROCESS_FINAL_RESULT>(*this);
}

void Tw16MJ::OnPlayOn() {
    if (!Data().getTableInfo().IsFriendsTable()) {
        PvMobile::LoadingView::Instance()->AlphaLoading();
        // OnCommand drops an AssignAck while the first data counts as received, so without this
        // line the answer with the new table would be ignored.
        Data().setIsGetFirstData(false);
        if (const auto manager = CommandMgr::Registered()) manager->SendAllocateAssign();
    } else {
        SendData({Mj::ClientCode::Continue, PvMobile::tagRequest{1}});
        // OnReplacement emptied the list of names, so the owner is in it only if a newer list has
        // named them. In that case the layer stays as it is.
        if (FinalResultLayer* layer = getFinalResultLayer(); layer && std::ranges::count(m_friendNames, Data().getowner()) == 0) {
            layer->SetDepictionText("等待桌長選擇中");
            layer->SetButtonVisible(/*leave*/ true, false, false);  // the player needn't wait for the owner's decision
        }
    }
    State_WaitInit();
}

void Tw16MJ::OnFinalReinit() {
    if (gp->finalResult) m_isContinueGame = true;
    CloseFinalResult();
    State_WaitInit();
}

void Tw16MJ::CloseFinalResult() {
    FinalResultLayer* layer = getFinalResultLayer();
    if (!layer) return;
    layer->SetVisible(false);
    layer->ClearFinalResult();
}

}
