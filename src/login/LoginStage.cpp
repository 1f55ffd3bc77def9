/*
 * Runs the login screen as a state machine: kStates gives a state one function for its start and
 * one for its frames. The stage first gets its resources, the lobby's configuration and the
 * device's credential, then checks for maintenance and tries an automatic login. Each way to sign
 * in passes the network check. An account login is with the controller by then, while Facebook,
 * Yahoo and guest logins first wait for their credential. The controller's callbacks lead on to
 * the lobby or back to idle. The two global functions at the end reach the stage through its
 * static members.
 */
#include "login/LoginStage.h"

#include "app/AppHooks.h"
#include "app/device/AppCross.h"
#include "app/device/DeviceCross.h"
#include "app/device/KeyboardMgr.h"
#include "app/device/WebCorss.h"
#include "app/gateway/UserApplication.h"
#include "app/names/LobbyEvents.h"
#include "app/names/SharedNames.h"
#include "app/packages/ResourceManager.h"
#include "app/settings/AppConstants.h"
#include "app/settings/ConfigReader.h"
#include "app/settings/SecretStore.h"
#include "app/settings/UserPreferences.h"
#include "app/social/FacebookCross.h"
#include "app/social/Yahoo.h"
#include "app/text/MultiLanguage.h"
#include "app/web/RegisterWeb.h"
#include "core/text/Format.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "lobby/CommonLobby.h"
#include "lobby/avatar/AvatarChangerController.h"
#include "lobby/avatar/AvatarLoader.h"
#include "lobby/hosted/CrossGame.h"
#include "login/ZynWhitelisting.h"
#include "login/forms/RegisterAccount.h"
#include "login/forms/RegisterLayer.h"
#include "login/forms/SearchPassword.h"
#include "login/guest/SelectGuest.h"
#include "models/PokerServiceManager.h"
#include "models/missions/DepositFavorModel.h"
#include "script/LuaConnecter.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layers/SystemMessage.h"

namespace PvMobile {
namespace {

constexpr char kModule[] = "loginStage";
constexpr char kPackage[] = "GameAppBase.zip";
constexpr char kReview[] = "IsAppleTest";
constexpr char kLoginMode[] = "LoginMode";
constexpr char kTypedAccount[] = "ZynCheckKeyLoginAccountName";
constexpr char kTypedPassword[] = "ZynCheckKeyLoginAccountPassword";
constexpr std::uint64_t kLeaveTime = 100;

void ShowText(const char* key) { TellPlayer(MultiLanguage::SystemInfoString(key)); }

}

// clang-format off
const Velkor::StateRow<LoginStage, LoginStage::LOGIN_STAGE_STATE> LoginStage::kStates[] = {
    {LOGIN_STAGE_STATE_CHECK_RESOURCE,      nullptr,                          &LoginStage::CheckResource},
    {LOGIN_STAGE_STATE_RESOURCE_FAILED,     &LoginStage::OfferRetry,          nullptr},
    {LOGIN_STAGE_STATE_WAIT_RESOURCE,       nullptr,                          &LoginStage::AwaitResource},
    {LOGIN_STAGE_STATE_LOBBY_CONFIG,        &LoginStage::BeginLobbyConfig,    &LoginStage::AwaitLobbyConfig},
    {LOGIN_STAGE_STATE_LOBBY_CONFIG_FAILED, &LoginStage::OfferRetry,          nullptr},
    {LOGIN_STAGE_STATE_IDENTIFY_DEVICE,     &LoginStage::IdentifyDevice,      nullptr},
    {LOGIN_STAGE_STATE_CHECK_MAINTENANCE,   nullptr,                          &LoginStage::CheckMaintenance},
    {LOGIN_STAGE_STATE_IDLE,                &LoginStage::BeIdle,              nullptr},
    {LOGIN_STAGE_STATE_CHECK_NETWORK,       nullptr,                          &LoginStage::CheckNetwork},
    {LOGIN_STAGE_STATE_WAIT_CONNECT_RESULT, &LoginStage::BeginWait,           &LoginStage::AwaitConnectResult},
    {LOGIN_STAGE_STATE_CONNECT_FAILED,      nullptr,                          &LoginStage::ReportFailedConnect},
    {LOGIN_STAGE_STATE_LOGIN_FAILED,        nullptr,                          &LoginStage::ReportFailedLogin},
    {LOGIN_STAGE_STATE_AUTHENTICATED,       &LoginStage::CollapseKeypad,      &LoginStage::LeaveForLobby},
};
// clang-format on

LoginStage* LoginStage::Create() { return engine::Make<LoginStage>(); }

LoginStage::~LoginStage() = default;

bool LoginStage::Init() {
    if (!StageBase::Init()) return false;
    // This event puts the stage into IDLE from whatever state it is in.
    m_reset = engine::Events::Listen(LobbyEvent::kResetLoginState, {this, [this] { m_state = LOGIN_STAGE_STATE_IDLE; }});
    // The login stage's own message boxes stay: the lobby may have left one that says why the player is here.
    for (const GAME_STAGE other : {STAGE_LOADING, STAGE_LOBBY, STAGE_STORE, STAGE_PLAY}) MsgBoxMgr::GetInstance()->Clear(other);
    CrossGame::Instance()->Clear();
    m_rootLayer = engine::Layer::Create();
    AddChild(m_rootLayer);
    return true;
}

// Life cycle

void LoginStage::StageBegin() {
    Velkor::Trace::WriteInfo("LoginStage::StageBegin");
    // Lives until StageEnd, and StageProcess steps it once a frame.
    m_guest = GuestRequest::Create();
    Pv2::DepositFavorModel::Instance()->ClearFavorData();
    AvatarChangerController::Instance()->RequestConfig();
    Pv2::PokerServiceManager::Instance()->Stop();  // the next player must not see the last one's data
    UserApplication::sharedUserApplication()->ResetUserClient();
    GetAppState().connectPending = true;
    RequestZynWhitelistingJson();
    BuildScreen();

    UserPreferences& preferences = *UserPreferences::Instance();
    if (preferences.showAccountAndPassword) SetAccountAndPasswordVisible(true);
    // The player came from another app, so there is no password here. After a lost connection, the check key of the last login signs them
    // in once more.
    if (s_wasHandedOver && !preferences.showAccountAndPassword) preferences.transferLogin = true;
    // After a transfer, the preferences hold the account that was handed over, and
    // LoginWithCheckKey reads it later. The typed account must not replace it here.
    if (!preferences.transferLogin) {
        const std::string account = preferences.GetKeyAndValue(kTypedAccount), password = SecretStore::Load(kTypedPassword);
        preferences.OfferAccount(account);
        preferences.SetPassword(password);
        SetDisplayAccountAndPassword(account.c_str(), password.c_str());
    }
    FacebookCross::Instance()->SaveIsLoggedIn(false);
    m_state = LOGIN_STAGE_STATE_CHECK_RESOURCE;
    PlayLobbyMusic();
}

void LoginStage::StageEnd() {
    Velkor::Trace::WriteInfo("LoginStage::StageEnd");
    // These flags are static and outlive the stage, so the next visit would still see an old
    // registration.
    m_isRegisterOK = m_isSendingForRegister = m_isRegisterNotifyReceived = false;
    m_guest = nullptr;
    // If something else keeps the controller alive for a while, it must not call a stage that has
    // ended.
    if (m_controller) m_controller->SetCallbacksDelegate(nullptr);
    m_controller = nullptr;
    g_loginController = nullptr;
    m_rootLayer->RemoveFromParent();
}

void LoginStage::StageProcess(float) {
    // Stepped before the states, so that AwaitGuest sees a result of this step in the same frame.
    if (m_guest) m_guest->Process();
    Velkor::StepStates(*this, m_state, kStates);
}

void LoginStage::SetKeyBoardIsShow(bool show) {
    KeyboardMgr& fields = *KeyboardMgr::Instance();
    show ? fields.ShowKeyboards() : fields.HideKeyboards();
}

void LoginStage::KeyBackClicked() {
    // The registration page takes the key first: one press closes it, and only a further press can
    // bring up the question about leaving.
    if (RegisterWeb::IsRegisterWebShow()) {
        RegisterWeb::RemoveRegisterWeb();
    } else if (!MsgBoxMgr::GetInstance()->IsShowMsgBox() && !LoadingView::Instance()->getIsLoading()) {
        // Not while the loading view shows, since that would cover the question.
        AskPlayer(MultiLanguage::SystemInfoString("STRING_GAME_EXIT"), {this, [] { engine::Loop::End(); }}, engine::Slot());
    }
}

// What login and lobby need

void LoginStage::CheckResource() {
    if (UserPreferences::Instance()->FindIsBoolEnabled(kReview)) {
        // Nothing is downloaded with this switch, and the success is reported at once. It is kept
        // in m_hasResources and not as a state, because the assignment at the end of this function
        // would replace a state set here.
        OnLoadLuaComplete(RESULT_SUCCESS);
    } else {
        ResourceManager::Instance()->AddLoadingFile(kPackage, kModule);
        ResourceManager::Instance()->StartDownload({this, &LoginStage::OnLoadLuaComplete}, kModule, true);
    }
    m_state = LOGIN_STAGE_STATE_WAIT_RESOURCE;
}

void LoginStage::OnLoadLuaComplete(const std::string& result) {
    if (result == RESULT_SUCCESS) {
        m_hasResources = true;
        CrossGame::Instance()->UpdateCrossGameData();
    } else {
        m_state = LOGIN_STAGE_STATE_RESOURCE_FAILED;
    }
}

void LoginStage::AwaitResource() {
    if (m_hasResources) m_state = LOGIN_STAGE_STATE_LOBBY_CONFIG;
}

void LoginStage::BeginLobbyConfig() {
    // The result of an earlier visit is used again. Complete doesn't mean successful:
    // AwaitLobbyConfig tells the two apart.
    if (CommonLobby::Instance()->IsPreDownloadComplete()) return;
    if (UserPreferences::Instance()->FindIsBoolEnabled(kReview))
        CommonLobby::Instance()->AppleInitailize();
    else
        CommonLobby::Instance()->Initailize();
}

void LoginStage::AwaitLobbyConfig() {
    const CommonLobby& lobby = *CommonLobby::Instance();
    if (!lobby.IsPreDownloadComplete()) return;
    m_state = lobby.IsPreDownloadSucceeded() ? LOGIN_STAGE_STATE_IDENTIFY_DEVICE : LOGIN_STAGE_STATE_LOBBY_CONFIG_FAILED;
}

// Serves both failed states. Whichever download failed, the retry begins with the resources again.
void LoginStage::OfferRetry() {
    LoadingView::Instance()->UnLoading();
    TellPlayer(ResourceManager::Instance()->WhyFailed("網路連線異常，驗證失敗\n請檢查您的網路環境穩定度\n按下確認後重試"),
               {this, &LoginStage::RetryDownload});
}

void LoginStage::RetryDownload() {
    LoadingView::Instance()->DownloadLoading();
    // Otherwise BeginLobbyConfig would find the failed result complete, and the stage would fail
    // again without trying.
    CommonLobby::Instance()->ClearPreDownload();
    // The resources may have arrived before the lobby's configuration failed. With the flag still
    // set, AwaitResource would not wait for the new download.
    m_hasResources = false;
    m_state = LOGIN_STAGE_STATE_CHECK_RESOURCE;
}

void LoginStage::IdentifyDevice() {
    // Makes the same request as DoGuestLogin, but with the guest login turned off. No state waits
    // for the answer here, so a slow one doesn't hold up the stage.
    m_guest->SetGuestLogin(false);
    m_guest->RequestUserLC();
    m_state = LOGIN_STAGE_STATE_CHECK_MAINTENANCE;
}

void LoginStage::CheckMaintenance() {
    // Each branch of AutoLogin sets a new state, so this check doesn't run again in the next
    // frame. Any maintenance state but 0 keeps the player on the login screen.
    if (ConfigReader::Instance()->getMaintainState() == 0) return AutoLogin();
    LoadingView::Instance()->UnLoadingDelay(0.3f);
    ConfigReader::Instance()->ShowMaintainMessage();
    m_state = LOGIN_STAGE_STATE_IDLE;
}

void LoginStage::BeIdle() {
    // Cleared on entering IDLE and not before, because ReportFailedConnect chooses its message by
    // this type.
    m_loginType = LOGIN_NONE;
    if (m_selectGuest) m_selectGuest->Hide();  // no login waits for the player's choice of a guest account any more
    LoadingView::Instance()->UnLoading();
}

// Waiting for an answer

void LoginStage::CheckNetwork() {
    if (!GetAppIsHaveNetWork()) {
        m_controller->BreakOff();  // an account login may have begun already, and the login button would do nothing until its end
        m_state = LOGIN_STAGE_STATE_LOGIN_FAILED;
    } else if (m_loginType == LOGIN_ACCOUNT) {
        // The controller is already at work on an account login, so there is no credential to wait
        // for. kStates has no row for LOGGING_IN: the stage does nothing by itself until a
        // callback or another login changes the state.
        m_state = LOGIN_STAGE_STATE_LOGGING_IN;
    } else if (m_loginType != LOGIN_NONE) {
        m_state = LOGIN_STAGE_STATE_WAIT_CONNECT_RESULT;
    }
}

void LoginStage::AwaitConnectResult() {
    // If the answer comes in this frame, it still counts: of several requested states the last one is taken.
    if (m_patience.IsOver()) m_state = LOGIN_STAGE_STATE_CONNECT_FAILED;
    // Each of these functions hands its credential to the controller as soon as there is one.
    // Until then it leaves the state alone and is called again in the next frame.
    switch (m_loginType) {
        case LOGIN_FACEBOOK:
            return AwaitFacebook();
        case LOGIN_YAHOO:
            return AwaitYahoo();
        case LOGIN_GUEST:
            return AwaitGuest();
        default:
            return;
    }
}

void LoginStage::AwaitFacebook() {
    const std::int32_t connection = FacebookCross::Instance()->GetFacebookConnectionState();
    if (connection == FacebookCross::kFailed) {
        m_state = LOGIN_STAGE_STATE_CONNECT_FAILED;
    } else if (connection == FacebookCross::kSignedIn) {
        m_controller->DoFbLogin();
        // From here on m_patience isn't tested any more, and the time limit in LoginModel applies.
        m_state = LOGIN_STAGE_STATE_LOGGING_IN;
    }
}

void LoginStage::AwaitYahoo() {
    const std::int32_t connection = Yahoo::Instance()->getConnectionState();
    Velkor::Trace::WriteInfo(" [DEBUG] LOGIN_STAGE_STATE_WAIT_CONNECT_RESULT Yahoo getConnectionState() = %d ", connection);
    if (connection == Yahoo::Failed) {
        // The failure is kept in the shared Yahoo object. It is cleared once it has been noticed,
        // so that a later attempt doesn't find it again.
        Yahoo::Instance()->SetConnectionState(Yahoo::Idle);
        m_state = LOGIN_STAGE_STATE_CONNECT_FAILED;
    } else if (connection == Yahoo::SignedIn) {
        m_controller->DoYahooLogin();
        m_state = LOGIN_STAGE_STATE_LOGGING_IN;
    }
}

void LoginStage::AwaitGuest() {
    std::string credential;
    if (m_guest->GetState() == GuestRequest::STATE_FAILED) {
        m_state = LOGIN_STAGE_STATE_CONNECT_FAILED;
    } else if (m_guest->GetState() == GuestRequest::STATE_WAIT_SELECT) {
        // Made when a choice is needed for the first time and then used again.
        if (!m_selectGuest) m_selectGuest = SelectGuest::Create();
        // The player is still choosing, so there is nothing to do but wait. Without this, the list
        // would be added and shown again in each frame.
        if (m_selectGuest->IsVisible()) return;
        // The loading view would cover the list.
        LoadingView::Instance()->UnLoading();
        AddBelowBox(*this, *m_selectGuest);
        m_selectGuest->setGuestRequest(m_guest);
        m_selectGuest->Show();
    } else if (m_guest->GetUserLC(credential)) {
        m_controller->DoGuestLogin(credential);
        m_state = LOGIN_STAGE_STATE_LOGGING_IN;
    }
}

void LoginStage::ReportFailedConnect() {
    if (m_loginType == LOGIN_FACEBOOK) ShowText("STRING_FACEBOOK_UNAVAILABLE");
    if (m_loginType == LOGIN_YAHOO) ShowText("與Yahoo的連線失敗，請重新嘗試登入。");
    if (m_loginType == LOGIN_GUEST) TellPlayer("訪客登入失敗，請稍候再試。");
    // Entering IDLE clears the login type, so the messages above must come first.
    m_state = LOGIN_STAGE_STATE_IDLE;
}

void LoginStage::ReportFailedLogin() {
    // Looks at the network again, because the state doesn't say why the login failed. If the
    // connection has come back since CheckNetwork, the player gets the general text.
    if (GetAppIsHaveNetWork())
        TellPlayer("登入失敗，請稍候再試。");
    else
        ShowText("STRING_NO_NETWORK");
    m_state = LOGIN_STAGE_STATE_IDLE;
}

void LoginStage::CollapseKeypad() { DeviceCross::Instance()->CollapseKeypad(); }

void LoginStage::LeaveForLobby() {
    // Elapsed counts from the start of this state, when CollapseKeypad ran. The stage changes in
    // the first frame after kLeaveTime has passed.
    if (m_state.Elapsed() <= kLeaveTime) return;
    ChangeGameAppStage(STAGE_LOBBY);
    // DONE has no row in kStates, so the change of stage isn't requested a second time.
    m_state = LOGIN_STAGE_STATE_DONE;
}

// Ways to sign in

void LoginStage::CheckAutoLogin(const std::string&) {
    // Relies on the order of the state values. In an earlier state nothing is lost by doing
    // nothing, since CheckMaintenance calls AutoLogin itself unless there is maintenance.
    if (m_state.Current() >= LOGIN_STAGE_STATE_CHECK_MAINTENANCE) AutoLogin();
}

// Takes the first way that applies: a requested Facebook login, no login while the account fields
// are shown, the account handed over by another app, then the way of the last stored login. Each
// branch sets the next state, and without a usable way that is IDLE.
void LoginStage::AutoLogin() {
    UserPreferences& preferences = *UserPreferences::Instance();
    if (preferences.autoLoginMode == "FB") {
        // The request counts once. If it stayed, each later automatic login would go to Facebook
        // as well.
        preferences.autoLoginMode.clear();
        // Facebook has failed already, so there is nothing to start. The type is still set,
        // because ReportFailedConnect needs it to choose the Facebook message.
        if (FacebookCross::Instance()->GetFacebookConnectionState() == FacebookCross::kFailed) {
            m_loginType = LOGIN_FACEBOOK;
            m_state = LOGIN_STAGE_STATE_CONNECT_FAILED;
        } else {
            DoFbLogin();
        }
        return;
    }
    // The player is meant to type an account, so nothing starts by itself.
    if (preferences.showAccountAndPassword) {
        m_state = LOGIN_STAGE_STATE_IDLE;
        return;
    }
    LoadingView::Instance()->AlphaLoading();
    if (preferences.transferLogin) return LoginWithCheckKey();

    const std::string mode = preferences.GetKeyAndValue(kLoginMode);
    if (mode == "FB") {
        DoFbLogin();
    } else if (mode == "YH") {
        DoYahooLogin();
    } else if (mode == "AP") {
        DoGuestLogin();
        // Must follow DoGuestLogin, which sets this to false for a guest login that the player
        // asks for.
        m_guest->setAutoLogin(true);
    } else if (mode == "PV" && !m_controller->GetAccount().empty() && !m_controller->GetPassword().empty()) {
        LoginWithAccount();
    } else {
        m_state = LOGIN_STAGE_STATE_IDLE;
    }
}

void LoginStage::LoginWithAccount() {
    m_loginType = LOGIN_ACCOUNT;
    m_state = LOGIN_STAGE_STATE_CHECK_NETWORK;
    // Does nothing while an account login runs. A caller that wants to sign in with a different
    // account must call BreakOff first, as LoginWithCheckKey does.
    m_controller->DoLogin();
}

void LoginStage::LoginWithCheckKey() {
    const UserPreferences& preferences = *UserPreferences::Instance();
    m_controller->BreakOff();  // the player may be signing in with another account
    // StoreLogin writes the key as a signed number, so the text may be negative: 4294967295 is
    // stored as "-1", and the cast turns -1 into 4294967295 again. Text without a number gives 0,
    // which LoginModel treats as no key.
    m_controller->SetCheckKey(static_cast<std::uint32_t>(std::strtoll(preferences.GetTransCheckKey().c_str(), nullptr, 10)));
    // The password must be empty, or LoginModel would ignore the check key.
    m_controller->SetAccountPassword(preferences.GetAccount(), "");
    LoginWithAccount();
}

void LoginStage::DoGuestLogin() {
    // Comes first, because it breaks off the earlier login and sets the type by which
    // AwaitConnectResult looks for the credential.
    BeginLogin(LOGIN_GUEST);
    m_guest->setAutoLogin(false);
    m_guest->SetGuestLogin(true);
    m_guest->RequestUserLC();
}

void LoginStage::DoFbLogin() {
    BeginLogin(LOGIN_FACEBOOK);
    FacebookCross::Instance()->FacebookLogin();
}

void LoginStage::DoYahooLogin() {
    BeginLogin(LOGIN_YAHOO);
    Yahoo::Instance()->Login();
}

void LoginStage::BeginLogin(LoginType type) {
    PlayButtonSound();
    m_controller->BreakOff();  // an earlier login that succeeds now would be stored as one of the new type
    // Stays empty until StoreLogin writes it after a success. If this login fails, the next
    // automatic login finds no way to sign in and leaves the player at the login screen.
    UserPreferences::Instance()->SetKeyAndValue(kLoginMode, "");
    m_loginType = type;
    m_state = LOGIN_STAGE_STATE_CHECK_NETWORK;
    LoadingView::Instance()->AlphaLoading();
}

// The controller calls this after it has begun the login, so there is no call to DoLogin or
// BreakOff here, which would disturb that login.
void LoginStage::OnPressLogin() {
    PlayButtonSound();
    UserPreferences::Instance()->transferLogin = false;  // the player doesn't want the account that another app has handed over
    m_loginType = LOGIN_ACCOUNT;
    m_state = LOGIN_STAGE_STATE_CHECK_NETWORK;
    LoadingView::Instance()->AlphaLoading();
}

// The platform's answer

void LoginStage::OnAuthenticated() {
    const Pv2::ConnectParameters& parameters = m_controller->GetConnectParameters();
    UserApplication::sharedUserApplication()->SetConnectParams(parameters);
    std::string& toTell = GetAppState().transferText;
    // Must be compared before StoreLogin stores the new name.
    if (UserPreferences::StoredAccountName() != parameters.userName) toTell.clear();  // the text is for the previous player
    // Adds the ticket on a line of its own, unless the text ends with it already. "A" and the
    // ticket "B" give "A" and "B" on two lines, and a repeated login with "B" changes nothing. An
    // empty ticket adds nothing either, since any text ends with an empty one.
    if (const std::string ticket = m_controller->GetTicketText(); !toTell.ends_with(ticket))
        toTell += (toTell.empty() ? "" : "\n") + ticket;
    // Must run before transferLogin is cleared below, because it stores a handed-over account
    // differently.
    StoreLogin();
    FacebookCross::Instance()->SaveIsLoggedIn(true);
    UserPreferences& preferences = *UserPreferences::Instance();
    preferences.transferLogin = preferences.showAccountAndPassword = false;
    m_state = LOGIN_STAGE_STATE_AUTHENTICATED;
    AvatarLoader::GetInstance()->m_isRestartNeeded = true;
}

void LoginStage::StoreLogin() {
    UserPreferences& preferences = *UserPreferences::Instance();
    const Pv2::ConnectParameters& parameters = m_controller->GetConnectParameters();
    const bool isSocial = m_loginType == LOGIN_GUEST || m_loginType == LOGIN_FACEBOOK || m_loginType == LOGIN_YAHOO;
    // StageBegin reads this on the next visit to the login stage, and then signs in with the check
    // key again.
    s_wasHandedOver = preferences.transferLogin && !isSocial;
    preferences.SetAccount(parameters.userName);
    preferences.SetPassword(isSocial ? "" : parameters.password);
    // A guest or social login stores its way of signing in, and a typed account also stores its
    // name and password. An account that was handed over stores neither, so the player's own
    // account stays in place for later automatic logins.
    if (isSocial) {
        const char* mode = m_loginType == LOGIN_GUEST ? "AP" : m_loginType == LOGIN_FACEBOOK ? "FB" : "YH";
        preferences.SetKeyAndValue(kLoginMode, mode);
        if (m_loginType == LOGIN_GUEST) preferences.SetKeyAndValue("GuestAccount", parameters.userName.c_str());
    } else if (!preferences.transferLogin) {
        preferences.SetKeyAndValue(kLoginMode, "PV");
        // This is the name as the controller got it for the login. The one in parameters comes
        // from the server's answer.
        preferences.SetKeyAndValue(kTypedAccount, m_controller->GetAccount().c_str());
        SecretStore::Save(kTypedPassword, parameters.password);
    }
    if (isSocial || !preferences.transferLogin) preferences.SetKeyAndValue("ZynIsCheckKeyLogin", isSocial);
    // Apps pass the check key to each other as a signed number.
    preferences.SetTransCheckKey(std::to_string(static_cast<std::int32_t>(parameters.loginValue)));
}

void LoginStage::OnAccessDenied(Pv2::AccessDenyReason reason) {
    Velkor::Trace::WriteInfo("Access Denied : %d ", reason);
    LoadingView::Instance()->UnLoading();
    // The state isn't set to IDLE here, so m_loginType survives, and OnRegisterNicknameSuccessful
    // can repeat the login in the same way.
    if (reason == Pv2::AccessDenyReason::NoNickname) {
        RegisterNicknameEnable(true, m_controller->GetTransferContextWhenNoNickname());
        if (m_selectGuest) m_selectGuest->Hide();
        return;
    }
    m_state = LOGIN_STAGE_STATE_IDLE;
    // LoginModel passes this reason on just when the server has sent an extra notice with it.
    // Without a notice it tries again, and in the end reports None.
    if (reason == Pv2::AccessDenyReason::InvalidProtocolVersion) {
        Velkor::Trace::WriteInfo("ACCESS_DENY_INVALID_PROTOCOL_VERSION");
        TellPlayer("遊戲搬家了~ 請下載更精采的《Lumora》平台，即可遊玩《Dravik》", {this, &LoginStage::ConnectToAppStore});
        return;
    }
    if (reason == Pv2::AccessDenyReason::PasswordIncorrect) Velkor::Trace::WriteInfo("ACCESS_DENY_PASSWORD_INCORRECT");
    TellPlayer(SystemMessage::GetAccessDenyReason(reason));
}

void LoginStage::OnVerifyCodeCheckFailed() {
    ShowText("STRING_VERIFY_CODE_INCORRECT");
    m_state = LOGIN_STAGE_STATE_IDLE;
}

void LoginStage::OnReceiveLoginAlert(LoginControllerAlertType) { DeviceCross::Instance()->CollapseKeypad(); }

std::string LoginStage::GetAndroidStoreUrl(const std::string& app) {
    return LuaConnecter::GetInstance()->TryLuaCall("GameApp", "GetAndroidStoreUrl", app).ToText();
}

std::string LoginStage::GetIosStoreUrl(const std::string& app) {
    return LuaConnecter::GetInstance()->TryLuaCall("GameApp", "GetIosStoreUrl", app).ToText();
}

void LoginStage::ConnectToAppStore() {
    if (!IS_OFFICIAL_WEBSITE_DOWNLOADED) {
        AppCross::Instance()->OpenURL("market://details?id=" SORVANTA_MAHJONG_PACKAGE);
        return;
    }
    const std::string url = LuaConnecter::GetInstance()->TryLuaCall("GameApp", "GetForceUpdateURL").ToText();
    // An empty answer from the script leads to the main site.
    WebCorss::Instance()->LoadWebFullScreen(url.empty() ? SORVANTA_MAIN_SITE "/" : url);
}

// Accounts and nicknames

void LoginStage::OnSearchPassword() {
    PlayButtonSound();
    m_searchPassword->ShowSearchPassword();
}

void LoginStage::RegisterCallback() { RegisterAccount::showRegister(m_rootLayer, this, m_controller); }

void LoginStage::RegisterNicknameEnable(bool enable, const std::string& context) {
    // The account fields are hidden while the nickname form is open, and come back when it is
    // closed.
    SetAccountAndPasswordVisible(!enable);
    if (!enable) return;
    // Both must be checked: the account field may still name the account that was just registered when the player signs in in another way.
    if (m_loginType == LOGIN_ACCOUNT && m_controller->GetAccount() == RegisterAccount::s_account)
        RegisterLayer::RegisterAccountSendNickname(m_rootLayer, context, RegisterAccount::s_nickname, this, m_controller);
    else
        RegisterLayer::show(m_rootLayer, context, this, m_controller);
}

void LoginStage::OnRegisterNicknameSuccessful() {
    Velkor::Trace::WriteInfo("nickname register success callback");
    // StageEnd clears the controller, and the form's answer may come after that.
    if (!m_controller) return;
    RegisterNicknameEnable(false);
    if (RegisterAccount::isRegistSuccess()) {  // sign in with the new account, whatever the player tried before
        m_controller->BreakOff();              // an automatic login with the stored account may still be running
        // If this stayed true, StoreLogin would take the new account for one that was handed over,
        // and wouldn't store it for the automatic login.
        UserPreferences::Instance()->transferLogin = false;
        m_loginType = LOGIN_ACCOUNT;
    }
    LoadingView::Instance()->AlphaLoading();
    // Repeat the login in the same way. A guest or social login needs no new credential: the states continue with the old one.
    if (m_loginType == LOGIN_NONE || m_loginType == LOGIN_ACCOUNT)
        LoginWithAccount();
    else
        m_state = LOGIN_STAGE_STATE_CHECK_NETWORK;
}

void LoginStage::OnCancelRegisterNickname() {
    Velkor::Trace::WriteInfo("nickname register cancel callback");
    RegisterNicknameEnable(false);
}

}

void SetDisplayAccountAndPassword(const char* account, const char* password) {
    // StageEnd clears this pointer, so outside the login stage the account is dropped with a trace
    // line.
    if (PvMobile::LoginController* controller = PvMobile::LoginStage::g_loginController)
        controller->SetAccountPassword(account, password);
    else
        Velkor::Trace::WriteInfo("g_loginController is NULL");
}

void OnNotifyRegister(bool ok) {
    using PvMobile::LoginStage;
    // An earlier success is kept: true followed by false stays true until StageEnd clears the
    // flag.
    LoginStage::m_isRegisterOK |= ok;
    LoginStage::m_isSendingForRegister = false;
    // Set after a failure as well, so that the end of the request can be told from its result.
    LoginStage::m_isRegisterNotifyReceived = true;
    PvMobile::LoadingView::Instance()->UnLoadingDelay(0.3f);
}
