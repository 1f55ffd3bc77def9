/*
 * Runs the page on which the player waits for a table and plays. `Update` creates the play stage
 * in its first frame, then `Process` handles a command, the stage and the state in each frame.
 * Joining a room leads to a request for a table. The server's answers either show the waiting
 * panel, fill it for a second before play starts, or end the wait. Leaving takes two steps:
 * `LeftGame` asks the manager to leave, and `OnLeft` cleans up when the manager's event arrives.
 */
#include "games/mahjong/room/LumoMJLayer.h"

#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"
#include "games/mahjong/room/Events.h"
#include "games/mahjong/room/Leaving.h"
#include "games/mahjong/stage/PlayStage.h"
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "games/table/wire/Decode.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"

namespace LumoMJ {

using namespace PvMobile;
using engine::Events;
using Velkor::Trace::WriteInfo;

namespace {

// Log lines for entering a state, by `LumoMJState`
constexpr const char* kEntryTraces[] = {
    " ======= LUMO_MJ_NULL ======= ",
    " ======= LUMO_MJ_INIT ======= ",
    " ======= LUMO_MJ_WAIT_CHOOSE ======= ",
    " ======= LUMO_MJ_WAIT_ALLOCATE ======= ",
    nullptr,
    " ======= LUMO_MJ_ON_JOINED ======= ",
    " ======= LUMO_MJ_READY_FOR_PLAY ======= ",
    " =======LUMO_MJ_WAIT_JOIN_FULL ======= ",
    " ======= LUMO_MJ_START_PLAY ======= ",
    " ======= LUMO_MJ_GAME_REJECTED ======= ",
};
// A state added to the enum before the last one breaks the build until it has an entry here. A
// null entry means that the state is entered without a log line.
static_assert(std::size(kEntryTraces) == LUMO_MJ_GAME_REJECTED + 1);

}

LumoMJLayer* LumoMJLayer::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> manager) {
    return MakePage<LumoMJLayer>(std::move(userClient), std::move(manager));
}

LumoMJLayer::LumoMJLayer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> manager)
    : SwitchLayer("LumoMJLayer", LOBBY_LAYER_LUMO_MJ), m_manager(std::move(manager)), m_userClient(std::move(userClient)) {}

LumoMJLayer::~LumoMJLayer() = default;

void LumoMJLayer::Create() {
    InitGameData();
    // The first `Process` sees this state as newly entered and shows the stage, which `Update` has
    // created just before.
    m_state = LUMO_MJ_START_PLAY;
    // Drops earlier subscriptions, so that a second call doesn't make the handlers run twice for
    // one event.
    m_subscriptions.clear();
    m_subscriptions.push_back(Events::Listen(RoomEvent::kLeft, {this, &LumoMJLayer::OnLeft}));
    m_subscriptions.push_back(Events::Listen(RoomEvent::kLeftPlay, {this, &LumoMJLayer::LeftPlayStage}));
}

void LumoMJLayer::Destroy() {
    m_userClient = nullptr;
    m_subscriptions.clear();
    MsgBoxMgr::GetInstance()->SetNowGameStage(STAGE_LOBBY);  // otherwise the lobby's message boxes wouldn't appear
}

void LumoMJLayer::InitGameData() {
    ThemeInfoManager::Instance()->SetGameId(Pv2::PlatformGame::Mahjong);
    m_manager->RequestService(GameClient::Mahjong);
}

void LumoMJLayer::InitGameObject() {
    WriteInfo("InitGameObject");
    CreateNewPlayStage();
}

// --- Every frame

void LumoMJLayer::Update(float dt) {
    // `exchange` returns the old value, so this branch runs in the first frame only. Because of
    // the `else`, a deferred join waits until the second frame, when the stage exists.
    if (!std::exchange(m_isInit, true))
        InitGameObject();
    else if (std::exchange(m_isJoinDeferred, false))
        OnJoined();
    Process(dt);
}

void LumoMJLayer::ProcessCommnad() {
    // Takes no command until the stage is there and initialised, so early commands aren't handed
    // out before something can handle them. At most one is processed in a frame.
    if (Pv2::Command command; m_playStage && m_playStage->IsInit() && m_manager->ProcessCommnad(command))
        WriteInfo("LumoMJLayer::ProcessCommnad : %d", command.Type());
}

void LumoMJLayer::Process(float dt) {
    // Commands and the stage come before `Tick`, so a state they set is already handled in this
    // frame.
    ProcessCommnad();
    if (m_playStage) m_playStage->StageProcess(dt);

    const LumoMJState state = m_state.Tick();
    const bool isEntered = m_state.IsEntered();
    if (isEntered && kEntryTraces[state]) WriteInfo(kEntryTraces[state]);
    switch (state) {
        case LUMO_MJ_INIT:
            m_state = LUMO_MJ_WAIT_CHOOSE;
            break;
        case LUMO_MJ_WAIT_ALLOCATE:
            if (const auto count = m_timer.NextCount()) Events::Send(LobbyEvent::kWaitJoinUpdate, *count);
            break;
        case LUMO_MJ_WAIT_JOIN:
            if (m_isJoined) m_state = LUMO_MJ_ON_JOINED;
            break;
        case LUMO_MJ_WAIT_JOIN_FULL:
            // Only the first frame in this state starts the timer. Starting it in every frame
            // would push the end away each time, and play would never begin.
            if (isEntered) m_timer.StartLastSecond();
            if (!m_timer.TakeLastSecond()) break;
            m_state = LUMO_MJ_START_PLAY;
            LoadingView::Instance()->Loading();
            break;
        case LUMO_MJ_START_PLAY:
            if (isEntered) SwitchPlayStage(true);
            break;
        default:
            break;
    }
}

// --- The way to a table

void LumoMJLayer::OnJoined() {
    // If the room is joined before the first `Update`, this only sets the flag and returns. Frame
    // one creates the stage, and frame two calls this method again, which then sends the request.
    m_isJoinDeferred = !m_isInit;
    if (m_isJoinDeferred) return;
    m_state = LUMO_MJ_WAIT_ALLOCATE;
    m_manager->SendAllocateAssign();
    // The first number of players appears after one to two seconds; from then on `NextCount`
    // chooses the delays.
    m_timer.Delay(1000, 2000);
}

void LumoMJLayer::OnAssignAck(const Pv2::Command& command) {
    const auto answer = Table::CheckAndConvert<Mj::AssignAck>(command);
    if (!answer) return;
    WriteInfo("LumoMJLayer OnAssignAck type:%d", static_cast<int>(answer->reason));
    // Success doesn't start play at once: the state shows a full table for a second first. Reasons
    // other than the three handled here are only logged.
    if (answer->reason == Mj::AAR_SUCCESS) {
        WriteInfo("OnAssignAck AAR_SUCCESS");
        Events::Send(LobbyEvent::kWaitJoinUpdate, kTableIsFull);
        m_state = LUMO_MJ_WAIT_JOIN_FULL;
    } else if (answer->reason == Mj::AAR_CANCELLED) {
        ReportAllocation("Allocate_Cancel");
    } else if (answer->reason == Mj::AAR_ALLOCATING) {
        // The same data goes to the panel and to the log of the wait, so both describe the same
        // room.
        const WaitJoinInfo info = WaitInfoOf(ThemeInfoManager::Instance()->GetAutoThemeData());
        Events::Send(LobbyEvent::kWaitJoinShow, info);
        PvMobile::WaitJoinLayer::SetAllocEventData(info);
    }
}

void LumoMJLayer::OnClickCancelAllocate() {
    WriteInfo("LumoMJLayer CancelAllocate");
    // Only asks. The state and the panel stay as they are until `OnAssignTableQuit` receives the
    // answer, as a table may have been found in the meantime.
    m_manager->SendCommand({Mj::ClientCode::GameQuit, Mj::MjGameQuitReq{}});
}

void LumoMJLayer::OnAssignTableQuit(const Pv2::Command& command) {
    const auto answer = Table::CheckAndConvert<Mj::TableQuitAck>(command);
    if (!answer || !TraceQuitAnswer(*answer)) return;
    // Repeats the request with the room that the manager remembers; the wait goes on and the panel
    // stays open.
    if (answer->result == Mj::GQRA_ASK_AGAIN) m_manager->SendAllocateAssign();
    // Other results leave the wait untouched, so a refused cancellation doesn't close the panel.
    if (answer->result != Mj::GQRA_CANCEL_SUCCESS) return;
    m_state = LUMO_MJ_WAIT_CHOOSE;
    Events::Send(LobbyEvent::kWaitJoinHide);
    LeftPlayStage();
    ReportAllocation("Allocate_Cancel");
}

// --- The play stage

void LumoMJLayer::ClearPlayStage() {
    // Empties the member before the stage is removed, so code that runs during the removal finds
    // no stage to use.
    if (const auto stage = std::exchange(m_playStage, nullptr)) stage->RemoveFromParent();
}

void LumoMJLayer::SwitchPlayStage(bool play) {
    MsgBoxMgr::GetInstance()->SetNowGameStage(play ? STAGE_PLAY : STAGE_LOBBY);
    if (m_playStage) m_playStage->SetVisible(play);
}

void LumoMJLayer::ResetPlayStage() {
    SwitchPlayStage(false);
    // When the stage wants to rejoin, it is only hidden and kept, and the state doesn't change.
    // The caller must make sure that there is a stage, as `OnLeft` does.
    if (m_playStage->GetReJoin()) return m_manager->RequestReJoinGame();
    m_state = LUMO_MJ_WAIT_CHOOSE;
    CreateNewPlayStage();
}

// --- Leaving

void LumoMJLayer::LeftGame() {
    LoadingView::Instance()->Loading();
    m_manager->Leave();
}

void LumoMJLayer::OpenDeposit() {
    LeftGame();
    // Set before the event, because its listeners receive this layer and can read the new type
    // from it.
    setLayerType(LOBBY_LAYER_DEPOSIT);
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

void LumoMJLayer::LeftPlayStage() {
    LeftGame();
    // A room with this title goes straight back through `kSwitchLayer`. The others fetch fresh
    // career figures and open the page for mahjong again.
    if (m_manager->GetJoinedTheme().themeTitle == Mj::kFriendsRoomTitle) return Events::Send(LobbyEvent::kSwitchLayer, this);
    CrossGame::Instance()->QueryCareerStats(GameClient::Mahjong);
    Events::Send(LobbyEvent::kCreateCrossGame, GameClient::Mahjong);
}

void LumoMJLayer::OnLeft() {
    // The stage is reset before the lobby hears of it, so listeners of `kLeftGame` find it hidden.
    // The music, the career figures and the switch of layers follow for other reasons too.
    if (HasLeftWithLobbyNotice()) {
        if (m_playStage) ResetPlayStage();
        Events::Send(LobbyEvent::kLeftGame);
    }
    SwitchToLobbyMusic();
    CrossGame::Instance()->QueryCareerStats(GameClient::Mahjong);
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

}
