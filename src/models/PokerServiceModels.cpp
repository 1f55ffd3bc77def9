#include "core/trace/Trace.h"
#include "models/PokerServiceManager.h"
#include "models/chance/PokerSlotModel.h"
#include "models/chance/RefillWheelModel.h"
#include "models/contests/PassMessageModel.h"
#include "models/items/ShoppingCenterModel.h"
#include "models/missions/BoxMissionModel.h"
#include "models/missions/DepositActivityModel.h"
#include "models/missions/LimitedDepositModel.h"
#include "models/missions/PrizeActivityModel.h"
#include "models/offers/DiamondVIPModel.h"
#include "models/offers/GodsendModel.h"
#include "models/offers/RatingPrizeModel.h"
#include "models/offers/VerifyBonusModel.h"
#include "models/player/AvatarChangerModel.h"
#include "models/player/SignInModel.h"
#include "models/player/TitleSystemModel.h"
#include "models/table/BroadcastModel.h"

// The one place that knows every model's class.
namespace Pv2 {
namespace {

template <class Model>
std::shared_ptr<PokerServiceModel> Make(std::shared_ptr<IServiceClientForUser> client, PokerServiceType type, PokerServiceModelHost* host) {
    if constexpr (std::is_constructible_v<Model, decltype(client), decltype(host)>)
        return std::make_shared<Model>(std::move(client), host);
    else
        return std::make_shared<Model>(std::move(client), type, host);
}

struct Row {
    PokerServiceType type;
    std::shared_ptr<PokerServiceModel> (*make)(std::shared_ptr<IServiceClientForUser>, PokerServiceType, PokerServiceModelHost*);
};

using Type = PokerServiceType;

// clang-format off
const std::initializer_list<Row> kModels = {
    {Type::Slot,            Make<PokerSlotModel>},
    {Type::PassMessage,     Make<PassMessageModel>},
    {Type::RefillWheel,     Make<RefillWheelModel>},
    {Type::Broadcast,       Make<BroadcastModel>},
    {Type::TitleSystem,     Make<TitleSystemModel>},
    {Type::ShoppingCenter,  Make<ShoppingCenterModel>},
    {Type::GodSend,         Make<GodsendModel>},
    {Type::VerifyBonus,     Make<VerifyBonusModel>},
    {Type::DepositActivity, Make<DepositActivityModel>},
    {Type::LimitedDeposit,  Make<LimitedDepositModel>},
    {Type::RatingPrize,     Make<RatingPrizeModel>},
    {Type::DiamondVip,      Make<DiamondVIPModel>},
    {Type::AvatarChanger,   Make<AvatarChangerModel>},
    {Type::SignIn,          Make<SignInModel>},
    {Type::BoxMission,      Make<BoxMissionModel>},
    {Type::PrizeActivity,   Make<PrizeActivityModel>},
};
// clang-format on

}

void PokerServiceManager::CreateModels() {
    for (const Row& row : kModels) {
        if (PokerServiceModel::GetU2SCommandType(row.type) == 0)
            Velkor::Trace::WriteWarning("PokerServiceManager::CreateModels: no command carries those of model %u", row.type);
        AddModel(row.make(GetServiceClient(row.type), row.type, this));
    }
}

std::shared_ptr<PokerSlotModel> PokerServiceManager::GetPokerSlotModel() const { return Get<PokerSlotModel>(Type::Slot); }
std::shared_ptr<PassMessageModel> PokerServiceManager::GetPassMessageModel() const { return Get<PassMessageModel>(Type::PassMessage); }
std::shared_ptr<RefillWheelModel> PokerServiceManager::GetRefillWheelModel() const { return Get<RefillWheelModel>(Type::RefillWheel); }
std::shared_ptr<BroadcastModel> PokerServiceManager::GetBroadcastModel() const { return Get<BroadcastModel>(Type::Broadcast); }
std::shared_ptr<TitleSystemModel> PokerServiceManager::GetTitleSystemModel() const { return Get<TitleSystemModel>(Type::TitleSystem); }
std::shared_ptr<ShoppingCenterModel> PokerServiceManager::GetShoppingCenterModel() const {
    return Get<ShoppingCenterModel>(Type::ShoppingCenter);
}
std::shared_ptr<GodsendModel> PokerServiceManager::GetGodsendModel() const { return Get<GodsendModel>(Type::GodSend); }
std::shared_ptr<VerifyBonusModel> PokerServiceManager::GetVerifyBonusModel() const { return Get<VerifyBonusModel>(Type::VerifyBonus); }
std::shared_ptr<DepositActivityModel> PokerServiceManager::GetDepositActivityModel() const {
    return Get<DepositActivityModel>(Type::DepositActivity);
}
std::shared_ptr<LimitedDepositModel> PokerServiceManager::GetLimitedDepositModel() const {
    return Get<LimitedDepositModel>(Type::LimitedDeposit);
}
std::shared_ptr<RatingPrizeModel> PokerServiceManager::GetRatingPrizeModel() const { return Get<RatingPrizeModel>(Type::RatingPrize); }
std::shared_ptr<DiamondVIPModel> PokerServiceManager::GetDiamondVIPModel() const { return Get<DiamondVIPModel>(Type::DiamondVip); }
std::shared_ptr<AvatarChangerModel> PokerServiceManager::GetAvatarChangerModel() const {
    return Get<AvatarChangerModel>(Type::AvatarChanger);
}
std::shared_ptr<SignInModel> PokerServiceManager::GetSignInModel() const { return Get<SignInModel>(Type::SignIn); }
std::shared_ptr<BoxMissionModel> PokerServiceManager::GetBoxMissionModel() const { return Get<BoxMissionModel>(Type::BoxMission); }
std::shared_ptr<PrizeActivityModel> PokerServiceManager::GetPrizeActivityModel() const {
    return Get<PrizeActivityModel>(Type::PrizeActivity);
}

}
