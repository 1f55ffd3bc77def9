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

/// A connection to a platform service, for models that `PokerServiceManager` doesn't own. Unlike most models, these don't wrap their
/// commands in other commands. Received commands wait in a queue without a size limit. Main thread only.
class ServiceChannel {
public:
    ServiceChannel(ServiceType type, std::string handlerName) : m_type(type), m_handlerName(std::move(handlerName)) {}
    ~ServiceChannel() { Close(); }

    void Open(IUserClient& user);
    void Close();

    bool IsAvailable() const;
    bool TakeReturn();                        // true once after the service has become available: the data from before is old
    bool Send(const Command& command) const;  // returns false and traces a warning if the service isn't available

    void Push(const Command& command);  // any thread
    bool TryPop(Command& command);

private:
    /// A queued command. It may wait for hours, until the player returns from a table to the lobby. A `Command` would take much more
    /// memory, because it always has a full-size buffer.
    struct Waiting {
        std::uint8_t type = 0;
        std::vector<std::uint8_t> content;
    };

    const ServiceType m_type;
    const std::string m_handlerName;
    std::shared_ptr<IServiceClientForUser> m_service;  // null while closed
    std::uint32_t m_stay = 0;                          // number of the last session of the service that `TakeReturn` has noticed
    Velkor::ConcurrentDeque<Waiting> m_commands;
};

}
