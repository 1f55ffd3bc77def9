#pragma once
#include <functional>
#include <string>

#include "app/gateway/LoginCode.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/Widget.h"
#include "lobby/pages/PopoverLayer.h"
#include "models/wire/offers/VerifyBonus.h"

namespace PvMobile {

/// Offers a bonus for verifying the account by text message, and opens the page that does it.
class VerifyBonusLayer : public PopoverLayer {
public:
    using Offer = std::function<Pv2::PokerOperation::VerifyBonus()>;  // asked each time it shows

    static Pv2::PokerOperation::VerifyBonus ServiceOffer();  // what the verify-bonus model holds
    static VerifyBonusLayer* Create(Offer offer = ServiceOffer);
    explicit VerifyBonusLayer(Offer offer);

    void RunShow() override;
    void RunHide() override;

private:
    void ShowBonus();
    void Close();
    void AskCode();
    void OnReplyLcEncode(const std::string& code);

    const Offer m_offer;
    LoginCode m_loginCode;
    engine::Strong<engine::Node> m_view;  // null when its file is missing: then there is nothing to show
    engine::Strong<engine::Widget> m_close;
    engine::Strong<engine::TouchListener> m_beside;  // while it can be closed
};

}
