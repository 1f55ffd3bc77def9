/*
 * Shows the sign-up form as a layer, checks what the player typed, posts it and hands the new
 * account to the login controller. Init() builds the view and the fields, then asks for a
 * verification picture, whose id goes out with the typed code. inputCheck() leads to Post(), and
 * the answer arrives in OnPosted(). Refusals by the check and by the server both end in Refuse(),
 * which asks for another picture. Results leave through the listener, the controller and the
 * static members, which outlive the form.
 */
#include "login/forms/RegisterAccount.h"

#include <json/value.h>

#include "app/device/AlertView.h"
#include "app/names/ResourceNames.h"
#include "core/Random.h"
#include "core/files/Json.h"
#include "core/text/Base64.h"
#include "core/trace/Trace.h"
#include "engine/widgets/ImageWidget.h"
#include "login/LoginController.h"
#include "login/WebCall.h"
#include "login/forms/FormField.h"
#include "login/forms/Nickname.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/ScrollPanel.h"

namespace PvMobile {
namespace {

using engine::Vec2;

constexpr char kTitle[] = "註冊";

// Either "form" or "contract" is visible. "contract" shows the terms of use and covers the buttons at the bottom.
// clang-format off
const ui::Rows kRows{"", {
    {"ground",       ui::Fill,     "",                                                   "",     ui::kCentre},
    {"register",     ui::MenuItem, "RegisterAccountBtn1{Normal,Selected}.png",           "",     ui::kCentre, {.offset = {160, -275}}},
    {"close",        ui::MenuItem, "CommonResource/Login/CloseBtn{Normal,Selected}.png", "",     {1, 1},      {.offset = {-40, -50}}},
    {"terms",        ui::MenuItem, "RegisterAccountBtn3.png",                            "",     ui::kCentre, {.anchor = ui::kRight, .offset = {10, -290}}},
    {"form",         ui::Node,     "",                                                   "",     ui::kCentre},
    {"dice",         ui::MenuItem, "RegisterAccountBtn2{Normal,Selected}.png",           "form", {},          {.offset = {228, 190}}},
    {"newCode",      ui::MenuItem, "CommonResource/Login/RegisterAccountText7_1.png",    "form", {},          {.anchor = ui::kLeft, .offset = {410, -205}}},
    {"logo",         ui::Picture,  "CommonResource/Login/PvLogo.png",                    "form", {},          {.offset = {-75, 280}}},
    {"title",        ui::Picture,  "RegisterAccountTitle.png",                           "form", {},          {.offset = {145, 275}}},
    {"nicknameHint", ui::Picture,  "RegisterAccountText1_1.png",                         "form", {},          {.anchor = ui::kLeft, .offset = {280, 190}}},
    {"accountHint",  ui::Picture,  "RegisterAccountText2_1.png",                         "form", {},          {.anchor = ui::kLeft, .offset = {195, 115}}},
    {"passwordHint", ui::Picture,  "RegisterAccountText3_1.png",                         "form", {},          {.anchor = ui::kLeft, .offset = {195, 40}}},
    {"emailHint",    ui::Picture,  "RegisterAccountText5_1.png",                         "form", {},          {.anchor = ui::kLeft, .offset = {195, -110}}},
    {"agreement",    ui::Picture,  "RegisterAccountText6.png",                           "form", {},          {.anchor = ui::kRight, .offset = {-20, -265}}},
    {"contract",     ui::Node,     "",                                                   "",     ui::kCentre, {.hidden = true}},
}};

// Built into the "contract" node of kRows each time the terms open, and removed again by close().
const ui::Rows kContract{"", {
    {"",              ui::Fill,    "",                              "contract", {}, {.box = {600, 720}}},
    {"contractFrame", ui::Picture, "RegisterAccountContractBg.png", "contract"},
}};
// clang-format on

/// Builds the body of a form whose values may contain any characters.
std::string Multipart(std::initializer_list<std::pair<const char*, std::string>> fields, const std::string& boundary) {
    // With the boundary X, a field a of value 1 gives "--X", the header line with name="a", an
    // empty line, "1", and then the closing "--X--". Values go in unescaped, so the boundary must
    // not occur in any of them.
    std::string body;
    for (const auto& [name, value] : fields)
        body += "--" + boundary + "\r\nContent-Disposition: form-data; name=\"" + name + "\"\r\n\r\n" + value + "\r\n";
    return body + "--" + boundary + "--\r\n";
}

}

RegisterAccount::RegisterAccount() = default;
RegisterAccount::~RegisterAccount() = default;

void RegisterAccount::showRegister(engine::Node* parent, const NicknameListener& listener, LoginController* controller) {
    engine::SpriteFrames::AddSheet(ResourcePath("CommonResource/Login/RegisterAccount.plist"));
    parent->AddChild(engine::Make<RegisterAccount>(listener, controller));
}

bool RegisterAccount::Init(const NicknameListener& listener, LoginController* controller) {
    if (!Layer::Init()) return false;
    m_listener = listener;
    m_controller = controller;
    // Both statics may still hold the result of an earlier form. Without this reset,
    // isRegistSuccess() could report an old success after the player cancels this form.
    s_registered = false;
    s_account.clear();
    SetTakesTouches(true);

    m_view.Build(*this, kRows);
    m_view.OnClick("register", {this, &RegisterAccount::inputCheck});
    m_view.OnClick("close", {this, &RegisterAccount::close});
    m_view.OnClick("terms", {this, &RegisterAccount::showtext});
    m_view.OnClick("dice", {this, &RegisterAccount::changeNickName});
    m_view.OnClick("newCode", {this, &RegisterAccount::changeVerifyCode});
    // The fields must exist before the next calls: changeNickName() writes to m_nickname, and
    // RequestBase64Img() empties m_code.
    AddFields();
    changeNickName();
    m_loading.Begin(LoadingHold::Opaque);  // until the request for the verification picture is answered
    RequestBase64Img(false);
    return true;
}

void RegisterAccount::AddFields() {
    // A field that moves must take its hint picture in kRows along: both use the same y, such as
    // 115 for the account.
    const auto add = [&](const char* caption, float y, int maxLength, const char* placeholder, bool masked = false) {
        const FormField field{.ground = ResourcePath("CommonResource/Login/InputBox.png"),
                              .placeholder = placeholder,
                              .maxLength = maxLength,
                              .caption = caption,
                              .masked = masked};
        return AddFormField(m_view.Node("form"), field, DisplayFix::Points(Vec2{-20, y}));
    };
    m_nickname = add("RegisterAccountText1.png", 190, 14, "請輸入遊戲暱稱");
    m_account = add("RegisterAccountText2.png", 115, 14, "請輸入帳號");
    m_password = add("RegisterAccountText3.png", 40, 14, "請輸入密碼", true);
    m_passwordAgain = add("RegisterAccountText4.png", -35, 14, "請確認密碼", true);
    m_email = add("RegisterAccountText5.png", -110, 100, "請輸入信箱");
    m_code = add(ResourcePath("CommonResource/Login/RegisterAccountText7.png"), -195, 100, "請輸入驗證碼");
}

void RegisterAccount::changeNickName() {
    PlayButtonSound();
    // If no suggestion can be had, this empties the box, also of a name that the player typed.
    m_nickname->SetText(getSQLNickname());
}

void RegisterAccount::close() {
    PlayClick();
    // The close button serves both pages. Over the terms it only returns to the form and throws
    // away what settext() built, so that the next opening doesn't add a second copy.
    engine::Node& contract = m_view.Node("contract");
    if (contract.IsVisible()) {
        m_view.Show("form");
        contract.SetVisible(false);
        contract.RemoveAllChildren();
        return;
    }
    if (m_listener) m_listener->OnCancelRegisterNickname();
    RemoveFromParent();
}

// --- The verification picture

void RegisterAccount::changeVerifyCode() {
    if (m_controller) RequestBase64Img(false);
}

void RegisterAccount::RequestBase64Img(bool isRepeat) {
    // One request at a time: while an answer is awaited, further clicks and Refuse() change
    // nothing here. OnHttpRequestCompleted() lifts the flag, which has to happen before it asks
    // again.
    if (std::exchange(m_pictureAsked, true)) return;
    m_code->SetText("");
    WebCall{.address = ServiceAddress("VerifyUrl"),
            .onAnswer = {this, [this, isRepeat](const engine::HttpAnswer& answer) { OnHttpRequestCompleted(answer, isRepeat); }}}
        .Send();
}

void RegisterAccount::OnHttpRequestCompleted(const engine::HttpAnswer& answer, bool isRepeat) {
    m_pictureAsked = false;
    // A picture asked for by a click can arrive while the posted form still waits. The hold then
    // belongs to the form, and OnPosted() or Refuse() ends it.
    if (!m_isPosted) m_loading.End();
    if (answer.status == 200 && HandleConfigDataJson(MemberText(answer, answer.body))) return;
    // Try once more automatically. After that, the player has to ask for a new picture.
    if (!isRepeat) RequestBase64Img(true);
    AlertView::sharedAlertView()->ShowAlert("要求驗證碼失敗", kTitle);
}

bool RegisterAccount::HandleConfigDataJson(const std::string& json) {
    Json::Value answer;
    if (!Velkor::ParseJson(json, answer) || !answer.isObject()) return false;
    // jsoncpp throws or asserts if a value is read as the wrong type, so each type is checked
    // before the read. A missing member reads as null and fails these checks.
    const Json::Value &code = answer["RETURN_CODE"], &result = answer["RESULT"];
    if (!code.isInt() || code.asInt() != 0 || !result.isObject()) return false;
    const Json::Value &id = result["GUID"], &picture = result["PICTURE_BASE64"];
    if (!id.isString() || !picture.isString() || !OnUpdateVerifyCode(Velkor::Base64Decode(picture.asString()))) return false;
    // Set only after the new picture is in place. If decoding fails, the old picture and the old
    // id stay together.
    m_pictureId = id.asString();
    m_code->SetText("");  // what the player has typed so far is for the old picture
    return true;
}

bool RegisterAccount::OnUpdateVerifyCode(const std::string& picture) {
    const auto image = engine::Image::Decode({reinterpret_cast<const std::uint8_t*>(picture.data()), picture.size()});
    if (!image) return false;
    // The widget is made once, with the first picture that decodes; later answers only swap its
    // content. A tap on it asks for a new code, as the "newCode" button does.
    if (!m_picture) {
        m_picture = engine::ImageWidget::Create();
        m_picture->SetAnchor(0, 0.5f);
        m_picture->SetPosition(DisplayFix::Points(Vec2{195, -185}));
        m_picture->SetTouchEnabled(true);
        m_picture->OnClick({this, [this] {
                                PlayClick();
                                changeVerifyCode();
                            }});
        m_view.Node("form").AddChild(m_picture);
    }
    return m_picture->SetPicture(engine::SpriteFrame::Whole(engine::Texture::Create(*image)));
}

// --- Sending the form

void RegisterAccount::inputCheck() {
    // The register button isn't a child of "form", so it stays in place when settext() hides the
    // form.
    if (m_view.Node("contract").IsVisible()) return;
    PlayButtonSound();
    const std::string &password = m_password->Text(), &again = m_passwordAgain->Text(), &email = m_email->Text();
    const char* nicknameFault = NicknameFault(m_nickname->Text());
    // The rules are tried in order and only the first failure is reported, with its boxes emptied.
    // Passwords abcde and abcde stop at the second rule, as 5 is less than 6, and this clears the
    // account too. abcdef and abcdeg pass it and stop at the third, which leaves the account
    // alone.
    const struct {
        bool fails;
        const char* message;
        std::initializer_list<engine::EditBox*> clears;
    } rules[] = {
        {nicknameFault != nullptr, nicknameFault, {m_nickname}},
        {m_account->Text().size() < 2 || password.size() < 6 || again.size() < 6,
         "帳號或密碼輸入格式錯誤",
         {m_account, m_password, m_passwordAgain}},
        {password != again, "密碼兩次輸入不相同", {m_password, m_passwordAgain}},
        {email.empty(), "電子信箱不能為空", {}},
        {email.find('@') == email.npos, "電子信箱輸入格式錯誤", {m_email}},
        {m_code->Text().empty(), "驗證碼不能為空", {}},
    };
    for (const auto& rule : rules) {
        if (!rule.fails) continue;
        for (engine::EditBox* box : rule.clears) box->SetText("");
        // Even a fault found here, before anything is sent, costs the player the current code.
        return Refuse(rule.message, kTitle);
    }
    m_loading.Begin(LoadingHold::Opaque);
    m_isPosted = true;
    Post();
}

void RegisterAccount::Post() {
    // The request below doesn't carry the nickname. It waits here to be registered in a separate
    // step, see RegisterLayer::RegisterAccountSendNickname().
    s_nickname = NicknameToBig5(m_nickname->Text());
    // The header and the body must name the same boundary, or the fields can't be told apart. Two
    // random numbers make it unlikely that a value contains it.
    const std::string boundary = "Form" + std::to_string(Velkor::AutoRandomSeed()) + std::to_string(Velkor::AutoRandomSeed());
    WebCall{.address = ServiceAddress("Register"),
            .body = Multipart({{"f_bConsent", "true"},
                               {"f_strID", m_account->Text()},
                               {"f_strPasswordTemp", m_password->Text()},
                               {"f_strPasswordTempCheck", m_passwordAgain->Text()},
                               {"f_strRegisterEMail", m_email->Text()},
                               {"f_strRegisterCode", m_code->Text()},
                               {"f_strGuid", m_pictureId},
                               {"f_strAreaCode", "TW"}},
                              boundary),
            .headers = {"Content-Type: multipart/form-data; boundary=" + boundary, "Referer: " + ServiceAddress("Referer")},
            .onAnswer = {this, &RegisterAccount::OnPosted}}
        .Send();
}

void RegisterAccount::OnPosted(const engine::HttpAnswer& http) {
    m_isPosted = false;
    const auto answer = MemberAnswer::Read(http);
    if (!answer) return Refuse("發生錯誤請稍後在嘗試", kTitle);
    if (answer->state != 0) return Refuse(answer->message, "會員中心");
    m_loading.End();
    if (LoginController* controller = m_controller) {
        // The statics and the controller are filled before the listener is called, so that it
        // already finds the new account there.
        s_registered = true;
        s_account = m_account->Text();
        controller->SetAccountPassword(m_account->Text(), m_password->Text());
        if (m_listener) m_listener->OnRegisterNicknameSuccessful();
    } else {
        Velkor::Trace::WriteWarning("RegisterAccount::OnPosted : the login controller is gone");
    }
    // Runs also without a controller; the listener then hears only of the cancel.
    close();
}

void RegisterAccount::Refuse(const std::string& message, const char* title) {
    m_loading.End();
    changeVerifyCode();  // every attempt gets a new code
    AlertView::sharedAlertView()->ShowAlert(message, title);
}

// --- Terms of use

void RegisterAccount::showtext() {
    if (m_view.Node("contract").IsVisible()) return;
    PlayButtonSound();
    m_loading.Begin(LoadingHold::Translucent);
    Once("settext", 0.2f, {this, &RegisterAccount::settext});  // later, so that the loading view shows during the text layout
}

void RegisterAccount::settext() {
    m_view.Hide("form");
    m_view.Show("contract");
    m_view.Build(*this, kContract);
    auto* terms = ScrollPanel::CreateTextPanelWithFile("CommonResource/Register/Txts/contract.txt", "Helvetica", 28, engine::kBlack,
                                                       {580, 350}, engine::kWhite);
    // If the panel can't be made, the page shows only its background and frame. The hold ends
    // either way, or the player would be stuck behind it.
    if (terms) {
        terms->SetPosition(DisplayFix::Points(Vec2{-290, -220}));
        m_view.Node("contract").AddChild(terms);
    }
    m_loading.End();
}

}
