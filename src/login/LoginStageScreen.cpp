// What the login stage shows.
#include "app/AppConstants.h"
#include "app/DeviceCross.h"
#include "app/ResourceNames.h"
#include "app/UserPreferences.h"
#include "engine/Loop.h"
#include "engine/Menu.h"
#include "login/LoginStage.h"
#include "login/SearchPassword.h"
#include "ui/ClickSound.h"
#include "ui/DisplayFix.h"
#include "ui/FlashStar.h"

namespace PvMobile {
namespace {

using ui::kLeftBottom, ui::kLeftTop, ui::kRightBottom;

constexpr engine::Rgb kShade{100, 100, 100};
constexpr int kPopUpZ = 1000;

#define LOGIN_PICTURE(name) ResourcePath("CommonResource/Login/" name)

constexpr ui::Look Button(const char* pressed) { return {.pressed = pressed}; }
constexpr ui::Look Caption() { return {.size = 22, .shadow = kShade, .shadowOffset = {-2, 2}}; }

const ui::Row kScreen[] = {
    {"panel", ui::Picture, LOGIN_PICTURE("LoginKeyinBg.png"), "", {0.97f, 0.075f}, kRightBottom},
    {"version", ui::Text, "", "", {0.12f, 0.025f}, kLeftBottom, Caption()},
    {"maintenance", ui::Text, "STRING_MAINTENANCE_TIME", "", {0.97f, 0.025f}, kRightBottom, Caption()},
    {"rating", ui::Picture, "CommonResource/Login/AgeRatings.png", "", {0.05f, 0.025f}, kLeftBottom, {.scale = 1.4f}},
};

const ui::Row kGuestPage[] = {
    {"guest",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_Guest_Normal.png"),
     "guestPage",
     {0.04f, 0.64f},
     kLeftBottom,
     Button(LOGIN_PICTURE("LoginBtn_Guest_Push.png"))},
    {"guestName", ui::Text, "", "guest", {0.5f, 0.3f}, ui::kCentre, {.size = 32}},
    {"toAccount",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_PV_Normal.png"),
     "guestPage",
     {0.04f, 0.3f},
     kLeftBottom,
     Button(LOGIN_PICTURE("LoginBtn_PV_Push.png"))},
    {"guestOthers", ui::Picture, LOGIN_PICTURE("LoginOthers.png"), "guestPage", {0.08f, 0.55f}, kLeftBottom},
};

const ui::Row kAccountPage[] = {
    {"back",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_Back_Normal.png"),
     "accountPage",
     {0.05f, 0.88f},
     kLeftBottom,
     Button(LOGIN_PICTURE("LoginBtn_Back_Push.png"))},
    {"forgotten",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_Forget_Password_Normal.png"),
     "accountPage",
     {0.95f, 0.88f},
     kRightBottom,
     Button(LOGIN_PICTURE("LoginBtn_Forget_Password_Push.png"))},
    {"halo", ui::Picture, LOGIN_PICTURE("HaloVerify_cht.png"), "accountPage", {0.6f, 0.52f}, kLeftBottom, {.z = -1, .hidden = true}},
    {"register",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_Register_Normal.png"),
     "accountPage",
     {0.04f, 0.31f},
     kLeftBottom,
     Button(LOGIN_PICTURE("LoginBtn_Register_Push.png"))},
    {"accountOthers", ui::Picture, LOGIN_PICTURE("LoginOthers.png"), "accountPage", {0.08f, 0.26f}, kLeftBottom},
};

const ui::Row kFacebook[] = {
    {"facebook",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_Facebook_Normal.png"),
     "panel",
     {0.04f, 0.03f},
     kLeftBottom,
     Button(LOGIN_PICTURE("LoginBtn_Facebook_Push.png"))},
};
const ui::Row kFacebookAndYahoo[] = {
    {"facebook",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_Facebook_Normal_Mini.png"),
     "panel",
     {0.04f, 0.03f},
     kLeftBottom,
     Button(LOGIN_PICTURE("LoginBtn_Facebook_Push_Mini.png"))},
    {"yahoo",
     ui::MenuItem,
     LOGIN_PICTURE("LoginBtn_Yahoo_Normal.png"),
     "panel",
     {0.95f, 0.03f},
     kRightBottom,
     Button(LOGIN_PICTURE("LoginBtn_Yahoo_Push.png"))},
};

const struct {
    engine::Vec2 place;
    float scale;
} kStars[] = {{{0.066f, 0.687f}, 1}, {{0.116f, 0.782f}, 0.5f}, {{0.5f, 0.5f}, 0.8f}, {{0.552f, 0.906f}, 0.7f}, {{0.948f, 0.562f}, 1}};

bool IsReview() { return UserPreferences::Instance()->FindIsBoolEnabled("IsAppleTest"); }

std::string VersionText() {
    const char* environment = SYSTEM_ENVIRONMENT == 0 ? "*內測*" : SYSTEM_ENVIRONMENT == 1 ? "*外測*" : "";
    return ui::TextOf("STRING_GAME_VERSION") + DeviceCross::Instance()->GetVersion() + environment;
}

}

void LoginStage::BuildScreen() {
    AddBackground();
    m_view.Build(*m_rootLayer, kScreen);
    m_view.Text("version").SetText(VersionText());
    m_view.Show("rating", !IsReview());

    CreateLoginController();
    CreateGuestLoginLayer();
    CreatePvLoginLayer();
    AddSocialMenu();

    m_searchPassword = SearchPassword::CreateSearchPassword();
    m_rootLayer->AddChild(m_searchPassword, kPopUpZ);
    for (const auto& [place, scale] : kStars) {
        engine::Node* star = FlashStar::GetFlashStar();
        star->SetPosition(DisplayFix::Percent(place));
        star->SetScale(scale);
        m_rootLayer->AddChild(star);
    }
}

void LoginStage::AddBackground() {
    constexpr bool isMahjong = ConfigCross::IsMahjongProduct();
    const ui::Row rows[] = {
        {"background", ui::Picture, "CommonResource/Lobby/LobbyBg.png", "", {0.5f, 0.5f}},
        {"artwork",
         ui::Picture,
         isMahjong ? "CommonResource/Login/LoginAllStar.png" : "CommonResource/Login/Beauty.png",
         "",
         {0.3f, 0.5f},
         ui::kCentre,
         {.scale = isMahjong ? 0.85f : 1}},
    };
    m_view.Build(*m_rootLayer, rows);
    if (isMahjong) return;

    constexpr bool isBigTwo = std::string_view(ConfigCross::BUNDLE_IDENTIFIER) == ConfigCross::BUNDLE_IDENTIFIER_BIG_2;
    const char* picture = isBigTwo ? "CommonResource/Login/Logo.png" : "Lua/Zavir13Resource/POKER_13_LOGO.png";
    const ui::Row logo[] = {{"logo", ui::Picture, picture, "", {0.02f, 0.985f}, kLeftTop}};
    m_view.Build(*m_rootLayer, logo);
    if (const float width = m_view.Picture("logo").ContentSize().width; width > 0)
        m_view.Picture("logo").SetScale(engine::Screen::Points(280) / width);
}

void LoginStage::CreateLoginController() {
    const DeviceCross& device = *DeviceCross::Instance();
    m_controller = LoginController::Create(ConfigCross::GAME_KIND, device.GetVersion(),
                                           static_cast<std::uint16_t>(device.GetUniversalClientType()), "0", ConfigCross::GAME_VARIATION);
    m_controller->SetCallbacksDelegate(this);
    m_controller->SetContentSize(m_view.Picture("panel").ContentSize());
    m_controller->SetLoginPanelNode({0.05f, 0.755f}, {0.05f, 0.63f}, {0.05f, 0.505f});
    m_controller->SetVerifyCodePosition({0.6f, 0.52f});
    g_loginController = m_controller;
}

void LoginStage::AddPage(const char* name, bool visible) {
    engine::Node* page = engine::Node::Create();
    page->SetContentSize(m_view.Picture("panel").ContentSize());
    page->SetVisible(visible);
    page->SetName(name);
    m_view.Picture("panel").AddChild(page);
}

void LoginStage::CreateGuestLoginLayer() {
    AddPage("guestPage", !IsReview());
    m_view.Build(*m_rootLayer, kGuestPage);
    m_view.Text("guestName").SetText(UserPreferences::Instance()->GetKeyAndValue("GuestAccount"));
    m_view.OnClick("guest", {this, &LoginStage::DoGuestLogin});
    m_view.OnClick("toAccount", {this, &LoginStage::ChangeToOtherLoginLayer});
}

void LoginStage::CreatePvLoginLayer() {
    AddPage("accountPage", IsReview());
    m_view.Node("accountPage").AddChild(m_controller);
    m_view.Build(*m_rootLayer, kAccountPage);
    m_view.Show("back", !IsReview());
    m_view.OnClick("back", {this, &LoginStage::ChangeToOtherLoginLayer});
    m_view.OnClick("forgotten", {this, &LoginStage::OnSearchPassword});
    m_view.OnClick("register", {this, &LoginStage::RegisterCallback});

    engine::MenuItem* login =
        m_controller->CreateLoginButton(LOGIN_PICTURE("LoginBtn_Login_Normal.png"), LOGIN_PICTURE("LoginBtn_Login_Push.png"));
    login->SetAnchor(kLeftBottom);
    login->SetPosition(DisplayFix::Percent(m_controller, {0.36f, 0.31f}));
    login->SetName("login");
    m_view.Node("accountPage").AddChild(engine::Menu::Create({login}));
}

void LoginStage::AddSocialMenu() {
    const bool hasYahoo = ConfigCross::IsMahjongProduct() && !IsReview();
    m_view.Build(*m_rootLayer, hasYahoo ? std::span<const ui::Row>(kFacebookAndYahoo) : kFacebook);
    m_view.OnClick("facebook", {this, &LoginStage::DoFbLogin});
    if (hasYahoo) m_view.OnClick("yahoo", {this, &LoginStage::DoYahooLogin});
}

void LoginStage::ChangeToOtherLoginLayer() {
    for (const char* page : {"guestPage", "accountPage"}) m_view.Show(page, !m_view.Node(page).IsVisible());
    PlayButtonSound();
}

void LoginStage::SetAccountAndPasswordVisible(bool visible) {
    if (!m_controller) return;
    m_controller->SetAccountTextFieldVisible(visible);
    m_controller->SetPasswordTextFieldVisible(visible);
    m_controller->SetVerifyTextFieldVisible(visible);
}

}
