#pragma once
#include "practice/Module.h"

namespace practice {

/// A module that handles the commands that the client sends directly to a service. Some models of the client send theirs inside another
/// command, which contains the model's number: derive their modules from `ServicePart`. To add a service, derive a class from this one and
/// register it in the same file:
///     const Service::Kind s_kind = Service::Kind::Of<EchoService>(Pv2::ServiceType::Test);
class Service : public ServicePart {
public:
    using Kind = Registry<Pv2::ServiceType, Service, Hub&, Pv2::ServiceType>;

    Service(Hub& hub, Pv2::ServiceType type) : ServicePart(hub, {type}) {}

    virtual void OnPassCommand(Player&, const Message&) {}
};

}
