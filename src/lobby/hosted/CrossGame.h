#pragma once
#include "core/Singleton.h"
#include "core/guarded/ConcurrentMap.h"
#include "lobby/hosted/CrossGameRecords.h"
#include "lobby/hosted/ICommandMgr.h"
#include "net/settings/ReleaseVersion.h"

namespace PvMobile {

class StageBase;

/// The lobby's catalogue of games, which comes from the script "CrossGame", and the games' command managers. It forwards a game's commands
/// and notifications from the platform to the game's command manager. Main thread only.
class CrossGame {
public:
    static CrossGame* Instance() { return Velkor::Singleton<CrossGame>::Instance(); }

    // The catalogue
    void Initailize();           // runs the script and reads the catalogue; called when the user client has connected
    void UpdateCrossGameData();  // asks the script for the catalogue again
    void AddCrossGameObject(const CrossGameObject& game);
    bool Contains(GameClientId id) const { return m_usedGames.Contains(id); }
    std::vector<GameClientId> GetGameClientIdList() const;
    std::vector<GameClientId> GetNewGameClientIdList() const;  // the games that the script lists as new

    // Facts about one game. If the catalogue doesn't have the game, these functions return the default values of CrossGameRecords.h.
    std::string GetGameName(GameClientId id) const;
    std::wstring GetGameTitle(GameClientId id) const;
    std::uint16_t GetGameId(GameClientId id) const;
    std::int16_t GetGameKind(GameClientId id) const;
    LOBBY_LAYER_TYPE GetLobbyType(GameClientId id) const;
    std::string GetLayerName(GameClientId id) const;
    std::int32_t GetAmusementGameType(GameClientId id) const;
    GameClientId GetGameClientId(std::uint16_t gameId) const;
    GameClientId GetGameClientId(LOBBY_LAYER_TYPE type) const;
    bool ContainsLayerType(LOBBY_LAYER_TYPE type) const;
    bool ContainsGameType(std::int32_t gameType) const;
    bool ContainsPopoverLayer(LOBBY_LAYER_TYPE type) const { return m_popoverLayers.Contains(type); }
    bool GetPopoverLayerObject(LOBBY_LAYER_TYPE type, PopoverLayerObject& out) const { return m_popoverLayers.Find(type, out); }

    // These functions ask the script "CrossGame" each time.
    std::vector<std::string> GetFileList(GameClientId id) const;
    Pv2::ReleaseVersion GetGameReleaseVersion(GameClientId id) const;
    bool IsJson(GameClientId id) const;  // true if the content of the game's commands is a JSON text

    // Command managers. After one is replaced or removed here, it still exists as long as a page or its `LayerFacade` uses it.
    void AddCommandMgr(GameClientId id, engine::Strong<ICommandMgr> manager);
    engine::Strong<ICommandMgr> GetCommandMgr(GameClientId id) const;  // null if there is none
    bool ContainsCommandMgr(GameClientId id) const { return m_commandMgrs.Contains(id); }
    void Clear();
    void ClearAndReserve(GameClientId keep);
    void Reset();  // forgets the managers, and the games of `GetGameClientIdList`

    // Requests to the platform, and what the player has joined
    void FindThemes(GameClientId id);
    void QueryCareerStats(GameClientId id) const;
    bool CheckGameThemeInfo(std::uint16_t gameId) const;
    void JoinOptimalTheme(GameClientId id) const;
    void RequestJoinGame(std::uint16_t gameId, const BasicThemeData& theme) const;
    bool IsJoined() const;  // true if the player has joined any game that has a command manager
    bool IsLeft() const;
    /// Returns the game that the player joined last, or `GameClient::None` once the platform has reported that they left
    /// it. This report can get lost when the stage changes.
    GameClientId GetJoinedGameClientId() const { return m_joinedGameClientId; }

    // Called by `GameApp`
    void CommandProcess(StageBase* stage = nullptr);  // called regularly; forwards one command for each game
    void OnJoined(GameClientId id);
    void OnJoinFailed(GameClientId id, Pv2::UserJoinGameResult result);
    void OnLeft(GameClientId id, Pv2::LeaveGameReason reason);
    void OnCommand(GameClientId id, const Pv2::Command& command);
    void OnFoundThemes(const std::string& gameName, const std::vector<Pv2::ThemeInfo>& themes);
    void OnReplyCareerStats(const Pv2::CareerStats& stats);

private:
    void InitUsedGameList();
    void AddNewUsedGameList();
    void InitLobbyLayerList();
    void InitPopoverLayerList();
    CrossGameObject GetGame(GameClientId id) const;
    LobbyLayerObject GetLayer(GameClientId id) const;

    GameClientId m_joinedGameClientId = GameClient::None;
    GameClientId m_findGameClientId = GameClient::None;  // the game whose rooms were requested last
    // Code that loops over these maps may add or remove entries meanwhile. It loops over a snapshot, which doesn't change.
    Velkor::ConcurrentMap<GameClientId, engine::Strong<ICommandMgr>> m_commandMgrs;
    Velkor::ConcurrentMap<GameClientId, CrossGameObject> m_usedGames;
    Velkor::ConcurrentMap<GameClientId, CrossGameObject> m_newGames;
    Velkor::ConcurrentMap<GameClientId, LobbyLayerObject> m_lobbyLayers;
    Velkor::ConcurrentMap<LOBBY_LAYER_TYPE, PopoverLayerObject> m_popoverLayers;
};

}
