/*
 * Handles the turns of a round, from the moment a player is due until a move is sent. TurnPlayer
 * prepares the table, and ResetPlayPanelButton, at once or after a short pause, starts the clock
 * and sets the buttons for an own or another player's turn. Clicks, the expired clock and
 * automatic play all end in Send. A type of HAND_NONE in m_turn.lastDiscard means that the player
 * leads and has nothing to beat. The flag isSendDiscardOrPass blocks further clicks after a move,
 * until the next own turn or until OnRefused lifts it.
 */
#include "games/ruv2/stage/PlayStage.h"
#include "games/ruv2/stage/Views.h"
#include "games/table/views/Sounds.h"

namespace Ruv2 {

// --- A turn begins

void PlayStage::TurnPlayer(std::uint32_t accountId) {
    constexpr float kLookAtHand = 0.6f;  // seconds to look at the combination that the player must beat
    m_countDownBar->Stop();
    m_playerInformation->HidePauseEffect();
    m_turnArrow->HideArrow();
    m_turn.currentTurnAccountId = accountId;
    const bool leads = m_turn.lastDiscard.type == HAND_NONE;
    // A new lead clears all the played cards from the table. Otherwise only the previous play of
    // the player now due disappears, and the combination to beat stays visible.
    leads ? m_actionMgr->Clear() : m_actionMgr->Clear(GetSeatByAccountId(accountId));

    m_handCardMgr->m_lastHandLock = false;
    // True during other players' turns as well, so OnBtnDiscardClick and OnBtnPassClick return at
    // once.
    m_commandMgr->setIsSendDiscardOrPass(!IsMyTurn());
    if (IsMyTurn()) {
        m_turn.autoPlayDue = true;
        m_autoPlayState = AUTO_PLAY_START;
        CheckLastHand();
    } else if (!m_round.playPanelShown && !m_playPanel->IsAutoPlay()) {
        m_playPanel->SetAllPlayButtonsEnabled(false, true);
        m_playPanel->SetAllHandTypeButtonsEnabled(false, true);
        m_playPanel->SetVisible(m_round.playPanelShown = true);
    }
    // A leader has no combination to look at, so the buttons are set at once. The same goes for
    // turns in which no move may be sent.
    if (leads || !MaySend())
        ResetPlayPanelButton();
    else
        m_countDownBar->Start(kLookAtHand, {this, &PlayStage::ResetPlayPanelButton});
}

// If the player can play all their remaining cards at once, this happens automatically. A flush is an exception, and so is a three of a
// kind in a room that doesn't allow it.
void PlayStage::CheckLastHand() {
    // The comparison uses the order of the enumeration: types behind HAND_STRAIGHT_FLUSH don't
    // stand for a hand that can be sent here.
    const PokerHand rest = m_userHandCard.GetLastDiscardInfo(m_turn.lastDiscard);
    if (rest.type > HAND_STRAIGHT_FLUSH || rest.type == HAND_FLUSH) return;
    if (rest.type == HAND_THREE_OF_A_KIND && !m_userHandCard.HasRule(RULE_THREE_OF_A_KIND)) return;
    // TurnPlayer releases this lock at the next turn, and OnRefused does so if the server rejects
    // the hand.
    m_handCardMgr->m_lastHandLock = true;
    OnBtnCancelKeepClick();
    Send(rest);
}

// The second half of TurnPlayer, also used as the callback of its short clock. It works out the
// possible hands anew, and everything below depends on that.
void PlayStage::ResetPlayPanelButton() {
    constexpr float kNothingToPlay = 2.5f;  // seconds
    const int seat = GetSeatByAccountId(m_turn.currentTurnAccountId);
    m_turnArrow->ShowArrowBy(seat);
    m_turn.mustAnswer = IsMyTurn() && m_turn.lastDiscard.type != HAND_NONE;
    // In other players' turns the hand is measured against an empty one, so the bright cards and
    // type buttons show what could be played freely.
    m_userHandCard.ResetPokerHands(IsMyTurn() ? m_turn.lastDiscard : PokerHand());
    if (!IsMyTurn()) return ShowOtherTurn(seat);

    Table::PlayCommonSound("SoundRemind.mp3");
    const Indexes bright = m_userHandCard.GetBrightIndexMap();
    // Cards that can't be played are darkened only if the player must answer and holds no four of
    // a kind. Otherwise the whole hand stays bright.
    if (m_turn.mustAnswer && !m_userHandCard.HasCombination(HAND_FOUR_OF_A_KIND)) {
        m_handCardMgr->DarkenCards(bright);
        m_handCardMgr->UnselectedDarkenCards();
    } else {
        m_handCardMgr->BrightenCards();
    }
    const bool isStuck = m_turn.mustAnswer && bright.empty();
    // Checked in this order: 0 seconds if the player must answer while oneCardLeft is set, 2.5
    // seconds if no card can be played, otherwise the time set for the room. A leader always gets
    // the room's time.
    StartOwnClock(m_turn.mustAnswer && m_round.oneCardLeft ? 0 : isStuck ? kNothingToPlay : Room().roomByte2);
    if (isStuck && !m_round.oneCardLeft && !m_playPanel->IsAutoPlay()) m_playHint->Show(NO_BIGGER_CARD);
    ShowOwnButtons();
}

void PlayStage::ShowOtherTurn(int seat) {
    m_playPanel->ChangeDisplayType(UserPlayPanel::DISPLAY_WAITING);
    UpdateHandTypeButtons();
    m_handCardMgr->DarkenCards(m_userHandCard.GetBrightIndexMap());
    UpdateKeepButton();
    StartOtherClock(seat, Room().roomByte2, 1.3f);
}

void PlayStage::ShowOwnButtons() {
    UserPlayPanel& panel = *m_playPanel;
    panel.ChangeDisplayType(UserPlayPanel::DISPLAY_MY_TURN);
    UpdateHandTypeButtons();
    if (panel.IsAutoPlay()) return panel.ChangeDisplayType(UserPlayPanel::DISPLAY_AUTO_PLAY);
    ShowControls(true);
    if (m_round.oneCardLeft) {
        panel.ChangeDisplayType(UserPlayPanel::DISPLAY_NONE);
        return panel.SetBtnPauseEnabled(false, false);
    }
    // A pause is available once per round, and only if there is a card to think about.
    const bool mayPause = !m_round.pauseUsed && !m_userHandCard.GetBrightIndexMap().empty();
    // A leader can't pass, and OnBtnPassClick ignores the click in that case too.
    panel.SetBtnPassEnabled(m_turn.mustAnswer, true);
    panel.SetBtnPauseEnabled(mayPause, mayPause);
    panel.SetBtnResetEnabled(m_handCardMgr->IsSelectedCard(), true);
    // A selection that contains a dark card can't be sent, even if its cards form a hand.
    panel.SetBtnDiscardEnabled(!m_handCardMgr->IsSelectedDrakCard() && GetSelection().type != HAND_NONE, true);
    UpdateKeepButton();
}

// Under automatic play the clock runs unseen, so that OnBtnAutoDisabledClick can show it again
// with the time that is left.
void PlayStage::StartOwnClock(float seconds) {
    m_countDownBar->Start(0, seconds, kOwnClock, {this, &PlayStage::OnDiscardTimeup}, true);
    m_countDownBar->SetVisible(!m_playPanel->IsAutoPlay());
}

void PlayStage::StartOtherClock(int seat, float seconds, float scale) {
    // A negative seat means that there is no avatar to put the clock at.
    if (seat < 0) return;
    m_countDownBar->SetPosition(m_playerInformation->GetAvatarPosition(seat));
    // Started without a callback: when another player's time is up, this client does nothing.
    m_countDownBar->Start(seat, seconds, {}, true);
    m_countDownBar->SetScale(scale);
}

void PlayStage::UpdateHandTypeButtons() {
    for (const PokerHandType type : kButtonTypes) m_playPanel->SetBtnHandTypeEnabled(type, m_userHandCard.HasCombination(type));
}

void PlayStage::UpdateKeepButton() {
    // While cards are set aside, the button keeps its state. OnBtnCancelKeepClick comes here again
    // after releasing them.
    if (!m_playPanel->IsKeep()) m_playPanel->SetBtnKeepEnabled(m_handCardMgr->IsSelectedCard(), !m_playPanel->IsAutoPlay());
}

// --- The player's moves

PokerHand PlayStage::GetSelection() const { return m_userHandCard.GetDiscardInfo(m_handCardMgr->GetSelectedIndexes(), m_turn.lastDiscard); }

void PlayStage::OnSelectedCards(unsigned count) {
    // While cards are being exchanged, only the number selected matters, from 1 to kMostExchanged;
    // they needn't form a hand.
    if (m_gameState == GAME_STATE_CHANGE_CARD) return m_playPanel->SetBtnChangeEnabled(count >= 1 && count <= kMostExchanged);
    if (IsMyTurn() && !m_playPanel->IsAutoPlay()) {
        m_playPanel->SetBtnDiscardEnabled(!m_userHandCard.GetBrightIndexMap().empty() && GetSelection().type != HAND_NONE, true);
        m_playPanel->SetBtnResetEnabled(count != 0, true);
    }
    UpdateKeepButton();
}

// All moves go through here. A pass is a hand of type HAND_PASS and has a request of its own.
void PlayStage::Send(const PokerHand& hand) {
    hand.type == HAND_PASS ? m_commandMgr->SendRequestPass() : m_commandMgr->SendRequestDiscard(hand);
}

// For moves that the player makes by hand. Unlike a bare Send, it forgives earlier timeouts, stops
// the clock and locks the cards. OnRefused undoes the locking.
void PlayStage::Submit(const PokerHand& hand) {
    m_round.timeUpCount = 0;
    Send(hand);
    m_playPanel->ChangeDisplayType(UserPlayPanel::DISPLAY_AUTO_PLAY);
    m_countDownBar->Stop();
    m_handCardMgr->m_touchEnabled = false;
}

void PlayStage::OnBtnDiscardClick() {
    if (!m_playPanel->IsDiscardEnabled() || m_commandMgr->getIsSendDiscardOrPass() || !m_handCardMgr->IsSelectedCard()) return;
    if (!IsMyTurn()) return m_playHint->Show(WRONG_DISCARD_PLAYER);
    const PokerHand hand = GetSelection();
    // A leader can only have chosen cards that form no hand. Anyone else may have a proper hand
    // that doesn't beat the last one, hence the different hint.
    if (hand.type == HAND_NONE) return m_playHint->Show(m_turn.lastDiscard.type == HAND_NONE ? WRONG_HAND_TYPE : WRONG_DISCARD);
    Submit(hand);
    // Lifts the cards a little further as a sign that they are on their way. They leave the hand
    // only in HandCardMgr::Discard.
    m_handCardMgr->PreDiscard();
}

void PlayStage::OnBtnPassClick() {
    if (m_commandMgr->getIsSendDiscardOrPass()) return;
    if (!IsMyTurn()) return m_playHint->Show(WRONG_DISCARD_PLAYER);
    if (m_turn.lastDiscard.type == HAND_NONE) return;
    Submit({HAND_PASS});
    m_playHint->Hide();
}

// Gives the turn back after a rejected move: it lifts the locks set by Submit or CheckLastHand and
// restores the buttons.
void PlayStage::OnRefused(int hint) {
    m_playHint->Show(hint);
    if (!IsMyTurn()) return;
    m_commandMgr->setIsSendDiscardOrPass(false);
    m_handCardMgr->m_lastHandLock = false;
    m_handCardMgr->m_touchEnabled = true;
    ShowOwnButtons();
    // Continues with what was left, so a rejected move gains no time: with 7 seconds left, the
    // clock starts again at 7. At 0 it stays stopped.
    if (const int left = m_countDownBar->GetLeftTime()) StartOwnClock(static_cast<float>(left));
}

void PlayStage::OnBtnKeepClick() {
    // KeepCard comes last in the condition because it moves the cards. The panel changes only if
    // that has worked.
    if (!m_handCardMgr->IsHandCardMoving() && !m_playPanel->IsKeep() && m_handCardMgr->KeepCard()) m_playPanel->OnBtnKeepClick();
}

void PlayStage::OnBtnCancelKeepClick() {
    if (m_handCardMgr->IsHandCardMoving() || !m_playPanel->IsKeep()) return;
    m_handCardMgr->CancelKeepCard();
    m_playPanel->OnBtnCancelKeepClick();
    // Cancelling has also dropped the selection, so the buttons are set for 0 cards.
    // OnSelectedCards updates the keep button itself.
    MaySend() ? OnSelectedCards(0) : UpdateKeepButton();
}

void PlayStage::OnBtnResetClick() {
    m_userHandCard.RewindCombinations();
    m_handCardMgr->Reset();
    // HandCardMgr::Reset doesn't report the change, so the buttons are updated here.
    OnSelectedCards(0);
}

void PlayStage::OnBtnHandTypeClick(PokerHandType type) {
    if (!m_handCardMgr->IsHandCardMoving()) m_handCardMgr->SelectedCards(m_userHandCard.GetIndexCombinationBy(type));
}

void PlayStage::OnBtnPauseClick() {
    if (m_countDownBar->GetLeftTime() > 0) m_commandMgr->SendRequestPause();
}

// --- When the time is up

void PlayStage::OnDiscardTimeup() {
    if (!MaySend()) return;
    // Counts only turns in which the player could have played something. It has to happen before
    // SystemDiscard, which decides by this number.
    if (!m_playerInformation->IsSelfLastCardShown() && !m_userHandCard.GetBrightIndexMap().empty()) ++m_round.timeUpCount;
    TryDiscard() ? Send(GetSelection()) : SystemDiscard();
}

// True if the selected cards may be played for the player when the time is up.
bool PlayStage::TryDiscard() const {
    // A leader's selection is never played for them, nor is one in a room with
    // RULE_DIAMONDS_LOWEST.
    if (!m_turn.mustAnswer || m_userHandCard.HasRule(RULE_DIAMONDS_LOWEST)) return false;
    const PokerHandType chosen = GetSelection().type;
    // If the last hand was a pair, a selected pair, four of a kind or straight flush goes out.
    // HAND_NONE can't match, because mustAnswer implies that the last hand has a type.
    return chosen == m_turn.lastDiscard.type || chosen == HAND_FOUR_OF_A_KIND || chosen == HAND_STRAIGHT_FLUSH;
}

void PlayStage::SystemDiscard() {
    // The second missed turn in a row switches automatic play on; a move made by hand in between
    // sets the count back to 0.
    if (m_round.timeUpCount > 1 && !m_playerInformation->IsSelfLastCardShown()) {
        OnBtnAutoEnabledClick();
        // Shown after the call above, which hides the hint.
        m_playHint->Show(AUTOPLAY_FOR_TWICE_TIMEUP);
        // The move for this turn is sent below, so automatic play must not add another.
        m_turn.autoPlayDue = false;
        m_round.timeUpCount = 0;
        m_stay.autoPlayByTimeUp = true;
    }
    // The warning before automatic play begins. Once that has happened through timeouts, the
    // player knows it and the warning stays away.
    if (m_round.timeUpCount == 1 && !m_stay.autoPlayByTimeUp) m_playHint->Show(AUTOPLAY_FOR_FIRST_TIMEUP);

    // If the player at index 1 has one card left under this rule, the move is chosen with the care
    // of automatic play. Otherwise a leader plays their lowest card and anyone else passes.
    if (m_userHandCard.HasRule(RULE_GUARD_LAST_CARD) && m_round.remainingCards[m_game.seatAccountIds[1]] == 1)
        AutomationPlay();
    else if (m_turn.lastDiscard.type == HAND_NONE && !m_userHandCard.Empty())
        Send({HAND_SINGLE, {m_userHandCard.LowestCard()}});
    else
        Send({HAND_PASS});
}

// --- Automatic play

void PlayStage::SetAutoPlay(bool on) {
    m_playPanel->SetAutoPlay(on);
    // The hand type buttons are left alone during the deal.
    if (!m_round.dealing) m_playPanel->SetHandType(!on);
    m_commandMgr->SendRequestAgent(on);
}

void PlayStage::OnBtnAutoEnabledClick() {
    SetAutoPlay(true);
    m_playPanel->ChangeDisplayType(UserPlayPanel::DISPLAY_AUTO_PLAY);
    m_countDownBar->SetVisible(false);
    m_playHint->Hide();  // it may ask for a tap, which would end automatic play now
}

void PlayStage::OnBtnAutoDisabledClick() {
    SetAutoPlay(false);
    m_round.timeUpCount = 0;
    m_playPanel->RestoreDisplayType();
    // Outside the playing state there is neither a clock nor a turn to restore.
    if (m_gameState != GAME_STATE_PLAYING) return;
    m_countDownBar->SetVisible(m_countDownBar->IsRunning());
    MaySend() && m_countDownBar->IsRunning() ? ShowOwnButtons() : UpdateHandTypeButtons();
}

// TurnPlayer starts these steps for the player's own turn. The first one passes at once, and the
// second waits until the move has been made.
void PlayStage::AutoPlayProcess() {
    static constexpr Step<AutoPlayState> kSteps[] = {
        {AUTO_PLAY_START, nullptr, nullptr, AUTO_PLAY_WAIT},
        {AUTO_PLAY_WAIT, nullptr, &PlayStage::IsAutoPlayMade, AUTO_PLAY_IDLE},
    };
    Velkor::StepStates(*this, m_autoPlayState, kSteps);
}

// More than a condition: when the waiting time is over, it makes the move itself. An elapsed time
// of exactly 1000 still waits.
bool PlayStage::IsAutoPlayMade() {
    constexpr std::uint64_t kThinking = 1000;
    if (m_autoPlayState.Elapsed() <= kThinking) return false;
    m_turn.autoPlayDue = false;
    AutomationPlay();
    return true;
}

void PlayStage::AutomationPlay() {
    if (!MaySend() || m_userHandCard.Empty()) return;
    // A player who has the lowest 3 leads with it: in the first round always, in later ones only if the room's rules demand it.
    const bool mustThreeLead = !m_userHandCard.HasRule(RULE_WINNER_LEADS) && !m_userHandCard.HasRule(RULE_FREE_FIRST_LEAD);
    // In the first round this stays true after the first card has been played. In later rounds a
    // single missing card makes it false, since the lead is then over.
    const bool isOpening = m_game.roundNumber == 1 || (m_userHandCard.Size() == kHandSize && mustThreeLead);
    Send(ChooseAutomatically(m_userHandCard, m_turn.lastDiscard, isOpening));
}

}
