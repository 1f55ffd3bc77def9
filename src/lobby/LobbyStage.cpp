/*
 * Runs the lobby screen, from connecting to the platform until the return to the login stage.
 * `StageBegin` builds the view and connects if a connection is pending. `StageProcess` then polls
 * the client: it shows the player once when the client is connected or, after `m_leaving` is set,
 * disconnects and changes the stage. The leave button and the connection's failures all end in
 * that flag, so the way out is the same for each of them.
 */
#include "lobby/LobbyStage.h"

#include "app/AppConstants.h"
#include "app/AppHooks.h"
#include "app/Common.h"
#include "app/DeviceCross.h"
#include "app/FacebookCross.h"
#include "app/MultiLanguage.h"
#include "app/UserApplication.h"
#include "app/UserPreferences.h"
#include "core/Unicode.h"
#include "login/SelectGuest.h"
#include "net/UserRecords.h"
#include "ui/ClickSound.h"
#include "ui/LoadingView.h"
#include "ui/MsgBoxMgr.h"
#include "ui/SystemMessage.h"

namespace PvMobile {
namespace {

// The first text of a row is the key by which the code below finds it: "leave" gets the click
// handler, and `ShowPlayer` fills "name", "account" and "money", which start empty.
const ui::Row kRows[] = {
    {"ground", ui::Picture, "CommonResource/Lobby/LobbyBg.png", "", {0.5f, 0.5f}},
    {"name", ui::Text, "", "", {0.03f, 0.93f}, ui::kLeft, {.size = 34, .outline = ui::kBlack}},
    {"account", ui::Text, "", "", {0.03f, 0.86f}, ui::kLeft, {.size = 24, .outline = ui::kBlack}},
    {"money", ui::Text, "", "", {0.5f, 0.93f}, ui::kCentre, {.size = 34, .colour = ui::kYellow, .outline = ui::kBlack}},
    {"leave",
     ui::Button,
     "CommonResource/Button/BTN_LOBBYCOMMON_YELLOW_NORMAL.png",
     "",
     {0.97f, 0.93f},
     ui::kRight,
     {.pressed = "CommonResource/Button/BTN_LOBBYCOMMON_YELLOW_SELECT.png"}},
    {"leaveText", ui::Text, "登出", "leave", {0.5f, 0.5f}, ui::kCentre, {.size = 28, .outline = ui::kBlack}},
};

UserApplication& User() { return *UserApplication::sharedUserApplication(); }

}

LobbyStage* LobbyStage::Create() { return engine::Make<LobbyStage>(); }

void LobbyStage::StageBegin() {
    m_view.Build(*this, kRows);
    m_view.OnClick("leave", {this, [this] {
                                 PlayClick();
                                 OnLeaveGame();
                             }});
    // With a client that is already connected, nothing is started here, and `StageProcess` goes
    // straight on to `ShowPlayer`.
    if (User().GetUserClient()->IsUnconnected() && GetAppState().connectPending) Connect();
}

void LobbyStage::StageProcess(float) {
    const auto& client = User().GetUserClient();
    // Leaving is tested first, so a connection that succeeds after the player has left no longer
    // shows the player. Disconnecting takes several calls: one asks for it, the next ones wait,
    // and the stage changes when the client reports the end.
    if (m_leaving) {
        if (client->IsDisconnected() || client->IsUnconnected())
            ChangeGameAppStage(STAGE_LOGIN);
        else if (!client->IsDisconnecting())
            client->Disconnect();
    } else if (!m_shown && client->IsConnected()) {
        ShowPlayer();
    }
}

void LobbyStage::StageEnd() { RemoveAllChildren(); }

void LobbyStage::Connect() const {
    const auto type = static_cast<Pv2::UserClientType>(DeviceCross::Instance()->GetUniversalClientType());
    constexpr std::uint32_t kRetries = 3, kDelay = 3000;
    User().Connect(ConfigCross::MJ_GAME_NAME, {ConfigCross::GAME_KIND, type, ConfigCross::GAME_VARIATION}, kRetries, kDelay);
}

void LobbyStage::ShowPlayer() {
    // Set first, because `StageProcess` would otherwise repeat all this on each call while the
    // client is connected.
    m_shown = true;
    AppState& state = GetAppState();
    state.connectPending = false;
    // The exchange empties the shared text, so the message appears once and not again on the next
    // visit to the lobby.
    if (!state.transferText.empty()) MsgBoxMgr::GetInstance()->RequestMsgBox(1, std::exchange(state.transferText, {}));
    m_view.Text("name").SetText(Velkor::NarrowString(User().GetNickname()));
    m_view.Text("account").SetText(User().GetUserName());
    // Later the player may have to choose between guests.
    if (const UserPreferences& preferences = *UserPreferences::Instance(); preferences.GetKeyAndValue("LoginMode") == "AP")
        SelectGuest::SaveGuestAccountData(preferences.GetKeyAndValue("GuestAccount"), Velkor::NarrowString(User().GetNickname()));
    UpdateUserMoney();
    LoadingView::Instance()->UnLoading();
}

void LobbyStage::UpdateUserMoney() { m_view.Text("money").SetText(Service::Common::ThousandNormalize(std::to_string(User().GetMoney()))); }

void LobbyStage::OnConnectFailed(bool&, std::uint32_t&) { Leave(MultiLanguage::SystemInfoString("STRING_USER_CONNECT_FAILED_DEFAULT")); }
void LobbyStage::OnAccessDenied() { Leave(SystemMessage::GetAccessDenyReason(User().GetAccessDenyReason())); }
void LobbyStage::OnDisconnected() { Leave(SystemMessage::GetDisconnectReason(User().GetDisconnectReason())); }

// Only sets the flag and leaves the disconnecting to `StageProcess`. As the flag is already set, a
// call of `OnDisconnected` that follows shows no message to a player who left by choice.
void LobbyStage::OnLeaveGame() {
    UserPreferences::Instance()->showAccountAndPassword = true;
    FacebookCross::Instance()->FacebookLogout();
    m_leaving = true;
}

void LobbyStage::Leave(const std::string& message) {
    // The first reason wins. If access is denied and the connection then ends, the player sees the
    // text about the denial, and the second call returns here.
    if (std::exchange(m_leaving, true)) return;
    UserPreferences::Instance()->showAccountAndPassword = true;
    MsgBoxMgr::GetInstance()->RequestMsgBox(
        1, message, [] { OnClickCheckDisconnect(); }, STAGE_LOGIN);
}

}
