#include "login/LoginView.h"

#include "app/device/DeviceCross.h"
#include "app/names/ResourceNames.h"
#include "app/settings/UserPreferences.h"
#include "app/text/MultiLanguage.h"
#include "engine/Loop.h"
#include "engine/widgets/LookItem.h"
#include "login/forms/FormField.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

using Kind = engine::EditBox::Kind;

constexpr std::size_t kLongestAccount = 16;   // the platform's limit in bytes
constexpr std::size_t kLongestPassword = 14;  // the platform's limit in bytes

constexpr FormField Field(const char* ground, const char* placeholder, int maxLength, float width, Kind kind, bool masked = false) {
    return {.ground = ground,
            .placeholder = placeholder,
            .maxLength = maxLength,
            .size = {width, 50},
            .place = {10, 4},
            .anchor = {0, 0},
            .colour = engine::kWhite,
            .kind = kind,
            .masked = masked};
}

constexpr const char* kWideGround = ResourcePath("CommonResource/Login/LoginKeyin1.png");
constexpr const char* kWhiteBox = ResourcePath("CommonResource/TextBox/white_edit.png");
constexpr FormField kAccount = Field(kWideGround, "STRING_INPUT_TEXT_ACCOUNT", 16, 380, Kind::Email);
constexpr FormField kPassword = Field(kWideGround, "STRING_INPUT_TEXT_PASSWORD", 15, 380, Kind::Email, true);
constexpr FormField kVerify = Field(ResourcePath("CommonResource/Login/LoginKeyin3.png"), "", 4, 230, Kind::Decimal);

engine::Size ShareOfScreen(engine::Size share) {
    const engine::Size screen = engine::Screen::VisibleSize();
    return {share.width * screen.width, share.height * screen.height};
}

/// Adds a field whose text box lies on an empty node instead of the picture `field.ground`.
engine::EditBox* AddPlainField(engine::Node& view, FormField field, const engine::Rect& area, const char* boxGround) {
    field.size = ShareOfScreen(area.size) * engine::Screen::ContentScale();
    field.anchor = {0, 1};
    field.colour = engine::kBlack;
    field.boxGround = boxGround;
    engine::EditBox* const box = MakeFormBox(field);
    box->SetPosition(DisplayFix::Percent(area.origin));
    engine::Node* const ground = engine::Node::Create();
    ground->AddChild(box);
    view.AddChild(ground);
    return box;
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
    TakeAccount(AddFormField(*this, kAccount, DisplayFix::Percent(this, place), {0, 0}));
}
void LoginView::CreatePasswordTextField(engine::Vec2 place) {
    TakePassword(AddFormField(*this, kPassword, DisplayFix::Percent(this, place), {0, 0}));
}
void LoginView::CreateVerifyTextField(engine::Vec2 place) {
    TakeVerify(AddFormField(*this, kVerify, DisplayFix::Percent(this, place), {0, 0}));
}

void LoginView::CreateAccountTextField(const engine::Rect& area) { TakeAccount(AddPlainField(*this, kAccount, area, kWhiteBox)); }
void LoginView::CreatePasswordTextField(const engine::Rect& area) {
    TakePassword(AddPlainField(*this, kPassword, area, "CommonResource/TextBox/accountPassword_edit.png"));
}
void LoginView::CreateVerifyTextField(const engine::Rect& area) { TakeVerify(AddPlainField(*this, kVerify, area, kWhiteBox)); }

void LoginView::TakeAccount(engine::EditBox* box) {
    m_account = box;
    box->SetName("account");
    box->SetListener(this);
    box->SetText(UserPreferences::Instance()->GetAccount());
}

void LoginView::TakePassword(engine::EditBox* box) {
    m_password = box;
    box->SetName("password");
    box->SetListener(this);
    box->SetText(UserPreferences::Instance()->GetPassword());
}

void LoginView::TakeVerify(engine::EditBox* box) {
    m_verify = box;
    box->SetName("verifyCode");
    box->SetListener(this);
    SetVerifyTextFieldVisible(false);
}

engine::MenuItem* LoginView::CreateLoginButton(const std::string& normal, const std::string& pressed) {
    return engine::LookItem::CreateFromFiles(normal, pressed, {}, {this, &LoginView::PressLoginButton});
}

void LoginView::CreateLoginButton(const std::string& normal, const std::string& pressed, const engine::Rect& area) {
    engine::MenuItem* const button = CreateLoginButton(normal, pressed);
    const engine::Size size = button->ContentSize();
    const bool hasPicture = size.width > 0 && size.height > 0;
    AddButton(button, area.Centre(), hasPicture ? std::min(area.size.width / size.width, area.size.height / size.height) : 1);
}

void LoginView::CreateLoginButton(const std::string& normal, const std::string& pressed, engine::Vec2 position, float scale) {
    AddButton(CreateLoginButton(normal, pressed), position, scale);
}

void LoginView::CreateLoginButton(engine::Node* normal, engine::Node* pressed, engine::Vec2 position, float scale) {
    AddButton(engine::LookItem::Create(normal, pressed, nullptr, {this, &LoginView::PressLoginButton}), position, scale);
}

void LoginView::AddButton(engine::MenuItem* button, engine::Vec2 position, float scale) {
    button->SetPosition(position);
    button->SetScale(scale);
    AddChild(engine::Menu::Create({button}));
}

void LoginView::ShowTextFields() {
    SetAccountTextFieldVisible(true);
    SetPasswordTextFieldVisible(true);
    SetVerifyTextFieldVisible(true);
}

void LoginView::CollapseKeypad() const { DeviceCross::Instance()->CollapseKeypad(); }

void LoginView::SetVerifyEnable(bool enable) {
    if (!enable) ClearVerifyTextField();
    SetVerifyTextFieldVisible(enable);
    m_verifies = enable;
}

void LoginView::PressLoginButton() {
    if (m_loggingIn || !CheckLoginInput()) return;
    if (m_verifies)
        m_callbacks->OnLogin(m_account->Text(), m_password->Text(), m_verify->Text());
    else
        m_callbacks->OnLogin(m_account->Text(), m_password->Text());
    m_loggingIn = true;  // after the callback, which stops an earlier login and so clears this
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
        TellPlayer(MultiLanguage::SystemInfoString(rule.message));
        (m_callbacks->*rule.alert)();
        return false;
    }
    return true;
}

void LoginView::OnEditBegan(engine::EditBox* box) {
    if (box == m_password) box->SetText("");
}

}
