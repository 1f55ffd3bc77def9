/*
 * Takes a game page from the download to the exit. Opening it requests the room list, and IsReady
 * then has the manager join a room and waits until that has happened. In the room, each frame
 * handles commands first and steps the game afterwards. Leaving a joined room is a request to the
 * manager, whose notification reaches OnLeft and closes the page; without a room, OnLeft is called
 * directly. Destroy also cleans up when the lobby removes the page by itself.
 */
#include "games/table/arcade/ArcadeLayer.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/packages/ResourceManager.h"
#include "core/trace/Trace.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/notices/BroadcastView.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"
#include "ui/layout/DisplayFix.h"

namespace Table {
namespace {

using namespace PvMobile;
using engine::Events;

LoadingView& LoadingScreen() { return *LoadingView::Instance(); }
MsgBoxMgr& Boxes() { return *MsgBoxMgr::GetInstance(); }

}

ArcadeLayer::ArcadeLayer(const ArcadeLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<ArcadeManager> manager)
    : SwitchLayerLua(row.name, row.type), m_userClient(std::move(userClient)), m_row(row), m_manager(std::move(manager)) {}

ArcadeLayer::~ArcadeLayer() = default;

bool ArcadeLayer::Init() {
    if (!SwitchLayerLua::Init()) return false;
    UserApplication::sharedUserApplication()->m_gameId = m_manager->GetGameId();
    AddLoadFile("CrossCommonResource.zip");
    AddLoadFile(m_row.package);
    // The flag must be cleared before the request. Otherwise IsReady could take the list of an
    // earlier visit for the answer to this one.
    m_manager->SetRecvThemeInfo(false);
    CrossGame::Instance()->FindThemes(m_manager->GetGameClientId());
    return true;
}

std::uint32_t ArcadeLayer::Money() const { return static_cast<std::uint32_t>(m_userClient->GetMoney(Pv2::CurrencyType::Coin)); }

// --- Opening

void ArcadeLayer::Create() {
    const RoomEvents& events = m_manager->GetEvents();
    m_onJoinFailed = Events::Listen(events.joinFailed, {this, &ArcadeLayer::OnJoinFailed});
    m_onLeft = Events::Listen(events.left, {this, &ArcadeLayer::OnLeft});
    LoadingScreen().SetLayerType(m_row.type);
    StartDownload();
}

// Polled until it returns true. Each call moves on by one step at most: from waiting for the room
// list to the join request, and from there to done. The result uses the state from the start of
// the call, so the page is ready one call after the join was noticed.
bool ArcadeLayer::IsReady(float) {
    const JOINSTATE state = m_joinState.Tick();
    if (state == JOIN_REQUESTED) {
        // Waiting for the join doesn't use up the patience, which is meant for silence in the
        // room.
        m_patience.Renew();
        if (m_manager->IsJoined()) m_joinState = JOIN_DONE;
    } else if (state == JOIN_WAIT_THEME && m_manager->IsRecvThemeInfo()) {
        m_joinState = JOIN_REQUESTED;
        m_manager->Clear();                             // drop commands that are left from the last visit
        if (!m_manager->JoinOptimalTheme()) OnLeft(0);  // no room fits, and the manager has told the player why
    }
    return state == JOIN_DONE;
}

void ArcadeLayer::OnNotReady() {
    TellPlayer(Patience::Reason());
    OnLeft(0);
}

// On failure this returns before the broadcast view exists. HasScreen then stays false, which
// keeps InitGameObject, the commands and StepGame from running on a page without a UI.
void ArcadeLayer::RegisterAndExecuteLua(const std::string&, const std::string& loadResult) {
    if (HasFailed(loadResult)) return TellAndLeave(ResourceManager::Instance()->WhyFailed("下載資料發生錯誤"));
    InitUI();
    m_broadcast = BroadcastView::Create(Pv2::kShowAtTables, m_manager->GetGameId());
    m_broadcast->SetAnchor(m_row.broadcastAnchor);
    m_broadcast->SetPosition(DisplayFix::Percent(m_row.broadcastPlace));
    AddChild(m_broadcast, m_row.broadcastZ);
}

void ArcadeLayer::OnReady() {
    LoadingScreen().UnLoading();
    if (HasScreen()) InitGameObject();
}

// --- Every frame

void ArcadeLayer::LayerProcess(float) {
    if (!m_manager->IsJoined()) return m_patience.Renew();
    // If the player has already asked to leave, an overdue room is left at once, without another
    // message.
    if (m_patience.IsOver()) return m_wantsOut ? Leave() : TellAndLeave(Patience::Reason());
    if (!HasScreen()) return;
    m_broadcast->ShowBroadcastView();
    ProcessCommnad();
    StepGame();
}

void ArcadeLayer::ProcessCommnad() {
    if (Pv2::Command command; m_manager->ProcessCommnad(command)) OnCommand(command);
}

// --- Leaving

bool ArcadeLayer::IsAtMachine() const { return HasScreen() && m_manager->IsJoined(); }

// At the table the game decides through JudgeLeave and may put off the exit. Without a screen or a
// room there is nothing to judge, so the page leaves directly.
void ArcadeLayer::LeaveOnRequest() {
    m_wantsOut = true;
    IsAtMachine() ? JudgeLeave() : Leave();
}

void ArcadeLayer::TellAndLeave(const std::string& text) {
    LoadingScreen().UnLoading();  // the loading view would cover the message
    Boxes().WithdrawLeaveQuestion();
    TellPlayer(text, {this, &ArcadeLayer::LeaveOnRequest});
}

// During a round, the back key asks the same question as the back button.
void ArcadeLayer::KeyBackClicked(engine::Object* sender) {
    IsAtMachine() && IsInRound() ? OnClickHideLayer() : SwitchLayerLua::KeyBackClicked(sender);
}

void ArcadeLayer::OnClickHideLayer() {
    if (IsAtMachine() && IsInRound()) return Boxes().AskToLeave(m_row.leaveQuestion, {this, &ArcadeLayer::LeaveOnRequest});
    LeaveOnRequest();
}

void ArcadeLayer::OnOpenDepositLayer() {
    // Only remembered here, because the room may still have to be left; OnLeft opens the store
    // once that is done.
    m_leavesForStore = true;
    Leave();
}

// Without a room no notification would follow, so the page closes here. Otherwise this only starts
// the exit, and OnLeft finishes it later. NotifyLeftTheme has to come before the manager's Leave,
// while the game's server can still be told.
void ArcadeLayer::Leave() {
    if (!m_manager->IsJoined()) return OnLeft(0);
    LoadingScreen().AlphaLoading();
    m_manager->NotifyLeftTheme();
    m_manager->Leave();
}

void ArcadeLayer::OnJoinFailed(int result) {
    Velkor::Trace::WriteInfo("%s::OnJoinFailed()", GetLayerName());
    Boxes().CloseTopBox();
    TellPlayer(SystemMessage::GetJoinResult(static_cast<Pv2::UserJoinGameResult>(result)));
    OnLeft(0);
}

void ArcadeLayer::OnLeft(int reason) {
    Velkor::Trace::WriteInfo("%s::OnLeft()", GetLayerName());
    // While the page slides in, it hasn't joined a room yet: this notification belongs to an earlier visit. While it slides out, it is
    // closing already.
    if (!IsVisible() || !IsAtRest()) return;
    Boxes().WithdrawLeaveQuestion();
    // A reason of 0 means that there is nothing to explain, or that the caller has already told
    // the player.
    if (reason != 0) TellPlayer(SystemMessage::GetLeaveReason(static_cast<Pv2::LeaveGameReason>(reason)));
    Events::Send(LobbyEvent::kLeftGame);
    LoadingScreen().UnLoading();
    OnRoomLeft();
    PlayLobbyMusic();
    // The exchange also resets the flag, so that a later exit goes back to the lobby and not to
    // the store again.
    if (std::exchange(m_leavesForStore, false)) return Events::Send(LobbyEvent::kDeposit);
    if (m_row.leavesForMain) setLayerType(LOBBY_LAYER_MAIN);
    PlayClick();
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

// The room may still be joined here, because the lobby can change the page without asking this one, for example when an offer of coins
// leads to the store.
void ArcadeLayer::Destroy() {
    // The subscriptions end first, so that leaving the room below can't call OnLeft on a page that
    // is already closing.
    m_onJoinFailed.End();
    m_onLeft.End();
    OnRoomLeft();
    // Has to be read before Leave, which can change the answer. The lobby is told, and its music
    // started, only if the room was still joined at this point.
    const bool isJoined = m_manager->IsJoined();
    if (isJoined) m_manager->NotifyLeftTheme();
    m_manager->Leave();
    if (!isJoined) return;
    Events::Send(LobbyEvent::kLeftGame);
    PlayLobbyMusic();
}

}
