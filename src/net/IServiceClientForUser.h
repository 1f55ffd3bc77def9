#pragma once
#include <functional>
#include <memory>
#include <string>

#include "net/PlatformEnums.h"

namespace Pv2 {

class Command;
class IUserClient;

/// The user's channel to one platform service. Any thread may call it.
class IServiceClientForUser {
public:
    virtual ~IServiceClientForUser() = default;

    virtual ServiceType GetType() const = 0;
    virtual std::shared_ptr<IUserClient> GetUserClient() const = 0;  // never null
    virtual ServiceUserState GetState() const = 0;

    virtual void SendCommand(const Command& command) = 0;  // dropped with a warning unless the service is available

    // Every handler gets every command of the service, on the user client's worker thread. Adding a handler throws if its name is in use.
    // RemoveCommandHandler waits until the handler has returned, unless it is called from inside the handler. The handler isn't called
    // again afterwards. SetChangeStateHandler does the same with the handler that it replaces.
    virtual void AddCommandHandler(const std::string& keyName, std::function<void(const Command&)> handler) = 0;
    virtual void RemoveCommandHandler(const std::string& keyName) = 0;
    virtual void SetChangeStateHandler(std::function<void(ServiceUserState)> handler) = 0;

    /// Returns the number of the service's current session, or 0 while the service isn't available. Each session has a new number.
    virtual std::uint32_t GetStay() const = 0;
};

using IServiceClient = IServiceClientForUser;

}
