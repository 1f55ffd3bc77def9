// The part of `FPKLayer` for the free games. At their end, the player can take the whole win or double it, as after other games.
#include "games/fpk/stage/FPKLayer.h"
#include "games/fpk/views/Assets.h"
#include "games/fpk/views/CardActor.h"
#include "games/fpk/views/OddTable.h"
#include "games/fpk/views/PlayMenu.h"
#include "games/fpk/views/WinEffect.h"
#include "games/fpk/views/WinInfo.h"
#include "games/table/arcade/CountByTenths.h"
#include "games/table/arcade/Machine.h"
#include "ui/Sounds.h"
#include "ui/effects/FlushFeverPanel.h"

namespace FPK {

using Game = FPKLayer;

namespace {

// Reverses the order of the suits: the club becomes 0, and the spade gets the highest number.
PvMobile::LOGO_SUIT TransSuit(int cardKind) { return Table::TransSuit(FPK_CARD_CLUB - cardKind); }

}

// --- The start

void Game::AnnounceFever(const FPK_WIN_INFO& win, std::int64_t firstWin) {
    // For a flush, `detail` holds the kind of the cards, which picks the suit that the panel
    // shows.
    m_feverPanel->SetFlushFever(TransSuit(win.detail));
    m_firstWin = firstWin;
    // Set by name, since this is called both after a normal hand and after a free game that wins
    // another series.
    m_state = FPK_FLUSH_FEVER_WAIT_START;
}

void Game::AwaitFeverStart() {
    if (m_state.Elapsed() > 1500 && m_winEffect->IsIdle()) Next();
}

void Game::AwaitFeverShown() {
    if (m_state.Elapsed() <= 3200) return;
    m_feverPanel->ResetEffect();
    m_cardActor->HideHandCard();
    m_winInfo->OnFeverResult(m_firstWin);
    PvMobile::PlayMusic(GameFile("Sound/Music/HalcyFPK_Music_Fever.mp3"));
    Next();
}

void Game::ChangeToFlushFever(bool on) {
    m_view.Show("normalTable", !on);
    m_view.Show("feverTable", on);
    if (on) return m_feverPanel->ShowEffect();
    m_feverPanel->FlushFeverEnd();
    m_playMenu->EndFever();
}

// --- One free game

void Game::RequestFreeGame() {
    m_oddTable->ResetHilight();
    // Must be cleared before the request. Otherwise `HasCards` would take the answer to the
    // previous request for the new one.
    m_isGetCommand = false;
    m_commandMgr->RequestFlushFever();
    m_cardBonus.Clear();
}

void Game::OnFeverCard(const FPK_FEVER_GAME_ACK& deal) {
    bool isLit[PvMobile::SUIT_NONE] = {};
    // `suitLights` starts with the spade at index 0, while the panel wants the lights by its own
    // suit numbers, so each index is translated.
    for (int kind = FPK_CARD_SPADE; kind <= FPK_CARD_CLUB; ++kind) isLit[TransSuit(kind)] = deal.suitLights[kind - FPK_CARD_SPADE] != 0;
    m_feverPanel->OnFlushFeverGame(deal.freeGames, isLit);
    m_cards = deal.cards;
    m_dealtWin = deal.win;
    m_playMenu->OnFeverCard();
    m_isGetCommand = true;
}

void Game::AwaitFolded() {
    // `HideHandCard` sets `Folded` with a delay. If new cards were dealt before that, the late
    // callback would overwrite their state `Dealt`, and `HasCards` would stay false.
    if (m_cardActor->GetState() == CardActor::Folded) Next();
}

void Game::DealFreeGame() { m_cardActor->DealCard(true); }

void Game::AwaitFreeCardsOpen() {
    if (m_cardActor->GetState() != CardActor::Open) return;
    m_oddTable->SetHilight(m_dealtWin);  // only visible for one frame, because the next state resets it
    Next();
}

void Game::StartFeverHolding() {
    m_oddTable->ResetHilight();
    m_cardActor->SetCardTouch(true);
    m_playMenu->InitFever();
    StartAutoTimer();
}

void Game::AwaitFeverHold() {
    if (m_autoTimer.IsDue()) m_playMenu->OnClickHoldFever();
    if (m_playMenu->GetStep() == PlayMenu::HoldSent) Next();
}

void Game::OnHoldFeverCard() {
    m_isGetCommand = false;
    // `ShowChangeCard` does two things here: it starts to turn down the cards that aren't held,
    // and it returns the marked hand for the request.
    m_commandMgr->RequestFlushFeverHold(m_cardActor->ShowChangeCard());
}

void Game::OnFeverResult(const FPK_FEVER_DEAL_TWO_ACK& result) {
    m_feverResult = result;
    m_cards = result.cards;
    m_isGetCommand = true;
}

void Game::AwaitFeverSecDealEnd() {
    if (m_cardActor->GetState() != CardActor::Open) return;
    m_cardActor->SetCardTouch(false);
    OnFeverSecDealEnd();
    Next();
}

void Game::OnFeverSecDealEnd() {
    m_winEffect->ShowWinEffect(m_feverResult.win);
    m_winInfo->OnFeverResult(m_feverResult.winAmount);
    // Adds only the win of the hand. The bonus of the cards follows in `CountFeverResult`, after
    // it has been counted up on the screen.
    m_feverWin += m_feverResult.winAmount;
}

// --- The bonus of a free game

void Game::ShowCardsBonus() {
    // Tries again on the next call while the win effect still runs, so the bonus is added once,
    // just before the state changes.
    if (!m_winEffect->IsIdle()) return;
    for (int i = 0; i < kHandSize; ++i) {
        if (m_feverResult.bonusCards[i]) m_cardBonus.Add(m_cardActor->Card(i), m_playMenu->GetBet());
    }
    Next();
}

void Game::ShowFeverResult() { m_oddTable->SetWinHilight(m_feverResult.win); }

void Game::CountFeverResult() {
    // The target stays the same during the count, because `m_feverWin` changes only at its end.
    // With a win of 500 and a bonus of 200, each call aims at 700, and then `m_feverWin` becomes
    // 700. The state has to change right after that, or the bonus would be added again.
    if (m_state.Elapsed() <= 2500 || !OnFeverScore(m_feverWin + m_feverResult.bonusAmount)) return;
    if (!m_feverResult.feverAgain && !m_feverResult.nextFreeGame) {
        m_state = FPK_FLUSH_FEVER_FINISH;
        return;
    }
    m_cardActor->HideHandCard();
    // A new series goes before the next free game. It is announced with a first win of 0, because
    // `m_feverWin` and the display already contain this hand.
    m_feverResult.feverAgain ? AnnounceFever(m_feverResult.win, 0) : Next();
}

bool Game::OnFeverScore(std::int64_t target) {
    // A step of 0 means that the display has reached the target.
    const std::int64_t step = Table::CountStep(m_winInfo->GetWinMoney(), target);
    if (step == 0) {
        m_feverWin = target;
        m_cardBonus.HideAmounts();
        return true;
    }
    m_cardBonus.Take(step);
    m_winInfo->OnFeverResult(step);
    PlayOwnSound("Sound_Count.mp3");
    return false;
}

// --- After a free game

void Game::AwaitNextFreeGame() {
    // Goes back to an earlier state, so that the next free game is requested without another
    // announcement.
    if (m_cardActor->GetState() == CardActor::Folded && m_state.Elapsed() > 500) m_state = FPK_FLUSH_FEVER_WAIT_HIDE;
}

void Game::FinishFever() {
    if (m_state.Elapsed() <= 2200) return;
    m_cardBonus.Clear();
    ChangeToFlushFever(false);
    PvMobile::PlayLobbyMusic();
    // `m_feverWin` keeps the total of the series. `ShowGameResult` shows it as one win and then
    // clears it.
    m_state = FPK_GAME_RESULT;
}

}
