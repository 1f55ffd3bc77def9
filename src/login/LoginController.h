#pragma once
#include <string>

#include "engine/tree/Node.h"
#include "login/LoginModel.h"
#include "login/LoginView.h"
#include "login/verify/VerifyCodeController.h"

namespace PvMobile {

enum LoginControllerAlertType : std::int32_t {
    LOGIN_ALERT_ACCOUNT_TOO_LONG = 0,
    LOGIN_ALERT_PASSWORD_TOO_LONG = 1,
    LOGIN_ALERT_ACCOUNT_OR_PASSWORD_EMPTY = 2,
    LOGIN_ALERT_VERIFY_CODE_EMPTY = 3,
    LOGIN_ALERT_VERIFY_SERVER_DISCONNECTED = 4,
    LOGIN_ALERT_VERIFY_SERVER_CONNECT_FAILED = 5,
};

class LoginControllerCallbacks {
public:
    virtual void OnAuthenticated() {}  // GetConnectParameters now returns what the user client needs
    virtual void OnAccessDenied(Pv2::AccessDenyReason) {}
    virtual void OnVerifyCodeNeed() {}  // the next login with an account needs a verification code
    virtual void OnVerifyCodeCheckFailed() {}
    virtual void OnPressLogin() {}
    virtual void OnReceiveLoginAlert(LoginControllerAlertType) {}

protected:
    ~LoginControllerCallbacks() = default;
};

/// Runs the logins that the player begins with the login panel, or the login stage by itself, and reports their results.
/// After three refusals, a login with an account also needs a verification code.
class LoginController : public engine::Node,
                        private LoginModelCallbacks,
                        private LoginViewCallbacks,
                        private VerifyCodeControllerCallbacks {
public:
    static LoginController* Create(std::uint16_t gameKind, const std::string& version, std::uint16_t clientType,
                                   const std::string& clientText, std::uint8_t variation);
    LoginController(std::uint16_t gameKind, const std::string& version, std::uint16_t clientType, const std::string& clientText,
                    std::uint8_t variation);
    ~LoginController() override;
    void SetCallbacksDelegate(LoginControllerCallbacks* callbacks) { m_callbacks = callbacks; }  // may be null

    /// Creates the text fields. Their places are fractions of this node's size, which must be set before.
    void SetLoginPanelNode(engine::Vec2 account, engine::Vec2 password, engine::Vec2 verify);
    void SetVerifyCodePosition(engine::Vec2 place) { m_verify->SetPicturePlace(place); }
    /// Takes the arguments of any `LoginView::CreateLoginButton`.
    template <class... How>
    auto CreateLoginButton(const How&... how) {
        return m_view->CreateLoginButton(how...);
    }
    void CollapseKeypad() const { m_view->CollapseKeypad(); }
    void SetAccountTextFieldVisible(bool visible) { m_view->SetAccountTextFieldVisible(visible); }
    void SetPasswordTextFieldVisible(bool visible) { m_view->SetPasswordTextFieldVisible(visible); }
    void SetVerifyTextFieldVisible(bool visible);  // no effect unless logins need a verification code

    void SetAccountPassword(const std::string& account, const std::string& password);
    void SetCheckKey(std::uint32_t key) { m_model.SetCheckKey(key); }  // the key works for one login, and only without a password
    const std::string& GetAccount() const { return m_account; }
    const std::string& GetPassword() const { return m_password; }

    void DoLogin();                // does nothing while an account login runs
    void DoLoginWithVerifyCode();  // like DoLogin, but always checks the verification code first
    void DoFbLogin();
    void DoYahooLogin();
    void DoGuestLogin(const std::string& credential);
    /// Ends the timers that drive a login, and makes the login button work again. Runs by itself a second after a login has ended,
    /// unless another one has begun.
    void StopLogin();
    void BreakOff();  // cancels the running login without a callback

    const Pv2::ConnectParameters& GetConnectParameters() const { return m_parameters; }
    std::string GetTicketText() const { return m_model.GetTicketText(); }
    std::string GetTransferContextWhenNoNickname() const { return m_model.GetTransferContextWhenNoNickname(); }

private:
    enum Step : std::int32_t { Idle = -1, Check = 0, WaitCheck = 1, Begin = 2, WaitAnswer = 3, Refused = 4, End = 7 };

    void StartLogin(Step step);
    void LoginMainProcess();
    void CheckCode();
    void AwaitCheck();
    void BeginAccountLogin();
    void AwaitAnswer();
    void CountRefusal();
    void AskForNewCode();
    void Finish();

    void OnAuthenticated() override { m_authenticated = true; }
    void OnAccessDenied(Pv2::AccessDenyReason reason) override;

    void OnLogin(const std::string& account, const std::string& password) override;
    void OnLogin(const std::string& account, const std::string& password, const std::string& verifyCode) override;
    void AccountOrPasswordIsEmpty() override { Alert(LOGIN_ALERT_ACCOUNT_OR_PASSWORD_EMPTY); }
    void VerifyCodeIsEmpty() override { Alert(LOGIN_ALERT_VERIFY_CODE_EMPTY); }
    void AccountTooLong() override { Alert(LOGIN_ALERT_ACCOUNT_TOO_LONG); }
    void PasswordTooLong() override { Alert(LOGIN_ALERT_PASSWORD_TOO_LONG); }

    void OnNewPicture() override { m_view->ClearVerifyTextField(); }
    void HsServerOnDisconnect() override;
    void ConnectFailedWithHSServer() override { Alert(LOGIN_ALERT_VERIFY_SERVER_CONNECT_FAILED); }
    void Alert(LoginControllerAlertType type);

    Step m_step = Idle;
    LoginControllerCallbacks* m_callbacks = nullptr;
    LoginModel m_model;
    engine::Strong<LoginView> m_view;
    engine::Strong<VerifyCodeController> m_verify;
    Pv2::ConnectParameters m_parameters;
    std::string m_account, m_password, m_verifyCode;
    bool m_loggingIn = false;  // an account login is running, or has just ended
    bool m_verifies = false;   // account logins must pass a verification code first
    bool m_authenticated = false, m_accessDenied = false;
    bool m_verifyServerLost = false;
    Pv2::AccessDenyReason m_denyReason = Pv2::AccessDenyReason::None;
    int m_refusals = 0;  // refused logins since the controller was created
};

}
