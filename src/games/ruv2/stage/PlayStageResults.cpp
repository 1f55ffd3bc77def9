/*
 * Leads the table from the last card of a round to the next round or to the end of the game.
 * EnterRoundResult asks the server for the next round straight away, and StateRoundResult then
 * plays the animations and the result panel one after another. After that, StateCheckNextRound
 * looks at which message has arrived: a new round or the final result. For the final result,
 * EnterGameResult builds the panel and StateGameResult is polled until the player has chosen and
 * the table has been given up. The views are driven from m_round, m_game and m_stay.
 */
#include "app/SoundController.h"
#include "app/device/DeviceCross.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/UserPreferences.h"
#include "games/ruv2/rules/Names.h"
#include "games/ruv2/stage/PlayStage.h"
#include "games/ruv2/stage/Views.h"
#include "games/table/views/Idioms.h"
#include "lobby/notices/AnnounceFinished.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "models/PokerServiceManager.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "models/offers/RatingPrizeModel.h"
#include "models/player/TitleSystemModel.h"
#include "ui/layers/LoadingView.h"

namespace Ruv2 {

using namespace PvMobile;
using Table::SeatMarks;

namespace {

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }

}

// --- A round

void PlayStage::EnterRoundResult() {
    ActivityMessage::Instance()->SetEnableShow(false);
    m_roundResultState = ROUND_RESULT_BEGIN;
    // Sent before the animations begin, so the answer can arrive while they play.
    // StateCheckNextRound reads it afterwards.
    m_commandMgr->SendRequestNextRound();
}

// Each row holds a state, what to do on entering it, the condition that ends it and the state that
// follows. A row without a condition has nothing to wait for.
bool PlayStage::StateRoundResult() {
    // clang-format off
    static constexpr Step<RoundResultState> kSteps[] = {
        {ROUND_RESULT_BEGIN,      &PlayStage::EnterResultBegin, nullptr,                       ROUND_RESULT_FLY_OUT},
        {ROUND_RESULT_FLY_OUT,    &PlayStage::EnterFlyOut,      &PlayStage::AreCardsAtRest,    ROUND_RESULT_FLY_IN},
        {ROUND_RESULT_FLY_IN,     &PlayStage::EnterFlyIn,       &PlayStage::AreCardsAtRest,    ROUND_RESULT_SHOCK},
        {ROUND_RESULT_SHOCK,      &PlayStage::EnterShock,       &PlayStage::AreCardsAtRest,    ROUND_RESULT_END_EFFECT},
        {ROUND_RESULT_END_EFFECT, &PlayStage::EnterEndEffect,   &PlayStage::IsEndEffectOver,   ROUND_RESULT_PANEL},
        {ROUND_RESULT_PANEL,      &PlayStage::EnterResultPanel, &PlayStage::IsResultPanelOver, ROUND_RESULT_DONE},
    };
    // clang-format on
    Velkor::StepStates(*this, m_roundResultState, kSteps);
    return m_roundResultState == ROUND_RESULT_DONE;
}

// Both managers are asked because the winner's cards fly in the player's own hand as well as on
// the table when the winner sits at seat 0.
bool PlayStage::AreCardsAtRest() { return !m_actionMgr->IsBusy() && !m_handCardMgr->IsFlying(); }
// Valid only during ROUND_RESULT_END_EFFECT: EnterEndEffect creates the effect, and
// EnterResultPanel sets the pointer to null again.
bool PlayStage::IsEndEffectOver() { return !m_endCardEffect->IsPlaying(); }

void PlayStage::EnterResultBegin() {
    m_round.roundInProgress = false;
    // This also tells the server, through SendRequestAgent, that automatic play has ended.
    SetAutoPlay(false);
    m_turnArrow->HideArrow();
    m_turnArrow->setFirstArrow();
    m_playPanel->SetVisible(false);
    m_playerInformation->SetPeekEnabled(false);
    m_frame.ShowSystemButton(false);
    m_frame.CloseSystemMenu();
    // One layer above the game result, because ShowChoice uses the same clock on top of that
    // panel.
    m_countDownBar->SetLocalZ(Z_GAME_RESULT + 1);
}

void PlayStage::EnterFlyOut() {
    const int seat = GetSeatByAccountId(m_round.roundResult.winnerAccountId);
    SoundController::Instance()->StopBackGroundMusic();
    m_playerInformation->SetRemind(seat, 0);
    m_actionMgr->FlyOutCard(seat);
    // Seat 0 is the player's own place on the screen, and only there do cards from the hand have
    // to fly too.
    if (seat == 0) m_handCardMgr->FlyOutCard();
}

void PlayStage::EnterFlyIn() {
    m_actionMgr->FlyInCard(m_round.roundResult.cards, m_round.roundResult.signetFlag2, m_round.roundResult.signetFlag1);
}

void PlayStage::EnterShock() {
    if (UserPreferences::Instance()->IsShockOn()) DeviceCross::Instance()->VibrateMobile();
    // If the player has won, their hand has already flown out in EnterFlyOut, so it is shaken only
    // after a loss.
    if (m_round.roundResult.winnerAccountId != m_stay.myAccountId) m_handCardMgr->ShockCardEffect();
    m_actionMgr->ShockCardEffect();
}

void PlayStage::EnterEndEffect() {
    m_tableLayer->AddChild(m_endCardEffect = EndCardEffect::Create(), Z_END_EFFECT, "endEffect");
    m_endCardEffect->LastHandEffect(m_round.roundResult.winnerAccountId == m_stay.myAccountId, m_round.roundResult.signetFlag1,
                                    m_round.roundResult.signetFlag2);
}

// Clears the remains of the round from the table first, then fills in the players' results, and
// only then opens the panel, which needs the seats collected in the loop.
void PlayStage::EnterResultPanel() {
    constexpr float kSeconds = 3, kSecondsWithBankruptcy = 5;
    PlayerInformation& players = *m_playerInformation;
    m_frame.ResetBroadcast();
    AnnounceFinished(Services().GetPrizeActivityModel(), MESSAGE_TYPE_PRIZE_ACTIVITY);
    AnnounceFinished(Services().GetBoxMissionModel(), MESSAGE_TYPE_BOX_MISSION);
    for (const auto mark : {SeatMarks::Agent, SeatMarks::RedMan, SeatMarks::Hourglass}) players.Marks().Clear(mark);
    m_actionMgr->Clear();
    m_handCardMgr->Clear();
    ShowControls(false);
    // The member becomes null before the node is removed, so it never refers to a removed effect.
    std::exchange(m_endCardEffect, nullptr)->RemoveFromParent();

    // The screen seat of each entry in roundResult.users, in the same order. The loop fills it
    // while passing the seat on to UpdateRoundResult.
    std::array<int, kSeats> seats;
    bool isAnyoneBankrupt = false;
    for (int i = 0; i < kSeats; ++i) {
        const RoundResultUserInfo& user = m_round.roundResult.users[i];
        players.UpdateRoundResult(seats[i] = GetSeatByAccountId(user.accountId), user);
        // Bankrupt means that the money is gone and that this round cost points. With money 0 and
        // a round score of -12 a player gets the mark; with money 0 and a score of 0 or more they
        // don't.
        if (user.money != 0 || user.roundScore >= 0) continue;
        players.Marks().Set(SeatMarks::Bankrupt, seats[i]);
        isAnyoneBankrupt = true;
    }
    // Kept in m_game because EnterGameResult passes the same ranks to the final panel.
    m_game.rankData.rankInfoList = GetRanks();
    m_tableLayer->AddChild(m_roundResultPanel = RoundResultPanel::Create(), Z_ROUND_RESULT);
    m_roundResultPanel->ShowResult(seats, m_stay.myAccountId, m_round.roundResult, m_round.magnificationInfo);
    // One bankrupt player is enough to extend the display from 3 to 5 seconds for the whole table.
    m_countDownBar->Start(isAnyoneBankrupt ? kSecondsWithBankruptcy : kSeconds, {this, &PlayStage::OnRoundResultTimeup});

    // The avatars belong to another view, so they are moved to the places that the panel leaves
    // for them and raised one layer above it.
    players.SetRoundResultPosition(m_roundResultPanel->GetAvatarPosition());
    players.Marks().Set(SeatMarks::Crown, GetSeatByAccountId(m_round.roundResult.winnerAccountId));
    players.SetLocalZ(Z_ROUND_RESULT + 1);
}

void PlayStage::OnRoundResultTimeup() {
    ClearTable();
    if (m_roundResultPanel) m_roundResultPanel->LeaveRoundResultPanel();
}

// Polled until one of the two messages is there; until then nothing changes. It returns false even
// when it has found one, because it sets the next state itself. A new round takes precedence over
// a game result.
bool PlayStage::StateCheckNextRound() {
    if (m_commandMgr->m_roundOpenInfo) {
        InitNewRound();
        m_gameState = GAME_STATE_ROUND_START;
    } else if (m_commandMgr->m_gameResult) {
        // A copy of its own, because EnterGameResult resets m_commandMgr before it reads the
        // result.
        m_game.gameResult = *m_commandMgr->m_gameResult;
        SoundController::Instance()->StopBackGroundMusic();
        m_gameState = GAME_STATE_GAME_RESULT;
    }
    return false;
}

// --- A game

void PlayStage::EnterGameResult() {
    m_game.gameResultShown = true;
    WithdrawLeaveQuestion();
    // The table is given up as soon as the result appears, not when the player chooses.
    // StateGameResult later waits until this has taken effect.
    m_commandMgr->SendRequestQuitGame(LEAVE_GAME_OVER);
    // The score and the level are still read from m_commandMgr below, so this method relies on
    // them outlasting the reset.
    m_commandMgr->Reset();
    m_frame.Ranking().SetIsShowRankingIcon(true);
    Table::Remove(m_roundResultPanel);
    for (const ResultUserInfo& user : m_game.gameResult.users) {
        if (user.accountId == m_stay.myAccountId) IsShowCommentedApp(user.moneyChange);
    }

    // Checks whether the player's score and money still admit them to this theme. The panel learns
    // only whether the answer was a success.
    const auto refusal = ThemeInfoManager::Instance()->CheckScoreThreshold(ThemeName(), static_cast<std::int32_t>(m_commandMgr->m_score),
                                                                           UserApplication::sharedUserApplication()->GetMoney(), true);
    m_tableLayer->AddChild(m_resultPanel = ResultPanel::Create(), Z_GAME_RESULT, "gameResult");
    m_resultPanel->ShowResult(m_game.gameResult, m_stay.myAccountId, m_game.rankData, refusal == Pv2::USER_JOIN_GAME_SUCCESS);

    PlayerInformation& players = *m_playerInformation;
    std::vector<engine::Vec2> places;
    // In the order of seatAccountIds, not in that of the result's users.
    for (const std::uint32_t accountId : m_game.seatAccountIds) places.push_back(m_resultPanel->GetAvatarPosition(accountId));
    players.SetResultPosition(places);
    players.Marks().Clear(SeatMarks::Crown);
    players.Marks().ShowEndMarks();
    players.SetLocalZ(Z_GAME_RESULT + 1);

    const auto titles = Services().GetTitleSystemModel();
    const int level = titles ? titles->GetLevelAwardInfo().level : 0;
    // Without a title model the level is 0, which never exceeds the known one. If the known level
    // is 4, a 5 goes on to the level-up display, while a 4 leads straight to the choice.
    if (level <= m_commandMgr->m_level || level > kLastLevel) {
        PlayCommonMusic("MusicResult.mp3");
        return ShowChoice();
    }
    // Remembered so that the same level isn't celebrated again after the next game. The clock
    // doesn't start yet: StateGameResult calls ShowChoice once the player has confirmed the
    // level-up.
    m_commandMgr->m_level = static_cast<std::uint8_t>(level);
    players.SetVisible(false);
    m_resultPanel->ShowLevelUp(titles->GetLevelAwardInfo());
}

void PlayStage::ShowChoice() {
    constexpr float kToChoose = 30, kToLeave = 10;
    m_playerInformation->SetVisible(true);
    // The player gets 30 seconds if they can choose to continue, but only 10 if leaving is all
    // that remains.
    m_countDownBar->Start(m_resultPanel->CanContinue() ? kToChoose : kToLeave, kResultClock, {this, &PlayStage::OnResultTimeup}, true,
                          false);
}

bool PlayStage::StateGameResult() {
    if (m_resultPanel->TakeLevelUpOk()) ShowChoice();
    if (!m_resultPanel->IsContinueSelected() && !m_resultPanel->IsLeaveSelected()) return false;
    // From here on, this runs again at each poll until the table has been given up.
    m_countDownBar->Stop();
    if (!HasNoTable()) {
        LoadingView::Instance()->AlphaLoading();  // wait until the server has confirmed that the player left the table
        return false;
    }
    m_playerInformation->Marks().ClearPlayerState();
    return true;
}

// Notes a large win, after which the lobby could ask the player to rate the app. At present it never does: see `RatingPrizeModel`.
void PlayStage::IsShowCommentedApp(std::int32_t moneyChange) {
    const auto rating = Services().GetRatingPrizeModel();
    if (!rating || m_round.roundResult.winnerAccountId != m_stay.myAccountId) return;
    // Multiplied in 64 bits so that the product can't overflow. With a multiple of 20 and 500
    // points per card the threshold is 10000, so a win of 10001 counts and one of 10000 doesn't.
    const std::uint64_t threshold = std::uint64_t{rating->winMultiple} * Room().scorePerCard;
    // std::cmp_less compares the values across signed and unsigned types. With a plain `<`, a loss
    // would turn into a huge unsigned number and pass as a large win.
    if (rating->prizeInfo.IsOfferedAtPlayEnd() && std::cmp_less(threshold, moneyChange)) rating->ShowRatingPrizeForPlayEnd();
}

}
