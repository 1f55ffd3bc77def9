#pragma once
#include "practice/Module.h"

namespace practice {

/// A module that gets those commands of a service that aren't wrapped in another one. To add one, derive a class from this one and register
/// it in the same file:
///     const Service::Kind s_kind = Service::Kind::Of<EchoService>(Pv2::ServiceType::Test);
class Service : public ServicePart {
public:
    using Kind = Registry<Pv2::ServiceType, Service, Hub&, Pv2::ServiceType>;

    Service(Hub& hub, Pv2::ServiceType type) : ServicePart(hub, {type}) {}

    virtual void OnPassCommand(Player&, const Message&) {}
};

}
