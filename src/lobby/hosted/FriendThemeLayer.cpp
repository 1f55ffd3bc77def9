/*
 * Runs the script-drawn page for tables among friends and links it to the platform. `Create`
 * registers the functions that the script may call and then starts the download of its files; the
 * script runs after that. The script picks a command manager with `SaveCommandMgr`, which makes
 * this page the receiver of its callbacks, and the page hands rooms, failures, leave reports and
 * commands back to the script. `m_joinGameClientId` marks the game being joined or played, and is
 * reset when joining fails or the player leaves.
 */
#include "lobby/hosted/FriendThemeLayer.h"

#include "app/AppHooks.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "core/text/Unicode.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/hosted/LuaCommandMgr.h"
#include "lobby/pages/LayerFacade.h"
#include "lobby/rooms/ThemeInfoManager.h"
#include "net/records/ThemeInfo.h"
#include "ui/Sounds.h"
#include "ui/layers/LoadingView.h"

namespace PvMobile {

using engine::Events;
using engine::ScriptValue;

namespace {

// Lets the script leave out optional numbers: a missing "score" becomes 0.
int NumberOrZero(const ScriptValue& value) { return value.IsNil() ? 0 : value.ToInt(); }

}

FriendThemeLayer* FriendThemeLayer::create() { return MakePage<FriendThemeLayer>(); }

// The command model knows the game only as a byte, so the sending callback turns that byte back
// into a `GameClientId`.
FriendThemeLayer::FriendThemeLayer()
    : SwitchLayerLua("FriendThemeLayer", LOBBY_LAYER_FRIEND_THEME, "Lua/", "FriendTheme/FriendThemeLayer.lua"),
      m_commandModel(
          static_cast<std::uint8_t>(GameClient::FriendTables),
          [](std::uint8_t id, const Pv2::Command& command) { User().SendCommand(GameClientId{id}, command); }, ModelType::Game) {}

// Doesn't need to reset the callback of `m_commandMgr`, which holds it weakly.
FriendThemeLayer::~FriendThemeLayer() { FriendThemeLayer::Destroy(); }

void FriendThemeLayer::Create() {
    LoadingView::Instance()->SetLayerType(getSelfLayerType());
    m_script.Open(GetLayerName(), this);
    m_script.Event("OnClickHideLayer", {this, &FriendThemeLayer::OnClickHideLayer});
    m_script.Event("OnClickAvatarOpen", [] { Events::Send(LobbyEvent::kChangeAvatar); });
    m_script.Function("FindTheme", {this, &FriendThemeLayer::FindTheme});
    m_script.Function("SaveCommandMgr", {this, &FriendThemeLayer::SaveCommandMgr});
    m_script.Function("SetJoinThemeData", {this, &FriendThemeLayer::SetJoinThemeData});
    m_script.Function("JoinGame", {this, &FriendThemeLayer::JoinGame});
    m_script.Function("LeaveGame", [](const ScriptValue& id) { User().Leave(GameClientId{id.ToInt()}); });
    // From then on `LayerProcess` takes no more commands from the manager.
    m_script.Function("Clear", {this, [this] { m_isCleared = true; }});
    m_script.Function("ToPlayStage", [] { ChangeGameAppStage(STAGE_PLAY); });

    // Files are queued before `StartDownload`, and the functions above are registered before it
    // too, so the script finds them when it runs.
    for (const std::string& file : CrossGame::Instance()->GetFileList(GameClient::FriendTables)) AddLoadFile(file);
    StartDownload();
}

void FriendThemeLayer::Destroy() {
    // The script gets its chance to clean up while it is still open, so this has to come before
    // `Close`.
    m_script.Call("Destroy");
    m_script.Close();
}

void FriendThemeLayer::RegisterAndExecuteLua(const std::string& scriptPath, const std::string&) {
    const bool hasRun =
        ScriptHost::Run(scriptPath, "好友廳目前維修中，請靜候片刻，感謝您的耐心等候。", {this, &FriendThemeLayer::OnClickHideLayer});
    // Checked after the run, because the script can set `m_commandMgr` during it by calling
    // `SaveCommandMgr`. The owner is stored in the manager, which can outlive a page, so a player
    // who owns the table gets the table view back on a new page.
    if (hasRun && m_commandMgr && m_commandMgr->GetOwner() == Velkor::NarrowString(User().GetNickname())) {
        // Emptied so that the view isn't opened again the next time the script runs.
        m_commandMgr->SetOwner({});
        m_script.Call("ShowCreateTableView");
    }
    LoadingView::Instance()->UnLoading();
}

void FriendThemeLayer::LayerProcess(float) {
    if (!m_commandMgr || m_isCleared) return;
    const auto isClaimed = [this](const Pv2::Command& command) { return m_script.Call("CheckFriendCommand", command.Type()).ToBool(); };
    // Handles at most one command per call. The script decides by the command's type whether it
    // wants it.
    if (Pv2::Command command; m_commandMgr->TakeFirstCommand(isClaimed, command)) m_commandModel.ProcessLuaGameCommand(command, false);
}

// Functions for the script

void FriendThemeLayer::OnClickHideLayer() {
    PlayClick();
    Events::Send(LobbyEvent::kSwitchLayer, this);
}

void FriendThemeLayer::FindTheme(const ScriptValue& id) {
    // Kept because `OnFoundTheme` receives the rooms without the game they belong to.
    m_foundGameClientId = GameClientId{id.ToInt()};
    CrossGame::Instance()->FindThemes(m_foundGameClientId);
}

void FriendThemeLayer::SaveCommandMgr(const ScriptValue& id) {
    const GameClientId game{id.ToInt()};
    const engine::Strong<ICommandMgr> manager = CrossGame::Instance()->GetCommandMgr(game);
    // Saving the game that is being joined or played again does nothing, so its manager isn't
    // cleared in the middle of it.
    if (game == m_joinGameClientId || !manager) return;
    // The previous manager is detached first, so that it no longer reports to this page. If the
    // script picks the same manager again, it is simply attached anew below.
    if (m_commandMgr) {
        m_commandMgr->Clear();
        m_commandMgr->SetCommandMgrCallback(nullptr);
    }
    m_commandMgr = manager;
    m_commandMgr->Clear();
    m_commandMgr->SetCommandMgrCallback(this);
}

void FriendThemeLayer::SetJoinThemeData(const ScriptValue& table) {
    if (!m_commandMgr) return;
    if (const ScriptValue owner = table.Get("owner")) m_commandMgr->SetOwner(owner.ToText());

    // The script sends only the room's name and the player's choices; the room's own settings come
    // from `ThemeInfoManager`.
    const Pv2::Poker::ExThemeInfo theme = ThemeInfoManager::Instance()->GetExThemeInfo(table.Get("themeName").ToText());
    BasicThemeData data;
    data.themeInfo = theme.info;
    data.lobbyId = theme.setting.lobbyId;
    // True for the values 1 and 3, false for others such as 0 and 2.
    data.isChangeThree = theme.setting.changeThree == 1 || theme.setting.changeThree == 3;
    data.themeGroup = theme.setting.themeGroup;
    data.score = NumberOrZero(table.Get("score"));
    // Stored in one byte, so the script has to keep the number of rounds between 0 and 255.
    data.roundNum = static_cast<std::uint8_t>(NumberOrZero(table.Get("rounds")));
    data.dei = NumberOrZero(table.Get("dei"));
    data.isEnable = data.isJoinable = true;
    m_commandMgr->SetJoinThemeData(data);
}

void FriendThemeLayer::JoinGame(const ScriptValue& table) {
    const std::string themeName = table.Get("themeName").ToText();
    m_joinGameClientId = GameClientId{table.Get("GameClientId").ToInt()};
    User().Join(m_joinGameClientId, themeName, CrossGame::Instance()->GetGameReleaseVersion(m_joinGameClientId));
}

// Callbacks of the command manager

void FriendThemeLayer::OnFoundTheme(const std::vector<Pv2::ThemeInfo>& themes) {
    const ScriptValue list = ScriptValue::NewTable({{"gameClientId", static_cast<std::uint8_t>(m_foundGameClientId)}});
    // Script lists start at 1, so `themes[0]` goes to key 1. The game's id sits in the same table
    // under its own name.
    for (std::size_t i = 0; i < themes.size(); ++i) list.Set(i + 1, ToThemeTable(themes[i]));
    m_script.Call("OnFoundTheme", list);
}

void FriendThemeLayer::OnJoinFailed(Pv2::UserJoinGameResult result) {
    // Reset before the script is told, so its handler can already save this game's manager again.
    m_joinGameClientId = GameClient::None;
    m_script.Call("OnJoinFailed", result);
}

void FriendThemeLayer::OnLeft(Pv2::LeaveGameReason reason) {
    m_script.Call("OnLeft", reason);
    // Reset only after the script's handler, so a `SaveCommandMgr` for this game from inside that
    // handler is still ignored.
    m_joinGameClientId = GameClient::None;
    if (m_commandMgr) m_commandMgr->Clear();
}

}
