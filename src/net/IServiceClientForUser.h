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

    // Every command of the service goes to every handler, on the user client's worker thread. A name already in use throws.
    // Once RemoveCommandHandler has returned, the handler neither runs nor is called again: it waits for a call
    // in progress, unless it is made from inside that call. Replacing the state handler does the same.
    virtual void AddCommandHandler(const std::string& keyName, std::function<void(const Command&)> handler) = 0;
    virtual void RemoveCommandHandler(const std::string& keyName) = 0;
    virtual void SetChangeStateHandler(std::function<void(ServiceUserState)> handler) = 0;

    virtual std::uint32_t GetStay() const = 0;  // another number each time that one has come; 0: it is away
};

using IServiceClient = IServiceClientForUser;

}
