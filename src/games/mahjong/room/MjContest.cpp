/*
 * Runs the contest page: a script shows the contests, a web page can be opened over it, and a
 * `TableWait` takes the player from the chosen contest to the table. `Init` searches for the
 * rooms, opens the wait, registers the callbacks and runs the script last, so its result decides
 * whether the page exists. After that, `Update` drives both the script and the wait.
 */
#include "games/mahjong/room/MjContest.h"

#include "app/names/LobbyEvents.h"
#include "games/mahjong/room/Events.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {
namespace {

using engine::ScriptValue;
namespace RoomEvent = LumoMJ::RoomEvent;

// The contest has its own events for joining, so answers to a join from the room list don't reach
// this page. `MoneyChange` commands stay in the manager's queue.
constexpr LumoMJ::TableWaitRow kWait{"MjContest", "MjContest", RoomEvent::kContestJoined, RoomEvent::kContestJoinFailed,
                                     /*dropsMoneyChanges*/ false};

}

MjContest* MjContest::create() {
    const auto manager = LumoMJ::CommandMgr::Registered();
    if (!manager) return nullptr;
    LoadingView::Instance()->AlphaLoading();
    auto* page = MakePage<MjContest>(manager);
    // This runs even if `MakePage` has returned null, so a failed script doesn't leave the loading
    // view open.
    LoadingView::Instance()->UnLoading();
    return page;
}

MjContest::MjContest(engine::Strong<LumoMJ::CommandMgr> manager)
    : CommonLayer("MjContest", LOBBY_LAYER_MJ_CONTEST), m_wait(kWait, std::move(manager)) {}

bool MjContest::Init() {
    if (!CommonLayer::Init()) return false;
    // If the player comes from the news, the mahjong rooms may not be loaded yet.
    ThemeInfoManager::Instance()->SetGameId(Pv2::PlatformGame::Mahjong);
    CrossGame::Instance()->FindThemes(GameClient::Mahjong);
    // If the script fails further down, the destructor of `m_wait` ends these subscriptions.
    m_wait.Open();
    m_script.Open(GetLayerName(), this);
    m_script.Event("OnCloseClick", {this, &MjContest::OnCloseClick});
    m_script.Event("HideWeb", {this, [this] { m_webPage.Close(); }});
    m_script.Function("ShowWeb", {this, &MjContest::ShowWeb});
    m_script.Function("OnClickContest", {this, &MjContest::OnClickContest});
    m_script.Returner("GetThemeList", [] { return LumoMJ::TableWait::GetThemeList(); });
    // If the script fails, the page doesn't open. An empty page would have no button to leave it.
    return ScriptHost::Run("Lua/MjContest/MjContest.lua");
}

void MjContest::Update(float) {
    m_script.Call("Update");
    // The server's answers about the table are taken from the queue here, one in each call.
    // Without this call, a joined player would never get past the wait.
    m_wait.Process();
}

void MjContest::OnExit() {
    // The page can also be left without its close button, so the web page is closed here as well
    // as in `OnCloseClick`.
    m_webPage.Close();
    CommonLayer::OnExit();
}

void MjContest::OnBackGame(engine::Object* sender) {
    m_wait.CancelSeat();
    CommonLayer::OnBackGame(sender);
}

void MjContest::OnCloseClick(engine::Object*) {
    m_webPage.Close();
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
}

void MjContest::ShowWeb(const ScriptValue& page) { m_webPage.Open(page.Get("url").ToText(), static_cast<float>(page.Get("y").ToInt())); }

void MjContest::OnClickContest(const ScriptValue& choice) {
    // A click during an attempt is ignored. It would clear the busy flag and replace the stored
    // list of rooms that are still to be tried.
    if (!m_wait.IsBusy()) m_wait.Join(choice);
}

}
