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
    virtual void OnCommand(const Pv2::Command& inner) = 0;  // on the user client's worker thread

protected:
    ~MailConnectorCallback() = default;
};

/// Carries mail commands inside those of the message service.
class MailConnector {
public:
    ~MailConnector() { Stop(); }

    void Init(Pv2::IUserClient& userClient, MailConnectorCallback* callback);
    bool IsAvailable() const;  // what is sent before is lost
    void SendCommand(const Pv2::Command& inner);
    void Stop();  // once it returns, the callback hears nothing more

private:
    std::shared_ptr<Pv2::IServiceClientForUser> m_serviceClient;
};

}
