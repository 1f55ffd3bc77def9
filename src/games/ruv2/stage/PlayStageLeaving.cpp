#include "app/AppHooks.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/UserPreferences.h"
#include "app/text/MultiLanguage.h"
#include "core/text/Format.h"
#include "games/ruv2/stage/PlayStage.h"
#include "games/ruv2/stage/Views.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"
#include "models/player/TitleSystemModel.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace Ruv2 {

using namespace PvMobile;

namespace {

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }
MsgBoxMgr& Boxes() { return *MsgBoxMgr::GetInstance(); }
LoadingView& LoadingScreen() { return *LoadingView::Instance(); }

void ConfirmLeft() {
    if (User().GetUserClient()->IsConnected()) User().Disconnect();
    ChangeGameAppStage(STAGE_LOGIN);
}

}

// --- The player wants to leave

void PlayStage::ShowLeaveMsg() {
    // The question would wait behind a message box, or be covered by the loading view.
    if (Boxes().IsShowMsgBox() || LoadingScreen().getIsLoading()) return;
    if (m_gameState == GAME_STATE_REALLOCATE) return OnBtnCancelAllocated();
    Boxes().AskToLeave(LeaveQuestion(), {this, &PlayStage::OnMsgLeaveGame});
}

std::string PlayStage::LeaveQuestion() const {
    if (m_gameState >= GAME_STATE_GAME_RESULT || m_commandMgr->GetSetting().isFreeServer)
        return MultiLanguage::LocalizedString("STRING_LEAVE_GAME_FREE");
    // The multiplier isn't known before the first round, so this question names no amount.
    if (m_game.roundNumber == 0) return "現在離開將扣除罰金，確定要離開嗎？";
    return Velkor::FillText(MultiLanguage::LocalizedString("STRING_LEAVE_GAME"), CalculateAFineByQuitRoom());
}

// Closes the question, for example because the penalty may now be higher than the amount in it.
void PlayStage::WithdrawLeaveQuestion() { Boxes().WithdrawLeaveQuestion(); }

std::uint64_t PlayStage::CalculateAFineByQuitRoom() const {
    const auto hasPlayed = [](const auto& player) { return player.second < kHandSize; };
    return FineForLeaving({.scorePerCard = Room().scorePerCard,
                           .ruleFlags = Room().ruleFlags,
                           .magnification = static_cast<std::uint32_t>(GetMagnification()),
                           .isDealt = m_round.roundDealt,
                           .cardsHeld = static_cast<int>(m_userHandCard.Size()),
                           .holdsTwo = m_userHandCard.GetSizeBy(RANK_2) > 0,
                           .playersWhoPlayed = static_cast<int>(std::ranges::count_if(m_round.remainingCards, hasPlayed))});
}

void PlayStage::OnMsgLeaveGame() {
    if (!IsCurrentStage(STAGE_PLAY)) return;
    // The reason says what the player sees. While they see the result of a round, the server may already have dealt the next one, and
    // leaving that one could cost more.
    m_stay.leaveReason = m_gameState < GAME_STATE_ROUND_RESULT  ? LEAVE_IN_PLAY
                         : m_gameState < GAME_STATE_GAME_RESULT ? LEAVE_IN_ROUND_RESULT
                                                                : LEAVE_GAME_OVER;
    m_gameState = GAME_STATE_LEAVE;
}

void PlayStage::EnterLeave() {
    LoadingScreen().AlphaLoading();
    m_countDownBar->Stop();
    m_handCardMgr->m_touchEnabled = false;
    if (!HasNoTable()) m_commandMgr->SendRequestQuitGame(m_stay.leaveReason);

    const auto contests = Services().GetPassMessageModel();
    std::vector<unsigned> rankingIds;
    if (contests && m_frame.Ranking().IsOnRanking()) contests->GetRankingId(ThemeName(), rankingIds);
    for (const unsigned id : rankingIds) contests->RequsetRankingInfo(id);
}

bool PlayStage::StateLeave() {
    if (HasNoTable()) ChangeGameAppStage(STAGE_LOBBY);
    return HasNoTable();
}

// --- When the table doesn't answer

// Unless the player has asked to leave, this never takes them away from a table if that costs a penalty.
void PlayStage::CheckPatience() {
    if (m_gameState.IsEntered()) m_patience.Renew();
    if (!m_patience.IsOver()) return;
    if (m_gameState < GAME_STATE_GAME_RESULT) return ShowUnopened();
    const bool wantsOut = m_gameState == GAME_STATE_LEAVE || (m_gameState == GAME_STATE_GAME_RESULT && m_resultPanel->IsLeaveSelected());
    if (!wantsOut) {
        TellPlayer(Patience::Reason(), {}, STAGE_LOBBY);
        m_commandMgr->GiveUpSeat();
    }
    ChangeGameAppStage(STAGE_LOBBY);
}

// Replaces the loading view with a small sign, because the server may be waiting for an opponent.
void PlayStage::ShowUnopened() {
    LoadingScreen().UnLoading();
    Table::Remove(m_waitingSign);
    m_tableLayer->AddChild(m_waitingSign = LoadingView::MakeSign(), Z_HINTS);
    m_waitingSign->SetPosition(OnScreen(kResultClock));
}

// --- To another table

bool PlayStage::StateAfterResult() {
    m_resultPanel->IsContinueSelected() ? OnMsgRejoinGame() : OnMsgLeaveGame();
    return false;
}

void PlayStage::OnResultTimeup() {
    if (!m_resultPanel) return;
    if (!m_resultPanel->CanContinue()) return OnMsgLeaveGame();
    const ServerDefaultSetting& setting = m_commandMgr->GetSetting();
    const std::string question =
        Velkor::Sprintf("張值:%d %s %d局\n\n%s", m_commandMgr->m_score, setting.ChangesThree() ? "換三張" : "不換三張",
                        int{setting.roundCount}, "是否進行下一局？");
    AskPlayer(question, {this, &PlayStage::OnMsgRejoinGame}, {this, &PlayStage::OnMsgLeaveGame});
}

void PlayStage::OnMsgRejoinGame() {
    if (!IsCurrentStage(STAGE_PLAY)) return;
    m_commandMgr->m_isRejoin = true;
    m_gameState = GAME_STATE_REJOIN;
}

void PlayStage::EnterRejoin() {
    LoadingScreen().AlphaLoading();
    WithdrawLeaveQuestion();  // the player may have opened it with the back key while tapping 繼續 (continue)
    m_stay.joinsWhenLeft = true;
}

bool PlayStage::StateRejoin() {
    if (m_stay.isClientLeft && std::exchange(m_stay.joinsWhenLeft, false)) m_commandMgr->RequestReJoinGame();
    return !m_stay.isClientLeft && m_commandMgr->IsJoined();
}

void PlayStage::EnterReallocate() {
    m_commandMgr->m_isGameStart = false;
    m_commandMgr->m_isRoomLeft = false;  // the player may get a table from now on, and must give it up if they leave
    m_commandMgr->SendRequestOpenRoomAuto();
}

bool PlayStage::StateReallocate() {
    if (!m_commandMgr->m_isGameStart) return false;
    m_userHandCard.roomSetting = Room();
    m_commandMgr->Clear();
    m_stay.rejoined = true;
    return true;
}

void PlayStage::OnAllocatedReason(RoomAllocatePermission permission) {
    if (permission == ALLOCATE_OK) return m_waitJoinLayer->Show(m_commandMgr->GetWaitJoinInfo());
    Boxes().CloseTopBox();
    TellPlayer(CommandMgr::RefusalText(permission), [] { ChangeGameAppStage(STAGE_LOBBY); });
}

void PlayStage::UpdatePendingNumber(int players) { m_waitJoinLayer->UpdatePendingNumber(players); }

void PlayStage::OnBtnCancelAllocated() {
    LoadingScreen().AlphaLoading();
    m_commandMgr->SendRequestCancelAllocate();
    m_waitJoinLayer->Hide();
}

void PlayStage::OnCancelAllocated(RoomAllocatePermission permission) {
    if (permission == ALLOCATE_OK) ChangeGameAppStage(STAGE_LOBBY);
}

// --- The player has to leave

void PlayStage::CheckLeavePlay() {
    const bool hasTable = m_gameState >= GAME_STATE_INITIAL && m_gameState <= GAME_STATE_CHECK_NEXT_ROUND;
    if (!(hasTable || m_gameState == GAME_STATE_REALLOCATE) || !HasNoTable()) return;
    const std::string text = CommandMgr::RemovalText(std::exchange(m_commandMgr->m_leaveReason, LEAVE_NONE));
    if (!text.empty()) TellNews(text);
    m_gameState = GAME_STATE_LEAVE;
}

void PlayStage::OnClientJoined() {
    m_stay.isClientLeft = false;
    m_stay.rejoined = true;
    m_frame.Ranking().OnJoinGame(UserPreferences::Instance()->RequireMultipleRankingModel(GameClient::BigTwo));
    m_emoticonPanel->OnJoinGame(User().GetUserClient().get(), User().GetGameClient(GameClient::BigTwo).get());
}

void PlayStage::OnClientLeft(int reason) {
    m_stay.isClientLeft = true;
    m_frame.Ranking().OnLeaveGame();
    if (const auto titles = Services().GetTitleSystemModel())
        titles->ResetPassCommandHandler(User().GetGameClient(GameClient::BigTwo).get());
    const auto why = static_cast<Pv2::LeaveGameReason>(reason);
    if (why == Pv2::LeaveGameReason::UserRequest || why == Pv2::LeaveGameReason::GameLinkLost || m_stay.isDisconnected) return;
    Rest();
    TellPlayer(SystemMessage::GetLeaveReason(why), [] { ConfirmLeft(); });
}

void PlayStage::OnJoinFailed(PvMobile::GameClientId gameClientId) {
    if (gameClientId != GameClient::BigTwo) return;
    TellPlayer(SystemMessage::GetJoinResult(User().GetJoinResult(gameClientId)), {}, STAGE_LOBBY);
    ChangeGameAppStage(STAGE_LOBBY);
}

void PlayStage::OnDisconnected() {
    if (std::exchange(m_stay.isDisconnected, true) || m_stay.rests) return;  // the stage has already stopped
    Rest();
    const Pv2::UserDisconnectReason reason = User().GetDisconnectReason();
    if (reason == Pv2::UserDisconnectReason::ClosedByApplication) return ChangeGameAppStage(STAGE_LOGIN);
    TellPlayer(SystemMessage::GetDisconnectReason(reason), [] { ChangeGameAppStage(STAGE_LOGIN); });
}

void PlayStage::Rest() {
    m_stay.rests = true;
    LoadingScreen().UnLoading();
    m_countDownBar->Stop();
    Boxes().Clear(STAGE_PLAY);
    Boxes().CloseTopBox();
}

}
