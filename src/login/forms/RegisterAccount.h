#pragma once
#include <string>

#include "engine/system/Http.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/ImageWidget.h"
#include "login/forms/INicknameRegisterCallbacks.h"
#include "ui/View.h"
#include "ui/layers/LoadingHold.h"

namespace PvMobile {

class LoginController;

/// The form in which a new player creates an account. The login stage then signs in with it.
class RegisterAccount : public engine::Layer {
public:
    /// After a success, the controller gets the new account and OnRegisterNicknameSuccessful is called. OnCancelRegisterNickname is called
    /// whenever the form closes, also after a success.
    static void showRegister(engine::Node* parent, const NicknameListener& listener, LoginController* controller);
    /// Returns true if an account has been registered since the last call.
    static bool isRegistSuccess() { return std::exchange(s_registered, false); }

    // `s_account` is the new account. It becomes empty when the account's nickname has been registered or refused. `s_nickname` is the
    // nickname that the player typed for this account, in Big5. Don't register it for any other account.
    static inline std::string s_account, s_nickname;

    RegisterAccount();
    ~RegisterAccount() override;
    using Layer::Init;
    bool Init(const NicknameListener& listener, LoginController* controller);

private:
    void AddFields();
    void close();
    void changeNickName();

    // The verification picture, which shows a code that the player must type
    void changeVerifyCode();
    void RequestBase64Img(bool isRepeat);
    void OnHttpRequestCompleted(const engine::HttpAnswer& answer, bool isRepeat);
    bool HandleConfigDataJson(const std::string& json);
    bool OnUpdateVerifyCode(const std::string& picture);

    // Sending the form
    void inputCheck();
    void Post();
    void OnPosted(const engine::HttpAnswer& answer);
    void Refuse(const std::string& message, const char* title);

    // The terms of use
    void showtext();
    void settext();

    static inline bool s_registered = false;

    ui::View m_view;
    engine::Strong<engine::EditBox> m_nickname, m_account, m_password, m_passwordAgain, m_email, m_code;
    NicknameListener m_listener;
    engine::Weak<LoginController> m_controller;
    engine::Strong<engine::ImageWidget> m_picture;  // the verification picture; null before the first one arrives
    std::string m_pictureId;
    bool m_pictureAsked = false;
    bool m_isPosted = false;  // the form has been sent and not answered yet
    LoadingHold m_loading;
};

}
