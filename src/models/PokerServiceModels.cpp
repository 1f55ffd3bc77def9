#include "models/PokerServiceManager.h"

#include "models/chance/PokerSlotModel.h"
#include "models/chance/RefillWheelModel.h"
#include "models/contests/PassMessageModel.h"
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
};
// clang-format on

}

void PokerServiceManager::CreateModels() {
    for (const Row& row : kModels) AddModel(row.make(GetServiceClient(row.type), row.type, this));
}

std::shared_ptr<PokerSlotModel> PokerServiceManager::GetPokerSlotModel() const { return Get<PokerSlotModel>(Type::Slot); }
std::shared_ptr<PassMessageModel> PokerServiceManager::GetPassMessageModel() const { return Get<PassMessageModel>(Type::PassMessage); }
std::shared_ptr<RefillWheelModel> PokerServiceManager::GetRefillWheelModel() const { return Get<RefillWheelModel>(Type::RefillWheel); }
std::shared_ptr<BroadcastModel> PokerServiceManager::GetBroadcastModel() const { return Get<BroadcastModel>(Type::Broadcast); }

}
