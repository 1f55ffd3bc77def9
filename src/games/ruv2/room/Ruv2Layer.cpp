/*
 * Takes the player from the choice of a Big Two room to the start of play. Process first lets the
 * command manager handle a command, then checks whether the seat was lost or the wait took too
 * long. The manager's callbacks and the cancel button set or clear m_isWaiting, which decides what
 * the back button does and whether a removal is reported. A wait that ends by cancelling, removal
 * or timeout also hides the waiting view.
 */
#include "games/ruv2/room/Ruv2Layer.h"

#include "app/AppHooks.h"
#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace Ruv2 {
namespace {

using namespace PvMobile;
using engine::Events;

constexpr Table::RoomLayerRow kRow{
    .name = "Ruv2Layer",
    .type = LOBBY_LAYER_BIG_2,
    .logo = "IMG_GAME_COMMON_LOGO_RUV2.png",
    .icon = "IMG_GAME_COMMON_SELECT_ICON_RUV2.png",
    .marksExchange = true,
    .downloadFailure = nullptr,
};

}

Ruv2Layer* Ruv2Layer::create(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr) {
    return MakePage<Ruv2Layer>(std::move(userClient), std::move(commandMgr));
}

Ruv2Layer::Ruv2Layer(std::shared_ptr<Pv2::IUserClient> userClient, engine::Strong<CommandMgr> commandMgr)
    : RoomLayer(kRow, std::move(userClient), commandMgr), m_commandMgr(commandMgr) {}

void Ruv2Layer::Create() {
    m_commandMgr->SetCallback(this);
    m_onLeft = Events::Listen(RoomEvent::kLeft, {this, &Ruv2Layer::OnLeft});
    Events::Send(LobbyEvent::kWaitJoinSet, {this, &Ruv2Layer::OnClickCancelAllocate});
    RoomLayer::Create();
}

// Gives up the player's seat: without this page, the player would miss the beginning of the game.
void Ruv2Layer::Destroy() {
    // The empty text makes GiveUp drop the seat without opening a message box.
    if (m_commandMgr->IsWanted()) GiveUp({});
    RoomLayer::Destroy();
}

void Ruv2Layer::InitGameData() {
    ThemeInfoManager::Instance()->ClaerTheme(Pv2::PlatformGame::BigTwo);
    RoomLayer::InitGameData();
}

void Ruv2Layer::Process() {
    m_commandMgr->Process();
    // GiveUp clears m_isWaiting, so a removal is reported once even if m_isRoomLeft stays set. A
    // player who has already cancelled gets no message.
    if (m_isWaiting && m_commandMgr->m_isRoomLeft) GiveUp(CommandMgr::RemovalText(m_commandMgr->m_leaveReason));
    // Renewing while not joined makes the time limit count from the moment of joining.
    if (!m_commandMgr->IsJoined()) m_patience.Renew();
    if (m_patience.IsOver()) GiveUp(CommandMgr::RefusalText(ALLOCATE_FAILED));
    RoomLayer::Process();
}

void Ruv2Layer::OnAllocatedReason(RoomAllocatePermission permission) {
    // A refusal returns before the flag is set, so the waiting view isn't shown.
    if (permission != ALLOCATE_OK) return GiveUp(CommandMgr::RefusalText(permission));
    Velkor::Trace::WriteInfo("配桌成功");
    m_isWaiting = true;
    Events::Send(LobbyEvent::kWaitJoinShow, m_commandMgr->GetWaitJoinInfo());
}

void Ruv2Layer::UpdatePendingNumber(int players) { Events::Send(LobbyEvent::kWaitJoinUpdate, players); }

void Ruv2Layer::OnNotifyGameStart() {
    m_isWaiting = false;
    ChangeGameAppStage(STAGE_PLAY);
}

void Ruv2Layer::KeyBackClicked(engine::Object* sender) { m_isWaiting ? OnClickCancelAllocate() : RoomLayer::KeyBackClicked(sender); }

void Ruv2Layer::OnClickCancelAllocate() {
    // Waiting ends at once, before the server answers. The loading view stays until OnLeft takes
    // it down.
    m_isWaiting = false;
    LoadingView::Instance()->AlphaLoading();
    m_commandMgr->SendRequestCancelAllocate();
    Events::Send(LobbyEvent::kWaitJoinHide);
}

void Ruv2Layer::OnLeft() {
    m_isWaiting = false;
    LoadingView::Instance()->UnLoading();
    Events::Send(LobbyEvent::kWaitJoinHide);
}

void Ruv2Layer::GiveUp(const std::string& text) {
    OnLeft();
    m_commandMgr->GiveUpSeat();
    if (text.empty()) return;
    MsgBoxMgr::GetInstance()->CloseTopBox();
    TellPlayer(text);
}

}
