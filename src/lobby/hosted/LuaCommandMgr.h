#pragma once
#include "app/gateway/GameClientId.h"
#include "app/names/LobbyLayerType.h"
#include "lobby/hosted/ICommandMgr.h"
#include "net/records/ThemeInfo.h"
#include "script/commands/LuaCommandModel.h"

namespace PvMobile {

/// The command manager of a game that scripts play: what it hears goes to the game's model table, which also chooses the room.
class LuaCommandMgr : public ICommandMgr {
public:
    /// `json`: each command's content is one text.
    static engine::Strong<LuaCommandMgr> Create(GameClientId id, bool json);
    LuaCommandMgr(GameClientId id, bool json);

    // Rooms
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override;
    bool CheckThemeInfo() override { return !m_themes.empty(); }
    engine::ScriptValue GetLuaThemeInfo();  // nil when the script can't read their settings
    std::string GetOptimalTheme();          // the script's choice; empty: none
    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    int GetLowerGate();  // the least money that any room asks for

    // Joining
    bool JoinOptimalTheme() override;  // false: the player has been told why not
    void Join(const std::string& themeName);
    void OnJoined() override;
    void OnJoinFailed(Pv2::UserJoinGameResult result) override;
    void OnLeft(Pv2::LeaveGameReason reason) override;

    // Commands
    void OnCommand(const Pv2::Command& command) override { m_commandQueue.PushBack(command); }
    bool ProcessCommnad(Pv2::Command& out) override;  // hands it to the script, too
    void Clear() override { m_commandQueue.Clear(); }

    // What the catalogue tells of the game
    GameClientId GetGameClientId() const { return m_gameClientId; }
    std::string GetTitle() const;
    LuaTarget GetLuaTarget() const { return m_model.GetGameLuaTarget(); }
    std::string GetFileName() const { return m_model.GetGameFileName(); }
    std::string GetLayerName() const;
    LOBBY_LAYER_TYPE GetLobbyType() const;
    int GetAmusementGameType() const;

private:
    static void SendCommand(std::uint8_t id, const Pv2::Command& command);
    engine::ScriptValue GetCustomStruct() { return m_model.CallModel("GetCustomStruct"); }
    engine::ScriptValue ReadThemes(const engine::ScriptValue& customStruct);
    engine::ScriptValue AskOfThemes(const char* function, bool wantsNumber);
    void OnOpenDepositLayer();

    std::vector<Pv2::ThemeInfo> m_themes;
    const bool m_json;
    const GameClientId m_gameClientId;
    LuaCommandModel m_model;
};

/// What scripts know of a room, without its game's own setting.
engine::ScriptValue ToThemeTable(const Pv2::ThemeInfo& theme);

}
