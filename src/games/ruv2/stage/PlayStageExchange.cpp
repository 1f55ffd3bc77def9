/*
 * Carries out the exchange of cards between the deal and the first play. StateChangeCard steps
 * through the choice, the movement of the cards and the new hand, and waits for the server before
 * the stage goes on. Buttons, time-out and automatic play all send through SendRequestChangeCard,
 * where m_round.changeSent lets only the first request out. The chosen cards stay in
 * m_round.changeCards, because the notice and the new hand need them later.
 */
#include "games/ruv2/stage/PlayStage.h"
#include "games/ruv2/stage/Views.h"
#include "ui/Sounds.h"

namespace Ruv2 {

// Every round has this state. In a room without an exchange of cards, the server only reports that the exchange is over.
void PlayStage::EnterChangeCard() {
    m_round.changeSent = false;
    m_round.changeCards.clear();
    m_playPanel->SetLocalZ(Z_EXCHANGE);
    m_commandMgr->SendRequestPlaying();
    m_changeCardState = CHANGE_CARD_CHOOSE;
    ShowControls(true);
    // The panel stays hidden until EnterChoose, which runs only after the server has started an
    // exchange.
    m_playPanel->SetVisible(false);
    m_magnificationHint->Hide();
    ShowChangeThreeHint();
}

void PlayStage::ShowChangeThreeHint() {
    // The opposite of LastWinnerLeads(): in round 3 with RULE_WINNER_LEADS the three of clubs
    // decides nothing, so the player needs no hint about giving it away.
    const bool threeLeads = m_game.roundNumber == 1 || !m_userHandCard.HasRule(RULE_WINNER_LEADS);
    if (threeLeads && m_userHandCard.LowestSuit() == CLUBS && m_userHandCard.HaveThreeBy(CLUBS)) m_playHint->Show(CHANGE_CLUB_THREE);
}

bool PlayStage::StateChangeCard() {
    // clang-format off
    static constexpr Step<ChangeCardState> kSteps[] = {
        {CHANGE_CARD_CHOOSE,   &PlayStage::EnterChoose,       &PlayStage::IsChosen,               CHANGE_CARD_EXCHANGE},
        {CHANGE_CARD_EXCHANGE, &PlayStage::EnterExchange,     &PlayStage::AreCardsAtRest,         CHANGE_CARD_APPLY},
        {CHANGE_CARD_APPLY,    &PlayStage::EnterApply,        &PlayStage::ResetHandCardByChanged, CHANGE_CARD_FINISH},
        {CHANGE_CARD_FINISH,   &PlayStage::EnterChangeFinish, nullptr,                            CHANGE_CARD_FINISH},
    };
    // clang-format on
    if (m_commandMgr->m_isChangeStart) {
        ShowChangeNotice();
        Velkor::StepStates(*this, m_changeCardState, kSteps);
        // The server's report alone isn't enough once an exchange has started: the local steps
        // must also be through, or play would begin with the old hand.
        if (m_changeCardState != CHANGE_CARD_FINISH) return false;
    }
    return m_commandMgr->m_isChangeFinished;
}

void PlayStage::ShowChangeNotice() {
    std::vector<std::uint32_t>& ids = m_commandMgr->m_noticeIds;
    // One notice is handled per call; the others stay in the list for the next calls.
    if (ids.empty()) return;
    const std::uint32_t accountId = ids.back();
    ids.pop_back();
    if (accountId != m_stay.myAccountId) {
        const int seat = GetSeatByAccountId(accountId);
        // The cards another player gives aren't known, so an empty list is passed and the count
        // drops by kMostExchanged. SetReminds restores it once the exchange is applied.
        return m_playerInformation->SetRemind(seat, m_actionMgr->Discard(seat, {}, HAND_NONE, true) - int{kMostExchanged});
    }
    m_playerInformation->SetRemind(0, kHandSize - static_cast<int>(m_round.changeCards.size()));
    m_actionMgr->Discard(0, m_round.changeCards, HAND_NONE, true);
    m_handCardMgr->Discard(m_round.changeCards);
}

// --- The choice

void PlayStage::EnterChoose() {
    constexpr float kSeconds = 15;
    m_changeCardBg->SetVisible(true);
    m_countDownBar->SetLocalZ(Z_COUNT_DOWN);
    m_countDownBar->Start(0, kSeconds, kOwnClock, {this, &PlayStage::OnChangeCardTimeUp}, false);
    if (m_commandMgr->GetSetting().ChangesThree()) m_playPanel->ChangeDisplayType(UserPlayPanel::DISPLAY_CHANGE_CARD);
    m_playPanel->SetVisible(true);
    m_handCardMgr->m_touchEnabled = true;
    // Keeping cards stays off until EnterPlaying turns it on again.
    m_handCardMgr->setKeepEnabled(false);
    PvMobile::PlaySound("CommonResource/Speech/SoundChangeCard.mp3");
}

bool PlayStage::IsChosen() {
    // This repeats on every call while automatic play is on, but changeSent stops all requests
    // after the first.
    if (m_playPanel->IsAutoPlay()) OnChangeCardTimeUp();
    // The server's result ends the choice even if the local player hasn't sent anything.
    if (!m_commandMgr->m_changeResult) return false;
    m_round.changeResult = *m_commandMgr->m_changeResult;
    m_countDownBar->Stop();
    return true;
}

void PlayStage::SendRequestChangeCard(Indexes indexes) {
    // std::exchange returns the old value, so a time-out after a click, or a second click, ends
    // here.
    if (std::exchange(m_round.changeSent, true)) return;
    // Extra selections are dropped from the end, while a shorter or empty list keeps its size.
    indexes.resize(std::min(indexes.size(), kMostExchanged));
    // The indexes refer to the hand as it is now, so they are turned into cards before the
    // exchange alters it.
    m_round.changeCards = m_userHandCard.CardIndexToCardList(indexes);
    m_commandMgr->SendRequestChangeThree(m_round.changeCards);
    m_handCardMgr->m_touchEnabled = false;
    m_changeCardBg->SetVisible(false);
    m_playPanel->ChangeDisplayType(UserPlayPanel::DISPLAY_NONE);
}

void PlayStage::OnChangeCardTimeUp() { SendRequestChangeCard(m_handCardMgr->GetSelectedIndexes()); }

void PlayStage::OnBtnChangeCardClick() {
    SendRequestChangeCard(m_handCardMgr->GetSelectedIndexes());
    m_playPanel->SetVisible(false);
}

void PlayStage::OnBtnChangeNoCardClick() {
    SendRequestChangeCard({});
    m_handCardMgr->Reset();
    m_playPanel->SetVisible(false);
}

// --- The new cards

void PlayStage::EnterExchange() {
    // The server may have decided for the player. Their own choice must not be sent any more.
    m_round.changeSent = true;
    m_changeCardBg->SetVisible(false);
    m_playPanel->ChangeDisplayType(UserPlayPanel::DISPLAY_NONE);
    m_actionMgr->ChangeCard(m_round.changeResult.receivedCards);
}

void PlayStage::EnterApply() {
    m_round.dealing = false;
    m_actionMgr->Clear();
}

bool PlayStage::ResetHandCardByChanged() {
    // Removes what the server says was given, which can differ from the player's own choice if the
    // server decided for them.
    m_userHandCard.Erase(m_round.changeResult.givenCards);
    // Cards given with none received mean that the exchange fell through: after giving three and
    // receiving none, the player gets their own changeCards back.
    const bool comeBack = m_round.changeResult.receivedCards.empty() && !m_round.changeResult.givenCards.empty();
    m_userHandCard.Assign(comeBack ? m_round.changeCards : m_round.changeResult.receivedCards);
    m_handCardMgr->AddCards(m_userHandCard.GetCards());
    m_playerInformation->SetReminds(kHandSize);
    // Replaces the leader set in OpenRound, and must be in place before EnterPlaying starts the
    // first turn.
    m_round.firstAccountId = m_round.changeResult.firstAccountId;
    // The penalty depends on whether the hand holds a two, which the exchange may have changed.
    WithdrawLeaveQuestion();
    return true;
}

}
