/*
 * Takes the player from a joined room to a running game. `OnRoomJoined` greets the server, whose
 * answers arrive in `HandleCommand` and are handed to the table list, the user list or this class.
 * They also move `m_state`, which `StepState` advances every frame: the room's data, then a table
 * from the server or one chosen here, then a short wait at the full table, then the play stage.
 * Failures end in `GiveUp`, and `OnBackInList` makes the page ready for another choice. The
 * manager holds the data shared with the tables and the play stage.
 */
#include "games/table/room/SeatingLayer.h"

#include <algorithm>

#include "app/text/MultiLanguage.h"
#include "core/trace/Trace.h"
#include "games/table/wire/Decode.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "ui/layers/LoadingView.h"

namespace Table {
namespace {

namespace Trace = Velkor::Trace;
using PvMobile::LoadingView, PvMobile::MultiLanguage;

// Both are compared with the time spent in `WaitJoinFull`; see `StepState`.
constexpr std::uint64_t kStartDelay = 1000, kCancelPatience = 5000;
constexpr int kTableListDepth = 100;

// By state; null if the state writes no trace line.
constexpr const char* kStateNames[] = {"NULL",      "INIT",           "WAIT_CHOOSE",    "WAIT_ALLOCATE", nullptr,
                                       "ON_JOINED", "READY_FOR_PLAY", "WAIT_JOIN_FULL", "START_PLAY",    "GAME_REJECTED"};

// Changes of the room's players and tables. They answer no request of the player, so they don't extend the time limit for answers.
constexpr std::uint8_t kNews[] = {SERVER_TABLE_ADD, SERVER_TABLE_REMOVE, SERVER_PLAYER_ADD, SERVER_PLAYER_REMOVE, SERVER_TABLE_STATUS};

// System messages that end the attempt to play. `OnSystemMessage` merely traces other codes.
enum SystemCode { kBelowMinimum = 103, kAboveMaximum = 119, kNotForThisTable = 120 };

/// Like `HandTo`, but also for records whose layout depends on the game's `SeatingFormat`.
template <class Owner, class Record>
bool Hand(const Pv2::Command& command, const SeatingFormat& format, Owner& owner, void (Owner::*handler)(const Record&)) {
    // A record without a default constructor gets the format instead. This needs `if constexpr`,
    // since the branch that doesn't fit the record wouldn't compile.
    const auto blank = [&]() -> Record {
        if constexpr (std::is_default_constructible_v<Record>)
            return {};
        else
            return {format};
    };
    return HandTo(owner, handler, command, blank());
}

}

// `manager` is copied and not moved, because the base class and two members need it.
// `m_commandMgr` keeps its derived type, while the base class sees a `RoomListManager`.
SeatingLayer::SeatingLayer(const SeatingLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<SeatingManager> manager)
    : StagedRoomLayer(row.staged, std::move(userClient), manager),
      m_row(row),
      m_commandMgr(manager),
      m_userMgr(row.commandPrefix, manager) {}

void SeatingLayer::InitGameData() {
    const auto& bases = m_commandMgr->GetFormat().bases;
    // Registers the game's base stakes under its id before the base class selects the game.
    PvMobile::ThemeInfoManager::Instance()->SetScoreTable({bases.begin(), bases.end()}, m_commandMgr->GetGameId());
    StagedRoomLayer::InitGameData();
}

// `OnRoomJoined` and `HandleCommand` use `m_tableMgr` unchecked, so it must exist before a join is
// processed. `OnLeft`, `OnSystemMessage` and `Destroy` check it, as they may run earlier.
void SeatingLayer::InitGameObject() {
    StagedRoomLayer::InitGameObject();
    m_tableMgr = MakeTableList();
    m_tableMgr->SetOnFailure({this, &SeatingLayer::OnNoTable});
    AddChild(m_tableMgr, kTableListDepth);
}

void SeatingLayer::Destroy() {
    if (m_tableMgr) m_tableMgr->Clear();
    StagedRoomLayer::Destroy();
}

// --- Commands

void SeatingLayer::OnRoomJoined() {
    // The list of tables arrives anew after every join, also when the same room is joined again.
    // With the old flag, `SelectTable` would choose before the new list is complete.
    m_tablesComplete = false;
    m_tableMgr->Forget();
    m_commandMgr->ClearFacebookId();
    SendRequestRoomDefaultSettings();
}

void SeatingLayer::SendRequestRoomDefaultSettings() {
    m_commandMgr->SendCommand({CLIENT_HELLO, std::uint64_t{0}});
    m_commandMgr->SendCommand({CLIENT_VALIDATE, std::uint16_t{0}});
}

// Returning true makes `StagedRoomLayer::Process` pass the command on to the play stage as well.
// That is why commands without a case here return true too.
bool SeatingLayer::HandleCommand(const Pv2::Command& command) {
    Trace::WriteInfo("%s::ProcessCommnad : %d", m_row.staged.traceName, int{command.Type()});
    if (std::ranges::count(kNews, command.Type()) == 0) m_patience.Renew();
    const SeatingFormat& format = m_commandMgr->GetFormat();
    const auto to = [&](auto& owner, auto handler) { return Hand(command, format, owner, handler); };
    TableList& tables = *m_tableMgr;
    // The number of this answer depends on the game's format, so it can't be a case label. It is
    // checked first and would win over a case with the same number.
    if (command.Type() == format.assignAnswer) return to(tables, &TableList::OnAutoAssignAck);
    // clang-format off
    switch (command.Type()) {
        case SERVER_VALIDATE:       return to(*this, &SeatingLayer::OnValidate);
        case SERVER_TABLE_LIST:     return to(tables, &TableList::OnReciveTableInfo);
        case SERVER_PLAYER_LIST:    return to(m_userMgr, &UserList::OnAllPlayerInfo);
        case SERVER_TABLE_LIST_END: OnTablesComplete(); return true;
        // Until the list is complete, added and removed tables aren't handed to the table list,
        // but the commands still reach the play stage. Changes of status are handed over at any
        // time.
        case SERVER_TABLE_ADD:      return !m_tablesComplete || to(tables, &TableList::OnUpdateTableInfo);
        case SERVER_TABLE_REMOVE:   return !m_tablesComplete || to(tables, &TableList::OnUpdateTableRemove);
        case SERVER_PLAYER_ADD:     return to(m_userMgr, &UserList::OnPlayerInfoAdd);
        case SERVER_PLAYER_REMOVE:  return to(m_userMgr, &UserList::OnPlayerInfoRemove);
        case SERVER_TABLE_STATUS:   return to(tables, &TableList::OnUpdateStatusChange);
        case SERVER_EMPTY_TABLE:    return to(tables, &TableList::OnTableEmpty);
        case SERVER_AUTO_TABLE:     return to(*this, &SeatingLayer::OnAutoTable);
        case SERVER_TABLE_DEFAULTS: return to(*this, &SeatingLayer::OnDefaults);
        case SERVER_TABLE_CREATE:   return to(tables, &TableList::OnTableCreate);
        case SERVER_TABLE_JOIN:     return to(tables, &TableList::OnTableJoin);
        case SERVER_TABLE_LEAVE:    return to(*this, &SeatingLayer::OnTableLeave);
        case SERVER_GAME_START:     m_state = State::WaitJoinFull; return true;
        case SERVER_SINGLE_TABLE:   tables.ForgetCancel(); return true;
        default:                    return true;
    }
    // clang-format on
}

void SeatingLayer::OnValidate(const Validate& validate) {
    // Keep the id before going on: requests about a table, such as the one that cancels a seat,
    // carry it.
    m_commandMgr->m_ownId = validate.id;
    m_commandMgr->SendCommand({CLIENT_FIRST_DATA, Request{0}});
    m_state = State::WaitAllocate;
}

void SeatingLayer::OnTablesComplete() {
    Trace::WriteInfo("收完所有桌子資料!");
    m_tablesComplete = true;
}

// If the server assigns tables, the state stays `WaitAllocate` until the answer to this request.
// Otherwise the app chooses a table itself, in `StepState`.
void SeatingLayer::OnAutoTable(const AutoTable& allocation) {
    if (allocation.kind == AutoTable::kAssigned)
        m_commandMgr->SendCommand({m_commandMgr->GetFormat().assignRequest, Request{1}});
    else
        m_state = State::SelectTable;
}

void SeatingLayer::OnDefaults(const TableSetDefault& record) {
    Trace::WriteInfo(" Game 收到開桌初始資訊, 特殊設定 : %d iDei=%d", int{record.defaults.special}, record.defaults.baseMask);
    m_commandMgr->m_tableDefaults = record.defaults;
}

void SeatingLayer::OnTableLeave(const TableAnswer& answer) {
    // The second argument tells the table list whether the player meant to leave, by cancelling or
    // by confirming the final result.
    m_tableMgr->OnTableLeave(answer, m_tableMgr->GetIsCancelAllocate() || m_playStage->GetFinalResultConfirmed());
}

// --- States

void SeatingLayer::StepState() {
    const State state = m_state.Tick();
    const bool isNew = m_state.IsEntered();
    // `GameRejected` has the value 9, so ten names are needed. It must stay the last state, or
    // this check would miss a state added after it.
    static_assert(std::size(kStateNames) == static_cast<std::size_t>(State::GameRejected) + 1);
    if (const char* name = kStateNames[static_cast<int>(state)]; isNew && name)
        Trace::WriteInfo(" ======= %s_%s ======= ", m_row.statePrefix, name);
    switch (state) {
        case State::Null:
        case State::Init:
            m_state = State::WaitChoose;
            break;
        case State::SelectTable:
            // The server's word on allocation may come before the end of the list, so this tries
            // again in the next frame.
            if (!m_tablesComplete) break;
            m_tableMgr->SelectAsChosen();
            m_state = State::OnJoined;
            break;
        // Without a cancel request, play starts after 1000; with one, after 5000. The request is
        // looked up every frame, so one made at 600 extends the wait to 5000 in total, counted
        // from the start of the state.
        case State::WaitJoinFull: {
            const bool isCancelled = m_tableMgr->GetIsCancelAllocate();
            if (isNew) m_tableMgr->ReadyStart();
            // The play stage hides the loading view when a game starts, but the player still waits for the answer to their cancel request.
            if (isNew && isCancelled && !m_playStage->IsVisible()) LoadingView::Instance()->AlphaLoading();
            // The server may ignore a cancel request that arrives after the game start. Then the player has to play.
            if (m_state.Elapsed() >= (isCancelled ? kCancelPatience : kStartDelay)) m_state = State::StartPlay;
            break;
        }
        case State::StartPlay:
            if (!isNew) break;
            // Has to be checked before `SwitchPlayStage` makes the stage visible.
            if (!m_playStage->IsVisible()) LoadingView::Instance()->UnLoading();
            SwitchPlayStage(true);
            Clear();
            break;
        default:
            break;
    }
}

// Not to be confused with `m_tableMgr->Clear()`, which `OnNoTable`, `Destroy` and rejections call.
// This runs when play starts and when the player is back in the list.
void SeatingLayer::Clear() {
    m_tableMgr->Reset();
    m_playStage->ClearFinalResult();
}

// --- Back to the list

void SeatingLayer::OnLeft(int reason) {
    // Must come before the base class, which may join the room again and, on the way back to the
    // list, resets the table list that is asked here.
    if (m_tableMgr && m_tableMgr->GetIsCancelAllocate()) ForgoReJoin();
    StagedRoomLayer::OnLeft(reason);
}

// Called before the play stage is replaced, so `Clear` still works on the old one. `WaitChoose`
// lets the player tap rooms again.
void SeatingLayer::OnBackInList() {
    m_state = State::WaitChoose;
    Clear();
}

void SeatingLayer::OnNoTable() {
    m_tableMgr->Clear();
    TellInList(MultiLanguage::LocalizedStringFromTable("MSG_ENTER_GAME_FAIL", m_row.textTable));
    GiveUp();
}

void SeatingLayer::OnSilence() {
    // If the player was leaving anyway, the silence needs no message. Otherwise it is treated like
    // a failure to find a table. This replaces the base class's handling, including its message in
    // `OnLeft`.
    const bool wasLeaving = m_tableMgr->GetIsCancelAllocate() || m_playStage->GetFinalResultConfirmed();
    wasLeaving ? GiveUp() : OnNoTable();
}

void SeatingLayer::OnSystemMessage(const PvMobile::tagServerSystemMessage& message) {
    const engine::Slot openDeposit{this, &SeatingLayer::OpenDeposit};
    const auto reject = [this](const std::string& text, const engine::Slot& onOk) {
        TellInList(text, onOk);
        // Set this before `GiveUp`, which can return to the list at once and set `WaitChoose`. If
        // the room must be left first, this state keeps taps on rooms ignored until then.
        m_state = State::GameRejected;
        if (m_tableMgr) m_tableMgr->Clear();
        GiveUp();
    };
    if (message.code == kAboveMaximum) {
        // The empty slot makes this a plain message. The other two rejections pass `openDeposit`,
        // so the player is asked and can go to the store.
        reject(MultiLanguage::SystemInfoString("STRING_USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM"), {});
    } else if (message.code == kNotForThisTable) {
        reject("您的財產不符合入桌限制，請重新選擇，或購買遊戲幣後再次進入！", openDeposit);
    } else if (message.code == kBelowMinimum) {
        reject(MultiLanguage::SystemInfoString("STRING_USER_JOIN_GAME_MONEY_IS_BELOW_MINIMUM"), openDeposit);
    } else {
        Trace::WriteWarning("Receive PROTOCOL_SERVER_SYSTEM_MESSAGE!");
        Trace::WriteInfo("  Code : %d", message.code);
    }
    Trace::WriteInfo("Receive PROTOCOL_SERVER_SYSTEM_MESSAGE");
}

}
