// The part of `DragonShootLayer` from the bet to the end of the round.
#include "engine/motion/Action.h"
#include "engine/widgets/LookItem.h"
#include "games/dragon/stage/DragonShootLayer.h"
#include "games/dragon/views/AutoPlayMenu.h"
#include "games/dragon/views/CrashBonus.h"
#include "games/dragon/views/FigurePanel.h"
#include "games/dragon/views/GateCards.h"
#include "games/dragon/views/RateChart.h"
#include "games/dragon/views/ResultEffect.h"
#include "games/table/arcade/CountByTenths.h"
#include "ui/Sounds.h"
#include "ui/effects/FlushFeverPanel.h"
#include "ui/effects/JackPotPanel.h"

namespace DragonShoot {

using Game = DragonShootLayer;
using Velkor::Trace::WriteInfo;

void Game::PlayClickUnlessAuto() const {
    if (!m_AutoRound) PvMobile::PlayClick();
}

// --- The two cards

void Game::StartBetWait() { m_cards->MoveDealCardIn(); }

// A refused bet goes straight to clearing, since no cards will follow. That path still runs Clear,
// so it also uses up one round of automatic play.
void Game::AwaitBetResult() {
    if (!IsRecvCommand(News::Bet)) return;
    const bool isAccepted = Last().bet.result == BetResult::Accepted;
    WriteInfo(isAccepted ? "BET_RESULT_OF_SUCCESS" : "BET_RESULT_OF_FAIL");
    m_DSState = isAccepted ? DS_BET_COMPLETE : DS_CLEAR;
}

void Game::RequestDeal() {
    m_DSCommandMgr->SendRequestArcadeDeal();
    // This is the shortest time before the cards are turned, however fast the server answers.
    // AwaitDeal goes on when both the time and the deal are there.
    m_StateTimer.Start(350);
}

void Game::AwaitDeal() {
    if (!m_StateTimer.IsDue() || !IsRecvCommand(News::Deal)) return;
    m_StateTimer.Stop();
    // The deal is kept for the rest of the round: the light on the chart, the choice and the
    // banner of the result all depend on it.
    m_deal = Last().deal;
    const bool isDealt = m_deal.result != DealResult::Failed;
    WriteInfo(isDealt ? "DEAL_RESULT_OF_SUCCESS" : "DEAL_RESULT_OF_FAIL");
    m_DSState = isDealt ? DS_SHOW_DEAL_RESULT : DS_CLEAR;
}

void Game::ShowDealCard() { m_cards->ShowDealCard(m_deal); }

void Game::AwaitDealShown() {
    if (m_DSState.Elapsed() <= 500) return;
    m_rateChart->SetLightRegion(m_deal);
    m_DSState = DS_DEAL_HANDLE;
}

// --- The choice

void Game::OfferChoice() {
    // After a refusal, AwaitLastCard returns to this state, so the choice is offered a second
    // time. Choose has already shown the doubled stake, and the chart, stake and money must go
    // back to the single one.
    if (std::exchange(m_Doubled, false)) {  // the server has refused to double the stake
        m_rateChart->SetBet(Stake());
        m_figures->ShowStake(Stake());
        m_figures->UpdateMoney(Money());
    }
    const CardRank rank = m_deal.cards[0].rank;
    switch (m_deal.result) {
        case DealResult::Interval:
            if (m_autoPlay->IsOn()) return Choose(Choice::Shoot);
            m_view.Show("double", !m_FlushFever && !m_AutoRound);
            // Doubling costs another two stakes, so the button needs that much money left. With a
            // stake of 100, that is 200. The check is made without the box, because a lack of
            // money only greys out the button here.
            m_view.MenuItem("double").SetEnabled(DoBetMoneyCheck(false));
            return m_view.Show("shoot");
        case DealResult::Pair:
            if (m_autoPlay->IsOn()) return Choose(AutoGuess(rank));
            // For this guess the ace is the lowest card and the king the highest. Nothing is
            // smaller than an ace or bigger than a king, so that button is disabled.
            m_view.MenuItem("small").SetEnabled(rank != CardRank::Ace);
            m_view.MenuItem("big").SetEnabled(rank != CardRank::King);
            m_view.Show("small");
            return m_view.Show("big");
        case DealResult::Adjacent:
            // With adjacent cards there is nothing to choose. The timer gives a short pause before
            // AwaitSkip goes on to the result.
            return m_StateTimer.Start(200);
        default:
            WriteInfo(" 發牌流程錯誤 ");
            m_DSState = DS_CLEAR;
    }
}

void Game::AwaitSkip() {
    // The result may already be among the last data or may only just have been announced.
    // TakeTimer comes after this test, so the timer isn't used up while the result is still
    // awaited.
    const bool hasResult = Last().game.result != GameResult::None || m_RecvCodes.contains(News::Result);
    if (hasResult && TakeTimer()) m_DSState = DS_GAME_RESULT;
}

// Sends the choice of the player or of automatic play. The state guards against a choice at the
// wrong moment, and the buttons are hidden at once because a new state takes effect with a delay.
void Game::Choose(Choice choice) {
    if (m_DSState != DS_DEAL_HANDLE) return;
    m_DSState = DS_DEAL_WAIT;
    for (const char* button : {"shoot", "double", "big", "small"}) m_view.Hide(button);
    if (choice == Choice::Double) {
        // The doubled stake is shown before the server has agreed. m_Doubled records this, so that
        // OfferChoice can undo it after a refusal and MoneyAfterWin can reckon with both stakes.
        m_Doubled = true;
        m_rateChart->SetBet(2 * Stake());
        m_figures->ShowStake(2 * Stake());
        ShowMoneyLessStake();
    }
    m_DSCommandMgr->SendRequestArcadeLastCard({choice});
    if (choice != Choice::Shoot || !m_FlushFever) PlayClickUnlessAuto();
}

// --- The third card

void Game::StartDealWait() {
    m_cards->MoveLastCardIn();
    m_StateTimer.Start(400);
}

void Game::AwaitLastCard() {
    if (!m_StateTimer.IsDue() || !IsRecvCommand(News::Result)) return;
    m_StateTimer.Stop();
    WriteInfo("m_DSCommandMgr->GetArcadeGameResult().result = %d", static_cast<int>(Last().game.result));
    // A refused choice isn't the end of the round: the player gets the choice again with the same
    // two cards.
    m_DSState = Last().game.result == GameResult::Refused ? DS_DEAL_HANDLE : DS_DEAL_LAST_CARD;
}

void Game::ShowLastCard() { m_cards->ShowLastCard(Last().game.lastCard); }

void Game::AwaitLastCardShown() {
    if (m_DSState.Elapsed() > 500) m_DSState = DS_GAME_RESULT;
}

// --- The result

void Game::ShowResultEffect() {
    const auto banner = BannerOf(m_deal, Last().game, m_feverPanel->IsLogoLit());
    // The banner is compared first, so the jackpot is only asked for here when this banner is due.
    // An empty banner doesn't match and falls through to the ordinary pause.
    if (banner == RESULT_EFFECT_FLUSH_INTERVAL_ONE && TakeJackPot()) {
        m_DSState = DS_JP_REWARD;
        return;
    }
    // A lost round has no pause, so AwaitResultShown can go on at once.
    m_StateTimer.Start(Last().game.IsLost() ? 0 : 1200);
    if (banner) m_resultEffect->ShowEffect(*banner);
}

void Game::AwaitResultShown() {
    if (!TakeTimer()) return;
    m_resultEffect->ResetEffect();
    m_DSState = StateAfterResult();
}

// Decides the way on from the result. A jackpot comes before the normal win or the start of a
// series, but TakeJackPot holds it back while a series is running.
DS_STATE Game::StateAfterResult() {
    const ArcadeGameResult& game = Last().game;
    switch (game.flushType) {
        case FlushType::None:
            if (game.IsPaid()) return TakeJackPot() ? DS_JP_REWARD : DS_SHOW_WIN;
            return game.IsCrash() ? DS_SHOW_CRASH : game.IsLost() ? DS_SHOW_FAIL : DS_CLEAR;
        case FlushType::Starts:
        case FlushType::Extended:
            // When a series starts, m_FlushFever isn't set yet, so a jackpot can be shown first
            // and ShowJackPot then leads to the series. When a series is extended, the flag is set
            // and the effect follows directly.
            return TakeJackPot() ? DS_JP_REWARD : DS_FLUSH_FEVER_START;
        case FlushType::Last:
        case FlushType::GoesOn:
            return DS_FLUSH_FEVER_SCORE;
    }
    return DS_CLEAR;
}

void Game::ShowWin() {
    m_figures->ChangeICoinType(ICOIN_WIN);
    m_figures->UpdateWin(Last().game.moneyChange);
}

void Game::AwaitWinShown() {
    if (m_DSState.Elapsed() > 100) m_DSState = DS_SCORE;
}

void Game::ShowFail() {
    m_cards->RunAction(engine::Sequence({engine::Delay(0.15f), engine::Call({m_cards.Get(), &GateCards::SetCardsGray})}));
}

void Game::ClearSoon() {
    if (m_DSState.Elapsed() > 500) m_DSState = DS_CLEAR;
}

void Game::ShowCrash() {
    // The last card must be there because the effect takes it by reference and moves it.
    const bool collects = m_CrashBonusReady && Last().crashSetting.enabled && m_cards->LastCard();
    // An award is handled before a plain collection. It brings the completed collection with it,
    // so the winning card can still fly to its slot before the box opens.
    if (collects && IsRecvCommand(News::Award)) {
        m_crashBonus->SetBonusAward(Last().award);
        m_crashBonus->SetBonusPlayerData(Last().completedCollection);
        m_CrashBonusReady = false;  // the next collection is shown when betting begins
    } else if (collects && IsRecvCommand(News::Collection)) {
        m_crashBonus->SetBonusPlayerData(Last().collection);
    }
    // Without a new card there is nothing to animate. The state must then change here, because
    // AwaitCrashShown would wait for an effect that never began.
    if (collects && m_crashBonus->HasNewCard())
        m_crashBonus->ShowCrashBounsEffect(*m_cards->LastCard());
    else
        m_DSState = DS_CLEAR;
}

void Game::AwaitCrashShown() {
    if (m_crashBonus->IsFinish()) m_DSState = DS_CLEAR;
}

// During free games, the jackpot's effect would interrupt the series. It waits for a round after the series.
bool Game::TakeJackPot() { return !m_FlushFever && IsRecvCommand(News::JackPotWon); }

void Game::StartJackPot() { m_StateTimer.Start(100); }

void Game::ShowJackPot() {
    if (TakeTimer()) m_jackPotPanel->ShowJackPotEffect(m_jackPotWon);
    if (m_DSState.Elapsed() <= 2500) return;
    // Use the account's money. Don't add the jackpot to the displayed money, which contains it already if it was won in an earlier round.
    m_figures->UpdateMoney(MoneyAfterWin());
    // A series can only be at its start here, since TakeJackPot returns false while one is
    // running.
    m_DSState = Last().game.flushType != FlushType::None ? DS_FLUSH_FEVER_START : DS_CLEAR;
}

// --- Counting the win

// With the win, the server has returned the post amount. It isn't shown, because the next bet takes it again.
std::int64_t Game::MoneyAfterWin() const { return Money() - (m_Doubled ? 2 : 1) * Stake(); }

void Game::CountScore() {
    if (OnScore(MoneyAfterWin())) m_DSState = DS_SCORE_END;
}

// Moves one step from the win to the money per call and returns true when the money has reached
// the target. Automatic play or a tap on the button jumps to the target at once.
bool Game::OnScore(std::int64_t target) {
    const std::int64_t step = Table::CountStep(m_figures->ShownMoney(), target);
    if (step == 0 || m_autoPlay->IsOn() || m_ScoreSkipped) {
        m_figures->UpdateWin(0);
        m_figures->UpdateMoney(target);
        m_view.Hide("score");
        return true;
    }
    // The step follows the gap in the money, which can be larger than the win shown. With 30 shown
    // and a step of 50, the win stops at 0 instead of going negative.
    m_figures->UpdateWin(std::max<std::int64_t>(m_figures->ShownWin() - step, 0));
    m_figures->UpdateMoney(m_figures->ShownMoney() + step);
    PlayOwnSound("Sound_Count.mp3");
    return false;
}

void Game::OnClickScore() {
    if (m_DSState != DS_SCORE_COUNT) return;
    // The tap only sets the flag. The next call of OnScore sets the final figures, so there is a
    // single place where counting ends.
    m_ScoreSkipped = true;
    m_view.Hide("score");
    PlayClickUnlessAuto();
}

// --- The next round

void Game::StartClear() {
    CheckIsPrizeActivityComplete();
    m_cards->MoveCardsOut();
}

void Game::AwaitClear() {
    // Gives the cards 300 ms to slide out before Clear removes them.
    if (m_DSState.Elapsed() <= 300) return;
    Clear();
    m_DSState = DS_BLIND_BET;
}

void Game::Clear() {
    m_Doubled = m_ScoreSkipped = false;
    // The cards may still be moving or waiting to turn grey, so their actions are stopped before
    // they are cleared.
    m_cards->StopAllActions();
    m_cards->Clear();
    m_StateTimer.Stop();
    // The round must be counted before the next two lines ask whether automatic play is on. On the
    // last of the chosen rounds the count goes from 1 to 0, so the automatic round ends and the
    // hint returns.
    m_autoPlay->CountRound();
    m_AutoRound = m_AutoRound && m_autoPlay->IsOn();
    m_view.Show("hint", !m_autoPlay->IsOn() && !m_FlushFever);
    m_rateChart->Reset();
    // After a doubled round, this puts the chart and the panel back to the single stake.
    m_rateChart->SetBet(Stake());
    m_figures->ShowStake(Stake());
    // The number shown is what remains after the round about to begin: a new series of 10 shows 9
    // here.
    if (m_FlushFever && m_FreeRounds > 0) m_feverPanel->SetFreeNum(--m_FreeRounds);
}

}
