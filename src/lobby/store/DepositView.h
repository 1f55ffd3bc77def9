/*
 * Declares a page whose callbacks for the store and for the model do little more than set m_state,
 * leaving the work to Update. Init must come first, since it creates m_model, which Update uses
 * without a check.
 */
#pragma once
#include "core/FiniteState.h"
#include "lobby/pages/CommonLayer.h"
#include "lobby/store/DepositModelAndroid.h"
#include "ui/layers/LoadingHold.h"
#include "ui/lists/BaseTableView.h"

namespace PvMobile {

/// The store: lists the coins or the diamonds on sale, and opens the platform's payment page for one of them.
class DepositView : public CommonLayer, public TracingStoreCallbacks, public DepositModelAndroidCallback {
public:
    static DepositView* create(std::shared_ptr<Pv2::IUserClient> userClient, bool tabFlag) {
        return engine::Make<DepositView>(std::move(userClient), tabFlag);
    }
    DepositView();
    ~DepositView() override;
    using CommonLayer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient, bool tabFlag);

    void SelectItem(Pv2::PrizeKind kind);
    // The tab's number is the PrizeKind itself, because Create builds the tabs with it.
    void SelectItem(int tab) override { SelectItem(static_cast<Pv2::PrizeKind>(tab)); }
    void KeyBackClicked(engine::Object* sender) override;

    void OnProductSuccessCallback(const Pv2::PrizeKind&) override { m_state = DEPOSIT_STATE_LIST_READY; }
    // An error leads to the same state as success: ShowProductList then shows the older list or
    // says why the page is empty.
    void OnProductErrorCallback(const Pv2::PrizeKind&) override { m_state = DEPOSIT_STATE_LIST_READY; }
    void OnUserCancelPurchase() override { m_state = DEPOSIT_STATE_IDLE; }
    void OnUnlockLobbyButton() override { m_state = DEPOSIT_STATE_IDLE; }
    void PurchaseResponds() override;
    void BuyProductComplete() override;

protected:
    void Create() override;
    void Destroy() override;
    void Update(float) override;
    void OnCloseClick(engine::Object*) override { HideView(); }
    void OnMenuTabClick(engine::Object* sender) override;
    void OnMemoClick(engine::Object*) override {}

private:
    // The usual path is START, REQUESTING, LIST_READY, IDLE. PAYING normally lasts from the tap on
    // a product until the payment page opens or the back key cancels the login code. Update has no
    // work of its own for PAYING or NOT_STARTED.
    enum DEPOSIT_STATE {
        DEPOSIT_STATE_START = 0,
        DEPOSIT_STATE_REQUESTING = 1,
        DEPOSIT_STATE_LIST_READY = 2,
        DEPOSIT_STATE_IDLE = 3,
        DEPOSIT_STATE_PAYING = 4,
        DEPOSIT_STATE_NOT_STARTED = 10,
    };

    void RequestAndroidProductList();
    void ShowProductList();
    void OnProductClick(BaseCell* row);
    void ShowPayWeb(const Pv2::ProductInfo& product, const std::string& loginCode);
    void HideView();
    void Stop();

    // Starts as coins, so SelectItem returns early for them in Create, and START brings about the
    // first request.
    Pv2::PrizeKind m_kind = Pv2::PrizeKind::Money;
    std::shared_ptr<Pv2::IUserClient> m_userClient;
    Velkor::FiniteState<DEPOSIT_STATE, DEPOSIT_STATE_NOT_STARTED> m_state;
    std::unique_ptr<DepositModelAndroid> m_model;
    engine::Strong<BaseTableView> m_tableView;  // null unless the page is shown
    engine::Strong<engine::Label> m_whyEmpty;
    bool m_tabFlag = false;
    LoadingHold m_loading;
};

}
