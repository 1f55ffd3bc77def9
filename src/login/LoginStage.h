#pragma once
#include <string>

#include "app/gateway/GameStage.h"
#include "app/gateway/StageBase.h"
#include "core/StateTable.h"
#include "core/time/AwakeLimit.h"
#include "engine/Events.h"
#include "engine/tree/Layer.h"
#include "login/HelpView.h"
#include "login/LoginController.h"
#include "login/forms/INicknameRegisterCallbacks.h"
#include "login/guest/GuestRequest.h"
#include "ui/View.h"

class SearchPassword;

namespace PvMobile {

class SelectGuest;

/// The login screen. It downloads what login and lobby need, and signs the player in, automatically if possible.
class LoginStage : public StageBase, public GameStage, public LoginControllerCallbacks, public INicknameRegisterCallbacks {
public:
    enum LOGIN_STAGE_STATE : std::int32_t {
        LOGIN_STAGE_STATE_NONE = 0,
        LOGIN_STAGE_STATE_CHECK_RESOURCE = 1,
        LOGIN_STAGE_STATE_RESOURCE_FAILED = 2,
        LOGIN_STAGE_STATE_WAIT_RESOURCE = 3,
        LOGIN_STAGE_STATE_LOBBY_CONFIG = 4,
        LOGIN_STAGE_STATE_LOBBY_CONFIG_FAILED = 5,
        LOGIN_STAGE_STATE_IDENTIFY_DEVICE = 6,
        LOGIN_STAGE_STATE_CHECK_MAINTENANCE = 7,
        LOGIN_STAGE_STATE_IDLE = 8,
        LOGIN_STAGE_STATE_CHECK_NETWORK = 9,
        LOGIN_STAGE_STATE_WAIT_CONNECT_RESULT = 10,  // waits for a social login, or for the guest's login code
        LOGIN_STAGE_STATE_CONNECT_FAILED = 11,
        LOGIN_STAGE_STATE_LOGGING_IN = 12,
        LOGIN_STAGE_STATE_LOGIN_FAILED = 13,
        LOGIN_STAGE_STATE_AUTHENTICATED = 14,
        LOGIN_STAGE_STATE_DONE = 15,
    };

    static LoginStage* Create();
    ~LoginStage() override;
    bool Init() override;

    void StageBegin() override;
    void StageEnd() override;
    void StageProcess(float dt) override;
    void SetInputShow(bool show) override { SetAccountAndPasswordVisible(show); }
    void KeyBackClicked() override;
    void SetKeyBoardIsShow(bool show) override;

    /// Signs the player in without a touch, if possible. The caller must also store `mode` in `UserPreferences::autoLoginMode`, since only
    /// that is read. Does nothing before the stage is ready.
    void CheckAutoLogin(const std::string& mode);
    // The app doesn't call `DescUrl` or `OnLoginBGClick`.
    void DescUrl();  // shows the help
    void OnLoginBGClick();
    LOGIN_STAGE_STATE GetState() const { return m_state.Current(); }

    static inline engine::Weak<LoginController> g_loginController;  // null unless the login stage runs
    // What OnNotifyRegister has reported. The app doesn't read it.
    static inline bool m_isRegisterOK = false, m_isSendingForRegister = false, m_isRegisterNotifyReceived = false;
    // Addresses of an app in the stores. The scripts supply them.
    static std::string GetAndroidStoreUrl(const std::string& app);
    static std::string GetIosStoreUrl(const std::string& app);

    void OnAuthenticated() override;
    void OnAccessDenied(Pv2::AccessDenyReason reason) override;
    void OnVerifyCodeNeed() override { m_view.Show("halo"); }
    void OnVerifyCodeCheckFailed() override;
    void OnPressLogin() override;
    void OnReceiveLoginAlert(LoginControllerAlertType type) override;

    void OnRegisterNicknameSuccessful() override;
    void OnCancelRegisterNickname() override;

private:
    enum LoginType : std::int32_t { LOGIN_NONE = 0, LOGIN_ACCOUNT = 1, LOGIN_GUEST = 2, LOGIN_FACEBOOK = 3, LOGIN_YAHOO = 4 };
    static constexpr std::uint32_t kLongestWait = 60000;  // ms for a social login or the guest's login code
    static const Velkor::StateRow<LoginStage, LOGIN_STAGE_STATE> kStates[];

    // Functions that build the login screen and change what it shows
    void BuildScreen();
    void AddBackground();
    void AddPage(const char* name, bool visible);
    void CreateGuestLoginLayer();
    void CreatePvLoginLayer();
    void CreateLoginController();
    void AddSocialMenu();
    void ChangeToOtherLoginLayer();
    void SetAccountAndPasswordVisible(bool visible);

    // Functions that the stage's states call
    void CheckResource();
    void AwaitResource();
    void BeginLobbyConfig();
    void AwaitLobbyConfig();
    void IdentifyDevice();
    void CheckMaintenance();
    void BeIdle();
    void CheckNetwork();
    void BeginWait() { m_patience.Start(kLongestWait); }
    void AwaitConnectResult();
    void AwaitFacebook();
    void AwaitYahoo();
    void AwaitGuest();
    void ReportFailedConnect();
    void ReportFailedLogin();
    void CollapseKeypad();
    void LeaveForLobby();

    void OnLoadLuaComplete(const std::string& result);
    void OfferRetry();
    void RetryDownload();

    // Ways to sign in
    void AutoLogin();
    void LoginWithAccount();
    void LoginWithCheckKey();
    void DoGuestLogin();
    void DoFbLogin();
    void DoYahooLogin();
    void BeginLogin(LoginType type);
    void StoreLogin();

    void OnSearchPassword();
    void RegisterCallback();
    void RegisterNicknameEnable(bool enable, const std::string& context = {});
    void ConnectToAppStore();

    static inline bool s_wasHandedOver = false;  // another app has handed over the account and check key of the last login

    engine::Strong<LoginController> m_controller;
    engine::Strong<engine::Layer> m_rootLayer;
    ui::View m_view;
    Velkor::FiniteState<LOGIN_STAGE_STATE> m_state;
    LoginType m_loginType = LOGIN_NONE;
    engine::Strong<GuestRequest> m_guest;
    engine::Strong<HelpView> m_helpView;
    engine::Strong<SearchPassword> m_searchPassword;
    engine::Strong<SelectGuest> m_selectGuest;
    bool m_hasResources = false;
    // Timeout for a social login or for the guest's login code. It starts anew if the app was suspended, for example during a social login.
    Velkor::AwakeLimit m_patience;
    engine::Subscription m_reset;
};

}

/// Puts the texts into the login stage's fields, if that stage runs.
void SetDisplayAccountAndPassword(const char* account, const char* password);
/// Takes the result of the registration web page (RegisterWeb). The app doesn't open that page, so nothing calls this function.
void OnNotifyRegister(bool ok);
