/*
 * Builds the news board and runs its tabs. `Init` keeps the pages, builds the board, makes the
 * tabs, loads the first page and then picks a tab through the same method that handles a tap.
 * `m_selected` links the parts: a change of tab sets it, and the invisible button reads it when
 * touched to find what to do. A tab's place in `m_toggles` is its page's place in `m_pages`, so
 * the two lists must keep the same order and length.
 */
#include "lobby/news/NewsLayer.h"

#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "app/names/SharedNames.h"
#include "app/settings/UserPreferences.h"
#include "app/social/GoogleAnalyticsCross.h"
#include "core/Random.h"
#include "core/text/Format.h"
#include "engine/motion/Action.h"
#include "engine/system/Files.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "lobby/news/NewsButtons.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {
namespace {

// The board cuts the list itself, so a caller may pass more pages. With 8 pages, the first 6 get a
// tab.
constexpr std::size_t kMostPages = 6;
// The picture and the invisible button over it both use `kPicture`, so a change here resizes both.
// The black "frame" has the same box at scale 1.044, which makes it 783 by 365.4 and leaves a thin
// border around the picture.
constexpr engine::Size kPicture{750, 350}, kIcon{136, 92};
constexpr engine::Vec2 kPicturePlace{0.5f, 0.431f};
constexpr char kButtons[] = "CommonResource/Activity/Button/";
constexpr char kNormal[] = "ActivityPanel_Button_Normal.png", kPushed[] = "ActivityPanel_Button_Push.png";

// clang-format off
const ui::Rows kBoard{"CommonResource/News/", {
    {"board",   ui::Mirrored,   "IMG_NEWS_BG.png", "",      ui::kCentre,   {.scale = 1.06f}},
    {"frame",   ui::Fill,       "",                "board", kPicturePlace, {.colour = ui::kBlack, .box = kPicture, .scale = 1.044f}},
    {"picture", ui::WebPicture, "",                "board", kPicturePlace, {.box = kPicture}},
}};
// clang-format on

}

NewsLayer::NewsLayer() : CommonLayer("NewsLayer", LOBBY_LAYER_NEWS) {}

// The order matters. The tabs need the "board" node, and `ShowRandomTab` needs the toggles and the
// slider that `CreatePageMenu` makes. Without pages the board still opens, but with no tabs,
// picture or button, and the result is true.
bool NewsLayer::Init(engine::Slot onLeave, const std::vector<NewsPageEntry>& pages, int loginCountNumber,
                     std::shared_ptr<Pv2::IUserClient> userClient) {
    if (!CommonLayer::Init()) return false;
    m_onLeave = std::move(onLeave);
    m_pages.assign(pages.begin(), pages.begin() + static_cast<std::ptrdiff_t>(std::min(pages.size(), kMostPages)));
    m_loginCountNumber = loginCountNumber;

    CreateCommonTab({{"最新消息", 0}}, std::move(userClient), false, false, {240, 34}, false);
    GetTabBar()->GetMaskVisible(true);
    m_view.Build(*GetContentNode(), kBoard);
    m_view.WebPicture("picture").setEnableShowLoading(true);
    if (m_pages.empty()) return true;
    CreatePageMenu();
    // `m_selected` is 0 from the start, and `OnPageMenuClick(0)` returns early while it is. The
    // first page must therefore be loaded here, or a random choice of tab 0 would leave the board
    // without a picture.
    SetContent(m_pages[0]);
    ShowRandomTab();
    return true;
}

// --- The tabs

void NewsLayer::CreatePageMenu() {
    Node& board = m_view.Node("board");
    auto* menu = engine::Menu::Create();
    for (const NewsPageEntry& page : m_pages) {
        // The size is read before the new toggle is added, so it is the index that the toggle will
        // have: 0 for the first page, 1 for the second.
        m_toggles.emplace_back(CreateMenuItemToggle(page, static_cast<int>(m_toggles.size())));
        menu->AddChild(m_toggles.back());
    }
    m_toggles[0]->SetIndex(1);
    menu->SetAnchor(0, 0);
    menu->AlignInRow(23);
    menu->SetPosition(DisplayFix::Percent(&board, {0.121f, 0.88f}));
    board.AddChild(menu);

    // The slider is a child of the menu, like the toggles, so a toggle's position can be used for
    // it unchanged. Its z of -1 puts it behind the tabs. It is placed after `AlignInRow`, which
    // decides where the toggles are.
    m_view.Build(*menu, {kButtons, {{"slider", ui::Picture, "ActivityPanel_Button_Slider.png", "", {}, {.z = -1}}}});
    m_view.Node("slider").SetScale(0.975f, 0.9f);
    m_view.Node("slider").SetPosition(m_toggles[0]->Position());
}

// The toggle has two states: index 0 is the normal look and index 1 the look of the chosen tab.
// Each state is an item with its own picture for being pressed, so one tab builds four sprites.
// `index` is captured by value, as the callback runs long after this call.
engine::ToggleItem* NewsLayer::CreateMenuItemToggle(const NewsPageEntry& page, int index) {
    const std::string icon = Velkor::Sprintf("CommonResource/News/IMG_NEWS_ICON_%s.png", page.newsIcon);
    const auto item = [&](const char* normal) {
        return engine::LookItem::Create(CreateMenuItemSprite(icon, normal, page.newsLabel),
                                        CreateMenuItemSprite(icon, kPushed, page.newsLabel));
    };
    auto* toggle = engine::ToggleItem::Create({item(kNormal), item(kPushed)}, {this, [this, index] { OnPageMenuClick(index); }});
    toggle->SetName("NewsTab" + std::to_string(index));
    toggle->SetScale(0.8f);
    return toggle;
}

engine::Node* NewsLayer::CreateMenuItemSprite(const std::string& iconFile, const std::string& buttonFile, const std::string& label) {
    // The icon's name comes from the downloaded settings, so a path with ".." counts as missing.
    // An empty node of the usual icon size then takes its place, and the button, label and
    // splitter are still laid out around something of 136 by 92.
    const bool hasIcon = iconFile.find("..") == iconFile.npos && engine::Files::Exists(iconFile);
    Node* icon = hasIcon ? ui::Make({"", ui::Picture, iconFile}) : ui::Make({"", ui::Node, "", "", {}, {.box = kIcon}});
    ui::View view;
    // clang-format off
    view.Build(*icon, {kButtons, {
        {"button",   ui::Picture, buttonFile,                          "",       {0.5f, 0.15f}},
        {"label",    ui::Text,    "",                                  "button", ui::kCentre, {.size = 26, .outline = ui::kBlack}},
        {"splitter", ui::Picture, "ActivityPanel_Button_Splitter.png", "",       {1.1f, 0.5f}},
    }});
    // clang-format on
    view.Write("label", label);
    // The label's text comes from the settings and can have any length, so it is fitted to the
    // button after it has been written.
    ShrinkWithMargin(view.Node("label"), view.Node("button").ContentSize().width);
    return icon;
}

bool NewsLayer::IsTodayFirstNews() const {
    return UserPreferences::Instance()->GetKeyAndInteger(EventTag("LOGIN_TIMES") + std::to_string(m_loginCountNumber)) == 1;
}

void NewsLayer::ShowRandomTab() {
    // The list can't be empty here, because `Init` returns before this call if it is. Otherwise
    // the unsigned `size() - 1` would wrap to a huge number. With 3 pages the limits are 0 and 2.
    if (!IsTodayFirstNews()) OnPageMenuClick(static_cast<int>(Velkor::GenRandomUint(0, static_cast<std::uint32_t>(m_pages.size()) - 1)));
}

void NewsLayer::OnPageMenuClick(int index) {
    PlayTabSound();
    // Every toggle is set, not just the old and the new one, so exactly one has the chosen look.
    // This comes before the early return, so a tap on the chosen tab also leaves it looking
    // chosen.
    for (const auto& toggle : m_toggles) toggle->SetIndex(toggle == m_toggles[index] ? 1 : 0);
    // `exchange` stores the new index and returns the old one. A second tap on the same tab ends
    // here, without loading the picture or sending the event again.
    if (std::exchange(m_selected, index) == index) return;

    Node& slider = m_view.Node("slider");
    // With quick taps the last move may still be running, and it would pull the slider towards the
    // earlier tab.
    slider.StopAllActions();
    slider.RunAction(engine::MoveTo(0.1f, m_toggles[index]->Position()));
    SetContent(m_pages[index]);
    GoogleAnalyticsCross::Instance()->SendEvent("News", "NewsTab", m_pages[index].newsLabel, 0);
    SetButtonMenu();
}

// --- The page

void NewsLayer::SetContent(const NewsPageEntry& page) {
    WebSprite& picture = m_view.WebPicture("picture");
    picture.SetSuccessCallback({this, &NewsLayer::SetButtonMenu});
    picture.ClearTexture();
    ui::LoadWebPicture(picture, kNewsPictures, page.fileName);
}

// One button serves every page. It is invisible, but darkens the picture while it is pressed.
void NewsLayer::SetButtonMenu() {
    Node& board = m_view.Node("board");
    // This method runs after each loaded picture and each change of tab. The search by name keeps
    // it from stacking a second button on the first.
    if (board.Find("NewsButton")) return;
    auto* button = engine::LookItem::Create(ui::Make({"", ui::Node, "", "", {}, {.box = kPicture}}),
                                            engine::ColourLayer::Create({0, 0, 0, 105}, DisplayFix::Points(kPicture)), nullptr,
                                            {this, &NewsLayer::OnButtonMenuClick});
    button->SetName("NewsButton");
    button->SetPosition(DisplayFix::Percent(&board, kPicturePlace));
    board.AddChild(engine::Menu::Create({button}), 10);
}

void NewsLayer::OnButtonMenuClick() {
    if (!IsAtRest()) return;
    // The page is looked up at the time of the touch, which is why one button can serve all tabs.
    const NewsButton button = m_pages[m_selected].newsButton;
    m_buttonData = button.newsData;
    GoogleAnalyticsCross::Instance()->SendEvent("News", NewsButtonLabel(button.newsType), button.newsData, 0);
    // The event carries only this layer, so the destination has to be stored in the layer before
    // the event is sent.
    const auto leaveFor = [this](int layerType) {
        setLayerType(static_cast<LOBBY_LAYER_TYPE>(layerType));
        engine::Events::Send(LobbyEvent::kSwitchLayer, this);
    };
    // The callbacks with `[&]` refer to the local `leaveFor`, so they may be called only before
    // this method returns. A layer's number arrives as text: "31" opens the page of Big Two, and
    // text that isn't a number becomes 0, the main page.
    FollowNewsButton(button, {.loginCode = m_loginCode,
                              .openContest = [&] { leaveFor(LOBBY_LAYER_CONTEST); },
                              .openLayer = [&](const std::string& layerType) { leaveFor(std::atoi(layerType.c_str())); },
                              .leaveForApp = [this] { m_onLeave(nullptr); }});
}

void NewsLayer::OnCloseClick(engine::Object*) {
    if (!IsAtRest()) return;
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
    PlayClick();
}

}
