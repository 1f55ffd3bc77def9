/*
 * Stands between the platform and the script of one game. Incoming rooms are kept in `m_themes`,
 * and their game-specific settings are decoded by a structure that the script itself describes.
 * The script's model then names the room to join, and this code joins it or tells the player why
 * that can't be done. Commands take another path: they wait in the queue until `ProcessCommnad`
 * hands them on, one per call. Joining and leaving also switch the broadcast model's handler for
 * this game's client.
 */
#include "lobby/hosted/LuaCommandMgr.h"

#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "lobby/hosted/CrossGame.h"
#include "lobby/store/CollapseView.h"
#include "models/PokerServiceManager.h"
#include "models/table/BroadcastModel.h"
#include "script/LuaConnecter.h"
#include "script/LuaFields.h"
#include "script/commands/LuaCommandReader.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {
namespace {

using engine::Events;
using engine::ScriptValue;
using Velkor::Trace::WriteInfo;
using Velkor::Trace::WriteWarning;

constexpr std::uint8_t kSettingCommand = 255;  // a room's setting is read like a command; this number fills in for the command's type

std::shared_ptr<Pv2::BroadcastModel> Broadcasts() { return Pv2::PokerServiceManager::Instance()->GetBroadcastModel(); }

}

// The raw setting is removed here because a script can't use its bytes. `ReadThemes` puts the
// decoded setting back under the same key.
ScriptValue ToThemeTable(const Pv2::ThemeInfo& theme) {
    const ScriptValue table = ToLuaTable(theme);
    table.Set("customStatus", nullptr);
    return table;
}

engine::Strong<LuaCommandMgr> LuaCommandMgr::Create(GameClientId id, bool json) {
    return engine::Strong<LuaCommandMgr>::Adopt(new LuaCommandMgr(id, json));
}

LuaCommandMgr::LuaCommandMgr(GameClientId id, bool json)
    : m_json(json), m_gameClientId(id), m_model(static_cast<std::uint8_t>(id), &SendCommand, ModelType::Game) {}

// Rooms

void LuaCommandMgr::OnFoundThemes(const std::vector<Pv2::ThemeInfo>& themes) {
    // The list is replaced even by an empty one, after which `CheckThemeInfo` returns false and
    // `JoinOptimalTheme` reports maintenance. The script isn't told of an empty list.
    m_themes = themes;
    if (themes.empty()) return;
    WriteInfo(" LuaCommandMgr::OnFoundThemes Start");
    const ScriptValue customStruct = GetCustomStruct();
    if (!customStruct) return WriteWarning(" %s clientId %d Can't GetCustomStruct !!", m_model.GetGameModelName(), m_gameClientId);

    LuaConnecter::GetInstance()->ExecuteLuaFile("Lua/Connecter/ThemeInfoManager.lua");
    const ScriptValue list = ReadThemes(customStruct);
    if (!list) return;
    // This named field shares the table with the rooms, which have number keys, so a script that
    // counts or walks the rooms must go by the numbers.
    list.Set("gameClientId", m_gameClientId);
    m_model.CallModel("OnFoundThemes", list);
}

ScriptValue LuaCommandMgr::GetLuaThemeInfo() {
    if (const ScriptValue customStruct = GetCustomStruct()) return ReadThemes(customStruct);
    WriteWarning("GetOptimalTheme %s clientId %d Can't GetCustomStruct !!", m_model.GetGameModelName(), m_gameClientId);
    return {};
}

// Builds the table of rooms, decoding the setting of each by the script's structure. It is all or
// nothing: if the structure or a single setting can't be read, the exception ends the loop and the
// result is nil, even if earlier rooms were read well.
ScriptValue LuaCommandMgr::ReadThemes(const ScriptValue& customStruct) {
    try {
        const Pv2::LuaSructDefine define = Pv2::LuaCommandReader::ReadDefine(customStruct);
        Pv2::LuaCommandReader reader(m_model.GetGameModelName());
        const ScriptValue list = ScriptValue::NewTable();
        // Keys start at 1, as Lua's sequences do: three rooms get the keys 1, 2 and 3.
        int key = 1;
        for (const Pv2::ThemeInfo& theme : m_themes) {
            const auto bytes = theme.customStatus.Bytes();
            const ScriptValue table = ToThemeTable(theme);
            // The reader takes commands, so the setting's bytes are wrapped as the content of one.
            // The type is a filler and isn't one that the platform sent.
            table.Set("customStatus", reader.ReadLuaContent(define, Pv2::Command(kSettingCommand, bytes.data(), bytes.size())));
            list.Set(key++, table);
        }
        return list;
    } catch (const std::exception& error) {
        WriteWarning("LuaCommandMgr::ReadThemes - a room of game %d has a setting that can't be read: %s", m_gameClientId, error.what());
        return {};
    }
}

/// Calls a function of the script's model with all rooms. Returns nil, after a warning, if it fails or its result isn't of the wanted kind.
ScriptValue LuaCommandMgr::AskOfThemes(const char* function, bool wantsNumber) {
    // If the rooms can't be read, the function is still called, with nil as its argument, so the
    // script's model has to cope with that.
    const ScriptValue answer = m_model.CallModel(function, GetLuaThemeInfo());
    try {
        // Converting inside the `try` turns a wrong kind of answer into nil, so the callers need
        // to test for nil alone before they convert again.
        return wantsNumber ? ScriptValue(answer.ToInt()) : ScriptValue(answer.ToText());
    } catch (const engine::ScriptError&) {
        WriteWarning("GetOptimalTheme %s clientId %d Can't %s !!", m_model.GetGameModelName(), m_gameClientId, function);
        return {};
    }
}

std::string LuaCommandMgr::GetOptimalTheme() {
    const ScriptValue name = AskOfThemes("GetOptimalTheme", false);
    return name ? name.ToText() : std::string();
}

// Matches the name that the script chose against the rooms in `m_themes`. `out` is written on a
// match and otherwise keeps its old content, so use it only if the result is true.
bool LuaCommandMgr::GetOptimalTheme(Pv2::ThemeInfo& out) {
    bool found = false;
    for (const Pv2::ThemeInfo& theme : m_themes) {
        if (GetOptimalTheme() != theme.themeName) continue;
        out = theme;
        found = true;
    }
    return found;
}

// Returns 0 if the script gives no usable number, so 0 can mean either a free room or a failed
// call.
int LuaCommandMgr::GetLowerGate() {
    const ScriptValue gate = AskOfThemes("GetLowerGate", true);
    return gate ? gate.ToInt() : 0;
}

// Joining

bool LuaCommandMgr::JoinOptimalTheme() {
    // No known rooms is treated as maintenance. It must be ruled out first, or a player would be
    // told of a lack of money when there is no room at all.
    if (!CheckThemeInfo()) {
        TellPlayer(Velkor::Sprintf("%s目前維修中，請靜候片刻，感謝您的耐心等候。", GetTitle()));
        return false;
    }
    if (Pv2::ThemeInfo theme; GetOptimalTheme(theme)) {
        Join(theme.themeName);
        return true;
    }
    // The gate is widened to 64 bits before the subtraction. A gate of 1000 and 300 in money give
    // a shortfall of 700.
    const auto shortfall = static_cast<int>(std::int64_t{GetLowerGate()} - User().GetMoney());
    // The message box is the fallback for when the view reports that it didn't show. Its button
    // leads to `OnOpenDepositLayer`.
    if (!CollapseView::GetInstance()->Show(shortfall, "", true)) {
        const std::string text = Velkor::Sprintf("財產不足，\n無法進入%s。\n按「確認」立即補充吧！", GetTitle());
        AskPlayer(text, {this, &LuaCommandMgr::OnOpenDepositLayer});
    }
    return false;
}

void LuaCommandMgr::OnOpenDepositLayer() { Events::Send(LobbyEvent::kDeposit); }

void LuaCommandMgr::Join(const std::string& themeName) {
    User().Join(m_gameClientId, themeName, CrossGame::Instance()->GetGameReleaseVersion(m_gameClientId));
}

void LuaCommandMgr::OnJoined() {
    // Broadcast commands are routed to this game's client while it is joined. `OnLeft` undoes this
    // with the same client. Both skip the step if there is no broadcast model.
    if (const auto broadcasts = Broadcasts()) broadcasts->SetPassCommandHandler(User().GetGameClient(m_gameClientId).get());
    m_model.CallModel("OnJoined");
    WriteInfo("LuaCommandMgr OnJoined");
}

void LuaCommandMgr::OnJoinFailed(Pv2::UserJoinGameResult result) {
    Events::Send(LobbyEvent::kCrossGameJoinFail, static_cast<int>(result), m_gameClientId);
    m_model.CallModel("OnJoinFailed", ScriptValue::NewTable({{"type", result}, {"msg", SystemMessage::GetJoinResult(result)}}));
}

void LuaCommandMgr::OnLeft(Pv2::LeaveGameReason reason) {
    if (const auto broadcasts = Broadcasts()) broadcasts->ResetPassCommandHandler(User().GetGameClient(m_gameClientId).get());
    // The queue is emptied before the event and the script's `OnLeft`, so that neither can lead to
    // the handling of a command left over from the old room.
    Clear();
    Events::Send(LobbyEvent::kCrossGameLeft, static_cast<int>(reason), m_gameClientId);
    m_model.CallModel("OnLeft", ScriptValue::NewTable({{"type", reason}, {"msg", SystemMessage::GetLeaveReason(reason)}}));
}

// Commands

void LuaCommandMgr::SendCommand(std::uint8_t id, const Pv2::Command& command) { User().SendCommand(GameClientId{id}, command); }

// Takes the oldest command, leaves it in `out` for the caller and also passes it to the script. On
// an empty queue it returns false and the script isn't called.
bool LuaCommandMgr::ProcessCommnad(Pv2::Command& out) {
    if (!m_commandQueue.TryPopFront(out)) return false;
    m_model.ProcessLuaGameCommand(out, m_json);
    return true;
}

// The catalogue

std::string LuaCommandMgr::GetTitle() const { return Velkor::NarrowString(CrossGame::Instance()->GetGameTitle(m_gameClientId)); }
std::string LuaCommandMgr::GetLayerName() const { return CrossGame::Instance()->GetLayerName(m_gameClientId); }
LOBBY_LAYER_TYPE LuaCommandMgr::GetLobbyType() const { return CrossGame::Instance()->GetLobbyType(m_gameClientId); }
int LuaCommandMgr::GetAmusementGameType() const { return CrossGame::Instance()->GetAmusementGameType(m_gameClientId); }

}
