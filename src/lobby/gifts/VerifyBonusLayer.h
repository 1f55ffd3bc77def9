#pragma once
#include <functional>
#include <string>

#include "app/gateway/LoginCode.h"
#include "engine/tree/Layer.h"
#include "engine/widgets/Widget.h"
#include "lobby/pages/PopoverLayer.h"
#include "models/wire/offers/VerifyBonus.h"

namespace PvMobile {

/// A pop-over that offers a bonus for verifying the account by text message, and opens the web page for that.
class VerifyBonusLayer : public PopoverLayer {
public:
    using Offer = std::function<Pv2::PokerOperation::VerifyBonus()>;  // called each time the pop-over shows

    static Pv2::PokerOperation::VerifyBonus ServiceOffer();  // returns the bonus that `VerifyBonusModel` has received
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
    engine::Strong<engine::Node> m_view;  // null if its scene file is missing; the pop-over then never shows
    engine::Strong<engine::Widget> m_close;
    engine::Strong<engine::TouchListener> m_beside;  // closes the pop-over after a tap beside the buttons; null while it can't be closed
};

}
