#pragma once
#include <string>

#include "engine/widgets/EditBox.h"
#include "engine/widgets/Menu.h"

namespace PvMobile {

class LoginViewCallbacks {
public:
    virtual void OnLogin(const std::string& account, const std::string& password) = 0;
    virtual void OnLogin(const std::string& account, const std::string& password, const std::string& verifyCode) = 0;
    virtual void AccountOrPasswordIsEmpty() = 0;
    virtual void VerifyCodeIsEmpty() = 0;
    virtual void AccountTooLong() = 0;
    virtual void PasswordTooLong() = 0;

protected:
    ~LoginViewCallbacks() = default;
};

/// The text fields for account, password and verification code, and the login button.
class LoginView : public engine::Node, private engine::EditListener {
public:
    static LoginView* Create(LoginViewCallbacks* callbacks);  // the callbacks must live until the view leaves the tree
    ~LoginView() override;

    // Places are fractions of the view's size, which must be set before.
    void CreateAccountTextField(engine::Vec2 place);
    void CreatePasswordTextField(engine::Vec2 place);
    void CreateVerifyTextField(engine::Vec2 place);  // hidden until it is needed
    // These functions create plain white fields. The area is in fractions of the screen; its origin is the field's upper left corner.
    void CreateAccountTextField(const engine::Rect& area);
    void CreatePasswordTextField(const engine::Rect& area);
    void CreateVerifyTextField(const engine::Rect& area);

    engine::MenuItem* CreateLoginButton(const std::string& normal, const std::string& pressed);  // the caller must add it to a menu
    // These functions add the button to the view. Positions are points in the view.
    void CreateLoginButton(const std::string& normal, const std::string& pressed, const engine::Rect& area);  // fits the button into `area`
    void CreateLoginButton(const std::string& normal, const std::string& pressed, engine::Vec2 position, float scale);
    void CreateLoginButton(engine::Node* normal, engine::Node* pressed, engine::Vec2 position, float scale);

    void SetAccountTextField(const std::string& text) { m_account->SetText(text); }
    void SetPasswordTextField(const std::string& text) { m_password->SetText(text); }
    void SetVerifyEnable(bool enable);  // shows the field for the code, and makes the code mandatory
    void SetAccountTextFieldVisible(bool visible) { m_account->SetVisible(visible); }
    void SetPasswordTextFieldVisible(bool visible) { m_password->SetVisible(visible); }
    void SetVerifyTextFieldVisible(bool visible) { m_verify->Parent()->SetVisible(visible); }
    void ClearVerifyTextField() { m_verify->SetText(""); }
    void ShowTextFields();
    void CollapseKeypad() const;

    void StopLogin() { m_loggingIn = false; }  // makes the login button work again

private:
    void TakeAccount(engine::EditBox* box);
    void TakePassword(engine::EditBox* box);
    void TakeVerify(engine::EditBox* box);
    void AddButton(engine::MenuItem* button, engine::Vec2 position, float scale);
    void PressLoginButton();
    bool CheckLoginInput();
    void OnEditBegan(engine::EditBox* box) override;

    LoginViewCallbacks* m_callbacks = nullptr;
    bool m_loggingIn = false;
    bool m_verifies = false;
    engine::Strong<engine::EditBox> m_account, m_password, m_verify;
};

}
