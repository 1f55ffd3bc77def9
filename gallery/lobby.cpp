// Parts of the lobby that the app never shows, such as the top menu. Also the two forms of the view that players see while they wait for a
// table.
#include "app/gateway/UserApplication.h"
#include "engine/widgets/LookItem.h"
#include "gallery/Page.h"
#include "gallery/SignIn.h"
#include "lobby/menus/CommonLobbyMenu.h"
#include "lobby/menus/LobbyGameCell.h"
#include "lobby/menus/SystemMenu.h"
#include "lobby/missions/deposits/LimitedDepositPanel.h"
#include "lobby/notices/TitleAssetsManager.h"
#include "lobby/pages/RecordView.h"
#include "lobby/rooms/WaitJoinLayer.h"
#include "lobby/stage/ConnectTip.h"
#include "login/HelpView.h"
#include "models/mail/MailModel.h"

namespace gallery {
namespace {

using namespace PvMobile;
using engine::Node;

const Page s_help("Lobby help", [](Node& page) {
    HelpView* help = HelpView::CreateHelpView();
    page.AddChild(help);
    help->ShowHelpView();
});

const Page s_record("Lobby records", [](Node& page) {
    RecordView* records = RecordView::create();
    page.AddChild(records);
    records->Show();
});

// The place is given as a rectangle of 900 by 500 at the origin, along with the size of the whole
// page.
const Page s_limitedOffers("Lobby place for limited offers",
                           [](Node& page) { page.AddChild(LimitedDepositPanel::create({0, 0, 900, 500}, page.ContentSize(), nullptr)); });

// Builds the top menu from pairs of pictures and drives it by a timer. The name "Mail" becomes
// "Lua/LobbyMenu/Img/Mail_Normal.png" and "Mail_Push.png" in the same folder, so a name must match
// its files.
void AddTopMenu(Node& page) {
    const auto item = [](TOP_BUTTON_TYPE type, const std::string& name, ITEM_IMAGE_STATE mark) {
        const std::string picture = "Lua/LobbyMenu/Img/" + name;
        return AddItemImage{type, {picture + "_Normal.png", picture + "_Push.png", mark}};
    };
    const auto menu = std::make_shared<CommonLobbyMenu>(page, CommonLobbyMenu::FULL_TOP_MENU);
    menu->CreateTopMenu(
        {},
        {item(TOP_BUTTON_SYSTEM, "System", ITEM_IMAGE_STATE_NONE), item(TOP_BUTTON_MAIL, "Mail", ITEM_IMAGE_STATE_NONE),
         item(TOP_BUTTON_MISSION, "Mission", ITEM_IMAGE_STATE_HOT), item(TOP_BUTTON_SIGN_IN, "SignIn", ITEM_IMAGE_STATE_PRESENT),
         item(TOP_BUTTON_MALL, "Finance", ITEM_IMAGE_STATE_DOT)},
        false, UserApplication::sharedUserApplication()->GetUserClient());
    // This count belongs to a shared model and not to the page, so it is not undone when the page
    // goes.
    MailModel::Instance()->m_unreadCount = 12;
    // The callback holds a copy of the shared pointer. Without it the menu would be destroyed when
    // this function returns.
    page.Every("menu", 0.1f, [menu](float dt) { menu->MainProcess(dt); });
}

void AddGameCells(Node& page) {
    const LobbyGameCellEntry entries[] = {
        {{.hotNew = LobbyGameCell::MARK_NEW, .appName = "十三支", .fileName = "Zavir13"}},
        {{.hotNew = LobbyGameCell::MARK_HOT, .appName = "麻將 HD", .fileName = "LumoMJ"}, false, "尚未安裝"},
    };
    float x = 100;
    // std::exchange yields the old x and stores the next one, so the cells stand at 100 and 320.
    for (const LobbyGameCellEntry& entry : entries) Show(page, LobbyGameCell::Create(entry), {std::exchange(x, x + 220), 90});
}

// Asks for the titles once, then polls every second. The line keeps its last text whenever
// GetTitleMsg returns false, and the timer's callback keeps the manager alive after this function
// returns.
void AddTitleMessage(Node& page) {
    const auto titles = std::make_shared<TitleAssetsManager>();
    titles->RequestConfig();
    auto* line = Show(page, ui::MakeText("", {.size = 30}), {820, 210});
    page.Every("title", 1, [titles, line](float) {
        if (std::string message; titles->GetTitleMsg(message)) line->SetText(message);
    });
}

const Page s_parts(
    "Lobby top menu",
    [](Node& page) {
        // Comes before the top menu, which is handed the application's user client.
        SignIn(page);
        AddTopMenu(page);
        AddGameCells(page);
        AddTitleMessage(page);
        ConnectTip* tip = ConnectTip::Create();
        page.AddChild(tip);
        tip->Show();
    },
    3.5f);

// Adds the layer to the page before showing it. The reference is for further calls while the page
// holds the layer.
WaitJoinLayer& AddWait(Node& page, const WaitJoinInfo& info) {
    WaitJoinLayer* wait = WaitJoinLayer::Create();
    page.AddChild(wait);
    wait->Show(info);
    return *wait;
}

// The number of pending players is set after Show, on the layer that is already visible.
const Page s_counting(
    "Wait for players",
    [](Node& page) { AddWait(page, {.rounds = 3, .seconds = 60, .score = 100, .type = WAIT_JOIN_CARDS}).UpdatePendingNumber(3); }, 0.3f);

// The form with a room key and names. The third name is empty, so the page also shows how a seat
// without a name looks.
const Page s_seated(
    "Wait among friends",
    [](Node& page) {
        AddWait(page, {.seconds = 8,
                       .score = 100,
                       .dei = 300,
                       .type = WAIT_JOIN_MAHJONG,
                       .roomKey = 4071,
                       .playerNames = {"安娜", "小博", "", "阿窮"}});
    },
    0.3f);

}
}
