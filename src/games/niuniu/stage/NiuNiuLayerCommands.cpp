#include "games/niuniu/stage/NiuNiuLayer.h"
#include "games/niuniu/views/CardActor.h"
#include "games/niuniu/views/ChoosePanel.h"
#include "games/niuniu/views/ContinuePanel.h"
#include "games/niuniu/views/GameInfo.h"
#include "games/niuniu/views/PlayMenu.h"
#include "games/niuniu/wire/Codes.h"
#include "lobby/avatar/emoticon/EmoticonPanel.h"
#include "net/IUserClient.h"
#include "ui/layers/Boxes.h"

namespace NiuNiu {
namespace {

using Velkor::Trace::WriteInfo, Velkor::Trace::WriteWarning;

const std::map<AllocatedResult::Result, const char*> kRefusals = {
    {AllocatedResult::Failed, "配桌失敗!!"},
    {AllocatedResult::TooPoor, "沒錢失敗!!"},
    {AllocatedResult::WrongRoom, "要求加入的房間參數不對!!"},
    {AllocatedResult::NotAutomatic, "沒使用自動配桌模式!!"},
};

const std::map<LeaveResult::Result, const char*> kLeaveFailures = {
    {LeaveResult::NotAtTable, "不在桌子離桌失敗"},
    {LeaveResult::WrongTable, "強制離桌，但桌子編號錯誤"},
    {LeaveResult::TimedOut, "玩家等待或結束階段timeout，被強制離桌"},
    {LeaveResult::RoomBroken, "房間有問題"},
};

}

// clang-format off
const Pv2::CommandTable<NiuNiuLayer> NiuNiuLayer::kCommands = {
    {NIU_NIU_G2U_ALLOCATED_ACK,        &NiuNiuLayer::OnAllocatedResult},
    {NIU_NIU_G2U_LEAVE_ACK,            &NiuNiuLayer::OnLeaveResult},
    {NIU_NIU_G2U_PLAYER_STATE,         &NiuNiuLayer::OnPlayerState},
    {NIU_NIU_G2U_MIDWAY,               &NiuNiuLayer::OnMidway},
    {NIU_NIU_G2U_CANCEL_ALLOCATED_ACK, &NiuNiuLayer::OnCancelResult},
    {NIU_NIU_G2U_PLAYER_INFO,          nullptr},  // ignored: the room info contains the player, too
    {NIU_NIU_G2U_PLAYER_ALREADY,       &NiuNiuLayer::OnPlayerAlready},
    {NIU_NIU_G2U_ROOM_INFO,            &NiuNiuLayer::OnRoomInfo},
    {NIU_NIU_G2U_ALL_SEAT_INFO,        &NiuNiuLayer::OnAllSeatInfo},
    {NIU_NIU_G2U_PLAYER_BET,           &NiuNiuLayer::OnPlayerBetResult},
    {NIU_NIU_G2U_GAME_RESULT,          &NiuNiuLayer::OnGameResult},
    {NIU_NIU_G2U_END_GAME_ROUND,       &NiuNiuLayer::OnEndGameRound},
    {NIU_NIU_G2U_PLAYER_CONTINUE,      &NiuNiuLayer::OnPlayerContinue},
    {NIU_NIU_G2U_FB_INFO,              &NiuNiuLayer::OnFBInfo},
};
// clang-format on

void NiuNiuLayer::OnCommand(const Pv2::Command& command) { kCommands.Dispatch(*this, command, "Not Used NiuNiu Commnad Type: %d"); }

// --- Coming and going

void NiuNiuLayer::OnAllocatedResult(const AllocatedResult& answer) {
    if (answer.result == AllocatedResult::Seated || answer.result == AllocatedResult::Waiting) {
        m_choosePanel->HideChoose();  // a late answer about the previous seat may have reopened this panel
        m_gameInfo->Matching();
        m_playMenu->RefreshMoney(Money());
        m_state = answer.result == AllocatedResult::Seated ? NIU_NIU_WAIT_START : NIU_NIU_WAIT_ALLOCATED;
    } else if (const auto refusal = kRefusals.find(answer.result); refusal != kRefusals.end()) {
        PvMobile::TellPlayer(refusal->second);
        m_state = NIU_NIU_ALLOCATE_FAILED;
    }
}

void NiuNiuLayer::OnLeaveResult(const LeaveResult& answer) {
    if (answer.result == LeaveResult::Left) return OnOutOfTable();
    if (answer.result == LeaveResult::TooPoor) return AskToRefillOrLeave(m_commandMgr->MoneyForBanker());
    if (const auto failure = kLeaveFailures.find(answer.result); failure != kLeaveFailures.end()) TellAndLeave(failure->second);
}

void NiuNiuLayer::OnCancelResult(const CancelResult& answer) {
    if (answer.result == 0) return WriteInfo("Not NIU_NIU_G2U_CANCEL_ALLOCATED_ACK !!");
    OnOutOfTable();
}

// The player has asked to cancel or to leave. They may have got a seat since, or a round may have begun. The table continues without them
// and sends them nothing more, so they must choose a seat again.
void NiuNiuLayer::OnOutOfTable() {
    if (m_state.Latest() == NIU_NIU_INIT) return;
    Reset();
    m_state = NIU_NIU_INIT;
}

void NiuNiuLayer::OnAllSeatInfo(const AllSeatInfo& info) {
    WriteInfo(info.isBeforeBet ? "BeforeBet" : "AfterBet");
    m_state = NIU_NIU_MIDWAY_JOINED;
}

// --- A round

void NiuNiuLayer::OnPlayerState(const PlayerState& notice) {
    if (notice.state != PlayerState::kGetReady) return;
    m_commandMgr->SendReadyOK();
    Reset();
    m_choosePanel->HideChoose();  // the panel is open if the player's cancel request came too late
    m_state = NIU_NIU_READY;
}

void NiuNiuLayer::OnRoomInfo(const RoomInfo& room) {
    if (State() == NIU_NIU_MIDWAY_JOINED) return;
    const GamePlayerInfo own = room.FindInfoByAccountId(m_userClient->GetAccountId());
    if (own.seat == SEAT_NONE) return WriteWarning("OnRoomInfo : dropped, the player isn't at this table");
    m_roomInfo = room;
    m_playMenu->OnRoomInfo(room, Money(), own.isBanker);
    m_gameInfo->OnRoomInfo(room);
    m_choosePanel->HideChoose();

    std::vector<std::uint32_t> accountIds(kSeats);
    for (const GamePlayerInfo& player : room.players) accountIds[RelativeSeat(player.seat, own.seat)] = player.accountId;
    m_emoticons->SetPlayerAccountId(accountIds);
    m_state = NIU_NIU_WAIT_BET;
}

void NiuNiuLayer::OnFBInfo(const FBInfoList& list) {
    if (State() != NIU_NIU_MIDWAY_JOINED) m_gameInfo->OnFBInfo(list);
}

void NiuNiuLayer::OnPlayerBetResult(const PlayerBetResult& bet) {
    // In other states, the player isn't in the round of this bet, or the round has been decided.
    if (!IsBetween(NIU_NIU_WAIT_BET, NIU_NIU_WAIT_RESULT)) return;
    m_gameInfo->OnPlayerBetResult(bet);
    if (bet.seat != Own().seat) return;
    m_playMenu->OnPlayerBetResult(bet);
    if (State() != NIU_NIU_WAIT_RESULT) OnClickDeal();
}

void NiuNiuLayer::OnGameResult(const GameResult& result) {
    // The state may still be `NIU_NIU_WAIT_BET`: after a delay of the connection, the result arrives together with the room info.
    if (!IsBetween(NIU_NIU_WAIT_BET, NIU_NIU_WAIT_RESULT)) return;
    const WinLostInfo* own = result.Of(Own().seat);
    if (!own || !result.Banker()) return WriteWarning("OnGameResult : dropped, it lacks the own seat or a banker");
    m_gameInfo->ClearState();
    m_gameInfo->OnGameResult(result);
    m_cardActor->OnGameResult(own->seat, result);
    m_playMenu->OnGameResult(*own);
    m_state = NIU_NIU_GAME_RESULT;
}

void NiuNiuLayer::OnEndGameRound(const EndGameRound&) {
    if (State() == NIU_NIU_GAME_RESULT) {
        m_gameInfo->HideResult();
        m_cardActor->Reset();
        m_continuePanel->ShowContinue();
        m_state = NIU_NIU_WAIT_CONTINUE;
    } else if (IsBetween(NIU_NIU_WAIT_MIDWAY, NIU_NIU_MIDWAY_JOINED)) {
        m_state = NIU_NIU_WAIT_START;
    } else {
        WriteInfo("OnEndGameRound Error State %d !!", static_cast<int>(State()));
    }
}

void NiuNiuLayer::OnPlayerContinue(const PlayerContinue& notice) {
    // If the player has cancelled in the meantime, they are choosing a new seat, and this answer comes too late.
    if (notice.seat == Own().seat && m_state.Latest() != NIU_NIU_INIT) m_state = NIU_NIU_WAIT_START;
}

}
