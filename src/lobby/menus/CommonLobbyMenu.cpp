/*
 * Builds a row of buttons from right to left, and keeps a bobbing badge with the unread count on
 * the mail button. A button's type is its tag, which is how taps, marks and updates find it again.
 * CreateTopMenu stores the callback and the user client before it makes items, since each item
 * needs them; UpdateTopMenu later removes, moves or adds buttons to match a new list. MainProcess
 * polls the mail model at intervals and refreshes the badge.
 */
#include "lobby/menus/CommonLobbyMenu.h"

#include <algorithm>

#include "app/names/ResourceNames.h"
#include "app/settings/UserPreferences.h"
#include "engine/Loop.h"
#include "engine/motion/Action.h"
#include "engine/pictures/NineSlice.h"
#include "engine/text/Label.h"
#include "engine/widgets/LookItem.h"
#include "engine/widgets/Menu.h"
#include "lobby/menus/AttentionMark.h"
#include "lobby/menus/Bars.h"
#include "models/mail/MailModel.h"
#include "net/IUserClient.h"
#include "ui/View.h"
#include "ui/layout/DisplayFix.h"

namespace PvMobile {

using engine::Node;
using engine::Screen;

namespace {

constexpr std::uint32_t kMailRefresh = 3000;
constexpr int kMostMailsShown = 99;

}

CommonLobbyMenu::CommonLobbyMenu(Node& parent, COMMON_LOBBY_MENU_TYPE kind) : m_top(Node::Create()), m_bottom(Node::Create()) {
    m_refresh.Start(kMailRefresh);
    parent.AddChild(m_top);
    parent.AddChild(m_bottom);
    // For other kinds m_menu stays null. The methods that use it check for this, so they do
    // nothing or report no button.
    if (kind != FULL_TOP_MENU) return;

    Node* bar = engine::NineSlice::Create(TopBarPicture());
    bar->SetContentSize({Screen::VisibleSize().width, GetTopBgHeight()});
    bar->SetAnchor(ui::kTop);
    bar->SetPosition(DisplayFix::Top());
    m_top->AddChild(bar);
    m_menu = engine::Menu::Create();
    m_menu->SetPosition(Screen::VisibleOrigin());
    m_top->AddChild(m_menu);
}

CommonLobbyMenu::~CommonLobbyMenu() = default;

void CommonLobbyMenu::CreateTopMenu(engine::Slot onClick, const std::vector<AddItemImage>& items, bool reserveFirstSlot,
                                    std::shared_ptr<Pv2::IUserClient> userClient) {
    m_onClick = std::move(onClick);
    m_userClient = std::move(userClient);
    if (!m_menu) return;
    // In this mode the settings button is the only one, whatever `items` and `reserveFirstSlot`
    // say. UpdateTopMenu returns early in the same mode, so it isn't replaced.
    if (IsAppleTest()) {
        const ItemImage settings{ResourcePath("CommonResource/CommonUI/Button/IMG_COMMON_BTN_SYSTEM_NORMAL.png"),
                                 ResourcePath("CommonResource/CommonUI/Button/IMG_COMMON_BTN_SYSTEM_PUSH.png")};
        return CreateTopItem({TOP_BUTTON_SYSTEM, settings}, 0);
    }
    int slot = reserveFirstSlot ? 1 : 0;
    for (const AddItemImage& item : items) CreateTopItem(item, slot++);
}

void CommonLobbyMenu::UpdateTopMenu(const std::vector<AddItemImage>& items, bool hasMore) {
    if (!m_menu || IsAppleTest()) return;
    // Goes through a copy, because RemoveFromParent changes the menu's own list of children during
    // the loop.
    for (const engine::Strong<Node>& item : std::vector(m_menu->Children())) {
        const TOP_BUTTON_TYPE type{item->Tag()};
        const bool stays = type == TOP_BUTTON_MORE ? hasMore : std::ranges::count(items, type, &AddItemImage::type) > 0;
        if (!stays) item->RemoveFromParent();
    }
    // Slot 0 is at the right edge and belongs to the "more" button. With it, the entries start at
    // slot 1; without it, they move up to the edge.
    int slot = hasMore ? 1 : 0;
    for (const AddItemImage& entry : items) {
        if (Node* item = GetItem(entry.type))
            item->SetPosition(GetTopItemPosition(*item, slot));
        else
            CreateTopItem(entry, slot);
        ++slot;
    }
}

void CommonLobbyMenu::CreateTopItem(const AddItemImage& entry, int slot) {
    auto* item = engine::LookItem::CreateFromFiles(entry.image.imgNormal, entry.image.imgPush, {}, m_onClick);
    if (!item) return;
    if (!GetItem(entry.type)) item->SetTag(entry.type);  // a second button of the same type gets no tag, and does nothing
    item->SetAnchor(ui::kTop);
    item->SetPosition(GetTopItemPosition(*item, slot));
    m_menu->AddChild(item);
    AttentionMark::Add(item, entry.image.state);
    if (entry.type == TOP_BUTTON_MAIL) AddMailCount(*item);
    // Show only has an effect if the entry's own state was the dot, as that is the mark added
    // above. Exactly 30 diamonds are not enough; 31 are.
    if (entry.type == TOP_BUTTON_MALL && m_userClient && m_userClient->GetDiamond() > AttentionMark::kDiamondsWorthAVisit)
        AttentionMark::Show(item, ITEM_IMAGE_STATE_DOT, true);
}

// Returns the middle of the item's upper edge, to match its anchor. For an item 100 wide the gap
// is 10, so slot 0 lies 60 from the margin at the right, slot 1 lies 170, and each further slot
// adds 110. Vertically, the item's centre ends up 0.45 bar heights below the top of the screen.
engine::Vec2 CommonLobbyMenu::GetTopItemPosition(const Node& item, int slot) {
    const engine::Size screen = Screen::VisibleSize(), size = item.ContentSize();
    const float gap = size.width * 0.1f, before = static_cast<float>(slot);
    return {screen.width - Screen::Points(10) - gap * (before + 1) - size.width * (before + 0.5f),
            screen.height - 0.45f * GetTopBgHeight() + size.height / 2};
}

void CommonLobbyMenu::AddMailCount(Node& item) {
    auto* badge = engine::NineSlice::Create(ResourcePath("CommonResource/CommonUI/CommonUI_Num_Bg_Small.png"));
    if (!badge) return;
    const engine::Vec2 middle = badge->OriginalSize().At(0.5f, 0.5f);
    // Only a single point in the middle stretches, so the ends keep their shape when ShowMailCount
    // widens the badge for two digits.
    badge->SetMiddle({middle, {1, 1}});
    badge->SetAnchor(ui::kLeftBottom);
    badge->SetPosition(DisplayFix::Percent(&item, {0.6f, 0.8f}));
    badge->SetVisible(false);
    item.AddChild(m_badge = badge);
    badge->AddChild(m_count = ui::MakeText("", {.size = 26}));
}

void CommonLobbyMenu::MainProcess(float) {
    // The timer is asked first, so it restarts even when there is no badge to update. The badge is
    // held here and can outlive its button, hence the check for a parent, whose size ShowMailCount
    // needs.
    if (m_refresh.TakeAndRestart() && m_badge && m_badge->Parent() && !IsAppleTest())
        ShowMailCount(std::min(MailModel::Instance()->m_unreadCount, kMostMailsShown));
}

void CommonLobbyMenu::ShowMailCount(int count) {
    if (count <= 0) {
        m_badge->StopAllActions();
        return m_badge->SetVisible(false);
    }
    // Starts the bobbing only when the badge goes from hidden to visible. Otherwise each refresh
    // would add another endless action.
    if (!m_badge->IsVisible()) {
        const auto moveTo = [this](float y) { return engine::MoveTo(0.3f, DisplayFix::Percent(m_badge->Parent(), {0.6f, y})); };
        m_badge->RunAction(engine::Forever(engine::Sequence({moveTo(0.8f), moveTo(0.7f)})));
    }
    // The width has to be set before the number is placed, as the number's position is a share of
    // the badge's size.
    m_badge->SetContentSize({Screen::Points(count > 9 ? 50 : 35), m_badge->ContentSize().height});
    m_count->SetText(std::to_string(count));
    m_count->SetPosition(DisplayFix::Percent(m_badge, {0.5f, 0.53f}));
    m_badge->SetVisible(true);
}

void CommonLobbyMenu::SetVisible(bool visible, COMMON_LOBBY_MENU_TYPE kind) {
    m_top->SetVisible(visible);
    m_bottom->SetVisible(visible);
    // The menu has a flag of its own below m_top. If it was hidden with FULL_TOP_MENU, showing
    // with EMPTY_MENU brings back the bar but not the buttons.
    if (m_menu && kind == FULL_TOP_MENU) m_menu->SetVisible(visible);
}

engine::LookItem* CommonLobbyMenu::GetItem(TOP_BUTTON_TYPE type) const {
    return m_menu ? m_menu->ChildOf<engine::LookItem>(type) : nullptr;
}

TOP_BUTTON_TYPE CommonLobbyMenu::GetObjectType(const engine::Object* object) const {
    const auto* item = dynamic_cast<const engine::LookItem*>(object);
    // Only direct children of this menu with a tag count, so an item of another menu gives
    // TOP_BUTTON_NONE even if its tag is the same.
    return item && m_menu && item->Parent() == m_menu && item->Tag() >= 0 ? TOP_BUTTON_TYPE{item->Tag()} : TOP_BUTTON_NONE;
}

void CommonLobbyMenu::SetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark, bool visible) {
    AttentionMark::Show(GetItem(type), mark, visible);
}

bool CommonLobbyMenu::GetAddExtraStateVisible(TOP_BUTTON_TYPE type, ITEM_IMAGE_STATE mark) const {
    return AttentionMark::IsShown(GetItem(type), mark);
}

}
