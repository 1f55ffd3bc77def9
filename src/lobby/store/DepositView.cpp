/*
 * Runs the store page as a state machine. Taps, store callbacks and the model's answers mostly
 * just set m_state, and Update does the matching work when a state is entered: it requests the
 * list, shows it or lifts the loading view. A tap on a product asks for a login code, and the page
 * for paying opens when the code has come. A non-null m_tableView marks the page as live, from
 * Create until Stop.
 */
#include "lobby/store/DepositView.h"

#include "app/names/LobbyEvents.h"
#include "app/names/LobbyLayerType.h"
#include "app/settings/UserPreferences.h"
#include "app/store/StoreBridge.h"
#include "core/trace/Trace.h"
#include "engine/Loop.h"
#include "engine/widgets/Button.h"
#include "lobby/store/AppStoreProvider.h"
#include "lobby/store/DepositCell.h"
#include "ui/Sounds.h"
#include "ui/View.h"

namespace PvMobile {

using Pv2::PrizeKind;

namespace {

constexpr const char* kUnlistedIds[] = {"com.orvel.RORoz2.icoin_", ".fast", ".hide_", "com.orvel.ruv2.coin.hide_"};

bool IsUnlisted(const Pv2::ProductInfo& product) {
    return std::ranges::any_of(kUnlistedIds, [&](const char* part) { return product.productId.find(part) != std::string::npos; });
}

}

DepositView::DepositView() : CommonLayer("DepositView", LOBBY_LAYER_DEPOSIT), TracingStoreCallbacks("DepositView") {}
DepositView::~DepositView() { Stop(); }

bool DepositView::Init(std::shared_ptr<Pv2::IUserClient> userClient, bool tabFlag) {
    m_userClient = std::move(userClient);
    m_tabFlag = tabFlag;
    m_model = std::make_unique<DepositModelAndroid>(m_userClient);
    m_model->setCallback(this);
    return CommonLayer::Init();
}

void DepositView::Create() {
    PlayTabSound();
    AppStoreProvider::AddStoreCallback(this);
    CreateCommonTab({{"ｉ幣", static_cast<int>(PrizeKind::Money)}}, m_userClient, true, m_tabFlag, {212, 36}, false);
    GetTabBar()->GetMaskVisible(true);

    m_tableView = BaseTableView::Create(GetContentNode()->ContentSize(), engine::ScrollDirection::Down);
    GetContentNode()->AddChild(m_tableView);
    m_whyEmpty = ui::MakeText("", {.size = 30});
    m_whyEmpty->SetPosition(GetContentNode()->ContentSize().At(0.5f, 0.5f));
    GetContentNode()->AddChild(m_whyEmpty);

    UserPreferences& preferences = *UserPreferences::Instance();
    const bool wantsDiamonds = preferences.GetKeyAndInteger(kDepositTag) == DEPOSIT_TAG_DIAMONDS;
    // The wish for diamonds holds for one opening; resetting it here makes the next one start with
    // coins.
    if (wantsDiamonds) preferences.SetKeyAndInteger(kDepositTag, DEPOSIT_TAG_COINS);
    SelectItem(wantsDiamonds ? PrizeKind::Diamond : PrizeKind::Money);
    // This overrides the state REQUESTING that SelectItem sets for diamonds. START leads there
    // anyway, so the first list is requested once.
    m_state = DEPOSIT_STATE_START;
}

void DepositView::Destroy() { Stop(); }

void DepositView::Stop() {
    // Destroy and the destructor both come here; the second call finds null and does nothing.
    if (!m_tableView) return;
    std::exchange(m_tableView, nullptr)->RemoveFromParent();
    AppStoreProvider::RemoveStoreCallback(this);
    m_loading.End();
    m_webPage.Close();
}

void DepositView::Update(float) {
    m_model->Process();
    const DEPOSIT_STATE state = m_state.Tick();
    // Without this check, REQUESTING would send a new request in each frame.
    if (!m_state.IsEntered()) return;
    switch (state) {
        case DEPOSIT_STATE_START:
            m_state = DEPOSIT_STATE_REQUESTING;
            break;
        case DEPOSIT_STATE_REQUESTING:
            RequestAndroidProductList();
            break;
        case DEPOSIT_STATE_LIST_READY:
            ShowProductList();
            m_loading.End();
            m_state = DEPOSIT_STATE_IDLE;
            break;
        case DEPOSIT_STATE_IDLE:
            m_loading.End();
            break;
        case DEPOSIT_STATE_PAYING:
        case DEPOSIT_STATE_NOT_STARTED:
            break;
    }
}

// The list

void DepositView::OnMenuTabClick(engine::Object* sender) {
    // A change of tab would replace PAYING with REQUESTING while a login code is still awaited.
    if (m_state != DEPOSIT_STATE_PAYING) CommonLayer::OnMenuTabClick(sender);
}

void DepositView::SelectItem(PrizeKind kind) {
    if (!m_tableView) return;
    GetTabBar()->SelectButton(static_cast<int>(kind));
    if (kind == m_kind) return;
    m_webPage.Close();
    m_tableView->ClearCell();
    m_whyEmpty->SetText("");
    m_kind = kind;
    m_state = DEPOSIT_STATE_REQUESTING;
}

void DepositView::RequestAndroidProductList() {
    // A fresh list needs no request: the call sets LIST_READY, and the stored list is shown
    // without the loading view.
    if (!m_model->IsNeedUpdateProductList(m_kind)) return OnProductSuccessCallback(m_kind);
    m_loading.Begin(LoadingHold::Translucent);
    m_model->RequestProductList(m_kind, false);
}

void DepositView::ShowProductList() {
    if (!m_tableView) return;
    std::vector<Pv2::ProductInfo> products;
    // This tells two kinds of empty page apart: a list has come but leaves nothing to show, or no
    // list has come at all. After a failed request, an older list still counts as come.
    const bool hasCome = m_model->GetProductList(m_kind, products, false);
    std::erase_if(products, IsUnlisted);
    m_whyEmpty->SetText(!products.empty() ? "" : hasCome ? "目前沒有商品" : "商店沒有回應，請稍後再試。");
    m_tableView->ClearCell();
    constexpr std::size_t kPerRow = DepositCell::kProductsPerRow;
    // If a row held three, seven products would give rows starting at 0, 3 and 6, the last with
    // min(3, 1) = 1 product.
    for (std::size_t first = 0; first < products.size(); first += kPerRow) {
        DepositCell* const row = DepositCell::create();
        row->InitProductList({&products[first], std::min(kPerRow, products.size() - first)}, static_cast<int>(first / kPerRow));
        row->SetCallback({this, &DepositView::OnProductClick});
        m_tableView->AddCell(row);
    }
    m_tableView->Refresh();
}

// Paying

void DepositView::OnProductClick(BaseCell* sender) {
    auto& row = static_cast<DepositCell&>(*sender);
    const bool isChosen = row.getType() == DepositCell::PRODUCT_CHOSEN;
    row.setType(DepositCell::NOTHING_CHOSEN);  // otherwise a later tap beside the products would buy this one again
    if (m_state == DEPOSIT_STATE_PAYING) return;
    Velkor::Trace::WriteInfo("buy product : %s", row.getProductInfo().productId);
    if (!isChosen) return;
    // The product is copied, because the row may be cleared before the code arrives.
    const auto pay = [this, product = row.getProductInfo()](const std::string& loginCode) { ShowPayWeb(product, loginCode); };
    m_loginCode = LoginCode::Ask({this, pay});
    m_state = DEPOSIT_STATE_PAYING;
}

void DepositView::ShowPayWeb(const Pv2::ProductInfo& product, const std::string& loginCode) {
    const std::string url = m_model->GetPayWebURL(product, loginCode);
    if (url.empty() || loginCode.empty()) return;
    setUserLC(loginCode);
    OpenWebPage(url);
    m_state = DEPOSIT_STATE_IDLE;
}

void DepositView::PurchaseResponds() {
    TracingStoreCallbacks::PurchaseResponds();
    // LIST_READY rebuilds the rows from the stored list, without a new request.
    m_state = DEPOSIT_STATE_LIST_READY;
}

void DepositView::BuyProductComplete() {
    TracingStoreCallbacks::BuyProductComplete();
    m_state = DEPOSIT_STATE_IDLE;
}

void DepositView::KeyBackClicked(engine::Object* sender) {
    // Noted before the base class handles the key, since that may drop the request. Only a request
    // that was there before and is gone afterwards counts as cancelled.
    const bool isCodeAwaited{m_loginCode};
    CommonLayer::KeyBackClicked(sender);
    if (isCodeAwaited && !m_loginCode) m_state = DEPOSIT_STATE_IDLE;  // the back key has cancelled the payment page
}

void DepositView::HideView() {
    // A call that closes an open payment page does nothing more; it takes another one to leave the
    // store.
    if (m_webPage.Close() || !IsAtRest()) return;
    m_loading.End();
    PlayClick();
    engine::Events::Send(LobbyEvent::kSwitchLayer, this);
}

}
