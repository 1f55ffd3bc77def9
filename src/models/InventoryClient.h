#pragma once
#include <memory>

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

/// The player's depot of virtual items on the platform.
class InventoryClient {
public:
    explicit InventoryClient(std::shared_ptr<Pv2::IUserClient>) {}

    void Start() {}
    void Stop() {}
    void Process() {}
};

}
