#pragma once
#include "lobby/pages/CommonLayer.h"
#include "models/items/IFinanceClient.h"
#include "models/items/IInventoryClient.h"

namespace PvMobile {

class ClaimPage;
class ComposePage;
class TreasurePage;

/// The page of the treasure box. It has three tabs, whose contents only exist while the page is shown, and passes the platform's answers on
/// to them.
class FinanceLayer : public CommonLayer {
public:
    enum Tab { TAB_TREASURE, TAB_COMPOSE, TAB_CLAIM };

    /// Returns null if `financeClient` or `inventoryClient` is null.
    static FinanceLayer* create(std::shared_ptr<Pv2::IUserClient> userClient, std::shared_ptr<IFinanceClient> financeClient,
                                std::shared_ptr<IInventoryClient> inventoryClient, bool tabFlag) {
        return engine::Make<FinanceLayer>(std::move(userClient), std::move(financeClient), std::move(inventoryClient), tabFlag);
    }
    FinanceLayer();
    ~FinanceLayer() override;
    using CommonLayer::Init;
    bool Init(std::shared_ptr<Pv2::IUserClient> userClient, std::shared_ptr<IFinanceClient> financeClient,
              std::shared_ptr<IInventoryClient> inventoryClient, bool tabFlag);

    void SelectItem(int tab) override;

protected:
    void Create() override;
    void Destroy() override;
    void Update(float) override;
    bool OnTouchBegan(engine::Touch&) override { return IsVisible(); }
    void OnCloseClick(engine::Object*) override;
    void OnMemoClick(engine::Object*) override {}

private:
    void AddNewPrizeBadge();
    void Listen();
    void OnReceiveInventoryResults(InventoryNotifyResultType type, int value);
    void RequestData();
    void WaitForData();
    void ShowPage(int tab);
    void OnDataLate();

    std::shared_ptr<Pv2::IUserClient> m_userClient;
    std::shared_ptr<IFinanceClient> m_financeClient;
    std::shared_ptr<IInventoryClient> m_inventoryClient;
    engine::Strong<TreasurePage> m_treasurePage;
    engine::Strong<ComposePage> m_composePage;
    engine::Strong<ClaimPage> m_claimPage;
    engine::Strong<engine::Node> m_newPrizeBadge;
    engine::Strong<engine::Node> m_sign;  // the loading sign; replaces a tab whose data hasn't arrived
    bool m_tabFlag = false;
    int m_tab = TAB_TREASURE;
    // `m_isWaitingDepot` is true until the treasure tab's data has arrived, `m_isWaitingData` until the compose tab's data has arrived.
    bool m_isWaitingDepot = true, m_isWaitingData = true;
    bool m_isWaitOver = false;  // a message box has said that the data is late
};

}
