/*
 * Carries the player's way into and out of a mahjong room. A request remembers the chosen room,
 * finds its theme among those the server listed, checks its custom data and joins. The results
 * come back through `TellJoined`, `TellJoinFailed` and `TellLeft`, which pass them on as events
 * and to the listener, if one is set. The remembered room also supplies the stakes for
 * `SendAllocateAssign`, so a room must be chosen before a table can be requested.
 */
#include "games/mahjong/room/CommandMgr.h"

#include <algorithm>

#include "app/gateway/GameStageId.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyLayerType.h"
#include "bridges/LuaPlayerInfo.h"
#include "engine/Loop.h"
#include "games/mahjong/room/Events.h"
#include "games/mahjong/wire/Career.h"
#include "games/mahjong/wire/Codes.h"
#include "games/mahjong/wire/RoomRecords.h"
#include "lobby/hosted/CrossGame.h"
#include "models/PokerServiceManager.h"
#include "models/missions/PrizeActivityModel.h"
#include "net/PlatformGames.h"
#include "script/LuaConnecter.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace LumoMJ {
namespace {

using namespace PvMobile;
using engine::Events;

constexpr Pv2::Poker::LobbyId kLobbyId{16};

constexpr Table::RoomListRow kRow{
    .manager = {.clientId = GameClient::Mahjong, .release = {1, 3, 0}, .traceName = "LumoMJ", .loading = Table::Loading::Opaque},
    .gameId = Pv2::PlatformGame::Mahjong,
    .title = "麻將",
    .preferredRoom = "MJ_303",
};

bool IsAtContests() { return UserApplication::sharedUserApplication()->m_lobbyLayerType == LOBBY_LAYER_MJ_CONTEST; }

}

// The cast also gives null if the manager registered for mahjong is of another class, so callers
// must check the result.
engine::Strong<CommandMgr> CommandMgr::Registered() {
    return dynamic_cast<CommandMgr*>(CrossGame::Instance()->GetCommandMgr(GameClient::Mahjong).Get());
}

CommandMgr::CommandMgr() : RoomListManager(kRow) {}

// --- Rooms

void CommandMgr::OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) {
    RoomListManager::OnFoundThemes(themes);
    // The base class takes in the themes first, so a listener that asks the manager about them
    // finds the new list.
    if (m_callbacks) m_callbacks->OnFoundTheme(themes);
}

bool CommandMgr::ReadSetting(const Pv2::ThemeInfo& theme, Pv2::Poker::ComplexSetting& setting) {
    Mj::GameCustomInfo info;
    // Returns before `setting` is touched, so a theme with unreadable data leaves it as it was.
    if (!ReadCustomInfo(theme, info)) return false;
    setting.lobbyId = kLobbyId;
    setting.isAutoAllocate = true;
    setting.serverInfoList = std::move(info.servers);
    return true;
}

std::int32_t CommandMgr::GateOf(const Pv2::Poker::ComplexSetting& setting) const {
    // Compares the servers by `coinLimit` alone: limits of 500, 200 and 1000 give 200. An empty
    // list gives the end iterator, which must not be read, so the result is then 0.
    const auto cheapest = std::ranges::min_element(setting.serverInfoList, {}, &Mj::MobileGameServerInfo::coinLimit);
    return cheapest == setting.serverInfoList.end() ? 0 : static_cast<std::int32_t>(cheapest->coinLimit);
}

bool CommandMgr::TakeSetting(const Pv2::ThemeInfo& theme) {
    Mj::GameCustomInfo info;
    // Only tests whether the data can be read; what was read is dropped.
    return ReadCustomInfo(theme, info);
}

void CommandMgr::OnRoomChosen(const BasicThemeData*) { engine::Log("[Zyn][LumoMJ] join themeName:" + m_joinedTheme.themeName); }

void CommandMgr::RequestJoinGame(const BasicThemeData& room) {
    // Stored before the attempt, so `getThemeData` returns this room even if joining fails. After
    // a failure the room list must accept taps again, as no later event would unlock it.
    m_joinThemeData = room;
    if (!JoinRoom(room)) OpenTouchThemeFlag();
}

bool CommandMgr::JoinRoom(const BasicThemeData& room) {
    if (!room.isEnable && !room.Takes(Money())) {
        AskToRefill(BankruptcyText());
        return false;
    }
    const Pv2::ThemeInfo* theme = FindTheme(room.themeInfo.themeName);
    // Only a theme that isn't in the list brings up the maintenance notice. One with unreadable
    // data fails without it.
    if (!theme) ShowMaintenance();
    if (!theme || !TakeSetting(*theme)) return false;
    // `Join` takes the name from this copy, and `OnRoomChosen` logs it from there.
    m_joinedTheme = *theme;
    Join(m_joinedTheme.themeName, Table::Loading::Translucent);
    return true;
}

void CommandMgr::SetJoinThemeData(const BasicThemeData& room) {
    m_joinThemeData = room;
    // If the theme isn't in the list, the one joined before stays in `m_joinedTheme`, while
    // `m_joinThemeData` is already the new room.
    if (const Pv2::ThemeInfo* theme = FindTheme(room.themeInfo.themeName)) m_joinedTheme = *theme;
}

void CommandMgr::OpenTouchThemeFlag() { LuaConnecter::GetInstance()->TryLuaCall("LumoMjLayer", "OpenTouchThemeFlag"); }

// --- Results of joining and leaving

void CommandMgr::TellJoined() {
    Events::Send(IsAtContests() ? RoomEvent::kContestJoined : RoomEvent::kJoined);
    if (m_callbacks) m_callbacks->OnJoined();
}

void CommandMgr::TellJoinFailed(Pv2::UserJoinGameResult result) {
    Events::Send(IsAtContests() ? RoomEvent::kContestJoinFailed : RoomEvent::kJoinFailed);
    if (m_callbacks) m_callbacks->OnJoinFailed(result);
}

void CommandMgr::TellLeft(Pv2::LeaveGameReason reason) {
    // Comes before the event and the listener, so both find the manager already cleared.
    Clear();
    // A reason of zero means there is nothing to tell the player, so the loading view and the
    // message are left alone.
    if (reason != Pv2::LeaveGameReason{}) {
        LoadingView::Instance()->UnLoading();
        TellNews(SystemMessage::GetLeaveReason(reason));
    }
    Events::Send(RoomEvent::kLeft);
    OpenTouchThemeFlag();
    if (m_callbacks) m_callbacks->OnLeft(reason);
}

// --- Requests

void CommandMgr::SendRequestCancelAllocate() { SendCommand({Mj::ClientCode::CancelAssign, Mj::CancelAssign{}}); }

void CommandMgr::SendAllocateAssign() {
    const BasicThemeData& room = m_joinThemeData;
    // An empty name means that no room has been chosen yet, so nothing is sent.
    if (room.themeInfo.themeName.empty()) return;
    // The room's `score` travels as `tai`. A room without a list of times sends 0 seconds,
    // otherwise the first entry counts.
    SendCommand({Mj::ClientCode::Assign, Mj::AssignRequest{.dei = static_cast<std::uint32_t>(room.dei),
                                                           .tai = static_cast<std::uint32_t>(room.score),
                                                           .rounds = room.roundNum,
                                                           .turnSeconds = room.time.empty() ? 0 : room.time.front(),
                                                           .changeCards = room.isChangeThree}});
}

void CommandMgr::SendRequestPrizeActivity(GameClientId id) {
    const auto prizes = Pv2::PokerServiceManager::Instance()->GetPrizeActivityModel();
    if (!prizes) return;
    // Empties the model before the request, so prizes fetched earlier aren't taken for the answer.
    prizes->Clear();
    prizes->RequestByGameId(CrossGame::Instance()->GetGameId(id));
}

void CommandMgr::ReadCareer(Velkor::MemoryReader& reader) {
    // Makes a new object instead of overwriting the old one, so whoever still holds the earlier
    // career keeps it unchanged.
    m_career = std::make_shared<Mj::UserGameCareer>(reader.ReadObject<Mj::UserGameCareer>());
    LuaPlayerInfo::GetInstance()->SetStarRecordData(m_career);
}

}
