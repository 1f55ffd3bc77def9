// The commands that all kinds of mahjong tables understand.
#include "core/trace/Trace.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/room/Leaving.h"
#include "games/mahjong/stage/table/BaseMJ.h"
#include "games/mahjong/stage/table/Events.h"
#include "games/mahjong/views/Room.h"
#include "games/mahjong/views/Sender.h"
#include "games/mahjong/views/hud/EmotionIconGameLayer.h"
#include "games/mahjong/views/hud/GameItem.h"
#include "games/mahjong/views/hud/TableInfoView.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "net/CommandTable.h"
#include "ui/layers/LoadingView.h"

namespace LumoMJ {

using Move = MjGamePacket::Move;
using Velkor::Trace::WriteInfo, Velkor::Trace::WriteVerbose, Velkor::Trace::WriteWarning;
namespace Code = Mj::ServerCode;

// clang-format off
const Pv2::CommandTable<BaseMJ> BaseMJ::kCommands = {
    {Code::AssignAck,    &BaseMJ::OnAssignAck},
    {Code::MoneyChange,  nullptr},
    {Code::TableQuit,    &BaseMJ::OnAssignTableQuit, "收到Server離桌資訊"},
    {Code::GameStart,    &BaseMJ::OnGameStart},
    {Code::Replacement,  &BaseMJ::OnReplacement},
    {Code::Flower,       &BaseMJ::OnPlayFlower,      "MJ_SERVER_GAME_PLAY_FLOWER"},
    {Code::Take,         &BaseMJ::OnPlayTake},
    {Code::Tin,          &BaseMJ::OnPlayTin,         "收到 MJ_SERVER_GAME_PLAY_TIN"},
    {Code::Pon,          &BaseMJ::OnPlayPon,         "收到碰：MJ_SERVER_GAME_PLAY_PON"},
    {Code::Gon,          &BaseMJ::OnPlayGon},
    {Code::Eat,          &BaseMJ::OnPlayEat,         "收到吃：MJ_SERVER_GAME_PLAY_EAT"},
    {Code::Pass,         &BaseMJ::OnPlayPass},
    {Code::Water,        &BaseMJ::OnPlayWater},
    {Code::RuleNotify,   &BaseMJ::OnRuleNotify},
    {Code::LostLink,     &BaseMJ::State_LostLink},
    {Code::RejoinEnd,    &BaseMJ::RejoinGameEnd},
    {Code::Emote,        &BaseMJ::OnPlayEmote},
    {Code::BounceNotice, &BaseMJ::OnNotifyBounce},
    {Code::BounceGain,   &BaseMJ::OnGainBounce},
    {Code::Notify,       &BaseMJ::OnPlayNotify,      "MJ_SERVER_GAME_PLAY_NOTIFY end"},
};
// clang-format on

bool BaseMJ::Dispatch(const Pv2::Command& command) { return kCommands.TryDispatch(*this, command.Type(), command.Content()); }

// --- The way to a table

void BaseMJ::OnAssignAck(const Mj::AssignAck& answer) {
    // Done before the reason is looked at, so the loading view closes on every answer, including
    // those that are only logged.
    PvMobile::LoadingView::Instance()->UnLoading();
    switch (answer.reason) {
        case Mj::AAR_ALLOCATE_FAIL:
        case Mj::AAR_VALIDATE_FAIL:
            WriteInfo(answer.reason == Mj::AAR_ALLOCATE_FAIL ? "OnAssignAck AAR_ALLOCATE_FAIL" : "OnAssignAck AAR_VALIDATE_FAIL");
            return GoBackLobby();
        case Mj::AAR_ALLOCATING: {
            const PvMobile::WaitJoinInfo info = WaitInfoOf(CurrentRoom());
            m_waitJoin->Show(info);
            PvMobile::WaitJoinLayer::SetAllocEventData(info);
            // Packets still waiting belong to the play before this allocation, and would otherwise
            // be shown at the new table.
            m_mjQueue.Clear();
            PlayDataMgr::Instance()->setIsReconnection(false);
            // A fresh timer, so that time spent on an earlier allocation doesn't count towards
            // this one.
            m_allocation = {};
            return SetPlayState(PS_ALLOCATING);
        }
        case Mj::AAR_SUCCESS:
            WriteInfo("OnAssignAck AAR_SUCCESS");
            engine::Events::Send(PlayEvent::kFinalReinit);
            m_waitJoin->UpdatePendingNumber(kTableIsFull);
            return SetPlayState(PS_ALLOCATE_FINISH);
        // Only reported: the play state and the wait-join layer stay as they are.
        case Mj::AAR_CANCELLED:
            return ReportAllocation("Allocate_Cancel");
        default:
            return WriteVerbose("OnAssignAck type:%d", static_cast<int>(answer.reason));
    }
}

void BaseMJ::OnAssignTableQuit(const Mj::TableQuitAck& answer) {
    if (!TraceQuitAnswer(answer)) return;
    switch (answer.result) {
        case Mj::GQRA_SUCCESS:
            WriteWarning("GQRA_SUCCESS!!");
            // If the next game was announced while the results were still open, the confirmed quit
            // is the moment to ask for a table. Otherwise a success needs no further action here.
            if (m_isContinueGame) SendAllocateAssign();
            return;
        case Mj::GQRA_ASK_AGAIN:
            // Unlike GQRA_SUCCESS, this asks for a table whether or not m_isContinueGame is set.
            return SendAllocateAssign();
        case Mj::GQRA_TICKET_FAIL_CRIMINAL:
            WriteWarning("GQRA_TICKET_FAIL_CRIMINAL!!");
            // Apart from the warning, this result is treated like a successful cancellation: the
            // player goes back to the lobby.
            [[fallthrough]];
        case Mj::GQRA_CANCEL_SUCCESS:
            WriteInfo("BaseMJ 取消配桌成功");
            OnLeavePlay();
            return ReportAllocation("Allocate_Cancel", "MJ_");
        default:
            return;
    }
}

// --- A game begins

void BaseMJ::OnFirstData() {
    PvMobile::LoadingView::Instance()->UnLoading();  // needed if the request for a table was never answered
    PlayDataMgr& data = *PlayDataMgr::Instance();
    data.setIsGetFirstData(true);
    SetPlayState(PS_PLAY_INIT);
    if (!data.getIsLiveAssignOK()) return;
    // Cleared before the answers are played through, so this happens once per assignment, and
    // SendAllocateAssign can send requests again.
    data.setIsLiveAssignOK(false);
    // Runs the handler as if the server had sent both answers. The order matters: AAR_ALLOCATING
    // shows the wait-join layer, empties the packet queue and sets PS_ALLOCATING, then AAR_SUCCESS
    // marks the table as full. The state left at the end is PS_ALLOCATE_FINISH, which replaces the
    // PS_PLAY_INIT set above.
    for (const Mj::AssignAckReason reason : {Mj::AAR_ALLOCATING, Mj::AAR_SUCCESS}) OnAssignAck({reason});
}

void BaseMJ::OnGameStart() {
    WriteInfo("SendCommand MJ_CLIENT_ROLE_SELECT");
    SendData({Mj::ClientCode::PlayReady, PvMobile::tagMjClientRoleSelect{GameID}});
}

void BaseMJ::OnReplacement(const Mj::MJ_GAME_REPLACEMENT& draw) {
    RoleHandler();
    // Kept for the case that the new draw can't be matched to the players. Then the old data is
    // put back and ReplacementDataReady is cleared, so that nobody goes on with a draw that
    // doesn't fit the seats.
    const Mj::MJ_GAME_REPLACEMENT before = g_RPMData;
    SetReplacementData(draw);
    if (ReplacementViewtypeChange()) return;
    WriteWarning("[%s] the seat draw names somebody without a seat", "OnReplacement");
    g_RPMData = before;
    ReplacementDataReady = false;
}

void BaseMJ::RejoinGameStart() {
    WriteInfo("INFO: %s", "RejoinGameStart");
    MJStartInit();
    PlayerPlayInitReconnect();
    PlayDataMgr::Instance()->setIsGetFirstData(true);
    getTableInfoView()->setTableInfo();
    PlayMusic(TableMusic::GameMusic, true);
}

void BaseMJ::RejoinGameEnd() {
    WriteVerbose("INFO: %s", "RejoinGameEnd");
    // Only sets the state; the work for it begins with the next MainProcess.
    SetPlayState(PS_REJOIN_END);
}

// --- The play

void BaseMJ::OnPlayTake(const Mj::PlayTake& move) {
    // Checked before queuing, because a play state that takes the packet later would have no tile
    // to show for the own player. Such a draw is logged and dropped.
    if (!move.IsSoundFor(GameID)) return WriteWarning("[%s] the own draw has no tile", "OnPlayTake");
    // Converted to Move, the form that Pon, Gon and Flower packets have too. Nothing is shown yet:
    // the packet waits its turn behind those that came earlier.
    Queue({TableEvent::Take, Move(move)});
    WriteVerbose("MJ_SERVER_GAME_PLAY_TAKE end %d", move.actor);
}

void BaseMJ::OnPlayEat(const Mj::PlayEat& move) {
    Queue({TableEvent::Eat, Move(move)});
    WriteVerbose("收到吃：Type:%d, No : %d", move.tile.Suit(), move.tile.Rank());
    WriteVerbose("收到吃：value:%d", move.tile.Plain().value);
}

void BaseMJ::OnPlayPass(const Mj::PlayPass& pass) {
    Queue({TableEvent::Pass, pass});
    WriteVerbose("MJ_SERVER_GAME_USER_PASS end, %d,%s", pass.tile.value, ReadCard(pass.tile));
}

void BaseMJ::OnPlayWater(const PvMobile::tagRequest& notice) {
    Queue({TableEvent::Water, notice});
    WriteVerbose("收到過水MJ_Packet.m_RequestData.type=%d", notice.type);
}

// --- The players

void BaseMJ::OnPlayEmote(const Mj::Emote& emote) {
    // Emotes skip the packet queue and appear at once, even if the display of the play lags
    // behind. A sender who isn't among the players is ignored.
    const auto sender = std::ranges::find(Player, emote.userId, &tagPLAYER_ori::userId);
    if (sender != Player.end()) getEmoteLayer()->ShowEmote(sender->view, emote.emote);
}

void BaseMJ::State_LostLink(const Mj::LostLink& link) {
    const int seat = GetPlayerIndex(link.userId);
    // A negative index means that the user has no seat here, and using it would read outside
    // Player.
    if (seat < 0) return;
    tagPLAYER_ori& player = Player[seat];
    player.lostLinkState = link.state;
    // State 0 means that the link is lost, and any other value that it isn't.
    player.lostLink = link.state == 0;
    // The comparison relies on the order of PLAYSTATE: states of the running play must come after
    // PS_PLAY_INIT.
    const bool hasBegun = m_currentState > PS_PLAY_INIT;  // `m_currentState` keeps its value during `PS_UNKOWN_WAIT`
    // Closing is allowed in any state, but opening needs a game that has begun. For example, a
    // loss reported during PS_PLAY_INIT is only recorded in Player, and no notice opens here.
    if (!player.lostLink) getGameItem()->CloseBrokenInfo(player.view);
    if (player.lostLink && hasBegun) getGameItem()->OpenBrokenInfo(player.view);
}

}
