/*
 * Exchanges commands with the Big Two server and keeps what it sends about a game. `Process` hands
 * a command to its handler through `kCommands`; the handlers store the newest data and flags, or
 * tell `m_callback` if one is set. Requests that want fresh data drop the stored answer before
 * they send. Joining has a fixed order: `TellJoined` asks for the room's default settings,
 * `CmdReplyRoomDefaultSetting` stores them and asks for a table, and `CmdPermitOpenRoomAuto` and
 * `OnGameStart` report how that went.
 */
#include "games/ruv2/room/CommandMgr.h"

#include "app/gateway/UserApplication.h"
#include "app/text/MultiLanguage.h"
#include "bridges/LuaPlayerInfo.h"
#include "core/trace/Trace.h"
#include "games/ruv2/rules/Names.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace Ruv2 {
namespace {

using namespace PvMobile;
using Velkor::Trace::WriteInfo;

constexpr Table::RoomListRow kRow{
    .manager = {.clientId = GameClient::BigTwo,
                .release = {1, 3, 0},
                .traceName = "Ruv2",
                .events = {RoomEvent::kJoined, RoomEvent::kJoinFailed, RoomEvent::kLeft}},
    .gameId = Pv2::PlatformGame::BigTwo,
    .title = "大老二",
};

constexpr std::pair<LeaveRoomReason, const char*> kRemovals[] = {
    {LEAVE_CHANGE_CARD_TIMEOUT, "STRING_LEAVE_ROOM_CHANGE_CARD_TIMEOUT"},
    {LEAVE_REPLACEMENT_TIMEOUT, "STRING_LEAVE_ROOM_REPLACEMENT_TIMEOUT"},
    {LEAVE_GAME_START_TIMEOUT, "STRING_LEAVE_ROOM_GAME_START_TIMEOUT"},
    {LEAVE_ROUND_RESULT_TIMEOUT, "STRING_LEAVE_ROOM_ROUND_RESULT_TIMEOUT"},
    {LEAVE_FINAL_RESULT_TIMEOUT, "STRING_LEAVE_ROOM_FINAL_RESULT_TIMEOUT"},
};

}

// clang-format off
const Pv2::CommandTable<CommandMgr> CommandMgr::kCommands = {
    {G2U_REPLY_USER_LIST,                "G2U_REPLY_USER_LIST"},
    {G2U_REPLY_ROOM_LIST,                "G2U_REPLY_ROOM_LIST"},
    {G2U_PERMIT_OPEN_ROOM_AUTO,          &CommandMgr::CmdPermitOpenRoomAuto},
    {G2U_PERMIT_CANCEL_ALLOCATE,         &CommandMgr::CmdPermitOpenRoomAutoCancel},
    {G2U_PERMIT_OPEN_ROOM_MANUAL,        "G2U_PERMIT_OPEN_ROOM_MANUAL"},
    {G2U_REPLY_USER_CAREER_STATS,        "G2U_REPLY_USER_CAREER_STATS"},
    {G2U_ROOM_DEFAULT_SETTING,           &CommandMgr::CmdReplyRoomDefaultSetting, "CmdReplyRoomDefaultSetting"},
    {G2U_PENDING_NUMBER,                 &CommandMgr::OnPendingNumber},
    {G2U_GAME_START,                     &CommandMgr::OnGameStart},
    {G2U_ROOM_INFO,                      &CommandMgr::OnRoomInfo},
    {G2U_REPLACEMENT_INFO,               &CommandMgr::OnSeatOrder},
    {G2U_ROUND_OPEN_INFO,                &CommandMgr::OnRoundOpen},
    {G2U_CANCEL_HOUR_GLASS,              &CommandMgr::OnCancelHourGlass},
    {G2U_CHANGE_START,                   &CommandMgr::OnChangeStart},
    {G2U_PLAY_PERMIT_CHANGE_THREE_ERROR, &CommandMgr::OnChangeError},
    {G2U_CHANGE_NOTICE,                  &CommandMgr::OnChangeNotice},
    {G2U_CHANGE_RESULT,                  &CommandMgr::OnChangeResult},
    {G2U_CHANGE_FINISH,                  &CommandMgr::OnChangeFinish},
    {G2U_DISCARD,                        &CommandMgr::OnPlayAction},
    {G2U_PASS,                           &CommandMgr::OnPlayAction},
    {G2U_ACTION_ERROR,                   &CommandMgr::OnActionError},
    {G2U_ROUND_RESULT,                   &CommandMgr::OnRoundResult},
    {G2U_GAME_RESULT,                    &CommandMgr::OnGameResult},
    {G2U_LEAVE_ROOM,                     &CommandMgr::OnLeaveRoom},
    {G2U_PLAYER_LOST_LINK,               &CommandMgr::OnLostLink},
    {G2U_PAUSE,                          &CommandMgr::OnPause},
    {G2U_AGENT,                          &CommandMgr::OnAgent},
    {G2U_USER_INFO,                      &CommandMgr::OnUserInfo},
};
// clang-format on

CommandMgr::CommandMgr() : RoomListManager(kRow) {
    // Set the stakes here, because the slot machine needs them even if this game's page was never open.
    ThemeInfoManager::Instance()->SetScoreTable({std::begin(kScores), std::end(kScores)}, Pv2::PlatformGame::BigTwo);
}

// Handles at most one command per call, so a backlog takes several calls.
void CommandMgr::Process() {
    if (Pv2::Command command; ProcessCommnad(command)) kCommands.Dispatch(*this, command, "no handle ruv2 cmd : %d");
}

void CommandMgr::Clear() {
    RoomListManager::Clear();
    ClearPlayStageInfo();
}

// Drops the stored data of a game but not the flags, which `Reset` clears. This matters for a new
// table: `SendRequestRoomInfo` and `SendRequestUserInfo` send nothing while an answer is stored,
// so the old table's data would be kept.
void CommandMgr::ClearPlayStageInfo() {
    m_roomInfo.reset();
    m_playUserInfo.reset();
    m_seatOrder.reset();
    m_roundOpenInfo.reset();
    m_changeResult.reset();
    m_roundResult.reset();
    m_gameResult.reset();
    m_noticeIds.clear();
    m_playActions.clear();
}

void CommandMgr::Reset() { m_isRoomLeft = m_isGameStart = m_isChangeFinished = m_isChangeStart = m_isSendDiscardOrPass = false; }

// --- The room

bool CommandMgr::ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting) {
    // Read into a local, so `setting` keeps its old content if the theme can't be read.
    ServerDefaultSetting read;
    if (!ReadCustomInfo(theme, read)) return false;
    setting = read;
    return true;
}

bool CommandMgr::TakeSetting(const Pv2::ThemeInfo& theme) { return ReadSetting(theme, m_setting); }

void CommandMgr::OnRoomChosen(const BasicThemeData* picked) {
    // No picked room means the automatic choice, whose score comes from the automatic theme.
    // `CmdReplyRoomDefaultSetting` later writes this score into the room's settings.
    m_score = picked ? picked->score : ThemeInfoManager::Instance()->GetAutoThemeData().score;
}

void CommandMgr::TellJoined() {
    // When the player opens the slot machine, the lobby joins a Big Two room without this manager, which then doesn't have the room's
    // settings yet.
    const Pv2::ThemeInfo* theme = FindTheme(UserApplication::sharedUserApplication()->GetThemeName(GetGameClientId()));
    // `TakeSetting` overwrites `m_setting`, so it is tested last and runs only for a known theme
    // that differs from the joined one.
    if (theme && theme->themeName != m_joinedTheme.themeName && TakeSetting(*theme)) {
        m_joinedTheme = *theme;
        OnRoomChosen(nullptr);
    }
    // The last table's data and flags must go before a new table is requested. If `m_isGameStart`
    // were still true, `CmdPermitOpenRoomAuto` would ignore the answer.
    Clear();
    Reset();
    RoomListManager::TellJoined();
    Send(U2G_ROOM_DEFAULT_SETTING);
}

void CommandMgr::ReadCareer(Velkor::MemoryReader& reader) {
    auto career = std::make_shared<Pv2::PokerPlayerData>(reader.ReadObject<CareerReply>().player);
    // Copied before the move below, which leaves `career` null.
    m_level = career->level;
    LuaPlayerInfo::GetInstance()->SetRuv2RecordData(std::move(career));
}

WaitJoinInfo CommandMgr::GetWaitJoinInfo() const {
    const RoomBasicInfo& room = m_roomDefaultSetting;
    return {room.roomByte1, room.roomByte2, room.scorePerCard, 0, WAIT_JOIN_CARDS, -1, {}};
}

std::string CommandMgr::RefusalText(RoomAllocatePermission permission) {
    // Only two refusals have their own text; any other value gets the general failure.
    return MultiLanguage::LocalizedString(permission == ALLOCATE_NO_EMPTY_ROOM ? "STRING_ROOM_ALLOCATE_NO_EMPTY_ROOM"
                                          : permission == ALLOCATE_NO_MONEY    ? "STRING_ALLOCATED_NO_MONEY"
                                                                               : "STRING_ALLOCATE_FAILED");
}

std::string CommandMgr::RemovalText(std::uint8_t reason) {
    for (const auto& [known, key] : kRemovals) {
        if (known == reason) return MultiLanguage::LocalizedString(key);
    }
    // A reason outside both the table and the unknown range gives an empty string, so the caller
    // must allow for having no text.
    return reason >= LEAVE_UNKNOWN_FIRST && reason <= LEAVE_UNKNOWN_LAST ? MultiLanguage::LocalizedString("STRING_LEAVE_ROOM_UNKNOWN") : "";
}

// --- Requests

void CommandMgr::SendRequestRoomInfo() {
    if (!m_roomInfo) Send(U2G_ROOM_INFO);
}

void CommandMgr::SendRequestUserInfo() {
    if (!m_playUserInfo) Send(U2G_USER_INFO);
}

void CommandMgr::SendRequestReplacementInfo() {
    // Dropped before the request, so that the old order isn't mistaken for the new answer.
    m_seatOrder.reset();
    Send(U2G_REPLACEMENT_INFO);
}

void CommandMgr::SendRequestRoundOpenInfo() {
    m_roundOpenInfo.reset();
    Send(U2G_ROUND_OPEN_INFO);
}

void CommandMgr::SendRequestPlaying() {
    // Everything stored about the card change is dropped, so that later notices and flags belong
    // to the new answer.
    m_changeResult.reset();
    m_noticeIds.clear();
    m_isChangeStart = m_isChangeFinished = false;
    Send(U2G_PLAYING);
}

void CommandMgr::SendRequestDiscard(const PokerHand& hand) {
    // Set before sending, to mark a move as under way, whether a discard or a pass; `Reset` lowers
    // it.
    m_isSendDiscardOrPass = true;
    WriteInfo("SendRequestDiscard: %d", int{hand.type});
    for (const Ruv2Card card : hand.cards) WriteInfo("玩家出牌: %s", CommonFunc::GetRuv2CardInfo(card));
    Send(U2G_DISCARD, hand);
}

void CommandMgr::SendRequestPass() {
    m_isSendDiscardOrPass = true;
    Send(U2G_PASS);
}

void CommandMgr::SendRequestNextRound() {
    // `m_roundResult` stays for now; `OnChangeFinish` drops it.
    m_roundOpenInfo.reset();
    m_gameResult.reset();
    Send(U2G_NEXT_ROUND);
}

void CommandMgr::SendRequestContinueGame() {
    // Lets `CmdPermitOpenRoomAuto` work again, which ignores answers while a game is marked as
    // started.
    m_isGameStart = false;
    Send(U2G_CONTINUE_GAME);
}

// --- Commands

void CommandMgr::CmdPermitOpenRoomAuto(std::uint8_t permission) {
    if (m_isGameStart) return;  // the player has a table already
    LoadingView::Instance()->UnLoading();
    WriteInfo("CmdPermitOpenRoomAuto: %d", int{permission});
    if (m_callback) m_callback->OnAllocatedReason(RoomAllocatePermission{permission});
}

void CommandMgr::CmdPermitOpenRoomAutoCancel(std::uint8_t permission) {
    WriteInfo("CmdPermitOpenRoomAutoCancel: %d", int{permission});
    LoadingView::Instance()->UnLoadingDelay(0.1f);
    if (permission != ALLOCATE_OK) {
        // The lack of an empty room keeps its own text. Any other refusal is shown as a general
        // failure: `ALLOCATE_NO_MONEY`, for example, becomes `ALLOCATE_FAILED`.
        const bool isFull = permission == ALLOCATE_NO_EMPTY_ROOM;
        if (!isFull) WriteInfo("配桌錯誤");
        return AskPlayer(RefusalText(isFull ? ALLOCATE_NO_EMPTY_ROOM : ALLOCATE_FAILED));
    }
    WriteInfo("取消自動配桌成功");
    // With no joined room there is nothing to leave, and `m_callback` isn't told.
    if (!IsJoined()) return;
    LoadingView::Instance()->AlphaLoading();
    Leave();
    if (m_callback) m_callback->OnCancelAllocated(ALLOCATE_OK);
}

void CommandMgr::CmdReplyRoomDefaultSetting(const RoomDefaultSetting& setting) {
    m_roomDefaultSetting = setting;
    // Must follow the copy, which would overwrite the score with the server's.
    m_roomDefaultSetting.scorePerCard = m_score;
    SendRequestOpenRoomAuto();
}

void CommandMgr::OnPendingNumber(std::uint8_t players) {
    if (m_callback) m_callback->UpdatePendingNumber(std::min<int>(players, kSeats));
}

void CommandMgr::OnGameStart() {
    // The flags change before the callback, which may read them.
    m_isGameStart = true;
    m_isRoomLeft = false;
    if (m_callback) m_callback->OnNotifyGameStart();
}

void CommandMgr::OnRoundOpen(const RoundOpenInfo& info) {
    m_roundOpenInfo = info;
    // Kept on its own, so it outlasts `m_roundOpenInfo`, which requests drop.
    m_magnification = info.magnification;
    // Actions left from the last round would otherwise be taken by `GetPlayActionInfo` as part of
    // this one.
    m_playActions.clear();
    m_actionErrorCode = 0;
}

void CommandMgr::OnCancelHourGlass(std::uint32_t accountId) {
    if (m_callback) m_callback->OnReceiveCancelHourGlass(accountId);
}

void CommandMgr::OnChangeError(std::uint8_t error) { WriteInfo("G2U_PLAY_PERMIT_CHANGE_THREE_ERROR: %d", int{error}); }

void CommandMgr::OnChangeFinish() {
    m_roundResult.reset();
    m_isChangeFinished = true;
}

// Takes the action at the front of the queue, one per call. `out` is unchanged if there is none,
// so callers can loop until it returns false.
bool CommandMgr::GetPlayActionInfo(PlayActionInfo& out) {
    if (m_playActions.empty()) return false;
    out = std::move(m_playActions.front());
    m_playActions.pop_front();
    return true;
}

void CommandMgr::OnLeaveRoom(std::uint8_t reason) {
    // Only recorded, with no call to `m_callback`, so others have to look at this flag.
    m_isRoomLeft = true;
    m_leaveReason = reason;
}

void CommandMgr::OnLostLink(const PlayerLostLink& link) {
    if (m_callback) m_callback->OnReceivePlayerLostLink(link);
}

void CommandMgr::OnPause(std::uint32_t seconds) {
    if (m_callback) m_callback->OnReceivePause(seconds);
}

void CommandMgr::OnAgent(const AgentInfo& info) {
    if (m_callback) m_callback->OnPermitEnableAgent(info.accountId, info.isAgent);
    // Tested again, so a callback that detaches itself in the first call doesn't get the second.
    if (m_callback) m_callback->OnReceivePlayerAgent(info);
}

}
