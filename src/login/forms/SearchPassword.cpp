/*
 * Lets the player choose between two ways to recover a password and carries out the one by e-mail.
 * The view alternates between "choice" and "content": OpenPage() fills "content" with the rows of
 * one page, and OnCheckBack() empties it and returns to the choice. The e-mail page checks its two
 * boxes in OnCheckSearchPassword(), posts them and handles the reply in
 * OnRequestPasswordCallBack(). The object is built once and then shown and hidden, so leaving a
 * page must restore the starting state.
 */
#include "login/forms/SearchPassword.h"

#include <json/value.h>

#include "app/names/ResourceNames.h"
#include "app/settings/UserPreferences.h"
#include "core/files/Json.h"
#include "login/WebCall.h"
#include "login/forms/FormField.h"
#include "ui/layers/Boxes.h"
#include "ui/layout/DisplayFix.h"

using namespace PvMobile;
using engine::Vec2;

namespace {

constexpr auto kFieldGround = ResourcePath("CommonResource/SearchPassword/SearchPasswordInputBox.png");
constexpr char kBusy[] = "忙碌中，請稍候再試！";

// clang-format off
const ui::Rows kRows{"CommonResource/SearchPassword/", {
    {"ground",     ui::Fill,     "",                                        "",       ui::kCentre},
    {"close",      ui::MenuItem, "SearchPasswordBtn5{Normal,Selected}.png", "",       {1, 1},      {.offset = {-50, -50}}},
    {"back",       ui::MenuItem, "SearchPasswordBtn1{Normal,Selected}.png", "",       {0, 1},      {.offset = {50, -50}, .hidden = true}},
    {"logo",       ui::Picture,  "SearchPasswordPvLogo.png",                "",       ui::kCentre, {.offset = {0, 280}}},
    {"title",      ui::Picture,  "SearchPasswordTitle.png",                 "",       ui::kCentre, {.offset = {0, 230}}},
    {"choice",     ui::Node,     "",                                        "",       ui::kCentre},
    {"byMail",     ui::MenuItem, "SearchPasswordBtn2{Normal,Selected}.png", "choice", {},          {.anchor = ui::kRight, .offset = {-25, 20}}},
    {"byMessage",  ui::MenuItem, "SearchPasswordBtn3{Normal,Selected}.png", "choice", {},          {.anchor = ui::kLeft, .offset = {25, 20}}},
    {"choiceNote", ui::Picture,  "SearchPasswordText1.png",                 "choice", {},          {.offset = {0, -174}}},
    {"content",    ui::Node,     "",                                        "",       ui::kCentre, {.hidden = true}},
}};

// The rows of both pages have "content" as their parent, so OnCheckBack() can remove either page
// by emptying that node.
const ui::Rows kMessagePage{"CommonResource/SearchPassword/", {
    {"message1", ui::Picture, "SearchPasswordMessage1.png", "content", {}, {.offset = {0, 92}}},
    {"message2", ui::Picture, "SearchPasswordMessage2.png", "content", {}, {.offset = {0, -168}}},
}};

const ui::Rows kMailPage{"CommonResource/SearchPassword/", {
    {"send",     ui::MenuItem, "SearchPasswordBtn4{Normal,Selected}.png", "content", {}, {.offset = {0, 25}}},
    {"mailNote", ui::Picture,  "SearchPasswordMail.png",                  "content", {}, {.offset = {0, -168}}},
}};
// clang-format on

engine::EditBox* AddField(engine::Node& content, const char* caption, float y, int maxLength, const char* placeholder) {
    const FormField field{.ground = kFieldGround, .placeholder = placeholder, .maxLength = maxLength, .caption = caption};
    return AddFormField(content, field, DisplayFix::Points(Vec2{20, y}));
}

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
    // Goes back to the choice, so that the next ShowSearchPassword() doesn't open on an old page
    // with old input.
    OnCheckBack();
}

// Expects "content" to be empty. That holds because the buttons that lead here sit in "choice",
// which OnCheckBack() shows again only together with emptying the page.
void SearchPassword::OpenPage(const ui::Rows& rows) {
    m_view.Hide("choice");
    m_view.Show("content");
    m_view.Show("back");
    m_view.Build(*m_root, rows);
}

void SearchPassword::OnCheckToMessage() { OpenPage(kMessagePage); }

void SearchPassword::OnCheckToMail() {
    OpenPage(kMailPage);
    // The "send" button exists only after OpenPage() has built it, and a new one comes with each
    // opening, so the handler is set here and not in InitUI().
    m_view.OnClick("send", {this, &SearchPassword::OnCheckSearchPassword});
    engine::Node& content = m_view.Node("content");
    m_account = AddField(content, ResourcePath("CommonResource/SearchPassword/SearchPasswordText2.png"), 180, 16, "請輸入帳號");
    m_email = AddField(content, ResourcePath("CommonResource/SearchPassword/SearchPasswordText3.png"), 110, 50, "請輸入信箱");
    m_account->SetText(UserPreferences::Instance()->GetAccount());
}

void SearchPassword::OnCheckBack() {
    engine::Node& content = m_view.Node("content");
    // HideSearchPassword() calls this on the choice page too, where there is nothing to undo.
    if (!content.IsVisible()) return;
    m_view.Hide("back");
    m_view.Show("choice");
    content.SetVisible(false);
    content.RemoveAllChildren();
    // The boxes have left the tree. A reply that comes later finds null and doesn't touch them.
    m_account = m_email = nullptr;
}

// --- Sending the form

void SearchPassword::OnCheckSearchPassword() {
    const std::string &account = m_account->Text(), &email = m_email->Text();
    // The first failing rule wins. An empty account is also shorter than 2, but it stops at the
    // first rule with its own message; a lone "a" passes that and stops at the second, which
    // empties the box. The results are computed before any SetText(), which may change the text
    // behind the references.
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
        return TellPlayer(rule.message);
    }
    m_loading.Begin(LoadingHold::Opaque);
    WebCall{.address = ServiceAddress("PresentUrl") + "games/brisk/member/gameaccount/InquiryPassword.aspx?mode=1",
            .body = "f_strPVAccount=" + FormValue(account) + "&f_strEmail=" + FormValue(email),
            .onAnswer = {this, &SearchPassword::OnRequestPasswordCallBack}}
        .Send();
}

void SearchPassword::OnRequestPasswordCallBack(const engine::HttpAnswer& http) {
    m_loading.End();
    Json::Value answer;
    // A network failure, unreadable JSON and a missing member all count as busy. The input stays,
    // so the player can send it again.
    if (!http.succeeded || !Velkor::ParseJson(MemberText(http, http.body), answer) || !answer.isObject() ||
        !answer["RESULT_CODE"].isString() || !answer["RESULT_MESSAGE"].isString())
        return TellPlayer(kBusy);
    const std::string message = answer["RESULT_MESSAGE"].asString();
    TellPlayer(message.empty() ? "資料處理忙碌中，請稍候再試。" : message);
    // The message is shown for success and refusal alike. The code is a string here: "0" closes
    // the whole view, anything else empties the boxes for another try.
    if (answer["RESULT_CODE"].asString() == "0") return HideSearchPassword();
    for (engine::EditBox* box : {m_account.Get(), m_email.Get()}) {
        if (box) box->SetText("");
    }
}
