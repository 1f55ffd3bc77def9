#include "login/LoginView.h"

#include "app/names/ResourceNames.h"
#include "app/settings/UserPreferences.h"
#include "app/text/MultiLanguage.h"
#include "engine/widgets/LookItem.h"
#include "login/forms/FormField.h"
#include "ui/layers/MsgBoxMgr.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

using Kind = engine::EditBox::Kind;

constexpr std::size_t kLongestAccount = 16;  // bytes that the platform takes
constexpr std::size_t kLongestPassword = 14;

constexpr FormField Field(const char* ground, const char* placeholder, int maxLength, float width, Kind kind) {
    return {.ground = ground,
            .placeholder = placeholder,
            .maxLength = maxLength,
            .size = {width, 50},
            .place = {10, 4},
            .anchor = {0, 0},
            .colour = engine::kWhite,
            .kind = kind};
}

}

LoginView* LoginView::Create(LoginViewCallbacks* callbacks) {
    auto* view = engine::Make<LoginView>();
    view->m_callbacks = callbacks;
    return view;
}

LoginView::~LoginView() {
    for (engine::EditBox* box : {m_account.Get(), m_password.Get(), m_verify.Get()}) {
        if (box) box->SetListener(nullptr);
    }
}

void LoginView::CreateAccountTextField(engine::Vec2 place) {
    const FormField field = Field(ResourcePath("CommonResource/Login/LoginKeyin1.png"), "STRING_INPUT_TEXT_ACCOUNT", 16, 380, Kind::Email);
    m_account = AddFormField(*this, field, DisplayFix::Percent(this, place), {0, 0});
    m_account->SetName("account");
    m_account->SetListener(this);
    m_account->SetText(UserPreferences::Instance()->GetAccount());
}

void LoginView::CreatePasswordTextField(engine::Vec2 place) {
    FormField field = Field(ResourcePath("CommonResource/Login/LoginKeyin1.png"), "STRING_INPUT_TEXT_PASSWORD", 15, 380, Kind::Email);
    field.masked = true;
    m_password = AddFormField(*this, field, DisplayFix::Percent(this, place), {0, 0});
    m_password->SetName("password");
    m_password->SetListener(this);
    m_password->SetText(UserPreferences::Instance()->GetPassword());
}

void LoginView::CreateVerifyTextField(engine::Vec2 place) {
    const FormField field = Field(ResourcePath("CommonResource/Login/LoginKeyin3.png"), "", 4, 230, Kind::Decimal);
    m_verify = AddFormField(*this, field, DisplayFix::Percent(this, place), {0, 0});
    m_verify->SetName("verifyCode");
    m_verify->SetListener(this);
    SetVerifyTextFieldVisible(false);
}

engine::MenuItem* LoginView::CreateLoginButton(const std::string& normal, const std::string& pressed) {
    return engine::LookItem::CreateFromFiles(normal, pressed, {}, {this, &LoginView::PressLoginButton});
}

void LoginView::SetVerifyEnable(bool enable) {
    if (!enable) m_verify->SetText("");
    SetVerifyTextFieldVisible(enable);
    m_verifies = enable;
}

void LoginView::PressLoginButton() {
    if (m_loggingIn || !CheckLoginInput()) return;
    m_loggingIn = true;
    if (m_verifies)
        m_callbacks->OnLogin(m_account->Text(), m_password->Text(), m_verify->Text());
    else
        m_callbacks->OnLogin(m_account->Text(), m_password->Text());
}

bool LoginView::CheckLoginInput() {
    const std::string &account = m_account->Text(), &password = m_password->Text();
    const struct {
        bool fails;
        const char* message;
        void (LoginViewCallbacks::*alert)();
    } rules[] = {
        {account.empty() || password.empty(), "STRING_USERNAME_OR_PASSWORD_IS_EMPTY", &LoginViewCallbacks::AccountOrPasswordIsEmpty},
        {account.size() > kLongestAccount, "STRING_USERNAME_IS_TOO_LONG", &LoginViewCallbacks::AccountTooLong},
        {password.size() > kLongestPassword, "STRING_PASSWORD_IS_TOO_LONG", &LoginViewCallbacks::PasswordTooLong},
        {m_verifies && m_verify->Text().empty(), "STRING_VERIFY_CODE_IS_EMPTY", &LoginViewCallbacks::VerifyCodeIsEmpty},
    };
    for (const auto& rule : rules) {
        if (!rule.fails) continue;
        MsgBoxMgr::GetInstance()->RequestMsgBox(1, MultiLanguage::SystemInfoString(rule.message));
        (m_callbacks->*rule.alert)();
        return false;
    }
    return true;
}

void LoginView::OnEditBegan(engine::EditBox* box) {
    if (box == m_password) box->SetText("");
}

}
