/*
 * Drives one blackjack table through its rounds. Each call of StageProcess lets the service
 * manager process its commands and then steps the state machine in kStates. What the server sends
 * about a round waits in m_round, and a state moves on once its data has arrived and, where
 * needed, its animation or time has ended. Normal play circles from BJ_WAIT_BET to BJ_TAKE_MONEY
 * and back. Losing the seat leads to BJ_LEFT, where m_leaveKind blocks further changes until the
 * player asks for another table. InitUI must have built the views before the stage can run.
 */
#include "games/blackjack/stage/PlayStage.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "games/blackjack/room/CommandMgr.h"
#include "games/blackjack/room/Events.h"
#include "games/blackjack/rules/BlackJackFunc.h"
#include "games/blackjack/views/Assets.h"
#include "games/blackjack/views/HelpView.h"
#include "games/blackjack/views/InsurancePanel.h"
#include "games/blackjack/views/ResultActor.h"
#include "games/blackjack/views/TokenManager.h"
#include "games/table/views/Idioms.h"
#include "games/table/views/Scenes.h"
#include "games/table/views/TableFrame.h"
#include "lobby/notices/ActivityMessageView.h"
#include "lobby/notices/AnnounceFinished.h"
#include "lobby/notices/BroadcastView.h"
#include "lobby/ranking/GameRanking.h"
#include "models/PokerServiceManager.h"
#include "models/missions/PrizeActivityModel.h"
#include "net/PlatformGames.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MaskLayer.h"

namespace BlackJack {

using namespace engine;
using namespace PvMobile;

namespace {

enum Depth { kResultZ = 2, kTipZ = 5, kTopZ = 6 };

constexpr std::uint64_t kBetTime = 7900, kResultTime = 4000, kClearTime = 1500;  // milliseconds

// clang-format off
const ui::Rows kCorners{"", {
    {"leave", ui::MenuItem, "CommonResource/CommonUI/CommonUI_Back_{Normal,Selected}.png",     "", ui::kLeftTop,  {.offset = {43, -43}}},
    {"help",  ui::MenuItem, "Lua/CrossCommonResource/HelpView/HelpView_Btn_{Normal,Push}.png", "", ui::kRightTop, {.offset = {-43, -43}}},
}};
// clang-format on

}

// clang-format off
const Table::StateRow<PlayStage> PlayStage::kStates[] = {
    {"BJ_INIT",             nullptr,                         &PlayStage::OnInit},
    {"BJ_WAIT_START",       &PlayStage::EnterWaitStart},
    {"BJ_WAIT_BET",         &PlayStage::EnterWaitBet,        &PlayStage::AwaitBetting},
    {"BJ_BETTING",          &PlayStage::EnterBetting,        &PlayStage::AwaitBet},
    {"BJ_WAIT_DEAL_CARD",   nullptr,                         &PlayStage::CatchUp},
    {"BJ_DEAL_CARD",        &PlayStage::DealCard,            &PlayStage::AwaitDeal},
    {"BJ_WAIT_INSURENCE",   nullptr,                         &PlayStage::AwaitInsuranceDemand},
    {"BJ_INSURENCE",        &PlayStage::EnterInsurance,      &PlayStage::AwaitInsuranceResult},
    {"BJ_ACTION",           nullptr,                         &PlayStage::AwaitDealer},
    {"BJ_SHOW_DEALER_CARD", &PlayStage::EnterShowDealerCard, &PlayStage::AwaitResult},
    {"BJ_GAME_RESULT",      &PlayStage::EnterGameResult,     &PlayStage::ShowResult},
    {"BJ_TAKE_MONEY",       &PlayStage::EnterTakeMoney,      &PlayStage::TakeMoney},
    {"BJ_LEFT",             &PlayStage::EnterLeft},
};
// clang-format on

PlayStage::PlayStage() = default;
// Defined here, where the views that the header only forward-declares are complete types, because
// the stage's members hold them.
PlayStage::~PlayStage() = default;

// The stage starts hidden and without views; InitUI adds those later.
bool PlayStage::Init(CommandMgr* commandMgr) {
    m_commandMgr = commandMgr;
    m_onShowRank = Events::Listen(RoomEvent::kShowRank, {this, &PlayStage::OnRankClick});
    SetName("playStage");
    SetVisible(false);
    return Layer::Init();
}

void PlayStage::InitUI() {
    // m_cards also marks that the views exist. A second call must not build them again, and Open
    // and StageProcess do nothing without them.
    if (m_cards) return;
    Table::AddCentredScene(*this, GameFile("Table/Background.csb"));
    MaskLayer* mask = MaskLayer::CreateMaskLayer({0, 0, 0, 0});
    mask->ShowMaskLayer(true);
    AddChild(mask);
    Node* table = &Table::AddCentredScene(*this, GameFile("Scene.csb"));
    table->SetName("Scene");

    // The order matters: the seats need m_cards, and the menu needs both the seats and the tips.
    AddChild(m_cards = CardActor::create(table, this));
    AddChild(m_seats = PlayerInfo::create(table, m_cards));
    AddChild(m_tips = TipActor::create(table), kTipZ);
    AddChild(m_menu = PlayMenu::create(m_commandMgr, table, m_seats, m_tips, this));
    AddChild(m_insurancePanel = InsurancePanel::create(m_commandMgr), kTipZ);
    AddChild(m_tokens = TokenManager::create(table));
    AddChild(m_results = ResultActor::create(table), kResultZ);

    Table::HelpBook* help = CreateHelpView();
    AddChild(help, kTopZ);
    m_view.Build(*this, kCorners);
    m_view.OnClick("leave", {this, &PlayStage::OnClickLeave});
    m_view.OnClick("help", {help, &Table::HelpBook::OnClickShowHelp});

    AddChild(ActivityMessageView::Create(), kTopZ);
    m_broadcast = Table::AddBroadcastLine(*this, Pv2::PlatformGame::Blackjack, kTopZ);
}

// Runs the first states in one go instead of one per StageProcess. OnInit doesn't advance while
// the stage is hidden, so without the test of IsVisible the loop would never end.
void PlayStage::Open() {
    if (!m_cards || m_leaveKind != LeaveKind::None) return;
    m_state = BJ_INIT;
    do {
        Table::StepStates(*this, m_state, kStates);
    } while (m_state.Current() < BJ_WAIT_BET && IsVisible());
}

void PlayStage::StageProcess() {
    if (!m_cards) return;
    m_broadcast->ShowBroadcastView();
    // Commands come before the states, so data delivered now can already move the stage on in this
    // step.
    Pv2::PokerServiceManager::Instance()->ProcessCommand();
    Table::StepStates(*this, m_state, kStates);
}

// Holds the stage in BJ_LEFT once m_leaveKind is set, so that late calls can't pull it back into a
// round.
void PlayStage::ChangeState(GameState state) {
    if (m_leaveKind == LeaveKind::None) m_state = state;
}

int PlayStage::OwnSeat() const { return m_commandMgr->GetOwnSeat(); }
// Having a seat isn't enough: without a bet on the first hand, the player only watches this round.
bool PlayStage::IsPlaying() const { return m_commandMgr->IsOnTable() && m_seats->GetSeatBetCount(OwnSeat(), 0) > 0; }

void PlayStage::SetWatchEnabled(bool between) {
    // A player alone at the table leaves kSeats - 1 seats empty, so fewer empty seats mean that
    // someone else is there. Between rounds, watching requires such company; during a round, it
    // requires that the player has no bet in it.
    const bool hasCompany = std::ssize(m_seats->GetEmptySeat()) < kSeats - 1;
    m_menu->EnableWatchBtn(m_commandMgr->IsOnTable() && (between ? hasCompany : !IsPlaying()));
}

void PlayStage::OnRankClick() {
    PlayClick();
    GameRanking::Instance()->RunShowContest(GameClient::Blackjack, LOBBY_LAYER_BLACK_JACK);
}

// --- Up to the bets

void PlayStage::OnInit() {
    if (!IsVisible()) return;
    m_tips->ResetPassNumber();
    ChangeState(BJ_WAIT_START);
}

void PlayStage::EnterWaitStart() {
    m_seats->RemoveAllPlayerInfo();
    ChangeState(BJ_WAIT_BET);
}

// Dropping m_round matters most here: a result or dealer's play left from the last round would
// drive the new one straight to its end.
void PlayStage::Reset() {
    m_round = {};
    StopAllActions();
    m_menu->ResetData();
    m_cards->Reset();
    m_seats->Reset();
    m_results->HideAllResult();
    m_tokens->Reset();
}

// A player without a seat has nothing to bet, so they skip the betting and wait for the deal.
void PlayStage::EnterWaitBet() {
    Reset();
    m_commandMgr->IsOnTable() ? m_menu->ChangeState(PlayMenu::MENU_WAIT_ROUND) : ChangeState(BJ_WAIT_DEAL_CARD);
}

void PlayStage::AwaitBetting() {
    // Betting waits until the start tip has gone, even if the server has already opened it.
    if (m_round.hasBettingStarted && !m_tips->IsStartTipVisible()) return ChangeState(BJ_BETTING);
    CatchUp();
}

/// Lets a player who arrived after the deal see the end of the round. Usually, the next turn brings the stage into the round. If there is
/// no further turn, this continues with the result of the insurance or with the dealer's cards.
void PlayStage::CatchUp() { m_round.insurance ? AwaitInsuranceResult() : AwaitDealer(); }

void PlayStage::EnterBetting() {
    AnnounceFinished(Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel());
    if (!m_commandMgr->IsOnTable()) return;
    m_menu->ChangeState(PlayMenu::MENU_BET);
    // With automatic bets there is nothing to decide, so no countdown is shown.
    if (!m_menu->IsAutoBet()) m_tips->ShowCountDown(OwnSeat(), kBetTime / 1000.0f);
}

// The menu leaves MENU_BET once the player has decided, and watchers never enter it here, so both
// move on at once. Otherwise the player has 7900 ms before OnBetTimeUp ends the choice.
void PlayStage::AwaitBet() {
    const bool isComposing = m_menu->getState() == PlayMenu::MENU_BET;
    if (isComposing && m_state.Elapsed() < kBetTime) return;
    if (isComposing) m_menu->OnBetTimeUp();
    m_tips->StopCountDown();
    ChangeState(BJ_WAIT_DEAL_CARD);
}

// Shows the chip on the table at once. Nothing is sent to the server here.
void PlayStage::OnClickBet(int value) {
    if (!m_commandMgr->IsOnTable()) return;
    m_seats->AddBet(OwnSeat(), value);
    m_tokens->MoveToken(OwnSeat(), value, TokenManager::MAKE_BET);
    PlayChip();
}

// --- The deal and the insurance

void PlayStage::DealCard() {
    if (IsPlaying()) m_menu->ChangeState(PlayMenu::MENU_WAIT_ACTION);
    const auto deal = [this](const Cards& cards, int seat) { m_cards->DealCard(cards, seat, 0, BlackJackFunc::IsBlackJack(cards)); };
    deal({m_round.deal.dealerCards[0], m_round.deal.dealerCards[1]}, kDealerSeat);
    for (int seat = 0; seat < kSeats; ++seat) {
        deal(m_round.deal.seats[seat], seat);
        // A seat without cards is marked as waiting, because its player isn't in this round.
        m_seats->SetWaiting(seat, m_round.deal.seats[seat].empty());
    }
}

// The server hears that the deal is over only after the cards have stopped moving.
void PlayStage::AwaitDeal() {
    if (!m_cards->IsIdle()) return;
    m_commandMgr->RequestDealCardEnd();
    ChangeState(BJ_WAIT_INSURENCE);
}

void PlayStage::AwaitInsuranceDemand() {
    // An unset value means that the server hasn't spoken yet, which differs from false: false goes
    // straight to BJ_ACTION.
    if (m_round.isInsuranceOffered) ChangeState(*m_round.isInsuranceOffered ? BJ_INSURENCE : BJ_ACTION);
}

// Insurance costs half the bet, so a bet of 100 needs at least 50 more. A player who already has a
// blackjack isn't asked.
bool PlayStage::CheckIfNeedInsure() const {
    if (!m_cards->getIsDealedCard() || !IsPlaying() || !m_cards->IsDealerSecondAce()) return false;
    return m_seats->GetSeatBetCount(OwnSeat(), 0) / 2 <= m_seats->GetMoney(OwnSeat()) && !m_cards->IsBlackJack(OwnSeat(), 0);
}

// Whoever can't buy insurance, watchers included, declines at once without seeing the panel.
void PlayStage::EnterInsurance() { CheckIfNeedInsure() ? m_insurancePanel->Show() : m_commandMgr->RequestInsurance(false); }

void PlayStage::AwaitInsuranceResult() {
    // Taking the value out of m_round ensures that it is settled once, although this runs on every
    // step and also from CatchUp.
    if (const auto result = std::exchange(m_round.insurance, std::nullopt)) SettleInsurance(*result);
}

// --- The end of a round

void PlayStage::AwaitDealer() {
    // The data stays in m_round afterwards. Only the change of state keeps the dealer's cards from
    // being shown again on the next step.
    if (!m_round.dealerPlay) return;
    m_cards->ShowDealerHandCard(m_round.dealerPlay->cards);
    PlayOwnSound("BJ_DealerShow.mp3");
    ChangeState(BJ_SHOW_DEALER_CARD);
}

void PlayStage::EnterShowDealerCard() {
    if (IsPlaying()) m_menu->ChangeState(PlayMenu::MENU_LOCK);
}

// The result may arrive while the dealer's cards are still moving. It then waits in m_round until
// they are idle.
void PlayStage::AwaitResult() {
    if (m_cards->IsIdle() && m_round.result) ChangeState(BJ_GAME_RESULT);
}

// Must not begin before the result has arrived, because m_round.result is dereferenced;
// AwaitResult checks that. The question about leaving mid-round no longer applies, so it is
// withdrawn and its flag cleared, or a later message about a lost seat would be held back.
void PlayStage::EnterGameResult() {
    MsgBoxMgr::GetInstance()->WithdrawLeaveQuestion();
    m_isAskingToLeave = false;
    m_seats->HideBet();
    if (const CardResult dealer = m_cards->GetCardResult(kDealerSeat, 0); dealer.resultType != BRT_OVER) m_results->ShowCardKind(dealer);
    m_commandMgr->RequestEnter();
    SettleRound(*m_round.result);
}

void PlayStage::ShowResult() {
    if (m_state.Elapsed() >= kResultTime) ChangeState(BJ_TAKE_MONEY);
}

void PlayStage::EnterTakeMoney() {
    SetWatchEnabled(true);
    m_tokens->Reset();
    m_seats->Reset();
    m_cards->FoldAllCard();
    m_results->HideAllResult();
}

void PlayStage::TakeMoney() {
    // Gives the folding cards 1500 ms before EnterWaitBet resets the table.
    if (m_state.Elapsed() >= kClearTime) ChangeState(BJ_WAIT_BET);
}

// --- Leaving

void PlayStage::OnClickLeave() {
    if (m_state == BJ_LEFT) return;
    PlayClick();
    if (!AskToLeave()) OnClickHideLayer();
}

// Returns true if the question is on screen, and false if the caller may leave directly. A bet
// still awaiting the server's answer counts as being in the round.
bool PlayStage::AskToLeave() {
    if (m_state == BJ_LEFT || !(IsPlaying() || m_menu->AwaitsBetResult())) return false;
    m_isAskingToLeave = true;
    MsgBoxMgr::GetInstance()->AskToLeave(Table::kLeaveInRound, {this, &PlayStage::OnClickHideLayer}, {this, &PlayStage::CheckLeftMsg});
    return true;
}

// Shows the message about a lost seat that EnterLeft held back while the question was open.
void PlayStage::CheckLeftMsg() {
    m_isAskingToLeave = false;
    if (m_state == BJ_LEFT) ShowLeftMsg();
}

// The state must change before m_leaveKind is set, because ChangeState ignores calls after that. A
// further call replaces the reason and the text. Only the pointer is kept, so message must outlive
// the stage, as string literals do.
void PlayStage::LoseSeat(LeaveKind kind, const char* message) {
    ChangeState(BJ_LEFT);
    m_leaveKind = kind;
    m_leaveMessage = message;
}

void PlayStage::CheckPlayerMoney() {
    if (m_commandMgr->IsOnTable() && m_seats->GetMoney(OwnSeat()) < m_commandMgr->GetLimits().minBet)
        LoseSeat(LeaveKind::Deposit, kTooPoorText);
}

void PlayStage::CheckTableEmpty() {
    constexpr int kTooManyPasses = 4;
    const bool isEmpty = std::ssize(m_seats->GetEmptySeat()) == kSeats;
    // With all seats empty, the player has no seat whose money could be read, so this uses the
    // account's.
    const Money money = UserApplication::sharedUserApplication()->GetMoney();
    // Stays silent if a reason for leaving is already set, if the money is below the smallest bet,
    // or after four passes.
    if (isEmpty && m_leaveKind == LeaveKind::None && money >= m_commandMgr->GetLimits().minBet && m_tips->GetPassNumber() < kTooManyPasses)
        LoseSeat(LeaveKind::Message, "遊戲中無玩家，離開遊戲。");
}

void PlayStage::EnterLeft() {
    if (!m_isAskingToLeave) ShowLeftMsg();
}

// A plain message offers only leaving. The other kinds ask: agreeing opens the deposit page or
// requests another table, and declining leaves.
void PlayStage::ShowLeftMsg() {
    const engine::Slot leave{this, &PlayStage::OnClickHideLayer};
    if (m_leaveKind == LeaveKind::Message) return TellPlayer(m_leaveMessage, leave);
    const auto onOk = m_leaveKind == LeaveKind::Deposit ? &PlayStage::OnClickOpenDeposit : &PlayStage::OnClickReAllocate;
    AskPlayer(m_leaveMessage, {this, onOk}, leave);
}

void PlayStage::OnClickHideLayer() { m_commandMgr->RequestLeft(); }

void PlayStage::OnClickOpenDeposit() {
    m_commandMgr->RequestLeft();
    Events::Send(LobbyEvent::kDeposit);
}

void PlayStage::OnClickReAllocate() {
    LoadingView::Instance()->AlphaLoading();
    m_commandMgr->RequestAutoOpen();
    // Has to come before ChangeState, which would otherwise ignore the call and leave the stage in
    // BJ_LEFT.
    m_leaveKind = LeaveKind::None;
    ChangeState(BJ_WAIT_START);
}

}
