#include "lobby/menus/Purse.h"

#include "app/text/Common.h"
#include "net/IUserClient.h"
#include "ui/layout/SceneNodes.h"

namespace PvMobile {

void WritePurse(const Pv2::IUserClient& user, engine::Node* money, engine::Node* diamonds) {
    WriteText(money, Service::Common::ThousandNormalize(std::to_string(user.GetMoney(Pv2::CurrencyType::Coin))));
    WriteText(diamonds, Service::Common::ThousandNormalize(std::to_string(user.GetDiamond())));
}

}
