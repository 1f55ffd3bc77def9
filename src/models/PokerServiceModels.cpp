#include "models/PokerServiceManager.h"

// The one place that knows every model's class.
namespace Pv2 {
namespace {

template <class Model>
std::shared_ptr<PokerServiceModel> Make(std::shared_ptr<IServiceClientForUser> client, PokerServiceType type, PokerServiceModelHost* host) {
    return std::make_shared<Model>(std::move(client), type, host);
}

struct Row {
    PokerServiceType type;
    std::shared_ptr<PokerServiceModel> (*make)(std::shared_ptr<IServiceClientForUser>, PokerServiceType, PokerServiceModelHost*);
};

using Type = PokerServiceType;

// clang-format off
const std::initializer_list<Row> kModels = {
};
// clang-format on

}

void PokerServiceManager::CreateModels() {
    for (const Row& row : kModels) AddModel(row.make(GetServiceClient(row.type), row.type, this));
}

}
