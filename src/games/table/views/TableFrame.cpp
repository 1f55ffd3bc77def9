/*
 * Builds the controls around a table and keeps them up to date. `Build` creates the button, menu,
 * icons, ranking and marquee, and must run before the other methods, which use these without a
 * null check. After that, regular calls of `Process` drive the marquee, the service commands and
 * the network icon, whose picture changes only with the reported quality.
 */
#include "games/table/views/TableFrame.h"

#include "app/gateway/UserApplication.h"
#include "app/names/SharedNames.h"
#include "app/settings/UserPreferences.h"
#include "engine/pictures/Sprite.h"
#include "engine/widgets/LookItem.h"
#include "lobby/menus/SystemMenu.h"
#include "lobby/notices/BroadcastView.h"
#include "lobby/ranking/RankingPanel.h"
#include "models/PokerServiceManager.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"

namespace Table {

using namespace PvMobile;

namespace {

/// By network quality; 0 is the best.
constexpr const char* kNetworkIcons[] = {"NetQuality_3.png", "NetQuality_3.png", "NetQuality_2.png", "NetQuality_1.png",
                                         "NetQuality_1.png"};

const std::shared_ptr<Pv2::IUserClient>& UserClient() { return UserApplication::sharedUserApplication()->GetUserClient(); }

}

SystemMenu* AddSystemMenu(engine::Node& root, engine::LookItem& button, int z, engine::Slot onLeave) {
    SystemMenu* menu = SystemMenu::Create();
    menu->CreateSystemItem({-1, SoundFile("CommonResource/Sound/System/SoundSystemBtn.mp3"), std::move(onLeave)}, &button);
    menu->SetVerticalMode();
    root.AddChild(menu, z);
    return menu;
}

BroadcastView* AddBroadcastLine(engine::Node& root, std::uint16_t gameId, int z) {
    BroadcastView* line = BroadcastView::Create(Pv2::kShowAtTables, gameId);
    line->SetAnchor(ui::kTop);
    line->SetPosition(DisplayFix::Top());
    root.AddChild(line, z);
    return line;
}

// The members refer to classes that the header only declares, so constructor and destructor are
// defined here, where the full definitions are included.
TableFrame::TableFrame() = default;
TableFrame::~TableFrame() = default;

void TableFrame::Build(engine::Node& root, BasePanelManager& panels, const FrameLook& look, engine::Slot onLeave) {
    // clang-format off
    m_view.Build(root, {"CommonResource/", {
        {"system",  ui::MenuItem, "CommonUI/Button/IMG_COMMON_BTN_SYSTEM_{NORMAL,PUSH}.png", "", ui::kRightTop, {.anchor = ui::kRightTop, .z = look.systemZ}},
        {"network", ui::Picture,  "NetworkQuality/NetQuality_2.png",                         "", {},            {.z = look.networkZ}},
    }});
    // clang-format on
    engine::LookItem& button = m_view.MenuItem("system");
    // By default the icon's place is 1.5 button widths left of the screen's corner and half a
    // button height below it. For a button of 80 x 60, that is 120 and 30, which is 40 beyond the
    // button's left edge.
    m_view.Node("network").SetPosition(look.networkPlace ? DisplayFix::Percent(*look.networkPlace)
                                                         : DisplayFix::RightTop() - button.ContentSize().At(1.5f, 0.5f));

    m_systemMenu = AddSystemMenu(root, button, look.systemZ, std::move(onLeave));
    // The handler keeps only the pointer `clickSound`, not a copy of the text, so the string must
    // live as long as the button. A literal does.
    button.OnClick({m_systemMenu.Get(), [menu = m_systemMenu.Get(), sound = look.clickSound] {
                        PlaySound(sound);
                        menu->Switch();
                    }});

    panels.SetMenuZOrder(look.rankingIconZ);
    panels.SetPanelZOrder(look.rankingPanelZ);
    m_ranking = RankingPanel::Create(UserPreferences::Instance()->RequireMultipleRankingModel(look.gameClientId), UserClient());
    // This sprite serves only to measure the icon. Half its width and height then move the default
    // place inwards from the corner, so that a centred icon isn't cut off.
    const engine::Size icon = engine::Sprite::Create("CommonResource/PokerRanking/RankButton_Normal.png")->ContentSize();
    m_ranking->SetIconPosition(look.rankingPlace ? DisplayFix::Percent(*look.rankingPlace)
                                                 : DisplayFix::Percent(ui::kLeftTop) + icon.At(0.5f, -0.5f));
    panels.AddPanel(m_ranking, 0);

    m_broadcast = AddBroadcastLine(root, look.gameId, look.broadcastZ);
}

void TableFrame::Process(bool showsBroadcasts) {
    if (showsBroadcasts) m_broadcast->ShowBroadcastView();
    // Commands are processed even if broadcasts are off, so a table that hides the marquee must
    // still call `Process`.
    Pv2::PokerServiceManager::Instance()->ProcessCommand();
    UpdateNetworkQuality();
}

void TableFrame::UpdateNetworkQuality() {
    const std::uint32_t quality = UserClient()->GetNetworkQuality();
    // The new value is stored even if it has no icon. After 1, 7, 1 the picture stays during the 7
    // and is set again afterwards. The initial value 2 matches the picture chosen in `Build`, so a
    // first report of 2 changes nothing.
    if (std::exchange(m_netQuality, quality) == quality || quality >= std::size(kNetworkIcons)) return;
    m_view.Picture("network").SetPicture(std::string("CommonResource/NetworkQuality/") + kNetworkIcons[quality]);
}

void TableFrame::ShowSystemButton(bool on) { m_view.Show("system", on); }

void TableFrame::CloseSystemMenu() {
    // `Close` is called only for an open menu, so callers needn't know its state.
    if (m_systemMenu->GetIsOpen()) m_systemMenu->Close();
}

void TableFrame::ResetBroadcast() {
    if (m_broadcast->IsShowing()) m_broadcast->ResetBroadcastView();
}

}
