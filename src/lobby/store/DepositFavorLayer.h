#pragma once
#include "lobby/store/DepositFavorPic.h"
#include "lobby/store/StoreCallbacks.h"
#include "ui/View.h"
#include "ui/layers/SwitchLayer.h"

namespace PvMobile {

/// The page of the special offer that ends at a certain time. It closes when the player has bought the offer, or when that time comes.
class DepositFavorLayer : public SwitchLayer, public TracingStoreCallbacks {
public:
    enum StyleType { STYLE_NORMAL = 0, STYLE_VIP = 1 };

    static DepositFavorLayer* create(const DepositFavorPic& picture) { return engine::Make<DepositFavorLayer>(picture); }
    DepositFavorLayer();
    using SwitchLayer::Init;
    bool Init(const DepositFavorPic& picture);

    void ReqPurchase();
    void UpdateStyle(StyleType style);
    void BuyProductComplete() override;

protected:
    void Update(float) override;

private:
    void InitView(const DepositFavorPic& picture);
    void ShowOffer();
    void ShowDepositFavorAnimation();
    void RunDiscountAnimate();
    bool IsOver() const;
    void RefreshRemainingSeconds();
    void TellNoResponse();
    void OnBtnCloseClick();
    void OnConfirmCloseClick();

    ui::View m_view;
    std::string m_productId;  // the product that the page shows
    bool m_isCloseConfirmed = false;
};

}
