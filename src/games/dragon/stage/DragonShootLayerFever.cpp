// The part of `DragonShootLayer` for the free games. All wins are paid at the end of the series.
#include "app/SoundController.h"
#include "games/dragon/stage/DragonShootLayer.h"
#include "games/dragon/views/AutoPlayMenu.h"
#include "games/dragon/views/FigurePanel.h"
#include "games/dragon/views/GateCards.h"
#include "games/dragon/views/RateChart.h"
#include "games/table/arcade/CountByTenths.h"
#include "games/table/arcade/Machine.h"
#include "ui/Sounds.h"
#include "ui/effects/FlushFeverPanel.h"

namespace DragonShoot {

using namespace PvMobile;
using Game = DragonShootLayer;

// Begins a series or extends the running one. Both cases show the same effect, and differ in
// whether the win and the rounds start anew or are added to.
void Game::StartFever() {
    SoundController::Instance()->StopBackGroundMusic();
    const bool isNew = Last().game.flushType == FlushType::Starts;
    // A round that extends the series doesn't pass through StartFeverScore, so its win and suit
    // bonus are added here. With 500 so far, a win of 200 and a bonus of 50, the total becomes
    // 750.
    m_FeverWin = Last().game.moneyChange + (isNew ? 0 : m_FeverWin + Last().feverBonus.suitBonus);
    // With 3 rounds left and 5 added, 8 remain. Clear then takes one off for the round that comes
    // next.
    m_FreeRounds = isNew ? Last().feverStart.rounds : m_FreeRounds + Last().feverAdd.rounds;
    m_FlushFever = m_FlushFever || isNew;
    const CardSuit suit = isNew ? Last().feverStart.suit : Last().feverAdd.suit;
    m_FeverSuits.insert(suit);
    m_feverPanel->SetFlushFever(Table::TransSuit(static_cast<int>(suit)));
    m_feverPanel->ShowEffect();
    m_StateTimer.Start(2500);
}

void Game::AwaitFeverShown() {
    // The table changes only when the time is over and the effect has really been shown. The state
    // itself lasts 3200 ms, which leaves about 700 ms to see the new table.
    if (m_StateTimer.IsDue() && m_feverPanel->IsEffectShown()) {
        m_feverPanel->ResetEffect();
        ChangeBg(true);
    }
    if (m_DSState.Elapsed() > 3200) m_DSState = DS_CLEAR;
}

// Switches the table, chart, music and automatic play between normal and free games. The normal
// case returns early, since the rest only fills in the figures of a running series.
void Game::ChangeBg(bool isFever) {
    m_view.Show("normalTable", !isFever);
    m_view.Show("feverTable", isFever);
    m_autoPlay->SetFever(isFever);
    m_rateChart->SetRateChartMode(isFever ? RATE_CHART_FLUSH_FEVER : RATE_CHART_NORMAL);
    if (!isFever) {
        m_feverPanel->FlushFeverEnd();
        CheckFlushFeverLogo();
        return PlayLobbyMusic();
    }
    // The panel wants a flag for each suit in its own numbering, so the suits collected are
    // translated by TransSuit before they serve as indexes.
    bool isLit[SUIT_NONE + 1] = {};
    for (const CardSuit suit : m_FeverSuits) isLit[Table::TransSuit(static_cast<int>(suit))] = true;
    m_feverPanel->OnFlushFeverGame(m_FreeRounds, isLit);
    m_figures->UpdateWin(m_FeverWin);
    m_figures->ChangeICoinType(ICOIN_WIN);
    PlayMusic(OwnSound("Sound_FlushFever_Bg.mp3"));
}

// The panel shows the total without the suit bonus, while m_FeverWin already contains it.
// CountFeverScore counts up the difference: from 300, with a win of 100 and a bonus of 60, it
// shows 400 and counts to 460.
void Game::StartFeverScore() {
    m_FeverWin += Last().game.moneyChange;
    m_figures->UpdateWin(m_FeverWin);
    m_FeverWin += Last().feverBonus.suitBonus;
    if (Last().game.IsLost() && Last().feverBonus.suitBonus == 0) m_cards->SetCardsGray();
    m_StateTimer.Start(400);
}

void Game::CountFeverScore() {
    if (Last().feverBonus.suitBonus == 0) {
        if (!m_StateTimer.IsDue()) return;
    } else {
        if (TakeTimer()) m_cards->ShowCardsBonus(m_FeverSuits, Last().feverBonus);
        // Counting waits until the bonus has been visible for a while. The time is tested first,
        // so OnFeverScore takes no step before that.
        if (m_DSState.Elapsed() <= 2000 || !OnFeverScore(m_FeverWin)) return;
    }
    if (Last().game.flushType != FlushType::Last)
        m_DSState = DS_CLEAR;
    else if (IsRecvCommand(News::FeverEnd))
        m_DSState = DS_FLUSH_FEVER_END;
}

// Takes one step per call and returns true when the target is reached. Each step moves the same
// amount from the bonus on the cards to the win, so the two figures stay in balance.
bool Game::OnFeverScore(std::int64_t target) {
    const std::int64_t step = Table::CountStep(m_figures->ShownWin(), target);
    if (step == 0) {
        m_cards->Bonus().HideAmounts();
        return true;
    }
    m_cards->Bonus().Take(step);
    m_figures->UpdateWin(m_figures->ShownWin() + step);
    PlayOwnSound("Sound_Count.mp3");
    return false;
}

void Game::CountFeverEnd() {
    // One stake is taken off, not two, because OfferChoice doesn't show the button for doubling in
    // free games.
    if (m_DSState.Elapsed() <= 100 || !OnScore(Money() - Stake())) return;
    // The series is closed before the state changes, so that Clear doesn't count another free
    // round and the next StartBetting treats the round as an ordinary one.
    m_FlushFever = false;
    m_FreeRounds = 0;
    m_FeverSuits.clear();
    m_DSState = DS_CLEAR;
}

}
