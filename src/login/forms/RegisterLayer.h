#pragma once
#include <string>

#include "engine/system/Http.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/EditBox.h"
#include "login/forms/INicknameRegisterCallbacks.h"
#include "ui/View.h"
#include "ui/layers/LoadingHold.h"

namespace PvMobile {

class LoginController;

/// Registers a nickname for an account that has none, since the platform refuses players without a nickname. There is at most one such
/// layer.
class RegisterLayer : public engine::Layer {
public:
    /// `context` is the login code that came when the platform refused the login. While the form is open, `node` is moved off the screen.
    static void show(engine::Node* node, const std::string& context, const NicknameListener& listener, LoginController* controller);
    /// Registers a nickname that was already typed for a new account. The form opens only if that nickname is refused.
    static void RegisterAccountSendNickname(engine::Node* node, const std::string& context, const std::string& big5,
                                            const NicknameListener& listener, LoginController* controller);
    static void hide();

    RegisterLayer();
    ~RegisterLayer() override;
    using Layer::Init;
    bool Init(const std::string& context, const NicknameListener& listener, LoginController* controller);

private:
    static RegisterLayer& Put(engine::Node* node, const std::string& context, const NicknameListener& listener,
                              LoginController* controller);
    bool IsShown() const { return m_nickname != nullptr; }
    void ShowForm();
    void DiceCallback();
    void NicknameRegisterCallback();
    void NicknameRegisterCancelCallback();

    void sendRequest(const std::string& big5);
    void onRequestCallBack(const engine::HttpAnswer& http, bool wasEmpty);
    void Fail(const char* message);
    void Succeed();

    static inline engine::Weak<RegisterLayer> s_layer;

    ui::View m_view;
    engine::Strong<engine::EditBox> m_nickname;  // null until the form opens
    std::string m_context;
    NicknameListener m_listener;
    engine::Weak<LoginController> m_controller;
    LoadingHold m_loading;
};

}
