#pragma once
#include "practice/Player.h"

namespace practice {

/// One of the platform's services. A new one is one file: a class like this, and its entry
/// `const Service::Kind s_kind = Service::Kind::Of<EchoService>(Pv2::ServiceType::Test);`. Everything runs on the loop's thread.
class Service {
public:
    using Kind = Registry<Pv2::ServiceType, Service, Hub&, Pv2::ServiceType>;

    Service(Hub& hub, Pv2::ServiceType type) : m_hub(hub), m_type(type) {}
    virtual ~Service() = default;

    virtual void OnArrived(Player&) {}  // signed in
    virtual void OnGone(Player&) {}
    virtual void OnCommand(Player& player, const Message& command) = 0;
    virtual void OnPassCommand(Player&, const Message&) {}

protected:
    void Send(Player& player, const Message& command) const { player.SendFromService(m_type, command); }

    Hub& m_hub;
    const Pv2::ServiceType m_type;
};

}
