/*
 * Drives logins as a step machine on a 10 ms timer and connects the model, the login view and the
 * verification controller. An account login starts at Check, passes WaitCheck if a code is needed,
 * and goes on to Begin and WaitAnswer. The other logins start at WaitAnswer, because their model
 * call has been made by then. The model's callbacks just set flags that AwaitAnswer reads. A login
 * that isn't broken off ends in Finish, which makes the machine idle again.
 */
#include "login/LoginController.h"

#include "app/settings/UserPreferences.h"

namespace PvMobile {
namespace {

constexpr int kRefusalsBeforeVerification = 3;
constexpr char kStep[] = "LoginMainProcess";
constexpr char kStop[] = "StopLogin";

}

LoginController* LoginController::Create(std::uint16_t gameKind, const std::string& version, std::uint16_t clientType,
                                         const std::string& clientText, std::uint8_t variation) {
    auto* controller = new LoginController(gameKind, version, clientType, clientText, variation);
    controller->ReleaseLater();
    return controller;
}

LoginController::LoginController(std::uint16_t gameKind, const std::string& version, std::uint16_t clientType,
                                 const std::string& clientText, std::uint8_t variation)
    : m_model(gameKind, version, clientType, clientText, variation),
      m_view(LoginView::Create(this)),
      m_verify(VerifyCodeController::Create(this)) {
    m_model.SetCallbacks(this);
    AddChild(m_view);
    AddChild(m_verify);
}

// Other code may keep the view and the verification controller alive a moment longer. Outside the tree they get no timers and touches, and
// so can't call this object any more.
LoginController::~LoginController() { RemoveAllChildren(); }

void LoginController::SetLoginPanelNode(engine::Vec2 account, engine::Vec2 password, engine::Vec2 verify) {
    m_view->SetContentSize(ContentSize());
    m_view->CreateAccountTextField(account);
    m_view->CreatePasswordTextField(password);
    m_view->CreateVerifyTextField(verify);
    m_verify->SetContentSize(ContentSize());
}

void LoginController::SetVerifyTextFieldVisible(bool visible) {
    if (m_verifies) m_view->SetVerifyTextFieldVisible(visible);
}

void LoginController::SetAccountPassword(const std::string& account, const std::string& password) {
    // DoLogin sends these copies and not the text in the fields, so both must be set for an
    // automatic login to match what the player sees.
    m_account = account;
    m_password = password;
    m_view->SetAccountTextField(account);
    m_view->SetPasswordTextField(password);
}

void LoginController::DoLogin() {
    // The flag alone isn't enough: it stays true for a second after an account login has ended,
    // and a new attempt within that second must go through.
    if (m_loggingIn && m_step != Idle && m_step != End) return;
    m_loggingIn = true;
    StartLogin(Check);
}

void LoginController::DoLoginWithVerifyCode() {
    m_verifies = true;
    DoLogin();
}

void LoginController::DoFbLogin() {
    m_model.DoFbLogin();
    StartLogin(WaitAnswer);
}

void LoginController::DoYahooLogin() {
    m_model.DoYahooLogin();
    StartLogin(WaitAnswer);
}

void LoginController::DoGuestLogin(const std::string& credential) {
    m_model.DoGuestLogin(credential);
    StartLogin(WaitAnswer);
}

void LoginController::StartLogin(Step step) {
    // An answer to the previous login must not count for this one.
    m_authenticated = m_accessDenied = false;
    m_step = step;
    // A stop timer left by the previous login would otherwise cut this one off within a second.
    EndTimer(kStop);
    Every(kStep, 0.01f, {this, &LoginController::LoginMainProcess});
}

void LoginController::StopLogin() {
    EndTimer(kStop);
    EndTimer(kStep);
    m_view->StopLogin();
    m_loggingIn = false;
}

void LoginController::BreakOff() {
    if (std::exchange(m_step, Idle) == WaitCheck) AskForNewCode();  // the code that is being checked can't be used again
    m_model.DoDisconnect();
    StopLogin();
}

void LoginController::LoginMainProcess() {
    switch (m_step) {
        case Check:
            CheckCode();
            break;
        case WaitCheck:
            AwaitCheck();
            break;
        case Begin:
            BeginAccountLogin();
            break;
        case WaitAnswer:
            AwaitAnswer();
            break;
        case Refused:
            CountRefusal();
            break;
        case End:
            Finish();
            break;
        case Idle:
            break;
    }
}

void LoginController::CheckCode() {
    if (!m_verifies) {
        m_step = Begin;
    } else if (m_verify->IsReadyForCheck()) {
        m_step = WaitCheck;
        m_verify->CheckVerifyCode(m_account, m_verifyCode);
    } else {
        m_step = Refused;  // no code can be checked now, for example because its picture hasn't arrived yet
        // CountRefusal treats this like an answer from the server, so it raises the count too.
        m_denyReason = Pv2::AccessDenyReason::VerificationNumberError;
    }
}

void LoginController::AwaitCheck() {
    if (m_verify->IsAccepted()) {
        m_step = Begin;
    } else if (m_verify->IsRejected()) {
        m_verify->Retry();
        // A rejected code goes straight to End and past CountRefusal, so it doesn't raise
        // m_refusals.
        m_step = End;
        if (m_callbacks) m_callbacks->OnVerifyCodeCheckFailed();
    } else if (std::exchange(m_verifyServerLost, false)) {
        // The loss was reported by HsServerOnDisconnect when it happened, so the login just ends.
        m_step = End;
    }
}

void LoginController::BeginAccountLogin() {
    m_authenticated = m_accessDenied = false;
    m_model.SetUserInfo(m_account, m_password);
    if (m_verifies)
        m_model.DoLoginWithVerifyCode(m_verify->GetResult());
    else
        m_model.DoLogin();
    m_step = WaitAnswer;
}

void LoginController::AwaitAnswer() {
    // The model calls OnAuthenticated or OnAccessDenied from within this call, so the flags below
    // are up to date.
    m_model.MainProcess();
    if (m_authenticated) {
        // Kept as a copy, because the model changes its own parameters when the next login begins.
        m_parameters = m_model.GetConnectParameters();
        // A success lifts the need for a code, but m_refusals keeps its count. After three
        // refusals, a single further one therefore brings the code back.
        m_verifies = false;
        m_step = End;
        if (!m_callbacks) return;
        UserPreferences::Instance()->ClearTempBoolActions();
        m_callbacks->OnAuthenticated();
    } else if (m_accessDenied) {
        m_step = Refused;
    }
}

void LoginController::CountRefusal() {
    // Set before the callbacks, so that a callback which begins another login doesn't have its
    // step overwritten.
    m_step = End;
    // The first and second refusals are just reported. The third and later ones also fetch a new
    // code.
    if (++m_refusals >= kRefusalsBeforeVerification) {
        AskForNewCode();
        // The view is told only when the need for a code begins, not at each further refusal.
        if (!std::exchange(m_verifies, true)) m_view->SetVerifyEnable(true);
        if (m_callbacks) m_callbacks->OnVerifyCodeNeed();
    }
    if (m_callbacks) m_callbacks->OnAccessDenied(m_denyReason);
}

void LoginController::AskForNewCode() {
    m_verify->EndVerifyProcess();
    m_verify->StartVerifyProcess();
}

void LoginController::Finish() {
    m_step = Idle;
    m_view->StopLogin();  // now: the timer below would make the player wait a second before the login button works again
    // Until then the step timer keeps running, with nothing to do in Idle.
    Once(kStop, 1, {this, &LoginController::StopLogin});
}

void LoginController::OnAccessDenied(Pv2::AccessDenyReason reason) {
    m_accessDenied = true;
    m_denyReason = reason;
}

void LoginController::OnLogin(const std::string& account, const std::string& password) {
    BreakOff();  // an automatic login with the stored account may still be running
    m_account = account;
    m_password = password;
    DoLogin();
    if (m_callbacks) m_callbacks->OnPressLogin();
}

void LoginController::OnLogin(const std::string& account, const std::string& password, const std::string& verifyCode) {
    BreakOff();
    m_account = account;
    m_password = password;
    m_verifyCode = verifyCode;
    DoLoginWithVerifyCode();
    if (m_callbacks) m_callbacks->OnPressLogin();
}

void LoginController::HsServerOnDisconnect() {
    Alert(LOGIN_ALERT_VERIFY_SERVER_DISCONNECTED);
    m_verifyServerLost = true;
}

void LoginController::Alert(LoginControllerAlertType type) {
    if (m_callbacks) m_callbacks->OnReceiveLoginAlert(type);
}

}
