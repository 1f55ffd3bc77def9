/*
 * Runs the life of a game's room on the client: it finds the room in the list, joins it, passes
 * the outcome on to the game's screens, and leaves it. Join and Leave act through User, while
 * OnJoined, OnJoinFailed and OnLeft take the results and hand them to the Tell functions, which
 * send events. Received commands wait in a queue meanwhile. The platform's models are fetched anew
 * for each request, and a request is skipped if its model is absent.
 */
#include "games/table/room/GameManager.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/store/CollapseView.h"
#include "models/PokerServiceManager.h"
#include "models/contests/PassMessageModel.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "models/table/BroadcastModel.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace Table {
namespace {

using engine::Events;
using PvMobile::GameClientId, PvMobile::LoadingView, PvMobile::User;

Pv2::PokerServiceManager& Services() { return *Pv2::PokerServiceManager::Instance(); }
std::uint16_t GameIdOf(GameClientId id) { return PvMobile::CrossGame::Instance()->GetGameId(id); }

// Loading::None matches no case and leaves the loading view as it is.
void Show(Loading form) {
    LoadingView& view = *LoadingView::Instance();
    if (form == Loading::Translucent) view.AlphaLoading();
    if (form == Loading::Opaque) view.Loading();
    if (form != Loading::Download) return;
    view.DownloadLoading();
    view.SetDownloadTip(PvMobile::TipType::EnterGame);
}

template <class Event>
Event Named(Event event, const std::string& name) {
    // An event that already has a name keeps it, so a game can choose its own names in its row.
    return event.name.empty() ? event.Named(name) : event;
}

void RequestBoxMission(std::uint16_t gameId) {
    const auto missions = Services().GetBoxMissionModel();
    if (!missions) return;
    missions->Clear();
    missions->RequestBoxMission(gameId);
}

}

// Client id 7 gives the default names GAME_7_JOINED, GAME_7_JOIN_FAILED and GAME_7_LEFT. The class
// must declare m_row, m_eventNames and m_events in this order, because members are initialised in
// the order of declaration and the events read the names.
GameManager::GameManager(const ManagerRow& row)
    : m_row(row),
      m_eventNames{Velkor::Sprintf("GAME_%d_JOINED", row.clientId), Velkor::Sprintf("GAME_%d_JOIN_FAILED", row.clientId),
                   Velkor::Sprintf("GAME_%d_LEFT", row.clientId)},
      m_events{Named(row.events.joined, m_eventNames[0]), Named(row.events.joinFailed, m_eventNames[1]),
               Named(row.events.left, m_eventNames[2])} {}

// --- Rooms

const Pv2::ThemeInfo* GameManager::FindTheme(const std::string& name) const {
    // The result points into m_themes, so it is valid only until OnFoundThemes replaces the list.
    const auto found = std::ranges::find(m_themes, name, &Pv2::ThemeInfo::themeName);
    return found == m_themes.end() ? nullptr : &*found;
}

bool GameManager::ReadCustomInfo(const Pv2::ThemeInfo& theme, Velkor::RecordRef setting) {
    try {
        // Reading reports bad or missing data by an exception, which ends here. After a false
        // result the caller must not rely on the setting.
        Velkor::MemoryReader reader(theme.customStatus.Bytes());
        Velkor::ReadFields(reader, setting);
        return true;
    } catch (const std::exception&) {
        Velkor::Trace::WriteInfo("%s has no GameCustomInfo!", theme.themeName);
        return false;
    }
}

void GameManager::Join(const std::string& themeName, Loading loading) {
    Show(loading);
    User().Join(m_row.clientId, themeName, GetRelease());
    // Fetched after the call of Join, so that it is the game client of this attempt. IsWanted
    // compares it with the current one.
    m_wanted = User().GetGameClient(m_row.clientId);
}

bool GameManager::IsJoined() const { return User().IsJoined(m_row.clientId); }

// Asks the game client itself, because the notification that the join failed or the room was left can get lost when the stage changes.
// The slot machine joins Big Two's rooms, too: then the current game client isn't the one of our last join.
bool GameManager::IsWanted() const {
    const auto room = m_wanted.lock();
    // False if the client of our last join is gone, has been replaced by another one, or has left
    // its room.
    if (!room || room != User().GetGameClient(m_row.clientId) || room->IsLeft()) return false;
    // UNJOINED counts as wanted, because the answer to the join is still to come. Any other result
    // except success means that the attempt is over.
    return room->GetJoinResult() == Pv2::USER_JOIN_GAME_UNJOINED || room->GetJoinResult() == Pv2::USER_JOIN_GAME_SUCCESS;
}

void GameManager::Leave() {
    // Forgotten before the room is left, so that IsWanted is false from here on, whenever the
    // notification arrives.
    m_wanted.reset();
    User().Leave(m_row.clientId);
}

void GameManager::OnJoined() {
    TraceStep("OnJoined");
    // The marquee is connected before the screens hear of the join. OnLeft undoes this in the same
    // order: first the marquee, then the screens.
    if (const auto broadcasts = Services().GetBroadcastModel())
        broadcasts->SetPassCommandHandler(User().GetGameClient(m_row.clientId).get());
    TellJoined();
}

void GameManager::OnJoinFailed(Pv2::UserJoinGameResult result) {
    TraceStep("OnJoinFailed");
    TellJoinFailed(result);
}

void GameManager::OnLeft(Pv2::LeaveGameReason reason) {
    TraceStep("OnLeft");
    if (const auto broadcasts = Services().GetBroadcastModel())
        broadcasts->ResetPassCommandHandler(User().GetGameClient(m_row.clientId).get());
    TellLeft(reason);
}

void GameManager::TellJoined() { Events::Send(m_events.joined); }

void GameManager::TellJoinFailed(Pv2::UserJoinGameResult result) { Events::Send(m_events.joinFailed, static_cast<int>(result)); }

void GameManager::TellLeft(Pv2::LeaveGameReason reason) { Events::Send(m_events.left, static_cast<int>(reason)); }

void GameManager::TraceStep(const char* step) const {
    if (m_row.traceName) Velkor::Trace::WriteInfo("%s %s", m_row.traceName, step);
}

// --- Commands

void GameManager::OnCommand(const Pv2::Command& command) {
    // With a limit of 3 and 3 commands waiting, the oldest is dropped and the new one makes 3
    // again. One removal is enough, since each call adds only one command.
    if (Pv2::Command oldest; m_row.queueLimit != 0 && m_commandQueue.Size() >= m_row.queueLimit) m_commandQueue.TryPopFront(oldest);
    m_commandQueue.PushBack(command);
}

void GameManager::SendCommand(const Pv2::Command& command) { User().SendCommand(m_row.clientId, command); }

// --- Services

void GameManager::SendRequestPassMsg(GameClientId id) {
    if (const auto contests = Services().GetPassMessageModel()) contests->RequsetPreRankingInfo(GameIdOf(id));
}

void GameManager::SendRequestPrizeActivity(GameClientId id) {
    const auto prizes = Services().GetPrizeActivityModel();
    if (!prizes) return;
    prizes->Clear();
    prizes->RequestIsHavePrizeActivity(GameIdOf(id));
}

void GameManager::SendRequestBoxMission(GameClientId id) { RequestBoxMission(GameIdOf(id)); }

void GameManager::RequestRoomServices() {
    // Asks by the id of the room, whereas SendRequestPrizeActivity asks by the id of the game.
    if (const auto prizes = Services().GetPrizeActivityModel()) {
        prizes->Clear();
        prizes->RequestByThemeId(User().GetThemeId(m_row.clientId));
    }
    RequestBoxMission(User().GetGameId(m_row.clientId));
}

// --- Money

std::int32_t GameManager::Money() { return static_cast<std::int32_t>(User().GetMoney()); }

void GameManager::OnClickRefillCoin(engine::Object*) { Events::Send(PvMobile::LobbyEvent::kDeposit); }

void GameManager::AskToRefill(const std::string& text) { PvMobile::AskPlayer(text, {this, &GameManager::OnClickRefillCoin}); }

void GameManager::OfferRecharge(std::int32_t missing, const std::string& text) {
    // A missing amount of zero or less means that money isn't what keeps the player out at the
    // lower end, so the message about the maximum is shown and no offer is made.
    if (missing <= 0) return PvMobile::TellPlayer(PvMobile::SystemMessage::GetJoinResult(Pv2::USER_JOIN_GAME_MONEY_IS_ABOVE_MAXIMUM));
    if (!PvMobile::CollapseView::GetInstance()->Show(missing, "", true)) AskToRefill(text);
}

}
