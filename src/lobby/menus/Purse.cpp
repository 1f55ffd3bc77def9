#include "lobby/menus/Purse.h"

#include "app/text/Common.h"
#include "net/IUserClient.h"
#include "ui/layout/SceneNodes.h"
#include "ui/texts/TextFit.h"

namespace PvMobile {

namespace {

constexpr float kRoom = 120;  // width for an amount; each bar that shows money has this much room beside its coin and its diamond

void Write(engine::Node* text, std::int64_t amount) {
    if (WriteText(text, Service::Common::ThousandNormalize(std::to_string(amount)))) ShrinkToWidth(*text, kRoom);
}

}

void WritePurse(const Pv2::IUserClient& user, engine::Node* money, engine::Node* diamonds) {
    Write(money, user.GetMoney(Pv2::CurrencyType::Coin));
    Write(diamonds, user.GetDiamond());
}

}
