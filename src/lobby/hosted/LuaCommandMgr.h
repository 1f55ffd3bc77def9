#pragma once
#include "app/gateway/GameClientId.h"
#include "app/names/LobbyLayerType.h"
#include "lobby/hosted/ICommandMgr.h"
#include "net/records/ThemeInfo.h"
#include "script/commands/LuaCommandModel.h"

namespace PvMobile {

/// The command manager of a game that a script draws. It passes notifications and commands to the script's model (see `LuaCommandModel`),
/// which also chooses the room, except in games that the catalogue lists as new.
class LuaCommandMgr : public ICommandMgr {
public:
    /// `json` is true if the content of each command is a JSON text.
    static engine::Strong<LuaCommandMgr> Create(GameClientId id, bool json);
    LuaCommandMgr(GameClientId id, bool json);

    // Rooms
    void OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) override;
    bool CheckThemeInfo() override { return !m_themes.empty(); }
    engine::ScriptValue GetLuaThemeInfo();  // the rooms as a table; nil if their settings can't be read
    std::string GetOptimalTheme();          // name of the room that the script chooses; empty if there is none
    bool GetOptimalTheme(Pv2::ThemeInfo& out) override;
    int GetLowerGate();  // the money that a player needs for the cheapest room

    // Joining
    bool JoinOptimalTheme() override;  // returns false if no room can be joined; the player then sees a message or an offer of coins
    void Join(const std::string& themeName);
    void OnJoined() override;
    void OnJoinFailed(Pv2::UserJoinGameResult result) override;
    void OnLeft(Pv2::LeaveGameReason reason) override;

    // Commands
    void OnCommand(const Pv2::Command& command) override { m_commandQueue.PushBack(command); }
    bool ProcessCommnad(Pv2::Command& out) override;  // also passes the command to the script
    void Clear() override { m_commandQueue.Clear(); }

    // Facts from the catalogue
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

/// Returns a room's data as a table for scripts, without the part whose format only the game knows.
engine::ScriptValue ToThemeTable(const Pv2::ThemeInfo& theme);

}
