/*
 * Takes the player from a list of chosen rooms to the play stage. `Join` tries the first room and
 * stores the rest, which `OnJoinFailed` works through; `OnJoined` then asks for a table. From
 * there `Process` feeds the server's answers to the handlers, which set `m_state`, and acts on
 * that state until play starts. `m_isBusy` spans all of this and tells `Close` whether there is a
 * seat to give up. `Open` must come before `Join`, as the results of joining arrive through its
 * subscriptions.
 */
#include "games/mahjong/room/TableWait.h"

#include "app/AppHooks.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"
#include "games/mahjong/room/Events.h"
#include "games/mahjong/wire/Codes.h"
#include "lobby/rooms/CommonThemeCell.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "script/LuaJson.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace LumoMJ {

using namespace PvMobile;
using engine::Events, engine::ScriptValue;
using Velkor::Trace::WriteInfo;
namespace Code = Mj::ServerCode;

const Pv2::CommandTable<TableWait> TableWait::kCommands = {
    {Code::AssignAck, &TableWait::OnAssignAck},
    {Code::TableQuit, &TableWait::OnAssignTableQuit},
    {Code::CancelAutoAssignAck, &TableWait::OnCancelAutoAssignAck},
};

ScriptValue TableWait::GetThemeList() {
    const ScriptValue list = ScriptValue::NewTable();
    std::size_t count = 0;
    // The count is raised before use because Lua lists start at 1.
    for (const BasicThemeData& room : ThemeInfoManager::Instance()->GetOptionalThemeData()) list.Set(++count, room.GetLuaTable());
    return ScriptValue::NewTable({{"list", list}});
}

void TableWait::Open() {
    Events::Send(LobbyEvent::kWaitJoinSet, engine::Slot{m_alive, [this] { OnClickCancelAllocate(); }});
    // The old subscriptions go first, so a second `Open` doesn't make each event call its handler
    // twice.
    m_subscriptions.clear();
    m_subscriptions.push_back(Events::Listen(m_row.joined, [this] { OnJoined(); }));
    m_subscriptions.push_back(Events::Listen(m_row.joinFailed, [this] { OnJoinFailed(); }));
    m_subscriptions.push_back(Events::Listen(RoomEvent::kLeft, [this] { OnLeft(); }));
}

void TableWait::Close() {
    // The subscriptions end first, so an event caused by giving up the seat can't call back into a
    // page that is closing. Once play has begun, `m_isBusy` is false and closing the page doesn't
    // cost the player the seat.
    m_subscriptions.clear();
    if (std::exchange(m_isBusy, false)) m_manager->GiveUpSeat();
}

// --- Joining

bool TableWait::Join(const ScriptValue& choice) {
    BasicThemeDataList rooms;
    // A nil choice leaves `rooms` empty and so ends in the maintenance message, like an empty
    // list.
    if (!choice.IsNil()) ReadLuaJson(choice, "BasicThemeDataList", rooms);
    if (JoinFirstOf(std::move(rooms))) return true;
    m_manager->ShowMaintenance();
    return false;
}

bool TableWait::JoinFirstOf(BasicThemeDataList rooms) {
    m_isBusy = false;
    if (rooms.list.empty()) return false;
    CommonThemeCellEntry cell;
    cell.themeData = rooms.list.front();
    rooms.list.erase(rooms.list.begin());
    // The rest is stored before the attempt, because `OnJoinFailed` continues from it. With rooms
    // A, B and C, A is tried while B and C are stored; if A is refused, B is tried and only C is
    // stored. After C the stored list is empty, and the failure is reported.
    ThemeInfoManager::Instance()->SetJoinBasicThemeDataList(Pv2::PlatformGame::Mahjong, rooms);

    // The loading view also serves as the sign of success below, so it must be closed beforehand.
    // A view left open would make a failed attempt look busy.
    LoadingView& loading = *LoadingView::Instance();
    loading.UnLoading();  // the last attempt may have left the loading view open
    Events::Send(LobbyEvent::kOptionPlay, CommonThemeCell::Create(cell));
    m_isBusy = loading.getIsLoading();  // if the player can't join the room, there is a message box instead, or nothing
    if (!m_isBusy) CommandMgr::OpenTouchThemeFlag();
    // True only means that there was a room to try. `m_isBusy` tells whether the attempt is under
    // way.
    return true;
}

void TableWait::OnJoined() { m_manager->SendAllocateAssign(); }

void TableWait::OnJoinFailed() {
    // When no room is left, this call has already set `m_isBusy` to false.
    if (JoinFirstOf(ThemeInfoManager::Instance()->GetJoinBasicThemeDataList(Pv2::PlatformGame::Mahjong))) return;
    // The open box is closed before the result is shown, otherwise this would close the new
    // message.
    MsgBoxMgr::GetInstance()->CloseTopBox();
    TellPlayer(SystemMessage::GetJoinResult(UserApplication::sharedUserApplication()->GetJoinResult(GameClient::Mahjong)));
    LoadingView::Instance()->UnLoading();
    CommandMgr::OpenTouchThemeFlag();
}

void TableWait::OnLeft() {
    // If play has already begun, `m_isBusy` is false, and the loading view that now covers the
    // change of stage stays open.
    if (std::exchange(m_isBusy, false)) LoadingView::Instance()->UnLoading();
    StopWaiting();
}

// --- Waiting

void TableWait::Process() {
    const auto isOurs = [this](const Pv2::Command& command) {
        const auto type = command.Type();
        return type == Code::AssignAck || type == Code::TableQuit || type == Code::CancelAutoAssignAck ||
               (type == Code::MoneyChange && m_row.dropsMoneyChanges);
    };
    // At most one command is handled per call. Those that `isOurs` rejects stay in the queue, and
    // `MoneyChange` is removed without effect because `kCommands` has no entry for it.
    if (Pv2::Command command; m_manager->TakeFirstCommand(isOurs, command)) kCommands.TryDispatch(*this, command.Type(), command.Content());

    // Patience is renewed as long as the player isn't in a room, so it runs out only during the
    // wait for a table.
    if (!m_manager->IsJoined()) m_patience.Renew();
    if (m_patience.IsOver()) {
        TellPlayer(Patience::Reason());
        m_manager->SendRequestCancelAllocate();
        Leave();
    }

    const AllocateState state = m_state.Tick();
    if (state == AS_ALLOCATING) {
        const auto count = m_timer.NextCount();
        if (!count) return;
        WriteInfo(" ======= AS_ALLOCATING ======= %d", *count);
        Events::Send(LobbyEvent::kWaitJoinUpdate, *count);
    } else if (state == AS_ALLOCATE_FINISH && m_state.IsEntered()) {
        // Play doesn't start at once: the timer's last second begins here, and a later call finds
        // it over. Meanwhile the panel can show the full table.
        WriteInfo(" ======= AS_ALLOCATE_FINISH ======= ");
        m_timer.StartLastSecond();
    } else if (state == AS_ALLOCATE_FINISH && m_timer.TakeLastSecond()) {
        WriteInfo(" ======= AS_ALLOCATE_FINISH  ready to play mj ======= ");
        Events::Send(LobbyEvent::kWaitJoinHide);
        // This must precede the change of stage. If that closes the page, `Close` would otherwise
        // give up the seat just won.
        m_isBusy = false;
        ChangeGameAppStage(STAGE_PLAY);
        LoadingView::Instance()->Loading();
    }
}

void TableWait::OnAssignAck(const Mj::AssignAck& answer) {
    // Accepting it would set the state back to `AS_ALLOCATING`, and `Process` would go on counting
    // instead of starting play.
    if (answer.reason == Mj::AAR_ALLOCATING && m_state.Latest() == AS_ALLOCATE_FINISH) return;  // late: a table has been found already
    LoadingView::Instance()->UnLoading();
    WriteInfo("%s OnAssignAck type:%d", m_row.name, static_cast<int>(answer.reason));
    switch (answer.reason) {
        case Mj::AAR_ALLOCATE_FAIL:
        case Mj::AAR_VALIDATE_FAIL:
            return Leave();
        case Mj::AAR_ALLOCATING: {
            const WaitJoinInfo info = WaitInfoOf(m_manager->getThemeData());
            Events::Send(LobbyEvent::kWaitJoinShow, info);
            m_state = AS_ALLOCATING;
            return PvMobile::WaitJoinLayer::SetAllocEventData(info);
        }
        case Mj::AAR_SUCCESS:
            WriteInfo("OnAssignAck AAR_SUCCESS");
            Events::Send(LobbyEvent::kWaitJoinUpdate, kTableIsFull);
            m_state = AS_ALLOCATE_FINISH;
            return;
        case Mj::AAR_CANCELLED:
            // This answer is only reported. The player leaves the room in the handlers of the two
            // answers to a cancellation.
            return ReportAllocation("Allocate_Cancel");
        default:
            return;
    }
}

// --- Giving up

void TableWait::OnClickCancelAllocate() {
    WriteInfo("%s CancelAllocate", m_row.name);
    // The handlers of the server's answers close this view. The state doesn't change until then,
    // so a table found in the meantime still counts.
    LoadingView::Instance()->AlphaLoading();
    m_manager->SendRequestCancelAllocate();
}

void TableWait::OnAssignTableQuit(const Mj::TableQuitAck& answer) {
    LoadingView::Instance()->UnLoading();
    // The state is left alone, so the wait continues and can still lead to play.
    if (answer.result == Mj::GQRA_CANCEL_FAILED) return WriteInfo("%s GQRA_CANCEL_FAILED", m_row.answerName);
    if (answer.result != Mj::GQRA_CANCEL_SUCCESS)
        return WriteInfo("%s OnAssignTableQuit : %d", m_row.answerName, static_cast<int>(answer.result));
    WriteInfo("%s GQRA_CANCEL_SUCCESS", m_row.answerName);
    Leave();
    ReportAllocation("Allocate_Cancel");
}

void TableWait::OnCancelAutoAssignAck(const Mj::CancelAutoAssignAck& answer) {
    LoadingView::Instance()->UnLoading();
    WriteInfo("%s MJ_G2U_CANCEL_AUTO_ASSIGN_ACK = %d", m_row.answerName, answer.cancelled);
    if (answer.cancelled) Leave();
    ReportAllocation("Allocate_Cancel");
}

void TableWait::Leave() {
    // `m_isBusy` stays true here on purpose: `OnLeft` needs it to close the loading view opened
    // below, and the contest page refuses new choices until the room has been left.
    StopWaiting();
    LoadingView::Instance()->AlphaLoading();
    m_manager->Leave();
}

void TableWait::StopWaiting() {
    // Leaving runs this twice, in `Leave` and again in `OnLeft`, so each step must bear
    // repetition. The new timer makes the next wait count afresh.
    m_state = AS_IDLE;
    m_timer = {};
    Events::Send(LobbyEvent::kWaitJoinHide);
}

}
