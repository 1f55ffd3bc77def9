/*
 * Keeps one constant table with a row for each known service, and answers three needs from it.
 * `CreateModels` walks the table and builds a model for each row that has a maker. The two lookup
 * functions search the same table, one by type and one by the number of a received command, and
 * return a copy of the row. The typed getters at the end hand out the created models. A new
 * service with a model therefore needs a row as well as a getter, and its type and its received
 * number must not repeat those of another row.
 */
#include "models/PokerServiceModels.h"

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

// The table of the lobby's services, with the classes of their models.
namespace Pv2 {
namespace {

// Each instance of this template has the same signature, so that a row can hold it as a plain
// function pointer whatever the model's class is. The result is converted to a pointer to the
// base, which compiles only if `Model` derives from `PokerServiceModel`.
template <class Model>
std::shared_ptr<PokerServiceModel> Make(std::shared_ptr<IServiceClientForUser> client, PokerServiceType type, PokerServiceModelHost* host) {
    // The compiler chooses the constructor for each class. A model that can be built from the
    // client and the host alone gets no type, even if it also has a constructor that takes one.
    // The other models are given the type from their row.
    if constexpr (std::is_constructible_v<Model, decltype(client), decltype(host)>)
        return std::make_shared<Model>(std::move(client), host);
    else
        return std::make_shared<Model>(std::move(client), type, host);
}

using Type = PokerServiceType;

// clang-format off
constexpr PokerServiceRow kRows[] = {
    {Type::Slot,            ServiceType::Poker,          54, 54, Make<PokerSlotModel>,       "拉霸機"},
    {Type::PassMessage,     ServiceType::Poker,          55, 55, Make<PassMessageModel>,     "PassMessage"},
    {Type::RefillWheel,     ServiceType::Poker,          56, 56, Make<RefillWheelModel>,     "時來運轉"},
    {Type::TitleSystem,     ServiceType::PokerOperation, 59, 59, Make<TitleSystemModel>,     "稱號系統"},
    {Type::ShoppingCenter,  ServiceType::PokerOperation, 61, 61, Make<ShoppingCenterModel>,  "商城系統"},
    {Type::GodSend,         ServiceType::PokerOperation, 62, 62, Make<GodsendModel>,         "天降好禮"},
    {Type::VerifyBonus,     ServiceType::PokerOperation, 64, 64, Make<VerifyBonusModel>,     "認證送"},
    {Type::DepositActivity, ServiceType::PokerOperation, 65, 65, Make<DepositActivityModel>},
    {Type::LimitedDeposit,  ServiceType::PokerOperation, 67, 67, Make<LimitedDepositModel>},
    {Type::RatingPrize,     ServiceType::PokerOperation, 68, 68, Make<RatingPrizeModel>},
    {Type::DiamondVip,      ServiceType::PokerOperation, 69, 69, Make<DiamondVIPModel>},
    {Type::Broadcast,       ServiceType::PokerClub,      70, 70, Make<BroadcastModel>},
    {Type::AvatarChanger,   ServiceType::ZynRefill,      63, 63, Make<AvatarChangerModel>,   "換頭像"},
    {Type::SignIn,          ServiceType::ZynRefill,      71, 71, Make<SignInModel>},
    {Type::BoxMission,      ServiceType::ZynMission,     51, 51, Make<BoxMissionModel>,      "寶箱任務"},
    {Type::PrizeActivity,   ServiceType::ZynMission,     52, 52, Make<PrizeActivityModel>,   "贈獎活動"},
    // These have no model here. The manager has a separate member for the rankings, `DepositFavorModel` is a singleton, and the others belong
    // to scripts.
    {Type::ContestRanking,  ServiceType::Poker,          53, 53, nullptr, "撲克大亂鬥"},
    {Type::DepositFavor,    ServiceType::None,            0,  0, nullptr, "儲值優惠"},
    {Type{7},               ServiceType::Poker,          58, 58, nullptr, "競賽共鬥"},
    {Type{15},              ServiceType::PokerOperation, 66, 66},
    {Type{22},              ServiceType::None,           72, 72},
    {Type{23},              ServiceType::None,           74, 74},
    {Type{24},              ServiceType::None,           75, 75},
    {Type{26},              ServiceType::None,           73, 73},
    {Type{27},              ServiceType::None,            0, 89},
    {Type{29},              ServiceType::None,           76, 76},
    {Type{30},              ServiceType::None,           77, 77},
    {Type{31},              ServiceType::None,           78, 78},
    {Type{34},              ServiceType::None,           82, 82},
};
// clang-format on

PokerServiceRow Find(auto PokerServiceRow::* column, auto value) {
    // Compares one member of each row with the value and stops at the first match, so if two rows
    // shared a value, the later one would never be found.
    const auto found = std::ranges::find(kRows, value, column);
    // A copy is returned, so callers can test the members of an empty row instead of a null
    // pointer.
    return found == std::end(kRows) ? PokerServiceRow() : *found;
}

}

// Type 11 has a name in the enumeration but no row, so it gives an empty row, as does `None`.
PokerServiceRow FindPokerService(PokerServiceType type) { return Find(&PokerServiceRow::type, type); }
// For example, 63 finds the row of `AvatarChanger`. The number stays an int and isn't cut down to
// the column's eight bits, so 310 doesn't match 54.
PokerServiceRow FindPokerServiceByCommand(int received) {
    // Zero in the table means that there is no wrapping command. Without this test, 0 would find
    // the row of `DepositFavor`, the first with a zero in that column.
    return received ? Find(&PokerServiceRow::received, received) : PokerServiceRow();
}

// The models are created in the order of the rows, from `Slot` to `PrizeActivity`. Moving a row
// changes that order.
void PokerServiceManager::CreateModels() {
    for (const PokerServiceRow& row : kRows) {
        // Rows without a maker are skipped, so no model is added for them here. The manager passes
        // itself as the host of each model.
        if (row.make) AddModel(row.make(GetServiceClient(row.type), row.type, this));
    }
}

// In this getter and those below, the class must be the one that the type's row in `kRows`
// creates. If a row gets another model class, change its getter too.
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
// `AvatarChanger` and `SignIn` are the two services carried by `ZynRefill`. `RefillWheel` isn't,
// its row names `Poker`.
std::shared_ptr<AvatarChangerModel> PokerServiceManager::GetAvatarChangerModel() const {
    return Get<AvatarChangerModel>(Type::AvatarChanger);
}
std::shared_ptr<SignInModel> PokerServiceManager::GetSignInModel() const { return Get<SignInModel>(Type::SignIn); }
std::shared_ptr<BoxMissionModel> PokerServiceManager::GetBoxMissionModel() const { return Get<BoxMissionModel>(Type::BoxMission); }
std::shared_ptr<PrizeActivityModel> PokerServiceManager::GetPrizeActivityModel() const {
    return Get<PrizeActivityModel>(Type::PrizeActivity);
}

}
