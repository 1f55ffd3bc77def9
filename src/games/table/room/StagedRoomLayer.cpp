#include "games/table/room/StagedRoomLayer.h"

#include "app/SoundController.h"
#include "app/gateway/GameStageId.h"
#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace Table {
namespace {

using namespace PvMobile;
using engine::Events;

LoadingView& LoadingScreen() { return *LoadingView::Instance(); }
MsgBoxMgr& Boxes() { return *MsgBoxMgr::GetInstance(); }

}

StagedRoomLayer::StagedRoomLayer(const StagedLayerRow& row, std::shared_ptr<Pv2::IUserClient> userClient,
                                 engine::Strong<RoomListManager> manager)
    : RoomLayer(row.list, std::move(userClient), std::move(manager)), m_row(row) {}

// --- The layer's life

void StagedRoomLayer::Create() {
    const auto listen = [this]<class... Payload>(engine::Event<Payload...> event, auto method) {
        if (!event.name.empty()) m_subscriptions.push_back(Events::Listen(event, {this, method}));
    };
    m_subscriptions.clear();
    listen(m_manager->GetEvents().joined, &StagedRoomLayer::OnJoined);
    listen(m_manager->GetEvents().joinFailed, &StagedRoomLayer::OnJoinFailed);
    listen(m_manager->GetEvents().left, &StagedRoomLayer::OnLeft);
    listen(m_row.leftPlay, &StagedRoomLayer::LeftPlayStage);
    if (!m_row.hideLayer.name.empty()) m_subscriptions.push_back(Events::Listen(m_row.hideLayer, {this, [this] { HideLayer(nullptr); }}));
    RoomLayer::Create();
}

void StagedRoomLayer::OnReady() {
    if (m_playStage) return;
    InitView();
    InitGameObject();
    InitRooms();
    ShowList();
}

void StagedRoomLayer::KeyBackClicked(engine::Object* sender) {
    if (!AskAtTable()) RoomLayer::KeyBackClicked(sender);
}

void StagedRoomLayer::OnBackGame(engine::Object* sender) {
    // The player has said yes to the back key's question. If leaving costs money by now, for example because of a bet, ask again.
    if (AskAtTable()) return;
    ForgoReJoin();
    m_manager->SendRequestCancelAllocate();  // must be sent before the last line, which leaves the room
    if (m_playStage) OnBackInList();
    RoomLayer::OnBackGame(sender);
}

void StagedRoomLayer::HideLayer(engine::Object*) {
    if (getLayerType() == LOBBY_LAYER_NONE || !IsChoosing()) return;
    m_manager->Reset();
    if (m_row.hideSwitchesLayer) Events::Send(LobbyEvent::kSwitchLayer, this);
}

// This isn't called if the whole lobby ends. Then the next stage takes over the message boxes and the music.
void StagedRoomLayer::Destroy() {
    m_subscriptions.clear();
    m_manager->GiveUpSeat();  // most of the lobby's buttons do nothing while a room is joined
    if (m_hasScreen) GiveBackToLobby();
}

// --- Joining and leaving

void StagedRoomLayer::OnClickCommonThemeCell(engine::Object* sender) {
    if (!IsAtRest() || !IsChoosing()) return;
    if (m_manager->IsJoined()) return m_manager->Leave();
    RoomLayer::OnClickCommonThemeCell(sender);
}

void StagedRoomLayer::OnJoined() {
    m_joinPending = !m_playStage;
    if (m_joinPending) return LoadingScreen().Loading();
    m_mayReJoin = true;
    m_playStage->InitStage();
    OnRoomJoined();
}

void StagedRoomLayer::OnJoinFailed(int result) {
    Velkor::Trace::WriteInfo("%s::OnJoinFailed()", m_row.traceName);
    Boxes().CloseTopBox();
    LoadingScreen().UnLoading();
    ForgoReJoin();
    ResetPlayStage();
    TellInList(SystemMessage::GetJoinResult(static_cast<Pv2::UserJoinGameResult>(result)));
}

void StagedRoomLayer::OnLeft(int reason) {
    Velkor::Trace::WriteInfo("%s::OnLeft()", m_row.traceName);
    m_joinPending = false;
    LoadingScreen().UnLoading();
    if (reason != 0) ForgoReJoin();  // only a room that the player has left by choice is joined again
    ResetPlayStage();
    const bool wasSilent = std::exchange(m_wasSilent, false);
    if (reason != 0)
        TellInList(SystemMessage::GetLeaveReason(static_cast<Pv2::LeaveGameReason>(reason)));
    else if (wasSilent)
        TellInList(Patience::Reason());
    Events::Send(LobbyEvent::kLeftGame);
}

void StagedRoomLayer::LeftGame() {
    if (!m_manager->IsJoined()) return;
    LoadingScreen().Loading();
    m_manager->Leave();
}

void StagedRoomLayer::GiveUp() {
    ForgoReJoin();
    if (m_manager->IsJoined()) return LeftGame();
    LoadingScreen().UnLoading();
    ResetPlayStage();
}

void StagedRoomLayer::TellInList(const std::string& text, engine::Slot onOk) {
    if (!onOk) return TellPlayer(text, {}, STAGE_LOBBY);
    AskPlayer(text, std::move(onOk), {}, STAGE_LOBBY);
}

// --- Every frame

void StagedRoomLayer::Process() {
    if (m_joinPending) OnJoined();
    if (Pv2::Command command; m_manager->ProcessCommnad(command) && HandleCommand(command)) m_playStage->OnCommand(command);
    if (const auto stage = m_playStage; stage->IsVisible())
        stage->StageProcess();
    else
        RefreshRooms();
    StepState();
    WatchForSilence();
}

void StagedRoomLayer::WatchForSilence() {
    if (!m_manager->IsJoined()) m_patience.Renew();
    if (!m_patience.IsOver()) return;
    Velkor::Trace::WriteWarning("WatchForSilence : the room of %s doesn't answer", GetLayerName());
    m_manager->SendRequestCancelAllocate();  // the table may fill before the player has left the room
    OnSilence();
}

// `OnLeft` shows the message when the player has left the room. If it were shown now, a change of page could close it.
void StagedRoomLayer::OnSilence() {
    m_wasSilent = true;
    GiveUp();
}

// --- The play stage

void StagedRoomLayer::CreateNewPlayStage() {
    if (m_playStage) m_playStage->RemoveFromParent();
    m_playStage = MakePlayStage();
    m_playStage->SetVisible(false);
    AddChild(m_playStage, m_row.stageDepth);
}

void StagedRoomLayer::SwitchPlayStage(bool show) {
    m_playStage->SetVisible(show);
    if (!show) return;
    m_hasScreen = true;
    Boxes().SetNowGameStage(STAGE_PLAY);
    if (!m_row.music) return;
    SoundController::Instance()->StopBackGroundMusic();
    SoundController::Instance()->PlayBackGroundMusic(m_row.music, 0.5f, m_row.musicMode, 0.01f, true);
}

void StagedRoomLayer::ResetPlayStage() {
    if (!m_playStage) return;
    SwitchPlayStage(false);
    if (m_row.reJoinsRoom && m_mayReJoin && m_playStage->GetReJoin()) {
        m_playStage->ResetStage();
        return m_manager->RequestReJoinGame();
    }
    GiveBackToLobby();
    OnBackInList();
    CreateNewPlayStage();
}

void StagedRoomLayer::GiveBackToLobby() {
    if (std::exchange(m_hasScreen, false)) {
        // The questions that the table has asked no longer matter.
        Boxes().CloseTopBox();
        Boxes().Clear(STAGE_PLAY);
        Boxes().SetNowGameStage(STAGE_LOBBY);
    }
    SoundController::Instance()->StopBackGroundMusic();
    PlayLobbyMusic();
}

}
