#pragma once
#include <cstdint>
#include <memory>
#include <string>

namespace Pv2 {
class IUserClient;
}

namespace PvMobile {

class InventoryClient;

/// Hears of money that the platform has credited. Calls come inside `FinanceClient::Process`.
class FinanceClientCallbacks {
public:
    virtual void OnAttainTotalIcoin(int /*amount*/, const std::string& /*text*/) {}
    virtual void OnAttainTotalMoney(unsigned /*kind: 0 coins, 1 diamonds*/, int /*amount*/, const std::string& /*text*/) {}

protected:
    ~FinanceClientCallbacks() = default;
};

/// The prizes that the platform holds for the player.
class FinanceClient {
public:
    FinanceClient(std::shared_ptr<Pv2::IUserClient>, std::shared_ptr<InventoryClient>, std::uint32_t /*autoGetFlag*/) {}

    void Start() {}
    void Stop() { m_callbacks = nullptr; }
    void SetCallbacks(FinanceClientCallbacks* callbacks) { m_callbacks = callbacks; }
    void Process() {}

private:
    FinanceClientCallbacks* m_callbacks = nullptr;
};

}
