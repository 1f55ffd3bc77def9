#include "games/mahjong/stage/PlayStage.h"

#include "app/AppHooks.h"
#include "app/names/LobbyEvents.h"
#include "core/trace/Trace.h"
#include "engine/input/Input.h"
#include "games/mahjong/data/PlayDataMgr.h"
#include "games/mahjong/room/CommandMgr.h"
#include "games/mahjong/room/Events.h"
#include "games/mahjong/room/Leaving.h"
#include "games/mahjong/stage/table/Tw16MJ.h"
#include "games/mahjong/views/Events.h"
#include "games/mahjong/wire/Codes.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/ranking/GameRanking.h"
#include "models/PokerServiceManager.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"

namespace LumoMJ {

using namespace PvMobile;
using engine::Events;
using Velkor::Trace::WriteInfo;

PlayStage::PlayStage() : m_manager(CommandMgr::Registered()) { WriteInfo("PlayStage:: PlayStage()"); }
PlayStage::~PlayStage() { WriteInfo("PlayStage::~PlayStage()"); }

bool PlayStage::Init() {
    if (!m_manager || !StageBase::Init()) return false;
    SetName("playStage");
    m_manager->SetRecvThemeInfo(false);
    m_subscriptions.push_back(Events::Listen(RoomEvent::kLeft, {this, &PlayStage::OnGameLeft}));
    m_subscriptions.push_back(Events::Listen(RoomEvent::kLeftPlay, {this, &PlayStage::LeftPlayStage}));
    m_subscriptions.push_back(Events::Listen(PlayEvent::kSendCommand, {this, &PlayStage::SendCommand}));

    m_table = Tw16MJ::Create();
    if (!m_table) return false;
    AddChild(m_table);
    LoadingView::Instance()->UnLoading();
    PlayDataMgr::Instance()->setowner(m_manager->GetOwner());
    return true;
}

void PlayStage::StageEnd() {
    m_subscriptions.clear();
    m_manager = nullptr;
    if (m_shield) engine::Input::Remove(std::exchange(m_shield, nullptr));
    RemoveAllChildren();
    m_table = nullptr;
    PlayDataMgr::Instance()->clearData();
    MsgBoxMgr::GetInstance()->Clear(STAGE_PLAY);  // otherwise, waiting message boxes would appear at the next table
}

bool PlayStage::IsInit() const { return m_table && m_table->IsReady(); }

void PlayStage::StageProcess(float dt) {
    if (!m_table || !m_table->BuildOn()) return;
    if (Pv2::Command command; m_table->IsReady() && m_manager->ProcessCommnad(command)) m_table->OnCommand(command);
    m_table->MainProcess(dt);
    AwaitNextTable();
    // The commands of the services bring, among other things, the marquee's lines. Those with the room's rankings aren't needed here, but
    // would pile up if nothing read them.
    Pv2::PokerServiceManager::Instance()->ProcessCommand();
    GameRanking::ProcessRankCommand(m_manager->GetGameClientId());
}

/// A player who wants another game waits behind the loading view until the game server answers. If that takes too long, they return to the
/// lobby.
void PlayStage::AwaitNextTable() {
    if (!m_manager->IsJoined()) m_patience.Renew();
    if (!m_patience.IsOver()) return;
    TellPlayer(Patience::Reason(), {}, STAGE_LOBBY);
    m_manager->SendRequestCancelAllocate();
    LeftPlayStage();
}

void PlayStage::OnCommand(PvMobile::GameClientId, const Pv2::Command& command) {
    WriteInfo("PlayStage::OnCommand");
    if (IsInit())
        m_table->OnCommand(command);
    else if (m_manager)
        m_manager->OnCommand(command);
}

/// While the table still shows old events, a move can come too late, for example by automatic play after the player has been in another
/// app. It isn't sent, because the server would take it for the answer to its latest offer: an old pass would decline a win.
void PlayStage::SendCommand(const Pv2::Command& command) {
    const bool isMove = command.Type() >= Mj::ClientCode::Throw && command.Type() <= Mj::ClientCode::Pass;
    if (isMove && m_table->IsMoveTooLate())
        return WriteInfo("PlayStage::SendCommand: command %d isn't sent, because this move comes too late", command.Type());
    m_manager->SendCommand(command);
}

void PlayStage::SetTouchEnable(bool shield) {
    constexpr int kBeforeAll = -50000;
    m_isShielded = shield;
    if (m_shield) return;
    m_shield = engine::TouchListener::Create();
    m_shield->swallows = true;
    m_shield->began = {this, [this] { return m_isShielded; }};
    engine::Input::Add(m_shield, kBeforeAll);
}

// --- Leaving

void PlayStage::LeftPlayStage() {
    LoadingView::Instance()->Loading();
    m_manager->Leave();
}

void PlayStage::OnGameLeft() {
    if (HasLeftWithLobbyNotice()) Events::Send(LobbyEvent::kLeftGame);
    CrossGame::Instance()->QueryCareerStats(GameClient::Mahjong);
    ChangeGameAppStage(STAGE_LOBBY);
}

}
