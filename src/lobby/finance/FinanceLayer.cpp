/*
 * Asks the clients for data, builds the three tabs while the page is shown, and decides whether
 * the chosen tab or the loading sign is visible. `Init` stores the clients and sends the first
 * requests, `Create` builds the pages and binds the callbacks, and `Update` then checks whether
 * the data has come in. Results of trades arrive in `OnReceiveInventoryResults`, which hands them
 * to the pages. `Destroy` resets the page pointers, and a null `m_treasurePage` tells the other
 * methods that the tabs don't exist.
 */
#include "lobby/finance/FinanceLayer.h"

#include <algorithm>

#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "lobby/finance/ClaimPage.h"
#include "lobby/finance/ComposePage.h"
#include "lobby/finance/TreasurePage.h"
#include "models/items/InventoryClient.h"
#include "ui/Sounds.h"
#include "ui/layers/Boxes.h"
#include "ui/layers/LoadingView.h"
#include "ui/layout/DisplayFix.h"
#include "ui/motion/AnimationCreater.h"

namespace PvMobile {
namespace {

// Seconds until a message box says that data is late. `kDepotPatience` applies if only the depot is missing: then the player
// may already have waited ten seconds for the answer to a sale or another trade.
constexpr float kDataPatience = 5;
constexpr float kDepotPatience = 4;
// The factor turns seconds into milliseconds. The shorter of 5 and 4 seconds gives 4000, so
// `kPatience` has to stay below that.
static_assert(1000 * std::min(kDataPatience, kDepotPatience) > InventoryClient::kPatience,
              "a request whose answer was lost must be repeated before the player sees a message");
constexpr char kDataTimer[] = "data";

}

FinanceLayer::FinanceLayer() : CommonLayer("Finance", LOBBY_LAYER_FINANCE) {}
FinanceLayer::~FinanceLayer() = default;

bool FinanceLayer::Init(std::shared_ptr<Pv2::IUserClient> userClient, std::shared_ptr<IFinanceClient> financeClient,
                        std::shared_ptr<IInventoryClient> inventoryClient, bool tabFlag) {
    if (!financeClient || !inventoryClient || !CommonLayer::Init()) return false;
    m_userClient = std::move(userClient);
    m_financeClient = std::move(financeClient);
    m_inventoryClient = std::move(inventoryClient);
    m_tabFlag = tabFlag;
    RequestData();
    m_financeClient->Renew();
    return true;
}

void FinanceLayer::RequestData() {
    m_inventoryClient->RequestPlayerItemData();
    m_inventoryClient->RequestUserDepot();
    m_inventoryClient->RequestSynthesisItemData();
}

void FinanceLayer::Create() {
    CreateCommonTab({{"寶物", TAB_TREASURE}, {"合成", TAB_COMPOSE}, {"領取專區", TAB_CLAIM}}, m_userClient, true, m_tabFlag, {170, 36},
                    false);
    GetTabBar()->GetMaskVisible(true);
    AddNewPrizeBadge();

    Node& content = *GetContentNode();
    content.AddChild(m_treasurePage = TreasurePage::Create(content.ContentSize(), m_userClient, m_inventoryClient));
    content.AddChild(m_composePage = ComposePage::Create(content.ContentSize(), m_inventoryClient));
    content.AddChild(m_claimPage = ClaimPage::Create(content.ContentSize(), m_financeClient));
    content.AddChild(m_sign = LoadingView::MakeSign(), 0, "awaited");
    m_sign->SetPosition(DisplayFix::Center(&content));
    Listen();
    // Comes last, since without `m_treasurePage` it would return at once, and `ShowPage` also
    // needs the other pages and the sign.
    SelectItem(TAB_TREASURE);
}

void FinanceLayer::AddNewPrizeBadge() {
    Node* const tab = GetTabBar()->GetTabByTag(TAB_CLAIM);
    ui::View view;
    // Without a claim tab the badge goes on the layer itself, so `m_newPrizeBadge` is set either
    // way and `Update` can use it unchecked.
    view.Build(tab ? *tab : *this, {"CommonResource/Finance/", {{"newPrize", ui::Picture, "RedPoint.png", "", {0.9f, 0.7f}}}});
    m_newPrizeBadge = &view.Node("newPrize");
    m_newPrizeBadge->SetVisible(VitemManager::Instance()->m_hasUnclaimedPrize);
    AnimationCreater::RunUpAndDown(m_newPrizeBadge, 5, 0.3f);
}

// These callbacks do nothing once their owner is gone, however the player leaves the page.
void FinanceLayer::Listen() {
    m_financeClient->SetGetItemCallback(
        engine::Callback<void(std::uint8_t, std::uint32_t)>{m_claimPage.Get(), &ClaimPage::GetItemCallBack});
    m_financeClient->SetNotifyCallback(engine::Callback<void()>{m_claimPage.Get(), &ClaimPage::RebuildAllFinanceCellEntries});
    m_inventoryClient->SetNotifyCallback(
        engine::Callback<void(InventoryNotifyResultType, int)>{this, &FinanceLayer::OnReceiveInventoryResults});
}

void FinanceLayer::Destroy() {
    // The timer has to end with the tabs, because `OnDataLate` uses the compose page.
    EndTimer(kDataTimer);
    GetContentNode()->RemoveAllChildren();
    m_treasurePage = nullptr;
    m_composePage = nullptr;
    m_claimPage = nullptr;
    m_sign = nullptr;
}

void FinanceLayer::Update(float) {
    if (!m_treasurePage) return;
    m_newPrizeBadge->SetVisible(VitemManager::Instance()->m_hasUnclaimedPrize);
    // This flag covers only the first arrival of the depot. It must be cleared before `ShowPage`,
    // which reads it to choose between page and sign. Later depot answers reach the pages through
    // `OnReceiveInventoryResults`.
    if (m_isWaitingDepot && m_inventoryClient->IsDepotReady()) {
        m_isWaitingDepot = false;
        m_treasurePage->RefreshVitemView();
        ShowPage(m_tab);
    }
    if (m_isWaitingData && m_inventoryClient->IsDataReady()) {
        m_isWaitingData = false;
        m_composePage->CreateComposeCellEntry();
        ShowPage(m_tab);
    }
    WaitForData();
}

/// Starts and ends the timer for late data. Data can be missing again later, because the depot is requested anew if a sale or another trade
/// gets no answer.
void FinanceLayer::WaitForData() {
    // Asks the client about the depot instead of reading `m_isWaitingDepot`, which never becomes
    // true again and would miss a depot that is requested anew.
    const bool isReady = !m_isWaitingData && m_inventoryClient->IsDepotReady();
    if (isReady) m_isWaitOver = false;
    // A running timer keeps its length. If the compose data arrives after 3 seconds and the depot
    // is still missing, the message comes at 5 seconds, not at 3 + 4 = 7.
    if (isReady || m_tab == TAB_CLAIM)  // the claim tab doesn't need this data
        EndTimer(kDataTimer);
    else if (!m_isWaitOver && !HasTimer(kDataTimer))
        Once(kDataTimer, m_isWaitingData ? kDataPatience : kDepotPatience, {this, &FinanceLayer::OnDataLate});
}

void FinanceLayer::SelectItem(int tab) {
    if (!m_treasurePage || !GetTabBar()->GetTabByTag(tab)) return;
    GetTabBar()->SelectButton(tab);
    ShowPage(tab);
    if (tab == TAB_CLAIM) return m_claimPage->RebuildAllFinanceCellEntries();
    if (tab == TAB_TREASURE)
        m_treasurePage->RefreshVitemView();
    else
        m_composePage->CreateComposeCellEntry();
    // `m_isWaitOver` stays true until the data is there. Until then, each change to one of these
    // two tabs asks again, but no second message box appears for the same delay.
    if (m_isWaitOver) RequestData();  // the message box about late data has been shown: try again
}

void FinanceLayer::ShowPage(int tab) {
    m_tab = tab;
    // The treasure tab gives way to the sign only if no items are known yet, so items that are
    // already listed stay visible while the depot is missing. The compose tab waits for its data
    // in any case.
    const bool isAwaited = tab == TAB_COMPOSE ? m_isWaitingData : tab == TAB_TREASURE && m_isWaitingDepot && !m_treasurePage->HasItems();
    m_treasurePage->SetVisible(tab == TAB_TREASURE && !isAwaited);
    m_composePage->SetVisible(tab == TAB_COMPOSE && !isAwaited);
    m_claimPage->SetVisible(tab == TAB_CLAIM);
    m_sign->SetVisible(isAwaited);
}

void FinanceLayer::OnDataLate() {
    m_isWaitOver = true;
    m_composePage->StopWaiting();
    const auto leave = [this] {
        if (m_isWaitOver) OnCloseClick(nullptr);  // otherwise the data has arrived meanwhile
    };
    AskPlayer("未讀取到寶物與合成資訊，請檢查網路環境穩定度。按「確認」回到上一頁。", {this, leave});
}

// The meaning of `value` depends on `type`: the item's id for a sale, a count after combining, a
// code if combining failed, and for the depot anything but 0 if no answer came. The callback is
// bound to this layer and not to a tab, hence the check for missing tabs.
void FinanceLayer::OnReceiveInventoryResults(InventoryNotifyResultType type, int value) {
    if (!m_treasurePage) return;
    switch (type) {
        case INVENTORY_NOTIFY_SELL_OK:
        case INVENTORY_NOTIFY_SELL_FAIL:
            return m_treasurePage->OnSold(type == INVENTORY_NOTIFY_SELL_OK, static_cast<std::uint32_t>(value));
        case INVENTORY_NOTIFY_COMPOSE_OK:
        case INVENTORY_NOTIFY_COMPOSE_OK_1:
            m_treasurePage->RefreshVitemView();  // the player may have switched to the treasure tab meanwhile
            return m_composePage->OnComposed(type == INVENTORY_NOTIFY_COMPOSE_OK_1, value);
        case INVENTORY_NOTIFY_COMPOSE_FAIL:
            return m_composePage->OnFailed(value);
        case INVENTORY_NOTIFY_DEPOT:
            m_treasurePage->RefreshVitemView();
            m_composePage->OnDepot();
            if (value != 0) TellOfNoAnswer();
            return;
    }
}

void FinanceLayer::OnCloseClick(engine::Object*) {
    if (!IsAtRest() || !m_treasurePage || m_treasurePage->IsSellPending()) return;
    PlayClick();
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
}

}
