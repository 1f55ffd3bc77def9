// The part of `FPKLayer` from the bet to the paid win. Free games use some of these functions, too.
#include "games/fpk/stage/FPKLayer.h"
#include "games/fpk/views/Assets.h"
#include "games/fpk/views/AutoPlayMenu.h"
#include "games/fpk/views/CardActor.h"
#include "games/fpk/views/OddTable.h"
#include "games/fpk/views/PlayMenu.h"
#include "games/fpk/views/WinEffect.h"
#include "games/fpk/views/WinInfo.h"
#include "games/table/arcade/CountByTenths.h"
#include "ui/effects/FlushFeverPanel.h"
#include "ui/effects/JackPotPanel.h"

namespace FPK {

using Game = FPKLayer;
using Velkor::Trace::WriteInfo;

// Relies on the order of `FPKState`. A state that is inserted between two others becomes the
// target of `Next` in the earlier one.
void Game::Next() { m_state = static_cast<FPKState>(m_state + 1); }
// The cards and the server's answer may be ready in either order, so both are checked.
bool Game::HasCards() const { return m_cardActor->GetState() == CardActor::Dealt && m_isGetCommand; }
// Stopping the timer matters as well: one left over from automatic play must not press a button
// for the player.
void Game::StartAutoTimer() { m_autoPlay->IsOn() ? m_autoTimer.Start(500) : m_autoTimer.Stop(); }

// --- The bet

void Game::StartBetting() {
    m_playMenu->InitBet();
    m_oddTable->ResetHilight();
    // Both answers belong to the previous game. With an old `m_isGetTakeAck`, `OnScore` would
    // start to count before the server has confirmed the new win.
    m_isGetCommand = m_isGetTakeAck = false;
    m_state = FPK_BETTING;
    if (!m_autoPlay->IsOn()) return;
    if (m_playMenu->CheakBet()) return m_playMenu->OnClickDeal();
    // This button is a switch. Automatic play is on at this point, so the call turns it off.
    m_autoPlay->OnClickAutoPlay();
    OnNotEnoughMoney();
}

void Game::OnBetMoney() {
    const std::uint32_t bet = m_playMenu->GetBet();
    m_oddTable->SetOddsTable(bet);
    m_feverPanel->CheckFlushFeverLogo(bet);
    m_jackPotPanel->CheckJackPotEffect(bet);
}

void Game::AwaitBet() {
    if (!m_playMenu->CheakBet() && Money() >= m_playMenu->GetBetStep()) return OnGameInfo({Money()});  // the player has received coins
    // The old cards must be gone before the new ones fly in, because the end of their animation
    // sets the state to `Folded`.
    if (m_playMenu->GetStep() != PlayMenu::DealSent || m_cardActor->GetState() != CardActor::Folded) return;
    m_cardActor->DealCard(true);
    Next();
}

// --- The first deal

void Game::CountDeal() {
    if (m_betTimes <= kDealsWithoutReservation) ++m_betTimes;
}

void Game::OnDealCard(const FPK_DEAL_ONE_ACK& deal) {
    m_cards = deal.cards;
    m_dealtWin = deal.win;
    m_playMenu->OnDealCard();
    m_isGetCommand = true;
}

void Game::AwaitDeal() {
    if (!HasCards()) return;
    WriteInfo(" ======= %s ======= m_cardActor->IsFloped() && m_isGetCommand ", kStates[m_state].name);
    m_cardActor->ShowHandCard(m_cards);
    Next();
}

void Game::AwaitCardsOpen() {
    if (m_cardActor->GetState() == CardActor::Open) Next();
}

// --- The holds

void Game::StartHolding() {
    m_oddTable->SetHilight(m_dealtWin);
    // In automatic play, the player can't change the holds.
    m_cardActor->SetCardTouch(!m_autoPlay->IsOn());
    m_playMenu->OnWaitHoldCard();
    StartAutoTimer();
}

void Game::AwaitHold() {
    if (m_autoTimer.IsDue()) m_playMenu->OnClickHold();
    if (m_playMenu->GetStep() != PlayMenu::HoldSent) return;
    m_cardActor->SetCardTouch(false);
    Next();
}

void Game::OnHoldCard() {
    m_isGetCommand = false;
    m_commandMgr->RequestHold(m_cardActor->ShowChangeCard());
}

// --- The second deal

void Game::AwaitCardsChanged() {
    // The cards need 0.24 s to turn down: a delay of 0.04 s and a turn of 0.2 s. So all of them
    // show their backs after this pause.
    if (m_state.Elapsed() <= 500) return;
    // Moves no cards. It only sets the state to `Dealt`, which `HasCards` waits for and by which
    // `FlopCard` recognises replaced cards.
    m_cardActor->DealCard(false);
    Next();
}

void Game::OnGameResult(const FPK_DEAL_TWO_ACK& result) {
    m_result = result;
    m_cards = result.cards;
    m_isGetCommand = true;
}

void Game::AwaitResult() {
    if (!HasCards()) return;
    m_cardActor->ShowHoldResult(m_cards);
    Next();
}

void Game::AwaitSecDealEnd() {
    if (m_cardActor->GetState() == CardActor::Open) OnSecDealEnd();
}

// Chooses how the hand goes on. Five jokers are checked first and lead to the jackpot, whatever
// `flushFever` says. A hand that starts free games isn't paid yet: its win opens the total in
// `m_feverWin`. Other hands, with or without a win, go straight to the result.
void Game::OnSecDealEnd() {
    m_winEffect->ShowWinEffect(m_result.win);
    if (m_result.win.kind == FPK_ODDS_FIVE_JOKERS) {
        m_jackPotPanel->ShowJackPotEffect(m_result.winAmount);
        m_state = FPK_SHOW_JP_RESULT;
    } else if (m_result.flushFever) {
        m_feverWin = m_winInfo->GetWinMoney() + m_result.winAmount;
        AnnounceFever(m_result.win, m_result.winAmount);
    } else {
        m_state = FPK_GAME_RESULT;
    }
}

void Game::AwaitJackPotShown() {
    if (m_state.Elapsed() <= 6000) return;
    m_jackPotPanel->SetJPReNewValue(0);
    m_state = FPK_GAME_RESULT;
}

// --- The win

void Game::ShowGameResult() {
    // A hand without a win also asks for the money, because the acknowledgement closes the game.
    // The short wait, 0.4 s in automatic play and otherwise 0.8 s, lets the player see the cards.
    if (m_result.winAmount == 0 && m_feverWin == 0) {
        if (m_state.Elapsed() <= (m_autoPlay->IsOn() ? 400 : 800)) return;
        if (m_autoPlay->IsOn()) WriteInfo(" >>> %f", static_cast<double>(m_state.Elapsed()));
        m_commandMgr->RequestTakeMoney();
        m_state = FPK_WAIT_TAKE_ACK;
    } else if (m_winEffect->IsIdle()) {
        // The total of the free games already includes `m_result.winAmount`, so only one of the
        // two is shown. The exchange clears the total, or the next game would show it again.
        m_winInfo->OnGameResult(m_feverWin > 0 ? std::exchange(m_feverWin, 0) : m_result.winAmount);
        PlayOwnSound("HalcyFPK_Sound_Win.mp3");
        m_playMenu->OnShowGameResult();
        m_oddTable->SetWinHilight(m_result.win);
        m_state = FPK_TAKE_MONEY;
    }
}

void Game::ShowTakeMoney() {
    // From here on, the flag stands for the arrival of `OnDoubleUpHistory`, which `AwaitDoubleUp`
    // needs if the player chooses to double.
    m_isGetCommand = false;
    m_playMenu->OnShowTakeMoney();
    StartAutoTimer();
}

void Game::AwaitTake() {
    if (m_autoTimer.IsDue()) m_playMenu->OnClickTake();
    if (m_playMenu->GetStep() == PlayMenu::TakeSent) m_state = FPK_WAIT_TAKE_ACK;
    if (m_playMenu->GetStep() != PlayMenu::DoubleUpSent) return;
    // Double-up shows its own card, so the hand is moved away now. If the player takes the money,
    // the hand stays until `CountWin` is done.
    m_cardActor->HideHandCard();
    m_state = FPK_WAIT_MULTIPLE;
}

void Game::CountWin() {
    if (!OnScore()) return;
    m_cardActor->HideHandCard();
    m_state = FPK_WAIT_BET;
}

// Moves the win to the player's money on the screen. If 900 is shown, `Money()` is 1000 and the
// win is 100, a step of 10 leaves 910 and 90. When the shown money equals `Money()`, the step is 0
// and the win is cleared.
bool Game::OnScore() {
    if (!m_isGetTakeAck) return false;
    const std::int64_t step = Table::CountStep(m_playMenu->GetMoney(), Money());
    m_winInfo->OnSetWinMoney(step == 0 ? 0 : m_winInfo->GetWinMoney() - step);
    if (step == 0) return true;
    m_playMenu->UpdateMoney(m_playMenu->GetMoney() + step);
    PlayOwnSound("Sound_Count.mp3");
    return false;
}

}
