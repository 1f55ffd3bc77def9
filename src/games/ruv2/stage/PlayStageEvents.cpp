/*
 * Runs the playing part of a round and shows what the server reports about the players.
 * StatePlaying polls the command manager for a play, the round's result or a refusal, and a play
 * goes on to PassProcess or DiscardProcess. These update the table and call TurnPlayer for the
 * account the server names, while m_turn.lastDiscard carries the combination to beat from one play
 * to the next. EnterPlaying has to run first, since it opens the first turn. The callbacks at the
 * end arrive apart from this polling, so several check the stage's state or the round's flags
 * before they act.
 */
#include "app/settings/UserPreferences.h"
#include "games/ruv2/stage/PlayStage.h"
#include "games/ruv2/stage/Views.h"

namespace Ruv2 {

using Table::SeatMarks;

// --- The plays

void PlayStage::EnterPlaying() {
    m_round.firstAccountId == m_stay.myAccountId ? ShowUserIsFirstPlayerHint() : ShowOtherIsFirstPlayerHint();
    m_changeCardBg->SetVisible(false);
    m_playPanel->SetAllHandTypeButtonsEnabled(false, true);
    m_playPanel->SetLocalZ(Z_PANEL);
    m_countDownBar->SetLocalZ(Z_COUNT_DOWN);
    m_handCardMgr->setKeepEnabled(true);
    m_handCardMgr->m_touchEnabled = true;
    m_round.playPanelShown = m_round.firstAccountId == m_stay.myAccountId;
    TurnPlayer(m_round.firstAccountId);
}

// Chooses the hint for a local player who leads. Without the lowest three they can only be leading
// as the last winner. With it, they still get that hint in round 2 if RULE_WINNER_LEADS is set and
// RULE_FREE_FIRST_LEAD isn't; in round 1 the same rules say that the three must be played.
void PlayStage::ShowUserIsFirstPlayerHint() {
    const bool clubs = m_userHandCard.LowestSuit() == CLUBS;
    const bool isFree = m_userHandCard.HasRule(RULE_FREE_FIRST_LEAD);
    if (!m_userHandCard.HaveThreeBy(m_userHandCard.LowestSuit()) || (!isFree && LastWinnerLeads()))
        return m_playHint->Show(DISCARD_FROM_LAST_WINNER);
    if (!isFree)
        m_playHint->Show(clubs ? MUST_DISCARD_CLUB_THREE : MUST_DISCARD_DIAMOND_THREE);
    else if (m_userHandCard.HasRule(RULE_LAST_THREE_DOUBLES))
        m_playHint->Show(clubs ? DOUBLE_FOR_CLUB_THREE : DOUBLE_FOR_DIAMOND_THREE);
    else
        m_playHint->Show(clubs ? DONT_HAVE_DISCARD_CLUB_THREE : DONT_HAVE_DISCARD_DIAMOND_THREE);
}

void PlayStage::ShowOtherIsFirstPlayerHint() {
    const CardSuit lowest = m_userHandCard.LowestSuit();
    // The doubling hint takes precedence over the one about the last winner, because it concerns a
    // card in the local player's own hand. If neither case applies, no hint is shown.
    if (m_userHandCard.HasRule(RULE_LAST_THREE_DOUBLES) && m_userHandCard.HaveThreeBy(lowest))
        m_playHint->Show(lowest == CLUBS ? DOUBLE_FOR_CLUB_THREE : DOUBLE_FOR_DIAMOND_THREE);
    else if (LastWinnerLeads())
        m_playHint->Show(DISCARD_FROM_LAST_WINNER);
}

bool PlayStage::StatePlaying() {
    // Takes at most one play per call, and before looking at the result, so that a play that
    // arrives together with the result is on the table before EndPlaying runs.
    if (PlayActionInfo info; m_commandMgr->GetPlayActionInfo(info)) {
        OnPlayActionInfo(info);
        m_handCardMgr->m_touchEnabled = true;
    }
    if (m_commandMgr->m_roundResult) {
        m_round.roundResult = *m_commandMgr->m_roundResult;
        EndPlaying();
        return true;
    }
    // The error code is read only when automatic play isn't due in this call; zero means that
    // nothing was refused.
    if (m_playPanel->IsAutoPlay() && m_turn.autoPlayDue && IsMyTurn())
        AutoPlayProcess();
    else if (const int code = m_commandMgr->GetActionErrorCode())
        OnRefused(code);
    return false;
}

void PlayStage::OnPlayActionInfo(const PlayActionInfo& info) {
    m_countDownBar->Stop();
    CommonFunc::PlaySpeech(info.hand);
    info.hand.type == HAND_PASS ? PassProcess(info) : DiscardProcess(info);
    // By now TurnPlayer has usually passed the turn on, so this asks about the next player, not
    // about the one who has just played.
    if (!IsMyTurn()) m_playPanel->SetBtnPauseEnabled(false, false);
}

void PlayStage::PassProcess(const PlayActionInfo& info) {
    m_actionMgr->Pass(GetSeatByAccountId(info.accountId));
    if (info.accountId == m_stay.myAccountId) m_handCardMgr->Reset();
    if (info.continueFlag == 0) m_turn.lastDiscard = {};  // the next player leads, so `TurnPlayer` removes all plays and passes
    TurnPlayer(info.nextAccountId);
}

void PlayStage::DiscardProcess(const PlayActionInfo& info) {
    DoDiscard(info.accountId, info.hand);
    // Unlike after a pass, where 0 lets the next player lead, any value but 1 here leaves the turn
    // as it is, and StatePlaying keeps polling until the result arrives.
    if (info.continueFlag != 1) return;
    m_turn.lastDiscard = info.hand;
    TurnPlayer(info.nextAccountId);
}

void PlayStage::DoDiscard(std::uint32_t accountId, const PokerHand& hand) {
    const Cards shown = PermutationCard(hand.cards, hand.type);
    const int seat = GetSeatByAccountId(accountId);
    m_playerInformation->Counter().SetDiscard(shown);
    // The action manager's count serves for the other players, whose cards aren't known. For the
    // local player it is replaced below by the size of the real hand, which must be read after
    // Erase: 8 cards less a pair leave 6.
    int left = m_actionMgr->Discard(seat, shown, hand.type, false);
    if (accountId == m_stay.myAccountId) {
        m_userHandCard.Erase(shown);
        m_handCardMgr->Discard(shown);
        left = static_cast<int>(m_userHandCard.Size());
        UpdateKeepButton();
    }
    if (seat < 0) return;
    m_playerInformation->SetRemind(seat, left);
    // CalculateAFineByQuitRoom counts the players with fewer than kHandSize cards here, so a
    // missed update would change the penalty for leaving.
    m_round.remainingCards[accountId] = left;
    // Only a count of exactly one matters. A player who goes from two cards to none with a pair
    // never gets past this line. The music changes for a player in any seat, the buttons only for
    // the local one.
    if (left != 1) return;
    if (seat == 0) {
        m_round.oneCardLeft = true;
        m_handCardMgr->CancelKeepCard();
        m_playPanel->ChangeDisplayType(UserPlayPanel::DISPLAY_NONE);
    }
    PlayRoundMusic(m_frame.Ranking().IsOnRanking(), true);
}

void PlayStage::EndPlaying() {
    m_handCardMgr->Reset();
    m_handCardMgr->m_touchEnabled = false;
    // Makes MaySend return false, as if a play were still waiting for its answer, so nothing more
    // counts as sendable once the round is over.
    m_commandMgr->setIsSendDiscardOrPass(true);
    m_emoticonPanel->ClearAnimateQueue();
    m_frame.Ranking().SetIsShowRankingIcon(false);
    m_countDownBar->Stop();
    m_playHint->Hide();
    m_playPanel->SetAllPlayButtonsEnabled(false, true);
    m_playPanel->SetAllHandTypeButtonsEnabled(false, true);
    m_playPanel->SetBtnPauseEnabled(false, false);
    m_playerInformation->RemoveLast();
    // The stored count of rounds goes up only on free servers; anything added below this line is
    // skipped elsewhere.
    if (!m_commandMgr->GetSetting().isFreeServer) return;
    constexpr char kFreeRounds[] = "TJ_HappyCount";
    PvMobile::UserPreferences& preferences = *PvMobile::UserPreferences::Instance();
    preferences.SetKeyAndInteger(kFreeRounds, preferences.GetKeyAndInteger(kFreeRounds) + 1);
}

// --- The players

void PlayStage::OnReceivePlayerLostLink(const PlayerLostLink& link) {
    if (!link.MarksSeat()) return;
    const int seat = GetSeatByAccountId(link.linkValue1);
    // The two marks have different lifetimes: the first is set only while a round is in progress,
    // the second also between rounds, until the game's result is shown.
    if (m_round.roundInProgress) m_playerInformation->Marks().Set(SeatMarks::RedMan, seat);
    if (!m_game.gameResultShown) m_playerInformation->Marks().Set(SeatMarks::Disconnected, seat);
}

void PlayStage::OnReceivePlayerAgent(const AgentInfo& info) {
    const int seat = GetSeatByAccountId(info.accountId);
    // Hiding doesn't depend on the round, so a mark set during play can still be removed after the
    // round has ended.
    if (!info.isAgent) return m_playerInformation->Marks().Hide(SeatMarks::Agent, seat);
    if (m_round.roundInProgress) m_playerInformation->Marks().Set(SeatMarks::Agent, seat);
}

void PlayStage::OnPermitEnableAgent(unsigned accountId, bool isAgent) {
    if (accountId == m_stay.myAccountId) m_handCardMgr->m_agentPlaying = isAgent;
}

void PlayStage::OnReceiveCancelHourGlass(unsigned accountId) {
    m_playerInformation->Marks().Hide(SeatMarks::Hourglass, GetSeatByAccountId(accountId));
}

void PlayStage::OnReceivePause(unsigned seconds) {
    constexpr unsigned kLongest = 999;  // the clock has room for three digits
    // In the local player's turn, a play that is still unanswered makes the pause pointless, and
    // restarting the clock would suggest that they can still act.
    if (m_gameState != GAME_STATE_PLAYING || (IsMyTurn() && !MaySend())) return;
    // The pause extends the running clock instead of replacing it: 30 seconds with 12 left give
    // 42. The time left must therefore be read before a new clock starts.
    const auto time = static_cast<float>(std::min(seconds, kLongest) + m_countDownBar->GetLeftTime());
    if (IsMyTurn()) {
        m_round.pauseUsed = true;
        m_playPanel->SetBtnPauseEnabled(false, false);
        return StartOwnClock(time);
    }
    const int seat = GetSeatByAccountId(m_turn.currentTurnAccountId);
    StartOtherClock(seat, time, 1.15f);
    m_playerInformation->PlayPauseEffect(seat);
}

}
