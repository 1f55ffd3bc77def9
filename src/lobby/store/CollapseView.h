#pragma once
#include <memory>
#include <string>

#include "engine/tree/Layer.h"
#include "lobby/store/ProductInfo.h"
#include "lobby/store/StoreCallbacks.h"
#include "ui/View.h"

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

class DepositModelAndroid;

/// The quick offer for a player who has too little money: a dialog with one product, which covers the missing amount if there is such a
/// product. It can open over every page and table. It requests the lists of products once after each login.
class CollapseView : public engine::Layer, public IStoreCallbacks {
public:
    static CollapseView* GetInstance();
    void updateAndroid(float);  // called every 0.1 s while the player is in the lobby

    // `Show` and `ShowWithDiamond` return false if no offer opens. Then the caller must inform the player.
    bool Show(int neededAmount, const std::string& title, bool showMore);
    bool ShowWithDiamond(int neededAmount, bool showMore);
    bool Close();  // called by the back key; returns false if the offer isn't open

    void OnUserCancelPurchase() override;
    void BuyProductComplete() override;

protected:
    bool OnTouchBegan(engine::Touch&) override { return IsVisible(); }

private:
    CollapseView();
    ~CollapseView() override;

    void FollowLogin();
    bool Offer(const Pv2::ProductInfo& product, bool showMore);
    void InitView(bool showMore);
    void ReqPurchase() const;
    void OnClickBuy();
    void OnClickMore();
    void OnClickClose();

    static inline CollapseView* g_CollapseView = nullptr;
    std::weak_ptr<Pv2::IUserClient> m_userClient;  // the user client that `m_model` uses
    std::unique_ptr<DepositModelAndroid> m_model;
    ui::View m_view;
    std::string m_productId;
};

}
