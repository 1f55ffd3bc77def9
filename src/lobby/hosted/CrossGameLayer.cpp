/*
 * Takes the player into a room before the game's script starts. `Init` requests the rooms, and
 * `IsReady` then steps from waiting for them, through joining, to joined; only after that does
 * `OnReady` run the script. Failure and leave events can arrive meanwhile, and they close the page
 * through `Leave`.
 */
#include "lobby/hosted/CrossGameLayer.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "engine/Loop.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/pages/LayerFacade.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {

using engine::Events;

CrossGameLayer* CrossGameLayer::create(std::shared_ptr<Pv2::IUserClient> userClient, LuaCommandMgr* commandMgr, LOBBY_LAYER_TYPE type) {
    return MakePage<CrossGameLayer>(std::move(userClient), commandMgr, type);
}

bool CrossGameLayer::Init() {
    if (!ScriptGameLayer::Init()) return false;
    CrossGame::Instance()->FindThemes(Id());
    m_onJoinFail = Events::Listen(LobbyEvent::kCrossGameJoinFail, {this, &CrossGameLayer::OnJoinFail});
    m_onLeft = Events::Listen(LobbyEvent::kCrossGameLeft, {this, &CrossGameLayer::OnLeft});
    return true;
}

bool CrossGameLayer::IsReady(float) {
    switch (m_joinState.Tick()) {
        case JOINSTATE_WAIT_THEMES:
            if (!m_commandMgr->IsRecvThemeInfo()) return false;
            // Changed before the join is tried, because `OnLeft` ignores leave events while the
            // state is still `JOINSTATE_WAIT_THEMES`.
            m_joinState = JOINSTATE_JOINING;
            if (!m_commandMgr->JoinOptimalTheme()) m_commandMgr->OnLeft(Pv2::LeaveGameReason{});  // the player has been told why
            return false;
        case JOINSTATE_JOINING:
            // Renewed on each call, so the page's patience doesn't run out while the join is
            // pending; a refused join ends the wait through `OnJoinFail`.
            m_patience.Renew();
            if (UserApplication::sharedUserApplication()->IsJoined(Id())) m_joinState = JOINSTATE_JOINED;
            return false;
        case JOINSTATE_JOINED:
            break;
    }
    return true;
}

void CrossGameLayer::OnNotReady() {
    TellPlayer(Patience::Reason());
    Leave();
}

void CrossGameLayer::OnReady() {
    const auto opens = [this] {
        return LuaConnecter::GetInstance()->TryLuaRun(m_commandMgr->GetLuaTarget(), engine::Screen::ContentScale());
    };
    // After an earlier script failure `opens` isn't called at all, but the base class's `OnReady`
    // runs in each case.
    if (!m_hasScriptFailed && !opens()) TellOfFailure();
    ScriptGameLayer::OnReady();
}

void CrossGameLayer::OnJoinFail(int result, GameClientId gameClientId) {
    if (gameClientId != Id()) return;
    MsgBoxMgr::GetInstance()->CloseTopBox();
    TellPlayer(SystemMessage::GetJoinResult(static_cast<Pv2::UserJoinGameResult>(result)));
    Leave();
}

void CrossGameLayer::OnLeft(int reason, GameClientId gameClientId) {
    // No join has been requested in this state, so the report must belong to an earlier stay in
    // the game.
    const bool isOfLastVisit = m_joinState.Latest() == JOINSTATE_WAIT_THEMES;
    if (gameClientId != Id() || isOfLastVisit) return;
    // Reason 0 closes the page without a message.
    if (reason != 0) TellPlayer(SystemMessage::GetLeaveReason(static_cast<Pv2::LeaveGameReason>(reason)));
    Leave();
}

void CrossGameLayer::Leave() {
    if (!IsVisible() || !IsAtRest()) return;  // the page is already closing, and the event would close the next one
    m_loading.End();
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

}
