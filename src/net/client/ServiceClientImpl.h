/*
 * Stands for one service towards the program: users send commands and register handlers here,
 * while the user client feeds in states and incoming commands. The state and the stay are atomics
 * and the handlers lie in Lent containers, so the class has no mutex of its own.
 */
#pragma once
#include <atomic>

#include "net/IServiceClientForUser.h"
#include "net/client/Lent.h"

namespace Pv2 {

class UserClient;

/// One service of a user client. It has no connection of its own: everything travels over the user client's.
class ServiceClient final : public IServiceClientForUser {
public:
    ServiceClient(std::shared_ptr<UserClient> userClient, ServiceType type);
    ~ServiceClient() override;

    ServiceType GetType() const override { return m_type; }
    std::shared_ptr<IUserClient> GetUserClient() const override;
    ServiceUserState GetState() const override { return m_state; }
    void SendCommand(const Command& command) override;
    void AddCommandHandler(const std::string& keyName, std::function<void(const Command&)> handler) override;
    void RemoveCommandHandler(const std::string& keyName) override;
    void SetChangeStateHandler(std::function<void(ServiceUserState)> handler) override;
    // Reads m_state before m_stay, the reverse of the order in which SetState stores them.
    std::uint32_t GetStay() const override { return m_state == ServiceUserState::Available ? m_stay.load() : 0; }

    // Functions that the user client calls
    void SetState(ServiceUserState state);
    void OnCommand(const Command& command);

private:
    // Shared ownership: the user client can't be destroyed before this object.
    const std::shared_ptr<UserClient> m_userClient;
    const ServiceType m_type;
    std::atomic<ServiceUserState> m_state{ServiceUserState::NotAvailable};
    std::atomic<std::uint32_t> m_stay{0};
    Lent<std::string, std::function<void(const Command&)>> m_commandHandlers;
    // Holds at most one handler, under key 0.
    Lent<int, std::function<void(ServiceUserState)>> m_changeStateHandler;
};

}
