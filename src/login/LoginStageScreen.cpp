// The part of LoginStage that builds and changes the screen.
#include "app/device/DeviceCross.h"
#include "app/names/ResourceNames.h"
#include "app/settings/AppConstants.h"
#include "app/settings/UserPreferences.h"
#include "engine/Loop.h"
#include "engine/widgets/Menu.h"
#include "login/HelpView.h"
#include "login/LoginStage.h"
#include "login/forms/SearchPassword.h"
#include "ui/Sounds.h"
#include "ui/effects/FlashStar.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {
namespace {

// Shadow colour of the version and maintenance texts.
constexpr engine::Rgba kShade{100, 100, 100, 150};
// Text colour of the guest's name, which is drawn on the guest button.
constexpr engine::Rgb kOnGold{58, 30, 5};
// Lifts the help and the password search above the panel and the stars. The stars join the layer
// after these two but without this z.
constexpr int kPopUpZ = 1000;

// clang-format off
const ui::Rows kGround{"CommonResource/", {
    {"background", ui::Picture, "Lobby/LobbyBg.png", "", ui::kCentre},
    {"artwork",    ui::Picture, "Login/Beauty.png",  "", {0.3f, 0.5f}},
}};

// Differs from kGround in the artwork, which is also scaled to 0.85. The row names are the same,
// so code that looks them up works with either table.
const ui::Rows kMahjongGround{"CommonResource/", {
    {"background", ui::Picture, "Lobby/LobbyBg.png",      "", ui::kCentre},
    {"artwork",    ui::Picture, "Login/LoginAllStar.png", "", {0.3f, 0.5f}, {.scale = 0.85f}},
}};

// The fourth column names a row's parent, and an empty one means the root layer. "panel" must be
// built before the pages and social buttons, which hang on it and take their fractions from it.
const ui::Rows kScreen{"CommonResource/Login/", {
    {"panel",       ui::Picture, "LoginKeyinBg.png",        "", {0.97f, 0.075f}, {.anchor = ui::kRightBottom}},
    {"version",     ui::Text,    "",                        "", {0.12f, 0.025f}, {.anchor = ui::kLeftBottom, .size = 22}},
    {"maintenance", ui::Text,    "STRING_MAINTENANCE_TIME", "", {0.97f, 0.025f}, {.anchor = ui::kRightBottom, .size = 22}},
    {"rating",      ui::Picture, "AgeRatings.png",          "", {0.05f, 0.025f}, {.anchor = ui::kLeftBottom, .scale = 1.4f}},
}};

// "guestName" hangs on the "guest" button, not on the page, so its {0.5, 0.3} is a place within
// the button.
const ui::Rows kGuestPage{"CommonResource/Login/", {
    {"guest",       ui::MenuItem, "LoginBtn_Guest_{Normal,Push}.png", "guestPage", {0.04f, 0.64f}, {.anchor = ui::kLeftBottom}},
    {"guestName",   ui::Text,     "",                                 "guest",     {0.5f, 0.3f},  {.size = 32, .colour = kOnGold}},
    {"toAccount",   ui::MenuItem, "LoginBtn_PV_{Normal,Push}.png",    "guestPage", {0.04f, 0.3f},  {.anchor = ui::kLeftBottom}},
    {"guestOthers", ui::Picture,  "LoginOthers.png",                  "guestPage", {0.08f, 0.55f}, {.anchor = ui::kLeftBottom}},
}};

// "halo" starts hidden until OnVerifyCodeNeed shows it. Its place, {0.6, 0.52}, is also passed to
// SetVerifyCodePosition in CreateLoginController, so change both together. With z -1 it lies
// behind its siblings on the page.
const ui::Rows kAccountPage{"CommonResource/Login/", {
    {"back",          ui::MenuItem, "LoginBtn_Back_{Normal,Push}.png",            "accountPage", {0.05f, 0.88f}, {.anchor = ui::kLeftBottom}},
    {"forgotten",     ui::MenuItem, "LoginBtn_Forget_Password_{Normal,Push}.png", "accountPage", {0.95f, 0.88f}, {.anchor = ui::kRightBottom}},
    {"halo",          ui::Picture,  "HaloVerify_cht.png",                         "accountPage", {0.6f, 0.52f},  {.anchor = ui::kLeftBottom, .z = -1, .hidden = true}},
    {"register",      ui::MenuItem, "LoginBtn_Register_{Normal,Push}.png",        "accountPage", {0.04f, 0.31f}, {.anchor = ui::kLeftBottom}},
    {"accountOthers", ui::Picture,  "LoginOthers.png",                            "accountPage", {0.08f, 0.26f}, {.anchor = ui::kLeftBottom}},
}};

// Used where there is no Yahoo login. The wide button then has the row to itself.
const ui::Rows kFacebook{"CommonResource/Login/", {
    {"facebook", ui::MenuItem, "LoginBtn_Facebook_{Normal,Push}.png", "panel", {0.04f, 0.03f}, {.anchor = ui::kLeftBottom}},
}};

// The "_Mini" picture leaves room for Yahoo on the right. "facebook" keeps its name, so
// AddSocialMenu connects it the same way for both tables.
const ui::Rows kFacebookAndYahoo{"CommonResource/Login/", {
    {"facebook", ui::MenuItem, "LoginBtn_Facebook_{Normal,Push}_Mini.png", "panel", {0.04f, 0.03f}, {.anchor = ui::kLeftBottom}},
    {"yahoo",    ui::MenuItem, "LoginBtn_Yahoo_{Normal,Push}.png",         "panel", {0.95f, 0.03f}, {.anchor = ui::kRightBottom}},
}};
// clang-format on

const struct {
    // Fractions of the screen, converted by DisplayFix::Percent.
    engine::Vec2 place;
    float scale;
} kStars[] = {{{0.066f, 0.687f}, 1}, {{0.116f, 0.782f}, 0.5f}, {{0.5f, 0.5f}, 0.8f}, {{0.552f, 0.906f}, 0.7f}, {{0.948f, 0.562f}, 1}};

// When true, the screen opens on the account page with no way back to the guest page, and the age
// rating and Yahoo button are left out. Facebook stays.
bool IsReview() { return IsAppleTest(); }

// Joins the label, the app's version and a marker for the environment. With version 1.2.3 and
// environment 0 the text ends in "1.2.3*內測*"; environments other than 0 and 1 add nothing.
std::string VersionText() {
    const char* environment = SYSTEM_ENVIRONMENT == 0 ? "*內測*" : SYSTEM_ENVIRONMENT == 1 ? "*外測*" : "";
    return ui::TextOf("STRING_GAME_VERSION") + DeviceCross::Instance()->GetVersion() + environment;
}

}

// The order matters: kScreen creates the panel, whose size the controller and both pages copy, and
// CreatePvLoginLayer puts the finished controller on its page.
void LoginStage::BuildScreen() {
    AddBackground();
    m_view.Build(*m_rootLayer, kScreen);
    m_view.Text("version").SetText(VersionText());
    for (const char* name : {"version", "maintenance"}) m_view.Text(name).SetShadow(kShade, {-2, 2});
    m_view.Show("rating", !IsReview());

    CreateLoginController();
    CreateGuestLoginLayer();
    CreatePvLoginLayer();
    AddSocialMenu();

    m_helpView = HelpView::CreateHelpView();
    m_rootLayer->AddChild(m_helpView, kPopUpZ, "help");
    m_searchPassword = SearchPassword::CreateSearchPassword();
    m_rootLayer->AddChild(m_searchPassword, kPopUpZ);
    for (const auto& [place, scale] : kStars) {
        engine::Node* star = FlashStar::GetFlashStar();
        star->SetPosition(DisplayFix::Percent(place));
        star->SetScale(scale);
        m_rootLayer->AddChild(star);
    }
}

// Mahjong products return early and get no logo. The others pick theirs by bundle identifier.
void LoginStage::AddBackground() {
    constexpr bool isMahjong = ConfigCross::IsMahjongProduct();
    m_view.Build(*m_rootLayer, isMahjong ? kMahjongGround : kGround);
    if (isMahjong) return;

    // The string_view makes this compare the characters; two plain char pointers would compare
    // addresses.
    constexpr bool isBigTwo = std::string_view(ConfigCross::BUNDLE_IDENTIFIER) == ConfigCross::BUNDLE_IDENTIFIER_BIG_2;
    const char* picture = isBigTwo ? "CommonResource/Login/Logo.png" : "Lua/Zavir13Resource/POKER_13_LOGO.png";
    // The directory is empty because the two possible logos lie in different ones, so each path is
    // complete.
    m_view.Build(*m_rootLayer, {"", {{"logo", ui::Picture, picture, "", {0.02f, 0.985f}, {.anchor = ui::kLeftTop}}}});
    // Brings logos of different sizes to the same width of 280 points. If that equals 560 units
    // and the picture is 700 wide, the scale is 0.8. The test avoids dividing by zero when the
    // picture has no width.
    if (const float width = m_view.Picture("logo").ContentSize().width; width > 0)
        m_view.Picture("logo").SetScale(engine::Screen::Points(280) / width);
}

// Needs the panel, and must run before CreatePvLoginLayer, which uses the controller.
void LoginStage::CreateLoginController() {
    const DeviceCross& device = *DeviceCross::Instance();
    m_controller = LoginController::Create(ConfigCross::GAME_KIND, device.GetVersion(),
                                           static_cast<std::uint16_t>(device.GetUniversalClientType()), "0", ConfigCross::GAME_VARIATION);
    // Results such as OnAuthenticated and OnAccessDenied come back to this stage.
    m_controller->SetCallbacksDelegate(this);
    // The same size as the panel, so fractions of the controller and of the panel mean the same
    // place.
    m_controller->SetContentSize(m_view.Picture("panel").ContentSize());
    // Three places in one column, 0.125 of the height apart.
    m_controller->SetLoginPanelNode({0.05f, 0.755f}, {0.05f, 0.63f}, {0.05f, 0.505f});
    m_controller->SetVerifyCodePosition({0.6f, 0.52f});
    // A weak reference, so it doesn't keep the controller alive after the stage lets go of it.
    g_loginController = m_controller;
}

// Adds an empty node of the panel's size. The name lets the rows use it as their parent, so call
// this before building a page's table.
void LoginStage::AddPage(const char* name, bool visible) {
    engine::Node* page = engine::Node::Create();
    page->SetContentSize(m_view.Picture("panel").ContentSize());
    page->SetVisible(visible);
    page->SetName(name);
    m_view.Picture("panel").AddChild(page);
}

void LoginStage::CreateGuestLoginLayer() {
    // The opposite of the condition for "accountPage", so exactly one page is visible at the
    // start.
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

    // The controller makes this button itself, so it isn't a row and gets no OnClick here.
    engine::MenuItem* login = m_controller->CreateLoginButton(ResourcePath("CommonResource/Login/LoginBtn_Login_Normal.png"),
                                                              ResourcePath("CommonResource/Login/LoginBtn_Login_Push.png"));
    login->SetAnchor(ui::kLeftBottom);
    // Measured against the controller, which must have its size by now. The height 0.31 puts the
    // button level with "register".
    login->SetPosition(DisplayFix::Percent(m_controller, {0.36f, 0.31f}));
    login->SetName("login");
    m_view.Node("accountPage").AddChild(engine::Menu::Create({login}));
}

void LoginStage::AddSocialMenu() {
    const bool hasYahoo = ConfigCross::IsMahjongProduct() && !IsReview();
    m_view.Build(*m_rootLayer, hasYahoo ? kFacebookAndYahoo : kFacebook);
    m_view.OnClick("facebook", {this, &LoginStage::DoFbLogin});
    // The "yahoo" row exists only in the larger table, so it is connected under the same
    // condition.
    if (hasYahoo) m_view.OnClick("yahoo", {this, &LoginStage::DoYahooLogin});
}

void LoginStage::ChangeToOtherLoginLayer() {
    // Flips both pages, which swaps them only because one is visible and the other hidden. If both
    // had the same state, they would keep matching.
    for (const char* page : {"guestPage", "accountPage"}) m_view.Show(page, !m_view.Node(page).IsVisible());
    PlayButtonSound();
}

void LoginStage::DescUrl() {
    PlayButtonSound();
    // Closes the keypad first so that it doesn't stay open over the help.
    DeviceCross::Instance()->CollapseKeypad();
    m_helpView->ShowHelpView();
}

void LoginStage::OnLoginBGClick() { DeviceCross::Instance()->CollapseKeypad(); }

void LoginStage::SetAccountAndPasswordVisible(bool visible) {
    // SetInputShow can arrive before BuildScreen has created the controller; there are no fields
    // to change then.
    if (!m_controller) return;
    m_controller->SetAccountTextFieldVisible(visible);
    m_controller->SetPasswordTextFieldVisible(visible);
    m_controller->SetVerifyTextFieldVisible(visible);
}

}
