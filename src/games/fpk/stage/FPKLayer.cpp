/*
 * Runs the video poker screen as a state machine. Commands from the server arrive in OnCommand,
 * which passes them to a handler through `kCommands`; StepGame then steps `m_state` through the
 * rows of `kStates`. Opening goes from OnOpenAck through RequestSettings to OnGameInfo, which
 * allows the first bet. Events from the menus call handlers directly, through subscriptions that
 * InitUI makes and Destroy drops. Leaving may take a detour: JudgeLeave can first ask the server
 * to reserve the machine, and OnReserveArcade completes the departure.
 */
#include "games/fpk/stage/FPKLayer.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "games/fpk/room/Events.h"
#include "games/fpk/views/Assets.h"
#include "games/fpk/views/AutoPlayMenu.h"
#include "games/fpk/views/CardActor.h"
#include "games/fpk/views/MultiplePanel.h"
#include "games/fpk/views/OddTable.h"
#include "games/fpk/views/PlayMenu.h"
#include "games/fpk/views/WinEffect.h"
#include "games/fpk/views/WinInfo.h"
#include "games/table/arcade/CornerButtons.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/ranking/GameRanking.h"
#include "net/IGameClient.h"
#include "net/chat/ChatroomModel.h"
#include "ui/effects/FlushFeverPanel.h"
#include "ui/effects/JackPotPanel.h"
#include "ui/layers/LoadingView.h"

namespace FPK {

using namespace PvMobile;
using Game = FPKLayer;

namespace {

constexpr int kPanelsZ = 20, kEffectsZ = 30, kBroadcastZ = 35, kOddsZ = 40;
// 0 means success. 1 to 8 and 10 are shown to the player as a number, while 9 has its own text.
constexpr std::uint8_t kRoomIsFull = 9, kLastRefusal = 10;  // answers to the request to open a machine
// OnCommand drops these types before the dispatch, so they don't count as unused commands there.
constexpr std::uint8_t kIgnored[] = {G2U_LEFT_ACK, 20, 21, 22, 33, 38, 96, 97};

constexpr Table::ArcadeLayerRow kRow{.name = "FPKLayer",
                                     .type = LOBBY_LAYER_FPK,
                                     .package = "FPKResource.zip",
                                     .leaveQuestion = "離開後系統將不退回已發牌的押注金，是否要退出遊戲？",
                                     .broadcastZ = kBroadcastZ};

// clang-format off
const ui::Rows kTables{GameFile(""), {
    {"normalTable", ui::Mirrored, "PBackGround.png", "",            ui::kCentre},
    {"logo",        ui::Picture,  "FPK_LOGO.png",    "normalTable", ui::kCentre},
    {"feverTable",  ui::Mirrored, "FBackGround.png", "",            ui::kCentre, {.hidden = true}},
    {"feverLogo",   ui::Picture,  "FPK_FLOGO.png",   "feverTable",  ui::kCentre},
}};
// clang-format on

/// Returns the text between the first `before` and the first `after`. Empty if they are missing or in the other order.
std::string Between(const std::string& text, std::string_view before, std::string_view after) {
    const std::size_t mark = text.find(before), end = text.find(after);
    // The last test keeps the unsigned length from wrapping. In "a>>b<<c" the end is at 1 and the
    // mark at 4; 1 - 4 - 2 would become a huge length and return "c". In "Hi <<Ann>>" the
    // positions are 3 and 8, so the length is 8 - 3 - 2 = 3.
    if (mark == std::string::npos || end == std::string::npos || end < mark + before.size()) return {};
    return text.substr(mark + before.size(), end - mark - before.size());
}

}

// clang-format off
const Table::StateRow<Game> Game::kStates[] = {
    {"FPK_NULL",                              &Game::Start},
    {"FPK_INIT"},
    {"FPK_WAIT_START",                        &Game::RequestSettings},
    {"FPK_WAIT_BET",                          &Game::StartBetting},
    {"FPK_BETTING",                           nullptr,                  &Game::AwaitBet},
    {"FPK_WAIT_DEAL",                         &Game::CountDeal,         &Game::AwaitDeal},
    {"FPK_DEAL_CARD",                         nullptr,                  &Game::AwaitCardsOpen},
    {"FPK_WAIT_HOLD_CARD",                    &Game::StartHolding,      &Game::AwaitHold},
    {"FPK_SEC_DEAL_CARD",                     nullptr,                  &Game::AwaitCardsChanged},
    {"FPK_WAIT_GAME_RESULT_FLOP",             nullptr,                  &Game::AwaitResult},
    {"FPK_WAIT_GAME_RESULT",                  nullptr,                  &Game::AwaitSecDealEnd},
    {"FPK_SHOW_JP_RESULT",                    nullptr,                  &Game::AwaitJackPotShown},
    {"FPK_GAME_RESULT",                       nullptr,                  &Game::ShowGameResult},
    {"FPK_TAKE_MONEY",                        &Game::ShowTakeMoney,     &Game::AwaitTake},
    {"FPK_WAIT_TAKE_ACK",                     nullptr,                  &Game::CountWin},
    {"FPK_WAIT_MULTIPLE",                     nullptr,                  &Game::AwaitDoubleUp},
    {"FPK_MULTIPLE",                          &Game::StartDoubleUp,     &Game::AwaitDoubleUpEnd},
    {"FPK_MULTIPLE_END",                      nullptr,                  &Game::AwaitLossShown},
    {"FPK_MULTIPLE_ENDED",                    &Game::TakePool,          &Game::CountPool},
    {"FPK_FLUSH_FEVER_WAIT_START",            nullptr,                  &Game::AwaitFeverStart},
    {"FPK_FLUSH_FEVER_START",                 &Game::StartFever,        &Game::AwaitFeverShown},
    {"FPK_FLUSH_FEVER_WAIT_HIDE",             &Game::RequestFreeGame,   &Game::AwaitFolded},
    {"FPK_FLUSH_FEVER_WAIT_DEAL",             &Game::DealFreeGame,      &Game::AwaitDeal},
    {"FPK_FLUSH_FEVER_DEAL",                  nullptr,                  &Game::AwaitFreeCardsOpen},
    {"FPK_FLUSH_FEVER_WAIT_HOLD_CARD",        &Game::StartFeverHolding, &Game::AwaitFeverHold},
    {"FPK_FLUSH_FEVER_SEC_DEAL",              nullptr,                  &Game::AwaitCardsChanged},
    {"FPK_FLUSH_FEVER_WAIT_GAME_RESULT_FLOP", nullptr,                  &Game::AwaitResult},
    {"FPK_FLUSH_FEVER_WAIT_GAME_RESULT",      nullptr,                  &Game::AwaitFeverSecDealEnd},
    {"FPK_FLUSH_FEVER_WAIT_GAME_EFFECT",      nullptr,                  &Game::ShowCardsBonus},
    {"FPK_FLUSH_FEVER_GAME_RESULT",           &Game::ShowFeverResult,   &Game::CountFeverResult},
    {"FPK_FLUSH_FEVER_FOLD",                  nullptr,                  &Game::AwaitNextFreeGame},
    {"FPK_FLUSH_FEVER_FINISH",                nullptr,                  &Game::FinishFever},
};

// Both jackpot commands share a handler, so a renewed value takes the same path as any other. A
// new type needs a row here or an entry in `kIgnored`; otherwise it counts as unused.
const Pv2::CommandTable<Game> Game::kCommands = {
    {G2U_OPEN_ACK,          &Game::OnOpenAck},
    {G2U_RESERVE_ACK,       &Game::OnReserveArcade},
    {G2U_JACKPOT,           &Game::OnJackPot},
    {G2U_JACKPOT_RENEWED,   &Game::OnJackPot},
    {G2U_ERROR,             &Game::OnError},
    {G2U_GLOBAL_INFO,       &Game::OnGlobalInfo},
    {G2U_GAME_INFO,         &Game::OnGameInfo},
    {G2U_DEAL_ONE,          &Game::OnDealCard,   " ======= OnDealCard ======= "},
    {G2U_DEAL_TWO,          &Game::OnGameResult, " ======= OnGameResult ======= "},
    {G2U_FEVER_GAME,        &Game::OnFeverCard},
    {G2U_FEVER_DEAL_TWO,    &Game::OnFeverResult},
    {G2U_DOUBLE_UP_HISTORY, &Game::OnDoubleUpHistory},
    {G2U_DOUBLE_UP_RESULT,  &Game::OnDoubleUpResult},
    {G2U_TAKE_ACK,          &Game::OnTakeResult},
};
// clang-format on

Game* Game::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr) {
    return MakePage<Game>(std::move(userClient), std::move(commandMgr));
}

// `commandMgr` is copied to the base class, not moved, because `m_commandMgr` is initialised from
// it afterwards.
Game::FPKLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr)
    : ArcadeLayer(kRow, std::move(userClient), commandMgr),
      m_commandMgr(commandMgr),
      m_cardBonus(GameFile("Sound/Sound_FlushFever_Suit.mp3"), 1) {}

FPKLayer::~FPKLayer() = default;

std::string Game::FindMessageNickname(const std::string& broadcast) { return Between(broadcast, "<<", ">>"); }
// "彩金 500ｉ幣" gives "500". The space belongs to the mark, so it doesn't get into the value.
std::string Game::FindMessageICoinValue(const std::string& broadcast) { return Between(broadcast, "彩金 ", "ｉ幣"); }

// --- The screen

void Game::InitUI() {
    m_view.Build(*this, kTables);
    Table::AddBackButton(m_view, *this, {this, &Game::OnClickHideLayer});
    AddChild(m_cardActor = CardActor::Create());
    AddChild(m_jackPotPanel = JackPotPanel::Create(this, kEffectsZ, 5), kPanelsZ);
    AddChild(m_feverPanel = FlushFeverPanel::Create(this, kEffectsZ, FEVER_VIDEO_POKER, GameFile("FPK_FlushFever_Free_Bg.png")), kPanelsZ);
    AddChild(m_playMenu = PlayMenu::Create(m_commandMgr));
    AddChild(m_autoPlay = AutoPlayMenu::Create());
    AddChild(m_multiplePanel = MultiplePanel::Create(m_commandMgr));
    m_multiplePanel->SetVisible(false);
    AddChild(m_winInfo = WinInfo::Create());
    AddChild(m_winEffect = WinEffect::Create(), kEffectsZ);
    AddChild(m_oddTable = OddTable::Create(), kOddsZ);

    // Only takes events without a value. `kJoinFailed` and `kLeftGame` carry an int and are handed
    // to the arcade manager in the row of CommandMgr.cpp instead.
    const auto listen = [this](engine::Event<> event, void (Game::*handler)()) {
        // The handlers are bound to this layer, so the subscriptions are kept where Destroy can
        // end them.
        m_subscriptions.push_back(engine::Events::Listen(event, {this, handler}));
    };
    listen(RoomEvent::kHoldCard, &Game::OnHoldCard);
    listen(RoomEvent::kHoldFeverCard, &Game::OnHoldFeverCard);
    listen(RoomEvent::kBetMoney, &Game::OnBetMoney);
    listen(RoomEvent::kShowRank, &Game::OnRankClick);
    listen(RoomEvent::kNotEnoughMoney, &Game::OnNotEnoughMoney);
}

void Game::InitGameObject() {
    // Must come before the call of Chatroom, which finds the chatroom through `m_gameClient`.
    m_gameClient = UserApplication::sharedUserApplication()->GetGameClient(m_commandMgr->GetGameClientId());
    if (const auto chatroom = Chatroom()) chatroom->EnableChatroom();
    LoadingView::Instance()->AlphaLoading();  // until the machine's settings have arrived
}

std::shared_ptr<Pv2::ChatroomModel> Game::Chatroom() const {
    // The client is only held for the length of this call, so the layer doesn't keep it alive.
    // Once it is gone the result is null, which callers have to check.
    const auto game = m_gameClient.lock();
    return game ? game->RequireChatroomModel() : nullptr;
}

void Game::OnRankClick() { GameRanking::Instance()->RunShowContest(m_commandMgr->GetGameClientId(), kRow.type); }

// --- Every frame

void Game::OnCommand(const Pv2::Command& command) {
    if (std::ranges::count(kIgnored, command.Type()) == 0) kCommands.Dispatch(*this, command, "Not Used FPK Commnad Type: %d");
}

void Game::StepGame() {
    if (const auto chatroom = Chatroom()) chatroom->ClearChatMessage();  // this game shows no chat messages
    Table::StepStates(*this, m_state, kStates);
}

// --- The machine

void Game::OnOpenAck(const FPK_ARCADE_ACK& ack) {
    if (ack.result == 0) {
        // The count belongs to one opened machine. JudgeLeave uses it to decide whether the
        // machine is worth a reservation.
        m_betTimes = 0;
        m_state = FPK_WAIT_START;
    } else if (ack.result == kRoomIsFull) {
        TellAndLeave("目前廳館已達人數上限，請稍後再試");
    } else if (ack.result <= kLastRefusal) {
        TellAndLeave(Velkor::Sprintf("配桌錯誤: %d，\n請重新進入廳館", int{ack.result}));
    }
}

void Game::RequestSettings() {
    // The answers arrive in OnGlobalInfo and OnGameInfo, and only the latter moves the state on.
    // Asking for the global info first means that, if the answers keep this order, odds and limits
    // are in place before betting starts.
    m_commandMgr->RequestGlobalInfo();
    m_commandMgr->RequestGameInfo();
}

// Spreads one record over five views, so InitUI must have created them before this command is
// handled.
void Game::OnGlobalInfo(const FPK_GLOBAL_INFO& info) {
    m_oddTable->SetOddsTableValue(info.odds);
    m_playMenu->OnGlobalInfo(info);
    m_jackPotPanel->SetJPValue(info.jackPot);
    m_jackPotPanel->SetJPMin(info.jackPotMinBet, 0);
    m_multiplePanel->SetWinUpMax(info.doubleUpMax);
    m_feverPanel->SetFeverMin(info.feverMinBet, 0);
}

void Game::OnGameInfo(const FPK_GAME_INFO& info) {
    m_playMenu->UpdateMoney(info.money);
    // Ends the loading view that InitGameObject started. The bet state follows at once, so the
    // money has to be set before this point.
    LoadingView::Instance()->UnLoading();
    m_state = FPK_WAIT_BET;
}

void Game::OnJackPot(std::uint32_t value) { m_jackPotPanel->SetJPReNewValue(value); }

void Game::OnError(const FPK_ERROR& error) {
    const std::string text = Velkor::Sprintf(" errorType : %d", int{error.errorType});
    Velkor::Trace::WriteInfo(text);
    TellAndLeave(text);
}

// --- Leaving

void Game::OnNotEnoughMoney() { m_commandMgr->OfferMissingMoney(HasScreen() ? m_playMenu->GetBetStep() : 0); }

void Game::OnJoinFailed(int result) {
    // Other failures are left to the base class. Too little money gets an offer to recharge first,
    // and then the layer leaves in the usual way.
    if (result != Pv2::USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM) return ArcadeLayer::OnJoinFailed(result);
    OnNotEnoughMoney();
    OnLeft(0);
}

// The player can send a bet while the last cards are still moving away. The state only changes after that.
bool Game::IsInRound() const { return m_state >= FPK_WAIT_DEAL || m_playMenu->GetStep() == PlayMenu::DealSent; }

void Game::JudgeLeave() {
    if (m_autoPlay->IsOn()) m_autoPlay->OnClickAutoPlay();  // automatic play must not bet during the reservation
    // Exactly `kDealsWithoutReservation` deals aren't enough; it takes one more. A machine that
    // already has a reservation number qualifies without any deals, which matters because
    // OnOpenAck resets the count.
    const bool keepsMachine = m_betTimes > kDealsWithoutReservation || m_reserveArcadeNo != 0;
    // This compares positions in the enum, as IsInRound does, so a new state must be inserted on
    // the right side of `FPK_WAIT_START` and `FPK_WAIT_DEAL`.
    const bool isOpen = m_state >= FPK_WAIT_START;
    if (!keepsMachine || !isOpen) return Leave();
    LoadingView::Instance()->AlphaLoading();
    // Leave isn't called here. It follows in OnReserveArcade, when the server has answered.
    m_commandMgr->RequestReserveArcade();
}

void Game::OnReserveArcade(const FPK_ARCADE_ACK& ack) {
    // A refusal keeps the earlier number. Leave runs in either case, since the player has already
    // chosen to go and is waiting behind the loading view.
    if (ack.result == 0) m_reserveArcadeNo = ack.value;
    Leave();
}

void Game::Destroy() {
    if (const auto chatroom = Chatroom()) chatroom->DisableChatroom();
    // Ends the subscriptions before the base class takes the layer down, so that no menu event
    // reaches a handler during that work.
    m_subscriptions.clear();
    ArcadeLayer::Destroy();
}

}
