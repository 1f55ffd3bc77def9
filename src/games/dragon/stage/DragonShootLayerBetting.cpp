// The part of `DragonShootLayer` from the table's settings to the bet.
#include "engine/widgets/LookItem.h"
#include "games/dragon/stage/DragonShootLayer.h"
#include "games/dragon/views/AutoPlayMenu.h"
#include "games/dragon/views/CrashBonus.h"
#include "games/dragon/views/FigurePanel.h"
#include "games/dragon/views/RateChart.h"
#include "games/table/arcade/BetButton.h"
#include "ui/effects/FlushFeverPanel.h"
#include "ui/effects/JackPotPanel.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace DragonShoot {

using Game = DragonShootLayer;

// --- The table's settings

void Game::StartWaitingForSetting() { m_StateTimer.Start(10000); }

// The settings are tested before the timer, so settings that arrive just as the 10000 ms of
// StartWaitingForSetting run out still open the table.
void Game::AwaitSetting() {
    if (IsRecvCommand(News::Setting)) {
        m_StateTimer.Stop();
        m_DSState = DS_INIT;
    } else if (TakeTimer()) {
        TellAndLeave("伺服器忙碌中，\n請稍候再試。");
    }
}

// The chart gets its rates and unit bet before the loading view goes away and betting begins, so
// the player doesn't see a chart without figures.
void Game::UpdateArcadeSetting() {
    m_rateChart->Init(Last().setting.regionRates, Last().setting.UnitBet());
    PvMobile::LoadingView::Instance()->UnLoading();
    m_DSState = DS_BLIND_BET;
}

// Handles news that can come in any order, or late, so each part is tested by itself and doesn't
// wait for the others.
void Game::TakeBetCheck() {
    // While m_CrashBonusReady is set, a further collection isn't loaded here, as that would redraw
    // the strip. ShowCrash clears the flag after an award, which lets the next collection in.
    if (!m_CrashBonusReady && IsRecvCommand(News::Collection) && Last().crashSetting.enabled) {
        m_crashBonus->SetCrashBonusSetting(Last().crashSetting);
        m_crashBonus->InitCardList(Last().collection);
        m_CrashBonusReady = true;
    }
    // The model is tested first, so the pending flag stays set until there is a model to
    // initialise. The exchange then makes Init run once for each time the flag was set.
    if (m_JackPotModel && std::exchange(m_JackPotInitPending, false)) m_JackPotModel->Init();
    if (const FlushFeverSetting& fever = Last().feverSetting; IsRecvCommand(News::FeverSetting) && fever.enabled) {
        m_feverPanel->SetVisible(true);
        m_feverPanel->SetFeverMin(fever.minBet, fever.maxBet);
        m_view.Show("feverHint");
        m_view.Write("feverMin", std::to_string(fever.minBet));
    }
    if (IsRecvCommand(News::JackPotSetting)) ShowJackPotSetting();
    if (!m_view.Node("activity").IsVisible()) m_view.Show("activity", HasActivity());  // activities may arrive later than the settings
}

// Shows either the hint with the smallest bet or the note that there is no jackpot. The early
// return matters because front() must not be called on an empty vector.
void Game::ShowJackPotSetting() {
    const std::vector<Pv2::JackPotSetting>& settings = m_JackPotModel->m_settings;
    m_view.Show("noJackPot", settings.empty());
    m_view.Show("jackPotHint", !settings.empty());
    if (settings.empty()) return;
    m_view.Write("jackPotMin", std::to_string(settings.front().value1));
    m_jackPotPanel->SetJPMin(settings.front().value1, settings.front().value2);
}

// --- The stake

void Game::StartBetting() {
    m_view.Hide("score");
    EnableBetting(true);
    // EnableBetting switches both buttons on. The bet button is then switched off again in free
    // games, where the stake must stay as it was when the series began.
    m_betButton->SetEnabled(!m_FlushFever);
    m_figures->ChangeICoinType(m_FlushFever ? ICOIN_WIN : ICOIN_BET);
    // In free games the check succeeds whatever the money is, so a series can't be interrupted
    // here by a lack of money.
    if (!DoBetMoneyCheck(true)) {
        m_BetCount = 0;
        m_AutoRound = false;
        ShowStake();
        m_view.Show("hint");
    } else if (m_FlushFever || m_autoPlay->IsOn()) {
        // Free games and automatic play deal without a tap. The return skips the display of the
        // reduced money, because OnClickArcadeDeal shows it itself outside free games.
        return OnClickArcadeDeal();
    }
    ShowMoneyLessStake();
}

// A new state only takes effect a moment later, but the button is disabled as soon as the bet is sent. Without the check of the button,
// another touch could still change the bet in between.
bool Game::IsBetting() const { return (m_DSState == DS_BLIND_BET || m_DSState == DS_KEEP_BET) && m_betButton->IsEnabled(); }

void Game::EnableBetting(bool on) {
    m_betButton->SetEnabled(on);
    m_view.MenuItem("deal").SetEnabled(on);
}

/// Shows the stake, and what it can win.
void Game::ShowStake() {
    m_figures->ShowStake(Stake());
    m_rateChart->SetBet(Stake());
    CheckFlushFeverLogo();
    if (m_JackPotModel && !m_JackPotModel->m_settings.empty()) m_jackPotPanel->CheckJackPotEffect(static_cast<unsigned>(Stake()));
}

// A round holds back twice the stake. With 1000 in the account and a stake of 100, the panel shows
// 800.
void Game::ShowMoneyLessStake() { m_figures->UpdateMoney(Money() - 2 * Stake()); }

void Game::OnTapBet() {
    if (!IsBetting()) return;
    OnClickSetBet();
    m_DSState = DS_BLIND_BET;
}

// One step while the button is held. Returns false once a later step has reached the limit, so
// that holding can end at the highest bet instead of wrapping to 0. The first step returns true
// even at the limit, which lets a player who starts there go round.
bool Game::OnKeepBet() {
    if (!IsBetting()) return false;
    // This must be read before the state is set in the next line, or no step would count as the
    // first.
    const bool isFirstStep = m_DSState != DS_KEEP_BET;
    m_DSState = DS_KEEP_BET;
    OnClickSetBet();
    return isFirstStep || m_BetCount < Last().setting.betCountLimit;
}

void Game::OnClickSetBet() {
    const std::uint32_t limit = Last().setting.betCountLimit;
    // The count goes round: with a limit of 3 it runs 1, 2, 3, 0. The money is checked after the
    // step because the new stake is the one to be paid for.
    m_BetCount = m_BetCount < limit ? m_BetCount + 1 : 0;
    if (!DoBetMoneyCheck(true)) m_BetCount = 0;
    ShowStake();
    if (m_BetCount == limit) m_figures->PulseStake();
    ShowMoneyLessStake();
    PlayClickUnlessAuto();
}

bool Game::DoBetMoneyCheck(bool showBox) {
    // With no bet chosen yet, the unit bet is tested, which tells whether the player can bet at
    // all. With a unit bet of 100, 200 is enough and 199 isn't.
    const std::int64_t stake = m_BetCount == 0 ? Last().setting.UnitBet() : Stake();
    if (m_FlushFever || Money() >= 2 * stake) return true;
    // From the second step up, a player without enough money just falls back to 0 and gets no box,
    // unless the round is automatic. A box that is already open isn't covered by another.
    if (showBox && (m_BetCount < 2 || m_AutoRound) && !PvMobile::MsgBoxMgr::GetInstance()->IsShowMsgBox())
        PvMobile::AskPlayer("ｉ幣不足！\n按「確認」立即補充吧！", {this, &Game::OnOpenDepositLayer});
    return false;
}

void Game::CheckFlushFeverLogo() {
    if (Last().feverSetting.enabled)
        m_feverPanel->CheckFlushFeverLogo(static_cast<unsigned>(Stake()));
    else
        m_feverPanel->SetVisible(false);
}

void Game::OnClickArcadeDeal() {
    if (m_DSState != DS_BLIND_BET || !DoBetMoneyCheck(true)) return;
    // Dealing without a bet first places one step. That step can fall back to 0 for lack of money,
    // so the stake is tested again before anything is sent.
    if (m_BetCount == 0) OnClickSetBet();
    if (Stake() <= 0) return;
    m_DSState = DS_BET_WAIT;
    EnableBetting(false);
    if (!m_FlushFever) ShowMoneyLessStake();  // shown at once, before the server takes the stake
    // Answers left over from an earlier round must go before the request is sent. Otherwise
    // AwaitBetResult or AwaitDeal could take an old one for the answer to this bet.
    for (const News stale : {News::Bet, News::Deal, News::Result, News::FeverEnd}) m_RecvCodes.erase(stale);
    m_DSCommandMgr->SendRequestArcadeBet({.amount = static_cast<std::uint32_t>(Stake())});
    m_view.Hide("hint");
    // Once set, the flag lasts until Clear, even if automatic play is switched off during the
    // round.
    m_AutoRound = m_AutoRound || m_autoPlay->IsOn();
    if (!m_FlushFever) PlayClickUnlessAuto();
}

}
