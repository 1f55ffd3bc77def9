#pragma once
#include <memory>

namespace Pv2 {
class Command;
class IServiceClientForUser;
class IUserClient;
}

namespace PvMobile {

class MailConnectorCallback {
public:
    virtual void OnCommand(const Pv2::Command& inner) = 0;  // called on the user client's worker thread

protected:
    ~MailConnectorCallback() = default;
};

/// Sends and receives mail commands. They are wrapped in commands of the message service.
class MailConnector {
public:
    ~MailConnector() { Stop(); }

    void Init(Pv2::IUserClient& userClient, MailConnectorCallback* callback);
    bool IsAvailable() const;  // a command that is sent while this is false gets lost
    void SendCommand(const Pv2::Command& inner);
    void Stop();  // the callback isn't called any more afterwards

private:
    std::shared_ptr<Pv2::IServiceClientForUser> m_serviceClient;
};

}
