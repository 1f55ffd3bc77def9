#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/guarded/ConcurrentSequence.h"
#include "net/Command.h"
#include "net/PlatformEnums.h"

namespace Pv2 {

class IServiceClientForUser;
class IUserClient;

/// A service whose commands travel unwrapped, for a client that the manager doesn't own. What arrives waits in a queue without bound.
/// Main thread only.
class ServiceChannel {
public:
    ServiceChannel(ServiceType type, std::string handlerName) : m_type(type), m_handlerName(std::move(handlerName)) {}
    ~ServiceChannel() { Close(); }

    void Open(IUserClient& user);
    void Close();

    bool IsAvailable() const;
    bool TakeReturn();                        // true once each time that the service has come: what it told before is old
    bool Send(const Command& command) const;  // false: the service is away, which is traced

    void Push(const Command& command);  // any thread
    bool TryPop(Command& command);

private:
    /// It may wait for the lobby through hours at a table, and a command would hold a whole buffer for its few bytes.
    struct Waiting {
        std::uint8_t type = 0;
        std::vector<std::uint8_t> content;
    };

    const ServiceType m_type;
    const std::string m_handlerName;
    std::shared_ptr<IServiceClientForUser> m_service;  // null while closed
    std::uint32_t m_stay = 0;                          // of the service, when that was asked last
    Velkor::ConcurrentDeque<Waiting> m_commands;
};

}
