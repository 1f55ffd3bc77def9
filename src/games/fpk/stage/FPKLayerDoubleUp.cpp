// The part of `FPKLayer` for double-up, in which the player stakes a win on guesses. `MultiplePanel` handles the guesses.
#include "games/fpk/stage/FPKLayer.h"
#include "games/fpk/views/AutoPlayMenu.h"
#include "games/fpk/views/MultiplePanel.h"
#include "games/fpk/views/OddTable.h"
#include "games/fpk/views/WinInfo.h"
#include "ui/Sounds.h"
#include "ui/effects/FlushFeverPanel.h"

namespace FPK {

using Game = FPKLayer;

void Game::AwaitDoubleUp() {
    // The panel has been filled by then, and the pause of 1.2 s leaves the old cards time to move
    // away.
    if (m_isGetCommand && m_state.Elapsed() > 1200) Next();  // the player may only guess after `OnDoubleUpHistory`
}

void Game::StartDoubleUp() {
    ChangeToDoubleUp(true);
    m_multiplePanel->InitDoubleUp();
}

void Game::OnDoubleUpHistory(const FPK_DOUBLE_UP_HISTORY& history) {
    m_multiplePanel->OnDoubleUpHistory(history);
    m_isGetCommand = true;
}

void Game::OnDoubleUpResult(const FPK_DOUBLE_UP_RESULT& result) {
    m_multiplePanel->OnDoubleUpResult(result);
    m_winInfo->OnDoubleUpResult(result);
}

void Game::AwaitDoubleUpEnd() {
    // The panel ends itself after a lost guess or when the player takes the pool.
    if (m_multiplePanel->GetState() == MultiplePanel::Ended) Next();
}

void Game::AwaitLossShown() {
    // A loss stays on the screen for 1.5 s. If the player took the pool, there is nothing to wait
    // for.
    if (!m_multiplePanel->HasLost() || m_state.Elapsed() > 1500) Next();
}

void Game::TakePool() {
    m_commandMgr->RequestTakeMoney();
    PvMobile::PlayLobbyMusic();
}

void Game::CountPool() {
    if (!OnScore()) return;
    ChangeToDoubleUp(false);
    // Set by name, because in `FPKState` the free games come right after the states of double-up,
    // so `Next` could lead there.
    m_state = FPK_WAIT_BET;
}

void Game::ChangeToDoubleUp(bool on) {
    m_multiplePanel->SetVisible(on);
    m_oddTable->SetVisible(!on);
    m_feverPanel->SetVisible(!on);
    m_autoPlay->SetVisible(!on);
    m_view.Show("logo", !on);
}

}
