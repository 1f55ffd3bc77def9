/*
 * Shows a panel that slides in from the right with a list of tools, and keeps red dots on its
 * icons and on the lobby's bottom bar. CreateMoreItem comes first: it stores the callback and
 * builds the panel and table that the other methods use. UpdateMoreMenu replaces the cells, which
 * loses their dots, so it also resets the flags that tell MainProcess a dot is done. MainProcess
 * then puts the dots back and tells the bar's script about changes. Opening and closing both go
 * through Switch.
 */
#include "lobby/menus/MoreMenu.h"

#include "app/names/LobbyLayerType.h"
#include "app/settings/UserPreferences.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/widgets/Widget.h"
#include "lobby/menus/AttentionMark.h"
#include "lobby/menus/Bars.h"
#include "lobby/menus/MoreMenuCell.h"
#include "models/PokerServiceManager.h"
#include "models/items/VitemManager.h"
#include "models/mail/MailModel.h"
#include "models/missions/BoxMissionModel.h"
#include "net/IUserClient.h"
#include "script/LuaConnecter.h"
#include "ui/Sounds.h"
#include "ui/layout/DisplayFix.h"
#include "ui/lists/BaseTableView.h"
#include "ui/lists/MxTableViewPaged.h"

namespace PvMobile {

using engine::Widget;

namespace {

constexpr float kSlideTime = 0.3f;
constexpr engine::Vec2 kInset{10, -12};  // offset of the list's upper right corner from that of the panel
constexpr int kTableZ = 10, kBackZ = 1000;
constexpr ITEM_IMAGE_STATE kDot = ITEM_IMAGE_STATE_DOT;

bool HasPrizeToCollect() {
    const auto missions = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    return VitemManager::Instance()->m_hasUnclaimedPrize || (missions && missions->GetIsHaveBoxToGet());
}

}

MoreMenu::MoreMenu() = default;
MoreMenu::~MoreMenu() = default;

void MoreMenu::CreateMoreItem(engine::Slot onClick, const std::vector<AddItemImage>& items, std::shared_ptr<Pv2::IUserClient> userClient) {
    m_onClick = std::move(onClick);
    m_userClient = std::move(userClient);
    InitMoreMenu();
    AddCells(items);
    Velkor::Trace::WriteInfo("[%s] size:%d, height:%d, m_totalHeight:%d", "CreateMoreItem", items.size(),
                             static_cast<int>(engine::Screen::VisibleSize().height),
                             static_cast<int>(m_view.Node("NoTouchArea").ContentSize().height));
}

void MoreMenu::UpdateMoreMenu(const std::vector<AddItemImage>& items) {
    if (IsAppleTest()) return;
    // Once the mail was opened, the flag is left alone, so a dot already dealt with doesn't come
    // back on the new cell.
    if (!mailOpened) m_mailMarkShown = false;
    m_boxMarkShown = false;
    InitMoreMenu();
    AddCells(items);
}

void MoreMenu::InitMoreMenu() {
    // Both CreateMoreItem and UpdateMoreMenu call this, but the panel is built only once.
    if (m_panel) return;
    AddChild(m_screenMask = LoadScreenMask());
    AddChild(m_panel = LoadScreen("Lua/LobbyMenuResource/TopBar/Csd/MoreMenuLayer.csb", ui::kRightTop));
    // Needs the loaded panel, as OffScreen measures it.
    m_panel->SetPosition(OffScreen());
    m_panel->SetVisible(false);

    // No rows are added; the view only gives access by name to the widgets of the loaded scene.
    m_view.Build(*m_panel, {});
    for (const char* closer : {"moreBack", "TouchBtn"}) m_view.OnClick(closer, {this, &MoreMenu::CloseMoreMenu});
    m_view.Get<Widget>("TouchBtn").SetEnabled(false);
    const Node& ground = m_view.Node("moreBg");
    m_view.Node("moreBack").SetX(ground.Position().x - ground.ContentSize().width);
    // Keeps the button above the table, which has a Z of 10.
    m_view.Node("moreBack").SetLocalZ(kBackZ);

    m_table = BaseTableView::Create(ground.ContentSize(), engine::ScrollDirection::Down);
    m_table->SetTableAnchorPoint(ui::kRightTop);
    m_table->SetTablePosition(DisplayFix::RightTop(m_panel) + DisplayFix::Points(kInset));
    m_panel->AddChild(m_table, kTableZ);
    Velkor::Trace::WriteInfo("============ [%s] width:%d ============", "InitMoreMenu", static_cast<int>(ground.ContentSize().width));
}

void MoreMenu::AddCells(const std::vector<AddItemImage>& items) {
    m_table->ClearCell();
    float height = 0;
    for (const AddItemImage& item : items) {
        MoreMenuCell* cell = MoreMenuCell::Create(item);
        // Looks up m_onClick at the time of the tap, so cells use the latest callback. The
        // callback gets the cell, which GetObjectType turns into a type.
        cell->SetCallback({this, [this](BaseCell* tapped) { m_onClick(tapped); }});
        AddMark(cell->GetIcon(), item.type);
        m_table->AddCell(cell);
        height += cell->GetCellSize().height;
    }
    m_table->Refresh();

    constexpr float kMayBeCutOff = 10;
    // Up to 10 units may be cut off before the list can scroll. On a screen 720 high, a list of
    // 725 stays fixed and one of 730 scrolls.
    m_table->SetTouchMovedEable(height - kMayBeCutOff >= engine::Screen::VisibleSize().height);
    Node& cover = m_view.Node("NoTouchArea");  // taps on it don't close the menu
    cover.SetContentSize({cover.ContentSize().width, height});
}

// Mail and finance get a hidden dot here, which MainProcess turns on later. Without it, their Show
// calls would have nothing to act on. The mall gets a dot only if the player has more than 30
// diamonds.
void MoreMenu::AddMark(Node* icon, TOP_BUTTON_TYPE type) const {
    const bool isRich = m_userClient && m_userClient->GetDiamond() > AttentionMark::kDiamondsWorthAVisit;
    const bool showsAtOnce = type == TOP_BUTTON_ACTIVITY || (type == TOP_BUTTON_MALL && isRich);
    if (showsAtOnce || type == TOP_BUTTON_MAIL || type == TOP_BUTTON_FINANCE) AttentionMark::Add(icon, kDot);
    AttentionMark::Show(icon, kDot, showsAtOnce);
}

void MoreMenu::MainProcess(float) {
    if (IsAppleTest()) return;
    MailModel& mail = *MailModel::Instance();
    // Takes the model's flag and clears it, so each arrival of new mail allows the dot to appear
    // once more, even after the mail was opened.
    if (std::exchange(mail.m_hasNewMail, false)) m_mailMarkShown = mailOpened = false;
    if (!m_mailMarkShown) {
        SetAddExtraStateVisible(TOP_BUTTON_MAIL, kDot, mail.m_unreadCount > 0);
        // Reads back what is really visible. With no unread letters or no mail cell this stays
        // false, and the next call tries again. Once the dot has appeared, it is left alone, so
        // hiding it from outside lasts until new mail or a rebuild.
        m_mailMarkShown = GetAddExtraStateVisible(TOP_BUTTON_MAIL, kDot);
    }
    // This only ever turns the dot on. Open is where it is also turned off, once nothing is left
    // to collect.
    if (!m_boxMarkShown && HasPrizeToCollect()) {
        SetAddExtraStateVisible(TOP_BUTTON_FINANCE, kDot, true);
        m_boxMarkShown = GetAddExtraStateVisible(TOP_BUTTON_FINANCE, kDot);
    }
    // Comes last, because the bar's mail dot is copied from the one set above.
    TellBottomBar();
}

void MoreMenu::TellBottomBar() {
    const auto missions = Pv2::PokerServiceManager::Instance()->GetBoxMissionModel();
    // On a game's page, the model may have the missions of that game.
    const bool areTheLobbys = missions && missions->GetGameId() == 0;
    // The bar separates what the menu's finance dot combines: unclaimed prizes go to the finance
    // page, boxes to the mission page. `areTheLobbys` is tested first, as it also covers a null
    // model.
    const std::pair<LOBBY_LAYER_TYPE, bool> dots[] = {
        {LOBBY_LAYER_COLLECT, GetAddExtraStateVisible(TOP_BUTTON_MAIL, kDot)},
        {LOBBY_LAYER_FINANCE, VitemManager::Instance()->m_hasUnclaimedPrize},
        {LOBBY_LAYER_MISSION, areTheLobbys && missions->GetHasBoxMission() && missions->GetIsHaveBoxToGet()},
    };
    for (const auto& [layer, shows] : dots) {
        // Stores the new value and compares it with the old one, so the script is called only when
        // a dot changes and not on each pass.
        if (std::exchange(m_barDots[layer], shows) == shows) continue;
        LuaConnecter::GetInstance()->TryLuaCall("ButtomBarLayer", "onDotEvent",
                                                engine::ScriptValue::NewTable({{"layer", layer}, {"hasDot", shows}}));
    }
}

// Open and closed

void MoreMenu::Switch() {
    m_isOpen = !m_isOpen;
    m_isOpen ? Open() : Close();
    m_screenMask->SetVisible(m_isOpen);
    m_table->SetTouchEnable(m_isOpen);
    for (const char* closer : {"moreBack", "TouchBtn"}) m_view.Get<Widget>(closer).SetEnabled(m_isOpen);
    PlaySystemButtonSound();
}

void MoreMenu::CloseMoreMenu() {
    // The check matters because Switch only flips the state: closing a closed menu would open it.
    if (m_isOpen) Switch();
}

void MoreMenu::Open() {
    // Stops a closing slide that is still running. Its last step hides the node, which would make
    // the reopened panel vanish.
    m_panel->StopAllActions();
    m_panel->SetVisible(true);
    m_panel->RunAction(engine::BackOut(engine::MoveTo(kSlideTime, DisplayFix::RightTop())));
    SetAddExtraStateVisible(TOP_BUTTON_FINANCE, kDot, HasPrizeToCollect());
}

void MoreMenu::Close() {
    m_panel->StopAllActions();
    // The panel is hidden only after the slide, or the movement would not be seen.
    m_panel->RunAction(engine::Sequence({engine::BackIn(engine::MoveTo(kSlideTime, OffScreen())), engine::HideNode()}));
}

// The panel is as wide as the screen and moves by half of that, 640 on a screen of 1280. This is
// enough for what lies in its right half.
engine::Vec2 MoreMenu::OffScreen() const { return DisplayFix::RightTop() + engine::Vec2{m_panel->ContentSize().width / 2, 0}; }

// Cells

TOP_BUTTON_TYPE MoreMenu::GetObjectType(const engine::Object* object) const {
    // Compares addresses only, so an object that isn't a cell of this table gives TOP_BUTTON_NONE.
    for (const auto& cell : m_table->Cells()) {
        if (cell.Get() == object) return static_cast<const MoreMenuCell&>(*cell).GetType();
    }
    return TOP_BUTTON_NONE;
}

engine::Node* MoreMenu::IconOf(TOP_BUTTON_TYPE type) const {
    for (const auto& entry : m_table->Cells()) {
        // The cast holds because AddCells puts only MoreMenuCell objects into the table. With two
        // cells of one type, the first is used; with none, the null result is accepted by the
        // AttentionMark functions.
        if (const auto& cell = static_cast<const MoreMenuCell&>(*entry); cell.GetType() == type) return cell.GetIcon();
    }
    return nullptr;
}

void MoreMenu::SetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark, bool visible) {
    AttentionMark::Show(IconOf(type), mark, visible);
}

bool MoreMenu::GetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark) const {
    return AttentionMark::IsShown(IconOf(type), mark);
}

}
