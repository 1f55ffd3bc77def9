#include "lobby/stage/LobbyStage.h"

#include "app/AppHooks.h"
#include "app/device/DeviceCross.h"
#include "app/gateway/UserApplication.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "app/social/FacebookCross.h"
#include "app/text/Common.h"
#include "app/text/MultiLanguage.h"
#include "core/text/Unicode.h"
#include "login/guest/SelectGuest.h"
#include "net/records/UserRecords.h"
#include "ui/buttons/ClickSound.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {
namespace {

// clang-format off
const ui::Rows kRows{"CommonResource/", {
    {"ground",    ui::Picture, "Lobby/LobbyBg.png",                                 "",      ui::kCentre},
    {"name",      ui::Text,    "",                                                  "",      {0.03f, 0.93f}, {.anchor = ui::kLeft, .size = 34, .outline = ui::kBlack}},
    {"account",   ui::Text,    "",                                                  "",      {0.03f, 0.86f}, {.anchor = ui::kLeft, .size = 24, .outline = ui::kBlack}},
    {"money",     ui::Text,    "",                                                  "",      {0.5f, 0.93f},  {.size = 34, .colour = ui::kYellow, .outline = ui::kBlack}},
    {"leave",     ui::Button,  "Button/BTN_LOBBYCOMMON_YELLOW_{NORMAL,SELECT}.png", "",      {0.97f, 0.93f}, {.anchor = ui::kRight}},
    {"leaveText", ui::Text,    "登出",                                              "leave", ui::kCentre,    {.size = 28, .outline = ui::kBlack}},
}};
// clang-format on

UserApplication& User() { return *UserApplication::sharedUserApplication(); }

}

LobbyStage* LobbyStage::Create() { return engine::Make<LobbyStage>(); }

void LobbyStage::StageBegin() {
    m_view.Build(*this, kRows);
    m_view.OnClick("leave", {this, [this] {
                                 PlayClick();
                                 OnLeaveGame();
                             }});
    if (User().GetUserClient()->IsUnconnected() && GetAppState().connectPending) Connect();
}

void LobbyStage::StageProcess(float) {
    const auto& client = User().GetUserClient();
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
    m_shown = true;
    AppState& state = GetAppState();
    state.connectPending = false;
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

void LobbyStage::OnLeaveGame() {
    UserPreferences::Instance()->showAccountAndPassword = true;
    FacebookCross::Instance()->FacebookLogout();
    m_leaving = true;
}

void LobbyStage::Leave(const std::string& message) {
    if (std::exchange(m_leaving, true)) return;
    UserPreferences::Instance()->showAccountAndPassword = true;
    MsgBoxMgr::GetInstance()->RequestMsgBox(
        1, message, [] { OnClickCheckDisconnect(); }, STAGE_LOGIN);
}

}
