#include "login/SearchPassword.h"

#include <json/value.h>

#include "app/ResourceNames.h"
#include "app/UserPreferences.h"
#include "core/Json.h"
#include "login/FormField.h"
#include "login/WebCall.h"
#include "ui/DisplayFix.h"
#include "ui/MsgBoxMgr.h"

using namespace PvMobile;
using engine::Vec2;
using ui::MenuItem, ui::Picture;

namespace {

constexpr Vec2 kMiddle = ui::kCentre;
constexpr char kBusy[] = "忙碌中，請稍候再試！";

#define PICTURE(name) ResourcePath("CommonResource/SearchPassword/SearchPassword" name ".png")

const ui::Row kRows[] = {
    {"ground", ui::Fill, "", "", kMiddle},
    {"close", MenuItem, PICTURE("Btn5Normal"), "", {1, 1}, ui::kCentre, {.pressed = PICTURE("Btn5Selected"), .offset = {-50, -50}}},
    {"back",
     MenuItem,
     PICTURE("Btn1Normal"),
     "",
     {0, 1},
     ui::kCentre,
     {.pressed = PICTURE("Btn1Selected"), .offset = {50, -50}, .hidden = true}},
    {"logo", Picture, "CommonResource/SearchPassword/SearchPasswordPvLogo.png", "", kMiddle, ui::kCentre, {.offset = {0, 280}}},
    {"title", Picture, PICTURE("Title"), "", kMiddle, ui::kCentre, {.offset = {0, 230}}},
    {"choice", ui::Node, "", "", kMiddle},
    {"byMail", MenuItem, PICTURE("Btn2Normal"), "choice", {}, ui::kRight, {.pressed = PICTURE("Btn2Selected"), .offset = {-25, 20}}},
    {"byMessage", MenuItem, PICTURE("Btn3Normal"), "choice", {}, ui::kLeft, {.pressed = PICTURE("Btn3Selected"), .offset = {25, 20}}},
    {"choiceNote", Picture, PICTURE("Text1"), "choice", {}, ui::kCentre, {.offset = {0, -174}}},
    {"content", ui::Node, "", "", kMiddle, ui::kCentre, {.hidden = true}},
};

const ui::Row kMessagePage[] = {
    {"message1", Picture, PICTURE("Message1"), "content", {}, ui::kCentre, {.offset = {0, 92}}},
    {"message2", Picture, PICTURE("Message2"), "content", {}, ui::kCentre, {.offset = {0, -168}}},
};

const ui::Row kMailPage[] = {
    {"send", MenuItem, PICTURE("Btn4Normal"), "content", {}, ui::kCentre, {.pressed = PICTURE("Btn4Selected"), .offset = {0, 25}}},
    {"mailNote", Picture, PICTURE("Mail"), "content", {}, ui::kCentre, {.offset = {0, -168}}},
};

engine::EditBox* AddField(engine::Node& content, const char* caption, float y, int maxLength, const char* placeholder) {
    const FormField field{.ground = PICTURE("InputBox"), .placeholder = placeholder, .maxLength = maxLength, .caption = caption};
    return AddFormField(content, field, DisplayFix::Points(Vec2{20, y}));
}

void Tell(const std::string& message) { MsgBoxMgr::GetInstance()->RequestMsgBox(1, message); }

}

SearchPassword::SearchPassword() = default;
SearchPassword::~SearchPassword() = default;

SearchPassword* SearchPassword::CreateSearchPassword() {
    auto* search = engine::Make<SearchPassword>();
    search->InitUI();
    search->SetVisible(false);
    return search;
}

void SearchPassword::InitUI() {
    m_mask = MaskLayer::CreateMaskLayer({0, 0, 0, 170});
    m_mask->ShowMaskLayer(false);
    AddChild(m_mask);
    m_root = engine::Layer::Create();
    AddChild(m_root);
    m_view.Build(*m_root, kRows);
    m_view.OnClick("close", {this, &SearchPassword::HideSearchPassword});
    m_view.OnClick("back", {this, &SearchPassword::OnCheckBack});
    m_view.OnClick("byMail", {this, &SearchPassword::OnCheckToMail});
    m_view.OnClick("byMessage", {this, &SearchPassword::OnCheckToMessage});
}

void SearchPassword::ShowSearchPassword() {
    m_mask->ShowMaskLayer(true);
    SetVisible(true);
}

void SearchPassword::HideSearchPassword() {
    m_mask->ShowMaskLayer(false);
    SetVisible(false);
    OnCheckBack();
}

void SearchPassword::OpenPage(std::span<const ui::Row> rows) {
    m_view.Hide("choice");
    m_view.Show("content");
    m_view.Show("back");
    m_view.Build(*m_root, rows);
}

void SearchPassword::OnCheckToMessage() { OpenPage(kMessagePage); }

void SearchPassword::OnCheckToMail() {
    OpenPage(kMailPage);
    m_view.OnClick("send", {this, &SearchPassword::OnCheckSearchPassword});
    engine::Node& content = m_view.Node("content");
    m_account = AddField(content, PICTURE("Text2"), 180, 14, "請輸入帳號");
    m_email = AddField(content, PICTURE("Text3"), 110, 50, "請輸入信箱");
    m_account->SetText(UserPreferences::Instance()->GetAccount());
}

void SearchPassword::OnCheckBack() {
    engine::Node& content = m_view.Node("content");
    if (!content.IsVisible()) return;
    m_view.Hide("back");
    m_view.Show("choice");
    content.SetVisible(false);
    content.RemoveAllChildren();
    m_account = m_email = nullptr;
}

// --- To the platform

void SearchPassword::OnCheckSearchPassword() {
    const std::string &account = m_account->Text(), &email = m_email->Text();
    const struct {
        bool fails;
        const char* message;
        engine::EditBox* clears;
    } rules[] = {
        {account.empty(), "帳號不能為空", nullptr},
        {account.size() < 2, "帳號輸入格式錯誤", m_account},
        {email.empty(), "電子信箱不能為空", nullptr},
        {email.find('@') == email.npos, "電子信箱輸入格式錯誤", m_email},
    };
    for (const auto& rule : rules) {
        if (!rule.fails) continue;
        if (rule.clears) rule.clears->SetText("");
        return Tell(rule.message);
    }
    m_waiting.Begin(&LoadingView::Loading);
    WebCall{.address = ServiceAddress("PresentUrl") + "games/brisk/member/gameaccount/InquiryPassword.aspx?mode=1",
            .body = "f_strPVAccount=" + FormValue(account) + "&f_strEmail=" + FormValue(email),
            .onAnswer = {this, &SearchPassword::OnRequestPasswordCallBack}}
        .Send();
}

void SearchPassword::OnRequestPasswordCallBack(const engine::HttpAnswer& http) {
    m_waiting.End();
    Json::Value answer;
    if (!http.succeeded || !Velkor::ParseJson(http.body, answer) || !answer.isObject() || !answer["RESULT_CODE"].isString() ||
        !answer["RESULT_MESSAGE"].isString())
        return Tell(kBusy);
    const std::string message = answer["RESULT_MESSAGE"].asString();
    Tell(message.empty() ? "資料處理忙碌中，請稍候再試。" : message);
    if (answer["RESULT_CODE"].asString() == "0") return HideSearchPassword();
    for (engine::EditBox* box : {m_account.Get(), m_email.Get()}) {
        if (box) box->SetText("");
    }
}
