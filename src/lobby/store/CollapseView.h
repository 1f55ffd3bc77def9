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

/// Offers a player who is short of money one product that covers what he lacks, over whatever he sees.
/// It asks for its products once for each login.
class CollapseView : public engine::Layer, public IStoreCallbacks {
public:
    static CollapseView* GetInstance();
    void updateAndroid(float);  // every frame of the lobby

    // False: there is no offer, and the caller tells the player himself.
    bool Show(int neededAmount, const std::string& title, bool showMore);
    bool ShowWithDiamond(int neededAmount, bool showMore);
    bool Close();  // for the back key; false: it doesn't show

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
    std::weak_ptr<Pv2::IUserClient> m_userClient;  // for which the model was made
    std::unique_ptr<DepositModelAndroid> m_model;
    ui::View m_view;
    std::string m_productId;
};

}
