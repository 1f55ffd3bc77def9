/*
 * Keeps the lobby's catalogue of games, filled from JSON answers of the script, and passes
 * platform traffic to one command manager per game. The script file has to run first, since the
 * catalogue is read by calling functions in its table. Lookups go from a game id, game number or
 * page type to copied records, and fall back to default values or `GameClient::None`. Requests
 * turn a game id into the platform's name for the game; replies that carry only a name are matched
 * back to a game here. A notification for a game without a manager goes no further.
 */
#include "lobby/hosted/CrossGame.h"

#include <algorithm>

#include "app/gateway/UserApplication.h"
#include "app/names/SharedNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "core/trace/Trace.h"
#include "net/records/BaseRecords.h"
#include "net/records/ThemeInfo.h"
#include "script/LuaConnecter.h"
#include "script/LuaJson.h"

namespace PvMobile {
namespace {

constexpr char kTable[] = "CrossGame";

// Copies the keys out of a snapshot, so a caller can erase entries from the map while it loops
// over the result.
template <class Map>
std::vector<GameClientId> Keys(const Map& map) {
    std::vector<GameClientId> keys;
    for (const auto& [key, value] : map.GetPairsSnapshot()) keys.push_back(key);
    return keys;
}

}

void CrossGame::Initailize() {
    m_joinedGameClientId = m_findGameClientId = GameClient::None;
    // Used as an index below: false picks entry 0 of the script paths and true picks entry 1.
    const bool isReview = IsAppleTest();
    LuaConnecter::GetInstance()->ExecuteLuaFile(LOBBY_SCRIPT_PATHS[isReview].crossGame);
    InitUsedGameList();
    // Has to follow `InitUsedGameList`, which empties `m_usedGames` and would drop the games added
    // here.
    AddNewUsedGameList();
    InitLobbyLayerList();
    InitPopoverLayerList();
}

// Relies on the script file that `Initailize` has already run; it neither runs it again nor asks
// for the new games.
void CrossGame::UpdateCrossGameData() {
    InitUsedGameList();
    InitLobbyLayerList();
    InitPopoverLayerList();
}

void CrossGame::InitUsedGameList() {
    // Emptied before the script is asked, so a game that the script no longer lists disappears,
    // and so does one added through `AddCrossGameObject`.
    m_usedGames.Clear();
    CrossGameList games;
    AskLuaJson(kTable, "GetCrossGameList", ConfigCross::GAME_ID, "CrossGameList", games);
    for (const CrossGameObject& game : games.gameList) AddCrossGameObject(game);
}

void CrossGame::AddNewUsedGameList() {
    CrossGameList games;
    AskLuaJson(kTable, "GetNewCrossGameList", ConfigCross::GAME_ID, "CrossGameList", games);
    for (const CrossGameObject& game : games.gameList) {
        // `Insert` succeeds only for an id that isn't in the catalogue yet. A game that
        // `GetCrossGameList` has already delivered therefore keeps its first record and isn't
        // counted as new.
        if (m_usedGames.Insert(game.gameClientId, game)) m_newGames.InsertOrUpdate(game.gameClientId, game);
    }
}

void CrossGame::InitLobbyLayerList() {
    LobbyLayerList layers;
    AskLuaJson(kTable, "GetLobbyLayerList", nullptr, "LobbyLayerList", layers);
    // Pages are merged by game id: if the script lists the same id twice, the later entry wins,
    // and entries from an earlier call stay until they are overwritten.
    for (const LobbyLayerObject& layer : layers.layerList) m_lobbyLayers.InsertOrUpdate(layer.gameClientId, layer);
}

void CrossGame::InitPopoverLayerList() {
    PopoverLayerList layers;
    AskLuaJson(kTable, "GetPopoverLayerList", nullptr, "PopoverLayerList", layers);
    // The key is the page type, not a game id, so there is one pop-over for each type.
    for (const PopoverLayerObject& layer : layers.layerList) m_popoverLayers.InsertOrUpdate(layer.layerType, layer);
}

void CrossGame::AddCrossGameObject(const CrossGameObject& game) { m_usedGames.InsertOrUpdate(game.gameClientId, game); }

std::vector<GameClientId> CrossGame::GetGameClientIdList() const { return Keys(m_usedGames); }
std::vector<GameClientId> CrossGame::GetNewGameClientIdList() const { return Keys(m_newGames); }

// The result of `Find` isn't needed: for an unknown id `game` keeps its defaults, such as game
// number 0xFFFF, kind -3 and an empty name. The getters below inherit this, so callers that must
// tell an unknown game apart should ask `Contains` first.
CrossGameObject CrossGame::GetGame(GameClientId id) const {
    CrossGameObject game;
    m_usedGames.Find(id, game);
    return game;
}
std::string CrossGame::GetGameName(GameClientId id) const { return GetGame(id).gameName; }
std::wstring CrossGame::GetGameTitle(GameClientId id) const { return GetGame(id).gameTitle; }
std::uint16_t CrossGame::GetGameId(GameClientId id) const { return GetGame(id).gameId; }
std::int16_t CrossGame::GetGameKind(GameClientId id) const { return GetGame(id).gameKind; }

LobbyLayerObject CrossGame::GetLayer(GameClientId id) const {
    LobbyLayerObject layer;
    m_lobbyLayers.Find(id, layer);
    return layer;
}
LOBBY_LAYER_TYPE CrossGame::GetLobbyType(GameClientId id) const { return GetLayer(id).layerType; }
std::string CrossGame::GetLayerName(GameClientId id) const { return GetLayer(id).layerName; }
std::int32_t CrossGame::GetAmusementGameType(GameClientId id) const { return GetLayer(id).gameType; }

// Searches by value, because the map is keyed by client id. An unknown number gives
// `GameClient::None`, which callers here pass on to `GetCommandMgr`.
GameClientId CrossGame::GetGameClientId(std::uint16_t gameId) const {
    for (const CrossGameObject& game : m_usedGames.GetValuesSnapshot()) {
        if (game.gameId == gameId) return game.gameClientId;
    }
    return GameClient::None;
}
GameClientId CrossGame::GetGameClientId(LOBBY_LAYER_TYPE type) const {
    for (const LobbyLayerObject& layer : m_lobbyLayers.GetValuesSnapshot()) {
        if (layer.layerType == type) return layer.gameClientId;
    }
    return GameClient::None;
}
bool CrossGame::ContainsLayerType(LOBBY_LAYER_TYPE type) const {
    const auto layers = m_lobbyLayers.GetValuesSnapshot();
    return std::any_of(layers.begin(), layers.end(), [&](const LobbyLayerObject& layer) { return layer.layerType == type; });
}
bool CrossGame::ContainsGameType(std::int32_t gameType) const {
    const auto layers = m_lobbyLayers.GetValuesSnapshot();
    return std::any_of(layers.begin(), layers.end(), [&](const LobbyLayerObject& layer) { return layer.gameType == gameType; });
}

std::vector<std::string> CrossGame::GetFileList(GameClientId id) const {
    FileList files;
    AskLuaJson(kTable, "GetFileList", id, "FileList", files);
    return files.list;
}

Pv2::ReleaseVersion CrossGame::GetGameReleaseVersion(GameClientId id) const {
    CrossGameVersion version;
    AskLuaJson(kTable, "GetGameReleaseVersion", id, "CrossGameVersion", version);
    // Only phases 0 to 3 are accepted. Phase 2 with number 15 gives {1, 2, 15}, while phase 4 or
    // -1 gives {1, 0, 0} and the number is ignored. The check also keeps a negative phase from
    // becoming a huge unsigned value.
    if (version.phase < 0 || version.phase > 3) return {1, 0, 0};
    return {1, static_cast<std::uint32_t>(version.phase), static_cast<std::uint32_t>(version.number)};
}

bool CrossGame::IsJson(GameClientId id) const { return LuaConnecter::GetInstance()->TryLuaCall(kTable, "GetIsJson", id).ToBool(); }

// Command managers

void CrossGame::AddCommandMgr(GameClientId id, engine::Strong<ICommandMgr> manager) {
    engine::Strong<ICommandMgr> old;  // released at the end of this function, after the new manager has taken its place
    // The old entry has to go first, because `Insert` doesn't replace an entry that exists.
    m_commandMgrs.FindAndErase(id, old);
    m_commandMgrs.Insert(id, std::move(manager));
}

engine::Strong<ICommandMgr> CrossGame::GetCommandMgr(GameClientId id) const {
    engine::Strong<ICommandMgr> manager;
    m_commandMgrs.Find(id, manager);
    return manager;
}

void CrossGame::Clear() { m_commandMgrs.Clear(); }

void CrossGame::ClearAndReserve(GameClientId keep) {
    for (const GameClientId id : Keys(m_commandMgrs)) {
        // Declared inside the loop, so each removed manager is released at the end of its own
        // round, after the map has let go of it.
        engine::Strong<ICommandMgr> old;
        if (id != keep) m_commandMgrs.FindAndErase(id, old);
    }
}

// Afterwards `Contains` is false for each id, so career requests and room replies are ignored
// until the catalogue is filled again.
void CrossGame::Reset() {
    Clear();
    m_usedGames.Clear();
}

// Requests

void CrossGame::FindThemes(GameClientId id) {
    // Remembered for `OnFoundThemes`. There is only one slot, so a second request replaces the
    // first, and a reply with the first game's name is then dropped.
    m_findGameClientId = id;
    User().FindThemes(GetGameName(id));
}

void CrossGame::QueryCareerStats(GameClientId id) const {
    // For a game outside the catalogue the name would be empty, so no request is sent.
    if (Contains(id)) User().QueryCareerStats(GetGameName(id));
}

bool CrossGame::CheckGameThemeInfo(std::uint16_t gameId) const {
    const GameClientId id = GetGameClientId(gameId);
    const auto manager = GetCommandMgr(id);
    Velkor::Trace::WriteInfo("[%s] tempFlag1:%d, GetGameClientId( gameId ):%d , gameId:%d", "CheckGameThemeInfo", manager != nullptr, id,
                             gameId);
    return manager && manager->CheckThemeInfo();
}

void CrossGame::JoinOptimalTheme(GameClientId id) const {
    if (const auto manager = GetCommandMgr(id)) manager->JoinOptimalTheme();
}

void CrossGame::RequestJoinGame(std::uint16_t gameId, const BasicThemeData& theme) const {
    if (const auto manager = GetCommandMgr(GetGameClientId(gameId))) manager->RequestJoinGame(theme);
}

// Asks only about games that have a manager. With no managers both this and `IsLeft` return false,
// so neither can stand in for the negation of the other.
bool CrossGame::IsJoined() const {
    const auto ids = Keys(m_commandMgrs);
    return std::any_of(ids.begin(), ids.end(), [](GameClientId id) { return User().IsJoined(id); });
}
bool CrossGame::IsLeft() const {
    const auto ids = Keys(m_commandMgrs);
    return std::any_of(ids.begin(), ids.end(), [](GameClientId id) { return User().IsLeft(id); });
}

// Called by `GameApp`

void CrossGame::CommandProcess(StageBase*) {
    for (const CrossGameObject& game : m_usedGames.GetValuesSnapshot()) {
        Pv2::Command command;
        // Takes at most one command per game in each call, so a game with a long queue doesn't
        // hold up the others. Games outside the catalogue aren't polled.
        if (User().CommandProcess(game.gameClientId, command)) OnCommand(game.gameClientId, command);
    }
}

void CrossGame::OnJoined(GameClientId id) {
    // Set before the manager is told, so code that runs in its `OnJoined` already sees the new
    // game. It is set even if the game has no manager.
    m_joinedGameClientId = id;
    if (const auto manager = GetCommandMgr(id)) manager->OnJoined();
}

void CrossGame::OnJoinFailed(GameClientId id, Pv2::UserJoinGameResult result) {
    if (const auto manager = GetCommandMgr(id)) manager->OnJoinFailed(result);
}

void CrossGame::OnLeft(GameClientId id, Pv2::LeaveGameReason reason) {
    if (m_joinedGameClientId == id) m_joinedGameClientId = GameClient::None;  // the player may already have joined another game
    // This strong reference keeps the manager alive through both calls below, even if its `OnLeft`
    // leads to its removal from the map.
    const auto manager = GetCommandMgr(id);
    if (!manager) return;
    manager->OnLeft(reason);
    manager->Clear();
}

void CrossGame::OnCommand(GameClientId id, const Pv2::Command& command) {
    if (const auto manager = GetCommandMgr(id)) manager->OnCommand(command);
}

void CrossGame::OnFoundThemes(const std::string& gameName, const std::vector<Pv2::ThemeInfo>& themes) {
    // The reply names the game but carries no client id, so it is accepted only if it fits the
    // latest request.
    if (!Contains(m_findGameClientId) || GetGameName(m_findGameClientId) != gameName) return;
    const auto manager = GetCommandMgr(m_findGameClientId);
    if (!manager) return;
    // Set even for an empty list, so a page that waits for this flag, such as `CrossGameLayer`,
    // goes on when there are no rooms.
    manager->SetRecvThemeInfo(true);
    manager->OnFoundThemes(themes);
}

void CrossGame::OnReplyCareerStats(const Pv2::CareerStats& stats) {
    for (const CrossGameObject& game : m_usedGames.GetValuesSnapshot()) {
        // The reply is matched by name. If several games share the name, those without a manager
        // are passed over and the first one with a manager gets the statistics.
        if (game.gameName != stats.gameName) continue;
        if (const auto manager = GetCommandMgr(game.gameClientId)) {
            manager->OnReplyCareerStats(stats);
            return;
        }
    }
}

}
