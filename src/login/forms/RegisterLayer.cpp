/*
 * Sends a nickname to the platform and reports the outcome to the listener. There are two ways in:
 * show() opens the form at once, while RegisterAccountSendNickname() sends without a form. Both
 * use sendRequest() and onRequestCallBack(), which tells the two apart with IsShown(), that is by
 * whether m_nickname exists. Put() must attach the layer to its parent before either goes on,
 * because ShowForm() moves the parent. hide() undoes this and drops the layer held in s_layer.
 */
#include "login/forms/RegisterLayer.h"

#include "app/device/AlertView.h"
#include "app/names/ResourceNames.h"
#include "app/social/AppsEventCross.h"
#include "core/text/Format.h"
#include "login/LoginController.h"
#include "login/WebCall.h"
#include "login/forms/FormField.h"
#include "login/forms/Nickname.h"
#include "login/forms/RegisterAccount.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

using engine::Vec2;

// ShowForm() shifts the parent by +1136 and this layer by -1136. The layer thus stays at 0 on the
// screen while its siblings move out of view.
constexpr Vec2 kAside{1136, 0};  // one screen to the right
constexpr char kNotice[] = "系統通知";

// clang-format off
const ui::Rows kRows{"", {
    {"ground",  ui::Fill,     "",                                                   "", ui::kCentre},
    {"confirm", ui::MenuItem, "RegisterAccountBtn1{Normal,Selected}.png",           "", ui::kCentre, {.offset = {0, -60}}},
    {"close",   ui::MenuItem, "CommonResource/Login/CloseBtn{Normal,Selected}.png", "", {1, 1},      {.offset = {-50, -50}}},
    {"dice",    ui::MenuItem, "RegisterAccountBtn2{Normal,Selected}.png",           "", ui::kCentre, {.offset = {248, 60}}},
    {"logo",    ui::Picture,  "CommonResource/Login/PvLogo.png",                    "", ui::kCentre, {.offset = {0, 280}}},
    {"title",   ui::Picture,  "RegisterAccountTitle.png",                           "", ui::kCentre, {.offset = {0, 230}}},
}};
// clang-format on

void Alert(const std::string& message, const char* title = kNotice) { AlertView::sharedAlertView()->ShowAlert(message, title); }

}

RegisterLayer::RegisterLayer() = default;
RegisterLayer::~RegisterLayer() = default;

RegisterLayer& RegisterLayer::Put(engine::Node* node, const std::string& context, const NicknameListener& listener,
                                  LoginController* controller) {
    // Removes an earlier layer and puts its parent back before s_layer is overwritten, which would
    // lose track of a layer that is still attached.
    hide();
    auto* layer = engine::Make<RegisterLayer>(context, listener, controller);
    node->AddChild(layer);
    s_layer = layer;
    return *layer;
}

void RegisterLayer::show(engine::Node* node, const std::string& context, const NicknameListener& listener, LoginController* controller) {
    Put(node, context, listener, controller).ShowForm();
}

void RegisterLayer::RegisterAccountSendNickname(engine::Node* node, const std::string& context, const std::string& big5,
                                                const NicknameListener& listener, LoginController* controller) {
    Put(node, context, listener, controller).sendRequest(big5);
}

void RegisterLayer::hide() {
    RegisterLayer* layer = s_layer;
    if (!layer || !layer->Parent()) return;
    // Only ShowForm() moves the parent. Both this test and Parent() need the attached layer, so
    // they come before its removal.
    if (layer->IsShown()) layer->Parent()->SetPosition(0, 0);
    layer->RemoveFromParent();
    s_layer = nullptr;
}

bool RegisterLayer::Init(const std::string& context, const NicknameListener& listener, LoginController* controller) {
    m_context = context;
    m_listener = listener;
    m_controller = controller;
    return Layer::Init();
}

void RegisterLayer::ShowForm() {
    engine::SpriteFrames::AddSheet(ResourcePath("CommonResource/Login/RegisterAccount.plist"));
    Parent()->SetPosition(kAside);
    SetPosition(-kAside.x, 0);
    SetTakesTouches(true);
    m_view.Build(*this, kRows);
    m_view.OnClick("confirm", {this, &RegisterLayer::NicknameRegisterCallback});
    m_view.OnClick("close", {this, &RegisterLayer::NicknameRegisterCancelCallback});
    m_view.OnClick("dice", {this, &RegisterLayer::DiceCallback});
    const FormField field{.ground = ResourcePath("CommonResource/Login/InputBox.png"),
                          .placeholder = "請輸入遊戲暱稱",
                          .maxLength = 14,
                          .caption = "RegisterAccountText1.png"};
    // From here on IsShown() is true, and DiceCallback() has a box to fill.
    m_nickname = AddFormField(*this, field, DisplayFix::Center() + DisplayFix::Points(Vec2{20, 60}));
    DiceCallback();
}

void RegisterLayer::DiceCallback() { m_nickname->SetText(getSQLNickname()); }

void RegisterLayer::NicknameRegisterCallback() {
    const std::string& nickname = m_nickname->Text();
    if (const char* fault = NicknameFault(nickname)) return Alert(fault, nickname.empty() ? "註冊" : kNotice);
    sendRequest(NicknameToBig5(nickname));
}

void RegisterLayer::NicknameRegisterCancelCallback() {
    if (m_listener) m_listener->OnCancelRegisterNickname();
    hide();
}

// --- Sending the nickname

void RegisterLayer::sendRequest(const std::string& big5) {
    // The text must already be in Big5. Whether it's empty is copied into the callback, because
    // the reference needn't be valid when the answer comes.
    m_loading.Begin(LoadingHold::Translucent);
    WebCall{.address = Velkor::FillText(ServiceAddress("NicknameRegister"), m_context),
            .body = "f_strNickname=" + FormValue(big5) + "&f_nAvatraNo=0",
            .onAnswer = {this, [this, isEmpty = big5.empty()](const engine::HttpAnswer& http) { onRequestCallBack(http, isEmpty); }}}
        .Send();
}

void RegisterLayer::onRequestCallBack(const engine::HttpAnswer& http, bool wasEmpty) {
    m_loading.End();
    if (!http.succeeded) return Fail("忙碌中，請稍候再試！");
    const auto answer = MemberAnswer::Read(http);
    if (!answer) return Fail("資料有誤，請稍候再試！");
    if (answer->state == 0) return Succeed();

    // The nickname was refused. Without a form, the typed name is used up, so s_account is cleared
    // and the form opens with a new suggestion. With a form, the player's text gives way to the
    // nickname in the answer, if there is one.
    if (!IsShown()) {
        RegisterAccount::s_account.clear();
        ShowForm();
    } else if (!answer->nickname.empty()) {
        m_nickname->SetText(answer->nickname);
    }
    // NicknameFault() stops an empty name in the form, so only the way without a form can send
    // one. The form then opens without a complaint about a name that the player didn't type here.
    if (!wasEmpty) Alert(answer->message);
}

void RegisterLayer::Fail(const char* message) {
    // s_account stays as it is: the nickname was neither registered nor refused.
    Alert(message);
    // The login stage shows its own form again. If this one is visible, it stays open, and the player can try again.
    if (m_listener) m_listener->OnCancelRegisterNickname();
    if (!IsShown()) hide();
}

void RegisterLayer::Succeed() {
    if (!IsShown()) {
        RegisterAccount::s_account.clear();
        Alert("您的註冊程序已完成", "會員中心");
    }
    if (LoginController* controller = m_controller) controller->StopLogin();
    if (m_listener) m_listener->OnRegisterNicknameSuccessful();
    AppsEventCross::SendEvent(AppsEventCross::EVENT_PURCHASE_REGIST, "");
    hide();
}

}
